/*
 * Copies the server's family messages into the client's records and derives a few values from
 * them, such as the member limit, the next contribution goal and a banner. Bind can run again on a
 * record that is already in use, and what the simple message doesn't carry, such as the
 * announcement or the applicants, stays as it was.
 */
#include "features/family/family_info.h"

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "net/messages/family.h"

FamilyMemberInfo::FamilyMemberInfo(const PKS_ZC_FAMILY_MEMBER_INFO& m)
    : JobType(static_cast<Type>(m.title)),
      Uid(m.uid),
      Contribution(m.contributed),
      HistoryContribution(m.contributed),
      Name(m.name),
      Level(m.level),
      JobID(m.job),
      faceUrl(m.faceUrl),
      Online(m.isOnline),
      OfflineTime(DateTime::Parse(m.lastLoginTime)) {}

ApplyInfo::ApplyInfo(const PKS_ZC_FAMILY_APPLICATION_INFO& m)
    : Uid(m.uid),
      Name(m.name),
      Time(DateTime::Parse(m.applyTime)),
      Power(m.power),
      Level(m.level),
      Job(m.job),
      faceUrl(m.faceUrl) {}

void FamilyInfo::Bind(const PKS_ZC_FAMILY_SIMPLE_INFO& m) {
  ID = m.fid;
  Name = m.familyName;
  SetLevel(m.level);
  TotalMemCnt = m.mamberCount;
  Applied = m.applied;
  Declaration = m.declaration;
  Rank = m.rank;
  HistoryContribution = m.contribution;
  WeekContribute = m.weekContribution;

  // The reference is to the slot in MemDic, so a record made here is in the dictionary too. A
  // leader whose page came earlier keeps the record with its level and online state, and TopOne
  // below shares that same object.
  auto& leader = MemDic[m.chiefUid];
  if (!leader) leader = Make<FamilyMemberInfo>();
  leader->Uid = m.chiefUid;
  leader->JobType = FamilyMemberInfo::Type::Top;
  leader->Name = m.chiefName;
  leader->JobID = m.chiefJob;
  leader->faceUrl = m.chiefFaceUrl;
  TopOne = leader;
}

void FamilyInfo::SetLevel(int level) {
  Level = level;
  MaxMem = DataListManager::inst.GetData("FamilyLevel", level).GetInt("MemberCount");
}

int FamilyInfo::NextLevelContribution() const {
  constexpr int FamilyCurve = 3;
  const Row curve = DataListManager::inst.GetData("exp", FamilyCurve);
  if (const int end = curve.GetInt("level" + ToText(Level)); HistoryContribution < end) return end;
  // Reached once the current level's goal is met. The sum is made in 64 bits so that the highest
  // int can't overflow, and a column without a number gives back the contribution itself.
  return ToInt(curve.Get("level" + ToText(std::int64_t{Level} + 1)), HistoryContribution);
}

std::string BannerOfFamily(std::string_view name) {
  constexpr int Banners = 8;
  int hash = 0;
  // The remainder keeps the hash within 0 to 250, and unsigned bytes keep it from going negative.
  // "ab" gives 97, then (97 * 86 + 98) % 251 = 157, and 157 % 8 picks family_banner_5.
  for (const unsigned char byte : name) hash = (hash * 86 + byte) % 251;
  return "family_banner_" + ToText(hash % Banners);
}

std::string FamilyJobName(FamilyMemberInfo::Type job) {
  using enum FamilyMemberInfo::Type;
  switch (job) {
    case Top: return Format(TEXT::LABEL("FamilyJobTop"), "");
    case Second: return TEXT::LABEL("FamilyJobSec");
    case Elite: return TEXT::LABEL("FamilyJobElite");
    case Normal: return TEXT::LABEL("FamilyJobNormal");
    default: return "";
  }
}

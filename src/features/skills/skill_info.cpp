/*
 * Builds a skill from its row and its row in "SkillExpand", measures its cooldown, and converts
 * between the IDs of basic skills and combos by their decimal digits. If one of the rows is
 * missing, the fields it would fill keep their earlier values. StartCD notes the synchronised time
 * from which IsOnCD counts.
 */
#include "features/skills/skill_info.h"

#include "app/refresh_timer.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/numbered_cells.h"
#include "config/rows.h"

SkillInfo::SkillInfo(int id, int level, int slot) : Level(level), Slot(slot) { SetBasicInfo(id); }

void SkillInfo::SetBasicInfo(int id) {
  skillID = id;
  Info = SkillRow(id);
  expand = DataListManager::inst.GetData("SkillExpand", id);
  if (Info) {
    isNeedTarget = Info.GetInt("IsNeedTarget");
    SkillType = Info.GetString("SplashType");
    Start = Info.GetString("Start");
    CastRange = Info.GetFloat("CastRange");
    Pan = Info.GetInt("Pan");
    skillName = Info.GetString("SkillName");
    icon = Info.GetString("icon");
    AtlasName = Info.GetString("AtlasName");
    totalCooltime = Info.GetInt("CoolTime");
    Description = Info.GetString("description");
    Note = Info.GetString("Note");
  }
  if (expand) {
    MaxLevel = expand.GetInt("MaxLevel");
    LastSkillMaxLevel = expand.GetInt("LastSkillMaxLevel");
    OpenLevel = UnLockLevel = expand.GetInt("OpenLevel");
    UpgradeItemID = expand.GetInt("ItemId");
    UpgradeNeedNum = expand.GetInt("Num");
    NextJobList = GetNextJobList(expand.Get("NextId"));
    enum { Normal, Ultimate, Medicine };
    IsUltimate = expand.GetInt("Type") == Ultimate;
    IsMedicine = expand.GetInt("Type") == Medicine;
    ColorLevel = expand.GetInt("ColorLevel");
  }
}

void SkillInfo::StartCD() { LastTime = RefreshTimer::GetSyncTime(); }
bool SkillInfo::IsOnCD() const {
  constexpr float margin = 0.03f;
  const double passed = (RefreshTimer::GetSyncTime() - LastTime).TotalSeconds();
  // A start that lies in the future counts as no cooldown. With a CoolTime of 5 the skill is ready
  // again after 5.03 seconds.
  return passed >= 0 && passed < static_cast<double>(static_cast<float>(totalCooltime) + margin);
}

int SkillInfo::CalComboSkillID(int firBasicID, int secBasicID) {
  // Sorted, so both orders give the same combo: 1003 with 1001 makes 1000 + 10 + 3 = 1013. The
  // list form of minmax returns values, not references to temporaries.
  auto [low, high] = std::minmax({firBasicID % 10, secBasicID % 10});
  return firBasicID / 100 * 100 + low * 10 + high;
}
// Undoes CalComboSkillID: 1013 gives 1001 and 1003, the lower digit first.
void SkillInfo::GetBasicIDsFromComboSkillID(int comboID, int& firID, int& secID) {
  int base = comboID / 100 * 100;
  firID = base + comboID / 10 % 10;
  secID = base + comboID % 10;
}

Shared<SkillInfo> SkillInfo::GetOriginSkill(int skillID) {
  // Drops the last digit, so 10013 leads to 1001. Shorter IDs have no origin, and one that isn't
  // in mBasicSkills gives null too.
  return skillID < 10000 ? nullptr : PLAYER::GetSkillInfoByID(skillID / 10);
}
List<int> SkillInfo::GetBasicSkillIDsByJob(std::string_view job) {
  Row row = JobRow(job);
  List<int> ids;
  for (int i = 1, count = CountOfNumbered(row, "UsefulSkillCnt"); i <= count; ++i)
    ids.push_back(row.GetInt("BasicSkill" + std::to_string(i)));
  return ids;
}
List<std::string> SkillInfo::GetNextJobList(std::string_view jobs) {
  List<std::string> names;
  // Keeps what stands before the colon: "a:1|b" gives "a" and "b", as a part without a colon is
  // taken whole.
  for (auto& job : Split(jobs, "|", EmptyParts::Drop)) names.push_back(job.substr(0, job.find(':')));
  return names;
}

namespace PLAYER {

OrderedMap<int, Shared<SkillInfo>> mBasicSkills;
Shared<SkillInfo> GetSkillInfoByID(int id) {
  auto skill = mBasicSkills.Find(id);
  return skill ? *skill : nullptr;
}

}  // namespace PLAYER

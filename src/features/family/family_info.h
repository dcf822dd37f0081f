#pragma once
#include <string>

#include "base/date_time.h"
#include "base/list.h"
#include "base/ordered_map.h"
#include "base/ref.h"

struct PKS_ZC_FAMILY_APPLICATION_INFO;
struct PKS_ZC_FAMILY_MEMBER_INFO;
struct PKS_ZC_FAMILY_SIMPLE_INFO;

struct FamilyMemberInfo : base::Tracked {
  enum class Type { None, Top, Second, Elite, Normal };  // the messages call it the title
  FamilyMemberInfo() = default;
  explicit FamilyMemberInfo(const PKS_ZC_FAMILY_MEMBER_INFO& m);

  Type JobType = Type::None;
  int Uid = 0;
  int Contribution = 0, HistoryContribution = 0;  // what is left to spend; all that it has ever earned
  std::string Name;
  int Level = 0;
  std::string JobID, faceUrl;  // a row of "Job"; a photo, or ""
  bool Online = false;
  base::DateTime OfflineTime;
};

// Somebody who wants to join.
struct ApplyInfo {
  ApplyInfo() = default;
  explicit ApplyInfo(const PKS_ZC_FAMILY_APPLICATION_INFO& m);

  int Uid = 0;
  std::string Name;
  base::DateTime Time;
  int Power = 0, Level = 0;
  std::string Job, faceUrl;
};

// The player's own family, or one of a list, a search or a ranking.
struct FamilyInfo : base::Tracked {
  FamilyInfo() = default;
  explicit FamilyInfo(const PKS_ZC_FAMILY_SIMPLE_INFO& m) { Bind(m); }
  void Bind(const PKS_ZC_FAMILY_SIMPLE_INFO& m);
  void SetLevel(int level);           // and how many members that allows
  int NextLevelContribution() const;  // at the last level, what it has

  int HistoryContribution = 0, Level = 0, MaxMem = 0;
  base::Shared<FamilyMemberInfo> TopOne = base::Make<FamilyMemberInfo>();
  base::OrderedMap<int, base::Shared<FamilyMemberInfo>> MemDic;  // by uid, as far as their pages have come
  int ID = 0;
  std::string Name;
  int Rank = 0;
  std::string Declaration, Announcement;  // for everybody; for members
  int TotalMemCnt = 0, OnlineCnt = 0;
  bool Applied = false;  // the player has applied to join it
  int AppliedCnt = -1;   // those who want to join; −1 until their list has come
  base::List<ApplyInfo> ApplyList;
  int WeekContribute = 0;
};

std::string BannerOfFamily(std::string_view name);      // one of eight sprites, always the same for a name
std::string FamilyJobName(FamilyMemberInfo::Type job);  // "" for none

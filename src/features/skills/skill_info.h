#pragma once
#include <array>
#include <string>
#include <string_view>

#include "base/date_time.h"
#include "base/list.h"
#include "base/ordered_map.h"
#include "config/data_list.h"

// A skill of the player, with its rows of the tables "Skill" and "SkillExpand".
class SkillInfo : public base::Tracked {
 public:
  explicit SkillInfo(int id, int level = -1, int slot = -1);
  void SetBasicInfo(int id);

  int skillID = 0;
  int Level = -1;
  int Slot = -1;  // on the skill bar
  bool IsEquipped() const { return Slot != -1; }
  bool IsLocked = true;

  Row Info, expand;
  std::string skillName, icon, AtlasName, Description, Note, SkillType, Start;
  int isNeedTarget = 0, Pan = 0, totalCooltime = 0;
  float CastRange = 0;
  int MaxLevel = -1, LastSkillMaxLevel = -1, OpenLevel = 0, UnLockLevel = -1, ColorLevel = 0;
  int UpgradeItemID = 0, UpgradeNeedNum = 0;
  bool IsUltimate = false, IsMedicine = false;
  base::List<std::string> NextJobList;

  // What the checks for an upgrade found.
  bool LevelUpGoldPass = false, LevelUpLevelPass = false, UpgradePass = false, LevelUpMaxPass = false;

  base::DateTime LastTime;  // of its last use
  bool IsOnCD() const;
  void StartCD();
  void EndCD() { LastTime = {}; }

  // Two basic skills of a group make a combo: 1002 and 1005 make 1025.
  static int CalComboSkillID(int firBasicID, int secBasicID);
  static void GetBasicIDsFromComboSkillID(int comboID, int& firID, int& secID);
  static bool IsComboSkill(int skillID) { return skillID % 100 / 10 != 0; }
  static base::Shared<SkillInfo> GetOriginSkill(int skillID);
  static base::List<int> GetBasicSkillIDsByJob(std::string_view job);
  static base::List<std::string> GetNextJobList(std::string_view jobs);
};

// Texts of tables with their placeholders filled in.
namespace SkillDescriptionParser {
std::string GetDescription(const SkillInfo& skill);
}
namespace BuffDescriptionParser {
std::string GetDescription(const Row& buff, int level);
}

namespace PLAYER {
inline constexpr int EmptySkill = 1000;                              // the id of none
inline constexpr int UltimateSlot = 4, MedicineSlot = 5;             // of the skill bar
extern base::OrderedMap<int, base::Shared<SkillInfo>> mBasicSkills;  // by skill id
inline auto& GetBasickSkills() { return mBasicSkills; }
base::Shared<SkillInfo> GetSkillInfoByID(int id);  // or null
}  // namespace PLAYER

#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/ordered_map.h"
#include "base/ref.h"
#include "config/data_list.h"

struct StrongerInfo;

// One thing that is rated, such as the stars of all equipment. Most lines count how many pieces reach a level; those of
// skills and pets compare one value.
struct StrongerItemInfo : base::Tracked {
  enum class State { None, NonePass, MinPass, PerfectPass };  // None: there is nothing to rate yet
  State Status = State::None;
  base::Ref<StrongerInfo> Parent;
  Row row;  // of "StrongerEquip", "StrongerSkill" or "StrongerPet"

  // What the player's level asks for: the least, and the best. A line that compares values has a count of −1.
  int Min = 0, MinNum = 0, Perfect = 0, PerfectNum = 0;
  int CurMin = 0;                        // the value
  int CurMinNum = 0, CurPerfectNum = 0;  // how many reach either level
  int CurNum = 0;                        // of these the one that counts now

  std::string Name() const { return row.Name(); }
  std::string NameCN() const { return row.GetString("NameCN"); }
  int OpIndex() const { return row.GetInt("OpIndex"); }
  bool Unlock() const;
  bool NeedsWork() const { return Unlock() && Status <= State::NonePass; }
  int Target() const { return Status == State::MinPass ? Perfect : Min; }  // the next level to reach
  void UpdateCondition(int min, int minNum, int perfect, int perfectNum);
  void UpdateStatus(int jewelCnt = -1);  // how many jewels are worn; −1: not known here
};

// A way to earn experience or gold: a row of "StrongerGoTo".
struct StrongerGoTo {
  std::string Name, Dec, Icon;
};

// One page of the advice.
struct StrongerInfo : base::Tracked {
  std::string Name, NameCN;  // "equip", "skill", "pet", "exp", "gold"
  int Index = 0;
  base::OrderedMap<int, base::Shared<StrongerItemInfo>> Items;  // by OpIndex
  std::vector<StrongerGoTo> GotoList;
  bool NeedsWork() const;
};

// Advice on how to become stronger: how the player's equipment, skills and pets stand, seen from its level.
class StrongerManager {
 public:
  static base::OrderedMap<std::string, base::Shared<StrongerInfo>> Dic;  // by name, in the order of the table
  static void Init();
  static void UpdateAllCondition(int level);
  static void UpdateEquipInfo();
  static void UpdateSkillInfo();
  static void UpdatePetInfo();

  // --- nothing in the game calls this
  static bool NeedsWork();  // any page does
};

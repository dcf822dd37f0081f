#pragma once
#include <array>
#include <optional>

#include "base/callback.h"
#include "base/list.h"
#include "config/data_list.h"

class DungeonInfo;
struct PKS_ZC_MONSTERCARD_EQUIP;
struct PKS_ZC_MONSTERCARD_UNEQUIP;

// What a card gives: a row of "NatureORM" …
struct MonsterProperty {
  int ID = 0, Value = 0;
  bool IsEnable = false;
  std::string Name() const;
  std::string SpriteName() const;  // in the common atlas

  // --- nothing in the game calls these
  std::string AtlasName() const { return ""; }
  std::string Icon() const;
};
using IMonsterProperty = MonsterProperty;

// … or of "Buff", whose level the value is.
struct MonsterBuff {
  int ID = 0, Value = 0;
  bool IsEnable = false;
  std::string AtlasName() const;
  std::string Icon() const;
  std::string Caption() const;
  std::string Description() const;
};
using IMonsterBuff = MonsterBuff;

// One copy of a card at one stage, a row of "MonsterCard"; the id is 1000 × stage + card.
class MonsterCard_ItemInfo : public base::Tracked {
 public:
  static base::Shared<MonsterCard_ItemInfo> Of(int id, int uid = 0, int exp = 0);  // null without a row
  explicit MonsterCard_ItemInfo(const Row& row);
  Row MData;
  int Uid = 0;  // 0: nobody's
  int Exp = 0;
  int SlotIndex = -1;
  bool JustEquip = false;  // the board has yet to show that
  std::array<std::optional<MonsterProperty>, 2> Property;
  std::array<std::optional<MonsterBuff>, 2> Buff;

  // What later stages have in the places that are still empty.
  std::optional<MonsterProperty> PropertyEx() const;
  std::optional<MonsterBuff> BuffEx(std::size_t place) const;

  int ID() const { return MData.ID(); }
  std::string CNName() const { return MData.GetString("MonsterName"); }
  std::string NameColor() const;  // of its quality
  std::string Name() const { return NameColor() + CNName() + "[-]"; }
  std::string CombinDescription() const { return MData.GetString("CombinDescription"); }
  std::string Tag() const { return MData.GetString("Tag"); }
  int Race() const { return MData.GetInt("Race"); }
  int MyQuality() const { return MData.GetInt("Quality"); }
  int Star() const { return std::max(MData.GetInt("Grade"), 0); }
  int MaxStar() const { return std::max(MData.GetInt("MaxGrade"), 0); }
  int NextStageID() const { return MData.GetInt("Next"); }
  int GrowExp() const { return MData.GetInt("GrowExp"); }
  int BookPosition() const { return MData.GetInt("Position"); }
  bool CanUpgrade() const { return Exp >= GrowExp(); }
  bool NeedUpgrade() const { return MyQuality() < 6 || Star() < 4; }

  // Answers name no card: each request makes this one the store's current card, which gets them.
  void Equip(int slot, base::Callback<void(const PKS_ZC_MONSTERCARD_EQUIP&)> done);
  void Unequip(base::Callback<void(const PKS_ZC_MONSTERCARD_UNEQUIP&)> done);
  void EquipResult(const PKS_ZC_MONSTERCARD_EQUIP& m) { monsterEquipCallback(m); }
  void UnequipResult(const PKS_ZC_MONSTERCARD_UNEQUIP& m) { monsterUnequipCallback(m); }

  // --- nothing in the game calls these
  std::string Description() const { return MData.GetString("Description"); }
  int CombinationID() const { return MData.GetInt("Combination"); }
  std::string AtlasName() const { return MData.GetString("AtlasName"); }
  std::string IconName() const { return MData.GetString("IconName"); }
  int ExchangeExp() const { return MData.GetInt("ExchangeExp"); }  // what a second copy is worth
  base::List<base::Shared<DungeonInfo>> DropPosition() const;
  bool Equals(const MonsterCard_ItemInfo& other) const { return Uid == other.Uid; }

 private:
  base::Callback<void(const PKS_ZC_MONSTERCARD_EQUIP&)> monsterEquipCallback;
  base::Callback<void(const PKS_ZC_MONSTERCARD_UNEQUIP&)> monsterUnequipCallback;
};
using IMonsterCard_ItemInfo = MonsterCard_ItemInfo;
using MonsterCard = base::Shared<MonsterCard_ItemInfo>;

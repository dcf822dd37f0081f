#pragma once
#include <vector>

#include "base/callback.h"
#include "base/ordered_map.h"
#include "base/ref.h"

// Everything that the server counts for a character: money, and how often things were bought, entered and used.
enum class CurrenciesType {
  Exp = 1,
  Physical,
  GOLD,
  Diamond,
  Prestige,
  VirtueValue,
  WisdomValue,
  CoinBuyFreq,
  PhysicalBuyFreq,
  OutstandingBuyFreq,
  JJCBuyFreq,
  UnrealBuyFreq,
  PrayBuyFreq,
  FashionCoin,
  VirtueValueBuyFreq,
  WisdomValueBuyFreq,
  FashionCoinBuyFreq,
  PhysicalObtainFreq,
  WipeoutObtainFreq,
  DiamondObtainFreq,
  HunterBuyFreq,
  InventoryMaxCount,
  CoinDungeonBuyFreq,
  ExpDungeonBuyFreq,
  TreasureDungeonBuyFreq,
  CoinDungeonCount,
  ExpDungeonCount,
  TreasureDungeonCount,
  CampDailyQuestRefreshFreq,
  TeamNormalDungeonBuyFreq_1,
  TeamGuardDungeonBuyFreq,
  TeamTreasureDungeonBuyFreq,
  TeamNormalDungeonCount_1,
  TeamGuardDungeonCount,
  TeamTreasureDungeonCount,
  WonderlandCoin,
  ChallangeCoin,
  CampCoin,
  TeamBossDungeonCount,
  TeamNormalDungeonBuyFreq_2,
  TeamNormalDungeonBuyFreq_3,
  TeamNormalDungeonCount_2,
  TeamNormalDungeonCount_3,
  PVPRobCount,
  PVPLoseCount,
  CampVoteCount,
  CampRunforCount,
  CampWorship,
  CampDiamondWorship,
  CampCelebrity,
  FamilyBlessDiamond,
  FamilyBlessGold,
  FamilyContribution,
  FamilyFreezeContribution,
  ActivityTreasureCount,
  WeekDiamondObtainFreq = 57,
  TreasureTeamDungeonCount,
  DailyUsedDiamond,
  CurrentUsedDiamond,
  PVPExp,
  PveExpTime,
  KillStage,
  FamilyDungeon,
  FamilyDungeonBuyFreq,
  FamilyWarObserverReward = 67,
  FamilyWarReward,
  TowerDungeonCount,
};

// What one character has of them. Who shows an amount can be told when it is stored anew.
class Currencies : public base::Tracked {
 public:
  using OnChange = base::Callback<void()>;

  int Get(int id, const OnChange& onChange = {});  // throws for one that isn't held
  int Get(CurrenciesType id, const OnChange& onChange = {}) { return Get(static_cast<int>(id), onChange); }
  void OnSet(int id, const OnChange& onChange, int value);  // makes it when it is new
  void Set(CurrenciesType id, int value) { OnSet(static_cast<int>(id), {}, value); }
  bool ContainKey(int id) const { return dic.Contains(id); }
  bool ContainKey(CurrenciesType id) const { return ContainKey(static_cast<int>(id)); }
  bool ContainKey(std::string_view name) const;  // by the name of the attribute
  void RemoveOnChange(int id, const OnChange& onChange);

  struct Coin {
    int count = 0;
    base::Signal<> OnChange;
  };
  base::OrderedMap<int, Coin> dic;
};

namespace PLAYER {
base::Ptr<Currencies> Currrencise();  // the player's own; none before the character is there
int QueryCoin(int coinid);            // throws for one that the player doesn't hold
}  // namespace PLAYER

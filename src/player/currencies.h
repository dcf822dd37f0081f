#pragma once
#include "player/watched_values.h"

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

<<<<<<< HEAD
// What one character has of them. Who shows an amount can be told when it is stored anew.
class Currencies : public base::Tracked {
 public:
  using OnChange = base::Callback<void()>;

  struct Key {
    Key(int id) : id(id) {}
    Key(CurrenciesType id) : id(static_cast<int>(id)) {}
    Key(std::string_view name);  // of the attribute
    int id;
  };
  int Get(Key key, const OnChange& onChange = {});  // throws for one that isn't held
  void Set(Key key, int value, const OnChange& onChange = {});
  bool ContainKey(Key key) const { return dic.Contains(key.id); }
  void RemoveOnChange(Key key, const OnChange& onChange);

  struct Coin {
    int count = 0;
    base::Signal<> OnChange;
  };
  base::OrderedMap<int, Coin> dic;
};
=======
// What one character has of them.
class Currencies : public WatchedValues {};
>>>>>>> player

namespace PLAYER {

base::Ptr<Currencies> Currrencise();  // the player's own; none while the character isn't there
int QueryCoin(int coinid);            // throws for one that the player doesn't hold
int QueryCoin(std::string_view coinName);  // by its name in the table "Currencies"; 0 for one that isn't held

}  // namespace PLAYER

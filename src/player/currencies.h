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

// What one character has of them.
class Currencies : public WatchedValues {};

namespace PLAYER {

base::Ptr<Currencies> Currrencise();  // the player's own; null while the character isn't there
int HeldCoin(CurrenciesType type);    // 0 for one that the player doesn't hold

// --- nothing in the game calls these
int QueryCoin(int coinid);                 // throws for one that the player doesn't hold
int QueryCoin(std::string_view coinName);  // the same by its name in the table "Currencies"

}  // namespace PLAYER

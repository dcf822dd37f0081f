#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "base/date_time.h"

class Currencies;

// The game's clock. Schedules, countdowns and "today" go by the server's wall clock, as counted on from its last sync,
// even when the device's clock is changed.
namespace RefreshTimer {

using base::DateTime;

extern DateTime ServerTime;    // at the last sync, as the server told it
extern double GameSyncTime;    // when that was, by the clock that never goes back
extern DateTime LastSyncTime;  // refreshes after it haven't been counted yet

DateTime GetSyncTime();  // the server's time now; the device's before the first sync
std::int64_t Minute();   // changes with each minute of it; for IPanel::Follow
// A table's date and time. A time of day alone is one of the server's today, which need not be the device's.
DateTime ParseMoment(std::string_view text);
// The server's two times; an unreadable one becomes the earliest date.
void Sync(std::string_view lastSync, std::string_view now);

// Between seconds since 1970 UTC and wall clocks.
DateTime GetBeijingTime(int sec);  // in Beijing
std::string GetUnixTimeStampSeconds(DateTime time);

// --- Daily allowances. The server resets them at fixed times; the client does the same to its own copies when somebody
// is about to show or use them.
enum class RefreshType {
  REFRESH_GOLD,
  REFRESH_PHY,
  REFRESH_WISDOM,
  REFRESH_VIRTUE,
  REFRESH_FASHION,
  REFRESH_JJCBUY,
  REFRESH_UNREALBUY,
  REFRESH_ELITEBUY,
  REFRESH_PETGET,
  REFRESH_INTERSHOP,
  REFRESH_ELITERESET,
  REFRESH_WONDERLANDRESET,
  REFRESH_CAMPSHOP,
  REFRESH_WONDERLANDSHOP,
  REFRESH_CHALLENGESHOP,
  REFRESH_FASHIONSHOP,
  REFRESH_BENIFIT_GOLD,
  REFRESH_BENIFIT_EXP,
  REFRESH_BENIFIT_TREASURE,
  REFRESH_TEAM,
  REFRESH_BOSSTEAM,
  REFRESH_FAMILY_DUNGEON,
  CoinDungeonBuyFreq,
  ExpDungeonBuyFreq,
  TreasureDungeonBuyFreq,
  TeamNormalDungeonBuyFreq,
  FamilyDungeonBuyFreq,
  FamilyBlessGoldRest,
  FamilyBlessDiamondRest,
  TeamGuard,
  Treasure,
  SantoFund1,
  SantoFund3,
  SantoFund6,
  DailyRecharge8,
  DailyRecharge30,
  DailyRecharge128,
  DailyRecharge10Y,
  DailyRecharge18Y,
  DailyRecharge30Y,
  MonthCard,
  WeekCard,
  PermanentCard,
  CampCount,
  TreasureTeamDungeon,
  PromotionGoods,
  DailyCostDiamond,
  PrivilegeGiftCostDiamond,
  BonusTreasure,
  PVESeconds,
  TowerCount,
  RedPackWall,
  Count
};
void RefreshRestTime(RefreshType type);  // the player's own; does nothing before the player is there
void RefreshRestTime(RefreshType type, Currencies& currencies);
void RefreshAll();      // every minute in a zone: renews allowances that are due, even if no screen shows them
std::int64_t Resets();  // changes whenever an allowance has been renewed; for IPanel::Follow
void SetRefreshTime();  // all allowances were last reset at LastSyncTime
void AutoRecoverPhy();  // stamina that comes back by itself; every frame in a zone
void AutoRecoverPhy(Currencies& currencies);

// --- nothing in the game calls these
DateTime GetDateTime(int seconds);              // UTC
DateTime GetCurUnixTimeStamp(int sec);          // of this device; so are the times below
std::string GetCurTimestamp(DateTime time);     // to the nearest second
std::uint64_t GetUnixTimeStamp(DateTime time);  // milliseconds

}  // namespace RefreshTimer

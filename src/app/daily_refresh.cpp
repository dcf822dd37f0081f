// The daily refresh of counters, and the regeneration of stamina.
#include "actors/actor.h"
#include "app/daily_resets.h"
#include "app/refresh_timer.h"
#include "config/data_list_manager.h"
#include "features/recharge/recharge_mode.h"
#include "player/actor_info.h"
#include "player/player.h"

namespace RefreshTimer {
namespace {

using C = CurrenciesType;

// A cell of the first row of a table.
struct Cell {
  // With {"Limit", "FamilyDungeonConfig"} this reads column Limit of row 1 of that table; with
  // {"CoinDungeonCount"} it looks in ConstConfig. The lookup is made at each reset, not when the
  // table of groups is built.
  const char* column = nullptr;  // null: the value is 0
  const char* table = "ConstConfig";
  int Value() const { return column ? DataListManager::inst.GetData(table, 1).GetInt(column) : 0; }
};

// Sets a counter to a value.
struct Reset {
  C counter;
  Cell value = {};
};

// One rule of the refresh: the times that trigger it and what it resets then. The rows of Groups
// fill the fields by position, so their order matters.
struct Group {
  RefreshType type;
  // Two groups may share a row, as REFRESH_TEAM and REFRESH_FAMILY_DUNGEON do; each still has its
  // own stamp.
  const char* row;  // of "RefershTiming"
  std::vector<Reset> counters;
  // For resets that take more than setting a currency. Runs before the counters, and regardless of
  // onlyIfAbove0.
  void (*feature)() = nullptr;
  bool onlyIfAbove0 = false;
  // The whole group is skipped while the new recharge mode is on.
  bool onlyClassicRecharge = false;
};

// A template, so that both numbers fit behind the plain function pointer of Group::feature. The
// mode is asked at each reset: RechargePack<3, 2> resets key 3 of the new set or position 2 of the
// classic one.
template <int Key, int Position>
void RechargePack() {
  if (GiftPacks::IsNewRechargeMode()) DailyReset::NewRechargePack(Key);
  else DailyReset::ClassicRechargePack(Position);
}
// Doesn't ask for the mode, so the groups that use it set onlyClassicRecharge.
template <int Position>
void ClassicPack() {
  DailyReset::ClassicRechargePack(Position);
}
// The fold makes one call per number, from left to right, so ShopRefreshes<10, 11, 12> handles
// three shops in one group.
template <int... Shops>
void ShopRefreshes() {
  (DailyReset::ShopRefreshes(Shops), ...);
}

void Wonderland() { DailyReset::WonderlandEntries(Cell{"UnrealChalFreq", "WonderlandConfig"}.Value()); }

constexpr bool IfAbove0 = true, ClassicRecharge = true;
using enum RefreshType;

// Groups that never refresh are left out.
const Group Groups[] = {
    {REFRESH_GOLD, "Gold_Purchanse_Refresh", {{C::CoinBuyFreq}}, nullptr, IfAbove0},
    {REFRESH_PHY, "PhyPoint_Purchanse_Refresh", {{C::PhysicalBuyFreq}}, nullptr, IfAbove0},
    {REFRESH_WISDOM, "Wisdom_Purchanse_Refresh", {{C::WisdomValueBuyFreq}}, nullptr, IfAbove0},
    {REFRESH_VIRTUE, "VirtueVal_Purchanse_Refresh", {{C::VirtueValueBuyFreq}}, nullptr, IfAbove0},
    {REFRESH_FASHION, "FashionCoin_UnitPrice_Refresh", {{C::FashionCoinBuyFreq}}},
    {REFRESH_JJCBUY, "Arena_Purchanse_Refresh", {{C::JJCBuyFreq}}, DailyReset::ArenaChallenges, IfAbove0},
    {REFRESH_UNREALBUY, "DreamStage_Purchanse_Refresh", {{C::UnrealBuyFreq}}, nullptr, IfAbove0},
    {REFRESH_ELITEBUY, "Stage_Purchanse_Refresh", {}, DailyReset::EliteDungeonPurchases},
    {REFRESH_PETGET, "Pets_Reward_Refresh", {}, DailyReset::TreeHarvest},
    {REFRESH_ELITERESET, "Stage_Times_Refresh", {}, DailyReset::EliteDungeonEntries},
    {REFRESH_WONDERLANDRESET, "DreamStage_Times_Refresh", {}, Wonderland},
    {REFRESH_CAMPSHOP, "CampStore_Refresh", {}, ShopRefreshes<7>},
    {REFRESH_WONDERLANDSHOP, "WonderlandStore_Refresh", {}, ShopRefreshes<8>},
    {REFRESH_CHALLENGESHOP, "ArenaStore_Refresh", {}, ShopRefreshes<9>},
    {REFRESH_FASHIONSHOP, "FashionStore_Refresh", {}, ShopRefreshes<10, 11, 12>},
    {REFRESH_BENIFIT_GOLD, "CoinDungeon_Count_Refresh", {{C::CoinDungeonCount, {"CoinDungeonCount"}}}},
    {REFRESH_BENIFIT_EXP, "ExpDungeon_Count_Refresh", {{C::ExpDungeonCount, {"ExpDungeonCount"}}}},
    {REFRESH_BENIFIT_TREASURE, "TreasureDungeon_Count_Refresh", {{C::TreasureDungeonCount, {"TreasureDungeonCount"}}}},
    {REFRESH_TEAM,
     "TeamNormalDungeonCount_Times_Refresh",
     {{C::TeamNormalDungeonCount_1, {"TeamNormalDungeonCount_1"}},
      {C::TeamNormalDungeonCount_2, {"TeamNormalDungeonCount_2"}},
      {C::TeamNormalDungeonCount_3, {"TeamNormalDungeonCount_3"}}}},
    {REFRESH_BOSSTEAM, "TeamBossDungeonCount_Times_Refresh", {{C::TeamBossDungeonCount, {"TeamBossDungeonCount"}}}},
    {REFRESH_FAMILY_DUNGEON,
     "TeamNormalDungeonCount_Times_Refresh",
     {{C::FamilyDungeon, {"Limit", "FamilyDungeonConfig"}}}},
    {CoinDungeonBuyFreq, "CoinDungeon_BuyFreq_Refresh", {{C::CoinDungeonBuyFreq}}},
    {ExpDungeonBuyFreq, "ExpDungeon_BuyFreq_Refresh", {{C::ExpDungeonBuyFreq}}},
    {TreasureDungeonBuyFreq, "TreasureDungeon_BuyFreq_Refresh", {{C::TreasureDungeonBuyFreq}}},
    {TeamNormalDungeonBuyFreq,
     "TeamNormalDungeonBuy_Times_Refresh",
     {{C::TeamNormalDungeonBuyFreq_1}, {C::TeamNormalDungeonBuyFreq_2}, {C::TeamNormalDungeonBuyFreq_3}}},
    {FamilyDungeonBuyFreq, "TeamNormalDungeonBuy_Times_Refresh", {{C::FamilyDungeonBuyFreq}}},
    {FamilyBlessGoldRest, "FamilyBlessGold_Refresh", {{C::FamilyBlessGold, {"DailyBlessTotal"}}}},
    {FamilyBlessDiamondRest, "FamilyBlessDiamond_Refresh", {{C::FamilyBlessDiamond, {"DiamondBlessTotal"}}}},
    {TeamGuard, "TeamGuardDungeonCount_Times_Refresh", {}, DailyReset::GateDefences},
    {Treasure, "TreasureCount_Times_Refresh", {{C::ActivityTreasureCount}}},
    {SantoFund1, "SantoFund1Count_Times_Refresh", {}, RechargePack<3, 2>},
    {SantoFund3, "SantoFund3Count_Times_Refresh", {}, RechargePack<3, 2>},
    {SantoFund6, "SantoFund6Count_Times_Refresh", {}, RechargePack<3, 2>},
    {DailyRecharge8, "DailyRecharge8Count_Times_Refresh", {}, ClassicPack<4>, false, ClassicRecharge},
    {DailyRecharge30, "DailyRecharge30Count_Times_Refresh", {}, ClassicPack<4>, false, ClassicRecharge},
    {DailyRecharge128, "DailyRecharge128Count_Times_Refresh", {}, ClassicPack<4>, false, ClassicRecharge},
    {DailyRecharge10Y, "DailyRecharge10Yuan_Times_Refresh", {}, RechargePack<5, 5>},
    {DailyRecharge18Y, "DailyRecharge18Yuan_Times_Refresh", {}, RechargePack<5, 5>},
    {DailyRecharge30Y, "DailyRecharge30Yuan_Times_Refresh", {}, RechargePack<5, 5>},
    {CampCount,
     "Activity_Value_Refresh",
     {{C::CampWorship}, {C::CampVoteCount}, {C::CampRunforCount}, {C::CampDiamondWorship}, {C::CampCelebrity}}},
    {TreasureTeamDungeon,
     "TreasureTeamDungeonCount_Times_Refresh",
     {{C::TreasureTeamDungeonCount, {"TreasureTeamDungeonCount"}}}},
    {PromotionGoods, "PromotionStore_Refresh", {}, DailyReset::PromotionGoods},
    {DailyCostDiamond, "DailyCostDiamond_Refresh", {}, ClassicPack<6>, false, ClassicRecharge},
    {PrivilegeGiftCostDiamond, "PrivilegeGiftCostDiamond_Refresh", {}, RechargePack<8, 9>},
    {BonusTreasure, "BonusTreasure_Refresh", {}, DailyReset::BonusTreasure},
    {PVESeconds, "PVE_Seconds_Refresh", {{C::PVPExp}}, DailyReset::PVESeconds},
    {TowerCount, "TowerCount_Refresh", {{C::TowerDungeonCount, {"TowerRewardCount"}}}},
    {RedPackWall, "RedPackWallCount_Refresh", {}, DailyReset::RedPackets},
};

// When each group was last reset. Resets before the last sync count as done.
DateTime Stamps[static_cast<int>(RefreshType::Count)];
// Counts the resets and is never set back, so two readings that differ mean that something was
// reset in between.
std::int64_t resets = 0;
DateTime mPhySyncTime;

// Whether this time of day has come since the last refresh.
bool CheckRefresh(std::string_view refresh, DateTime cur, DateTime lastRefresh) {
  TimeSpan time, last = lastRefresh.TimeOfDay();
  // A column that holds no readable time never triggers a refresh.
  if (!TimeSpan::TryParse(refresh, time)) return false;
  // On a later day it is due when 24 hours have passed, when the time was still ahead at the last
  // refresh, or when it has come today. Take 05:00: after a refresh yesterday at 06:00 it isn't
  // due at 04:00 but is at 05:00; after one yesterday at 04:00 it is due right after midnight.
  if (lastRefresh.Date() < cur.Date())
    return (cur - lastRefresh).TotalDays() >= 1 || last < time || time <= cur.TimeOfDay();
  // On the same day the time must lie after the last refresh and not after now: 05:00 is due at
  // 05:01 if the last refresh was at 04:00, but not if it was at 05:00.
  return last < time && time <= cur.TimeOfDay();
}

// In a group with onlyIfAbove0, a counter that is missing or already at 0 is left alone, so no
// entry is added for it.
void Apply(const Group& group, Currencies& currencies) {
  ++resets;
  if (group.feature) group.feature();
  for (auto& [counter, value] : group.counters)
    if (!group.onlyIfAbove0 || (currencies.ContainKey(counter) && currencies.Get(counter) > 0))
      currencies.Set(counter, value.Value());
}
}  // namespace

// Puts all groups and the stamina on one starting point. A time of day that had already passed by
// then triggers nothing more on that day.
void SetRefreshTime() {
  for (DateTime& stamp : Stamps) stamp = LastSyncTime;
  mPhySyncTime = LastSyncTime;
}

// Without a player, or before there are currencies, nothing happens and the stamp stays, so the
// refresh is still due at a later call.
void RefreshRestTime(RefreshType type) {
  auto currencies = PLAYER::Currrencise();
  if (PLAYER::CurrentActor() && currencies && !currencies->dic.Empty()) RefreshRestTime(type, *currencies);
}

void RefreshRestTime(RefreshType type, Currencies& currencies) {
  auto group = std::find_if(std::begin(Groups), std::end(Groups), [&](auto& g) { return g.type == type; });
  if (group == std::end(Groups) || (group->onlyClassicRecharge && GiftPacks::IsNewRechargeMode())) return;
  DateTime now = GetSyncTime();
  DateTime& stamp = Stamps[static_cast<int>(type)];
  Row row = DataListManager::inst.GetData("RefershTiming", group->row);
  for (const char* column : {"Timing1", "Timing2", "Timing3"}) {
    if (!CheckRefresh(row.Get(column), now, stamp)) continue;
    Apply(*group, currencies);
    // Moved only after Apply, so the group stays due if that throws. Once moved, another time that
    // has also passed no longer fires: with 05:00 and 12:00 both missed, a call at 13:00 resets
    // once.
    stamp = GetSyncTime();
  }
}

void RefreshAll() {
  for (auto& group : Groups) Guarded(group.row, [&] { RefreshRestTime(group.type); });
}
std::int64_t Resets() { return resets; }

void AutoRecoverPhy() {
  if (auto currencies = PLAYER::Currrencise()) AutoRecoverPhy(*currencies);
}

void AutoRecoverPhy(Currencies& currencies) {
  if (!currencies.ContainKey(C::Physical)) return;
  auto setting = [](const char* name) {
    return DataListManager::inst.GetData("RecoveryConfig", name).GetInt("RecValue");
  };
  int have = currencies.Get(C::Physical), most = setting("Physical_Ceiling");
  // Stamina at or above the ceiling is left as it is, so a surplus isn't cut.
  if (have >= most || (GetSyncTime() - mPhySyncTime).TotalSeconds() <= setting("Physical_RecoverTime")) return;
  // One step per call, limited by the ceiling: 118 with a step of 5 and a ceiling of 120 gives
  // 120. The interval then starts afresh.
  currencies.Set(C::Physical, std::min(have + setting("Physical_Recover"), most));
  mPhySyncTime = GetSyncTime();
}

}  // namespace RefreshTimer

#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "app/refresh_timer.h"
#include "config/data_list.h"

class GiftPack;
struct PackSlot;
struct PKS_ZC_VIP_RECHARGE;

enum class PackKind {
  FirstRecharge,
  GrowthFund,          // bought once, pays out level by level
  SantoFund,           // tiers that are bought, then claimed, so often a day
  AccumulateRecharge,  // money recharged in the term
  DailyRecharge,       // each purchase of a certain product today
  DailyCost,           // money recharged today
  DailyCostDiamond,    // diamonds spent today
  AccumulateDiamond,   // diamonds spent in the term
  Cards,               // for a week, a month, for ever
  Privilege,           // bundles for diamonds, one for each VIP level
  DirectRecharge,      // bundles for money
  PowerUp,             // from here on: targets in the game itself, for the first players who reach them
  EquipStarUp,
  GetMounts,
  PetUp,
  GemUp,
};

enum PackTrait : unsigned {
  Plain = 0,
  InTerms = 1,       // each with slots of its own
  ByMoney = 2,       // its slots are measured by money, and not by diamonds
  ByLevel = 4,       // its slots open with the player's level
  ClaimedOften = 8,  // a slot allows "Num" claims a day
  OneReward = 16,    // after one reward it is gone
  Tempting = 32,     // its dot stays until everything has been bought
  TellsGains = 64,   // the answer to a claim says what it has brought
  Apart = 128,       // on a screen of its own, without a tab or a dot
  Steadfast = 256,   // a sum of 0 takes nothing back that was reached; only the daily reset does
};

// What sets one kind of pack apart from the others.
struct PackRules {
  PackKind kind;
  std::string_view key;    // by which screens and tables name it
  int classicID, newID;    // its row in "Recharge" and "RechargeNew"; 0: that mode lacks it
  std::string_view slots;  // their table; for packs with terms the new mode adds "New"
  unsigned traits;
  void (*update)(GiftPack&, const PKS_ZC_VIP_RECHARGE&);  // the states of its slots, from the server's status
  void (*claim)(const GiftPack&, const Row& slot);        // sends the request
  void (*pay)(GiftPack&, const PackSlot*);                // null: the whole pack is bought
  std::vector<RefreshTimer::RefreshType> dailyResets = {};
  int (*measure)(int level) = nullptr;             // of a target: how far the player is
  void (*renewed)(GiftPack&, int paid) = nullptr;  // after a daily reset; `paid`: the sum until then
  bool (*offers)(const Row& slot) = nullptr;       // of a pack without terms: this row of the table. Null: every row
  bool Is(PackTrait trait) const { return (traits & trait) != 0; }

  static std::span<const PackRules> All();
};

// The states of slots that don't follow from the server's status alone.
namespace SlotRules {
void Thresholds(GiftPack& pack, int total, std::string_view claimed);
void Levels(GiftPack& pack);
void Targets(GiftPack& pack);
}  // namespace SlotRules

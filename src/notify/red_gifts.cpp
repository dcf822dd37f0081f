// Packs that come with recharging. Their numbers are those of the tabs on their screens.
#include "features/recharge/gift_packs.h"
#include "features/recharge/vip_manager.h"
#include "notify/red_checks.h"

static constexpr const char* kClassic[] = {"FirReward",   "GrowthFund", "SantoFund",        "AccumulateReward",
                                           "DailyReward", "DailyCost",  "DailyCostDiamond", "AccumulateDiamond",
                                           "Permanent",   "Privilege"};
static constexpr const char* kNew[] = {"FirReward", "GrowthFund",        "SantoFund", "AccumulateReward",
                                       "DailyCost", "AccumulateDiamond", "Permanent", "Privilege",
                                       "PowerUp",   "EquipStarUp",       "GetMounts", "PetUp",
                                       "GemUp"};

static void Check(std::string_view title, const auto& packs) {
  int tab = 0;
  for (const char* pack : packs)
    RedEventManager::Node(title).Set("Gift" + std::to_string(++tab), GiftPacks::HasReward(pack));
}

void RedChecks::RechargeGifts() {
  if (GiftPacks::IsNewRechargeMode()) Check("RechargeNewTitle", kNew);
  else Check("RechargeTitle", kClassic);
}

void RedChecks::VIPGifts() {
  const bool waits = VIPManager::VIPGiftObtainEvent();
  for (auto name : {"VIP", "VIPPanel"}) RedEventManager::Node(name).Set("VIP", waits);
}

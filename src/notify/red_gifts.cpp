// Packs that come with recharging, by the ids of their tabs; and the gifts of VIP levels.
#include "base/format.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/vip_manager.h"
#include "notify/red_checks.h"
#include "notify/red_event_manager.h"

void RedChecks::RechargeGifts() {
  const bool isNew = GiftPacks::IsNewRechargeMode();
  const char* mode = isNew ? "RechargeNew" : "Recharge";
  for (auto& rules : PackRules::All()) {
    const int tab = isNew ? rules.newID : rules.classicID;
    if (tab == 0 || rules.Is(Apart)) continue;
    const bool waits = GiftPacks::HasReward(rules.key);
    RedEventManager::Node(Format("{0}Title", mode)).Set(Format("Gift{0}", tab), waits);
    RedEventManager::Node(Format("{0}Gift{1}", mode, tab)).Set("Obtain", waits);
  }
}

void RedChecks::VIPGifts() {
  const bool waits = VIPManager::VIPGiftObtainEvent();
  for (auto name : {"VIP", "VIPPanel"}) RedEventManager::Node(name).Set("VIP", waits);
}

// What others already call of this feature. The file goes when the feature is there.
#include "app/daily_resets.h"
#include "base/not_built.h"
#include "features/recharge/bonus_treasure.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/offers.h"
#include "features/recharge/panel_vip.h"
#include "features/recharge/recharge_steps.h"
#include "features/recharge/vip_manager.h"

// Both steps count as not yet taken.
MISSING_VALUE bool PLAYER::FinishFirRecharge = false, PLAYER::FinishSecRecharge = false;
// Level 0 is also what VIPManager::Release goes back to when a character ends.
MISSING_VALUE int VIPManager::VIPLevel = 0;
// An entry gives the return type and the signature. One that returns something also names a plain
// value of that type: zero, false or empty braces. The void ones have none. A signature has to
// match the declaration in its header, as for the overload of BonusTreasure::Update that takes no
// arguments.
MISSING(void, DailyReset::BonusTreasure())
MISSING(void, DailyReset::NewRechargePack(int))
MISSING(void, DailyReset::ClassicRechargePack(int))
MISSING(void, BonusTreasure::Update())
MISSING(int, GiftPacks::NewActivityDays(), 0)
MISSING(bool, GiftPacks::HasReward(std::string_view), false)
MISSING(bool, GiftPacks::IsNewRechargeMode(), false)
MISSING(void, GiftPacks::OnDiamondsSpent(int, int))
MISSING(void, GiftPacks::OnLevelUp())
MISSING(RechargeOffers, RechargeOffers::Now(), {})
MISSING(void, Panel_Discount::Init(const std::string&))
MISSING(void, Panel_Popup::Init(const std::string&))
MISSING(void, Panel_VIP::OnPowerClick())
MISSING(void, Panel_VIP::Init(State))
MISSING(void, Panel_VIP::ChangeLayerToUI())
MISSING(void, Panel_VIP::ChangeLayerToUI_Overstory())
MISSING(bool, VIPManager::VIPGiftObtainEvent(), false)

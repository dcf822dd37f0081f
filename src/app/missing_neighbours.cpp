// Stand-ins for what the application core calls of features that are not there yet.
#include "app/daily_resets.h"
#include "base/not_built.h"
#include "features/chat/chat_manager.h"
#include "scene/sound.h"

STUB void SOUND::CheckBGMOn(bool) { NOT_BUILT("SOUND::CheckBGMOn"); }

STUB ChatManager& ChatManager::Inst() {
  static ChatManager manager;
  return manager;
}
STUB void ChatManager::UpdateChatter(Shared<PersonChat> chat) {
  NOT_BUILT("ChatManager::UpdateChatter");
  ChatterList.Set(chat->Uid, chat);
}

STUB void DailyReset::EliteDungeonPurchases() { NOT_BUILT("DailyReset::EliteDungeonPurchases"); }
STUB void DailyReset::EliteDungeonEntries() { NOT_BUILT("DailyReset::EliteDungeonEntries"); }
STUB void DailyReset::WonderlandEntries(int) { NOT_BUILT("DailyReset::WonderlandEntries"); }
STUB void DailyReset::ShopRefreshes(int) { NOT_BUILT("DailyReset::ShopRefreshes"); }
STUB void DailyReset::PromotionGoods() { NOT_BUILT("DailyReset::PromotionGoods"); }
STUB void DailyReset::BonusTreasure() { NOT_BUILT("DailyReset::BonusTreasure"); }
STUB void DailyReset::PVESeconds() { NOT_BUILT("DailyReset::PVESeconds"); }
STUB void DailyReset::RedPackets() { NOT_BUILT("DailyReset::RedPackets"); }
STUB bool DailyReset::IsNewRechargeMode() {
  NOT_BUILT("DailyReset::IsNewRechargeMode");
  return false;
}
STUB void DailyReset::NewRechargePack(int) { NOT_BUILT("DailyReset::NewRechargePack"); }
STUB void DailyReset::ClassicRechargePack(int) { NOT_BUILT("DailyReset::ClassicRechargePack"); }

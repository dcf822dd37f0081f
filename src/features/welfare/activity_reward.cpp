// One answer serves the chests and quests of the daily activity, and the diamonds of the members' cards.
#include "features/recharge/gift_packs.h"
#include "features/welfare/activity_manager.h"
#include "net/handlers.h"
#include "net/messages/welfare.h"

bool NET::GAME_RES::OnGetActivityReward(const PKS_ZC_GET_ACTIVITY_REWARD& m) {
  if (!ActivityManager::OnGetReward(m)) GiftPacks::OnMemberCardReward(m);
  return true;
}

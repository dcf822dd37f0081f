// Stand-ins for what the application core calls of features that are not there yet.
#include "app/daily_resets.h"
#include "base/not_built.h"
#include "features/camps/camp_manager.h"
#include "features/chat/chat_manager.h"
#include "features/friends/friends.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/recharge/offers.h"
#include "features/teams/team_manager.h"
#include "features/welfare/welfare.h"

// Defines a function that reports its own name and returns whatever follows the name. With nothing
// after it, as for void, the last line becomes a plain "return;".
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
// Weak, so that an ordinary definition elsewhere in the program takes precedence instead of
// clashing at link time.
#define MISSING_VALUE __attribute__((weak))

// The static is made on the first call, and later calls share it.
STUB ChatManager& ChatManager::Inst() {
  static ChatManager manager;
  return manager;
}
STUB void ChatManager::UpdateChatter(Shared<PersonChat> chat) {
  NOT_BUILT("ChatManager::UpdateChatter");
  // The chat is still entered under its Uid, so it can't be null.
  ChatterList.Set(chat->Uid, chat);
}

MISSING(void, DailyReset::ShopRefreshes(int))
MISSING(void, DailyReset::PromotionGoods())
MISSING(void, DailyReset::BonusTreasure())
MISSING(void, DailyReset::RedPackets())
MISSING(void, DailyReset::NewRechargePack(int))
MISSING(void, DailyReset::ClassicRechargePack(int))

MISSING(void, PLAYER::CheckZeroOclock())
MISSING(void, CampManager::ShowBuildGem())
MISSING(void, TeamBoss::ShowResult())
MISSING(bool, TeamManager::IsAlone(), false)

MISSING(RechargeOffers, RechargeOffers::Now(), {})
MISSING(void, Panel_Discount::Init(const std::string&))
MISSING(void, Panel_Popup::Init(const std::string&))
MISSING_VALUE int LuckDraw::DiamondNorSingleTime = 0;
MISSING(Row, LuckDraw::LuckDrawData(), {})

STUB Routine Friends::DoBoxTimer() {
  // Written out by hand because a coroutine has to end in co_return, where the macro has a plain
  // return.
  NOT_BUILT("Friends::DoBoxTimer");
  co_return;
}

// Stand-ins for what other parts of the game still owe the screens.
#include "base/not_built.h"
#include "features/mail/email_manager.h"
#include "features/recharge/panel_vip.h"
#include "features/shop/exchanger.h"
#include "features/shop/panel_buy_coin.h"
#include "features/teams/team_manager.h"
#include "features/welfare/welfare.h"

// Defines a function that reports its own signature through NOT_BUILT. The third argument is the
// value to return; left out, it leaves a plain return, which suits void. Commas within the
// parameter list are harmless, since they stand inside parentheses.
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
// A weak definition gives way at link time to an ordinary one elsewhere, without a clash over
// duplicates.
#define MISSING_VALUE __attribute__((weak))

// Callers get a null Shared here and have to test it before use.
MISSING(Shared<Ask<PKS_ZC_EXCHANGERESULTLIST>>, Exchanger::Exchange(CurrenciesType), nullptr)
MISSING(void, Panel_BuyCoin::Init())
MISSING(void, Panel_BuyCoin::OpenBoxInfo(std::string_view, std::string_view, std::string_view, std::string_view, int,
                                         int, bool, MessageCallback_YesNo))
MISSING(void, Panel_VIP::Init(State))

MISSING(void, TeamManager::OnCreateTeam(const PKS_ZC_CREATE_TEAM&))
MISSING(void, PLAYER::OnNotifySignWelfare())
MISSING(void, PLAYER::OnOfflineExp(int, int, int))
MISSING_VALUE bool TeamManager::IsPublished = false;
MISSING_VALUE bool EmailManager::isHaveRedPoint = false;

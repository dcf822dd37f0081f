// Stand-ins for what other parts of the game still owe the screens.
#include "base/not_built.h"
#include "features/recharge/panel_vip.h"
#include "features/shop/exchanger.h"
#include "features/shop/panel_buy_coin.h"
#include "hud/panel_player_info_simple.h"
#include "ui/delayed_refresh.h"

#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }

MISSING(Shared<Ask<PKS_ZC_EXCHANGERESULTLIST>>, Exchanger::Exchange(CurrenciesType), nullptr)
MISSING(void, Panel_BuyCoin::Init())
MISSING(void, Panel_BuyCoin::OpenBoxInfo(std::string_view, std::string_view, std::string_view, std::string_view, int,
                                         int, bool, MessageCallback_YesNo))
MISSING(void, Panel_VIP::Init(State))

MISSING(void, UI::ReflushEmail())
MISSING(void, UI::ReflushQuest(const PKS_ZC_QUEST&))
MISSING(void, UI::NotifySignWelfare())
MISSING(void, UI::NotifyOfflineExp(int, int, int))
MISSING(void, UI::CheckPetDie())
MISSING(void, UI::CheckTeamInfo())
MISSING(void, UI::CheckFamily())
MISSING(void, UI::CheckVIP())
MISSING(void, UI::UpdateCreateTeam(const PKS_ZC_CREATE_TEAM&))
MISSING(void, UI::CheckStrongEquip())
MISSING(void, UI::CheckDiscount())
MISSING(void, UI::UpdateTeamChannel())
MISSING(void, UI::UpdateFamilyChannel())
MISSING(void, UI::UpdateCampChannel())

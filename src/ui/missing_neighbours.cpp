// Stand-ins for what other parts of the game still owe the screens.
#include "app/refresh_timer.h"
#include "app/ui_adapter_util.h"
#include "base/not_built.h"
#include "config/data_list_manager.h"
#include "features/recharge/panel_vip.h"
#include "features/shop/exchanger.h"
#include "features/shop/panel_buy_coin.h"
#include "hud/panel_player_info_simple.h"
#include "player/joystick.h"
#include "scene/sound.h"

STUB Ptr<engine::SoundSource> SOUND::PlaySound(std::string_view, bool, Ptr<Object>, float) {
  NOT_BUILT("SOUND::PlaySound");
  return nullptr;
}
STUB DateTime RefreshTimer::GetSyncTime() { NOT_BUILT("RefreshTimer::GetSyncTime"); return DateTime::Now(); }
STUB void UIAdapterUtil::SetManualHeight(float) { NOT_BUILT("UIAdapterUtil::SetManualHeight"); }
STUB Vector2 UIAdapterUtil::GetFullScreenSizeIPhoneX() {
  NOT_BUILT("UIAdapterUtil::GetFullScreenSizeIPhoneX");
  return {designWidth, designHeight};
}
STUB void UIAdapterUtil::SetParticleEffectAdapter(Ptr<Object>) { NOT_BUILT("UIAdapterUtil::SetParticleEffectAdapter"); }
STUB Ptr<engine::Joystick> PLAYER::Joystick() { NOT_BUILT("PLAYER::Joystick"); return nullptr; }
STUB bool PLAYER::UsingJoystick() { NOT_BUILT("PLAYER::UsingJoystick"); return false; }
STUB void PLAYER::DisableJoystick(bool) { NOT_BUILT("PLAYER::DisableJoystick"); }
STUB int PLAYER::QueryCoin(int) { NOT_BUILT("PLAYER::QueryCoin"); return 0; }
STUB Shared<Ask<PKS_ZC_EXCHANGERESULTLIST>> Exchanger::Exchange(CurrenciesType) {
  NOT_BUILT("Exchanger::Exchange");
  return nullptr;
}
STUB void Panel_BuyCoin::Init() { NOT_BUILT("Panel_BuyCoin::Init"); }
STUB void Panel_BuyCoin::OpenBoxInfo(std::string_view, std::string_view, std::string_view, std::string_view, int, int,
                                     bool, MessageCallback_YesNo) {
  NOT_BUILT("Panel_BuyCoin::OpenBoxInfo");
}
STUB void Panel_VIP::Init(State) { NOT_BUILT("Panel_VIP::Init"); }
STUB void Panel_PlayerInfoSimple::OnArenaPanelOpen() { NOT_BUILT("Panel_PlayerInfoSimple::OnArenaPanelOpen"); }
STUB void Panel_PlayerInfoSimple::Restore() { NOT_BUILT("Panel_PlayerInfoSimple::Restore"); }
STUB bool Panel_PlayerInfoSimple::Action_IsShowTime() const {
  NOT_BUILT("Panel_PlayerInfoSimple::Action_IsShowTime");
  return false;
}
STUB void Panel_PlayerInfoSimple::ActionToggleClick() { NOT_BUILT("Panel_PlayerInfoSimple::ActionToggleClick"); }

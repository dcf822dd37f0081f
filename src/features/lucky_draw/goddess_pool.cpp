/*
 * Keeps the state of the wishing pool as the server last told it, and feeds the HUD entry, the red
 * dot and the screen's texts from it. Server texts go through Init, which then refreshes the
 * views. Get() sends one and the same request for putting in and for taking, so OnGet tells the
 * two apart by the state held before the answer. The state is static, which is why Reset clears it
 * when a character ends.
 */
#include "features/lucky_draw/goddess_pool.h"

#include "app/popups.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/lucky_draw/panel_goddess_pool.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_function.h"
#include "net/messages/lucky_draw.h"
#include "net/requests/lucky_draw.h"
#include "player/coin.h"
#include "player/currencies.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/ui.h"

namespace {

bool IsGoldPool() { return GoddessPool::CurrencyID() == static_cast<int>(CurrenciesType::GOLD); }
bool CanAffordWish() { return PLAYER::HeldCoin(CurrenciesType{GoddessPool::CurrencyID()}) >= GoddessPool::CurPutNum(); }

Ptr<Widget_Function> ShownMenu() {
  auto hud = UI::Hud();
  if (!hud || !hud->IsVisible()) return nullptr;
  return hud->function;
}

void ShowPool() {
  GoddessPool::RefreshUI();
  auto menu = ShownMenu();
  if (!menu) return;
  menu->ShowGoddessPool(GoddessPool::PoolLevaeTime());
  menu->CheckRedDot();
}

void OfferWishMoney() { IsGoldPool() ? UI::OfferGold() : UI::OfferDiamonds(); }

std::string WithSums(std::string_view message) {
  return Format(TEXT::MESSAGE(message), GoddessPool::CurPutNum(), GoddessPool::CurGetNum());
}

}  // namespace

void GoddessPool::Init(std::string_view stateText) {
  const auto fields = Split(stateText, "|");
  // Both checks come before the first assignment, so that a short text or an unknown row leaves
  // the present pool as it was.
  if (fields.size() < 4) return;
  const Row pool = DataListManager::inst.GetData("GoddessPool", ToInt(fields[0]));
  if (!pool) return;
  isOpen = true;
  curData = pool;
  curGetNum = ToInt(fields[1]);
  // "3|500|…" means that 500 are waiting to be taken, so the sum has been put in; "3|0|…" is a
  // pool still empty.
  state = curGetNum > 0 ? PutIn : Empty;
  if (DateTime time; DateTime::TryParse(fields[2], time)) OpenTime = time;
  if (DateTime time; DateTime::TryParse(fields[3], time)) PutTime = time;
  ShowPool();
}

void GoddessPool::OnOpen(const PKS_ZC_OPEN_GODDESS_POOL& m) { Init(m.State); }
void GoddessPool::OnPut(std::string_view stateText) { Init(stateText); }

void GoddessPool::RefreshUI() {
  if (auto screen = UI::GetPanelExist<Panel_GoddessPool>()) screen->Invalidate();
}

void GoddessPool::Reset() {
  isOpen = false;
  curData = {};
  state = Empty;
  curGetNum = 0;
  OpenTime = PutTime = {};
}

void GoddessPool::CheckVisible() {
  auto menu = ShownMenu();
  if (!isOpen || !menu) return;
  // A next-day pool holding the player's sum stays beyond its day, since it pays only after
  // midnight.
  if (PoolLevaeTime().ticks > 0 || NeedStartTimer()) return ShowPool();
  menu->HideGoddessPool();
  Close();
  UI::HidePanel<Panel_GoddessPool>();
}

void GoddessPool::Close() {
  isOpen = false;
  NET::GAME_REQ::Request_CloseGoddessPool();
}

// Inside these members the plain name GoddessPool means the member itself, so the class needs the
// leading ::.
void CharacterEnd::GoddessPool() { ::GoddessPool::Reset(); }
void WorldBegins::GoddessPool() { ::GoddessPool::CheckVisible(); }

// Put in on Monday at 15:00, the wait ends on Tuesday at 00:00; at 20:00 on Monday that leaves
// four hours.
TimeSpan GoddessPool::GetTime() { return PutTime.AddDays(1).Date() - RefreshTimer::GetSyncTime(); }

// The server's clock may be a little ahead.
TimeSpan GoddessPool::PoolLevaeTime() {
  // Less than a second since opening counts as one second, so the result never exceeds 23:59:59.
  // After 25 hours it is minus one hour.
  return TimeSpan::FromDays(1) - std::max(RefreshTimer::GetSyncTime() - OpenTime, TimeSpan::FromSeconds(1));
}

bool GoddessPool::ShowRedDot() {
  if (!isOpen) return false;
  if (state == Empty) return CanAffordWish();
  // A sum in a same-day pool gets its dot at once; a next-day pool gets it when its day has run
  // out.
  return curData.GetInt("IsNextDay") == 0 || PoolLevaeTime().ticks < 0;
}

// --- putting in and taking

void GoddessPool::Get() {
  if (state == Empty && !CanAffordWish()) OfferWishMoney();
  else NET::GAME_REQ::Request_GetGoddessPool();
}

void GoddessPool::OnGet(const PKS_ZC_GET_GODDESS_POOL& m) {
  if (m.Result != PKS_ZC_GET_GODDESS_POOL::RESULT::SUCCESS) return UI::FloatingBox(TEXT::LABEL("GetRewardFail"));
  const std::string next = m.Info ? std::string(m.Info->State) : "";
  if (state == Empty) {
    SOUND::PlaySound("Sound/system/item_buy");
    return OnPut(next);
  }
  SOUND::PlaySound("Sound/system/forge_loop");
  if (auto screen = UI::GetPanelExist<Panel_GoddessPool>()) screen->PlayGeteff();
  if (!next.empty()) {
    // The answer brought the next pool along, so the entry stays and the wishing starts again.
    Init(next);
    state = Empty;
    return GameManager::DoTradeComplete(0.8f);
  }
  GameManager::GetGoddessSuccess();
  if (!IsNextDay()) Close();  // the server ends a next-day pool by itself
  // Needed for the next-day pool, where Close() was skipped; CheckVisible then leaves the pool
  // alone.
  isOpen = false;
  state = Empty;
}

namespace NET::GAME_RES {

void OnOpenGoddessPool(const PKS_ZC_OPEN_GODDESS_POOL& m) { GoddessPool::OnOpen(m); }
void OnGetGoddessPool(const PKS_ZC_GET_GODDESS_POOL& m) { GoddessPool::OnGet(m); }

}  // namespace NET::GAME_RES

// --- texts

std::string GoddessPool::Text1() {
  constexpr int LastPool = 7;
  if (IsGoldPool()) return WithSums(state == Empty ? "GoddessGoldTxt1" : "GoddessGoldTxt2");
  if (state == Empty)
    return TEXT::MESSAGE(IsNextDay() || curData.ID() == LastPool ? "GoddessDiamondTxt3" : "GoddessDiamondTxt1");
  return IsNextDay() ? Format(TEXT::MESSAGE("GoddessFinish1"), curData.ID()) : Text3();
}

std::string GoddessPool::Text2() { return IsNextDay() ? TEXT::MESSAGE("GoddessFinish2") : ""; }
std::string GoddessPool::Text3() { return WithSums("GoddessDiamondTxt2"); }

std::string GoddessPool::CurCoin() { return Coin::QueryCoinNameCN(CurrencyID()); }

std::string GoddessPool::BtnText() {
  if (state == Empty) return Format("{0}{1}{2}", TEXT::LABEL("Put"), CurPutNum(), CurCoin());
  // The yellow colour tag marks a sum that can be taken now; that of a next-day pool stays plain.
  return Format(NeedStartTimer() ? "{0}{1}{2}" : "[FFFF64]{0}{1}{2}[-]", TEXT::LABEL("PetWay1Go"), curGetNum,
                CurCoin());
}

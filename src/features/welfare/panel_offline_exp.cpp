/*
 * Presents the wages earned while offline and claims them free or for diamonds. The server's
 * message is first put off as text; PLAYER::OnOfflineExp fills the panel's numbers and shows it,
 * and OnOpen works out both offers and the price from them. A claim puts up a wait that the
 * server's answer takes down, closing the panel as well.
 */
#include "features/welfare/panel_offline_exp.h"

#include "base/format.h"
#include "base/number.h"
#include "battle/rules/integration_manager.h"
#include "config/text.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "features/recharge/vip_manager.h"
#include "features/welfare/welfare.h"
#include "net/requests/welfare.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/delayed_refresh.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/rewards.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_OfflineExp)

static UI::Reward Wage(CurrenciesType coin, int amount) { return {static_cast<int>(coin), amount < 2 ? 0 : amount}; }

static void ClaimOffline(bool free) {
  NET::GAME_REQ::Request_GetOfflineExp(free);
  UI::Wait();
}

void Panel_OfflineExp::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_OfflineExp::OnButtonClose},
          {"FreeBtn", &Panel_OfflineExp::OnFreeClick},
          {"DiamondBtn", &Panel_OfflineExp::OnDiamondClick}});
}

void Panel_OfflineExp::OnOpen() {
  if (!PLAYER::CurrentActorInfo()) return;
  UpdateInfo();
  UpdateTime(TotalMin, true);
  UpdateTime(CurMin, false);
  // Widened to 64 bits before the product, which could overflow an int. At 5 diamonds and 12
  // pieces the price is 60.
  mNeedDiamond = std::int64_t{Actor_Info::VIPData().GetInt("OfflineRewardDiamond")} * Piece;
  Child<PriceTag>("Offers/Diamond/Sprite_DiamondBtn/Price")->Show(CurrenciesType::Diamond, mNeedDiamond);
}

void Panel_OfflineExp::UpdateInfo() {
  const int level = PLAYER::CurrentActorInfo()->level;
  // The two calls differ only in the paid flag. Three values are read from the free result and
  // four from the paid one, camp coins being the extra.
  const auto half = IntegrationManager::Offline(level, Piece, false, VIPManager::VIPLevel);
  const auto paid = IntegrationManager::Offline(level, Piece, true, VIPManager::VIPLevel);
  UpdateFree(half[0], half[1], half[2]);
  UpdateDiamond(paid[0], paid[1], paid[2], paid[3]);
  Child("Offers/Diamond")->SetActive(paid[0] != 0);
  // Comes after the switch above, so that the layout counts the offer's new state.
  Child<Grid>("Offers")->Reposition();
}

void Panel_OfflineExp::UpdateFree(int exp, int gold, int fashion) {
  using enum CurrenciesType;
  FillRewards(Child("Offers/Free/Rewards"), {Wage(Exp, exp), Wage(GOLD, gold), Wage(FashionCoin, fashion)});
}

void Panel_OfflineExp::UpdateDiamond(int exp, int gold, int fashion, int camp) {
  using enum CurrenciesType;
  FillRewards(Child("Offers/Diamond/Rewards"),
              {Wage(Exp, exp), Wage(GOLD, gold), Wage(FashionCoin, fashion), Wage(CampCoin, camp)});
}

void Panel_OfflineExp::UpdateTime(int minutes, bool total) {
  constexpr float FullMinutes = 360;
  // 125 minutes read as 2 hours and 5 minutes, and as a total fill 125/360 of the bar, about 0.35.
  // Below 60 the hour part is left empty.
  const std::string hours = minutes >= 60 ? ToText(minutes / 60) + TEXT::LABEL("HOURS") : "";
  Child<Label>(total ? "Title/Label_Total" : "Title/Label_Rest")
      ->SetText(
          Format(TEXT::MESSAGE(total ? "Offline1" : "Offline2"), hours, ToText(minutes % 60) + TEXT::LABEL("MINUTES")));
  if (total) Child<Slider>("Title/Progress")->SetValue(static_cast<float>(minutes) / FullMinutes);
}

void Panel_OfflineExp::OnFreeClick() { ClaimOffline(true); }
void Panel_OfflineExp::OnDiamondClick() {
  if (!UI::CheckDiamondEnough(mNeedDiamond)) ClaimOffline(false);
}

static void DeferOffline(int piece, int totalMin, int curMin) {
  // The order is that of the parameters of PLAYER::OnOfflineExp: 3, 500 and 200 give "3:500:200".
  UI::Delay(UI::DelayType::OFFLINE_EXP, Format("{0}:{1}:{2}", piece, totalMin, curMin));
}

void PLAYER::OnOfflineExp(int piece, int totalMin, int curMin) {
  // Without a current actor the numbers are put off again and the panel is not touched.
  if (!CurrentActor()) return DeferOffline(piece, totalMin, curMin);
  auto screen = UI::GetPanel<Panel_OfflineExp>();
  screen->Piece = piece;
  screen->TotalMin = totalMin;
  screen->CurMin = curMin;
  // The fields must be set before this, since OnOpen computes from them.
  screen->SetVisible(true, true);
}

namespace NET::GAME_RES {

void OnOfflineExp(const PKS_ZC_OFFLINE_REWARD_INFO& m) {
  DeferOffline(m.rewardCount, m.totalOfflineMinuntes, m.offlineMinutes);
}

void OnGetOfflineExp(const PKS_ZC_GET_OFFLINE_REWARD& m) {
  enum { Success = 1, TooFewDiamonds = 25, Refused = 63 };
  // The wait and the panel go whatever the result; a code outside these three closes them without
  // a word.
  UI::ReleaseWait();
  UI::HidePanel<Panel_OfflineExp>();
  if (m.result == Success) UI::TellRewardTaken();
  else if (m.result == Refused) UI::FloatingMessage("OfflineFailed");
  else if (m.result == TooFewDiamonds) UI::FloatingBox(TEXT::LABEL("DiamondNotEnough"));
}

}  // namespace NET::GAME_RES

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
#include "net/handlers.h"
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

static std::string TimeAway(std::string_view message, int minutes) {
  const std::string hours = minutes >= 60 ? ToText(minutes / 60) + TEXT::LABEL("HOURS") : "";
  return Format(TEXT::MESSAGE(message), hours, ToText(minutes % 60) + TEXT::LABEL("MINUTES"));
}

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
  constexpr float FullMinutes = 360;
  if (!PLAYER::CurrentActorInfo()) return;
  UpdateOffer("Offers/Free", false);
  Child("Offers/Diamond")->SetActive(UpdateOffer("Offers/Diamond", true));
  Child<Grid>("Offers")->Reposition();

  Child<Label>("Title/Label_Total")->SetText(TimeAway("Offline1", TotalMin));
  Child<Label>("Title/Label_Rest")->SetText(TimeAway("Offline2", CurMin));
  Child<Slider>("Title/Progress")->SetValue(static_cast<float>(TotalMin) / FullMinutes);

  mNeedDiamond = std::int64_t{Actor_Info::VIPData().GetInt("OfflineRewardDiamond")} * Piece;
  Child<PriceTag>("Offers/Diamond/Sprite_DiamondBtn/Price")->Show(CurrenciesType::Diamond, mNeedDiamond);
}

bool Panel_OfflineExp::UpdateOffer(std::string_view part, bool isDiamond) {
  using enum CurrenciesType;
  constexpr CurrenciesType coins[] = {Exp, GOLD, FashionCoin, CampCoin};  // the last one only for diamonds
  const auto amounts =
      IntegrationManager::Offline(PLAYER::CurrentActorInfo()->level, Piece, isDiamond, VIPManager::VIPLevel);
  std::vector<UI::Reward> rewards;
  for (int i = 0; i < (isDiamond ? 4 : 3); ++i)
    rewards.push_back({static_cast<int>(coins[i]), amounts[i] < 2 ? 0 : amounts[i]});
  FillRewards(Child(part)->Find("Rewards"), rewards);
  return amounts[0] != 0;
}

void Panel_OfflineExp::OnFreeClick() { ClaimOffline(true); }
void Panel_OfflineExp::OnDiamondClick() {
  if (!UI::CheckDiamondEnough(mNeedDiamond)) ClaimOffline(false);
}

static void DeferOffline(int piece, int totalMin, int curMin) {
  UI::Delay(UI::DelayType::OFFLINE_EXP, Format("{0}:{1}:{2}", piece, totalMin, curMin));
}

void PLAYER::OnOfflineExp(int piece, int totalMin, int curMin) {
  if (!CurrentActor()) return DeferOffline(piece, totalMin, curMin);
  auto screen = UI::GetPanel<Panel_OfflineExp>();
  screen->Piece = piece;
  screen->TotalMin = totalMin;
  screen->CurMin = curMin;
  screen->SetVisible(true, true);
}

bool NET::GAME_RES::OnOfflineExp(const PKS_ZC_OFFLINE_REWARD_INFO& m) {
  DeferOffline(m.rewardCount, m.totalOfflineMinuntes, m.offlineMinutes);
  return true;
}

bool NET::GAME_RES::OnGetOfflineExp(const PKS_ZC_GET_OFFLINE_REWARD& m) {
  enum { Success = 1, TooFewDiamonds = 25, Refused = 63 };
  UI::ReleaseWait();
  UI::HidePanel<Panel_OfflineExp>();
  if (m.result == Success) UI::TellRewardTaken();
  else if (m.result == Refused) UI::FloatingMessage("OfflineFailed");
  else if (m.result == TooFewDiamonds) UI::FloatingBox(TEXT::LABEL("DiamondNotEnough"));
  return true;
}

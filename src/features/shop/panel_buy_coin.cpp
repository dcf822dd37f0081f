/*
 * Runs the gold purchase screen: it shows the current offer, confirms it, sends it and slides the
 * results in row by row. ask1 holds the question on offer and is swapped between the single
 * purchase and the series, and whether msgBox is active decides which of them applies. A reply
 * reaches OnBuySuccess, which appends hidden rows to grid, and DoItemMove then reveals them from
 * curItemIdx onward while the buy buttons are off. OpenBoxInfo turns the same screen into a
 * question for another caller, and ShowOffer turns it back.
 */
#include "features/shop/panel_buy_coin.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/collider.h"
#include "features/recharge/panel_vip.h"
#include "net/messages/shop.h"
#include "player/coin.h"
#include "player/function_router.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/panel_message_box_info.h"
#include "ui/presentation.h"
#include "ui/purchase.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_BuyCoin)
COMPONENT(ListItem_BuyCoin)

namespace {
constexpr float kResultHeight = 40, kResultSeconds = 0.2f;
// With more rows than this the list can be dragged and follows the newest row.
constexpr int kResultsInView = 3;
const PLAYER::FunctionScreen kBuyCoinFunction("Panel_BuyCoin", &Panel_BuyCoin::Init);
}  // namespace

void Panel_BuyCoin::OnAwake() {
  UI::AddPanel(this);
  main = Child("Main");
  mLabels = UI::GetUIElement<Label>(main);
  msgBox = Child("Main/RepeatBuyRoot");
  grid = Child("Main/ScrollView/grid");
  coc = Child<CentreOnChild>("Main/ScrollView/grid");
  boxInfo = Child<Panel_MessageBoxInfo2>("Panel_MessageBoxInfo2");
  msgBox->SetActive(false);
  ShowResults(false);
  Clicks({{"Close", &Panel_BuyCoin::OnCloseClick},
          {"Buy", &Panel_BuyCoin::OnBuyClick},
          {"BuyRepeat", &Panel_BuyCoin::OnRepeatClick},
          {"Yes1", &Panel_BuyCoin::OnRepeatYes},
          {"No1", &Panel_BuyCoin::OnRepeatNo}});
  Follow(RefreshTimer::Resets, Bind(this, &Panel_BuyCoin::OnRefreshGold));
}

void Panel_BuyCoin::OnOpen() {
  PLAYER::RegisterCoinTask(CurrenciesType::GOLD, Bind(this, [this](int, int) { OnRefreshGold(); }), object->Id());
  MoveRows();  // results that came while it was hidden
}

// A moment later, when the count of purchases has followed.
void Panel_BuyCoin::OnRefreshGold() {
  After(0.1, Bind(this, [this] {
          if (main->ActiveInScene()) ShowOffer();
        }));
}

void Panel_BuyCoin::Init() {
  if (IsVisible()) SetVisible(true, true);  // brings it above the screen that led here
  ShowOffer();
}

// Undoes what OpenBoxInfo did to the screen, then asks for the single purchase afresh and redraws
// everything from it. Confirm relies on this to bring ask1 and isCanBuy up to date before it acts.
void Panel_BuyCoin::ShowOffer() {
  boxInfo->object->SetActive(false);
  main->SetActive(true);
  ask1 = Exchanger::Exchange(CurrenciesType::GOLD);
  if (!ask1) return;
  // The places in args depend on the question: here the count left is at 0 and the prices are at 2
  // and 3, while for a series the number is at 0 and the prices are at 1 and 2.
  const int left = ask1->args[0];
  isCanBuy = left > 0;
  mLabels["Msg1"]->SetText(TEXT::LABEL("RecastGold") + Format(TEXT::LABEL("ShopCanBuyCnt"), left));
  mLabels["Msg2"]->SetText(TEXT::LABEL("ShopConvert") + TEXT::LABEL("Gold"));
  mLabels["Price1"]->SetText(ToText(ask1->args[2]));
  mLabels["Price2"]->SetText(ToText(ask1->args[3]));
  mLabels["VIPMsg1"]->SetText(TEXT::LABEL("BuyCntUseUp"));
  mLabels["VIPMsg2"]->SetText(TEXT::LABEL("GetMoreBuyCnt"));
  // With no purchases left both buttons change their role: OnBuyClick closes the screen and
  // OnRepeatClick leads to UI::PayBoxCallBack. The captions and the gold highlight have to follow
  // isCanBuy together with those handlers.
  mLabels["BuyRepeat"]->SetText(TEXT::LABEL(isCanBuy ? "BuyRepeat" : "CheckAuthority"));
  mLabels["Buy"]->SetText(TEXT::LABEL(isCanBuy ? "Recast" : "evolution_cancel"));
  UI::SetGold(object->FindDeep("Sprite_Buy"), isCanBuy);
  UI::SetGold(object->FindDeep("Sprite_BuyRepeat"), !isCanBuy);
  Child("Main/CoinGroup")->SetActive(isCanBuy);
  Child("Main/VIPGroup")->SetActive(!isCanBuy);
  if (!isCanBuy) msgBox->SetActive(false);
  // ask1 has just been replaced by the single purchase, so an open series box has to ask for its
  // series again.
  if (msgBox->Active()) OfferSeries();
}

// The parameter isCanBuy hides the member of the same name, so the offer of gold keeps its own
// state. The main page is put away until ShowOffer brings it back.
void Panel_BuyCoin::OpenBoxInfo(std::string_view message, std::string_view message1, std::string_view icon1,
                                std::string_view icon2, int price1, int price2, bool isCanBuy,
                                MessageCallback_YesNo callback) {
  main->SetActive(false);
  SetVisible(true, IsVisible());
  boxInfo->Init({message, message1, icon1, icon2, price1, price2, isCanBuy});
  boxInfo->BindCallback(Bind(this, [this, isCanBuy, callback = std::move(callback)](bool isYes) {
    // The screen is hidden before the callback runs, so the hiding can't undo a screen that the
    // callback shows.
    SetVisible(false);
    callback(isYes);
    if (!isCanBuy) UI::PayBoxCallBack(isYes);  // the button then reads "CheckAuthority"
  }));
}

// --- buying

void Panel_BuyCoin::OnBuyClick() {
  if (isCanBuy) Confirm("MESSAGE_PAY");
  else SetVisible(false);
}

void Panel_BuyCoin::OnRepeatClick() {
  if (!isCanBuy) return UI::PayBoxCallBack(true);
  msgBox->SetActive(true);
  OfferSeries();
}

// Leaves ask1 on the series. OnRepeatNo must put the single purchase back when the box closes, or
// the next step would use the wrong question.
void Panel_BuyCoin::OfferSeries() {
  ask1 = Exchanger::ExchangeSeries(CurrenciesType::GOLD);
  mLabels["Msg11"]->SetText(Format(TEXT::LABEL("RepeatBuyCoin"), ask1->args[0]));
  mLabels["Msg21"]->SetText(TEXT::LABEL("DiamondRequire"));
  mLabels["Msg22"]->SetText(TEXT::LABEL("GetAtLeast"));
  mLabels["Price3"]->SetText(ToText(ask1->args[1]));
  mLabels["Price4"]->SetText(ToText(ask1->args[2]));
}

void Panel_BuyCoin::OnRepeatYes() { Confirm("MESSAGE_YES"); }

void Panel_BuyCoin::OnRepeatNo() {
  msgBox->SetActive(false);
  ask1 = Exchanger::Exchange(CurrenciesType::GOLD);
}

// Both ways to buy end here. ShowOffer may find that nothing is left to buy, which ends the
// attempt, and it leaves ask1 matching the state of msgBox.
void Panel_BuyCoin::Confirm(std::string_view yesKey) {
  ShowOffer();  // diamonds may have been bought since the question was made
  if (!isCanBuy) return;
  // Noted before the request goes out, because the box may be opened or closed before the reply
  // comes.
  const bool isSeries = msgBox->Active();
  // CanBeTrue decides between sending the purchase and offering diamonds instead. The reply
  // handler is bound to this panel and carries isSeries along.
  if (ask1->CanBeTrue) ask1->callback(true, Bind(this, [=, this](auto& reply) { OnBuySuccess(reply, isSeries); }));
  else UI::MessageBox_YesNo(TEXT::LABEL("BuyDiamond"), yesKey, "MESSAGE_NO", UI::PayBoxCallBack, SOUND_PATH::BuyFaild);
}

// --- results

// The box of the series may have been opened while a single purchase was under way: it stays.
void Panel_BuyCoin::OnBuySuccess(const PKS_ZC_EXCHANGERESULTLIST& m, bool isSeries) {
  if (m.values.empty()) return;
  UI::TradeSucceeded(TRADE_TYPE::BuySuccess(), SOUND_PATH::BuySuccess);
  ShowResults(true);
  if (isSeries) OnRepeatNo();
  for (auto& result : m.values) {
    auto row = UI::CreateListItem<ListItem_BuyCoin>(grid, {});
    row->Init(result);
    // Hidden until DoItemMove reaches it, otherwise all the new rows would appear at once.
    row->object->SetActive(false);
  }
  const bool scrolls = grid->ChildCount() > kResultsInView;
  // Older rows are switched too: the purchase that brings the fourth row makes the first three
  // draggable as well.
  for (auto& row : grid->AllBelow<ListItem_BuyCoin>(true)) row->EnableDrag(scrolls);
  coc->SetEnabled(scrolls);
  MoveRows();
}

void Panel_BuyCoin::ShowResults(bool shown) {
  grid->Parent()->SetActive(shown);
  Child("Main/Hint")->SetActive(!shown);
}

// Does nothing while rows are moving, because the running DoItemMove reads the child count again
// on each pass and picks up rows added meanwhile. It also waits while the panel is inactive, and
// OnOpen calls it again for those rows.
void Panel_BuyCoin::MoveRows() {
  if (!m_moving && IsActive() && curItemIdx < grid->ChildCount()) Start(DoItemMove());
}

// Each row starts 480 to the right at its final height and slides to 0. Row 4, counted from 0,
// rests at -160. curItemIdx ends equal to the child count, so the next purchase starts with its
// own first row.
Routine Panel_BuyCoin::DoItemMove() {
  const Presentation show(*this);
  EnableButtons(false);
  for (; curItemIdx < grid->ChildCount(); ++curItemIdx) {
    auto row = grid->Child(curItemIdx);
    const float y = -static_cast<float>(curItemIdx) * kResultHeight;
    row->SetActive(true);
    row->SetLocalPosition({480, y, 0});
    Tween::Position(row, kResultSeconds, {0, y, 0});
    // Row 3 centres the list on row 2, which leaves rows 1 to 3 in view.
    if (curItemIdx >= kResultsInView) coc->Centre(grid->Child(curItemIdx - 1));  // the new one is the lowest in view
    co_await show.Pause(kResultSeconds);
  }
  EnableButtons(true);
}

// Also keeps m_moving, the lock that MoveRows and OnUpdate test, so the buttons and the lock can't
// disagree.
void Panel_BuyCoin::EnableButtons(bool on) {
  m_moving = !on;
  for (auto button : {"Main/Sprite_Buy", "Main/Sprite_BuyRepeat"}) Child<Collider>(button)->SetEnabled(on);
}

// The first and the last row never rest in the middle, which would leave a gap.
void Panel_BuyCoin::OnUpdate() {
  auto centred = coc->Centred();
  // The early return for fewer than three rows also keeps the clamp below valid, since its upper
  // bound must not fall under 1. With 5 rows the centred index is held within 1 to 3, with 3 rows
  // it is 1.
  if (!centred || m_moving || grid->ChildCount() < kResultsInView) return;
  coc->Centre(grid->Child(std::clamp(centred->Index(), 1, grid->ChildCount() - 2)));
}

void Panel_BuyCoin::OnCloseClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  OnButtonClose();
}

// Leaves the panel ready for the next opening, even if it closes while rows are still moving:
// EnableButtons releases the lock that DoItemMove would otherwise have released at its end.
void Panel_BuyCoin::OnClose() {
  grid->Parent()->Get<ScrollView>()->Reset();
  while (grid->ChildCount() > 0) engine::Destroy(grid->Child(0));
  // Goes with the emptied grid. If it stayed at 5, the next five rows would count as already shown
  // and remain hidden.
  curItemIdx = 0;
  EnableButtons(true);
  ShowResults(false);
  msgBox->SetActive(false);
}

void ListItem_BuyCoin::Init(const PKS_ZC_EXCHANGERESULT& result) {
  Child<Label>("Label_Diamond")->SetText(ToText(result.diamondcount));
  Child<Label>("Label_Coin")->SetText(ToText(result.value));
  // A result with times at 1 or below carries no mark; 2 shows "×2".
  Child("Sprite_Mark")->SetActive(result.times >= 2);
  Child<Label>("Sprite_Mark/times")->SetText(Format("×{0}", result.times));
}

void ListItem_BuyCoin::EnableDrag(bool on) { Child<Collider>("Sprite_Bg")->SetEnabled(on); }

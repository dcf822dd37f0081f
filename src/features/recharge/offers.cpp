/*
 * Decides which offers of the classic packs open for a player, and fills the screens that show
 * them. CheckOffers waits until the packs and the VIP data are there, then opens what the slot
 * states and the limits allow. ShowOffer hands a page name to OfferScreen::Init, which switches
 * the page on, and OnInvalidate fills it: page 1 in the base class, the others in the derived
 * screen. The buttons close the offer and lead to the recharge, a pack's page, the turntable or
 * the shop.
 */
#include "features/recharge/offers.h"

#include "app/game_manager.h"
#include "app/popups.h"
#include "base/format.h"
#include "base/number.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/member_cards.h"
#include "features/recharge/pack_page.h"
#include "features/recharge/panel_welfare_activity.h"
#include "features/recharge/vip_manager.h"
#include "features/shop/shop.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_function.h"
#include "player/actor_info.h"
#include "player/function_router.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "ui/elements.h"
#include "ui/list.h"
#include "ui/purchase.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_Discount)
COMPONENT(Panel_Popup)
COMPONENT(ListItem_Discount, OnClick)

// --- which offer opens

namespace {

// Null in the new mode, so the checks built on it find nothing to offer there.
Shared<GiftPack> Classic(PackKind kind) { return GiftPacks::IsNewRechargeMode() ? nullptr : GiftPacks::Get(kind); }

// True while a slot of the first recharge still waits for its purchase. Without that pack the
// answer is false, as if the player had recharged.
bool NeverRecharged() {
  auto pack = Classic(PackKind::FirstRecharge);
  return pack && pack->Any(SlotState::Waiting);
}

bool HasSlotsLeft(PackKind kind) {
  auto pack = Classic(kind);
  return pack && pack->IsOpen() && pack->IsNotBuyAll();
}

template <class Screen>
void ShowOffer(const std::string& page) {
  UI::GetPanel<Screen>()->Init(page);
  UI::SetVisiblePanel<Screen>(true);
}

bool IsDiamondDrawFree() {
  // The row is tested before its limits are read, so a missing row means no free draw.
  const Row table = LuckDraw::Inst().LuckDrawData();
  return Turntable::HasFreeDraw() && table && VIPManager::VIPLevel >= table.GetInt("DiamondVIPLimit") &&
         PLAYER::CurrentActorInfo()->level >= table.GetInt("DiamondLevelLimit");
}

// Opens one screen at most, and the order of the branches sets the priority. The first branch
// comes before the gift switch, so the welfare screen opens even when gifts are disabled.
void ShowPopPanel() {
  auto fund = Classic(PackKind::GrowthFund), santo = Classic(PackKind::SantoFund);
  if (NeverRecharged() || (fund && !fund->IsPay)) UI::SetVisiblePanel<Panel_WelfareActivity>(true);
  else if (!CFG::IsGiftEnable()) return;
  else if (santo && santo->IsOpen() && santo->PopEvent()) ShowOffer<Panel_Popup>("2");
  else if (IsDiamondDrawFree()) ShowOffer<Panel_Popup>("3");
}

// The three limits are checked independently, so one entry into the world can open a discount, a
// popup and the direct recharge together.
Routine CheckOffers() {
  co_await Until([] { return GiftPacks::Manager().IsInited && VIPManager::IsInited; });
  if (GiftPacks::IsNewRechargeMode()) co_return;
  if (Verification::Verify(LIMIT::Discount)) {
    GameManager::ShowDiscountPanel();
    if (auto hud = UI::Hud(); hud && hud->IsVisible()) hud->function->CheckDiscount();
  }
  if (Verification::Verify(LIMIT::RechargePopup)) ShowPopPanel();
  if (Verification::Verify(LIMIT::DirectRecharge) && HasSlotsLeft(PackKind::DirectRecharge))
    UI::MadePanel("Panel_DirectRecharge")->SetVisible(true);
}

}  // namespace

void GameManager::DoCheckDiscount() { Host().Start(OfCharacter, CheckOffers()); }

// Takes the first offer that fits, by the same three conditions as IsDiscountEnable. Change both
// together, or the HUD could show an entry that opens nothing.
void GameManager::ShowDiscountPanel() {
  if (NeverRecharged()) ShowOffer<Panel_Discount>("1");
  else if (HasSlotsLeft(PackKind::SantoFund)) ShowOffer<Panel_Discount>("2");
  else if (HasSlotsLeft(PackKind::DailyCost)) ShowOffer<Panel_Discount>("4");
}

bool GameManager::IsDiscountEnable() {
  return NeverRecharged() || HasSlotsLeft(PackKind::SantoFund) || HasSlotsLeft(PackKind::DailyCost);
}

// --- both screens

void OfferScreen::Prepare() { Clicks({{"P1Btn", &OfferScreen::OnP1BtnClick}}); }

void OfferScreen::Init(const std::string& page) {
  // Page names are the child names, so exactly the child called like the page stays active. The
  // same text, turned into a number, later selects the code that fills it.
  for (Object* child : Child("PageRoot")->Children()) child->SetActive(child->name == page);
  m_page = ToInt(page);
  Invalidate();
}

// Before Init the page is 0, for which neither derived screen fills anything.
void OfferScreen::OnInvalidate() {
  if (m_page == 1) ShowPage1();
  else ShowPage(m_page);
}

void OfferScreen::OnP1BtnClick() {
  SetVisible(false);
  UI::PayBoxCallBack(true);
}

// Asks for the mode at the click, so the target fits the mode in force even if the offer was
// opened earlier. The welfare screen is hidden first and shown again after TargetName is set, so
// that a screen already open is also shown anew with its target.
void OfferScreen::GoToPack(const std::string& key) {
  SetVisible(false);
  Ptr<Panel_WelfareActivity> screen;
  if (GiftPacks::IsNewRechargeMode()) screen = UI::GetPanel<Panel_WelfareActivityNew>();
  else screen = UI::GetPanel<Panel_WelfareActivity>();
  screen->SetVisible(false);
  screen->TargetName = key;
  screen->SetVisible(true);
}

void OfferScreen::ShowPage1() {
  auto page = Child("PageRoot/1");
  auto labels = UI::GetUIElement<Label>(page);
  const Row first = DataListManager::inst.GetData("FirstRecharge", 1);
  const RechargeItem* card = VIPManager::RechargeItems.Find(MemberCard::Week);
  // If the week card isn't configured, an empty item stands in and the rest of the page still gets
  // filled.
  const RechargeItem week = card ? *card : RechargeItem();
  Child<PackBanner>("PageRoot/1/Banner")
      ->Show(PackPage::Of(PackKind::FirstRecharge), "", Format(TEXT::MESSAGE("FirstRecharge"), week.Cost()),
             Format(TEXT::MESSAGE("WeekCardReward"), week.Diamond(), VIPManager::WeekCardDiamondPerDay()));
  labels["TitleP13Value"]->SetText(first.Get("TotalValue"));
  labels["OriginCostValue"]->SetText(first.Get("OriginPrice"));

  const UI::RewardOptions precious{.centred = true, .shimmer = true};
  // The second grid shows the rewards of VIP level 1, or gets an empty text when that level is
  // missing.
  const VIPInfo* vip = VIPManager::VIP.Find(1);
  FillRewards(page->Find("grid1"), {{static_cast<int>(CurrenciesType::Diamond)}}, precious);
  FillRewards(page->Find("grid2"), PackRewards(vip ? vip->Rewards : ""), precious);
  FillRewards(page->Find("grid3"), PackRewards(first.Get("Reward")), precious);
  auto pack = GiftPacks::Get(PackKind::FirstRecharge);
  // The button is visible until each slot is done, but usable only while one waits for a purchase.
  // With the reward ready to claim it is therefore shown but disabled.
  page->Find("Sprite_P1Btn")->SetActive(pack && pack->IsNotBuyAll());
  UI::SetUsable(page->Find("Sprite_P1Btn"), pack && pack->Any(SlotState::Waiting));
}

// --- the discounts

void Panel_Discount::OnAwake() {
  UI::AddPanel(this);
  Prepare();
  Clicks({{"P3Btn", &Panel_Discount::OnP3BtnClick}, {"Buy", &Panel_Discount::OnP3BtnClick}});
}

void Panel_Discount::ShowPage(int page) {
  if (page == 2) ShowPage2();
  if (page == 3) ShowPage3();
  if (page == 4) ShowPage4();
}

void Panel_Discount::ShowPage2() {
  auto pack = GiftPacks::Get(PackKind::SantoFund);
  if (!pack) return;
  // Both calls come before the slots are read: Refresh may change the term and with it the slots,
  // and CatchUp applies a reset that is due. The list below would otherwise show an earlier state.
  pack->Refresh();
  pack->CatchUp();
  if (!pack->IsNotBuyAll()) return SetVisible(false);  // all was taken on a screen above this one
  const auto [line1, line2] = BannerLines(*pack);
  Child<PackBanner>("PageRoot/2/Banner")->Show(PackPage::Of(pack->Kind()), pack->Name(), line1, line2);
  FillList<ListItem_Discount>(Child("PageRoot/2/ScrollView/Grid"), pack->giftList.Count(),
                              [&](auto& row, int i) { row.Init(pack, i); });
}

void Panel_Discount::ShowPage3() {
  // The largest sum still missing for a tier to be advertised beside the month card. With 70 paid
  // today, a tier of 98 misses 28 and is listed, one of 128 misses 58 and is not, and one of 68 is
  // already reached.
  constexpr int nearby = 30;
  const RechargeItem* card = VIPManager::MonthCard();
  if (!card) return;
  auto labels = UI::GetUIElement<Label>(Child("PageRoot/3"));
  Child<PackBanner>("PageRoot/3/Banner")
      ->Show(PackPage::Of(PackKind::Cards), "", Format(TEXT::MESSAGE("MonthCardReward1"), card->Cost()), "");
  labels["TitleP32"]->SetText(Format(TEXT::MESSAGE("MonthCardReward2"), card->Diamond()));
  labels["TitleP33"]->SetText(Format(TEXT::MESSAGE("MonthCardReward3"), VIPManager::MonthCardDiamondPerDay()));
  labels["TitleP34Value"]->SetText(card->data.Get("TotalValue"));
  labels["TitleP36Value"]->SetText(card->data.Get("OriginPrice"));
  labels["P3Btn"]->SetText("¥" + ToText(card->Cost()));
  std::string reached;  // by a little more money today
  if (auto daily = GiftPacks::Get(PackKind::DailyCost))
    for (auto& tier : daily->giftList)
      if (auto missing = std::int64_t{tier.row.GetInt("Money")} - daily->AlreadyPay; missing > 0 && missing <= nearby)
        reached += tier.row.GetString("Reward") + "|";
  // The heap and the text above the extra rewards exclude each other: the heap fills the place
  // when no tier is near enough.
  Child("PageRoot/3/Heap")->SetActive(reached.empty());
  Child("PageRoot/3/Label_Besides")->SetActive(!reached.empty());
  FillRewards(Child("PageRoot/3/grid"), PackRewards(reached), {.centred = true, .shimmer = true});
}

void Panel_Discount::ShowPage4() {
  auto pack = GiftPacks::Get(PackKind::DailyCost);
  if (!pack) return;
  pack->Refresh();
  pack->CatchUp();
  Child<PackBanner>("PageRoot/4/Banner")
      ->Show(PackPage::Of(pack->Kind()), pack->Name(), BannerLines(*pack).first,
             TEXT::MESSAGE("TotalValue") + pack->TotalValue);
  auto list = Child("PageRoot/4/ScrollView");
  FillList<ListItem_Discount>(list->Find("Grid"), pack->giftList.Count(), [&](auto& row, int i) { row.Init(pack, i); });
  // TargetIdx is the first tier that isn't done, so finished ones scroll out of the way. When all
  // are done it is 0, and the list starts at the top.
  ScrollToRow(list, pack->TargetIdx());
}

void ListItem_Discount::Init(Shared<GiftPack> pack, int idx) {
  const PackSlot& tier = pack->giftList[idx];
  const int money = tier.row.GetInt("Money");
  // Kept for the click, which comes long after this call and needs the key of the pack.
  tabName = pack->rules.key;
  // RowOf supplies the common part, and the lines below replace what differs on this screen. The
  // base class's Init must come last, as it takes the finished row.
  PackRow row = RowOf(pack, tier);
  row.click = Bind(this, &ListItem_Discount::OnBtnClick);
  row.caption = TEXT::LABEL("CanGet1");
  if (pack->Kind() == PackKind::SantoFund) {
    // There are three texts, and the slots from the third on share the last one: idx 0 gives
    // "SantoReward1", idx 2 and idx 5 both give "SantoReward3".
    row.title = Format(TEXT::MESSAGE(Format("SantoReward{0}", std::min(idx + 1, 3))), tier.row.GetInt("Diamond"));
    row.note = TEXT::MESSAGE("TotalValue") + tier.row.GetString("TotalValue");
    row.shimmers = true;
    if (tier.state == SlotState::Waiting) row.caption = Format(TEXT::MESSAGE("GetSanto"), money);
  } else if (tier.state == SlotState::Waiting) {
    // The note names what is still missing, not the full price: a tier of 200 with 150 paid shows
    // 50. The subtraction is done in 64 bits so that it can't overflow an int.
    row.note = TEXT::MESSAGE("NeedPay") + Format(TEXT::MESSAGE("PayMoney"), std::int64_t{money} - pack->AlreadyPay);
    row.button = PackRow::None;
  }
  ListItem_WelfareActivity::Init(row);
}

// Goes through the panel rather than opening the page itself, because GoToPack also hides the
// discount screen.
void ListItem_Discount::OnBtnClick() { UI::GetPanel<Panel_Discount>()->GoToPack(tabName); }

// --- the banners

void Panel_Popup::OnAwake() {
  UI::AddPanel(this);
  Prepare();
  Clicks({{"PageRoot/2/Texture", &Panel_Popup::OnBtnClick},
          {"PageRoot/3/Texture", &Panel_Popup::OnBtn3Click},
          {"PageRoot/4/Texture", &Panel_Popup::OnBtn4Click}});
}

void Panel_Popup::ShowPage(int page) {
  auto santo = GiftPacks::Get(PackKind::SantoFund);
  // Only the santo fund's banner has rewards to fill in, those of its first slot. The list is
  // tested for emptiness before index 0 is used, and without a pack the grid is left as it is.
  if (page == 2 && santo && !santo->giftList.empty())
    FillRewards(Child("PageRoot/2/grid"), PackRewards(santo->giftList[0].row.Get("Reward")),
                {.centred = true, .shimmer = true});
}

void Panel_Popup::OnBtn3Click() {
  SetVisible(false);
  Turntable::RequestRewardsList(3);  // its answer opens the turntable
}

void Panel_Popup::OnBtn4Click() {
  SetVisible(false);
  PLAYER::OpenScreen("Panel_ShopSystem", SHOP::Promotion);
}

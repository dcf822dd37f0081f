/*
 * Draws one shop within the screen that holds it: the shopkeeper, the balance, the shelves and the
 * refresh part. Open sets the shop and calls List, which sends the request; the answer returns
 * through OnList, and OnRefresh draws the shelves from Shop::Goods. A check each minute fetches a
 * new delivery or counts offers down, and a check each frame follows the balance. The free
 * functions at the end offer fashion coins, lead to the ways to earn a currency and close the
 * screens opened over the shop.
 */
#include "features/shop/shop_front.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/random.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/items/drop_info_new.h"
#include "features/items/ways_to_get.h"
#include "features/shop/exchanger.h"
#include "features/shop/list_item_shop.h"
#include "features/shop/panel_buy_coin.h"
#include "features/shop/panel_fashion_buy.h"
#include "features/shop/panel_shop_system.h"
#include "features/shop/shop.h"
#include "net/messages/shop.h"
#include "scene/sound.h"
#include "ui/elements.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/stamina_offer.h"
#include "ui/text_format.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(ShopFront)

namespace {
// The first signal redraws from the goods at hand; the second asks the server anew, and only
// fronts that are active and have a shop answer it.
Signal<> s_goodsChanged, s_listIsOld;
}

void ShopFront::RedrawAll() { s_goodsChanged(); }
void ShopFront::ListAll() { s_listIsOld(); }

void ShopFront::Created() {
  m_grid = Child<Grid>("ScrollView/Grid");
  m_coin = Child<Label>("Sprite_CoinBg/Label_Coin");
  m_words = Child<Label>("Sprite_Toast/Label_Toast");
  Clicks({{"AddCoin", &ShopFront::OnAddCoinBtnClick}, {"NPC_Texture", &ShopFront::OnNPCClick}});
  s_goodsChanged += Bind(this, &ShopFront::OnRefresh);
  s_listIsOld += Bind(this, [this] {
    if (m_shop && IsActive()) List();
  });
}

void ShopFront::Started() {
  object->GetAbove<IPanel>()->Follow(RefreshTimer::Minute, Bind(this, &ShopFront::OnMinute));
}
void ShopFront::OnMinute() {
  if (!m_shop || !IsActive()) return;
  // List noted the delivery it asked for; another number means that the shelves have changed on
  // the server, so counting down the old goods would be of no use.
  if (m_shop->Delivery() != m_delivery) return List();
  m_shop->CountDown();
  OnRefresh();
}

void ShopFront::Enabled() {
  // Should the screen be hidden while DoNPCWord waits, the flag could stay set, and the shopkeeper
  // would not speak again.
  m_speaking = false;
  // All shop screens share curShop, so a front that comes back has to claim it again.
  if (m_shop) Panel_ShopSystem::curShop = m_shop;
}

void ShopFront::Open(int shopID) {
  // The id must name a shop, since the next line uses it without a check.
  Panel_ShopSystem::curShop = m_shop = PLAYER::GetShop(shopID);
  const Salesclerk clerk = m_shop->Salesclerk();
  Child<Picture>("NPC_Texture")->SetTexture(Resource::Load<Texture>(clerk.Icon()));
  m_words->SetText(clerk.OpenWord());

  auto icon = Child<Sprite>("Sprite_CoinBg/Sprite_Coin");
  const int coin = m_shop->CurrentCurrenciesType();
  // A currency that is an item brings its icon in its row; the others are named by their number in
  // the coin atlas.
  if (Row item = ItemRow(coin)) UI::UpdateItemIconSprite(icon, item.Get("AtlasName"), item.Get("icon"));
  else UI::UpdateItemIconSprite(icon, "CoinAtlas", ToText(coin));

  // Until the answer comes, OnRefresh draws empty places instead of goods left from an earlier
  // visit.
  m_listed = false;
  OnRefresh();
  List();
}

void ShopFront::List() {
  // Noted before the request, so that a delivery falling due while the answer is on its way is
  // still noticed at the next minute.
  m_delivery = m_shop->Delivery();
  UI::Wait();
  m_shop->Open(Bind(this, &ShopFront::OnList));
}

void ShopFront::OnList(const PKS_ZC_OPEN_SHOP& m) {
  if (m.shop_type != m_shop->ID()) return;  // the player has gone on to another shop
  UI::ReleaseWait();
  // Takes the old flag and sets the new one before OnRefresh, which shows goods only once it is
  // set. Only the first list after Open returns the shelves to their start.
  const bool isFirst = !std::exchange(m_listed, true);
  OnRefresh();
  const auto shelves = m_grid->object->Parent()->Get<ScrollView>();
  if (isFirst) shelves->Reset();
  else shelves->Scroll(0);  // they may be shorter now
  if (isInTown) NPCWord();
}

// On the part ShopRefresh, which other shops hide.
static void ShowRefreshOf(const Shop& shop, Ptr<Object> part) {
  part->SetActive(true);
  auto labels = UI::GetUIElement<Label>(part);
  for (auto key : {"Refresh", "RefreshTime"}) labels[key]->SetText(TEXT::LABEL(key));
  labels["RefreshTimeValue"]->SetText(shop.NextRefreshTime());
  part->SetActive(shop.CanRefresh());
}

// Two shelves, filled up with empty places; more goods than they show slide along them.
void ShopFront::OnRefresh() {
  if (!m_shop) return;
  const bool isPromotion = m_shop->ID() == SHOP::Promotion;
  if (isPromotion || m_shop->ID() == SHOP::Items) m_shop->SortGoods();
  const auto& goods = m_shop->Goods;
  const int listed = m_listed ? goods.Count() : 0, leastCells = m_listed && !isPromotion ? 8 : 0;
  // Half the goods, rounded up, and at least 4: 5 goods make rows of 4 with 8 places in all, 11
  // goods make rows of 6. The promotion shop has no empty places.
  m_grid->perLine = std::max(4, (listed + 1) / 2);

  auto view = m_grid->object->Parent();
  const float room = view->Get<DrawPanel>()->Clip().z, spare = room - m_grid->cellWidth * m_grid->perLine;
  view->Get<ScrollView>()->SetEnabled(spare < 0);
  Vector3 place = m_grid->object->LocalPosition();
  // Centres a row that fits and starts a longer one at the left edge. With room for 1000 and cells
  // of 220, 4 cells leave 120 to spare and x is -330; 5 cells leave -100, x is -390 and scrolling
  // is switched on.
  place.x = (m_grid->cellWidth - room + std::max(spare, 0.f)) / 2;
  m_grid->object->SetLocalPosition(place);

  auto fill = [&](auto& cell, int i) { cell.Init(i < listed ? goods[i] : nullptr); };
  // Both kinds of cell live in the same grid, so the kind not in use is filled with a count of 0.
  FillList<ListItem_Shop>(m_grid, isPromotion ? 0 : std::max(listed, leastCells), fill);
  FillList<ListItem_Shop15>(m_grid, isPromotion ? listed : 0, fill);
  if (auto part = object->GetAbove<IPanel>()->object->Find("Refresh")) ShowRefreshOf(*m_shop, part);
}

void ShopFront::Frame() {
  // Compares with the balance last drawn, so label and cells are touched only when it has changed.
  if (m_shop && m_shop->CurrentCoinCount() != m_shownCoins) OnRefreshPrice();
}

void ShopFront::OnRefreshPrice() {
  if (!m_shop) return;
  m_shownCoins = m_shop->CurrentCoinCount();
  m_coin->SetText(UI::CoinFormat(m_shownCoins));
  for (auto& cell : m_grid->object->AllBelow<ListItem_Shop>()) cell->Onvalidate();
}

void ShopFront::NPCWord() {
  // Only a draw of 1 makes the shopkeeper speak, so not every list brings a remark.
  if (RAND::Range(0, 1) == 1) OnNPCClick();
}

void ShopFront::OnNPCClick() {
  if (!m_speaking && m_shop && IsActive()) Start(DoNPCWord());
}

Routine ShopFront::DoNPCWord() {
  constexpr std::string_view voices[2][2] = {{"ZhuBaoSR_tanqi", "ZhuBaoSR_xiao"},
                                             {"ZhuangShiPSR_qin", "ZhuangShiPSR_xiao"}};
  // The comparison serves as the index: the Items shop takes the first pair of voices, all others
  // the second.
  SOUND::PlaySound(Format("Sound/voice_npc/{0}", voices[m_shop->ID() != SHOP::Items][RAND::Range(0, 1)]));
  m_words->SetText(m_shop->Salesclerk().OpenWord());
  // While this is set, OnNPCClick starts no second remark; it lasts 2.5 seconds.
  m_speaking = true;
  co_await Seconds(2.5);
  m_speaking = false;
}

void ShopFront::OnAddCoinBtnClick() {
  const auto coin = static_cast<CurrenciesType>(m_shop->CurrentCurrenciesType());
  // Gold and diamonds go straight to what would follow a yes in their own boxes. Fashion coins are
  // exchanged in town and bought on their panel elsewhere; any other currency leads to where it is
  // earned.
  if (coin == CurrenciesType::GOLD) UI::MsgBoxCallback(true);
  else if (coin == CurrenciesType::Diamond) UI::PayBoxCallBack(true);
  else if (coin != CurrenciesType::FashionCoin) ShowWaysToEarn(m_shop->CoinDropInfo());
  else if (isInTown) OfferFashionCoins();
  else UI::SetVisiblePanel<Panel_FashionBuy>(true);
}

void ShopFront::AskRefresh() {
  // Must come before the check of the limit: working out the price may start a new day's count,
  // and the old count could refuse a refresh that is allowed again.
  auto ask = m_shop->Refresh();
  const int price = ask->args[0];
  if (m_shop->IsRefreshUsedUp()) return UI::FloatingMessage("RefreshTimeNotEnough");
  if (PLAYER::HeldCoin(CurrenciesType::Diamond) < price) return UI::AskToPay(TEXT::LABEL("BuyDiamond"));
  // The answer passes OnList along once more, because the ask puts the callback it is given in
  // place of the shop's former one.
  UI::MessageBoxInfo1(Format(TEXT::LABEL("ShopRefreshMsg"), price, ask->args[1]), "MESSAGE_YES", "MESSAGE_NO", false,
                      "UI",
                      Bind(this, [this, ask](bool isYes) { ask->callback(isYes, Bind(this, &ShopFront::OnList)); }));
}

void OfferFashionCoins() {
  // This ask only supplies the numbers for the box; the answer makes another before anything is
  // paid.
  auto ask2 = Exchanger::Exchange(CurrenciesType::FashionCoin);
  if (!ask2) return;
  auto answer = [](bool isYes) {
    if (!isYes) return;
    auto ask = Exchanger::Exchange(CurrenciesType::FashionCoin);  // diamonds may have come or gone meanwhile
    if (ask->CanBeTrue) ask->callback(true, UI::TellIfBought);
    else UI::AskToPay(TEXT::LABEL("BuyDiamond"));
  };
  const std::string coin = TEXT::LABEL("FashionCoin");
  UI::GetPanel<Panel_BuyCoin>()->OpenBoxInfo(
      TEXT::LABEL("buy") + coin + Format(TEXT::LABEL("ShopBuyCnt"), ask2->args[0]), TEXT::LABEL("ShopConvert") + coin,
      "diamond", "fashion", ask2->args[1], ask2->args[2], true, answer);
}

static Ptr<IPanel> ShownShopScreen() {
  // The first visible screen in this order wins; with none visible, the ways to earn are shown
  // without a shop screen to refer to.
  for (auto name : {"Panel_LoverShop", "Panel_ShopNew", "Panel_ShopSystem"})
    if (UI::IsPanelVisible(name)) return UI::FindPanel(name);
  return nullptr;
}

void ShowWaysToEarn(Shared<DropInfoNew> coin) { UI::ShowWaysToGet(std::move(coin), ShownShopScreen()); }

void CloseGoodsScreens() {
  for (auto name : {"Panel_ShopChildren", "Panel_FashionBuy"})
    if (auto panel = UI::FindPanel(name)) panel->SetVisible(false);
}

/*
 * Shows a ware worn by a model of the player's character and deals with the answer to its
 * purchase. Show fills the labels and has Dress build the model, which stays in characterObj until
 * the next Dress or until the screen is disabled. The server's answer enters at OnBuySuccess:
 * success and a timeout close the screen, while a lack of money leads through OnShortOfMoney to a
 * shop for the currency or to the places where it is earned.
 */
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/world/collider.h"
#include "features/items/drop_info_new.h"
#include "features/shop/panel_fashion_buy.h"
#include "features/shop/panel_shop_children.h"
#include "features/shop/shop.h"
#include "features/shop/shop_front.h"
#include "net/messages/shop.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/coin.h"
#include "player/inventory.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/preview_model.h"
#include "ui/ui.h"

COMPONENT(Panel_ShopPreview)

void Panel_ShopPreview::Created() {
  GoodsView::Created();
  Clicks({{"Buy", &Panel_ShopPreview::OnBuyBtnClick}});
}

void Panel_ShopPreview::Disabled() {
  if (characterObj) engine::Destroy(characterObj);
}

void Panel_ShopPreview::Show() {
  // The cast to a reference throws if the goods are anything but a Share::CardInfo, so pets must
  // not be opened here; Panel_ShopSystem::ShowGoodsDetail sends them to the detail screen.
  auto& item = dynamic_cast<const Share::CardInfo&>(*myGoods);
  mLabels["Buy"]->SetText(TEXT::LABEL("ConfirmBuy"));
  mLabels["SpeDes"]->SetText(item.SpecDescribe());
  // A row without a level limit still shows level 1 rather than 0.
  mLabels["Level"]->SetText(ToText(std::max(item.levelLimit, 1)));
  mLabels["Level"]->SetColour(item.LevelCondition() ? COLOR::BeigeConstColor : COLOR::PaleRedColor);
  Dress();
}

// Hats, glasses and costumes show; for anything else the figure stays as it is.
static void UpdateEuiqpInfo(auto& infoArray, const IGoods& good) {
  constexpr int headTop = 5, headMiddle = 6, body = 9;
  // Pairs an item type with its place in the looks: a hat of type 6 goes to place 5, glasses of
  // type 7 to place 6, a costume of type 9 to place 9.
  for (auto [itemType, look] : {std::pair{6, headTop}, {7, headMiddle}, {9, body}})
    if (good.ItemType == itemType) infoArray[look] = good.ID();
}

void Panel_ShopPreview::Dress() {
  constexpr int leftWeapon = 3, rightWeapon = 4, mount = 8;
  auto looks = PLAYER::GetCharacterEquipInfo();
  // Weapons and mount are cleared before the ware is put on, so the figure is seen with neither.
  looks[leftWeapon] = looks[rightWeapon] = looks[mount] = 0;
  UpdateEuiqpInfo(looks, *myGoods);
  // Dress runs on each Show, so the former model has to go first or two would stand in the same
  // spot.
  if (characterObj) engine::Destroy(characterObj);
  characterObj =
      VekUtil::MakePreviewCharacter(PLAYER::CurrentActorInfo()->jobID, looks, Child("right/MainModel"), true, true);
  if (!characterObj) return;
  characterObj->SetLocalPosition({0, -108, 0});
  characterObj->SetLocalScale(260);
  if (auto collider = characterObj->Get<Collider>()) engine::Destroy(collider);
}

void Panel_ShopPreview::OnBuySuccess(const PKS_CC_CARD_BUY& m) {
  using enum PKS_CC_CARD_BUY::RESULT;
  switch (m.result) {
    case SUCCESS: DoBuySuccess(m); break;
    case FAILED_NOTENOUGH_GOLD: OnShortOfMoney(); break;
    case FAILED_NOTFOUND_CARD: UI::MessageBox(TEXT::LABEL("GoodsNotExist")); break;
    case FAILED_BUY_FULL: UI::MessageBox("CardBuyFull"); break;
    // The offer no longer stands, so the screen closes as after a sale; a full card limit or
    // missing goods only bring a message and leave it open.
    case FAILED_TIME_OUT: UI::FloatingMessage("ItemBuyTimeOut"); return CloseOver(m);
    case FAILED_INVENTORY_FULL: break;  // the handler has shown a message
  }
}

void Panel_ShopPreview::DoBuySuccess(const PKS_CC_CARD_BUY& m) {
  Panel_ShopChildren::RefreshShop();  // it may be sold out now
  CloseOver(m);
  if (isPackFull) UI::FloatingMessage("PackFullBuy");
  // With a full pack the notice of success is put off, so that it does not come up together with
  // the message before it.
  After(isPackFull ? 1 : 0, [] { UI::TradeSucceeded(TRADE_TYPE::BuySuccess(), SOUND_PATH::BuySuccess); });
}

void Panel_ShopPreview::OnShortOfMoney() {
  const int coin = myGoods->CurrentCurrenciesType();
  // The family fashion shop goes straight to the ways to earn its currency; the other two branches
  // ask first and go on only after a yes.
  if (myShop->ID() == SHOP::FamilyFashion) {
    Close();
    ShowWaysToEarn(myShop->CoinDropInfo());
  } else if (coin == static_cast<int>(CurrenciesType::FashionCoin)) {
    UI::MessageBox_YesNo(TEXT::LABEL("FashionNotEnough"), "MESSAGE_YES", "MESSAGE_NO",
                         Bind(this, &Panel_ShopPreview::PKSMsgBoxCallback), SOUND_PATH::BuyFaild);
  } else {
    // Currencies that are really items may have no coin name, and then the item's own name fills
    // the message.
    std::string name = Coin::QueryCoinNameCN(coin);
    if (name.empty()) name = ItemRow(coin).GetString("ItemName");
    UI::MessageBox_YesNo(Format(TEXT::MESSAGE("CoinNotEnoughParam"), name), "Get", "MESSAGE_NO",
                         Bind(this, &Panel_ShopPreview::PKSMsgBoxCallback1), SOUND_PATH::BuyFaild);
  }
}

void Panel_ShopPreview::PKSMsgBoxCallback(bool isYes) {
  if (!isYes) return;
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::SetVisiblePanel<Panel_FashionBuy>(true);
}

void Panel_ShopPreview::PKSMsgBoxCallback1(bool isYes) {
  if (!isYes) return;
  Close();
  // The currency is read from myGoods after Close, so closing must leave myGoods set.
  ShowWaysToEarn(DropInfoOfCoin(myGoods->CurrentCurrenciesType()));
}

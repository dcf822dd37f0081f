#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/world/collider.h"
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
  auto& item = dynamic_cast<const Share::CardInfo&>(*myGoods);
  mLabels["SpeDes"]->SetText(item.SpecDescribe());
  mLabels["Level"]->SetText(ToText(std::max(item.levelLimit, 1)));
  mLabels["Level"]->SetColour(item.LevelCondition() ? COLOR::BeigeConstColor : COLOR::PaleRedColor);
  Dress();
}

void Panel_ShopPreview::Dress() {
  enum Look { LeftWeapon = 3, RightWeapon, HeadTop, HeadMiddle, Mount = 8, Body };
  auto& item = dynamic_cast<const Share::CardInfo&>(*myGoods);
  auto looks = PLAYER::GetCharacterEquipInfo();
  looks[LeftWeapon] = looks[RightWeapon] = looks[Mount] = 0;
  for (auto [itemType, look] : {std::pair{6, HeadTop}, {7, HeadMiddle}, {9, Body}})
    if (item.ItemType == itemType) looks[look] = item.type_id;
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
  if (m.result == SUCCESS) {
    ShopFront::RedrawAll();  // it may be sold out now
    Close();
    if (isPackFull) UI::FloatingMessage("PackFullBuy");
    After(isPackFull ? 1 : 0, [] { UI::TradeSucceeded(TRADE_TYPE::BuySuccess(), SOUND_PATH::BuySuccess); });
  } else if (m.result == FAILED_NOTENOUGH_GOLD) {
    OnShortOfMoney();
  } else if (m.result == FAILED_BUY_FULL) {
    UI::MessageBox("CardBuyFull");
  } else if (m.result == FAILED_TIME_OUT) {
    UI::FloatingMessage("ItemBuyTimeOut");
  }
}

void Panel_ShopPreview::OnShortOfMoney() {
  const int coin = myGoods->CurrentCurrenciesType();
  MessageCallback_YesNo earn = Bind(this, [this](bool isYes) {
    if (!isYes) return;
    Close();
    ShowWaysToEarn(*myShop);
  });
  if (myShop->ID() == SHOP::FamilyFashion) return earn(true);
  if (coin == static_cast<int>(CurrenciesType::FashionCoin)) {
    auto buyCoins = [](bool isYes) {
      if (isYes) UI::SetVisiblePanel<Panel_FashionBuy>(true);
    };
    UI::MessageBox_YesNo(TEXT::LABEL("FashionNotEnough"), "MESSAGE_YES", "MESSAGE_NO", buyCoins, SOUND_PATH::BuyFaild);
    return;
  }
  std::string name = Coin::QueryCoinNameCN(coin);
  if (name.empty()) name = DataListManager::inst.GetData("Card", coin).GetString("ItemName");
  UI::MessageBox_YesNo(Format(TEXT::MESSAGE("CoinNotEnoughParam"), name), "Get", "MESSAGE_NO", earn,
                       SOUND_PATH::BuyFaild);
}

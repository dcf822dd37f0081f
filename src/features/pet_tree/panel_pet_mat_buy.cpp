/*
 * Sells as much of a material as the player still lacks. Open works out that amount as buyLimit;
 * the buttons of the inner box then change buyCnt through UpdateBuyNum, which keeps it in range
 * and shows the total price. OnBuySuccess receives refusals as well as success. Closing the panel,
 * with or without a purchase, has the hatch panel updated.
 */
#include "features/pet_tree/panel_pet_mat_buy.h"

#include "base/format.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/pet_tree/panel_pet_tree_children.h"
#include "net/messages/shop.h"
#include "player/goods.h"
#include "player/inventory.h"
#include "ui/icons.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_PetMatBuy)

void Panel_PetMatBuy::OnAwake() {
  Clicks({{"Buy", &Panel_PetMatBuy::OnBuyBtnClick},
          {"BoxAdd", &Panel_PetMatBuy::OnAddBtnClick},
          {"BoxReduce", &Panel_PetMatBuy::OnReduceBtnClick},
          {"Max", &Panel_PetMatBuy::OnBuyMaxBtnClick},
          {"ConfirmBuy", &Panel_PetMatBuy::OnConfirmBuyBtnClick},
          {"BackgroundDark", &Panel_PetMatBuy::OnCloseBoxClick}});
}

void Panel_PetMatBuy::Open(Shared<IGoods> goods, int needCount) {
  Show();
  // The box may still be open from the last time.
  OnCloseBoxClick();
  myGoods = std::move(goods);
  const int held = PLAYER::HeldCount(myGoods->ID());  // a shop's record doesn't know that
  // Needing 5 and holding 2 leaves 3; holding 7 leaves 0, not -2, and the buy button is then
  // unusable.
  buyLimit = std::max(needCount - held, 0);
  mLabels["Name"]->SetText(myGoods->Name());
  mLabels["BoxTitle"]->SetText(myGoods->Name());
  mLabels["Text"]->SetText(Format(TEXT::LABEL("HaveGoodsNum"), held));
  mLabels["Detail"]->SetText(myGoods->Describe());
  mLabels["BuyOne"]->SetText(TEXT::LABEL("ShopBuyOne"));
  Child<PriceTag>("Cost")->Show(myGoods->CurrentCurrenciesType(), myGoods->Price());
  mLabels["Buy"]->SetText(TEXT::LABEL("buy"));
  mLabels["ConfirmBuy"]->SetText(TEXT::LABEL("ConfirmBuy"));
  UI::UpdateItemIconSprite(mSprites["Icon"], myGoods->AtlasName(), myGoods->IconName());
  UI::SetUsable(mSprites["Buy"], buyLimit >= 1);
  // The count of the last opening is kept as far as the new limit allows: 4 becomes 3 if only 3
  // are missing.
  UpdateBuyNum(buyCnt);
}

void Panel_PetMatBuy::OnClose() {
  if (auto host = UI::GetPanelExist<Panel_PetTreeChildren>(); host && host->IsVisible()) host->UpdateHatchPanel();
}

void Panel_PetMatBuy::UpdateBuyNum(int count) {
  // The inner max matters when buyLimit is 0: std::clamp requires an upper bound no lower than the
  // lower one. With a limit of 3, adding at 3 and reducing at 1 change nothing.
  buyCnt = std::clamp(count, 1, std::max(buyLimit, 1));
  mLabels["BuyCntVal"]->SetText(Format("{0}/{1}", buyCnt, buyLimit));
  // Widened before the multiplication, so that a high price times a large count doesn't overflow
  // an int.
  Child<PriceTag>("MyBox/CoinValue")->Show(myGoods->CurrentCurrenciesType(), std::int64_t{myGoods->Price()} * buyCnt);
}

void Panel_PetMatBuy::OnConfirmBuyBtnClick() { myGoods->Buy(buyCnt, Bind(this, &Panel_PetMatBuy::OnBuySuccess)); }

void Panel_PetMatBuy::OnBuySuccess(const PKS_CC_CARD_BUY& m) {
  using Result = decltype(m.result);
  if (m.result == Result::SUCCESS) {
    UI::TradeSucceeded(TRADE_TYPE::BuySuccess(), SOUND_PATH::BuySuccess);
    // The next opening starts from one again.
    buyCnt = 1;
    Close();
  } else if (m.result == Result::FAILED_NOTENOUGH_GOLD) {
    // Yes leads only to a notice that the function is closed.
    auto answer = [](bool isYes) {
      if (isYes) UI::FloatingBox(TEXT::LABEL("Function_Closed"));
    };
    UI::MessageBox_YesNo(TEXT::LABEL("BuyDiamond"), "MESSAGE_YES", "MESSAGE_NO", answer, SOUND_PATH::BuyFaild);
  } else if (m.result == Result::FAILED_NOTFOUND_CARD) {
    UI::MessageBox(TEXT::LABEL("GoodsNotExist"));
  }
}

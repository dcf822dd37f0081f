/*
 * Draws the shop's shelves, the sale tip and a page button. ListItem_Shop shows a good or an empty
 * place and keeps the good for taps and for redrawing; ListItem_Shop15 runs that same Init first,
 * then overwrites the price and adds what a promotion needs. A good is either an item or a pet,
 * told apart by dynamic_cast, which decides its colour and icon. The tip hides itself by the
 * synchronised clock.
 */
#include "features/shop/list_item_shop.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/pets/pet_info_new.h"
#include "features/shop/panel_gift_pack.h"
#include "features/shop/panel_shop_system.h"
#include "features/shop/promotion.h"
#include "features/shop/shop.h"
#include "features/shop/shop_front.h"
#include "player/card_info.h"
#include "player/function_router.h"
#include "ui/item_cell.h"
#include "ui/small_parts.h"
#include "ui/text_format.h"

COMPONENT(ListItem_Shop, OnBtnClick)
COMPONENT(ListItem_Shop15, OnBtnClick)
COMPONENT(ListItem_ShopTip)
COMPONENT(ListItem_ShopPageBtn)

namespace {

// Being bought closes a good only in a shop that can refresh; elsewhere IsBuy alone neither marks
// it nor blocks the tap.
bool IsSoldOut(const IGoods& good) { return good.IsBuy && good.myShop && good.myShop->CanRefresh(); }

Color NameColour(const IGoods& good) {
  if (auto pet = dynamic_cast<const PetInfoNew*>(&good)) return pet->QualityColor();
  // The cast to a reference throws for a good that is neither a pet nor an item, so a new kind of
  // IGoods needs a branch here and in ShowGoodsIcon.
  auto& item = dynamic_cast<const Share::CardInfo&>(good);
  return COLOR_CARD::GetQualityColor(item.Quality(), item.IsJewel(), true);
}

}  // namespace

void ShowGoodsIcon(Ptr<Object> slot, const IGoods& good) {
  auto item = dynamic_cast<const Share::CardInfo*>(&good);
  ItemLook look = item ? LookOf(*item) : ItemLook{good.AtlasName(), good.IconName()};
  if (!item) look.grade = PetInfoNew::TierOf(dynamic_cast<const PetInfoNew&>(good).Quality()).tier + 1;
  // The amount appears from 2 upwards; a single piece gets an empty text, which also clears what
  // the cell showed before.
  look.count = good.Num() >= 2 ? "x" + UI::CellAmount(ToText(good.Num())) : "";
  slot->Get<ItemCell>()->Show(look);
}

void ListItem_Shop::Init(Shared<IGoods> good) {
  // Kept even when null: Onvalidate passes it to Init again, and OnBtnClick uses it to ignore taps
  // on an empty place.
  myGoods = good;
  Child("Good")->SetActive(bool(good));
  Child("Empty")->SetActive(!good);
  if (!good) return;
  auto name = Child<Label>("Good/Label_Name");
  name->SetText(good->ItemName());
  name->SetColour(NameColour(*good));
  ShowGoodsIcon(Child("Good/Slot"), *good);
  Child<PriceTag>("Good/Price")->Show(good->CurrentCurrenciesType(), good->Price());
  Child("Good/Sprite_State")->SetActive(IsSoldOut(*good));
}

static bool IsTriggeredByGain(const IGoods& goods) {
  return goods.ConditionID() == SHOP::GiftTrigger::Item || goods.ConditionID() == SHOP::GiftTrigger::Pet;
}

void ListItem_Shop::OnBtnClick() {
  if (!myGoods || !myGoods->myShop || IsSoldOut(*myGoods)) return;
  // Only the promotion shop has gifts: goods set off by gaining an item or a pet, and packs. They
  // open the gift offer, while other goods open the detail view.
  const bool isGift = myGoods->myShop->ID() == SHOP::Promotion &&
                      (IsTriggeredByGain(*myGoods) || SHOP::GiftTrigger::IsPack(myGoods->ConditionID()));
  if (isGift) GiftOffer::Show(myGoods);
  else Panel_ShopSystem::ShowGoodsDetail(myGoods);
}

void ListItem_Shop15::Init(Shared<IGoods> good) {
  ListItem_Shop::Init(good);
  if (!good) return;
  if (IsPetGoods(good->ID())) Child<Label>("Good/Label_Name")->SetText(good->ItemName() + "降临包");
  // A Limit below 1 means none, and LimitCnt is what is left: 3 and 0 is used up, 0 and 0 is not.
  // The mark is only ever switched on here, so that a sold-out mark from the base Init survives.
  const bool usedUp = good->Limit() >= 1 && good->LimitCnt < 1;
  if (usedUp) Child("Good/Sprite_State")->SetActive(true);
  Child<PriceTag>("Good/Price")->Show(good->CurrentCurrenciesType(), PLAYER::PromotionPrice(*good));
  auto before = Child<Label>("Good/Label_Price1");
  before->SetText(ToText(good->Price1()));
  // The stroke crosses out the old price, so its width is taken after the text is set, with 4 to
  // spare.
  Child<Sprite>("Good/stroke")->SetWidth(before->Width() + 4);

  const TimeSpan left = good->RestTime;
  // Under an hour the flag is hidden, as its text counts whole hours and would read 0. With 50
  // hours left it says 2 days, with 5 and a half it says 5 hours.
  Child("Good/Sprite_Flag")->SetActive(left >= TimeSpan::FromHours(1));
  Child<Label>("Good/Sprite_Flag/Label_Flag")
      ->SetText(left.Days() >= 1 ? Format(TEXT::LABEL("PromotionRestTime1"), left.Days())
                                 : Format(TEXT::LABEL("PromotionRestTime2"), left.Hours()));
  CheckRed();
}

void ListItem_Shop15::CheckRed() {
  // Needs a good: Init calls this only after its null check. The mark is for goods set off by a
  // gain whose end is still ahead.
  Child("Good/Sprite_Event")->SetActive(IsTriggeredByGain(*myGoods) && RefreshTimer::GetSyncTime() < myGoods->EndTime);
}

void ListItem_ShopTip::SetParam(std::string_view discount) {
  Child<Label>("Label")->SetText(Format(TEXT::MESSAGE("GoodsTimeoutTip"), discount));
  object->SetActive(true);
  // A new call while the tip is showing starts its 5 seconds again. Frame measures by this same
  // clock, so the two must change together.
  mStartTime = RefreshTimer::GetSyncTime();
}

void ListItem_ShopTip::Frame() {
  constexpr double During = 5;
  if ((RefreshTimer::GetSyncTime() - mStartTime).TotalSeconds() > During) object->SetActive(false);
}

void ListItem_ShopTip::OnBGClick() {
  object->SetActive(false);
  PLAYER::OpenScreen("Panel_ShopSystem", SHOP::Promotion);
}

void ListItem_ShopPageBtn::Init(std::string_view btnName) {
  object->GetBelow<Label>()->SetText(btnName);
  Light(false);
}

void ListItem_ShopPageBtn::Light(bool on) {
  // The flag and the sprite change together here, since Toggle derives the next state from the
  // flag.
  isEnable = on;
  Child<Sprite>("Sprite_btn")->SetSpriteName(on ? "btn_type1_enable" : "btn_type1_disable");
}

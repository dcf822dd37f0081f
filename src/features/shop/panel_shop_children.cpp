/*
 * Opens one good in large view, above a shop screen, and sends the purchase. Panel_ShopChildren
 * holds a preview and a detail view and activates one of them at a time; GoodsView does what both
 * share, from filling the labels to the checks before buying. The good on show may be replaced by
 * a newer one from the shop's list, so purchases and the remaining count go through Listed.
 */
#include "features/shop/panel_shop_children.h"

#include "base/format.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/family/family_manager.h"
#include "features/shop/list_item_shop.h"
#include "features/shop/shop.h"
#include "features/shop/shop_front.h"
#include "net/messages/shop.h"
#include "player/actor_info.h"
#include "player/bag.h"
#include "player/card_info.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_ShopChildren)

void Panel_ShopChildren::OnAwake() {
  UI::AddPanel(this);
  preview = Child<GoodsView>("Panel_ShopPreview");
  detail = Child<GoodsView>("Panel_ShopDetail");
  // When the detail view's remaining count changes, the view is drawn again from the good that the
  // shop lists now.
  Follow(Bind(this, [this] { return detail->Left(); }), Bind(this, [this] { detail->ShowListed(); }));
}

void Panel_ShopChildren::Open(Ptr<GoodsView> view, Shared<IGoods> goods) {
  SetVisible(true);
  for (auto& one : {preview, detail}) one->object->SetActive(one.Get() == view.Get());
  view->Open(goods);
}

void Panel_ShopChildren::RefreshShop() { ShopFront::RedrawAll(); }

// A player without a family isn't held back here.
static bool IsFamilyTooYoung(const IGoods& good) {
  return FamilyManager::RealTimeFamilyId != -1 && FamilyManager::RealTimeLevel < good.FamilyLimitLevel;
}

void GoodsView::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  Clicks({{"Close", &GoodsView::Close}});
}

void GoodsView::Open(Shared<IGoods> good) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  myGoods = good;
  myShop = PLAYER::GetShop(good->myShop->ID());
  mLabels["Name"]->SetText(good->ItemName());
  mLabels["Detail"]->SetText(good->Describe());
  mLabels["Limit"]->SetText(IsFamilyTooYoung(*good) ? good->LimitInfo : "");
  ShowGoodsIcon(Child("Slot"), *good);
  Child<PriceTag>("Cost")->Show(good->CurrentCurrenciesType(), good->Price());
  Show();
}

// Matches by TypeId. A good that is no longer listed stands in for itself, so the result is never
// null once a good is open.
Shared<IGoods> GoodsView::Listed() const {
  auto listed = myShop->FindGoods(myGoods->TypeId());
  return listed ? listed : myGoods;
}

// Watched from OnAwake on, before any good has been opened; until then it gives 0.
std::int64_t GoodsView::Left() const { return myGoods ? Listed()->LimitCnt : 0; }
void GoodsView::ShowListed() {
  myGoods = Listed();
  Show();
}

// The family's level is checked first, then the sex limit, which applies only to goods that are a
// CardInfo. Either one stops the purchase with a message.
void GoodsView::Buy(int count) {
  if (IsFamilyTooYoung(*myGoods))
    return UI::FloatingBox(Format(TEXT::MESSAGE("BuyFamilyLimit"), myGoods->FamilyLimitLevel));
  auto item = dynamic_cast<const Share::CardInfo*>(myGoods.Get());
  if (item && !Actor_Info::CheckGender(PLAYER::CurrentActorInfo()->jobID, item->sexLimit))
    return UI::FloatingMessage("ItemSexLimit");
  // A full pack doesn't stop the purchase. The state is noted now because the answer comes later.
  isPackFull = !PLAYER::CheckPackageVolume(count);
  Listed()->Buy(count, Bind(this, &GoodsView::OnBuySuccess));
}

void GoodsView::Close() { UI::GetPanel<Panel_ShopChildren>()->Close(); }
// Compares shop and good with the answer, so a late reply doesn't close a view that has moved on.
void GoodsView::CloseOver(const PKS_CC_CARD_BUY& m) {
  if (object->ActiveInScene() && m.shopid == myShop->ID() && m.card_type_id == myGoods->TypeId()) Close();
}

/*
 * Shows one shop at a time, with a button for each group below and tabs for the shops within the
 * group. Init and the clicks that are let through end in ShowShop, which settles curShopID, opens
 * that shop in the ShopFront and then sets buttons and tabs to match. Refreshing and prices are
 * passed on to the ShopFront, and a chosen ware goes to one of the screens held by
 * Panel_ShopChildren.
 */
#include "features/shop/panel_shop_system.h"

#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "features/family/family_manager.h"
#include "features/shop/panel_shop_children.h"
#include "features/shop/shop.h"
#include "features/shop/shop_front.h"
#include "player/function_router.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_ShopSystem)

Shared<Shop> Panel_ShopSystem::curShop;

namespace {

const PLAYER::FunctionScreen kShopFunction("Panel_ShopSystem", &Panel_ShopSystem::Init);

// The first shop of its group, whose button opens it.
int GroupOf(int shop) {
  if (shop == SHOP::Promotion) return SHOP::Items;
  // The ranges lean on the order of the SHOP ids: shop 5 lies between Reel1 (3) and Reel4 (6) and
  // gives 3, shop 11 gives 10. A new shop put between them would join the group.
  if (shop >= SHOP::Reel1 && shop <= SHOP::Reel4) return SHOP::Reel1;
  if (shop >= SHOP::Fashion && shop <= SHOP::FashionCostume) return SHOP::Fashion;
  return shop == SHOP::FamilyFashion ? SHOP::FamilyItem : shop;
}

bool HasShopTab(int shop) {
  // Items and Promotion share this answer, so before the promotion shop is unlocked neither tab
  // shows. Reel shops are checked one by one, and shops of the other groups always have their tab.
  if (GroupOf(shop) == SHOP::Items) return Verification::Verify(LIMIT::Promotion);
  return GroupOf(shop) != SHOP::Reel1 || Verification::Verify(PLAYER::GetOpenID(shop));
}

}  // namespace

void Panel_ShopSystem::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  m_front = Child<ShopFront>("Front");
  Clicks({{"Refresh", &Panel_ShopSystem::OnRefreshBtnClick}});
  for (Object* button : Child("BtmGrid")->Children())
    Listen(button).click = Bind(this, &Panel_ShopSystem::OnShopBtnClick);
  for (Object* tab : Child("TabGroup")->Children()) Listen(tab).click = Bind(this, &Panel_ShopSystem::OnTabClick);
}

void Panel_ShopSystem::Init(int shopID) {
  CloseGoodsScreens();
  if (IsVisible()) SetVisible(true, true);  // brings it above the screen that led here
  ShowShop(shopID);
}

void Panel_ShopSystem::ShowShop(int shopID) {
  // An id that names no shop falls back to Items, because ShopFront::Open uses the shop without a
  // check for null. The id must be set before SwitchShopBtns, which compares against it.
  curShopID = PLAYER::GetShop(shopID) ? shopID : SHOP::Items;
  m_front->Open(curShopID);
  SwitchShopBtns();
  object->FindDeep("Label_Title")->Get<Label>()->SetText(TEXT::LABEL(Format("shop{0}Title", GroupOf(curShopID))));
}

bool Panel_ShopSystem::SellsToFamily() { return GroupOf(curShopID) == SHOP::FamilyItem; }

void Panel_ShopSystem::OnClose() { CloseGoodsScreens(); }

// Buttons and tabs are named by their shops.
void Panel_ShopSystem::SwitchShopBtns() {
  for (Object* button : Child("BtmGrid")->Children())
    button->Get<Toggle>()->SetSilently(ToInt(button->name) == GroupOf(curShopID));
  auto tabs = Child<Grid>("TabGroup");
  for (Object* tab : tabs->object->Children()) {
    const int shop = ToInt(tab->name);
    // With shop 4 open, only tabs 3 to 6 can show, and of those just the ones whose level has been
    // reached.
    tab->SetActive(GroupOf(shop) == GroupOf(curShopID) && HasShopTab(shop));
    tab->Get<Toggle>()->SetSilently(shop == curShopID);
  }
  // Comes after the loop, since the loop decides which tabs take up room.
  tabs->Reposition();
}

void Panel_ShopSystem::OnShopBtnClick(Ptr<Object> button) {
  const int shop = ToInt(button->name), limit = PLAYER::GetOpenID(shop);
  SwitchShopBtns();  // the old button stays chosen for now
  // The level is checked before family membership, and either refusal leaves the former shop open
  // with its button chosen. Only past both does OnTabClick change the shop.
  if (!Verification::Verify(limit))
    UI::FloatingBox(Format(TEXT::MESSAGE("MonsterCardSlotLevelLimit"), Verification::GetLimitLevel(limit)));
  else if (shop == SHOP::FamilyItem && FamilyManager::RealTimeFamilyId == -1) UI::FloatingMessage("FamilyFirst");
  else OnTabClick(button);
}

void Panel_ShopSystem::OnTabClick(Ptr<Object> tab) {
  if (int shop = ToInt(tab->name); shop != curShopID) ShowShop(shop);
  else SwitchShopBtns();
}

void Panel_ShopSystem::OnRefreshBtnClick() { m_front->AskRefresh(); }
void Panel_ShopSystem::OnRefresh() { m_front->OnRefresh(); }
void Panel_ShopSystem::OnRefreshPrice() { m_front->OnRefreshPrice(); }

void Panel_ShopSystem::ShowGoodsDetail(Shared<IGoods> goods) {
  const List<int> wardrobes{SHOP::Fashion, SHOP::Fashion2, SHOP::FashionCostume, SHOP::FamilyFashion, SHOP::Lover1};
  auto holder = UI::GetPanel<Panel_ShopChildren>();
  // Pets go to the detail screen even from these shops, because MakeGoods builds them as
  // PetInfoNew and the preview casts its goods to Share::CardInfo.
  if (wardrobes.Contains(goods->myShop->ID()) && !IsPetGoods(goods->ID())) holder->OpenPreview(goods);
  else holder->OpenDetail(goods);
}

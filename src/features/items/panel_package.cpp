/*
 * Lists the bag's items of one tab in rows of six and opens the details of the one that is
 * clicked. Everything goes through Init: opening, a change of tab and a refresh each sort the bag,
 * filter it with CheckSameType and fill the rows anew. A row creates a ListItem_Items cell in each
 * spot it needs, and that cell keeps its item for the click. The chosen tab is remembered in
 * mNowTab, so a refresh stays on it.
 */
#include "features/items/panel_package.h"

#include "base/number.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/animator.h"
#include "features/items/fashion_quests.h"
#include "features/items/panel_package_detail.h"
#include "features/shop/panel_shop_system.h"
#include "features/shop/shop.h"
#include "player/bag.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_Package)
COMPONENT(ListItem_ItemAll)
COMPONENT(ListItem_Items)

GuideCallBackWrapper Panel_Package::GuideDoneList, ListItem_Items::GuideDoneList;

namespace {
constexpr int InRow = 6;

// Worn pieces first, then those whose quest is done, then those whose quest goes on.
int FashionOrder(const Share::CardInfo& card) {
  if (card.IsEquipped()) return 0;
  auto quest = QuestOf(card);
  // A piece without a quest gets 3 and so comes last.
  return !quest ? 3 : quest->is_complete ? 1 : 2;
}
}  // namespace

void Panel_Package::OnAwake() {
  UI::AddPanel(this);
  mSprites = UI::GetUIElement<Sprite>(object);
  mTabs = object->FindDeep("Tabs");
  mScrollView = Child<ScrollView>("Main/Scroll View");
  mGrid = Child<Grid>("Main/Scroll View/Grid");
  m_scrollPlace = mScrollView->object->LocalPosition();
  Clicks({{"Close", &Panel_Package::OnClickClose},
          {"Store", &Panel_Package::OnStoreBtnClick},
          {"Tab1", &Panel_Package::OnClickTab},
          {"Tab2", &Panel_Package::OnClickTab},
          {"Tab3", &Panel_Package::OnClickTab},
          {"Tab4", &Panel_Package::OnClickTab}});
}

bool Panel_Package::CheckSameType(int tab, int type, int itemType) {
  switch (tab) {
    case Fashion: return type == Share::Fashion;
    // Jewels are left out here, and no other tab takes them in unless their kind matches.
    case Materials: return type == Share::Material && itemType != Share::MaterialKind::Jewel;
    case Exchange: return itemType == Share::MaterialKind::Token;
    case Boxes: return type == Share::Consumable && itemType == Share::ConsumableKind::Box;
    default: return false;
  }
}

void Panel_Package::Init(int tab) {
  mNowTab = tab;
  // Each tab has a second look for while it is chosen.
  for (int i = Fashion; i <= Boxes; ++i) {
    mSprites["Tab" + ToText(i)]->object->SetActive(i != tab);
    // The second look has the number of the tab plus 4: with tab 2 chosen, Tab2 is hidden and Tab6
    // shown.
    mSprites["Tab" + ToText(i + 4)]->object->SetActive(i == tab);
  }
  PLAYER::SortCardByOrder();
  PLAYER::CardList cards;
  for (auto& [uid, card] : PLAYER::inven)
    if (CheckSameType(tab, card->Type, card->ItemType)) cards.push_back(card);
  // The sort has to be stable, so that pieces of equal rank keep the order that SortCardByOrder
  // gave them.
  if (tab == Fashion)
    std::stable_sort(cards.begin(), cards.end(), [](auto& a, auto& b) { return FashionOrder(*a) < FashionOrder(*b); });
  int count = static_cast<int>(cards.size());
  // Rounds up to whole rows: 13 items give (13 + 5) / 6 = 3, and the last row takes only item 12,
  // at place 1. No items give no rows. Each row is emptied first, or a row used before would keep
  // its old cells beneath the new.
  FillList<ListItem_ItemAll>(mGrid, (count + InRow - 1) / InRow, [&](auto& row, int line) {
    row.Clear();
    for (int i = line * InRow; i < std::min(count, (line + 1) * InRow); ++i) row.AddItemInAll(cards[i], i % InRow + 1);
  });
  mScrollView->PutBack(m_scrollPlace);
}

void Panel_Package::OnClickTab(Ptr<Object> tab) {
  // The tab's number is the last character of its name, "Tab3" giving 3, so the names must end in
  // one digit that matches Tab.
  Init(tab->name.back() - '0');
  GuideDoneList.Done();
}
void Panel_Package::OnStoreBtnClick() {
  UI::GetPanel<Panel_ShopSystem>()->Init(SHOP::Items);
  UI::SetVisiblePanel<Panel_ShopSystem>(true);
  GuideDoneList.Done();
}
void Panel_Package::OnClickClose() {
  auto character = UI::FindPanel("Panel_CharacterInfo");
  bool beside = character && character->object->ActiveInScene();
  SOUND::PlaySound(beside ? SOUND_PATH::BtnClick3 : SOUND_PATH::BtnClick1);
  // The character's screen is told by the name of its method, and only if it is in view; this
  // panel then hides in either case.
  if (beside) Call(character->object, "OnClick_Exterior", character->object.Get());
  SetVisible(false);
}

void Panel_Package::MatchCharacterInfoPos() { Tween::Position(object, 0.2f, {255, 0, 0}); }
void Panel_Package::PlayAnim() {
  auto animator = object->Get<Animator>();
  if (!animator) return;
  animator->SetEnabled(true);
  After(0.4, Bind(animator.Get(), [animator] { animator->SetEnabled(false); }));
}

void ListItem_ItemAll::AddItemInAll(Shared<Share::CardInfo> item, int place) {
  UI::CreateListItem<ListItem_Items>(Child("Spot" + ToText(place)), {})->Init(item);
}
void ListItem_ItemAll::Clear() {
  // Only the contents of the spots go, the spots themselves stay for AddItemInAll. The loop needs
  // Destroy to take the child out at once, as it ends when ChildCount reaches 0.
  for (Object* spot : object->Children())
    while (spot->name.starts_with("Spot") && spot->ChildCount() > 0) engine::Destroy(spot->Child(0));
}

void ListItem_Items::Init(Shared<Share::CardInfo> m) {
  mItems = m;
  auto sprite = [&](const char* name) { return Child<Sprite>(name); };
  Clicks({{"Icon", &ListItem_Items::OnClickIcon}});
  UI::UpdateItemIconSprite(sprite("Sprite_Icon"), m->AtlasName(), m->IconName());
  UI::UpdateItemIconSprite(sprite("Sprite_Equip"), m->AtlasName(), "isEquip");
  PLAYER::UpdateItemEdge(sprite("Sprite_Edge"), *m);
  // A single item shows no number; five show "x5".
  Child<Label>("Label_Num")->SetText(m->pileNum == 1 ? "" : "x" + ToText(m->pileNum));
  Child("Sprite_Equip")->SetActive(m->IsEquipped());
  auto quest = QuestOf(*m);
  Child("Sprite_Event")->SetActive(quest && quest->is_complete);
}
void ListItem_Items::OnClickIcon() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::SetVisiblePanel<Panel_PackageDetail>(true)->InitDetail(mItems);
  GuideDoneList.Done();
}

/*
 * Shows the player's figure, worn equipment, badges and bag, and leads on to the workshop. OnOpen
 * and OnInvalidate first call PLAYER::InitPackage and then rebuild each part from PLAYER's data.
 * The bag's list depends on curTabKey, which the tab toggles set through OnTogValueChanged; code
 * that wants another tab turns its toggle on. OnClose destroys the figure and the worn cells and
 * goes back to the first tab. Panels that take turns on the screen do so through StepAside, whose
 * result is kept as the other's OnCloseEvent.
 */
#include "features/items/panel_package_new.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/character/stage_figure.h"
#include "features/equipment/equip_checks.h"
#include "features/equipment/panel_equip_info_tip.h"
#include "features/items/list_item_item_new.h"
#include "features/items/panel_item_operation.h"
#include "net/messages/items.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/player.h"
#include "player/power.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/ui.h"

COMPONENT(Panel_PackageNew, OnTogValueChanged)

using Share::CardInfo;

namespace {

// Stands in curTabKey beside the item classes, so it must not equal any of them.
constexpr int AllButFashion = 0;
// What each tab shows, from "Tab1" on.
constexpr int Tabs[] = {AllButFashion, Share::Equipment, Share::Material, Share::Consumable, Share::Fashion};

struct Badge {
  const char* sprite;
  std::size_t slot;  // in PLAYER::equipSlots
};
// These slots are shown on sprites of their own, apart from the children of equipRoot.
constexpr Badge Badges[] = {{"Badge0", 10}, {"Badge1", 11}, {"Badge2", 12}};

PLAYER::CardList CardsOf(int tab) {
  PLAYER::CardList cards;
  if (tab == AllButFashion) {
    // This tab goes through the whole bag; the others take a group that is already sorted out by
    // class, and a class without a group gives an empty list.
    for (auto& [uid, card] : PLAYER::inven)
      if (card->Type != Share::Fashion) cards.push_back(card);
  } else if (auto group = PLAYER::cardDic.Find(tab)) {
    cards = *group;
  }
  // Worn equipment already stands in its slot on this panel. Worn fashion has no such place here
  // and stays in the list.
  std::erase_if(cards, [](auto& card) { return card->Type == Share::Equipment && card->IsEquipped(); });
  return cards;
}

}  // namespace

void Panel_PackageNew::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  mainModel = object->FindDeep("MainModel");
  equipGrid = object->FindDeep("equipRoot");
  scrollView = Child<ScrollView>("Scroll View");
  packageGrid = Child<Grid>("Scroll View/Grid");
  // Place and height are noted while they are still those of the template: ResetScollView returns
  // to the one, and InitPackageItems never goes below the other.
  originSVPos = scrollView->object->LocalPosition();
  originSVBgHeight = mSprites["SVBg"]->Height();
  Clicks({{"Close", &Panel_PackageNew::OnCloseClick},
          {"Fashion", &Panel_PackageNew::OnFashionClick},
          {"Decompose", &Panel_PackageNew::OnDecomposeClick},
          {"Combine", &Panel_PackageNew::OnCombineClick},
          {"Sell", &Panel_PackageNew::OnSellClick},
          {"Add", &Panel_PackageNew::OnAddClick},
          {"TipStar", &Panel_PackageNew::OnTipStarClick},
          {"TipJewel", &Panel_PackageNew::OnTipJewelClick},
          {"Badge0", &Panel_PackageNew::OnMessagebadge0},
          {"Badge1", &Panel_PackageNew::OnMessagebadge1},
          {"Badge2", &Panel_PackageNew::OnMessagebadge2}});
  Follow([] { return PLAYER::Power; }, Bind(this, &Panel_PackageNew::ShowNumbers));  // a level may come meanwhile
}

void Panel_PackageNew::OnOpen() {
  PLAYER::InitPackage();
  ShowNumbers();
  MakeCharacter();
  InitEquip();
  InitPackageItems();
  // The list was filled for the first tab just before; this makes the toggles agree with it.
  Child<Toggle>("tabGroup/Tab1")->SetValue(true);
  InitTip();
  // The other panel gives way while this one is open, and what StepAside returns is kept for the
  // closing.
  if (UI::IsPanelVisible("Panel_Welfare")) OnCloseEvent = UI::FindPanel("Panel_Welfare")->StepAside();
}

void Panel_PackageNew::OnClose() {
  if (item_replica) engine::Destroy(item_replica->object);
  ClearEquip();
  ResetScollView();
  // MakeCharacter sets up a new figure only if characterObj is empty, so it relies on the
  // reference testing false once the object is destroyed.
  if (characterObj) engine::Destroy(characterObj);
  // The next OnOpen fills the list before it touches the toggles, so the key has to be back on the
  // first tab by then.
  curTabKey = AllButFashion;
}

void Panel_PackageNew::MakeWayFor(IPanel& workshop) {
  // If the bag isn't in view, the workshop's OnCloseEvent is left as it was.
  if (auto bag = UI::GetPanelExist<Panel_PackageNew>(); bag && bag->IsVisible())
    workshop.OnCloseEvent = bag->StepAside();
}
Callback<void()> Panel_PackageNew::PageNow() {
  // Turns the key back into the number of its tab: Share::Material is at index 2 of Tabs and so
  // gives "Tab3". The number is fixed now, so the callback returns to this page even if another
  // tab is chosen before it runs.
  const auto tab = std::ranges::find(Tabs, curTabKey) - std::begin(Tabs) + 1;
  return Bind(this, [this, tab] { Child<Toggle>("tabGroup/Tab" + ToText(tab))->SetValue(true); });
}

void Panel_PackageNew::OnInvalidate() {
  // Unlike OnOpen, this leaves curTabKey and the toggles alone, so a refresh keeps the chosen tab.
  ResetScollView();
  PLAYER::InitPackage();
  ShowNumbers();
  MakeCharacter();
  InitEquip();
  InitPackageItems();
  InitTip();
}

Vector3 Panel_PackageNew::DetailPlace() const { return Child("detailPlace")->Position(); }
int Panel_PackageNew::DetailHeight() const { return Child<Widget>("detailPlace")->Height(); }

// --- the player

void Panel_PackageNew::ShowNumbers() {
  // The bracketed colour applies to the number only and ends with NEnd.
  mLabels["PowerValue"]->SetText(TEXT::LABEL("Combat") + " [FFC770]" + ToText(PLAYER::Power) + COLOR::NEnd);
  mLabels["Count"]->SetText(ToText(PLAYER::GetPackgeItemCnt()) + "/" + ToText(PLAYER::PackCntMax()));
  // Without actor info, name and level keep their last text.
  if (auto info = PLAYER::CurrentActorInfo()) {
    mLabels["Player"]->SetText(info->name);
    mLabels["Level"]->SetText(Format("{0} 级", info->level));
  }
}

void Panel_PackageNew::MakeCharacter() {
  // A refresh keeps the figure that is there and doesn't stand a second one in its place.
  if (!characterObj) characterObj = StandPlayer(mainModel);
}

// Ends only when ChildCount reaches 0, so Destroy has to take the child out of its parent at once.
static void ClearPlace(Object& place) {
  while (place.ChildCount() > 0) engine::Destroy(place.Child(0));
}

// Reuses the cells, as a finger may be on one of them.
void Panel_PackageNew::InitEquip() {
  auto show = [](Ptr<Object> place, std::uint64_t uid) {
    Ref<ListItem_ItemNew> cell = place->GetBelow<ListItem_ItemNew>();
    if (!cell) cell = UI::CreateListItem<ListItem_ItemNew>(place, {});
    cell->Init(PLAYER::GetCardByUID(uid), false, true, true);
    return cell;
  };
  // A child's position under equipRoot is its slot number, so the order of the children in the
  // template matters. An empty slot gets a cell as well.
  for (int i = 0; i < equipGrid->ChildCount(); ++i)
    show(equipGrid->Child(i), PLAYER::equipSlots.at(static_cast<std::size_t>(i)));
  for (auto& badge : Badges) {
    auto& place = mSprites[badge.sprite];
    std::uint64_t uid = PLAYER::equipSlots[badge.slot];
    // Only the sprite is switched off, not its object: the cell hangs below that object and would
    // vanish with it.
    place->SetEnabled(uid == 0);  // the badge has the same place
    if (uid) show(place->object, uid)->BadgeStyle(false);
    else ClearPlace(*place->object);
  }
}
void Panel_PackageNew::ClearEquip() {
  for (Object* place : equipGrid->Children()) ClearPlace(*place);
  for (auto& badge : Badges) ClearPlace(*mSprites[badge.sprite]->object);
}

// How far the player has come with whole suits, in the colour of the step.
void Panel_PackageNew::InitTip() {
  auto show = [&](const char* key, bool isOpen, const Row& step) {
    auto& sprite = mSprites[key];
    sprite->object->SetActive(isOpen);
    // Before the first step is reached there is no row, and the black picture is used:
    // "tip_black_startip" for TipStar.
    std::string colour = step ? COLOR_CARD::GetQualityTipTitle(step.GetInt("FontColor")) : "tip_black";
    sprite->SetSpriteName(colour + (std::string_view(key) == "TipStar" ? "_startip" : "_jeweltip"));
  };
  show("TipStar", PLAYER::CheckRaiseStarUnlock(), PLAYER::GetRaiseStarExt().cur);
  show("TipJewel", PLAYER::CheckInlayUnlock(), PLAYER::GetInlayExt().cur);
}
void Panel_PackageNew::OnTipStarClick() {
  UI::GetPanel<Panel_EquipInfoTip>()->Init(Panel_EquipInfoTip::Mode::RaiseStar, nullptr);
  UI::SetVisiblePanel<Panel_EquipInfoTip>(true);
}
void Panel_PackageNew::OnTipJewelClick() {
  UI::GetPanel<Panel_EquipInfoTip>()->Init(Panel_EquipInfoTip::Mode::Inlay, nullptr);
  UI::SetVisiblePanel<Panel_EquipInfoTip>(true);
}
void Panel_PackageNew::OnMessagebadge0() { UI::FloatingMessage("NotBadge0"); }
void Panel_PackageNew::OnMessagebadge1() { UI::FloatingMessage("NotBadge1"); }
void Panel_PackageNew::OnMessagebadge2() { UI::FloatingMessage("NotBadge2"); }

// --- what the player carries

void Panel_PackageNew::InitPackageItems() {
  List<std::uint64_t> better;
  // Recommendations matter only where equipment is listed; on the other tabs the list stays empty
  // and no cell is marked.
  if (curTabKey == AllButFashion || curTabKey == Share::Equipment) better = PLAYER::GetRecommendList();
  auto cards = CardsOf(curTabKey);
  FillList<ListItem_ItemNew>(packageGrid, static_cast<int>(cards.size()), [&](auto& cell, int i) {
    auto& card = cards[i];
    cell.inPackage = true;
    cell.Init(card, std::find(better.begin(), better.end(), card->uid) != better.end(), true, true);
    cell.EnableDrag();
  });
  int rows = packageGrid->Lines(packageGrid->object->ChildCount());
  // The background grows with the rows but never shrinks below its first height. With a first
  // height of 500 and cells of 100, 7 rows give 700 and 3 rows still give 500.
  mSprites["SVBg"]->SetHeight(std::max(originSVBgHeight, rows * static_cast<int>(packageGrid->cellHeight)));
}

void Panel_PackageNew::OnTogValueChanged() {
  Ref<Toggle> tab = Toggle::current;
  // The toggle that goes off reports too; only the one that is now on may change the list.
  if (!tab->Value()) return;
  // Counts from '1', as Tabs starts at index 0: "Tab3" gives index 2, the materials. The key must
  // be set before InitPackageItems, which reads it.
  curTabKey = Tabs[tab->object->name.back() - '1'];
  ResetScollView();
  InitPackageItems();
  ResetScollView();
}
// Goes through the toggle, so that the tab's look and the list change together.
void Panel_PackageNew::OnFashionClick() { Child<Toggle>("tabGroup/Tab5")->SetValue(true); }

void Panel_PackageNew::ResetScollView() { scrollView->PutBack(originSVPos); }

// --- the workshop

using Workshop = Panel_ItemOperation;

void Panel_PackageNew::OnDecomposeClick() {
  auto cards = PLAYER::DecomposableList();
  // From the bag, jewels aren't offered for taking apart.
  std::erase_if(cards, [](auto& card) { return card->IsJewel(); });
  auto workshop = UI::GetPanel<Workshop>();
  // Init comes before SetVisible here and in the two handlers below, as the workshop expects its
  // list before it is shown.
  workshop->Init(Workshop::OptType::Decompose, cards);
  workshop->SetVisible(true);
}
void Panel_PackageNew::OnCombineClick() {
  auto workshop = UI::GetPanel<Workshop>();
  workshop->Init(Workshop::OptType::Combine, PLAYER::ComposableList(false));
  workshop->SetVisible(true);
}
void Panel_PackageNew::OnSellClick() {
  auto workshop = UI::GetPanel<Workshop>();
  workshop->Init(Workshop::OptType::Sell, PLAYER::SellList());
  workshop->SetVisible(true);
  // Comes last, once the workshop has its list and is in view.
  workshop->OnCheckbox();
}

// --- more room

void Panel_PackageNew::BuyRoom() {
  if (!PLAYER::CanBuyPack()) {
    UI::MessageBox_YesNo("BagBuyLimit", "MESSAGE_PAY", "MESSAGE_NO", UI::PayBoxCallBack);
    return;
  }
  int needed = PLAYER::PackNeedCert(), held = PLAYER::PackCertCnt();
  // Shared by both questions below. It runs when the player has answered, so diamonds held and
  // needed are compared as they stand then.
  auto buy = [this](bool isYes) {
    if (!isYes) return;
    if (PLAYER::HeldCoin(CurrenciesType::Diamond) >= PLAYER::NeedDiamond())
      PLAYER::PackBuy(Bind(this, &Panel_PackageNew::OnPackBuy));
    else UI::MessageBox_YesNo("NOTENOUGH_DIAMOND", "MESSAGE_PAY", "MESSAGE_NO", UI::PayBoxCallBack);
  };
  if (needed < held) UI::MessageBox_YesNo(Format(TEXT::MESSAGE("PackBuy"), needed), Bind(this, buy), "UI_Overstory");
  else
    UI::MessageBoxInfo1(Format(TEXT::MESSAGE("PackCertNotEnough"), held, PLAYER::NeedDiamond()), "MESSAGE_YES",
                        "MESSAGE_NO", false, "UI_Overstory", Bind(this, buy));
}

void Panel_PackageNew::OnPackBuy(const PKS_ZC_ADD_INVENTORY_COUNT& m) {
  // Any other result leaves the numbers as they are and shows no message from here.
  if (m.Result != PKS_ZC_ADD_INVENTORY_COUNT::RESULT::SUCCESS) return;
  // The limit in "Count" has changed, and following the power wouldn't bring that to the label.
  ShowNumbers();
  UI::FloatingMessage("PackBuySuccess");
}

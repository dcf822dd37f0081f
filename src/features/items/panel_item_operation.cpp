/*
 * Runs the workshop, where items are combined, taken apart, sold or forged. Init sets the mode and
 * fills the list, and must come before the screen is shown, because OnOpen turns on the row of the
 * target or the one used last. ChangeCur then fills the page of the chosen card and remembers its
 * row. When the server takes that card away, Refill builds the list again and settles on what has
 * come into its place. The checks at the end look at gold, number and room before a request.
 */
#include "features/items/panel_item_operation.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/taps.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/list_item_item_detail.h"
#include "features/items/panel_item_simple_detail.h"
#include "features/items/panel_package_new.h"
#include "player/card_info.h"
#include "player/coin.h"
#include "player/recipes.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/ui.h"

COMPONENT(Panel_ItemOperation, OnCheckboxValueChanged)

using Share::CardInfo;

void Panel_ItemOperation::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  combineRoot = Child("Combine");
  combineRandomRoot = Child("RandomCombine");
  Item2 = Child("RandomCombine/Item2");
  Item3 = Child("RandomCombine/Item3");
  sellRoot = Child("Sell");
  m_sellView = Child<ScrollView>("Sell/ScrollView");
  sellGrid = Child<Grid>("Sell/ScrollView/Grid");
  checkbox = Child<Toggle>("Sell/CheckBox");
  forgeRoot = Child("Forge");
  m_listView = Child<ScrollView>("ScrollView");
  grid = Child<Grid>("ScrollView/Grid");
  // Both places and the height are taken before anything has scrolled or stretched, so that
  // ResetList has a fixed point to return to.
  originSVPos = m_listView->object->LocalPosition();
  originSellSVPos = m_sellView->object->LocalPosition();
  originSVBgHeight = mSprites["SellBg"]->Height();
  Clicks({{"Close", &Panel_ItemOperation::OnCloseClick},
          {"First", &Panel_ItemOperation::OnFirstClick},
          {"Second", &Panel_ItemOperation::OnSecondClick},
          {"Third", &Panel_ItemOperation::OnThirdClick},
          {"Tips", &Panel_ItemOperation::OnTipsClick},
          {"RandomCombine", &Panel_ItemOperation::OnRandomCombineClick},
          {"RandomCombineAll", &Panel_ItemOperation::OnRandomCombineAllClick},
          {"SellConfirm", &Panel_ItemOperation::OnSellAllClick},
          {"Forge", &Panel_ItemOperation::OnForgeClick},
          {"Info", &Panel_ItemOperation::OnInfoClick}});
  // All six icons share one handler, which tells them apart by the names of their objects.
  for (auto icon : {"Icon1", "Icon2", "RandomIcon1", "RandomIcon2", "LeftIcon2", "RightIcon2"})
    Listen(mSprites[icon]).click = Bind(this, &Panel_ItemOperation::ShowDetailInfo);
  // IsHeld is also false when no card is chosen, so curCard is tested first; otherwise an empty
  // page would pass for a loss.
  Follow(Bind(this, [this] { return curCard && !IsHeld(); }), Bind(this, [this] {
           if (curCard && !IsHeld()) Refill();  // the server has taken it
         }));
}

void Panel_ItemOperation::Init(OptType newType, const CardList& cards, Shared<CardInfo> target,
                               const ForgeGroups& groups) {
  Panel_PackageNew::MakeWayFor(*this);
  type = newType;
  const auto isJewel = [](auto& card) { return card->IsJewel(); };
  // Both flags come from the list as it was given, before recipes thin it out, and Refill uses
  // them later to keep the same sorts. Jewels alone open the random page; two jewels and one other
  // piece set both flags and don't. An empty list sets neither.
  m_withJewels = std::ranges::any_of(cards, isJewel);
  m_withOthers = !std::ranges::all_of(cards, isJewel);
  isRandom = m_withJewels && !m_withOthers;
  ShowPage();

  if (type == OptType::Combine) {
    for (auto title : {"ruleTitle", "ruleRandomTitle"}) mLabels[title]->SetText(TEXT::LABEL("combineRuleText11"));
    mLabels["Rule"]->SetText(TEXT::MESSAGE("combineRule"));
    mSprites["CombineAllText"]->SetSpriteName("allCombine");
    mSprites["CombineText"]->SetSpriteName("combine");
    // Combining and taking apart share these two buttons, so each opening has to bind them to its
    // own mode.
    Clicks(
        {{"CombineAll", &Panel_ItemOperation::OnCombineAllClick}, {"Combine", &Panel_ItemOperation::OnCombineClick}});
  } else if (type == OptType::Decompose) {
    mLabels["ruleTitle"]->SetText(TEXT::LABEL("disposeRuleText11"));
    mLabels["Rule"]->SetText(TEXT::MESSAGE("DecomposeRule"));
    mSprites["CombineAllText"]->SetSpriteName("allDecompose");
    mSprites["CombineText"]->SetSpriteName("decompose");
    Clicks({{"CombineAll", &Panel_ItemOperation::OnDecomposeAllClick},
            {"Combine", &Panel_ItemOperation::OnDecomposeClick}});
  }

  if (type == OptType::Forge) {
    // Must be set before InitItems, whose rows look their group up here.
    forgeDic = groups;
    CardList materials;  // each stands for what is made of it
    // Each group needs at least two cards, and its key must be the ID of the second, because
    // InitItems finds the group again by that card's ID.
    for (auto& [id, group] : forgeDic) materials.push_back(group.at(1));
    InitItems(materials);
  } else {
    InitItems(cards);
  }
  if (type == OptType::Sell) UpdateSellPrice();
  if (!target) return;
  // With uid 7 gone but two others of its kind in rows 2 and 5, the second search stops at row 2.
  int row = RowOf(*target);  // that very piece, else one of its kind
  for (std::size_t i = 0; i < mItemList.size() && row < 0; ++i)
    if (mItemList[i]->Card()->ID() == target->ID()) row = static_cast<int>(i);
  // If nothing matches, OnOpen falls back to the row used last.
  isHavTarget = row >= 0;
  if (isHavTarget) curIdx = row;
}

// --- the list

void Panel_ItemOperation::InitItems(const CardList& cards) {
  // Takes the inventory's present entry for the same uid, or null if it is gone, so the page does
  // not go on with an outdated card. Forging does not set curCard, so it is left alone there.
  if (curCard && type != OptType::Forge) curCard = IsHeld() ? PLAYER::inven[curCard->uid] : nullptr;
  mItemList.clear();
  CardList shown;
  for (auto& card : cards) {
    // Cards without a result for the mode are dropped; selling and forging take every card.
    bool fits = type == OptType::Combine     ? bool(card->recipes().CombineTarget)
                : type == OptType::Decompose ? bool(card->recipes().DecomTarget)
                                             : true;
    if (fits) shown.push_back(card);
  }
  // Rows are added in the order of shown, so an index in mItemList is also the row's place in the
  // grid. RowOf, curIdx and the scrolling rely on this.
  FillList<ListItem_ItemDetail>(grid, static_cast<int>(shown.size()), [&](auto& row, int i) {
    if (type == OptType::Sell) row.InitForSell(shown[i]);
    else if (type == OptType::Forge) row.InitForForge(shown[i], forgeDic[shown[i]->ID()].at(0)->CanForget());
    else row.InitForCombine(shown[i]);
    mItemList.push_back(&row);
  });
  if (curCard && type != OptType::Forge && RowOf(*curCard) < 0) curCard = nullptr;  // no button may act on it
  if (mItemList.empty()) ClearPage(type == OptType::Combine && isRandom ? "Random" : "");
}

void Panel_ItemOperation::ClearGrid() {
  for (auto& row : std::exchange(mItemList, {})) row->ResetHighlight(false);
}

void Panel_ItemOperation::ResetList() { m_listView->PutBack(originSVPos); }

// InitItems forgets the old rows without touching their highlight, so ClearGrid has to run first.
void Panel_ItemOperation::RefillList(const CardList& cards) {
  ClearGrid();
  InitItems(cards);
  ResetList();
}

int Panel_ItemOperation::RowOf(const CardInfo& card) const {
  for (std::size_t i = 0; i < mItemList.size(); ++i)
    if (mItemList[i]->Card()->uid == card.uid) return static_cast<int>(i);
  return -1;
}
Ptr<ListItem_ItemDetail> Panel_ItemOperation::GetDetailItem(std::uint64_t uid) const {
  for (auto& row : mItemList)
    if (row->Card()->uid == uid) return row;
  return nullptr;
}

// The row must exist, as at throws otherwise. curIdx is set before DoSVPos reads it, and Refill
// counts on curCard being set when this returns.
void Panel_ItemOperation::TurnOn(int row) {
  curIdx = row;
  mItemList.at(static_cast<std::size_t>(row))->ResetHighlight(true);
  Start("scrolling", DoSVPos());
}

// The item that was worked on stays chosen, or what has come into its place.
void Panel_ItemOperation::Refill() {
  const bool combines = type == OptType::Combine;
  if (!combines && type != OptType::Decompose) return;
  // The package is brought up to date first, since the lists below are drawn from it.
  PLAYER::InitPackage();
  auto cards = combines ? PLAYER::ComposableList() : PLAYER::DecomposableList();
  // A screen opened with jewels alone stays with jewels, although the new list covers everything
  // the player has.
  std::erase_if(cards, [this](auto& card) { return !(card->IsJewel() ? m_withJewels : m_withOthers); });
  RefillList(cards);
  if (mItemList.empty()) return;
  int& lastSelected = combines ? combineLastSelected : decombineLastSelected;
  // A card that is still held is followed to wherever its row is now.
  int row = IsHeld() ? RowOf(*curCard) : -1;
  const bool isAnother = row < 0;
  // The old row number now belongs to the next item. With 4 rows left, a last row of 2 stays 2,
  // while 4 is past the end and becomes 0.
  if (isAnother) row = lastSelected >= 0 && lastSelected < static_cast<int>(mItemList.size()) ? lastSelected : 0;
  lastSelected = row;
  TurnOn(row);
  // Only plain pieces can be taken apart without a pause.
  if (isAnother && !PLAYER::IsPlainPiece(*curCard)) engine::Taps::AwaitPause(*object);
}

// The chosen row comes to the top.
Routine Panel_ItemOperation::DoSVPos() {
  // The rows may have been filled in this very frame, so the move waits until it ends.
  co_await EndOfFrame();
  ResetList();
  // Row 3 with cells 100 high moves the list by 300. It was put back just before, so the distance
  // counts from the start and not from the last scroll.
  m_listView->MoveBy({0, static_cast<float>(curIdx) * grid->cellHeight});
  m_listView->Scroll(0.01f);
}

// --- opening and closing

void Panel_ItemOperation::OnOpen() {
  // Removing before adding keeps a single subscription even if the screen opens again without a
  // close between.
  PLAYER::RefreshCurrenciesTask -= Bind(this, &Panel_ItemOperation::UpdateCoin);
  PLAYER::RefreshCurrenciesTask += Bind(this, &Panel_ItemOperation::UpdateCoin);
  ResetList();
  for (auto& row : mItemList) row->SetSellMode(type == OptType::Sell);
  Vector3 place = object->LocalPosition();
  object->SetLocalPosition({place.x, place.y, -100});
  // Selling starts with no row turned on, and an empty list has none to turn on.
  if (mItemList.empty() || type == OptType::Sell) return;
  int last = type == OptType::Combine ? combineLastSelected : type == OptType::Decompose ? decombineLastSelected : 0;
  // A target found by Init wins over the remembered row, which is checked because the list may be
  // shorter than last time.
  if (!isHavTarget) curIdx = last >= 0 && last < static_cast<int>(mItemList.size()) ? last : 0;
  TurnOn(curIdx);
}

void Panel_ItemOperation::OnClose() {
  PLAYER::RefreshCurrenciesTask -= Bind(this, &Panel_ItemOperation::UpdateCoin);
  ResetList();
  ClearGrid();
  ClearSellGrid();
  ClearForgeProp();
  forgeDic.Clear();
  checkbox->SetSilently(false);
  // A target counts for one opening only. The two last selected rows are kept on purpose, so the
  // next opening can return to them.
  curIdx = 0;
  isHavTarget = false;
  ClearEffect();
}

// --- the page of the chosen item

void Panel_ItemOperation::ShowPage() {
  const bool combines = type == OptType::Combine;
  // Taking apart uses the same page as plain combining, so exactly one of the four roots is active
  // in each mode.
  combineRoot->SetActive((combines && !isRandom) || type == OptType::Decompose);
  combineRandomRoot->SetActive(combines && isRandom);
  sellRoot->SetActive(type == OptType::Sell);
  forgeRoot->SetActive(type == OptType::Forge);
}

void Panel_ItemOperation::ChangeCur(Shared<CardInfo> card) {
  ClearEffect();
  if (type == OptType::Forge) {
    // curCard stays untouched here, so the watch set up in OnAwake does not act on a forging
    // material.
    FillForge(*card);
  } else {
    curCard = card;
    if (type == OptType::Sell) {
      AddSellItem(card);
    } else if (type == OptType::Decompose) {
      // RowOf gives -1 for a card outside the list, which is why the readers of this number test
      // for it.
      decombineLastSelected = RowOf(*card);
      FillDecompose();
    } else {
      combineLastSelected = RowOf(*card);
      // In a mixed list the page follows the card: a jewel brings up the random one, any other
      // piece the plain one.
      isRandom = card->IsJewel();
      ShowPage();
      if (isRandom) FillRandom();
      else FillCombine();
    }
  }
  UpdateCoin();
}

// The keys are made of page, part and place: "Random" and 2 give "RandomItemName2", "RandomIcon2",
// "RandomIconBg2" and "RandomCount2", while an empty page gives "Icon1". A null card empties the
// place.
void Panel_ItemOperation::ShowItem(const std::string& page, int place, Ptr<const CardInfo> card, int count,
                                   bool jewelColours) {
  std::string number = ToText(place);
  auto& name = mLabels[page + "ItemName" + number];
  auto& icon = mSprites[page + "Icon" + number];
  auto& frame = mSprites[page + "IconBg" + number];
  icon->object->SetActive(bool(card));
  frame->SetEnabled(bool(card));
  mLabels[page + "Count" + number]->SetText(card && count > 0 ? ToText(count) : "");
  if (!card) return name->SetText("");
  // A name of 7 is shown whole; one of 8 is cut to its first 7 and gets two dots.
  constexpr int longest = 7;
  std::string text = card->Name();
  name->SetText(TextLength(text) > longest ? TextPart(text, 0, longest) + ".." : text);
  name->SetColour(COLOR_CARD::GetQualityColor(card->Quality(), jewelColours, true));
  UI::UpdateItemIconSprite(icon, card->AtlasName(), card->IconName());
  PLAYER::UpdateItemEdge(frame, *card);
}

void Panel_ItemOperation::ClearPage(const std::string& page) {
  ShowItem(page, 1, nullptr, 0, false);
  ShowItem(page, 2, nullptr, 0, false);
  mLabels[page + "Content1"]->SetText("");
  mLabels[page + "Cost"]->SetText("");
  // Only the random page has results to the left and right, and those exist for place 2 alone.
  if (page != "Random") return;
  ShowItem("Left", 2, nullptr, 0, false);
  ShowItem("Right", 2, nullptr, 0, false);
  for (auto key : {"RandomContent2", "LeftContent2", "RightContent2"}) mLabels[key]->SetText("");
}

void Panel_ItemOperation::ShowDetailInfo(Ptr<Object> icon) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  if (!curCard) return;
  using Mode = Panel_ItemSimpleDetail::Mode;
  auto& recipes = curCard->recipes();
  // This fits both "Icon1" and "RandomIcon1", the card that is worked on. The other names end in
  // "Icon2" and stand for a result, which may be missing.
  bool isSource = icon->name.ends_with("Icon1");
  auto card = isSource ? curCard : type == OptType::Decompose ? recipes.DecomTarget : ResultAt(icon->name);
  if (!card) return;
  auto detail = UI::GetPanel<Panel_ItemSimpleDetail>();
  detail->Init(card, isSource ? Mode::Up : Mode::Down, false, nullptr);
  detail->SetVisible(true);
}

void Panel_ItemOperation::ClearEffect() {
  // The first child is removed until none is left. This needs Destroy to take it off its parent at
  // once, or the count would not fall and the loop not end.
  for (auto frame : {"RandomIconBg2", "RightIconBg2", "LeftIconBg2"})
    for (auto& object = mSprites[frame]->object; object->ChildCount() > 0;) engine::Destroy(object->Child(0));
}

// --- what all pages check before a request

int Panel_ItemOperation::Gold() const { return PLAYER::HeldCoin(CurrenciesType::GOLD); }
// The price is 64 bits wide so that a large total can be compared: 300000 times 10000 is
// 3000000000, more than an int holds. Having exactly the price is enough.
bool Panel_ItemOperation::CanPay(std::int64_t gold) {
  if (Gold() >= gold) return true;
  UI::OfferGold();
  return false;
}
// A card must be chosen before this is called, as curCard is read without a test.
bool Panel_ItemOperation::HasEnough(int needed) {
  if (curCard->pileNum >= needed) return true;
  UI::FloatingBox(Format(TEXT::MESSAGE("CombineNoCnt"), curCard->Name()));
  return false;
}
// A used-up item frees its place.
bool Panel_ItemOperation::HasRoomFor(const CardInfo& made, int used) const {
  // With 3 in the pile and 3 used, the place comes free and no room is looked for; with 5 and 3,
  // two remain and the result needs its own. Fashion pieces go by the room left in any case.
  return (curCard->Type != Share::Fashion && curCard->pileNum <= used) || PLAYER::IsRestPackageEnough(made);
}
bool Panel_ItemOperation::IsHeld() const { return curCard && PLAYER::inven.Contains(curCard->uid); }

/*
 * Draws the player's monster cards as a row that moves by whole cells, and the slots they are worn
 * in. A tab choice goes through OnClickType to Init, which filters the cards, rebuilds the row and
 * then the slots. Answers to wearing and taking off arrive in static methods, so they work even
 * when this panel does not exist. nowType keeps the chosen quality between redraws, and
 * m_listStart is the zero point from which the row's position is counted.
 */
#include "features/monster_cards/panel_monster_card_main.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/core/spring.h"
#include "engine/widgets/grid.h"
#include "features/monster_cards/list_item_ogre_card.h"
#include "features/monster_cards/monster_card_control.h"
#include "features/monster_cards/panel_agreement.h"
#include "features/monster_cards/panel_hand_book.h"
#include "features/monster_cards/panel_ogre_detail.h"
#include "features/pet_tree/panel_pet_description.h"
#include "net/messages/monster_cards.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_MonsterCardMain)

static constexpr int kCardsInView = 5;

// A negative SlotIndex means that the card is not worn. Final overrides both other modes when
// NeedUpgrade is false, and the detail panel then hides its two buttons.
static void ShowDetailOfCell(Ptr<Object> cell) {
  auto card = cell->Get<ListItem_OgreCard>()->mOgreCard;
  auto mode = card->SlotIndex < 0 ? Panel_OgreDetail::Kept : Panel_OgreDetail::Worn;
  UI::SetVisiblePanel<Panel_OgreDetail>(true)->Init(card, card->NeedUpgrade() ? mode : Panel_OgreDetail::Final);
}
static void RedrawBoard() {
  if (auto board = UI::GetPanelExist<Panel_MonsterCardMain>()) board->Init(board->nowType);
}

void Panel_MonsterCardMain::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mScrollView = Child("Scroll View");
  mScrollGrid = Child("Scroll View/Grid");
  m_dragImage = Child("Panel/Held");
  // Read before the row has moved: FirstInView and Step measure from this x, so taking it later
  // would shift their count of cells.
  m_listStart = mScrollView->LocalPosition().x;
  // A drag may end between two cells; a step of zero pulls the row to the nearest one.
  mScrollView->Get<ScrollView>()->dragFinished += Bind(this, [this] { Step(0); });
  m_tabs = Child<TabBar>("tabs");
  m_tabs->chosen = Bind(this, &Panel_MonsterCardMain::OnClickType);
  Clicks({{"BackBtn", &Panel_MonsterCardMain::OnButtonClose},
          {"LeftBtn", &Panel_MonsterCardMain::OnClickLeft},
          {"RightBtn", &Panel_MonsterCardMain::OnClickRight},
          {"HandBook", &Panel_MonsterCardMain::OnClickHandBook},
          {"CheckAgree", &Panel_MonsterCardMain::OnClickAgree},
          {"OneEquip", &Panel_MonsterCardMain::OnClickAllEquip},
          {"OneReInforce", &Panel_MonsterCardMain::OnClickAllReInforce},
          {"Instruction", &Panel_MonsterCardMain::OnClickInstruction}});
  for (int i = 0; i < MonsterCardControl::kSlots; ++i)
    Listen(Slot(i)).click = Bind(this, [this, i] { OnClickEquip(i); });
  MonsterCardControl::AllReinforceReflush = Bind(this, &Panel_MonsterCardMain::OnReInforce);
}

void Panel_MonsterCardMain::OnOpen() { m_tabs->Choose(0); }

void Panel_MonsterCardMain::OnClose() { EndDrag(); }

void Panel_MonsterCardMain::OnUpdate() {
  HoldCard();
  // With 8 cards the right arrow greys once the first in view is 3, as 3 >= 8 - 5. A row of 5 or
  // fewer, standing at its start, greys both.
  const std::array grey{FirstInView() <= 0, FirstInView() >= mOgreList.Count() - kCardsInView};
  if (std::exchange(m_arrowsGrey, grey) == grey) return;
  UI::SetGrey(Child("Sprite_LeftBtn"), grey[0]);
  UI::SetGrey(Child("Sprite_RightBtn"), grey[1]);
}

// --- the row

void Panel_MonsterCardMain::OnClickType(int tab) {
  // Tab 0 means AllQualities; tab 1 gives 2, which Init matches to cards whose MyQuality() is 1.
  nowType = tab == 0 ? AllQualities : tab + 1;
  Init(nowType);
  mScrollView->Get<ScrollView>()->Reset();
}

void Panel_MonsterCardMain::Init(int quality) {
  // A quality whose tab is not the chosen one is shown by choosing that tab: the nested call,
  // coming through OnClickType, fills the board, so this one returns. nowType goes back to its
  // earlier value, and the next RedrawBoard asks for that quality again.
  if (const int tab = quality == AllQualities ? 0 : quality - 1; tab != m_tabs->Index()) {
    const int before = nowType;
    m_tabs->Choose(tab);  // calls this again
    nowType = before;
    return;
  }
  List<MonsterCard> cards;
  for (auto& [uid, card] : MonsterCardControl::monsterCardDic)
    if (quality == AllQualities || card->MyQuality() + 1 == quality) cards.push_back(card);
  // Emptied first because the cells are appended below; left-over entries would raise Count() and
  // let Step move past the last card.
  mOgreList.clear();
  FillList<ListItem_OgreCard>(mScrollGrid, cards.Count(), [&](auto& cell, int i) {
    mOgreList.push_back(&cell);
    cell.Init(cards[i]);
    Listen(cell.object).click = ShowDetailOfCell;
    Listen(cell.object).press = Bind(this, &Panel_MonsterCardMain::OnPress);
  });
  mScrollView->Get<ScrollView>()->Scroll(0);
  Step(0);  // a card that was dragged away may have taken the row along
  FillSlots();
}

int Panel_MonsterCardMain::FirstInView() const {
  // The row shifts left as it advances, so the start minus the present x is positive. Rounding
  // makes 2.6 cell widths count as 3 cells.
  return static_cast<int>(
      std::lround((m_listStart - mScrollView->LocalPosition().x) / mScrollGrid->Get<Grid>()->cellWidth));
}
void Panel_MonsterCardMain::Step(int cells) {
  // With 8 cards the first in view is at most 3. With 4 the inner max turns -1 into 0, since clamp
  // needs an upper bound that is not below the lower one.
  const int first = std::clamp(FirstInView() + cells, 0, std::max(mOgreList.Count() - kCardsInView, 0));
  Vector3 place = mScrollView->LocalPosition();
  place.x = m_listStart - static_cast<float>(first) * mScrollGrid->Get<Grid>()->cellWidth;
  Spring::Begin(mScrollView, place);
}

// --- the slots

Ptr<Object> Panel_MonsterCardMain::Slot(int index) const { return Child("Sprite_Equip" + ToText(index + 1)); }

void Panel_MonsterCardMain::FillSlots() {
  const int unlocked = MonsterCardControl::EnabledCount();
  for (int i = 0; i < MonsterCardControl::kSlots; ++i) {
    // The slot is tested first, so equipedList is not read for a locked one.
    auto card = i < unlocked ? MonsterCardControl::equipedList[static_cast<std::size_t>(i)] : nullptr;
    Slot(i)->Find("Sprite_can")->SetActive(i < unlocked && !card);
    Slot(i)->Find("Sprite_ban")->SetActive(i >= unlocked);
    auto face = ListItem_OgreCard::ShowOn(Slot(i)->Find("Card"), card);
    face->object->Find("face/lines")->SetActive(false);  // too small to be read
    Listen(face).click = ShowDetailOfCell;
    Listen(face).press = Bind(this, &Panel_MonsterCardMain::OnPress);
    // The exchange clears the mark, so a card just worn plays its effect once and not again at the
    // next redraw.
    if (card && std::exchange(card->JustEquip, false)) face->playEffAnim();
  }
}

void Panel_MonsterCardMain::OnClickEquip(int slot) {
  if (slot < MonsterCardControl::EnabledCount()) UI::FloatingMessage("CanEquip");
  else ShowSlotLimitInfo(slot + 1);
}

// Tells one unmet limit, the job level before the level; when both are met nothing is shown. The
// job level is given less 3, so a limit of 5 reads as 2.
void Panel_MonsterCardMain::ShowSlotLimitInfo(int number) {
  constexpr int kBeginnersRank = 3;
  Row limit = DataListManager::inst.GetData("Limit", "怪物卡" + ToText(number));
  auto me = PLAYER::CurrentActor();
  if (me->JobLevel() < limit.GetInt("joblevel"))
    UI::FloatingBox(Format(TEXT::MESSAGE("MonsterCardSlotJobLevelLimit"), limit.GetInt("joblevel") - kBeginnersRank));
  else if (me->Level() < limit.GetInt("level"))
    UI::FloatingBox(Format(TEXT::MESSAGE("MonsterCardSlotLevelLimit"), limit.GetInt("level")));
}

void Panel_MonsterCardMain::OnEquip(const PKS_ZC_MONSTERCARD_EQUIP& m) {
  if (m.Result == PKS_ZC_MONSTERCARD_EQUIP::RESULT::SameOne) UI::FloatingMessage("EquipFail");
  if (m.Result != PKS_ZC_MONSTERCARD_EQUIP::RESULT::Success) return;
  RedrawBoard();
  SOUND::PlaySound(SOUND_PATH::Card_Equip);
}
void Panel_MonsterCardMain::OnUnequip(const PKS_ZC_MONSTERCARD_UNEQUIP&) {
  RedrawBoard();
  SOUND::PlaySound("Sound/system/pickup");
}

void Panel_MonsterCardMain::OnEquipAll(const PKS_ZC_MONSTERCARD_EQUIP& m) {
  if (m.Result == PKS_ZC_MONSTERCARD_EQUIP::RESULT::Success) return OnEquip(m);
  UI::FloatingMessage("AllEquip");
  RedrawBoard();  // all were taken off before
}

// --- the buttons

void Panel_MonsterCardMain::OnClickAllEquip() {
  if (MonsterCardControl::AllCards().empty()) return UI::FloatingMessage("AllEquip");
  MonsterCardControl::EquipAll(OnEquipAll);
}
void Panel_MonsterCardMain::OnClickAllReInforce() {
  // none_of is also true for an empty list, so a player without cards gets the same message and no
  // request is made.
  if (std::ranges::none_of(MonsterCardControl::AllCards(), [](auto& card) { return card->CanUpgrade(); }))
    return UI::FloatingMessage("NoCardIsReady");
  MonsterCardControl::CurMonsterCard = nullptr;
  MonsterCardControl::ReInforceAll();
}
void Panel_MonsterCardMain::OnClickHandBook() { UI::SetVisiblePanel<Panel_HandBook>(true); }
void Panel_MonsterCardMain::OnClickAgree() { UI::SetVisiblePanel<Panel_Agreement>(true); }
void Panel_MonsterCardMain::OnClickInstruction() {
  Child<Panel_PetDescription>("Panel_MonsterDescription")
      ->Open(TEXT::LABEL("MonsterDetailTitle"), TEXT::LABEL("MonsterDetailText"));
}

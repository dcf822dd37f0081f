/*
 * Runs the pet hub: it settles which tab opens, draws the page in view and fills the column of
 * fight and assist places. Init only stores a tab; OnOpen replaces it if it is locked and then
 * chooses it on the tab bar. OnTab records a choice and calls OnInvalidate, which redraws the
 * current page from the PLAYER lists. FirstUnlock runs over several seconds and flies pets from
 * roster cells to assist cells, so it needs both grids filled.
 */
#include "features/pets/panel_pet.h"

#include "base/format.h"
#include "config/game_constants.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "features/pets/list_item_pet.h"
#include "features/pets/list_item_pet_item.h"
#include "features/pets/list_item_pet_piece.h"
#include "features/pets/panel_pet_select.h"
#include "features/pets/pet_chest.h"
#include "features/pets/pet_chest_card.h"
#include "features/pets/pet_help.h"
#include "features/pets/pet_screens.h"
#include "features/pets/pet_widgets.h"
#include "features/quests/guide_manager.h"
#include "player/actor_info.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"

COMPONENT(Panel_Pet)

static bool IsHubTabOpen(int tab) {
  constexpr int limits[] = {LIMIT::PetChests, LIMIT::PetList, LIMIT::PetPieces};
  // PieceTab passes before the table is consulted, so it is open at all times. Other indices
  // outside the table count as closed.
  return tab == Panel_Pet::PieceTab || (tab >= 0 && tab < std::ssize(limits) && Verification::Verify(limits[tab]));
}

void Panel_Pet::Init(int tab) {
  constexpr int guidesToTheList[] = {109, 110, 115};
  auto guide = GuideManager::CurGuideInfo;
  // While the current guide is 109, 110 or 115 the request is overruled: Init(PieceTab) then
  // stores ListTab.
  tabIndex = guide && std::ranges::count(guidesToTheList, guide->ID) > 0 ? ListTab : tab;
}

void Panel_Pet::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  m_tabs = Child<TabBar>("TabGroup");
  m_tabs->chosen = Bind(this, &Panel_Pet::OnTab);
  m_leftTabs = Child<TabBar>("Left/HelpGroup");
  m_leftTabs->chosen = Bind(this, &Panel_Pet::OnHelpToggleValueChange);
  m_petGrid = Child("PageGroup/Page2/Scroll View/Table");
  m_helpGrid = Child("Left/HelpScrollView/Grid");
  previewGrid = Child("PageGroup/Page1/Best/Grid");
  m_chests[0] = Child<PetChest>("PageGroup/Page1/item1");
  m_chests[1] = Child<PetChest>("PageGroup/Page1/item2");
  Clicks({{"Close", &Panel_Pet::OnButtonClose},
          {"Select", &Panel_Pet::OnClickSelect},
          {"PetPreview", &Panel_Pet::OnClickPetPreview},
          {"Close1", &Panel_Pet::OnClickClose1}});
}

void Panel_Pet::OnOpen() {
  PLAYER::CheckPetHelpOpen();
  for (int tab = PieceTab; tab >= ChestTab; --tab) m_tabs->ShowTab(tab, IsHubTabOpen(tab));
  if (!IsHubTabOpen(tabIndex)) {
    // The search needs no upper bound, because PieceTab passes unconditionally.
    tabIndex = ChestTab;
    while (!IsHubTabOpen(tabIndex)) ++tabIndex;
  }
  m_leftTabs->Choose(curLeftTogIdx);
  m_tabs->Choose(tabIndex);
  m_petGrid->GetAbove<ScrollView>()->Reset();
}

void Panel_Pet::OnClose() {
  ShowPreviewList(false);
  // Closing in the middle of FirstUnlock would otherwise leave the mask and the flyer switched on
  // for the next opening.
  for (auto part : {"Show/Mask", "Show/Flyer"}) Child(part)->SetActive(false);
  PLAYER::EndFirstPetHelp(false);
}

void Panel_Pet::OnButtonClose() {
  SetVisible(false);
  CloseEvent();
}

void Panel_Pet::UpdateRedDot(std::string_view str, bool enable) {
  // The objects are numbered from 1, so "OP" with ListTab, which is 1, switches
  // TabGroup/Tab2/Sprite_TabRedDot2. An unknown name changes nothing.
  constexpr std::pair<std::string_view, int> dots[] = {{"FreePet", ChestTab}, {"OP", ListTab}, {"PetPiece", PieceTab}};
  for (auto [name, tab] : dots)
    if (name == str) Child(Format("TabGroup/Tab{0}/Sprite_TabRedDot{0}", tab + 1))->SetActive(enable);
}

// --- pages

void Panel_Pet::OnTab(int index) {
  // Choosing the current tab again still redraws it but reports no guide step. OnOpen chooses the
  // stored tabIndex, so opening straight on the roster does not report one either.
  const bool changed = std::exchange(tabIndex, index) != index;
  ShowPreviewList(false);
  Child("Left")->SetActive(index == ListTab || index == PieceTab);
  OnInvalidate();
  if (changed && index == ListTab) GuideDoneList.Done();
}

void Panel_Pet::OnInvalidate() {
  if (tabIndex == ChestTab) UpdatePage1();
  if (tabIndex == ListTab) UpdatePage2();
  if (tabIndex == PieceTab) UpdatePage4();
}

void Panel_Pet::UpdatePage1() {
  for (auto& chest : m_chests) chest->Draw();
  UpdateRedDot("FreePet", PLAYER::FruitRedDot() || PLAYER::CrystalRedDot());
}

void Panel_Pet::UpdatePage2() {
  auto& pets = PLAYER::m_pet_list;
  FillList<ListItem_Pet>(m_petGrid, pets.Count(), [&](auto& cell, int i) { cell.Init(pets[i]); });
  // Free places show shadows, but not in an empty roster, which has a note of its own.
  for (Object* place : Child("PageGroup/Page2/Unmet")->Children())
    place->SetActive(pets.Count() > 0 && place->Index() >= pets.Count());
  UpdateSelPet();
}

void Panel_Pet::UpdatePage4() {
  auto& pieces = PLAYER::pet_piece_list;
  FillList<ListItem_PetPiece>(Child("PageGroup/Page4/Scroll View/Table"), pieces.Count(),
                              [&](auto& cell, int i) { cell.Init(pieces[i]); });
  UpdateSelPet();
}

// --- the column of places

void Panel_Pet::OnHelpToggleValueChange(int index) {
  curLeftTogIdx = index;
  Child("Left/Selected")->SetActive(index == FightSlots);
  Child("Left/HelpScrollView")->SetActive(index == HelpSlots);
}

void Panel_Pet::UpdateSelPet() {
  for (int slot = 0; slot < PLAYER::kPetFightSlots; ++slot)
    Child<PetFightSlot>(Format("Left/Selected/Slot{0}", slot + 1))->Show(slot);
  RefreshHelpGrid();
}

void Panel_Pet::RefreshHelpGrid() {
  auto& helpers = PLAYER::curHelpPetList;
  FillList<ListItem_PetHelp>(m_helpGrid, PLAYER::petHelpLevelConditions.Count(), [&](auto& cell, int i) {
    if (PLAYER::AreHelpPetsShown() && i < helpers.Count()) return cell.Init(helpers[i], 0);
    // The conditions are keyed from 1, the cells from 0. For a player of level 20, a condition of
    // 25 passes 25 on and locks the cell, while one of 15 passes 0 and leaves it vacant.
    const int level = PLAYER::petHelpLevelConditions.At(i + 1);
    cell.Init(nullptr, PLAYER::CurrentActorInfo()->level < level ? level : 0);
  });
}

void Panel_Pet::OnClickSelect() { UI::SetVisiblePanel<Panel_PetSelect>(true); }

void Panel_Pet::PetHelpFirstUnlock() {
  // Stopping the routine of the same name first lets a second call start over, where two runs
  // would fight over the one flyer.
  Stop("first unlock");
  Start("first unlock", FirstUnlock());
}

Routine Panel_Pet::FirstUnlock() {
  Child("Show/Mask")->SetActive(true);
  m_tabs->Choose(ListTab);
  m_petGrid->GetAbove<ScrollView>()->Reset();
  co_await Seconds(1);
  m_leftTabs->Choose(HelpSlots);
  co_await Seconds(2);
  PLAYER::SavePetHelpUnlock();

  // A copy, because the list could change during the waits in the loop.
  const Pets helpers = PLAYER::curHelpPetList;
  Ref<PetPortrait> flyer = Child<PetPortrait>("Show/Flyer");
  for (int i = 0; i < std::min(helpers.Count(), m_helpGrid->ChildCount()); ++i) {
    // UpdatePage2 draws pet i in cell i, so the index in the roster is also the index of the cell
    // to start from.
    const int place = PLAYER::m_pet_list.IndexOf(helpers[i]);
    if (place < 0 || place >= m_petGrid->ChildCount()) continue;  // it has gone meanwhile
    Ref<ListItem_Pet> from = m_petGrid->Child(place)->Get<ListItem_Pet>();
    Ref<ListItem_PetHelp> to = m_helpGrid->Child(i)->Get<ListItem_PetHelp>();
    flyer->Show(*helpers[i]);
    flyer->object->SetActive(true);
    flyer->object->SetPosition(from->Icon()->Position());
    // The tween works in the space of the flyer's parent, so the target's position is converted
    // first.
    Tween::Position(flyer->object, 1, flyer->object->Parent()->ToLocal(to->Icon()->Position()))->ease = Ease::InOut;
    co_await Seconds(1);
    from->ShowHelpTag(true);
    to->Init(helpers[i], 0);
  }
  for (auto part : {"Show/Mask", "Show/Flyer"}) Child(part)->SetActive(false);
  PLAYER::EndFirstPetHelp(true);
  Invalidate();
}

// --- the best that the chests hold

void Panel_Pet::OnClickPetPreview() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  List<int> types = PLAYER::OrangeList();
  std::erase_if(types, [](int type) { return !PetInfoNew::RowOf(type); });
  FillList<ListItem_PetItem>(previewGrid, types.Count(),
                             [&](auto& cell, int i) { cell.Init(Make<PetInfoNew>(types[i]), ListItem_PetItem::Look); });
  ShowPreviewList(true);
  // x is fixed at 0 and not read from the grid, so a tap while the last slide still runs cannot
  // shift the resting place. The grid starts at -200 and slides to 0.
  const Vector3 place{0, previewGrid->LocalPosition().y, 0};
  previewGrid->SetLocalPosition(place - Vector3(200, 0, 0));
  Tween::Position(previewGrid, 0.3f, place);
}

void Panel_Pet::OnClickClose1() {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  ShowPreviewList(false);
}

void Panel_Pet::ShowPreviewList(bool shown) {
  previewGrid->Parent()->SetActive(shown);
  Child("PageGroup/Page1/Sprite_PetPreview")->SetActive(!shown);
  Child("PageGroup/Page1/Sprite_Close1")->SetActive(shown);
}

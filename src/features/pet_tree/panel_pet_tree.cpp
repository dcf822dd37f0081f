/*
 * Draws the row of nests inside the mount window and keeps it in step with the player's pets,
 * coins and daily harvest. Init wires the buttons and signals, Open and Close bracket a showing,
 * and the signals end in Refresh, which rebuilds the cells from PetTree::AllNodes and then updates
 * the counters and the harvest button. Frame tells the parent window about dragging and turns the
 * highlights off while a drag or a pop-up is in the way.
 */
#include "features/pet_tree/panel_pet_tree.h"

#include "base/number.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "features/mounts/panel_mount.h"
#include "features/pet_tree/list_item_pet_tree_node.h"
#include "features/pet_tree/panel_pet_ability_book.h"
#include "features/pet_tree/panel_pet_rewards.h"
#include "features/pet_tree/panel_pet_tree_children.h"
#include "features/pet_tree/pet_tree.h"
#include "player/coin.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_PetTree)

Ptr<Panel_PetTree> Panel_PetTree::Find() {
  auto stable = UI::GetPanelExist<Panel_Mount>();
  auto tree = stable ? stable->object->GetBelow<Panel_PetTree>() : nullptr;
  return tree && tree->IsActive() ? tree : nullptr;
}

void Panel_PetTree::Init(Ptr<Panel_Mount> stable) {
  parentPanel = stable;
  petNodeGrid = Child("Scroll View/Grid");
  Clicks({{"Bookshelf", &Panel_PetTree::OnBookshelfBtnClick},
          {"GetAssets", &Panel_PetTree::OnGetAssetsBtnClick},
          {"Help", &Panel_PetTree::OnHelpBtnClick},
          {"ClosePetTree", &Panel_PetTree::OnCloseBtnClick}});
  Child<Label>("Sprite_Bookshelf/Label")->SetText(TEXT::LABEL("PetBookShelf"));
  Child<Label>("Sprite_GetAssets/Label")->SetText(TEXT::LABEL("PetRewardPerDay"));
  // CanHarvest depends on the clock as well as on the pets, and no signal of the tree tells of a
  // new day, so the button follows the condition itself.
  stable->Follow([] { return PetTree::CanHarvest(); }, Bind(this, &Panel_PetTree::UpdateReward));
  // These two stay connected while the tree is hidden; the IsActive test in Refresh drops such
  // calls.
  PetTree::refresh += Bind(this, &Panel_PetTree::Refresh);
  PetTree::RefershCoin += Bind(this, &Panel_PetTree::Refresh);
}

void Panel_PetTree::Open() {
  object->SetActive(true);
  // Refresh returns at once while this is set, so an effect cut short by closing would leave the
  // nests frozen at the next opening.
  isPlayEff = false;
  PLAYER::RefreshCurrenciesTask += Bind(this, &Panel_PetTree::Refresh);
  Refresh();
  // With 6 cells this passes 4, the last but one, and CentreOn leaves two cells before it: the
  // view moves by 2 cell widths. Up to 4 cells it stays at the start. The cast comes before the
  // subtraction so that an empty grid gives -2 and not a huge unsigned number.
  CentreOn(static_cast<int>(petNodeGrid->AllBelow<ListItem_PetTreeNode>().size()) - 2);
}

void Panel_PetTree::Close() {
  PLAYER::RefreshCurrenciesTask -= Bind(this, &Panel_PetTree::Refresh);
  object->SetActive(false);
  UI::HidePanel<Panel_PetTreeChildren>();
  UI::HidePanel<Panel_PetBookChildren>();
}

void Panel_PetTree::OnCloseBtnClick() {
  Close();
  parentPanel->WakemainPanel();
}

// The view stays where the player has it.
void Panel_PetTree::Refresh() {
  constexpr int kFewest = 3;
  if (!IsActive() || isPlayEff) return;
  List<Shared<PetNode>> nodes;
  // Stops at the first shadow once three nests are listed. With pets in nodes 1 and 2, node 3 is
  // the next and node 4 the shadow, so four are shown. Without pets node 2 is already a shadow,
  // but only the second nest, so node 3 still joins. Nodes without a pet in the tables are left
  // out.
  for (auto& [number, node] : PetTree::AllNodes) {
    if (node->CurrentPet()) nodes.push_back(node);
    if (node->IsShadow() && nodes.Count() >= kFewest) break;
  }
  FillList<ListItem_PetTreeNode>(petNodeGrid, nodes.Count(), [&](auto& cell, int i) { cell.Init(nodes[i]); });
  ShowHighlights();

  Child("Sprite_Bookshelf")->SetActive(PetTree::IsCanUseBookshelf());
  Child<Label>("Label_Virtue")->SetText(ToText(PLAYER::HeldCoin(CurrenciesType::VirtueValue)));
  Child<Label>("Label_IQ")->SetText(ToText(PetTree::CoinCount()));
  UpdateReward();
}

void Panel_PetTree::CentreOn(int cell) {
  constexpr int kCellsBefore = 2;
  auto view = petNodeGrid->GetAbove<ScrollView>();
  view->Reset();
  view->MoveBy({-static_cast<float>(std::max(cell - kCellsBefore, 0)) * petNodeGrid->Get<Grid>()->cellWidth, 0});
  view->Scroll(0);
}

void Panel_PetTree::ShowEffect(std::string_view path, const Vector3& where) {
  // The effect hangs beside the grid and not in it, so it doesn't become one of the cells.
  if (auto effect = OBJ::CreateObject(path, petNodeGrid->Parent(), true)) {
    effect->SetPosition(where);
    engine::Destroy(effect, 1.5);
  }
}

void Panel_PetTree::Frame() {
  // Hand over this frame's drag state before checkNodeDrag is asked below.
  parentPanel->setNodeDrag(petNodeGrid->GetAbove<ScrollView>()->Dragging());
  auto popups = UI::GetPanelExist<Panel_PetTreeChildren>();
  const bool busy =
      parentPanel->checkNodeDrag() || (popups && popups->CheckPetPanel()) || UI::IsPanelVisible<Panel_PetRewards>();
  // The exchange stores the new state first, as ShowHighlights reads m_busy. The cells are walked
  // only when the state changes, not in every frame.
  if (std::exchange(m_busy, busy) != busy) ShowHighlights();
}
void Panel_PetTree::ShowHighlights() {
  for (auto& cell : petNodeGrid->AllBelow<ListItem_PetTreeNode>()) cell->SetEff_Highlight(cell->CanGet() && !m_busy);
}

// --- the buttons

void Panel_PetTree::UpdateReward() {
  auto button = Child("Sprite_GetAssets");
  // The limit decides whether the button is there at all, the harvest only whether it can be used.
  button->SetActive(Verification::Verify(LIMIT::PetResources));
  UI::SetUsable(button, PetTree::CanHarvest());
}

void Panel_PetTree::OnGetAssetsBtnClick() { PetTree::GetSomethingEveryDay(Bind(this, &Panel_PetTree::OnGetAssets)); }
void Panel_PetTree::OnGetAssets(const PKS_ZC_PetResourcesList& m) {
  SOUND::PlaySound("Sound/system/button_click_skill_up_ok");
  UI::SetVisiblePanel<Panel_PetRewards>(true)->Init(m.ResourcesList);
  UpdateReward();
}

void Panel_PetTree::OnBookshelfBtnClick() { UI::GetPanel<Panel_PetTreeChildren>()->OpenBookshelf(PetTree::BookDic()); }
void Panel_PetTree::OnHelpBtnClick() {
  UI::GetPanel<Panel_PetTreeChildren>()->OpenDescription(TEXT::LABEL(PetTree::HelpTitle), TEXT::MESSAGE(PetTree::Help));
}

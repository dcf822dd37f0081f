/*
 * Presents a harvest of the pets, a row for each entry, together with the totals. Init fills the
 * rows, adds up the counts that each row returns, and starts DoItemMove, which brings the rows in
 * one after another. Closing refreshes the panel for the next pet, if its host exists.
 */
#include "features/pet_tree/panel_pet_rewards.h"

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "features/pet_tree/panel_pet_tree_children.h"
#include "net/messages/pet_tree.h"
#include "scene/sound.h"
#include "ui/item_cell.h"
#include "ui/list.h"
#include "ui/presentation.h"
#include "ui/ui.h"

COMPONENT(Panel_PetRewards)
COMPONENT(ListItem_PetResource)

static constexpr const char* kHarvestLabels[] = {"Label_Diamond", "Label_IQ", "Label_VirtueValue"};

void Panel_PetRewards::OnAwake() {
  UI::AddPanel(this);
  grid = Child("Scroll View/Grid");
  Clicks({{"OK", &Panel_PetRewards::OnOKBtnClick}});
}

void Panel_PetRewards::AfterClose() {
  if (auto host = UI::GetPanelExist<Panel_PetTreeChildren>()) host->RefreshGetPetPanel();
}

void Panel_PetRewards::Init(const List<PKS_ZC_PetResource>& resources) {
  // A former DoItemMove would otherwise go on moving rows that are being filled anew.
  StopAll();
  // Wider than the counts of a row: two rows of 2,000,000,000 already exceed an int.
  std::array<std::int64_t, 3> totals{};
  FillList<ListItem_PetResource>(grid, resources.Count(), [&](auto& row, int i) {
    const auto counts = row.Init(resources[i]);
    for (std::size_t k = 0; k < totals.size(); ++k) totals[k] += counts[k];
  });
  for (std::size_t k = 0; k < totals.size(); ++k) Child<Label>(kHarvestLabels[k])->SetText(ToText(totals[k]));
  Child<Label>("Sprite_OK/Label_OK")->SetText(TEXT::LABEL("OK"));
  // Back to the start before the rows come in, because DoItemMove scrolls by steps from where the
  // view stands.
  grid->GetAbove<ScrollView>()->Reset();
  Start(DoItemMove(resources.Count()));
}

Routine Panel_PetRewards::DoItemMove(int rows) {
  constexpr int kRowsInView = 4;
  const Presentation show(*this);
  const float height = grid->Get<Grid>()->cellHeight;
  // All rows are hidden first, so that none is seen before its turn.
  for (int i = 0; i < rows; ++i) grid->Child(i)->SetActive(false);
  for (int i = 0; i < rows; ++i) {
    Ref<Object> row = grid->Child(i);
    const Vector3 place{0, -height * static_cast<float>(i), 0};
    row->SetActive(true);
    // Each row starts four rows below its place. With a height of 100, row 5 rises from -900 to
    // -500, and the view moves on by 100, as it does for each row from index 4.
    row->SetLocalPosition(place - Vector3{0, kRowsInView * height, 0});
    Tween::Position(row, 0.3f, place);
    if (i >= kRowsInView) grid->GetAbove<ScrollView>()->MoveBy({0, height});
    // Hurrying drops the sounds; the rows still move and the view still scrolls.
    if (!show.IsHurried()) Start(SOUND::PlaySoundDelay("Sound/system/pet_reward", 0.15f, false, nullptr, 0.8f));
    co_await show.Pause(0.5f);
  }
}

ListItem_PetResource::Counts ListItem_PetResource::Init(const PKS_ZC_PetResource& petResInfo) {
  Row pet = DataListManager::inst.GetData("Pet", petResInfo.petTypeId);
  ItemLook look;
  std::string name;
  // A pet missing from the table leaves the cell and name blank, but its harvest is still shown
  // and counted.
  if (pet) {
    // The cell takes the quality one higher than the table has it, while the name shows it
    // unchanged: 2 gives 3 and 2.
    look = {pet.GetString("AtlasName"), pet.GetString("IconName"), pet.GetInt("Quality") + 1};
    name = Format("{0} -{1}{2}-", pet.Get("PetName"), pet.GetInt("Quality"), TEXT::LABEL("Stage"));
  }
  Child<ItemCell>("Slot")->Show(look);
  Child<Label>("Label_PetName")->SetText(name);
  Child("Sprite_Reward")->SetActive(petResInfo.Multiples > 1);
  Child<Label>("Sprite_Reward/times")->SetText(Format(TEXT::LABEL("PetRewardTimes"), petResInfo.Multiples));

  Counts counts{};
  for (int k = 0; k < 3; ++k) {
    int& count = counts[static_cast<std::size_t>(k)];
    // A short list leaves the remaining counts at 0, and entries past the third are ignored.
    if (k < petResInfo.Resources.Count()) count = petResInfo.Resources[k].Count;
    Child<Label>(kHarvestLabels[k])->SetText(ToText(count));
  }
  return counts;
}

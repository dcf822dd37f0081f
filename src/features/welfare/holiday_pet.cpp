// The holiday's page of its pet, which is called from pieces.
#include "base/format.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/slider.h"
#include "engine/widgets/label.h"
#include "features/items/drop_info_new.h"
#include "features/pets/panel_pet.h"
#include "features/pets/panel_pet_detail.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_widgets.h"
#include "features/welfare/holiday_exchange.h"
#include "features/welfare/panel_christmas_activity.h"
#include "scene/sound.h"
#include "ui/rewards.h"
#include "ui/ui.h"
#include "ui/usable.h"

namespace {

Row HolidayConfig() { return DataListManager::inst.GetData("WelfareConfig", 1); }

// Looks up the pet whose ID stands in the given column of the holiday's row. Null if the pet table
// has no such row.
Shared<PetInfoNew> HolidayPetOf(std::string_view column) {
  const Row row = DataListManager::inst.GetData("Pet", HolidayConfig().GetInt(column));
  return row ? Make<PetInfoNew>(row) : nullptr;
}

}  // namespace

void Panel_ChristmasActivity::ShowPage6() {
  const auto petPieceInfoNew = HolidayPetOf("HolidayPetPiece");
  // The pet is looked up only if its piece exists, so past the check of petInfoNew below the piece
  // can be used without a check of its own.
  petInfoNew = petPieceInfoNew ? HolidayPetOf("HolidayPet") : nullptr;
  Child("Pages/Page6/Info")->SetActive(bool(petInfoNew));
  Child("Pages/Page6/empty")->SetActive(!petInfoNew);
  auto figure = Child<PetFigure>("Pages/Page6/PetModel");
  if (!petInfoNew) return figure->Clear();

  const auto owned = PLAYER::GetPetCntById(petInfoNew->Id(), true);
  // From here on petInfoNew is one of the player's own pets instead of the bare table entry, and
  // OnPetDetail opens that one. The entry minScore stands for if several are owned.
  if (owned.count > 0) petInfoNew = owned.minScore;
  figure->Show(petInfoNew->Id());
  Child<Label>("Pages/Page6/Info/Label_PetName")->SetText(petInfoNew->Name_CN());
  Child<Label>("Pages/Page6/Info/Label_PetIntro")->SetText(petInfoNew->Describe());
  Child("Pages/Page6/Info/Sprite_PetDetail")->SetActive(owned.count > 0);
  // Pieces and the call button matter only until the pet is owned; after that the detail button
  // takes over.
  Child("Pages/Page6/Info/Pieces")->SetActive(owned.count == 0);
  Child("Pages/Page6/Info/Sprite_Call")->SetActive(owned.count == 0);

  const int needed = petPieceInfoNew->PieceCntMax(), held = PLAYER::GetHavePetNum(*petPieceInfoNew, true);
  FillRewards(Child("Pages/Page6/Info/Pieces/Rewards"), {{petPieceInfoNew->Id(), 0}});
  Child<Label>("Pages/Page6/Info/Pieces/Label_PieceText")
      ->SetText(Format(TEXT::MESSAGE("LimitTimePet"), needed, petPieceInfoNew->Name_CN(), held));
  // The cast keeps the fraction: 30 of 80 pieces give 0.375. A need of 0 is raised to 1 against a
  // division by zero.
  Child<Slider>("Pages/Page6/Info/Pieces/Progress")
      ->SetValue(static_cast<float>(held) / static_cast<float>(std::max(needed, 1)));
  UI::SetGold(Child("Pages/Page6/Info/Sprite_Call"), held >= needed);
  Child("Pages/Page6/Info/Sprite_Call/red")->SetActive(held >= needed);
}

// Counts the pieces again at the tap, by the same rule that made the button gold. Enough of them
// lead to the piece tab of the pet screen, where the pet can be called; too few lead to the ways
// to get more.
void Panel_ChristmasActivity::OnGetPet() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  const auto petPieceInfoNew = HolidayPetOf("HolidayPetPiece");
  if (PLAYER::GetHavePetNum(*petPieceInfoNew, true) >= petPieceInfoNew->PieceCntMax()) {
    UI::GetPanel<Panel_Pet>()->Init(Panel_Pet::PieceTab);
    return LeaveFor(UI::GetPanel<Panel_Pet>());
  }
  const auto ways = Split(HolidayConfig().Get("HolidayPetPieceDrop"), "_");  // routes, buttons, texts
  // The text must split into exactly three parts; with any other number the tap shows nothing.
  if (ways.size() == 3) ShowHolidayWays(Make<DropInfoNew>(petPieceInfoNew->Id(), ways[0], ways[1], ways[2]));
}

void Panel_ChristmasActivity::OnPetDetail() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::GetPanel<Panel_PetDetail>()->Init(petInfoNew, Panel_PetDetail::InfoPage);
  LeaveFor(UI::GetPanel<Panel_PetDetail>());
}

// Leaves for another screen with a way back. What StepAside returns is set as the close event
// before the screen is shown, so closing it can bring this one back.
void Panel_ChristmasActivity::LeaveFor(Ptr<IPanel> screen) {
  screen->OnCloseEvent = StepAside();
  screen->SetVisible(true);
}

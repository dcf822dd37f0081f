/*
 * Ties the pet screens to the rest of the game and holds what they share. Two static tables link
 * the hub and the guide keys to the classes behind them. The functions check whether a draw can be
 * paid for, redraw a screen by name, and open the screen on which a fighting pet is improved.
 */
#include "features/pets/pet_screens.h"

#include "features/pets/list_item_pet.h"
#include "features/pets/list_item_pet_item.h"
#include "features/pets/panel_pet.h"
#include "features/pets/panel_pet_box_res.h"
#include "features/pets/panel_pet_detail.h"
#include "features/pets/panel_pet_level.h"
#include "features/pets/panel_pet_preview_new.h"
#include "features/pets/panel_pet_quality.h"
#include "features/pets/pet_chest.h"
#include "features/pets/pet_list.h"
#include "features/quests/fighting_pets.h"
#include "player/currencies.h"
#include "player/function_router.h"
#include "ui/purchase.h"
#include "ui/ui.h"

static const PLAYER::FunctionScreen kPetHub("Panel_Pet", &Panel_Pet::Init);

static const GuideKeys kPetGuideKeys[] = {
    {Panel_Pet::GuideDoneList, "pettreasure_click|pettab_click"},
    {ListItem_Pet::GuideDoneList, "petinfo_click"},
    {Panel_PetDetail::GuideDoneList, "gobattle_click|petadv_click|petlevel_click|petstar_click"},
    {Panel_PetPreviewNew::GuideDoneList, "petpreview_click"},
    {Panel_PetBoxRes::GuideDoneList, "petretrun_click"},
    {ListItem_PetItem::GuideDoneList, "petdevour_click"},
    {Panel_PetQuality::GuideDoneList, "petdevourall_click|petquality_click"},
    {ListItem_PetLevelMaterial::GuideDoneList, "peteat_click"},
};

namespace PetScreens {

bool CanPayDraw(int count, bool isDiamond, bool mustExceed) {
  const std::int64_t price = PLAYER::PetDrawPrice(count, isDiamond);
  // A true answer from CheckMoneyEnough means that the draw must stop, hence the negation. Asking
  // for price + 1 makes the limit strict: at a price of 500, holding 500 gold fails and 501
  // passes.
  if (!isDiamond) return !UI::CheckMoneyEnough(price + 1);
  // At a price of 500, 500 diamonds pass, but with mustExceed it takes 501.
  if (PLAYER::HeldCoin(CurrenciesType::Diamond) >= price + (mustExceed ? 1 : 0)) return true;
  UI::MessageBox_YesNo("NOTENOUGH_DIAMOND", "MESSAGE_YES", "MESSAGE_NO", UI::PayBoxCallBack, SOUND_PATH::BuyFaild);
  return false;
}

void Refresh(std::string_view screen) {
  if (UI::IsPanelVisible(screen)) UI::FindPanel(screen)->Invalidate();
}

}  // namespace PetScreens

Ptr<IPanel> ImprovePet(int index, PetWork work) {
  // The index counts within EquipPetList and is not tested here, so it must be below that list's
  // Count().
  auto pet = PLAYER::EquipPetList[index];
  switch (work) {
    case PetWork::Level:
      // Init comes before the panel is made visible, so it has its pet when it appears.
      UI::GetPanel<Panel_PetLevel>()->Init(pet, false);
      return UI::SetVisiblePanel<Panel_PetLevel>(true);
    case PetWork::Quality:
      UI::GetPanel<Panel_PetQuality>()->Init(pet, false);
      return UI::SetVisiblePanel<Panel_PetQuality>(true);
    // Leaves the switch for the star page below, where a value without a case would also end up.
    case PetWork::Stars: break;
  }
  UI::GetPanel<Panel_PetDetail>()->Init(pet, Panel_PetDetail::StarPage);
  return UI::SetVisiblePanel<Panel_PetDetail>(true);
}

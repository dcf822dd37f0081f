/*
 * Shows a form of a pet, the one that follows it, and the material for the change. The button asks
 * curPet to hatch; on success it is switched off while the effect and its sound play, and then the
 * panel closes, the tree is refreshed and the new form is previewed. UpdateMaterial depends only
 * on curPet and can be repeated when the player's belongings change.
 */
#include "features/pet_tree/panel_pet_hatch.h"

#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/need_material.h"
#include "features/pet_tree/panel_pet_tree.h"
#include "features/pet_tree/panel_pet_tree_children.h"
#include "features/pet_tree/pet_tree.h"
#include "net/messages/pet_tree.h"
#include "player/card_info.h"
#include "scene/sound.h"
#include "ui/item_cell.h"
#include "ui/text_format.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_PetHatch)

void Panel_PetHatch::OnAwake() { Clicks({{"Hatch", &Panel_PetHatch::OnHatchBtnClick}}); }

void Panel_PetHatch::Open(const Share::PetInfo& prevPet, Shared<Share::PetInfo> form) {
  Show();
  curPet = std::move(form);
  mLabels["Hatch"]->SetText(TEXT::LABEL("PetHatch"));
  ShowForm(*Child("Pet1"), prevPet);
  ShowForm(*Child("Pet2"), *curPet);
  UpdateMaterial();
}

void Panel_PetHatch::OnClose() {
  for (auto stage : {"Pet1", "Pet2"})
    if (auto part = object->Find(stage)) ClearForm(*part);
}

void Panel_PetHatch::UpdateMaterial() {
  // Nothing to show before the first Open.
  if (!curPet) return;
  auto need = curPet->IllusionMaterail();
  ItemLook look;
  if (need) {
    look = LookOf(*need->Material);
    look.count = UI::HeldOfNeeded(need->CurrentCount(), need->NeedCount);
  }
  Child<ItemCell>("Mat")->Show(look);
  mLabels["MatName"]->SetText(need ? need->Material->CNName() : "");
  // A form that asks for no material counts as paid: the cell stays blank and the button is
  // usable.
  const bool enough = !need || need->IsHave();
  Child<ItemCell>("Mat")->SetChosen(enough);
  UI::SetUsable(mSprites["Hatch"], enough);
}

void Panel_PetHatch::OnHatchBtnClick() { curPet->Illusion(Bind(this, &Panel_PetHatch::OnHatched)); }

// The new form is the highest that the player has, so the tree shows it by itself.
void Panel_PetHatch::OnHatched(const PKS_ZC_PetHatch& m) {
  if (m.result != PKS_ZC_PetHatch::RESULT::SUCCESS) return;
  // The panel stays open until the effect ends, and a second tap meanwhile would ask again.
  UI::SetUsable(mSprites["Hatch"], false);
  PlayGetEff();
}

void Panel_PetHatch::PlayGetEff() {
  if (auto effect = OBJ::CreateObject("Effect/UI/effect/UI_effect/chongwuhuanhua_Bomb", Child("Mat"), true))
    engine::Destroy(effect, 1.5);
  After(0.5, [] { SOUND::PlaySound("Sound/system/pet_get"); });
  // The callback holds the form that was hatched, so the preview shows that one even if curPet
  // changes before then.
  After(1.45, Bind(this, [this, form = curPet] { BeautifulEffectCallBack(*form); }));
}

void Panel_PetHatch::BeautifulEffectCallBack(const Share::PetInfo& form) {
  Close();
  PetTree::Refresh();
  // The refresh is done in any case; the sound and the preview need the tree on screen.
  if (!Panel_PetTree::Find()) return;
  SOUND::PlaySound("Sound/system/sys_status_wiz_up");
  UI::GetPanel<Panel_PetTreeChildren>()->OpenPreview(form);
}

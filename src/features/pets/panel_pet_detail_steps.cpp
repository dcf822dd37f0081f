// The pages on which a pet gets its next star, and its next form.
#include "base/number.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/drop_info_new.h"
#include "features/items/ways_to_get.h"
#include "features/pets/list_item_pet_material.h"
#include "features/pets/panel_pet_detail.h"
#include "features/pets/panel_pet_hatch_preview.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_widgets.h"
#include "net/messages/pets.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/job_conditions.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/presentation.h"
#include "ui/purchase.h"
#include "ui/ui.h"
#include "ui/usable.h"
#include "ui/wait.h"

// The idle pets of the kind that a hatch uses up.
static PLAYER::PetCount SparePetsFor(const PetInfoNew& pet, const PetCost& cost) {
  return PLAYER::GetPetCntById(cost.pets.Id, false, pet.Uid);
}

void Panel_PetDetail::ShowCost(Ptr<Object> cells, const PetCost& cost) {
  // The cells have a fixed order: gold, item, pets. The third exists only where the cost asks for
  // pets.
  FillList<ListItem_PetMaterial>(cells, cost.pets.isPet ? 3 : 2, [&](auto& cell, int i) {
    if (i == 0) cell.ShowGold(cost.gold);
    if (i == 1) cell.ShowItem(cost.item);
    if (i == 2) cell.ShowPets(cost.pets, SparePetsFor(*petInfo, cost).count);
  });
}

// Also called when the player's money has changed; the rest of these pages waits for its answer.
void Panel_PetDetail::ShowCosts() {
  const PetInfoNew& pet = *petInfo;
  // Only the page on show is filled in, and not where the pet has no next star or form. On the
  // first page a change of money does nothing here.
  if (tabIndex == StarPage && !pet.IsFinalStar()) {
    const PetCost cost = pet.GetRaiseStarCost();
    ShowCost(Child("PageGroup/Page2/Next/LSMatGrid"), cost);
    // The button also stays usable while the item is missing if IsGetMaterialEnable allows it,
    // since a tap then shows where to get it. Gold isn't part of this test; CanPay offers it on
    // the tap.
    UI::SetUsable(mSprites["LevelStar"], PLAYER::IsGetMaterialEnable() || cost.HasItem());
  } else if (tabIndex == HatchPage && pet.CanHatch()) {
    const PetCost cost = pet.GetHatchCost();
    ShowCost(Child("PageGroup/Page3/Next/HMatGrid"), cost);
    // OnClickHatch tests the same things again one by one, as the button can be usable when this
    // is false. A new condition has to go into both.
    const bool ready = pet.HatchCondition() && cost.HasItem() && SparePetsFor(pet, cost).count >= cost.pets.Count;
    UI::SetUsable(mSprites["Hatch"], PLAYER::IsGetMaterialEnable() || ready);
  }
}

// Gold comes first and only one lack is shown at a time, so a player short of both sees the offer
// of gold now and the item's sources on a later tap. Pets that a hatch uses up are not tested
// here.
bool Panel_PetDetail::CanPay(const PetCost& cost) {
  if (!cost.HasGold()) UI::OfferGold();
  else if (PLAYER::HeldCount(cost.item.Id) < cost.item.Count)
    UI::ShowWaysToGet(Make<DropInfoNew>(cost.item.data), this);
  else return true;
  return false;
}

// --- the next star

void Panel_PetDetail::UpdatePage2(bool isRaiseStar) {
  const PetInfoNew& pet = *petInfo;
  const bool isFinal = pet.IsFinalStar();
  GuideDoneList.Done();
  InitLefInfo(pet, true, false);
  mSprites["LSIcon1"]->object->Get<PetPortrait>()->Show(pet);
  mLabels["LSScore1"]->SetText(ToText(pet.Score()));
  // This row must still hold the icons of the last drawing, because SetStarColor finds the new
  // star by comparing with them. InitLefInfo has redrawn only the row on the left, which is
  // another one.
  SetStarColor(Child("PageGroup/Page2/Item1/stars"), pet.StarCount(), isRaiseStar);
  Child<PetStats>("PageGroup/Page2/Table")->ShowOwn(pet, !isFinal);
  Child("PageGroup/Page2/Next")->SetActive(!isFinal);
  Child("PageGroup/Page2/Final")->SetActive(isFinal);
  UpdateTabRedDot();
  // Past this point everything describes the next star, which a pet at its last one doesn't have.
  if (isFinal) return;

  mSprites["LSIcon2"]->object->Get<PetPortrait>()->Show(pet);
  mLabels["LSScore2"]->SetText(ToText(pet.NextStarScore()));
  // The preview is one star ahead: a pet with 4 stars shows 5, a full row in the colour of the
  // next level.
  SetStarColor(Child("PageGroup/Page2/Next/Item2/stars"), pet.StarCount() + 1, false);
  ShowCosts();
}

void Panel_PetDetail::OnClickLevelStar() {
  if (!CanPay(petInfo->GetRaiseStarCost())) return;
  // The page changes only when OnRaiseStar gets the answer, while the guide is told as soon as the
  // request is made.
  petInfo->RaiseStar(Bind(this, &Panel_PetDetail::OnRaiseStar));
  GuideDoneList.Done();
}

void Panel_PetDetail::OnRaiseStar(const PKS_ZC_PET_RAISE_STAR& m) {
  // The player may have closed the screen or changed the tab before the answer came. A failure
  // redraws the page as well, only without the burst.
  if (IsVisible() && tabIndex == StarPage) UpdatePage2(m.Result == PKS_ZC_PET_RAISE_STAR::RESULT::SUCCESS);
}

// --- the next form

void Panel_PetDetail::UpdatePage3() {
  const PetInfoNew& pet = *petInfo;
  InitLefInfo(pet, true, true);
  mSprites["HIcon1"]->object->Get<PetPortrait>()->Show(pet);
  mLabels["HName1"]->SetText(pet.Name_CN());
  SetStarColor(Child("PageGroup/Page3/Item1/stars"), pet.StarCount(), false);
  Child("PageGroup/Page3/Next")->SetActive(pet.CanHatch());
  Child("PageGroup/Page3/Final")->SetActive(!pet.CanHatch());
  UpdateTabRedDot();
  auto bars = Child<PetAptitudes>("PageGroup/Page3/Aptitudes");
  // The last form shows its own aptitudes alone; the lines below read the next form, which it
  // lacks.
  if (!pet.CanHatch()) return bars->Show(pet.OwnAptitudes());

  bars->Show(pet.OwnAptitudes(), pet.NextAptitudes());
  mSprites["HIcon2"]->object->Get<PetPortrait>()->Show(pet.HatchAtlasName(), pet.HatchIconName(),
                                                       pet.HatchQualityBorder());
  mLabels["HName2"]->SetText(pet.HatchName());
  ShowCosts();
}

// The two portraits switch only the left side between the present form and the next; the page
// itself stays as it is.
void Panel_PetDetail::OnClickHatch1() { InitLefInfo(*petInfo, true, false); }
// This pet is built from an id alone, and the row on the left would show petInfo's stars, so the
// stars are hidden.
void Panel_PetDetail::OnClickHatch2() { InitLefInfo(PetInfoNew(petInfo->HatchID()), false, false); }

void Panel_PetDetail::OnClickHatchInfo() {
  // The figure is switched off while the preview shows its own. switchedOff brings it back through
  // ShowModel, so it must be set before the preview appears.
  mainModel->object->SetActive(false);
  auto forms = UI::GetPanel<Panel_PetHatchPreview>();
  forms->Init(*petInfo);
  forms->switchedOff = Bind(this, &Panel_PetDetail::ShowModel);
  forms->SetVisible(true);
}

// The tests run from the pet's own condition over gold and item to the pets used up, and each
// stops with its own answer. Only then may a question follow.
void Panel_PetDetail::OnClickHatch() {
  if (!petInfo->HatchCondition()) return UI::FloatingMessage("PetHatchCondiError");
  const PetCost cost = petInfo->GetHatchCost();
  if (!CanPay(cost)) return;
  const auto spare = SparePetsFor(*petInfo, cost);
  if (spare.count < cost.pets.Count) return UI::FloatingMessage("MaterialNotEnough");
  // A question is asked only if the spare pet in minScore has been strengthened, as a hatch uses
  // such pets up. Without one the hatch begins at once.
  if (!spare.minScore || !spare.minScore->Strengthed()) return BeginHatch();
  UI::MessageBoxInfo1("PetAlreadyStrengh", "MESSAGE_YES", "MESSAGE_NO", false, "UI_Overstory",
                      Bind(this, [this](bool isYes) {
                        // The answer to the box can come after this screen has closed, and then
                        // nothing is spent.
                        if (isYes && IsVisible()) BeginHatch();
                      }));
}

void Panel_PetDetail::BeginHatch() {
  SOUND::PlaySound("Sound/system/card_equip");
  // The routine has a name so that OnHatch can stop it by that name when the hatch fails.
  Start("hatch", HatchEffect());
  RaiseStarEff =
      OBJ::CreateObject("Effect/UI/effect/UI_effect/UI_effect_chongwuzhuansheng", Child("PageGroup/Page3"), true);
  engine::Destroy(RaiseStarEff, 1.6);
  // From here input waits for the server, and each way out of OnHatch must release it: a failure
  // does so at once, a success at the end of the pause in ShowHatched.
  UI::Wait();
  petInfo->Hatch(Bind(this, &Panel_PetDetail::OnHatch));
}

Routine Panel_PetDetail::HatchEffect() {
  // A failure that arrives within this time stops the routine before the effect on the figure is
  // made.
  co_await Seconds(0.65);
  SOUND::PlaySound("Sound/system/dun_fanpai_start");
  auto effect = OBJ::CreateObject("Effect/System/Eff_PetHatch", mainModel->object, true);
  if (effect) effect->SetLocalScale(200);  // made for the world, where a pet is as high as 1
  engine::Destroy(effect, 2);
}

void Panel_PetDetail::OnHatch(const PKS_ZC_PET_REINCARNATION& m) {
  // A success that finds the screen closed takes the same path as a failure: there is nothing left
  // to present, but the wait must still be lifted.
  if (IsVisible() && m.Result == PKS_ZC_PET_REINCARNATION::RESULT::SUCCESS) {
    Start(ShowHatched());
    return;
  }
  Stop("hatch");
  engine::Destroy(RaiseStarEff);
  UI::ReleaseWait();
}

Routine Panel_PetDetail::ShowHatched() {
  const Presentation show(*this);
  // The old form stays on view for 1.5 s after the answer while the effects play; only then does
  // UpdatePage3 draw the new one.
  co_await show.Pause(1.5);
  UI::ReleaseWait();
  if (tabIndex == HatchPage) UpdatePage3();
}

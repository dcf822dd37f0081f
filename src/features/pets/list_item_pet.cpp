/*
 * Draws one pet of the roster and keeps a dead one's countdown current. Init fills the whole cell
 * and notes what it drew; Frame compares the pet with those notes and redraws only on a change,
 * calling Init again when the pet dies or returns. A tap on a living pet opens the detail panel,
 * and the revive button sends a request that is paid or free by the time since death. The second
 * view draws an assist place as filled, vacant or locked.
 */
#include "features/pets/list_item_pet.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/pets/panel_pet.h"
#include "features/pets/panel_pet_detail.h"
#include "features/pets/pet_help.h"
#include "features/pets/pet_widgets.h"
#include "net/requests/pets.h"
#include "scene/sound.h"
#include "ui/purchase.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(ListItem_Pet)
COMPONENT(ListItem_PetHelp)

static constexpr int kEarlyRevivePrice = 10;  // diamonds

void ListItem_Pet::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  Listen(object).click = Bind(this, &ListItem_Pet::OnIconClick);
  Clicks({{"Revive", &ListItem_Pet::OnReviveClick}});
  Child<PriceTag>("Cost/Sprite_Revive/Now")->Show(CurrenciesType::Diamond, kEarlyRevivePrice);
}

void ListItem_Pet::Init(Shared<PetInfoNew> pet) {
  petInfo = pet;
  m_drawnAlive = pet->IsAlive();
  m_diedAt = DateTime::Parse(pet->DeadTime);
  // Emptied so that the Frame call below draws the countdown even if this pet has as many seconds
  // left as the one the cell showed before.
  m_drawnWait = {};
  Child<PetPortrait>("Portrait")->ShowWithMarks(*pet);
  ShowPetName(mLabels["Name"], *pet);
  mLabels["Level"]->SetText(Format("[b]Lv {0}[/b]", pet->Level));
  Child("Info")->SetActive(pet->IsAlive());
  Child("Cost")->SetActive(!pet->IsAlive());

  const bool isFinal = pet->IsFinalQuality();
  mLabels["Advanced"]->SetAlpha(isFinal ? 0 : 1);
  mLabels["EXP"]->SetText(isFinal ? TEXT::LABEL("PetAdvancedMax")
                                  : Format("{0}/{1}", pet->QualityEXP, pet->QualityEXPMax()));
  Child("Info/Bar")->SetActive(!isFinal);
  Child<Slider>("Info/Bar")->SetValue(pet->QualityEXPNormalize());
  Child("Info/flagGrid/Tag")->SetActive(pet->IsEquip());
  ShowHelpTag(PLAYER::AreHelpPetsShown() && pet->HelpIndex != PetInfoNew::Resting);
  UpdateRed();
  Frame();
}

void ListItem_Pet::UpdateRed() {
  auto& pet = *petInfo;
  // An equipped pet is marked if any one of its four checks passes; for another pet
  // PLAYER::FightSpace alone decides.
  Child("Sprite_Red")
      ->SetActive(pet.IsEquip() ? pet.RaiseStarPass() || pet.RefinePass() || pet.RevivePass() || pet.LevelUpPass()
                                : PLAYER::FightSpace);
}

void ListItem_Pet::ShowHelpTag(bool shown) {
  Child("Info/flagGrid/HelpTag")->SetActive(shown);
  Child<Grid>("Info/flagGrid")->Reposition();
}

double ListItem_Pet::SecondsDead() const { return (RefreshTimer::GetSyncTime() - m_diedAt).TotalSeconds(); }

void ListItem_Pet::Frame() {
  if (!petInfo) return;
  // Init updates m_drawnAlive before it calls Frame in turn, so this goes only one level deep.
  if (petInfo->IsAlive() != m_drawnAlive) return Init(petInfo);
  if (petInfo->IsAlive()) return;
  // With a revive time of 100 and 40.7 seconds dead, left is 100 - 40 = 60. Once the time is over
  // it is held at -1, so the text for the end is set once and not on each frame.
  const int left = Saturate(std::max(PetInfoNew::ReviveTime() - std::trunc(SecondsDead()), -1.0));
  if (std::exchange(m_drawnWait, left) == left) return;
  mLabels["Time"]->SetText(left < 0 ? TEXT::LABEL("PetReviveEnd") : Format(TEXT::LABEL("PetRevive"), left));
  Child("Cost/Sprite_Revive/Now")->SetActive(left >= 0);
  Child("Cost/Sprite_Revive/NotNow")->SetActive(left < 0);
}

void ListItem_Pet::OnReviveClick() {
  const bool isDiamond = SecondsDead() <= PetInfoNew::ReviveTime();
  // A true result ends the click before sound, effect and request; a revival without diamonds
  // skips the check.
  if (isDiamond && UI::CheckDiamondEnough(kEarlyRevivePrice)) return;
  SOUND::PlaySound(SOUND_PATH::EquipReinforce_JinJie);
  if (auto effect = OBJ::CreateObject("Effect/UI/effect/UI_effect/UI_effect_chongwurevive", Icon(), true)) {
    effect->SetParent(object->GetAbove<IPanel>()->object);  // the list would cut it off
    engine::Destroy(effect, 0.8);
  }
  NET::GAME_REQ::Requset_PetRevive(petInfo->Uid, isDiamond);
}

void ListItem_Pet::OnIconClick() {
  if (!petInfo->IsAlive()) return;
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  auto detail = UI::GetPanel<Panel_PetDetail>();
  detail->OnCloseEvent = UI::GetPanel<Panel_Pet>()->StepAside();
  detail->Init(petInfo, Panel_PetDetail::InfoPage);
  detail->SetVisible(true);
  GuideDoneList.Done();
}

void ListItem_PetHelp::Init(Shared<PetInfoNew> pet, int unlockLv) {
  // A pet overrides the level. Without one, a level of 12 shows the lock and its text, and 0 shows
  // the vacant sign.
  const bool isUnlock = pet || unlockLv <= 0;
  auto portrait = Child<PetPortrait>("Portrait");
  if (pet) portrait->Show(*pet);
  else portrait->Clear();
  Child("Lock")->SetActive(!isUnlock);
  Child("Vacant")->SetActive(isUnlock && !pet);
  Child<Label>("Unlock")->SetText(isUnlock ? "" : Format(TEXT::LABEL("PetHelpUnlockLv"), unlockLv));
}

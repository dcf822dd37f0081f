/*
 * Writes the player's attributes on a panel that slides out from beside Panel_CharacterInfo, whose
 * position and depth it takes on opening. OnInvalidate gathers the reinforce bonuses into
 * mActivieProp, then rewrites all the lines; the battle lines split each bonus off the total. A
 * tap flips showPanel and slides both panels together, after a short wait if the job changing
 * screen is visible.
 */
#include "features/character/panel_property_detail.h"

#include "actors/actor.h"
#include "base/format.h"
#include "config/world_types.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "features/character/attributes.h"
#include "features/character/panel_character_info.h"
#include "features/equipment/reinforce.h"
#include "features/jobs/panel_job_changing_system.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(Panel_PropertyDetail)

namespace {
using Shown = std::pair<const char*, NatureType>;
// Spells and blows share their attributes.
constexpr Shown kBasicLines[] = {{"PowerVal", NatureType::PRO_FERITY},
                                 {"IntellectVal", NatureType::PRO_SHORTEN_SKILL_CD_LEVEL},
                                 {"ResistVal", NatureType::PRO_CONTROL_RESIST_LEVEL},
                                 {"EnduranceVal", NatureType::PRO_SURVIVAL},
                                 {"AgileVal", NatureType::PRO_AGILITY},
                                 {"LuckyVal", NatureType::PRO_CRIT_MULTIPLE_LEVEL}};
// The first part is the label's key in mLabels, the second the attribute asked of PlayerAttribute.
constexpr Shown kBattleLines[] = {{"MaxHPVal", NatureType::PRO_MAX_HP},
                                  {"PhyAtkVal", NatureType::PRO_ATK},
                                  {"MgcAtkVal", NatureType::PRO_ATK},
                                  {"PhyDefVal", NatureType::PRO_DEF},
                                  {"MgcDefVal", NatureType::PRO_DEF},
                                  {"PhyPureAtkVal", NatureType::PRO_PENETRATION_ARMOR_LEVEL},
                                  {"MgcPureAtkVal", NatureType::PRO_PENETRATION_ARMOR_LEVEL},
                                  {"PhyHitVal", NatureType::PRO_HIT},
                                  {"MgcHitVal", NatureType::PRO_HIT},
                                  {"PhyDodgeVal", NatureType::PRO_DODGE},
                                  {"MgcDodgeVal", NatureType::PRO_DODGE},
                                  {"CritVal", NatureType::PRO_CRIT},
                                  {"TenacityVal", NatureType::PRO_TENACITY},
                                  {"SpeedVal", NatureType::speed},
                                  {"SpeedAtkVal", NatureType::attackSpeed},
                                  {"RangeAtkVal", NatureType::attackRange}};
}  // namespace

void Panel_PropertyDetail::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  Clicks({{"ShenZhan", &Panel_PropertyDetail::OnClickShenZhan}});
}
void Panel_PropertyDetail::OnOpen() {
  auto sheet = UI::GetPanel<Panel_CharacterInfo>();
  object->SetLocalPosition(sheet->object->LocalPosition() + kBesideSheet);
  // One below the sheet, so that the folded panel lies behind it.
  SetDepth(sheet->Depth() - 1);
  // Every opening starts folded, whatever showPanel was when the panel last closed.
  SetUnfolded(false);
  Invalidate();
}

void Panel_PropertyDetail::OnInvalidate() {
  // While reinforcing is locked the map keeps its old content; GetBattlePropVal then takes 0
  // instead of reading it.
  if (CheckReInforceOpen()) SearchActiveProp();
  UpdateProperties();
}
bool Panel_PropertyDetail::CheckReInforceOpen() { return Verification::Verify(LIMIT::FirstEquipSlot); }
void Panel_PropertyDetail::SearchActiveProp() {
  // Emptied first, or the bonuses of a piece taken off since the last refresh would linger.
  mActivieProp.clear();
  for (int slot = 0; slot < EquipSlot::PieceCount; ++slot)
    if (auto card = PLAYER::GetEquippedCard(slot)) PLAYER::AddReinforceBonuses(*card, mActivieProp);
}
int Panel_PropertyDetail::GetActiveProp(NatureType propIndex) const {
  // A lookup with find adds no entry to the map; an attribute without a bonus counts as 0.
  auto bonus = mActivieProp.find(static_cast<int>(propIndex));
  return bonus == mActivieProp.end() ? 0 : bonus->second;
}

void Panel_PropertyDetail::UpdateProperties() {
  UpdateBasicProp();
  UpdateBattleProp();
}
void Panel_PropertyDetail::UpdateBasicProp() {
  // The basic lines show the total alone, without splitting off a bonus.
  for (auto [key, attribute] : kBasicLines) mLabels[key]->SetText(Format("[C1B5A6]{0}[-]", PlayerAttribute(attribute)));
}
void Panel_PropertyDetail::UpdateBattleProp() {
  // Asked once here and passed on, so that all lines of one refresh agree.
  const bool reInforceOpen = CheckReInforceOpen();
  for (auto [key, attribute] : kBattleLines) mLabels[key]->SetText(GetBattlePropVal(reInforceOpen, attribute));
}
std::string Panel_PropertyDetail::GetBattlePropVal(bool reInforceOpen, NatureType natureIndex) const {
  // The attribute's value already includes the bonus, so the bonus is taken off before both are
  // written: value 120 with bonus 20 reads "100 + 20", and with bonus 0 just "120". The
  // subtraction is done in 64 bits so that it can't overflow an int.
  const int value = PlayerAttribute(natureIndex), bonus = reInforceOpen ? GetActiveProp(natureIndex) : 0;
  if (bonus == 0) return Format("[C1B5A6]{0}", value);
  return Format("[C1B5A6]{0}[-][80D158] + {1}[-]", std::int64_t{value} - bonus, bonus);
}

void Panel_PropertyDetail::SetUnfolded(bool unfolded) {
  showPanel = unfolded;
  Child("Sprite_ShenZhan")->SetLocalEuler({0, 0, unfolded ? 180.0f : 0.0f});
}
void Panel_PropertyDetail::OnClickShenZhan() {
  // Flipped first: the sound and the slide below go by the new state.
  SetUnfolded(!showPanel);
  SOUND::PlaySound(showPanel ? "Sound/system/skill_window_open" : "Sound/system/skill_window_close");
  if (showPanel && UI::IsPanelVisible<Panel_JobChangingSystem>()) {
    // Only unfolding over the job changing screen resets the sheet and waits 0.23 s. Folding, or
    // unfolding without that screen, slides at once.
    UI::GetPanel<Panel_CharacterInfo>()->ResetPanel_ForJob();
    Start(OpenPanelDelay(0.23f));
  } else {
    Slide(showPanel ? 1 : 0);
  }
}
Routine Panel_PropertyDetail::OpenPanelDelay(float delay) {
  co_await Seconds(delay);
  // Reads showPanel after the wait, not before: if a second tap folds the panel within those 0.23
  // s, this slides it to the folded place instead of out again.
  Slide(showPanel ? 1 : 0);
}
// To fixed places, so that quick taps can't drive the two apart.
void Panel_PropertyDetail::Slide(float out) {
  // Unfolded, x is -105 - 200 = -305 and the sheet moves to 130; folded, they go to -105 and 0.
  Tween::Position(object, 0.2f, kBesideSheet + Vector3{-200 * out, 0, 0});
  Tween::Position(UI::GetPanel<Panel_CharacterInfo>()->object, 0.2f, {130 * out, 0, 0});
}

/*
 * Takes the combat power the server sends, keeps it in Power and in the actor's info, and animates
 * the difference on the HUD. A message arrives in UpdateBattlePower, which postpones it while
 * there is no actor info, parks it in heldPower while the first animation of the pet help is still
 * due, and otherwise hands it to Apply. The ShowBattlePower without arguments later sends the
 * parked value through the same Apply.
 */
#include "player/power.h"

#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "engine/core/object.h"
#include "features/pets/pet_help.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_cal_power.h"
#include "net/messages/character.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/delayed_refresh.h"
#include "ui/ui.h"

namespace PLAYER {

int Power = 0;
static std::optional<int> heldPower;  // held back until the pet screen has played its first animation
static Ref<Widget_CalPower> BeforePowerTip;

void ForgetPower() {
  Power = 0;
  heldPower = {};
}

static void Apply(int power) {
  int before = std::exchange(Power, power);
  if (auto info = CurrentActorInfo()) {
    info->power = power;
    info->stat.Set("Power", power);
  }
  ShowBattlePower(before, power);
  if (auto hud = UI::Hud(); hud && hud->IsVisible()) hud->Invalidate_PlayerHud();
  if (UI::IsPanelVisible("Panel_CharacterInfo")) UI::FindPanel("Panel_CharacterInfo")->Invalidate();
}

void UpdateBattlePower(const PKS_ZC_POWER& m) {
  if (!CurrentActorInfo()) return UI::Delay(UI::DelayType::UPDATE_POWER, m);
  // There is room for one value: a newer message replaces the held one, and Power stays as it was
  // until the release.
  if (isFirstInitPetHelp && !isPetHelpAnimFinish) heldPower = m.Power;
  else Apply(m.Power);
}

void ShowBattlePower() {
  // The exchange empties heldPower, so a second call does nothing.
  if (auto power = std::exchange(heldPower, {})) Apply(*power);
}

void ShowBattlePower(int before, int after) {
  // 0 means that no earlier power is known: 0 to 5000 shows nothing, 5000 to 5200 does.
  if (before == 0 || before == after || !UI::IsPanelVisible<Panel_PlayerInfoSimple>()) return;
  if (BeforePowerTip) BeforePowerTip->QuickFadeOut();
  auto tip = UI::CreateObjectItem<Widget_CalPower>(UI::GetRoot());
  tip->OnInit(before, after);
  BeforePowerTip = tip;
  constexpr double seconds = 4;
  tip->After(seconds, Bind(tip.Get(), [tip] { engine::Destroy(tip->object); }));
}

std::string GetTargetName(int id) {
  constexpr int firstItem = DEF::MAX_CURRENCY_ID, firstPet = DEF::MAX_CARD_ID;
  auto& tables = DataListManager::inst;
  if (id < firstItem) return tables.GetData("Currencies", id).GetString("describe");
  if (id < firstPet) return ItemRow(id).GetString("ItemName");
  return tables.GetData("Pet", id).GetString("PetName");
}

}  // namespace PLAYER

void UI::ReflushPower(const PKS_ZC_POWER& msg) { PLAYER::UpdateBattlePower(msg); }

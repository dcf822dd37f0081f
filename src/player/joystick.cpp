/*
 * Keeps the last touch for the zone to handle, and switches the virtual joystick on and off.
 * SetInput stores a touch and raises isDirtyInput last; EnableJoystick and DisableJoystick change
 * the stick, its fading and the hint panel together, so that they agree. The joystick parts belong
 * to the scene and are found by path on demand. The three questions about its use build on each
 * other: switched on, not fading out, moved by the thumb.
 */
#include "player/joystick.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "config/data_list_manager.h"
#include "engine/controls/joystick.h"
#include "engine/core/scene.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/quest_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_joystick.h"
#include "hud/panel_player_info_simple.h"
#include "player/player.h"
#include "scene/gesture_input_on_phone.h"
#include "scene/map_manager.h"
#include "scene/player_joystick.h"
#include "ui/ui.h"

namespace PLAYER {

bool isDirtyInput = false;
Ref<Actor> input_target_actor;
Vector3 input_point;
bool input_isDown = false, input_isUp = false, input_hasSteered = false;
float TouchHoldTime = 0;
bool JoystickTouchMoved = false;
std::deque<double> LocalMoveQueue;

// Read at once: the next touch makes the joystick forget it.
static bool HasSteered() {
  // A drag shorter than the configured time still counts as a tap, and so does a long press that
  // never moved the stick.
  return JoystickTouchMoved &&
         TouchHoldTime >= DataListManager::inst.GetData("GameConfig", "ShowJoystick").GetFloat("time");
}

void SetInput(Ptr<Actor> target_actor, Vector3 point, bool isDown, bool isUp) {
  input_target_actor = target_actor;
  input_point = point;
  input_isDown = isDown;
  input_isUp = isUp;
  // Judged only on release; while the finger is down this stays false.
  input_hasSteered = isUp && HasSteered();
  isDirtyInput = true;
}

// Each zone has its own joystick, so its parts are looked up again.
template <class T>
static Ptr<T> Part(Ref<T>& part, std::string_view path) {
  // The Ref turns null when its object is gone, which starts a new search. If that finds nothing,
  // null is returned and the next call searches again.
  if (!part)
    if (auto found = Scene::Find(path)) part = found->template Get<T>();
  return part;
}
Ptr<engine::Joystick> Joystick() {
  static Ref<engine::Joystick> part;
  return Part(part, "VirtualJoystick/ActorJoystick");
}
Ptr<JoystickFadeInOut> JoystickFade() {
  static Ref<JoystickFadeInOut> part;
  return Part(part, "VirtualJoystick/ActorJoystick");
}
Ptr<PlayerJoystick> PlayersJoystick() {
  static Ref<PlayerJoystick> part;
  return Part(part, "VirtualJoystick");
}

constexpr int kFadeIn = 1, kFadeOut = 2;
static void Fade(int mode) {
  if (auto fade = JoystickFade()) fade->Mode = mode;
}

bool UsingJoystick() {
  auto joystick = Joystick();
  return joystick && joystick->IsEnabled();
}
bool IsUsingJoystick() {
  auto fade = JoystickFade();
  // A joystick without a fade part counts as not fading.
  return UsingJoystick() && !(fade && fade->Mode == kFadeOut);
}
bool IsSteering() { return IsUsingJoystick() && JoystickTouchMoved; }

static void ShowHint(bool show) {
  auto hint = UI::SetVisiblePanel<Panel_Joystick>(show);
  hint->Enable = show;
}

void EnableJoystick() {
  if (auto_hunt) SwitchOffAutoHuntOnHud();
  auto joystick = Joystick();
  if (!joystick->Held()) joystick->SetEnabled(false);  // switching it on makes it take over the finger
  // The finger has to be set before the joystick is switched on, which is when it takes the finger
  // over.
  if (auto actor = CurrentActor(); actor && actor->Input) joystick->finger = actor->Input->Counts();
  joystick->SetEnabled(true);
  joystick->drawn = true;
  MapManager::StartToPVPEnd = false;
  BattleAssistManager::SetCurState(BattleAssistManager::State::None);
  BattleAssistManager::NormalSetState(BattleAssistManager::State::None);
  Fade(kFadeIn);
  HoldStep();
  UI::SetVisiblePanel<Panel_Joystick>(false);
}

void DisableJoystickFadeOut() { Fade(kFadeOut); }

void DisableJoystick(bool showFadeJoy) {
  // Comes before the null check, so the touch index is reset even where there is no joystick.
  if (auto actor = CurrentActor(); actor && actor->Input) actor->Input->UsefulTouchIndex = -1;
  auto joystick = Joystick();
  if (!joystick) return;
  joystick->SetEnabled(false);
  joystick->axis = joystick->touchPosition = {};
  joystick->drawn = false;
  joystick->areaAlpha = 0;
  // A release must reach SetInput before these two are cleared, or HasSteered no longer sees the
  // drag and the release counts as a tap.
  TouchHoldTime = 0;
  JoystickTouchMoved = false;
  DisableJoystickFadeOut();
  LocalMoveQueue.clear();
  // A hidden or absent HUD leaves auto_hunt as it was.
  if (auto hud = UI::Hud(); hud && hud->IsVisible()) auto_hunt = hud->IsAutoHunt();
  ShowHint(showFadeJoy);
}

void RestThumb() {
  GestureInputOnPhone::Rest();
  if (UsingJoystick()) DisableJoystick(true);  // also one that is only fading out
}

Ref<Actor> CheckOnTriggerWarp() {
  constexpr float range = 0.5f;
  return CharacterManager::GetNearestTriggerWarpInRange(CurrentActor()->Pos(), range);
}

}  // namespace PLAYER

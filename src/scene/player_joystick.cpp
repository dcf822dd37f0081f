/*
 * Turns pushes of the on-screen stick into move orders relative to the camera, and fades the stick
 * in and out. Touching the stick switches it on, the first movement sets Enable, and from then on
 * each move event orders a short step ahead of the character. While the character is held, no step
 * is ordered; clear changes of the stick are noted in PLAYER::LocalMoveQueue instead.
 */
#include "scene/player_joystick.h"

#include "actors/actor.h"
#include "actors/own_way.h"
#include "config/data_list_manager.h"
#include "engine/controls/joystick.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "features/skills/skill_bar.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "player/player.h"
#include "scene/vek_game_camera.h"

COMPONENT(PlayerJoystick);
COMPONENT(JoystickFadeInOut);

namespace {
enum FadeMode { Rest, Appear, Vanish };
// MovedDelta is measured from the stick's centre, ChangedDelta from its position at the previous
// event.
constexpr float MovedDelta = 0.001f, ChangedDelta = 0.05f;
constexpr float StepSpeed = 20;            // units a second: how far ahead each order goes …
constexpr float LongestFrame = 1 / 30.0f;  // … but not past a door or a barrier, however slow the device is

// Held while the stick fades out or while walking isn't allowed. Without a fading component only
// the second counts.
bool IsHeld(Actor& actor) {
  auto fade = PLAYER::JoystickFade();
  return (fade && fade->Mode == Vanish) || !NET::GAME_REQ::MayWalk(actor);
}
}  // namespace

void PlayerJoystick::Enabled() {
  m_stick = object->GetBelow<Joystick>();
  if (!m_stick) return;
  m_stick->touchStart += Bind(this, &PlayerJoystick::JoystickTouchStart);
  m_stick->moveStart += Bind(this, &PlayerJoystick::JoystickStart);
  m_stick->move += Bind(this, &PlayerJoystick::JoystickMove);
}

// Takes off exactly what Enabled() put on; otherwise switching the component off and on would
// handle a push twice.
void PlayerJoystick::Disabled() {
  if (!m_stick) return;
  m_stick->touchStart -= Bind(this, &PlayerJoystick::JoystickTouchStart);
  m_stick->moveStart -= Bind(this, &PlayerJoystick::JoystickStart);
  m_stick->move -= Bind(this, &PlayerJoystick::JoystickMove);
}

void PlayerJoystick::JoystickTouchStart(Joystick&) { PLAYER::DisableJoystick(false); }

void PlayerJoystick::JoystickStart(Joystick&) {
  mLastOffset = {};  // another push the same way counts as a change, too
  if (PLAYER::CurrentActor()) Enable = true;
}

void PlayerJoystick::JoystickMove(Joystick& stick) {
  const auto [x, y] = stick.axis;
  auto actor = PLAYER::CurrentActor();
  if (!actor || !actor->Info->IsCanMove()) return;
  // Comes before the test for being held because it also stores the position, with which the next
  // event is compared.
  const bool changed = CheckChanged(x, y);
  if (IsHeld(*actor)) {
    // A stick that is kept still adds nothing; only new pushes are noted, by their time.
    if (changed) PLAYER::LocalMoveQueue.push_back(Time::Now());
    return;
  }
  if (!Enable) return;
  CheckMoved(x, y);
  // Up on the stick means away from the camera: its y becomes the world's z and is then turned by
  // the camera's yaw.
  const Vector3 direction = Quaternion::Euler(0, VekGameCamera::Yaw, 0) * Vector3(x, 0, y);
  PLAYER::input_target_actor = nullptr;
  // At 60 frames a second the step is 20 / 60, about 0.33 units. At 10 frames it is cut to 20 /
  // 30, about 0.67, instead of 2.
  const float ahead = std::min(Time::Frame(), LongestFrame) * StepSpeed;
  // Normalised, so a slight push walks as fast as a full one.
  NET::GAME_REQ::Move(actor->object->Position() + direction.Normalised() * ahead);
}

// The position is stored even if the change was small. Moving by 0.03 per event therefore never
// counts as a change, while a jump of 0.06 does.
bool PlayerJoystick::CheckChanged(float x, float y) {
  const bool changed = std::abs(mLastOffset.x - x) >= ChangedDelta || std::abs(mLastOffset.y - y) >= ChangedDelta;
  mLastOffset = {x, y};
  return changed;
}

void PlayerJoystick::CheckMoved(float x, float y) {
  if (std::abs(x) >= MovedDelta || std::abs(y) >= MovedDelta) PLAYER::JoystickTouchMoved = true;
}

// Without the row the fading time stays at half a second.
void JoystickFadeInOut::Created() {
  if (Row row = DataListManager::inst.GetData("GameConfig", "JoystickFadeInOut")) mFadeTime = row.GetFloat("time");
}

void JoystickFadeInOut::Frame() {
  if (Mode == Appear) FadeIn();
  if (Mode == Vanish) FadeOut();
}

// With a fading time of 0.5, a frame of 1/30 second adds about 0.07, so appearing takes about 15
// frames.
void JoystickFadeInOut::FadeIn() {
  auto stick = object->Get<Joystick>();
  if (stick->areaAlpha < 1) stick->areaAlpha = stick->thumbAlpha = stick->areaAlpha + Time::Frame() / mFadeTime;
}

// Below 0.05 the stick is as good as invisible and is switched off without waiting for zero.
void JoystickFadeInOut::FadeOut() {
  auto stick = object->Get<Joystick>();
  if (stick->areaAlpha <= 0) return;
  stick->areaAlpha = stick->thumbAlpha = stick->areaAlpha - Time::Frame() / mFadeTime;
  if (stick->areaAlpha < 0.05f) PLAYER::DisableJoystick(true);
}

/*
 * Play stamps a start time, and from then until Stop each Frame is handed on to OnUpdate; one
 * subclass turns its object, the other derives a sprite's fill from the time passed.
 */
#include "features/chat/chat_animations.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/sprite.h"

COMPONENT(AnimSending)
COMPONENT(AnimVoiceFillAmount)

void AnimBase::Play() {
  mStart = true;
  mStartTime = Time::Now();
  OnPlay();
}
void AnimBase::Stop() {
  mStart = false;
  OnStop();
}
void AnimBase::Frame() {
  if (mStart) OnUpdate();
}

void AnimSending::Show(bool isShown) {
  if (isShown) Play();
  else Stop();
  object->SetActive(isShown);
}
void AnimSending::OnUpdate() {
  constexpr float DegreesASecond = -720;
  object->SetLocalRotation(object->LocalRotation() * Quaternion::Euler({0, 0, DegreesASecond * Time::Frame()}));
}

void AnimVoiceFillAmount::OnUpdate() {
  constexpr float Cycle = 1.4f;
  constexpr std::pair<float, float> FillAfter[] = {{0.99f, 1}, {0.66f, 0.67f}, {0.33f, 0.25f}};
  const float passed = Time::Now() - mStartTime;
  if (passed > Cycle) {
    mStartTime = Time::Now();
    return;
  }
  // The latest threshold comes first, so the first hit decides: 0.7 s passes 0.66 and gives 0.67,
  // while 0.2 s passes none and leaves 0.
  for (auto [seconds, fill] : FillAfter)
    if (passed > seconds) return SetFill(fill);
  SetFill(0);
}
void AnimVoiceFillAmount::SetFill(float amount) { object->Get<Sprite>()->SetFillAmount(amount); }

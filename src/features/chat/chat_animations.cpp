#include "features/chat/chat_animations.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/sprite.h"

COMPONENT(AnimSending)
COMPONENT(AnimVoiceFillAmount)

void AnimSending::Frame() {
  constexpr float DegreesASecond = -720;
  object->SetLocalRotation(object->LocalRotation() * Quaternion::Euler({0, 0, DegreesASecond * Time::Frame()}));
}

void AnimVoiceFillAmount::Play() {
  mStart = true;
  mStartTime = Time::Now();
  SetFill(0);
}
void AnimVoiceFillAmount::Stop() {
  mStart = false;
  SetFill(1);
}
void AnimVoiceFillAmount::Frame() {
  constexpr float Cycle = 1.4f;
  constexpr std::pair<float, float> FillAfter[] = {{0.99f, 1}, {0.66f, 0.67f}, {0.33f, 0.25f}};
  if (!mStart) return;
  const float passed = Time::Now() - mStartTime;
  if (passed > Cycle) {
    mStartTime = Time::Now();
    return;
  }
  for (auto [seconds, fill] : FillAfter)
    if (passed > seconds) return SetFill(fill);
  SetFill(0);
}
void AnimVoiceFillAmount::SetFill(float amount) { object->Get<Sprite>()->SetFillAmount(amount); }

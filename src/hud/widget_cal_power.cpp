/*
 * Counts a number from the old power to the new one, a step every tenth of a second, beside the
 * signed difference. OnInit must come first, as it sets the step sizes that UpdateMiddle uses up.
 */
#include "hud/widget_cal_power.h"

#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"

COMPONENT(Widget_CalPower)

void Widget_CalPower::Created() {
  mUp = Child("Up");
  mDown = Child("Down");
  mUpLabel = Child<Label>("Up/Value");
  mDownLabel = Child<Label>("Down/Value");
  mMiddlLabel = Child<Label>("Middle/Value");
}

void Widget_CalPower::OnInit(int from, int to) {
  constexpr int Steps = 20, OneByOne = 15;  // smaller differences are counted one by one
  constexpr float OffsetY = -120;
  mFrom = mCurVal = from;
  mTo = to;
  const int difference = to - from, size = std::abs(difference);
  const bool rises = difference > 0;
  mUp->SetActive(rises);
  mDown->SetActive(!rises);
  (rises ? mUpLabel : mDownLabel)->SetText((rises ? "+" : "") + ToText(difference));
  mMiddlLabel->SetText(ToText(from));
  // From 100 to 145 the step is 45 / 20 = 2 and the rest 45 % 20 = 5: twenty steps of 2, then one
  // of 5. From 15 to 19 the step size is 0 and the rest is the whole difference, so the first step
  // covers it.
  mDeltaValue = size < OneByOne ? 1 : size / Steps;
  mLastValue = size < OneByOne ? 1 : size % Steps;
  mLastUpdateTime = Time::Now() - 1;  // the first step comes at once
  object->SetLocalPosition({0, OffsetY, 0});
}

void Widget_CalPower::Frame() {
  constexpr float Pause = 0.1f;
  if (Time::Now() - mLastUpdateTime <= Pause) return;
  mLastUpdateTime = Time::Now();
  UpdateMiddle();
}
void Widget_CalPower::UpdateMiddle() {
  const int left = std::abs(mTo - mCurVal);
  if (left == 0) return;
  // The minimum keeps the count from running past mTo.
  const int step = std::min(left, mLastValue > 0 && left <= mLastValue ? mLastValue : mDeltaValue);
  mCurVal += mTo > mCurVal ? step : -step;
  mMiddlLabel->SetText(ToText(mCurVal));
}

void Widget_CalPower::QuickFadeOut() {
  constexpr float Seconds = 0.1f;
  Tween::Alpha(object, Seconds, 0);
  engine::Destroy(object, Seconds);
}

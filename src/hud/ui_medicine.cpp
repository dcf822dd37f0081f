/*
 * Runs a cooldown on a sprite: Run works out the seconds left, shows mask and label and starts
 * DoFill, which raises CurValue to 1, hides both again and calls OnFinish. CurValue, Delta and
 * Interval have to be set before Run.
 */
#include "hud/ui_medicine.h"

#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"

COMPONENT(UI_Medicine)

void UI_Medicine::Created() {
  fg = Child<Sprite>("Sprite_HP");
  mask = Child("Sprite_HPMask");
  label = Child<Label>("Label_Num");
  mask->SetActive(false);
  label->object->SetActive(false);
}
void UI_Medicine::ShowFill() {
  constexpr float FullCircle = 0.82f;  // of the sprite
  fg->SetFillAmount(CurValue * FullCircle);
}

void UI_Medicine::Run() {
  if (Delta <= 0) return;
  // From 0 with 0.02 every 0.2 seconds: 50 steps, so 10 seconds.
  seconds = static_cast<int>(std::ceil((1 - CurValue) / Delta * Interval));
  label->SetText(ToText(seconds));
  ShowFill();
  mask->SetActive(true);
  label->object->SetActive(true);
  // Without this a second Run would leave two routines raising CurValue.
  Stop("fill");
  Start("fill", DoFill());
}
Routine UI_Medicine::DoFill() {
  double lastStep = Time::Now(), lastSecond = lastStep;
  while (CurValue < 1) {
    const double now = Time::Now();
    if (now - lastSecond >= 1) {
      seconds = std::max(0, seconds - 1);
      label->SetText(ToText(seconds));
      lastSecond = now;
    }
    if (now - lastStep >= Interval) {
      CurValue = std::clamp(CurValue + Delta, 0.0f, 1.0f);
      ShowFill();
      lastStep = now;
    }
    // No wait after the last step: the end follows in the same frame.
    if (CurValue < 1) co_await EndOfFrame();
  }
  ShowFill();
  mask->SetActive(false);
  label->object->SetActive(false);
  OnFinish();
}

#include "features/skills/ui_immune.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/sprite.h"
#include "features/skills/button_effects.h"

COMPONENT(UI_Immune)

void UI_Immune::Created() {
  fg = Child<Sprite>("Sprite_CD");
  fg->SetFillAmount(0);
}
bool UI_Immune::IsRunning() const { return fg->FillAmount() > 0; }

void UI_Immune::Run() {
  fg->SetFillAmount(1);
  Start("fill", DoFill());
}
Routine UI_Immune::DoFill() {
  float lastStep = Time::Now();
  while (CurValue < 1) {
    co_await EndOfFrame();
    if (Time::Now() - lastStep < Interval) continue;
    lastStep = Time::Now();
    CurValue = std::min(1.0f, CurValue + Delta);
    fg->SetFillAmount(1 - CurValue);
  }
  ButtonEffects::Show(ButtonEffects::kReady, object, 1, {52, -52, 0});
  fg->SetFillAmount(0);
  OnFinish();
}

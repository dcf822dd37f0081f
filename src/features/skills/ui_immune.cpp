/*
 * Runs a cooldown cover: Run fills the sprite, and Frame shrinks it step by step until CurValue
 * reaches 1, then shows the ready effect and calls OnFinish. The sprite's fill doubles as the
 * running flag.
 */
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
  fg->SetFillAmount(Delta > 0 ? 1 : 0);
  m_lastStep = Time::Now();
}
// Makes up for the steps that it has missed while it was hidden.
void UI_Immune::Frame() {
  if (!IsRunning() || Time::Now() - m_lastStep < Interval) return;
  // With an Interval of 2 and 5 seconds gone, two steps count and the odd second is kept for
  // later. An Interval of 0 gives one step per call.
  const float steps = Interval > 0 ? std::floor((Time::Now() - m_lastStep) / Interval) : 1;
  m_lastStep += steps * Interval;
  CurValue = std::min(1.0f, CurValue + steps * Delta);
  fg->SetFillAmount(1 - CurValue);
  if (CurValue < 1) return;
  ButtonEffects::Show(ButtonEffects::kReady, object, 1);
  OnFinish();
}

/*
 * Fills a bar over the configured time from the moment it opens, then hides itself.
 */
#include "features/camps/panel_flag_grab.h"

#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "features/camps/camp_battle_manager.h"
#include "ui/ui.h"

COMPONENT(Panel_FlagGrab)

void Panel_FlagGrab::OnAwake() {
  UI::AddPanel(this);
  pBar = Child<Slider>("Bar");
  TotalTime = std::max(0.f, CampBattleManager::Config().GetFloat("CollectDuring"));
}

void Panel_FlagGrab::SetValue(float value) { pBar->SetValue(value); }

void Panel_FlagGrab::OnOpen() {
  Child<Label>("Label")->SetText(text);
  Start(Do());
}

Routine Panel_FlagGrab::Do() {
  const double begin = Time::Now();
  // The time comes from the clock, not from counting frames, so a slow frame doesn't lengthen it.
  // With a TotalTime of 0 the bar stays empty and the panel closes after the first wait.
  for (float elapsed = 0; elapsed <= TotalTime; elapsed = Time::Now() - begin) {
    SetValue(TotalTime > 0 ? elapsed / TotalTime : 0);
    co_await EndOfFrame();
  }
  SetVisible(false);
}

#include "features/camps/panel_flag_grab.h"

#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "features/camps/camp_battle_manager.h"
#include "ui/ui.h"

COMPONENT(Panel_FlagGrab)

void Panel_FlagGrab::OnAwake() { UI::AddPanel(this); }

void Panel_FlagGrab::OnOpen() {
  Child<Label>("Label")->SetText(text);
  Start(Do());
}

Routine Panel_FlagGrab::Do() {
  const float total = std::max(0.f, CampBattleManager::Config().GetFloat("CollectDuring"));
  const auto bar = Child<Slider>("Bar");
  const float begin = Time::Now();
  for (float elapsed = 0; elapsed <= total; elapsed = Time::Now() - begin) {
    bar->SetValue(total > 0 ? elapsed / total : 0);
    co_await EndOfFrame();
  }
  SetVisible(false);
}

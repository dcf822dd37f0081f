/*
 * Fills a bar over FamilyBattleManager::CenterCD, a step each frame, and then calls
 * CheckSendScore, which may ask the server for the score.
 */
#include "features/family_war/panel_family_battle_score_loading.h"

#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "features/family_war/family_battle_manager.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyBattleScoreLoading)

void Panel_FamilyBattleScoreLoading::OnAwake() { UI::AddPanel(this); }

Routine Panel_FamilyBattleScoreLoading::Do() {
  // The floor of 0.1 seconds keeps held / TotalTime from dividing by zero.
  const float TotalTime = std::max(FamilyBattleManager::CenterCD, 0.1f);
  const auto pBar = Child<Slider>("Bar");
  for (float held = 0; held <= TotalTime; held += Time::Frame()) {
    pBar->SetValue(held / TotalTime);
    co_await NextFrame();
  }
  FamilyBattleManager::CheckSendScore();  // while this is still shown
  SetVisible(false);
}

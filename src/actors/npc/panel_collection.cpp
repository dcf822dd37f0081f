/*
 * Fills a bar over TotalTime seconds while the player gathers or digs, then hides itself. Opening
 * starts the routine Fill, which redraws the bar once a frame. A dig for treasure also depends on
 * QuestManager::IsTreasuring, which OnClose clears.
 */
#include "actors/npc/panel_collection.h"

#include "actors/actor.h"
#include "base/number.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "features/camps/camp_manager.h"
#include "features/quests/quest_manager.h"
#include "hud/vek_gauage_bar.h"
#include "player/player.h"
#include "ui/ui.h"

COMPONENT(Panel_Collection)

void Panel_Collection::OnAwake() {
  UI::AddPanel(this);
  pBar = object->GetBelow<Slider>();
  label = Child<Label>("Label");
}
void Panel_Collection::OnOpen() {
  // An earlier fill may still be running, and two of them would drive the same bar.
  Stop("fill");
  Start("fill", Fill());
  label->SetText(text);
}
void Panel_Collection::OnClose() { QuestManager::IsTreasuring = false; }
void Panel_Collection::SetValue(float value) { pBar->SetValue(value); }

Routine Panel_Collection::Fill() {
  const double begin = Time::Now();
  const bool treasure = QuestManager::IsTreasuring;  // digging for treasure can be interrupted
  for (float elapsed = 0; elapsed <= TotalTime && (!treasure || QuestManager::IsTreasuring);
       elapsed = Time::Now() - begin) {
    // 1.5 of 3 seconds gives 0.5; a TotalTime of 0 shows a full bar instead of dividing by zero.
    SetValue(TotalTime > 0 ? elapsed / TotalTime : 1);
    co_await EndOfFrame();
  }
  if (QuestManager::campBuildQuest)
    if (auto player = PLAYER::CurrentActor(); player && player->m_gaugeBar)
      player->m_gaugeBar->ShowGem(ToText(CampManager::GemId));
  // An interrupted dig has lost the flag by now and finds nothing. This has to come before hiding,
  // because OnClose clears the flag.
  if (QuestManager::IsTreasuring) QuestManager::FindTreasureFinish();
  SetVisible(false);
}

/*
 * Drives a fixed chain from OnOpen: the first word is shown for 0.9 seconds, the second for 0.8,
 * then OnFinish is called and the panel hides itself.
 */
#include "features/arena/panel_arena_ready_go.h"

#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(Panel_ArenaReadyGo)

void Panel_ArenaReadyGo::OnAwake() { UI::AddPanel(this); }

void Panel_ArenaReadyGo::OnOpen() {
  SOUND::PlaySound("Sound/system/sys_pinch");
  SOUND::PlaySound("Sound/system/readygo");
  Start(SOUND::PlaySoundDelay("Sound/system/jjc_chongfeng", 1.6f, false, nullptr, 0.7f));
  Start(Ready());
}

Routine Panel_ArenaReadyGo::Ready() {
  Slam("Ready");
  co_await Seconds(0.9);
  OnReadyOver();
}

void Panel_ArenaReadyGo::OnReadyOver() { Start(Go()); }

Routine Panel_ArenaReadyGo::Go() {
  Slam("Eff_UI_ReadyGO");
  co_await Seconds(0.8);
  OnGoOver();
}

void Panel_ArenaReadyGo::OnGoOver() {
  // The callback is taken out before it is called, so a handler that sets a new OnFinish for the
  // next countdown doesn't have it wiped afterwards.
  std::exchange(OnFinish, nullptr)();
  SetVisible(false);
}

// Shows that word alone, falling onto the screen.
void Panel_ArenaReadyGo::Slam(std::string_view word) {
  for (Object* child : object->Children()) child->SetActive(child->name == word);
  Child(word)->SetLocalScale(2.2f);
  Tween::Scale(Child(word), 0.16f, {1, 1, 1});
}

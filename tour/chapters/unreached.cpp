// The screens to which the game has no way. Each feature names its own in its chapter's file, see NoWayTo.
#include "engine/core/scene.h"
#include "tour/chapter.h"
#include "ui/panel.h"

namespace tour {
namespace {

void Show(const NoWayTo& screen) {
  if (screen.open) screen.open();
  else Open(screen.panel);
  WaitFor(screen.panel, 5);
  Picture(screen.panel, 1);
}

// Each begins with the HUD alone, whatever came up with the one before.
void ShowAll() {
  const auto shown = [] { return Scene::Root().AllBelow<IPanel>(); };
  const auto hud = shown();
  for (const NoWayTo* screen : NoWayTo::All()) {
    try {
      Show(*screen);
    } catch (const std::exception& e) { Mistake(std::string(screen->panel) + ": " + e.what()); }
    for (int round = 0; round < 2; ++round, Wait(0.5f))  // closing one may bring up another
      for (auto& panel : shown())
        if (std::ranges::find(hud, panel) == hud.end()) panel->SetVisible(false);
  }
}

const Chapter chapter("unreached", {.player = Veteran, .lengthy = true}, {{"screens without a way", ShowAll}});

}  // namespace
}  // namespace tour

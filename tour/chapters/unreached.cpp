// The screens to which the game has no way. Each feature names its own in its chapter's file, see NoWayTo.
#include "tour/chapter.h"
#include "ui/panel.h"
#include "ui/ui.h"

namespace tour {
namespace {

void Show(const NoWayTo& screen) {
  if (screen.open) screen.open();
  else Open(screen.panel);
  WaitFor(screen.panel, 5);
  Picture(screen.panel, 1);
  for (auto& shown : AllShown(screen.panel)) shown->Get<IPanel>()->SetVisible(false);
  Wait(0.5f);
}

void ShowAll() {
  for (const NoWayTo* screen : NoWayTo::All()) {
    try {
      Show(*screen);
    } catch (const std::exception& e) { Mistake(std::string(screen->panel) + ": " + e.what()); }
  }
}

const Chapter chapter("unreached", {.player = Veteran}, {{"screens without a way", ShowAll}});

}  // namespace
}  // namespace tour

// Each red dot matches a fresh check of its conditions: when these change, its event has to be raised.
#include "actors/actor.h"
#include "base/format.h"
#include "engine/core/frame.h"
#include "notify/red_event_manager.h"
#include "player/player.h"
#include "tour/stage.h"

namespace tour {

void WatchRedDots() {
  // The dots are looked at twice a second, and what only time changes, every three or four seconds.
  constexpr int FramesBetweenLooks = 15, MostLooks = 10;
  static auto& wrong = *new std::map<std::string, int>;  // for how many looks
  if (Time::FrameCount() % FramesBetweenLooks != 0 || !RedEventManager::IsInit() || !PLAYER::CurrentActor()) return;
  std::map<std::string, int> still;
  for (const auto& [name, node] : RedEventManager::Afresh())
    for (const auto& [condition, on] : node.Condition) {
      if (RedEventManager::Node(name)[condition] == on) continue;
      const std::string dot = Format("the red dot {0} of {1} {2}", condition, name, on ? "doesn't light" : "stays lit");
      if ((still[dot] = wrong[dot] + 1) == MostLooks) Mistake(dot);
    }
  wrong = std::move(still);
}

}  // namespace tour

// Whoever walks is on the ground, and in no area that is shut: nobody runs through houses and barriers. A corner may be
// cut, as the servers lead in straight lines.
#include "actors/actor.h"
#include "base/format.h"
#include "base/log.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/walk_mesh.h"
#include "tour/stage.h"

namespace tour {

static bool MayWalkThere(Vec2 at) {
  const Vector3 point{at.x, 0, at.y};
  return MapManager::TokTraingles().Find(point) >= 0 && !MapManager::IsClosed(point);
}

void WatchFooting(double frame) {
  constexpr double Longest = 0.7, MostOfAFrame = 0.1;  // seconds; who only waits does so in long frames
  static double strayed = 0;
  const auto hero = PLAYER::CurrentActor();
  const bool strays = hero && hero->IsMove() && !MayWalkThere(hero->Pos());
  strayed = strays ? strayed + std::min(frame, MostOfAFrame) : 0;
  if (strayed <= Longest) return;
  LogInfo(Format("the hero strays at {0}", hero->Pos().ToString()));
  Mistake(Format("the hero walks where nobody can in {0}", MapManager::zoneName));
}

}  // namespace tour

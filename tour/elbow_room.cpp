// Nobody stands in the hero: who comes up to it, or is walked into, soon makes room. The tour names who doesn't.
#include <map>

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/format.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "tour/stage.h"

namespace tour {

static bool StandsIn(const Actor& actor, const Actor& hero) {
  constexpr float Brush = 0.6f;  // of both bodies
  const bool isSomebody = actor.Info->IsMonster() || actor.Info->isPc || actor.Info->isPet;
  const bool bothRun = actor.IsMove() && hero.IsMove();
  return &actor != &hero && isSomebody && actor.IsVisible && !actor.IsDead() && !bothRun &&
         Util::Vec2::GetRange(actor.Pos(), hero.Pos()) < Brush * (actor.radius() + hero.radius());
}

void WatchElbowRoom(double frame) {
  constexpr double AWhile = 1, MostOfAFrame = 0.1;  // seconds; who only waits does so in long frames
  static std::map<int, double> stood;
  std::map<int, double> still;
  const auto hero = PLAYER::CurrentActor();
  if (hero && hero->IsVisible && !hero->IsDead())
    for (const auto& [id, actor] : CharacterManager::m_actor_list)
      if (actor && StandsIn(*actor, *hero)) still[id] = stood[id] + std::min(frame, MostOfAFrame);
  for (const auto& [id, seconds] : stood)
    if (const auto info = CharacterManager::GetActorInfo(id); info && seconds > AWhile && !still.contains(id))
      TellFigure(Format("{0}, {1}: {2} stood in the hero for {3} s in {4}", TheStage().folder.filename().string(),
                        TheStage().step, info->name, std::lround(seconds), MapManager::zoneName));
  stood = std::move(still);
}

}  // namespace tour

// Nobody stands inside the hero: anybody who comes too close soon makes room.
#include <map>

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/format.h"
#include "battle/local_server/server_entry.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "tour/servers.h"
#include "tour/stage.h"
#include "ui/panel_stack.h"

namespace tour {

// A pet that only exists in a chapter isn't told to make room.
static bool IsMadeUp(const Actor& actor) {
  return actor.Info->isPet && !ServerEntry::inst().IsStart && ServersRun() && !ServerWorld().Find(actor.Info->id);
}

static bool StandsIn(const Actor& actor, const Actor& hero) {
  constexpr float Brush = 0.6f;  // of both bodies
  const bool isSomebody = actor.Info->IsMonster() || actor.Info->isPc || actor.Info->isPet;
  const bool bothRun = actor.IsMove() && hero.IsMove();
  return &actor != &hero && isSomebody && actor.IsVisible && !actor.IsDead() && !bothRun &&
         Util::Vec2::GetRange(actor.Pos(), hero.Pos()) < Brush * (actor.radius() + hero.radius()) && !IsMadeUp(actor);
}

void WatchElbowRoom(double frame) {
  constexpr double MostOfAFrame = 0.1;  // seconds; frames of mere waiting are longer
  // The time of a few blows, or of more where messages come late. Behind a victory nobody moves any more.
  const double AWhile = TheStage().options.mishap == Mishap::None ? 8 : 15;
  static std::map<int, double> stood;
  std::map<int, double> still;
  const auto hero = PLAYER::CurrentActor();
  if (hero && hero->IsVisible && !hero->IsDead() && UI::IsWorldUncovered())
    for (const auto& [id, actor] : CharacterManager::m_actor_list)
      if (actor && StandsIn(*actor, *hero)) still[id] = stood[id] + std::min(frame, MostOfAFrame);
  for (const auto& [id, seconds] : still)
    if (seconds > AWhile && stood[id] <= AWhile)
      Mistake(Format("{0} stands in the hero in {1}", CharacterManager::GetActorInfo(id)->name, MapManager::zoneName));
  stood = std::move(still);
}

}  // namespace tour

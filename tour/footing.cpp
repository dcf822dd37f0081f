// Everybody walks on the ground, and the hero in no shut area: nobody runs through houses and barriers. A corner may be
// cut, as the servers lead in straight lines; that takes longer when slowed down.
#include <map>

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/format.h"
#include "base/log.h"
#include "features/arena/jjc_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/walk_mesh.h"
#include "tour/stage.h"

namespace tour {

static bool Strays(const Actor& actor) {
  if (!actor.IsMove() || !actor.IsVisible || JJCManager::isJJC) return false;  // a duel has a floor of its own
  const Vector3 point{actor.Pos().x, 0, actor.Pos().y};
  return MapManager::TokTraingles().Find(point) < 0 || (actor.IsMyActor() && MapManager::IsClosed(point));
}

static const char* KindOf(const Actor& actor) {
  if (actor.IsMyActor()) return "the hero";
  if (actor.Info->isPet) return "a pet";
  return actor.Info->isPc ? "a player" : "a monster";
}

static float OffGround(const Actor& actor) {
  const Vector3 at{actor.Pos().x, 0, actor.Pos().y};
  return (MapManager::NearestGround(at).value_or(at) - at).Length();
}

struct Straying {
  double seconds = 0;
  bool isTold = false;
};

void WatchFooting(double frame) {
  constexpr double Longest = 0.7, MostOfAFrame = 0.1;  // seconds; frames of mere waiting are longer
  // How far from the ground, in cells. On a slow line many begin their way elsewhere than the server has them.
  const float corner = TheStage().options.mishap == Mishap::LateAnswers ? 2 : 1.5f;
  static std::map<int, Straying> strayed;
  std::map<int, Straying> stillStrayed;
  for (const auto& [id, actor] : CharacterManager::m_actor_list) {
    if (!actor || !Strays(*actor)) continue;
    const auto before = strayed.find(id);
    Straying& now = stillStrayed[id] = before != strayed.end() ? before->second : Straying{};
    now.seconds += std::min(frame, MostOfAFrame);
    if (now.isTold || now.seconds <= Longest || OffGround(*actor) <= corner) continue;
    now.isTold = true;
    LogInfo(Format("{0} {1} strays at {2} on its way from {3} to {4}", KindOf(*actor), actor->Info->name,
                   actor->Pos().ToString(), actor->Info->cPos.ToString(), actor->Info->dPos.ToString()));
    Mistake(Format("{0} walks where nobody can in {1}", KindOf(*actor), MapManager::zoneName));
  }
  strayed = std::move(stillStrayed);
}

}  // namespace tour

/*
 * Leads the player's character through a dungeon by itself. LoadDungeonPoints and
 * SetDungeonInitPos prepare the shared list and the starting place, and must have run for the
 * present scene before Dungeon_MoveNextPoint is of use. Each call of that function then makes one
 * decision, an enemy first and a point of the way second, and sends it as a walk.
 */
#include "features/dungeons/path_points.h"

#include <optional>
#include <vector>

#include "actors/actor.h"
#include "actors/actor_queries.h"
#include "actors/own_way.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/dungeons/victory.h"
#include "player/player.h"

namespace PLAYER {

static std::vector<Util::Vec2> points;  // in the order of the way
static Util::Vec2 beginning;

void LoadDungeonPoints(int sceneId) {
  // Cleared first, so a scene without points doesn't inherit the old way. "10,5_20,8" gives two
  // points; a piece without exactly two parts is skipped.
  points.clear();
  Row zone = DataListManager::inst.GetData("Zone", sceneId);
  for (auto& point : Split(zone.Get("DungeonPos"), "_"))
    if (auto parts = Split(point, ","); parts.size() == 2) points.push_back({ToFloat(parts[0]), ToFloat(parts[1])});
}
void SetDungeonInitPos(Util::Vec2 place) { beginning = place; }

const Util::Vec2* GetPathPoint() {
  const Util::Vec2 place = CurrentActor()->Pos();
  // Progress is the straight distance from the beginning: at distance 12, points 5 and 12 away
  // from it count as passed, and one 20 away is next unless it is less than 1 from the player. The
  // pointer returned is valid until the points are loaded again.
  const float come = (place - beginning).magnitude();
  for (auto& point : points)
    if ((point - beginning).magnitude() > come && (point - place).magnitude() >= 1) return &point;
  return nullptr;
}

// Enemies left behind come first: others may appear only after their death.
static std::optional<Util::Vec2> NextPlace() {
  constexpr float Anywhere = 100;
  if (auto foe = CharacterManager::GetNearestEnemyInRange(CurrentActor()->Pos(), Anywhere)) return foe->Pos();
  const auto point = GetPathPoint();
  return point ? std::optional(*point) : std::nullopt;
}

void Dungeon_MoveNextPoint() {
  // Without points there is no walking, not even towards an enemy. A character that already runs
  // is left to finish.
  if (points.empty() || CurrentActor()->CurState() == CharacterState::RUN) return;
  const auto next = NextPlace();
  if (!next) return;
  // The plane's y becomes the z of the world; height is sent as 0.
  NET::GAME_REQ::WalkTo({next->x, 0, next->y});
  NET::GAME_REQ::ForceSendMove();
}

}  // namespace PLAYER

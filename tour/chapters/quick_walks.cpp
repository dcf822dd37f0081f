// The player goes where the last tap on the ground says, around what stands between, however quick the finger.
#include "actors/actor.h"
#include "base/format.h"
#include "base/random.h"
#include "hud/auto_hunt.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/feature.h"
#include "scene/map_manager.h"
#include "tour/chapter.h"
#include "tour/playing.h"
#include "tour/servers.h"
#include "tour/steering.h"

namespace tour {
namespace {

using Util::Vec2;

// A place in sight, around a corner if there is one.
std::optional<Vec2> Somewhere() {
  constexpr int Tries = 300, Straight = 250;
  constexpr float Sight = 9, Near = 2;
  base::RandomSource& chance = ServerWorld().chance;
  for (int i = 0; i < Tries; ++i) {
    const Vec2 to = Place() + Vec2{chance.RangeFloat(-Sight, Sight), chance.RangeFloat(-Sight, Sight)};
    const Vector3 point{to.x, 0, to.y};
    if (Vec2::GetRange(to, Place()) < Near || !MapManager::IsWalkable(point) || MapManager::IsClosed(point)) continue;
    const std::size_t corners = MapManager::GetPath(Place(), to)->size();
    if (corners > 2 || (i > Straight && corners == 2))
      if (CanTapGround(to.x, to.y)) return to;
  }
  return {};
}

constexpr double Near = 0.7;
bool IsOnServerToo() {
  const practice::Point there = OnServer().At(ServerWorld().now);
  return Vec2::GetRange({there.x, there.y}, Place()) < Near;
}
void ExpectToStandAt(Vec2 goal, const std::string& when) {
  Wait(0.1f);  // the tap counts from the next frame on
  WaitUntil("it stands", [] { return !PLAYER::CurrentActor()->IsMove(); });
  Wait(0.5f);
  if (Vec2::GetRange(goal, Place()) > Near)
    Mistake(Format("{0}, it stands at {1} instead of {2}", when, Place().ToString(), goal.ToString()));
}

void TapAbout() {
  constexpr int Rounds = 20, MostTaps = 5;
  base::RandomSource& chance = ServerWorld().chance;
  for (int round = 0; round < Rounds; ++round) {
    std::optional<Vec2> goal;
    for (int taps = chance.Range(1, MostTaps); taps > 0; --taps) {
      if (goal) Wait(chance.RangeFloat(0.1f, 1.2f));
      const auto next = Somewhere();
      if (!next) continue;
      if (TapGround(next->x, next->y)) goal = next;  // a tapped person is only looked at
    }
    if (!goal) continue;
    ExpectToStandAt(*goal, "after quick taps on the ground");
    if (!IsOnServerToo()) Mistake("after quick taps on the ground, it stands elsewhere on the server");
    Wait(chance.RangeFloat(0, 0.5f));  // the server tells of that walk's end just now
  }
}

// The server leads the player there, and may get the tap only after sending the next corner. On a slow line it is then
// ahead of the game, and has to come back.
void TurnOffOnTheWayToAQuest() {
  constexpr const char* Sheep = "Widget_QuestItem[走失的羊]";
  constexpr int Rounds = 8, Lost = 3;
  for (int sheep = 0; sheep < Lost; ++sheep) practice::Did(OnServer(), {.what = "COLLECT", .name = "LostSheep"});
  ExpectText(Sheep, "卫兵石头");
  for (int round = 0; round < Rounds; ++round) {
    WalkTo(14, -13);
    Tap(Sheep);
    Wait(ServerWorld().chance.RangeFloat(0.3f, 2));
    const auto goal = Somewhere();
    if (!goal) continue;
    if (!TapGround(goal->x, goal->y)) continue;
    ExpectToStandAt(*goal, "after a tap on the way to a quest");
    Expect("it stands there on the server, too", IsOnServerToo);
  }
}

// Nobody gets past it, even if the ground behind it is tapped on the run.
void TapBehindABarrier() {
  constexpr int Rounds = 10;
  CloseScreens();
  Tap("Widget_Function/Sprite_Dun");
  Tap("Panel_Battle/Single");
  Tap("Panel_DungeonStage/ListItem_DungeonStages#0");
  Tap("Panel_DungeonStage/ListItem_Dungeon#0");
  Tap("Panel_DungeonEntry/Sprite_Entry");
  Arrive();
  if (PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  const auto& barrier = MapManager::LimitList[0];
  const auto [least, most] = barrier.Bounds();
  float x = least.x;  // of the passage that it shuts
  while (x < most.x && !MapManager::IsWalkable({x, 0, most.y})) ++x;
  const Vec2 before{x + 1, most.y + 2}, behind{x + 1, least.y - 2};
  RunTo(before);
  LetGoOfStick();
  int taps = 0;
  for (int round = 0; round < Rounds && barrier.IsClosed(); ++round) {
    TapGround(before.x, before.y + static_cast<float>(round % 2 * 4));
    Wait(0.5f);
    if (!CanTapGround(behind.x, behind.y)) continue;
    TapGround(behind.x, behind.y);
    ++taps;
    Wait(2);
    if (barrier.IsClosed() && Place().y < most.y) throw Lost("it has got past the barrier");
  }
  if (taps == 0 && barrier.IsClosed()) Mistake("the ground behind the barrier can't be tapped");
}

const Chapter chapter("quick-walks", {.tours = OrdinaryTour},
                      {{"the town", TapAbout},
                       {"away from a quest", TurnOffOnTheWayToAQuest},
                       {"a barrier", TapBehindABarrier}});

}  // namespace
}  // namespace tour

// Out of the town: walking, fighting, dying and getting up again.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "tour/player.h"

namespace tour {

static Ptr<Actor> NearestMonster() {
  auto me = PLAYER::CurrentActor();
  Ptr<Actor> nearest;
  float least = 1e9f;
  for (auto& [id, actor] : CharacterManager::m_actor_list) {
    if (!me || !actor || !actor->Info->IsMonster() || actor->IsDead()) continue;
    const Vector3 way = actor->View_Pos() - me->View_Pos();
    if (const float far = std::hypot(way.x, way.z); far < least) {
      least = far;
      nearest = actor;
    }
  }
  if (!nearest) throw Lost("there is no monster far and wide");
  return nearest;
}

static const Step joystick(200, "steering by hand", [] {
  const Vector3 before = PLAYER::CurrentActor()->View_Pos();
  Steer(0.7f, 0.7f, 2);
  Picture("steered");
  if ((PLAYER::CurrentActor()->View_Pos() - before).Length() < 1) throw Lost("the joystick leads nowhere");
});

static const Step fight(210, "a fight", [] {
  const Vector3 there = NearestMonster()->View_Pos();
  WalkTo(there.x, there.z);
  Picture("before the fight");
  for (int blow = 0; blow < 3; ++blow) {
    Tap("Panel_Attack/Sprite_Atk");
    Wait(0.7f);
  }
  Picture("a fight");
  Tap("Panel_Attack/Skill1");
  Wait(0.6f);
  Picture("a skill");
  for (int blow = 0; blow < 25; ++blow) {
    Tap("Panel_Attack/Sprite_Atk");
    Wait(0.5f);
  }
  Picture("after the fight");
});

static const Step death(220, "death, and up again", [] {
  const Vector3 there = NearestMonster()->View_Pos();
  WalkTo(there.x, there.z);
  MakeFrail();
  WaitFor("Panel_Dead", 60);
  Wait(2);
  Picture("dead");
  Tap("Panel_Dead/Sprite_Recall");
  WaitUntilGone("Panel_Dead", 60);
  WaitUntil(
      "the town", [] { return !Sees("Panel_Loading") && Sees("Panel_PlayerInfoSimple"); }, 60);
  Wait(3);
  Picture("alive again");
});

}  // namespace tour

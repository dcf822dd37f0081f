// In the open: steering by hand, death, and getting up again.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "net/requests/mounts.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "tour/player.h"
#include "ui/ui.h"

namespace tour {

// Tries out moving about in the world: by joystick, in the saddle, towards monsters and through a
// door. Steering and death can fail with Lost when the character doesn't move or no enemy is near.
static const Step joystick(125, "steering by hand", [] {
  const Vector3 before = PLAYER::CurrentActor()->View_Pos();
  Steer(0.7f, 0.7f, 2);
  Picture("steered");
  // Compares the places before and after, since a picture alone wouldn't show that the character
  // had moved.
  if ((PLAYER::CurrentActor()->View_Pos() - before).Length() < 1) throw Lost("the joystick leads nowhere");
});

static const Step ride(150, "riding", [] {
  constexpr int Stag = 50001001;
  NET::GAME_REQ::Request_Mount(Stag, true, 0);
  Wait(2);
  Picture("in the saddle");
  Steer(-0.7f, 0.7f, 1.5f);
  Picture("riding");
  NET::GAME_REQ::Request_Mount(Stag, false, 0);
  Wait(2);
  Picture("on foot again");
});

static const Step death(220, "death, and up again", [] {
  MakeFrail();
  // Monsters wander, also to where nobody can follow: towards one after the other, until one has struck.
  for (int i = 0; i < 8 && !UI::IsPanelVisible("Panel_Dead"); ++i) {
    // Searched anew in each round, as the character and the monsters have moved since.
    const auto monster = CharacterManager::GetNearestEnemyInRange(PLAYER::CurrentActor()->Pos(), 90);
    if (!monster) throw Lost("there is no monster far and wide");
    const Vector3 there = monster->View_Pos();
    try {
      WalkTo(there.x, there.z);
    } catch (const Lost&) {
      // Leaves the spot on a diagonal that changes with each round: (-0.7, 0.7), (0.7, 0.7),
      // (-0.7, -0.7), (0.7, -0.7), and from the fifth round on the same again.
      Steer(i % 2 ? 0.7f : -0.7f, i % 4 < 2 ? 0.7f : -0.7f, 3);
    }
    Wait(4);
  }
  WaitFor("Panel_Dead", 60);
  Wait(2);
  Picture("dead");
  Tap("Panel_Dead/Sprite_Recall");
  Arrive();
  Picture("alive again");
});

static const Step door(230, "through a door", [] {
  WalkTo(-1, 11);
  TapPerson("通往 青禾坡");
  Arrive();
  Picture("behind the door");
  // Takes the door back, so that the step ends on the side where it began.
  TapPerson("返回 橡木镇");
  Arrive();
});

}  // namespace tour

// Fighting in the meadow, and what opens around it.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "net/requests/movement.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "tour/player.h"

namespace tour {

// Sends the character to the closest enemy, taps the attack and a skill, lets the automatic hunt
// run and then goes through several screens, with pictures on the way. Only the first step looks
// for a monster; the other two start from wherever the character stands.
static Ref<Actor> NearestMonster() {
  return CharacterManager::GetNearestEnemyInRange(PLAYER::CurrentActor()->Pos(), 90);
}
static void GoToMonster() {
  auto monster = NearestMonster();
  // Ends the step before the null result is dereferenced below.
  if (!monster) throw Lost("there is nobody to fight");
  const std::string name = monster->Info->name;
  NET::GAME_REQ::Move(monster->View_Pos());
  // Each check searches afresh from where the character is by then, so another monster that has
  // come nearer will do as well. A distance of 2.9 ends the wait, 3 does not.
  WaitUntil(
      "to come near a monster",
      [] {
        auto near = NearestMonster();
        return near && Util::Vec2::GetRange(near->Pos(), PLAYER::CurrentActor()->Pos()) < 3;
      },
      40);
}

static const Step fight(140, "a fight", [] {
  GoToMonster();
  Tap("Panel_Attack/Sprite_Atk");
  Wait(0.4f);
  Picture("the first blow");
  // With the tap before the loop this makes five blows, of which only the first has a picture.
  for (int i = 0; i < 4; ++i) {
    Tap("Panel_Attack/Sprite_Atk");
    Wait(0.4f);
  }
  Tap("Panel_Attack/Skill1/Sprite_Icon");
  // One tap serves two pictures, about 0.5 and 2 seconds after it.
  Wait(0.5f);
  Picture("a skill");
  Wait(1.5f);
  Picture("a skill that needs its time");
});

static const Step byItself(141, "fighting by itself", [] {
  Tap("Toggle_AutoHunt");
  Wait(6);
  Picture("the character fights by itself");
  // The same toggle ends the hunt, which would otherwise run on into whatever follows.
  Tap("Toggle_AutoHunt");
});

static const Step menus(145, "the player's own screens", [] {
  Tap("Widget_Hud_Player(Clone)/Texture_job");
  Wait(0.6f);
  Picture("the player's own screens");
  Tap("Widget_Hud_Player(Clone)/Texture_job");
  Wait(0.6f);
  Tap("Widget_Function(Clone)/Sprite_Function");
  Picture("the entries are folded");
  Tap("Widget_Function(Clone)/Sprite_Function");
  Tap("Widget_Function(Clone)/Sprite_Dun");
  Wait(0.5f);
  Picture("dungeons");
  Tap("Panel_Battle/Sprite_Close");
  WaitUntilGone("Panel_Battle");
  Open("Panel_Dead");
  Wait(1.5f);
  Picture("after a defeat");
  Tap("Panel_Dead/Sprite_Recall");
  WaitUntilGone("Panel_Dead");
});

}  // namespace tour

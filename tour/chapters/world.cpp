// In the town and in the open: people, the coach, steering by hand, fighting, death, and doors.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/ledger.h"
#include "tour/chapter.h"
#include "tour/servers.h"
#include "tour/steering.h"

namespace tour {
namespace {

int Experience() { return Coins(CurrenciesType::Exp); }

// Monsters wander, also to where nobody can follow.
void GoToAMonster() {
  // Looks anew at each call, from where the player stands by then, so the enemy found after a walk
  // may be another one.
  const auto nearest = [](float range) {
    return CharacterManager::GetNearestEnemyInRange(PLAYER::CurrentActor()->Pos(), range);
  };
  // Eight tries without success end quietly. The throw below stands outside the try block and so
  // leaves the function, while a walk that gets lost only costs one try.
  for (int tries = 0; tries < 8 && !nearest(3); ++tries) {
    if (!nearest(90)) throw Lost("there is no monster far and wide");
    const Vector3 there = nearest(90)->View_Pos();
    // After a failed walk the joystick frees the hero. Its signs go through the four diagonals:
    // (-0.7, 0.7), (0.7, 0.7), (-0.7, -0.7), (0.7, -0.7), and then from the start.
    try {
      WalkTo(there.x, there.z);
    } catch (const Lost&) { Steer(tries % 2 ? 0.7f : -0.7f, tries % 4 < 2 ? 0.7f : -0.7f, 3); }
  }
}

void Talk() {
  TalkTo("药师 青禾", "Panel_Interaction_Info");
  Picture("a talk", 2);
  HearOut();
  TalkTo("节日使者 雪铃", "Panel_Interaction_Info");  // who has nothing for beginners yet
  HearOut();
  // This needs a hero below level 20, since the notice that the entry opens at 20 is what is read.
  TalkTo("幻境向导", "Panel_Interaction_Info");
  TapAndRead("Panel_Interaction_Info/[幻境]", "[该功能 20 级开放]");
}

void TakeTheCoach() {
  TalkTo("车夫 老驴", "Panel_Interaction_WarpList");
  Tap("Panel_Interaction_WarpList/[青禾坡]");
  Picture("the coach");
  Tap("Panel_Interaction_WarpList/Sprite_Warp");
  Arrive();
  ExpectText("Panel_MiniMap/Label_mapName", "青禾坡");
  constexpr int ToTheCamera = 315;
  // Rounded before it is compared, so 314.6 and 315.4 both pass.
  ExpectEqual(
      "the way it looks", [] { return std::lround(PLAYER::CurrentActor()->lookAngle); }, ToTheCamera);
  Picture("the meadow");
}

void SteerByHand() {
  const Vector3 before = PLAYER::CurrentActor()->View_Pos();
  Steer(0.7f, 0.7f, 2);
  // Any direction will do; only a distance of more than 1 from the old place counts.
  Expect("the joystick leads somewhere", [&] { return (PLAYER::CurrentActor()->View_Pos() - before).Length() > 1; });
}

void Fight() {
  // Taken before the first blow, so that a monster felled by the single taps counts as well as one
  // felled in automatic fighting.
  const int before = Experience();
  GoToAMonster();
  Tap("Panel_Attack/Sprite_Atk");
  Picture("the first blow", 0.4f);
  Tap("Panel_Attack/Skill1/Sprite_Icon");
  Picture("a skill", 0.5f);
  Tap("Toggle_AutoHunt");
  Picture("the character fights by itself", 4);
  ExpectText("Eff_UI_zhandouzhong", "自动战斗中");
  WaitUntil("a monster falls", [&] { return Experience() > before; });
  // The same toggle switches it off again, or the hero would go on fighting in the steps that
  // follow.
  Tap("Toggle_AutoHunt");
}

void DieAndRise() {
  const int diamonds = Diamonds();
  FallInBattle("Panel_Dead");
  Tap("Panel_Dead/[原地复活]");  // possible after a while
  // Both must hold: a living hero behind a panel that stays open is not up again.
  WaitUntil("it is up again", [] { return !PLAYER::CurrentActor()->IsDead() && !Sees("Panel_Dead"); });
  // Rising on the spot must have been free here.
  ExpectEqual("diamonds", Diamonds, diamonds);
  FallInBattle("Panel_Dead");
  Picture("dead", 2);
  ExpectText("Panel_Dead/Sprite_Revive", "立即复活");
  Tap("Panel_Dead/Sprite_Recall");
  Arrive();
  Expect("the player lives", [] { return !PLAYER::CurrentActor()->IsDead(); });
}

// Game and server come to differ on whether the player lives.
void DieBetweenConnections() {
  // Three views have to agree: the game's actor, the server's record and the screen.
  const auto lives = [] { return !PLAYER::CurrentActor()->IsDead() && !OnServer().Dead() && !Sees("Panel_Dead"); };
  OnServer().hp = 0;  // by a blow that is lost with the connection
  if (auto* guest = OnServer().guest) guest->stream->Close();
  WaitFor("Panel_Dead");
  OnServer().fellAt = ServerWorld().now + 60;  // for the server, getting up isn't free yet
  // With no diamonds left, the player can't pay for getting up early either.
  practice::SetCounter(OnServer(), practice::Diamonds, 0);
  Tap("Panel_Dead/[原地复活]");
  // Without this pause, the panel still open from before the tap could satisfy the next wait at
  // once.
  Wait(1);
  WaitFor("Panel_Dead", 3);
  StopServers();
  StartServers();
  WaitUntil("the server has taken it back, alive", [] { return IsInWorld() && IsOnline(); });
  Tap("Panel_Dead/Sprite_Recall");
  Expect("the player lives", lives);
}

void GoThroughDoors() {
  WalkTo(-1, 11);
  TapPerson("通往 青禾坡");
  Arrive();
  Picture("behind the door");
  TapPerson("返回 橡木镇");
  Arrive();
  ExpectText("Panel_MiniMap/Label_mapName", "橡木镇");
}

// A shut door doesn't hold a player who runs into it.
void RunIntoShutDoors() {
  constexpr Vec2 forTheGrown{16, -15}, silent{-2, 13};
  const Vec2 from = Place();
  RunInto(forTheGrown, [] { return Sees("Panel_DungeonToast"); });
  ExpectText("Panel_DungeonToast", "10");  // the level that it asks for
  RunTo(from);

  // The loop ends right after the removal, so neither the unit nor the range is used once the
  // server's units have changed.
  for (const practice::Unit* unit : ServerWorld().In(OnServer().zone))
    if (unit->name == "TownToField") {
      ServerWorld().Remove(unit->id);  // it no longer answers
      break;
    }
  RunAgainst(silent);
}

// The order matters: the coach brings the hero to the meadow, where the steering and the fight
// take place. Where the server is chosen by hand, number 2 picks the second name, 橡木镇.
const Chapter chapter("world", {.player = Newcomer, .server = 2, .line = Bows},
                      {{"a talk", Talk},
                       {"the coach", TakeTheCoach},
                       {"steering by hand", SteerByHand},
                       {"a fight", Fight},
                       {"death, and up again", DieAndRise},
                       {"death between two connections", DieBetweenConnections},
                       {"through a door", GoThroughDoors},
                       {"into shut doors", RunIntoShutDoors}});

}  // namespace
}  // namespace tour

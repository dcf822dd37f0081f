/*
 * Moves the player's character by stick and buttons, going by where the game, not the server, says
 * it stands. RunTowards only turns the stick for the moment, so RunInto, FightUntil and
 * FallInBattle call it again after each short wait until their condition holds, and throw Lost
 * when that takes too long. The stick stays as it was last held: after RunTo, RunInto or CanRun
 * the caller has to let go of it. WearTheBest alone works on the server's side and tells the game
 * what changed.
 */
#include "tour/steering.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/format.h"
#include "features/dungeons/path_points.h"
#include "features/skills/skill_slots.h"
#include "hud/auto_hunt.h"
#include "net/messages/items.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/company.h"
#include "practice/ledger.h"
#include "practice/numbers.h"
#include "scene/map_manager.h"
#include "scene/vek_game_camera.h"
#include "tour/outages.h"
#include "tour/servers.h"
#include "tour/stage.h"

namespace tour {

std::string ButtonOf(int slot) { return Format("Panel_Attack/Skill{0}/Sprite_Icon", slot + 1); }

void WearTheBest() {
  practice::Player& me = OnServer();
  // What is worn has to be noted before Dress changes it. Afterwards only the pieces that the
  // player no longer has stay in the list, and the game is told to drop those before it hears of
  // the new ones.
  PKS_ZC_CARD_REMOVE old;
  for (const PKS_ZC_ITEM& item : me.character->items)
    if (item.equip_index >= 0) old.card_uid_list.push_back(item.uid);
  practice::Dress(me);
  std::erase_if(old.card_uid_list, [&](std::uint64_t uid) { return practice::FindItem(me, uid) != nullptr; });
  me.Send(old);
  for (const PKS_ZC_ITEM& item : me.character->items)
    if (item.equip_index >= 0) practice::Tell(me, item);
  practice::Recount(me);
}

SkillInfo Opening() {
  const AttackList& attacks = PLAYER::CurrentActorInfo()->AttackInfo;
  return SkillInfo(attacks.ChargeAttackID ? attacks.ChargeAttackID : attacks.CurID());
}

Vec2 Place() { return PLAYER::CurrentActor()->Pos(); }

Ref<Actor> NearestFoe() {
  constexpr float FarAndWide = 90;
  return CharacterManager::GetNearestEnemyInRange(Place(), FarAndWide);
}

// Measures from where it stood at first, so trembling on the spot doesn't count. Standing still
// costs the full 0.8 seconds.
bool Runs() {
  const Vec2 before = Place();
  for (float waited = 0; waited < 0.8f; waited += 0.1f) {
    if (Vec2::GetRange(before, Place()) > 0.5f) return true;
    Wait(0.1f);
  }
  return false;
}

bool CanRun() {  // a rock may stop it, but not both ways
  for (const float way : {-1.0f, 1.0f}) {
    HoldStick(0, way);
    if (Runs()) return true;
  }
  return false;
}

// --- running somewhere

static void Push(Vec2 way) {
  // The stick is relative to the camera, so the way over the ground is turned back by the camera's
  // yaw. At yaw 0 a way of (3, 4) holds the stick at (0.6, 0.8).
  const Vector3 stick = Quaternion::Euler(0, -VekGameCamera::Yaw, 0) * Vector3(way.x, 0, way.y).Normalised();
  HoldStick(stick.x, stick.z);
}

void RunTowards(Vec2 there) {
  constexpr float Reached = 0.5f;
  // Makes for the first corner more than 0.5 away: with corners at 0.2, 0.4 and 6 it takes the
  // third. Without a path, or with all corners reached, it goes straight there.
  if (const auto corners = MapManager::GetPath(Place(), there)) {
    const auto isAhead = [](Vec2 corner) { return Vec2::GetRange(corner, Place()) > Reached; };
    if (const auto next = std::ranges::find_if(*corners, isAhead); next != corners->end()) there = *next;
  }
  Push(there - Place());
}

void RunInto(Vec2 door, const std::function<bool()>& isThrough) {
  constexpr float Longest = 120, Step = 0.1f;
  for (float ran = 0; !isThrough(); ran += Step) {
    if (ran > Longest)
      throw Lost(Format("it runs from {0} to {1} and never gets there", Place().ToString(), door.ToString()));
    RunTowards(door);
    Wait(Step);
  }
}

void RunTo(Vec2 there) {
  constexpr double Near = 1;
  RunInto(there, [=] { return Vec2::GetRange(Place(), there) < Near; });
}

void RunAgainst(Vec2 there) {
  constexpr float Longest = 15, Step = 0.1f;
  const Vec2 from = Place();
  // Not getting there is expected here, so this ends quietly after 15 seconds, where RunTo would
  // throw.
  for (float ran = 0; ran < Longest && Vec2::GetRange(Place(), there) > 0.5; ran += Step) {
    RunTowards(there);
    Wait(Step);
  }
  for (const float turn : {50.0f, -50.0f, 0.0f}) {
    // Taken anew for each turn, since the push before may have slid it along the obstacle.
    const Vec2 way = there - Place();
    const Vector3 aside = Quaternion::Euler(0, turn, 0) * Vector3(way.x, 0, way.y);
    Push({aside.x, aside.z});
    Wait(2);
  }
  // The actual test: if it is stuck, this throws Lost.
  RunTo(from);
  LetGoOfStick();
}

// --- a whole fight

// With a skill that reaches so far, if one is ready.
static void Strike(double distance) {
  AwaitTheLine();  // the fight may be over by then
  // The lowest slot that is ready wins, one skill a call. With a cast range of 3 a foe has to be
  // nearer than 2.4.
  for (int slot = 0; slot < PLAYER::MedicineSlot; ++slot) {
    const auto skill = PLAYER::GetBasicSkillInfoBySlot(slot);
    const bool isReady = skill && !skill->IsLocked && !skill->IsOnCD() && skill->CastRange - Closer > distance;
    if (!isReady || !CanTap(ButtonOf(slot))) continue;
    Hold(ButtonOf(slot), 0.05f);  // a tap would be made up for after a victory that comes up under the finger
    return Wait(0.8f);
  }
  if (CanTap(Attack)) Hold(Attack, 1);
}

void FightUntil(const std::function<bool()>& isOver) {
  constexpr float Sight = 12, Longest = 400;
  const float reach = Opening().CastRange - Closer;
  for (float fought = 0; !isOver(); fought += 0.2f) {
    // Each round counts as 0.2, however long its strike took, so this gives up after some 2000
    // rounds.
    if (fought > Longest) throw Lost("the fight has no end");
    if (PLAYER::auto_hunt) throw Lost("the hero fights by itself");
    auto foe = CharacterManager::GetNearestEnemyInRange(Place(), Sight);
    // A dungeon's path goes before foes farther off than 12; those are sought only when there is
    // no path point either.
    const Vec2* next = foe ? nullptr : PLAYER::GetPathPoint();  // of a dungeon
    if (!foe && !next) foe = NearestFoe();
    const double distance = foe ? Vec2::GetRange(foe->Pos(), Place()) : 0;
    if (foe && distance < reach) {
      LetGoOfStick();
      Strike(distance);
    } else if (foe || next) {
      RunTowards(foe ? foe->Pos() : *next);
    } else {
      // Neither foe nor path: it stands and waits for one to appear or for the end.
      LetGoOfStick();
    }
    Wait(0.1f);
  }
  LetGoOfStick();
}

// A player who fights by itself may win all the same. Foes that fell earlier, or have gone home, strike nobody: then it
// runs to the next one.
void FallInBattle(std::string_view screen) {
  constexpr float Longest = 90, Beside = 1.5f, Step = 0.1f;
  if (PLAYER::auto_hunt) Tap("Toggle_AutoHunt");
  for (float stood = 0; !Sees(screen); stood += Step) {
    if (stood > Longest || IsTravelling()) throw Lost("nobody strikes it down");
    // This also stops the tour's own healing, which Frame would otherwise do at less than half
    // health.
    MakeFrail();  // again and again: it heals between two blows
    const auto foe = NearestFoe();
    if (foe && Vec2::GetRange(foe->Pos(), Place()) > Beside) RunTowards(foe->Pos());
    else LetGoOfStick();
    Wait(Step);
  }
  LetGoOfStick();
}

}  // namespace tour

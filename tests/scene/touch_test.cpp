/*
 * Follows a finger from the screen to the game: which touches count for the world, what they hit,
 * and how the joystick moves the player. Touched builds the ground and feeds touches as pixels,
 * Stick adds a joystick that is pushed directly, and Steering adds the grid and runs frames.
 * Results are read from PLAYER and from the actor's positions, cPos for now and dPos for where it
 * is going. These and MapManager's fields are static, so some tests put them back.
 */
#include <gtest/gtest.h>

#include "actors/own_way.h"
#include "actors/zone.h"
#include "engine/controls/events.h"
#include "engine/controls/joystick.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/platform/input_device.h"
#include "engine/platform/window.h"
#include "engine/widgets/widget.h"
#include "engine/world/picking.h"
#include "features/skills/skill_bar.h"
#include "player/joystick.h"
#include "scene/gesture_input_on_phone.h"
#include "scene/map_grid.h"
#include "scene/map_manager.h"
#include "scene/player_joystick.h"
#include "scene/vek_game_camera.h"
#include "scene/walk_ground.h"

namespace {

TEST(WorldTouches, AreThoseThatBeganThere) {
  using enum TouchType;
  struct Step {
    int id;
    TouchType type;
    bool overUI, isTaken;
  };
  // Where a finger goes down decides for its whole stay, and sliding on or off the UI changes
  // nothing. After Up it is forgotten, so a second Up isn't taken. Fingers are kept apart by id,
  // as in the last story.
  const std::vector<Step> stories[] = {
      {{1, Down, true, false}, {1, Move, false, false}, {1, Up, false, false}},
      {{1, Down, false, true},
       {1, Move, true, false},
       {1, Move, false, true},
       {1, Up, true, true},
       {1, Up, true, false}},
      {{1, Down, true, false}, {2, Down, false, true}, {1, Up, true, false}, {2, Move, false, true}},
  };
  for (auto& story : stories) {
    TouchFilter filter;
    for (auto& step : story) EXPECT_EQ(filter.Takes(step.id, step.type, step.overUI), step.isTaken) << int(step.type);
  }
}

struct Touched : Zone {
  Touched() {
    // The collider is found after the ground exists, and its triangles after that. Frames then run
    // before the camera is used to work out pixels.
    Object::Make("ground")->Add<WalkGround>()->SetMap("Town");
    MapManager::FindMeshCollider();
    MapManager::GetMeshTriangle();
    Spawn(20, {2, 0});
    Frame(10);
  }
  // Tests name places in the world; the camera turns them into the pixels that a finger would
  // touch there.
  static Vector2 Pixel(Vector3 place) { return VekGameCamera::inst().mainCamera->WorldToScreen(place).XY(); }
  void Touch(TouchPhase phase, Vector3 place) {
    InputDevice::FeedTouch(3, phase, Pixel(place));
    Frame();
  }
};

TEST(WorldTouches, TellWhoOrWhatWasTouched) {
  Touched zone;
  auto& slime = zone[20];
  // The finger aims 0.4 above the slime's feet, at its body, and so hits the actor and not the
  // ground.
  zone.Touch(TouchPhase::Began, slime.object->Position() + Vector3(0, 0.4f, 0));
  EXPECT_EQ(PLAYER::input_target_actor, &slime);
  EXPECT_TRUE(PLAYER::input_isDown);
  zone.Frame(5);
  EXPECT_NEAR(PLAYER::TouchHoldTime, 5 / 30.0f, 0.05f);
  zone.Touch(TouchPhase::Ended, slime.object->Position());
  EXPECT_EQ(PLAYER::input_target_actor, &slime);
  EXPECT_TRUE(PLAYER::input_isUp);

  // Touching bare ground clears the target and sets the point. The point comes back through pixels
  // and the camera, hence the tolerance.
  zone.Touch(TouchPhase::Began, {-2, 0, 1});
  EXPECT_FALSE(PLAYER::input_target_actor);
  EXPECT_NEAR(Distance(PLAYER::input_point, {-2, 0, 1}), 0, 0.1f);
  zone.Touch(TouchPhase::Ended, {-2, 0, 1});
  EXPECT_NEAR(Distance(PLAYER::input_point, {-2, 0, 1}), 0, 0.1f);

  // The flag is cleared first, so that it could be set again just by the touch that follows.
  PLAYER::isDirtyInput = false;
  VekGameCamera::inst().SetActiveCamaras(false);
  zone.Touch(TouchPhase::Began, {-2, 0, 1});
  EXPECT_FALSE(PLAYER::isDirtyInput) << "a scene is loading";
}

TEST(WorldTouches, AFingerThatIsPushedTapsNothing) {
  Touched zone;
  // A push of 0.1 units still counts as a tap, while 2 units count as steering.
  for (const float push : {0.1f, 2.0f}) {
    zone.Touch(TouchPhase::Began, {-2, 0, 1});
    zone.Touch(TouchPhase::Moved, {-2 + push, 0, 1});
    zone.Touch(TouchPhase::Ended, {-2 + push, 0, 1});
    EXPECT_EQ(PLAYER::input_hasSteered, push > 1) << push;
  }
}

struct Stick : Touched {
  Ref<PlayerJoystick> player;
  Ref<Joystick> stick;
  Stick() {
    auto object = Object::Make("VirtualJoystick");
    stick = Object::Make("ActorJoystick", object)->Add<Joystick>();
    stick->object->Add<JoystickFadeInOut>();
    player = object->Add<PlayerJoystick>();
    // The joystick events are called by hand. Start comes before the first move, as it begins a
    // new push.
    player->JoystickStart(*stick);
  }
  void Push(float x, float y) {
    stick->axis = {x, y};
    player->JoystickMove(*stick);
  }
  Vec2 Ahead() { return (*this)[Me].Info->dPos - (*this)[Me].Pos(); }  // how far the last push leads
};

TEST(PlayersJoystick, UpWalksAwayFromTheCamera) {
  // Equal parts of +x and -y mean that up on the stick is a diagonal of the map, because the
  // camera looks along it.
  Stick zone;
  zone.Push(0, 1);
  const Vec2 way = zone.Ahead();
  EXPECT_GT(way.x, 0.1f);
  EXPECT_NEAR(way.x, -way.y, 0.01f);
  EXPECT_TRUE(PLAYER::JoystickTouchMoved);
}

struct Steering : Stick {
  Steering() { MapManager::LoadGrid("Town"); }
  void Stand(Vec2 place) {
    // Both cPos and dPos are set, or the hero would walk on towards its earlier goal. Going idle
    // first ends what it was doing.
    Actor& me = (*this)[Me];
    me.ChangeToIdle();
    me.Info->cPos = me.Info->dPos = place;
    me.BindPosition(true);
  }
  Vec2 PushFor(float seconds, float x, float y) {
    // The stick is pushed anew before each frame, as a resting thumb does, because one push orders
    // just one short step.
    for (float pushed = 0; pushed < seconds; pushed += 1 / 30.0f) {
      Push(x, y);
      Frame();
    }
    return (*this)[Me].Pos();
  }
};

TEST(PlayersJoystick, BringsAHeroOffTheGroundBack) {
  Steering zone;
  const Vector3 edge = *MapManager::NearestGround({60, 0, 60});
  for (const float way : {-1.0f, 1.0f}) {  // wherever it pushes
    // Two units beyond the nearest ground on both axes is off the map, which the assertion makes
    // sure of. Pushing either way must lead back within three seconds.
    zone.Stand({edge.x + 2, edge.z + 2});
    ASSERT_FALSE(MapManager::IsWalkable(zone[zone.Me].View_Pos()));
    zone.PushFor(3, 0, way);
    EXPECT_TRUE(MapManager::IsWalkable(zone[zone.Me].View_Pos()));
  }
}

TEST(PlayersJoystick, AClosedAreaLetsNobodyInButEverybodyOut) {
  Steering zone;
  // The area covers x from 2 to 9. Up leads towards larger x, so from 0 the hero stops before 2,
  // and from 3 the opposite push leads out.
  MapManager::LimitList = {{.LeftDown = {2, -9}, .RightDown = {9, -9}, .LeftUp = {2, 9}, .RightUp = {9, 9}}};
  zone.Stand({0, 0});
  EXPECT_LT(zone.PushFor(3, 0, 1).x, 2);
  zone.Stand({3, 0});  // led there, or knocked
  EXPECT_LT(zone.PushFor(3, 0, -1).x, 2);
  MapManager::ClearLimitArea();
}

// In a corner these lead to and fro.
TEST(PlayersJoystick, TinyStepsDontTurnTheHero) {
  Steering zone;
  zone.Stand({7, 2});
  zone.PushFor(0.3f, 0, 1);
  const Actor& me = zone[zone.Me];
  const Vec2 goal = me.Info->dPos;
  // A step of 0.1 against the present direction is too small to count, so the goal ordered before
  // stays.
  NET::GAME_REQ::Move({me.Pos().x - 0.1f, 0, me.Pos().y});
  EXPECT_EQ(me.Info->dPos, goal);
}

TEST(PlayersJoystick, AJourneyThatHasBegunGoesOn) {
  Steering zone;
  zone.Stand({60, 60});
  // The state is forced after the hero has been placed, since Stand would set it back to idle.
  zone[zone.Me].ChangeState(CharacterState::WRAP, true);
  zone.PushFor(0.1f, 0, 1);
  EXPECT_EQ(zone[zone.Me].State(), CharacterState::WRAP);
  EXPECT_FALSE(zone[zone.Me].m_current_animID.starts_with("run"));
}

TEST(PlayersJoystick, RemembersWishesWhileTheCharacterIsHeld) {
  Stick zone;
  PLAYER::isPlayingSkill = true;
  zone.Push(0.5f, 0);
  // While a skill plays, moves are queued. The same push again and one 0.04 away add nothing, but
  // 0.6 does. JoystickStart forgets the last push, so the same 0.6 counts again.
  zone.Push(0.5f, 0);
  zone.Push(0.54f, 0);
  EXPECT_EQ(PLAYER::LocalMoveQueue.size(), 1u) << "only a clear change is a new wish";
  zone.Push(0.6f, 0);
  EXPECT_EQ(PLAYER::LocalMoveQueue.size(), 2u);
  zone.player->JoystickStart(*zone.stick);
  zone.Push(0.6f, 0);
  EXPECT_EQ(PLAYER::LocalMoveQueue.size(), 3u) << "a new push is a new wish";
}

TEST(PlayersJoystick, OrdersNoStepThroughAWallWhenAFrameIsLong) {
  Stick zone;
  // After a frame of half a second the step is still 20/30, as for a thirtieth of a second, and
  // not fifteen times as long.
  Window::Frame(0.5);
  zone.Push(0, 1);
  EXPECT_NEAR(zone.Ahead().magnitude(), 20 / 30.0f, 0.01f);
}

TEST(PlayersJoystick, AThumbAtRestMakesNobodyRunOnTheSpot) {
  Steering zone;
  MapManager::m_ZoneData = DataListManager::inst.GetData("Zone", "Town");
  zone.Stand({7, 2});
  // A reference, so both checks below read the clip of that moment.
  const std::string& clip = zone[zone.Me].m_current_animID;
  zone.PushFor(0.5f, 0, 1);
  EXPECT_EQ(clip, "run_std");
  zone.PushFor(0.5f, 0, 0);
  EXPECT_EQ(clip, "std");
  // The zone's data is static and would otherwise reach the tests that run later.
  MapManager::m_ZoneData = {};
}

TEST(PlayersJoystick, AKnockThrowsTheHeroOnlyOnceTheStickIsReleased) {
  constexpr Vec2 Place(7, 2), Thrown(7, 4);
  for (const bool isHeld : {true, false}) {
    Steering zone;
    zone.Stand(Place);
    // A visible stick counts as held, and the knock leaves the hero at (7, 2). Once it is released
    // the same knock carries it to (7, 4).
    zone.stick->areaAlpha = 1;
    if (!isHeld) PLAYER::DisableJoystickFadeOut();
    zone.Walk(Zone::Me, Place, Thrown, 0.2f, PKS_ZC_FieldObject_MOVE::MoveType::KnockFly);
    zone.Run(1);
    EXPECT_EQ(zone[Zone::Me].Pos(), isHeld ? Place : Thrown);
  }
}

TEST(PlayersJoystick, FadesOutAndIsOff) {
  Stick zone;
  auto fade = zone.stick->object->Get<JoystickFadeInOut>();
  zone.stick->areaAlpha = 0;
  // Mode 1 fades in and switches the stick on; mode 2 fades out and switches it off at the end. A
  // second is enough for either.
  fade->Mode = 1;
  zone.Run(1);
  EXPECT_GE(zone.stick->areaAlpha, 1);
  EXPECT_TRUE(zone.stick->IsEnabled());
  fade->Mode = 2;
  zone.Run(1);
  EXPECT_FALSE(zone.stick->IsEnabled());
  EXPECT_EQ(zone.stick->areaAlpha, 0);
}

}  // namespace

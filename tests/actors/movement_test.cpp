/*
 * Sends actors on their ways and compares where they stand after a given time. Ways, stops and
 * revivals from the server come in through Walk and Receive, while the hero's own wishes go
 * through NET::GAME_REQ. The first tests look at positions, states and visibility. The
 * WhereTheHeroWalks tests also look at what the server is told: Told reports in each frame, and
 * Places takes out what was sent since it was last called. That is why Places is often called just
 * to discard earlier reports before the step that matters.
 */
#include "actors/journeys.h"
#include "actors/message_handlers.h"
#include "actors/own_way.h"
#include "actors/zone.h"
#include "config/world_types.h"
#include "features/arena/jjc_manager.h"
#include "features/quests/quest_manager.h"
#include "features/skills/skill_bar.h"
#include "net/messages/quests.h"
#include "net/messages/world.h"
#include "net/peer.h"
#include "net/requests/world.h"
#include "player/player.h"
#include "scene/drawn_grid.h"
#include "scene/map_grid.h"
#include "scene/map_manager.h"

using Move = PKS_ZC_FieldObject_MOVE::MoveType;

TEST(ActorMovement, OthersArriveWhenTheServerSays) {
  Zone zone;
  zone.Spawn(20, {0, 2});
  zone.Frame();
  // Eight units in two seconds: after one second x is about 4. The later check comes 2.1 seconds
  // after the start, when the end must be reached exactly.
  zone.Walk(20, {0, 2}, {8, 2}, 2);
  zone.Frame();
  EXPECT_EQ(zone[20].State(), CharacterState::RUN);
  zone.Run(1);
  EXPECT_NEAR(zone[20].Pos().x, 4, 0.3f);
  EXPECT_NEAR(zone[20].object->Euler().y, 90, 1);
  zone.Run(1.1f);
  EXPECT_EQ(zone[20].Pos(), Vec2(8, 2));
  EXPECT_EQ(zone[20].State(), CharacterState::IDLE);
}

TEST(ActorMovement, AnActorCalledBackRunsNoFurther) {
  Zone zone;
  zone.Spawn(20, {0, 2});
  zone.Frame();
  zone.Walk(20, {0, 2}, {8, 2}, 2);
  zone.Run(0.5f);
  const float x = zone[20].Pos().x;
  // This way is 0.1 long and takes about one frame. The first way to x = 8 would have 1.5 seconds
  // left, so a second of running would show if it went on.
  zone.Walk(20, {x, 2}, {x + 0.1f, 2}, 0.03f);
  zone.Run(1);
  EXPECT_NEAR(zone[20].Pos().x, x + 0.1f, 0.01f);
}

// On a late line each leg comes at another moment, and begins at a place that the actors haven't reached yet.
TEST(ActorMovement, OthersGoAroundAHouse) {
  Zone zone;
  // Rows and columns 1 to 3 are blocked, which leaves the outer ring as the way from corner to
  // corner.
  const DrawnGrid houseInTheMiddle({".....",  //
                                    ".###.",  //
                                    ".###.",  //
                                    ".###.",  //
                                    "....."});
  zone.Spawn(20, {0, 0});
  zone.Frame();
  const auto run = [&](float seconds) {
    // The place is checked after each frame, since a shortcut through the house would still end at
    // the right corner.
    for (float passed = 0; passed < seconds; passed += Time::Frame()) {
      zone.Frame();
      const Vec2 at = zone[20].Pos();
      // A place is inside the house when both coordinates lie in this range: (2, 2) fails, while
      // (4, 2) on the ring passes.
      const auto isBetweenWalls = [](float value) { return 0.7f < value && value < 3.3f; };  // a corner may be brushed
      EXPECT_FALSE(isBetweenWalls(at.x) && isBetweenWalls(at.y)) << at.ToString();
    }
  };
  zone.Walk(20, {0, 0}, {4, 0}, 1);
  run(0.5f);
  // The second leg comes halfway through the first, when the actor is near (2, 0). Going straight
  // to (4, 4) from there would cut through the house.
  zone.Walk(20, {4, 0}, {4, 4}, 1);
  run(1.5f);
  EXPECT_EQ(zone[20].Pos(), Vec2(4, 4));

  zone.Walk(20, {4, 4}, {0, 4}, 1);
  run(0.5f);
  zone.Walk(20, {0, 4}, {0, 0}, 1);
  run(0.2f);
  // The leg down to (0, 0) is already waiting at this moment, and the stop has to drop it as well.
  zone.Receive(PKS_ZC_CHARACTER_STOP{.instance_id = 20, .position = {{.x = 1, .y = 4}}});
  run(1);
  EXPECT_GT(zone[20].Pos().y, 3) << "who is stopped before the corner doesn't go on";

  zone.Walk(20, {0, 4}, {0, 0}, 1);
  run(2);
  EXPECT_EQ(zone[20].Pos(), Vec2(0, 0));
  // The actor stands at (0, 0), a whole side of the house away from where this way begins.
  zone.Walk(20, {0, 4}, {4, 4}, 1);
  zone.Frame(2);
  EXPECT_GT(zone[20].Pos().y, 3) << "who would have far to go around it begins in the right place";

  zone.Walk(20, {0, 2}, {4, 2}, 0.5f, Move::KnockFly);
  // Run is used instead of the local run, because this flight may cross the house. It leads from
  // about y = 4 to y = 2 in 0.5 seconds, so after 0.4 seconds y is about 4 - 0.8 * 2 = 2.4.
  zone.Run(0.4f);
  EXPECT_NEAR(zone[20].Pos().y, 2.4f, 0.4f) << "who is thrown flies straight on";
}

// After a standstill a whole way comes at once. Straight to its end it might lead through houses.
TEST(ActorMovement, AnUnseenActorWalksItsLatestLeg) {
  Zone zone;
  zone.Spawn(20, {0, 0});
  zone.Frame();
  zone[20].IsVisible = false;
  zone.Walk(20, {0, 0}, {4, 0}, 1);
  zone.Walk(20, {4, 0}, {4, 4}, 1);
  zone.Walk(20, {4, 4}, {0, 4}, 1);
  // Half of the third leg's second has passed: x is halfway from 4 to 0, and y is exactly 4. An
  // actor still busy with the first two legs would be elsewhere.
  zone.Run(0.5f);
  EXPECT_NEAR(zone[20].Pos().x, 2, 0.4f);
  EXPECT_EQ(zone[20].Pos().y, 4);
}

TEST(ActorMovement, TheMoveOfANewcomerBeginsWhenItIsThere) {
  Zone zone;
  PKS_ZC_MONSTER_INFO monster{.instance_id = 20, .type_id = 5001, .hp = 9, .hp_max = 9, .pos = {{.x = 0, .y = 2}}};
  // The way comes in the same message as the monster itself, so it has to wait until the actor
  // exists. The 0.3 seconds beyond its duration leave room for that.
  zone.Receive(PKS_ZC_MONSTER_SIMPLE_INFO{.monsterInfo = monster,
                                          .moveInfo = {{.destX = 4, .destY = 2, .speedScale = 1, .duration = 1}}});
  zone.Run(1.3f);
  EXPECT_EQ(zone[20].Pos(), Vec2(4, 2));
}

TEST(ActorMovement, ThePlayerWalksAtItsOwnSpeed) {
  Zone zone;
  NET::GAME_REQ::Move({5, 0, 0});
  zone.Run(1.0f);
  // The hero needs 0.32 seconds for a unit, which makes 3.125 units in the first second. The whole
  // way of 5 takes 1.6 seconds, so it is over after two.
  EXPECT_NEAR(zone[Zone::Me].Pos().x, 1 / 0.32f, 0.2f);
  zone.Run(1);
  EXPECT_EQ(zone[Zone::Me].Pos(), Vec2(5, 0));
}

TEST(ActorMovement, AWalkIsTimedToMatchTheServers) {
  // The server's duration is scaled by the two lengths: 2 * 10.5 / 10 = 2.1, and 0.4 * 3.5 / 2 =
  // 0.7. A client way that is 3 units longer isn't stretched but snaps. The third case is longer
  // by three quarters, but that is just 1.5 units, so it doesn't snap. A server length of zero
  // must not be divided by, and leaves the duration as it is.
  const struct {
    float server, client, duration, expected;
    bool snap;
  } cases[] = {
      {10, 10.5f, 2, 2.1f, false},
      {10, 13, 2, 2, true},
      {2, 3.5f, 0.4f, 0.7f, false},
      {0, 3, 2, 2, false},  // there is no such way on the server
  };
  for (auto& c : cases) {
    auto timing = NET::GAME_RES::TimeMove(c.server, c.client, c.duration);
    EXPECT_FLOAT_EQ(timing.duration, c.expected) << c.client;
    EXPECT_EQ(timing.snap, c.snap) << c.client;
  }
}

TEST(ActorMovement, SenselessMovesDontMoveAnybody) {
  Zone zone;
  zone.Spawn(20, {1, 2});
  zone.Frame();
  // A place computed from such a goal would be NaN or infinite as well, so the move has to be
  // dropped as a whole.
  zone.Walk(20, {1, 2}, {NAN, 2}, 1);
  zone.Walk(20, {1, 2}, {INFINITY, 2}, 1);
  zone.Run(0.5f);
  EXPECT_EQ(zone[20].Pos(), Vec2(1, 2));
}

TEST(ActorMovement, KindsOfMoves) {
  Zone zone;
  zone.Spawn(20, {2, 0});
  zone.Frame();
  const float looked = zone[20].lookAngle;
  zone.Walk(20, {9, 9}, {4, 0}, 0.2f, Move::KnockFly);  // neither rescaled nor turned
  zone.Frame();
  EXPECT_EQ(zone[20].State(), CharacterState::KNOCKFLY);
  EXPECT_EQ(zone[20].lookAngle, looked);
  // The message claims a start at (9, 9). The actor keeps its own place and flies from there.
  EXPECT_EQ(zone[20].Info->cPos, Vec2(2, 0));
  zone.Run(0.3f);
  EXPECT_EQ(zone[20].Pos(), Vec2(4, 0));

  zone.Walk(20, {3, 0}, {1, 0}, 1, Move::Charge);  // stands where the server says; a skill will move it
  // No frame has run yet: the charge puts the actor at its start as the message is handled, and
  // the goal (1, 0) is left alone.
  EXPECT_EQ(zone[20].Pos(), Vec2(3, 0));
  EXPECT_EQ(zone[20].CurState(), CharacterState::IDLE);
}

TEST(ActorMovement, Bearings) {
  // Bearings run clockwise from the positive y axis. Straight along that axis gives 360 and not 0,
  // which matters to code that compares angles.
  const std::pair<Vec2, float> cases[] = {{{0, 1}, 360}, {{1, 0}, 90}, {{-1, 0}, 270}, {{0, -1}, 180}, {{1, 1}, 45}};
  for (auto& [direction, angle] : cases) EXPECT_FLOAT_EQ(ActorMovement::BearingOf(direction), angle);

  Zone zone;
  Actor& me = zone[Zone::Me];
  // From 350 to 10 it is 20 degrees upwards across the full circle, but 340 downwards. A single
  // short step shows which way was chosen.
  me.forward.y = 350;
  me.lookAngle = 10;
  me.TurnToLookAngle(1.0f / 30);
  EXPECT_GT(me.forward.y, 350);  // the short way
}

TEST(ActorMovement, AnActorThatStopsNearbyIsSeen) {
  // Each place gets its own zone, because the actor has to start out of sight again. The second
  // one has negative coordinates.
  for (const Vec2 place : {Vec2{5, 0}, Vec2{-1, -1}}) {
    Zone zone;
    zone.Enter(8, {40, 0});
    zone.Frame(2);
    EXPECT_FALSE(zone[8].IsVisible);
    zone.Receive(PKS_ZC_CHARACTER_STOP{.instance_id = 8, .position = {{.x = place.x, .y = place.y}}});
    zone.Frame(2);
    EXPECT_TRUE(zone[8].IsVisible);
  }
}

// One long frame brings a way and its end at once.
TEST(ActorMovement, AStopThatComesWithItsMoveCounts) {
  Zone zone;
  zone.Spawn(20, {0, 2});
  zone.Frame();
  zone.Walk(20, {0, 2}, {4, 2}, 1);
  // No frame runs between the two messages. The stop names a place short of the way's end, so the
  // result shows which of them counted.
  zone.Receive(PKS_ZC_CHARACTER_STOP{.instance_id = 20, .position = {{.x = 3, .y = 2}}});
  zone.Run(0.5f);
  EXPECT_TRUE(zone[20].IsVisible);
  EXPECT_EQ(zone[20].Pos(), Vec2(3, 2));
}

TEST(ActorMovement, AnActorRevivedOutOfSightCanWalkIntoView) {
  Zone zone;
  zone.Enter(8, {5, 0});
  zone.Frame(2);
  zone[8].ChangeState(CharacterState::DEAD, true);
  zone.Run(0.5f);
  // The revival puts the actor 40 units away, out of sight. The walk that follows begins at x = 9
  // and must bring it back into view from there.
  zone.Receive(PKS_ZC_REVIVE{.result = 1, .instance_id = 8, .revivePosX = 40, .revivePosY = 0});
  zone.Run(0.5f);
  zone.Walk(8, {9, 0}, {5, 0}, 1);
  zone.Run(0.5f);
  EXPECT_TRUE(zone[8].IsVisible);
}

TEST(ActorMovement, AStopOrRevivalAtNoValidPlaceMovesNobody) {
  constexpr float Nowhere = std::numeric_limits<float>::quiet_NaN();
  Zone zone;
  zone.Enter(8, {5, 0});
  zone.Frame(2);
  zone.Receive(PKS_ZC_CHARACTER_STOP{.instance_id = 8, .position = {{.x = Nowhere, .y = 0}}});
  zone.Frame();
  EXPECT_EQ(zone[8].Pos(), Vec2(5, 0));
  // The actor has to be dead for the revival to matter. What is checked is its place, which must
  // still be a valid one.
  zone[8].ChangeState(CharacterState::DEAD, true);
  zone.Run(0.5f);
  zone.Receive(PKS_ZC_REVIVE{.result = 1, .instance_id = 8, .revivePosX = Nowhere, .revivePosY = 0});
  zone.Run(0.5f);
  EXPECT_EQ(zone[8].Pos(), Vec2(5, 0));
}

TEST(ActorMovement, StoppingMakesPeopleGreetAndEndsThePath) {
  Zone zone;
  zone.Receive(PKS_ZC_NPC_INFO{.instance_id = 50, .npcName = "ZhenZhang", .x = 4, .y = 0});
  zone.Frame();
  NET::GAME_REQ::Move({2, 0, 0});
  // The way of 2 units takes 0.64 seconds, so the hero has come to rest two units from the person.
  zone.Run(0.9f);
  EXPECT_TRUE(zone[50].isSTD_1);
  // The flag is set first, and the clip is expected one frame later.
  zone.Frame();
  EXPECT_EQ(zone[50].m_current_animID, "std_1");
  zone.Run(10.5f);
  EXPECT_FALSE(zone[50].isSTD_1);
  EXPECT_EQ(zone[50].m_current_animID, "std");

  MapManager::LoadGrid("Town");
  NET::GAME_REQ::WalkTo({7, 0, 2});
  zone.Run(0.3f);
  EXPECT_TRUE(PLAYER::IsFindPathInClient());
  NET::GAME_REQ::Request_Trigger(50);
  // The server's stop has to end the path that the client found itself, or the hero would walk on
  // to (7, 2).
  zone.Receive(PKS_ZC_CHARACTER_STOP{.instance_id = Zone::Me, .position = {{.x = 3, .y = 0}}});
  zone.Frame();
  EXPECT_FALSE(PLAYER::IsFindPathInClient());
  EXPECT_EQ(zone[Zone::Me].State(), CharacterState::IDLE);
}

TEST(ActorMovement, ATapBesideTheHeroStopsIt) {
  Zone zone;
  NET::GAME_REQ::Move({9, 0, 0});
  zone.Run(1);
  const float x = zone[Zone::Me].Pos().x;
  // The hero was heading for x = 9. The near tap has to replace that goal, though it hardly asks
  // for a step.
  NET::GAME_REQ::Move({x + 0.2f, 0, 0});
  zone.Run(1);
  EXPECT_NEAR(zone[Zone::Me].Pos().x, x, 0.3f);
}

TEST(ActorMovement, TheNextTapOnTheRunFindsAWayToo) {
  Zone zone;
  MapManager::LoadGrid("Town");
  // Five frames aren't enough to reach any of these places, so the second and third tap come on
  // the run.
  for (const Vec2 place : {Vec2(7, 2), Vec2(6, 8), Vec2(3, -7)}) {
    NET::GAME_REQ::WalkTo({place.x, 0, place.y});
    zone.Frame(5);
    EXPECT_TRUE(PLAYER::IsFindPathInClient());
  }
  constexpr Vec2 back(6, 8);
  NET::GAME_REQ::Request_AutoPathFinding("ZhenZhang", PathTarget::Npc);
  // The goal equals the second tap above. The server's way there must be followed even though the
  // hero was sent to that place before.
  zone.Walk(Zone::Me, zone[Zone::Me].Pos(), back, 1);
  EXPECT_EQ(zone[Zone::Me].Info->dPos, back) << "the way to a quest begins where the player has come from";
}

// --- what game and server tell each other of the hero's ways

namespace {

// A zone in which the hero's ways are also reported to the server, as in the running game.
struct Told : Zone {
  Told() {
    // The move point is kept outside the zone, so it is cleared here before the test sets its own.
    NET::GAME_REQ::ResetMovePoint();
    Object::Make("reports")->Add<Reports>();
  }
  struct Reports final : Component {
    // Process decides when a report is due, and it needs the time that has passed, so it is called
    // once in each frame.
    void Frame() override { NET::GAME_REQ::Process(Time::Frame()); }
  };
  std::vector<Vec2> Places() {  // the places that the server has been told since
    // Sent hands over one message after another until none is left. A second call therefore
    // returns just what was sent in between.
    std::vector<Vec2> places;
    while (const auto step = Sent<PKS_CZ_CHARACTER_MOVE>()) places.push_back({step->x, step->y});
    return places;
  }
  void StopAt(Vec2 at) { Receive(PKS_ZC_CHARACTER_STOP{.instance_id = Me, .position = {{.x = at.x, .y = at.y}}}); }
  // The seconds say how long the zone runs, not how long the way takes: RunTo({9, 0}, 1) leaves
  // the hero at about x = 3.1.
  void RunTo(Vec2 goal, float seconds) {
    NET::GAME_REQ::Move({goal.x, 0, goal.y});
    Run(seconds);
  }
};

// The game minds how long the server has been silent.
struct ToldOverALine : Told {
  Peer server;
  ToldOverALine() { EXPECT_TRUE(server.TakeIn()); }
  void HearAWord() {
    // Sends a heartbeat and runs until it has come in, so that the silence is counted from a known
    // moment.
    server.Send(PKS_ZC_HEARTBEAT{});
    EXPECT_TRUE(RunUntil([] { return NET::m_protocol->Silence() == 0; }));
  }
};

}  // namespace

TEST(WhereTheHeroWalks, TheServerHearsOfTheLatestPointFiveTimesASecond) {
  Told zone;
  // About thirty taps, one in each frame, fill one second, but just about five of them may be
  // reported.
  for (float x = 0.3f; x < 9; x += 0.3f) zone.RunTo({x, 0}, 1 / 30.f);
  EXPECT_NEAR(static_cast<double>(zone.Places().size()), 5, 1);
  zone.RunTo({9, 4}, 0.3f);
  EXPECT_EQ(zone.Places(), std::vector{Vec2(9, 4)});

  NET::GAME_REQ::ForceSendMove();
  // The forced report is held back while the map changes, and goes out in the first frame
  // afterwards. It must not be lost or sent twice.
  PLAYER::MapTransforming = true;
  zone.Run(1);
  EXPECT_TRUE(zone.Places().empty()) << "it is on its way to another zone";
  PLAYER::MapTransforming = false;
  zone.Frame();
  EXPECT_EQ(zone.Places(), std::vector{Vec2(9, 4)});
  zone.Run(1);
  EXPECT_TRUE(zone.Places().empty()) << "once";
}

TEST(WhereTheHeroWalks, TheServerHearsOfEveryStop) {
  Told zone;
  Actor& me = zone[Zone::Me];
  zone.RunTo({9, 0}, 1);
  EXPECT_EQ(zone.Places(), std::vector<Vec2>({{9, 0}}));
  // The server still believes that the hero runs to (9, 0). Since the skill stops it, its real
  // place has to be reported.
  me.ChangeState(CharacterState::SKILL, true);  // a late answer
  zone.Run(0.3f);
  EXPECT_EQ(zone.Places(), std::vector<Vec2>({me.Pos()}));
  // Shows that the hero really stopped on the way; otherwise a report of its place would prove
  // little.
  EXPECT_LT(me.Pos().x, 4);

  zone.RunTo({0, 9}, 0.4f);
  EXPECT_EQ(zone.Places(), std::vector<Vec2>({{0, 9}}));
}

// Whether the server reports a walk's end, repeats each step, or does neither.
TEST(WhereTheHeroWalks, ServerMovesDontOverrideThePlayersOwn) {
  Told zone;
  Actor& me = zone[Zone::Me];
  zone.RunTo({9, 0}, 1);
  zone.StopAt({1, 0});
  zone.Walk(Zone::Me, {1, 0}, {5, 5}, 2);
  zone.Frame(2);
  EXPECT_TRUE(me.IsMove());
  EXPECT_EQ(me.Info->dPos, Vec2(9, 0));
  // The hero's way of 9 units takes 2.88 seconds. By now about 3.3 have passed, so it has rested
  // for less than half a second when the server's next way comes in.
  zone.Run(2.2f);
  zone.Walk(Zone::Me, {1, 0}, {5, 5}, 2);
  zone.Run(1.5f);
  EXPECT_EQ(me.Pos(), Vec2(9, 0)) << "it has only just arrived";

  // Drops the reports of the hero's own walk, so that the check after the loop covers the led legs
  // alone.
  zone.Places();
  for (const Vec2 corner : {Vec2(9, 3), Vec2(5, 3)}) {
    zone.Walk(Zone::Me, me.Pos(), corner, 1);
    // The leg takes about a second. The hero then stands at the corner for the rest of the time,
    // and that pause mustn't cause a report.
    zone.Run(1.8f);
    EXPECT_EQ(me.Pos(), corner) << "who has rested is led, and goes on with the next leg";
  }
  EXPECT_TRUE(zone.Places().empty()) << "a word of its own would end the way";
}

TEST(WhereTheHeroWalks, AHeroAskingToBeLedWaitsForTheServer) {
  Told zone;
  Actor& me = zone[Zone::Me];
  zone.RunTo({9, 0}, 1);
  zone.Places();
  NET::GAME_REQ::Request_AutoPathFinding("ZhenZhang", PathTarget::Npc);
  const Vec2 place = me.Pos();
  // The hero was on a walk of its own. The request ends it where the hero stands, and that place
  // is reported once so that the server can lead on from there.
  zone.Run(0.8f);
  EXPECT_EQ(me.Pos(), place);
  EXPECT_EQ(zone.Places(), std::vector<Vec2>({place}));
  zone.Walk(Zone::Me, place, {3, 6}, 1);
  zone.Run(0.5f);
  EXPECT_EQ(me.Info->dPos, Vec2(3, 6));
  // A tap ends the leading: the server's next leg to (9, 9) comes too late and is ignored.
  zone.RunTo({0, 0}, 0.3f);
  zone.Walk(Zone::Me, {3, 6}, {9, 9}, 1);
  zone.Run(0.3f);
  EXPECT_EQ(me.Info->dPos, Vec2(0, 0)) << "the last wish counts";
}

// On a late line the server has the hero further on: to stand and report its place would bring it back.
TEST(WhereTheHeroWalks, ALedHeroRunsOnUntilTheNextWayBegins) {
  Told zone;
  const Actor& me = zone[Zone::Me];
  NET::GAME_REQ::Request_AutoPathFinding("ZhenZhang", PathTarget::Npc);
  zone.Walk(Zone::Me, {0, 0}, {9, 0}, 2);
  zone.Run(0.5f);
  zone.Places();
  // The same request as before, but now the hero is being led. It must neither stop nor report,
  // unlike a hero that was walking on its own.
  NET::GAME_REQ::Request_AutoPathFinding("ZhenZhang", PathTarget::Npc);
  zone.Run(0.5f);
  EXPECT_TRUE(me.IsMove());
  EXPECT_TRUE(zone.Places().empty());
  zone.Walk(Zone::Me, me.Pos(), {9, 9}, 2);
  zone.Frame();
  EXPECT_EQ(me.Info->dPos, Vec2(9, 9));
}

// The server was told of that place before it led the player away.
TEST(WhereTheHeroWalks, TurningBackToTheStartIsReportedAtOnce) {
  Told zone;
  NET::GAME_REQ::Request_AutoPathFinding("ZhenZhang", PathTarget::Npc);
  zone.Walk(Zone::Me, {0, 0}, {9, 0}, 2);
  zone.Run(1);
  zone.Places();
  // The goal equals a place that was reported earlier, so comparing it with the last report would
  // make it look like no news.
  zone.RunTo({0, 0}, 0.3f);
  EXPECT_EQ(zone.Places(), std::vector<Vec2>({{0, 0}}));
}

// On a late line the server leads it from where it has it, which may be a few steps on.
TEST(WhereTheHeroWalks, ALedHeroRunsToCatchUpInsteadOfJumping) {
  Told zone;
  const Actor& me = zone[Zone::Me];
  NET::GAME_REQ::Request_AutoPathFinding("ZhenZhang", PathTarget::Npc);
  // The way begins 3 units ahead of the hero, which still stands at (0, 0).
  zone.Walk(Zone::Me, {3, 0}, {5, 0}, 0.6f);
  float x = 0;
  for (int frame = 0; frame < 60; ++frame) {
    zone.Frame();
    // The difference is the step made in this frame. At 30 frames a second, 0.3 allows up to 9
    // units a second, enough to catch up but less than the gap of 3 units.
    EXPECT_LT(me.Pos().x - std::exchange(x, me.Pos().x), 0.3f);
  }
  EXPECT_EQ(me.Pos(), Vec2(5, 0));
  // Now 25 units lie between the hero and the start of the way. That is too far to catch up, so
  // here the jump is wanted.
  zone.Walk(Zone::Me, {30, 0}, {32, 0}, 0.6f);
  zone.Frame(2);
  EXPECT_GE(me.Pos().x, 30) << "it is lost";
}

// A line that stood still brings the way and its end at once.
TEST(WhereTheHeroWalks, ALedHeroRunsToTheEndOfItsWay) {
  Told zone;
  const Actor& me = zone[Zone::Me];
  NET::GAME_REQ::Request_AutoPathFinding("ZhenZhang", PathTarget::Npc);
  zone.Walk(Zone::Me, {0, 0}, {5, 0}, 1);
  // The stop names the end of the way itself, so it mustn't hold the hero at the start.
  zone.StopAt({5, 0});
  zone.Run(3);
  EXPECT_EQ(me.Pos(), Vec2(5, 0));

  zone.Walk(Zone::Me, {5, 0}, {9, 0}, 1);
  zone.Run(0.3f);
  // After 0.3 of the way's one second the hero is at about x = 6.2. It has to stop where it is and
  // not be set back to 6.
  zone.StopAt({6, 0});
  zone.Frame(2);
  EXPECT_FALSE(me.IsMove()) << "the server has stopped it halfway";
  EXPECT_NE(me.Pos(), Vec2(6, 0)) << "it doesn't leap";
}

// The server may have it a step away. The fight for a quest begins at the end of the way.
TEST(WhereTheHeroWalks, AHeroLedToItsOwnPlaceHasArrived) {
  Told zone;
  NET::GAME_REQ::Request_AutoPathFinding("Boar", PathTarget::Monster);
  zone.Walk(Zone::Me, {1, 0}, {0, 0}, 0.2f);
  // No frame runs before this check: the arrival has to be noticed while the message is handled.
  EXPECT_FALSE(PLAYER::isAutoPathfinding);
}

// On a mount, in another costume or shape, or since a family has taken it in.
TEST(WhereTheHeroWalks, ALedHeroRunsOnWhenItsLooksChange) {
  Told zone;
  // The record names a place at x = -5, far from the hero. The new looks are to be taken from it,
  // but not the place.
  const auto dress = [&] {
    zone.Receive(PKS_ZC_CHARACTER_INFO{.uid = Zone::Me, .id = Zone::Me, .jobID = "QiShi", .posX = -5});
  };
  const auto changeShape = [&] {
    CharacterManager::StartJourney(CharacterManager::UpdateTransformer(zone[Zone::Me].Info));
  };
  const auto dressAtACorner = [&] {  // the server tells of the next one in the same breath
    dress();
    zone.Walk(Zone::Me, {2, 0}, {2, 4}, 1);
  };
  // The cases follow one another in one zone, and each begins where the last one ended: to (5, 0),
  // back to (0, 0), then by way of (2, 0) to (2, 4).
  for (const auto& [change, end] :
       {std::pair<std::function<void()>, Vec2>{dress, {5, 0}}, {changeShape, {0, 0}}, {dressAtACorner, {2, 4}}}) {
    NET::GAME_REQ::Request_AutoPathFinding("ZhenZhang", PathTarget::Npc);
    zone.Walk(Zone::Me, zone[Zone::Me].Pos(), {end.x, 0}, 1.6f);
    zone.Run(0.4f);
    zone.Places();
    Vec2 at = zone[Zone::Me].Pos();
    change();
    // Ninety frames are three seconds, more than what is left of the way. The step is checked in
    // each of them, since a leap while the looks change would be over in one.
    for (int frame = 0; frame < 90; ++frame) {
      zone.Frame();
      EXPECT_LT((zone[Zone::Me].Pos() - at).magnitude(), 0.3f) << "it leaps";
      at = zone[Zone::Me].Pos();
    }
    EXPECT_EQ(at, end);
    EXPECT_TRUE(PLAYER::isAutoPathfinding && zone.Places().empty()) << "a word of its own would end the way";
  }
}

// It had set out on a journey, and stays after all.
TEST(WhereTheHeroWalks, AfterACancelledJourneyTheHeroReportsItsPlace) {
  ToldOverALine zone;
  zone.PrepareScreens();
  const Actor& me = zone[Zone::Me];
  PLAYER::SetOutFor(Make<Quest>());
  PLAYER::curQuestInfo->TransStatus[0] = {Quest::TRANS_MONSTER, 1234};
  NET::GAME_REQ::Request_AutoPathFinding("ZhenZhang", PathTarget::Npc);
  zone.Receive(PKS_ZC_PLAY_WRAP{.instanceID = Zone::Me});
  zone.Run(0.5f);
  zone.Walk(Zone::Me, {0, 0}, {5, 0}, 1);
  zone.Run(1);
  // What was sent on the way is dropped. From here on, exactly one report is expected.
  zone.Places();
  zone.StopAt({5, 0});
  NET::GAME_REQ::HeadNowhere();  // a talk begins there
  zone.Run(3);
  // The line has been silent for three seconds, and the game takes that into account when it
  // reports. The place must have been sent once by the frame after this word.
  zone.HearAWord();
  zone.Frame();
  EXPECT_EQ(zone.Places(), std::vector<Vec2>({me.Pos()}));
}

// The server gets the hero's place first. The blow may stop it halfway to that place, so the place is sent again.
TEST(WhereTheHeroWalks, ABlowFirstReportsWhereTheHeroStands) {
  Told zone;
  Actor& me = zone[Zone::Me];
  zone.RunTo({9, 0}, 1);
  zone.Places();
  PLAYER::ChangeToAttackNext(-1);
  const Vec2 place = me.Pos();
  EXPECT_EQ(me.CurState(), CharacterState::ATTACK);
  // No frame has run since the blow, so the place was sent along with it and not at the next
  // regular report.
  EXPECT_EQ(zone.Places(), std::vector<Vec2>({place}));
  zone.Run(4);
  EXPECT_EQ(zone.Places(), std::vector<Vec2>({place})) << "once more, when it rests";
  EXPECT_EQ(me.Pos(), place);
}

// After a lost line the server has a long way to go. Each blow stops its hero there, and no blow waits.
TEST(WhereTheHeroWalks, AHeroOutOfSyncReportsItsPlaceAfterEachBlow) {
  Told zone;
  // Entering again puts the hero 20 units from where it started.
  zone.Enter(Zone::Me, {20, 0});
  zone.Frame(2);
  NET::GAME_REQ::ForceSendMove();
  zone.Frame();
  EXPECT_EQ(zone.Places(), std::vector<Vec2>({{20, 0}}));
  for (int blow = 0; blow < 3; ++blow) {
    PLAYER::ChangeToAttackNext(-1);
    // The blow itself goes out at once and doesn't wait until the places agree.
    EXPECT_TRUE(zone.Sent<PKS_CZ_CHARACTER_SKILL>());
    zone.Run(0.3f);
    // The place hasn't changed since the last report, yet it is due again after each of the three
    // blows.
    EXPECT_EQ(zone.Places(), std::vector<Vec2>({{20, 0}}));
  }
}

// The requests that are repeated next may lead the hero on, and a step reported later would end that walk.
TEST(WhereTheHeroWalks, AfterALostConnectionThePlaceIsReportedFirst) {
  Told zone;
  NET::Init();
  MapManager::zoneID = 1;
  // The hero goes by the id 8 from this message on. Its place is expected at once, before a frame
  // runs.
  zone.Receive(PKS_ZC_NEW_INSTANCE_ID{.instanceId = 8});
  EXPECT_EQ(zone.Places(), std::vector<Vec2>({zone[8].Pos()}));
}

TEST(WhereTheHeroWalks, ABlowOnAStalledLineReportsThePlaceToo) {
  // The server hears of the first goal, then the line goes quiet. Both second goals are reached
  // within the two seconds, so the hero stands there when it strikes.
  for (const auto& [heard, then] : {std::pair{Vec2{0, 0}, Vec2{4, 0}}, {Vec2{9, 0}, Vec2{1, 0}}}) {
    ToldOverALine zone;
    zone.RunTo(heard, 0.1f);
    zone.HearAWord();
    zone.RunTo(then, 2);
    zone.Places();
    PLAYER::ChangeToAttackNext(-1);
    zone.Run(0.3f);
    EXPECT_EQ(zone.Places(), std::vector<Vec2>({then}));
  }
}

TEST(WhereTheHeroWalks, ALedHeroOnAStalledLineWaitsForTheNextLeg) {
  constexpr int Thing = 50;
  ToldOverALine zone;
  zone.HearAWord();
  NET::GAME_REQ::Request_Collect(Thing);
  zone.Walk(Zone::Me, {}, {3, 0}, 1);
  zone.Places();
  // The leg takes one second, so the hero stands still for about three while nothing comes in.
  // Even such a long rest isn't reported.
  zone.Run(4);
  EXPECT_EQ(zone[Zone::Me].Pos(), Vec2(3, 0));
  EXPECT_TRUE(zone.Places().empty()) << "a word of its own would end the way";
}

// Whatever befalls it, before the tap on the ground or after it: the last tap counts.
TEST(WhereTheHeroWalks, TheHeroReachesTappedGroundDespiteMishaps) {
  using Control = PKS_ZC_CONTRAL::Result;
  constexpr float HalfASecond = 0.5f;
  constexpr Vec2 Goal(7, 2);
  const struct {
    const char* name;
    bool endsTheServersWalk;  // without a word: the hero has to say again where it heads
    std::function<void(Told&)> befall;
  } mishaps[] = {{"a blow", true, [](Told&) { PLAYER::ChangeToAttackNext(-1); }},
                 {"a late answer", false, [](Told& zone) { zone[Zone::Me].ChangeState(CharacterState::SKILL, true); }},
                 {"a spell", true,
                  [](Told& zone) {
                    zone.Receive(PKS_ZC_CONTRAL{Zone::Me, true, Control::isNotMove, HalfASecond});
                  }},
                 {"a knock", true,
                  [](Told& zone) {
                    zone.Walk(Zone::Me, {}, {0, 3}, HalfASecond, Move::KnockFly);
                  }},
                 {"a mount", true, [](Told& zone) {
                    zone.Receive(PKS_ZC_CHARACTER_INFO{.uid = Zone::Me, .id = Zone::Me, .jobID = "QiShi", .posX = -5});
                  }}};
  // Each mishap is tried on both sides of the tap, with a fresh zone for each of the ten pairs.
  for (const bool isTappedBefore : {false, true})
    for (auto& mishap : mishaps) {
      const std::string what = std::string(mishap.name) + (isTappedBefore ? " after the tap" : " before the tap");
      Told zone;
      MapManager::LoadGrid("Town");
      const auto tap = [&] {
        NET::GAME_REQ::GoTo({Goal.x, 0, Goal.y});
        zone.Frame(5);
      };
      if (isTappedBefore) tap();
      // Drops what was sent so far. If the tap came first, its own report is gone, and whatever is
      // found later was sent because of the mishap.
      zone.Places();
      mishap.befall(zone);
      zone.Frame(2);
      if (!isTappedBefore) tap();
      zone.Run(6);
      const Vec2 end = zone[Zone::Me].Pos();
      if (what == "a blow after the tap") EXPECT_NE(end, Goal) << "it is the newer wish";
      else EXPECT_EQ(end, Goal) << what;
      const auto places = zone.Places();
      // The one pair left out is the late answer after the tap: the server goes on walking its
      // hero to the goal it knows, so no new report is needed. In the other nine the last report
      // must name the place where the hero ends.
      if (mishap.endsTheServersWalk || !isTappedBefore)
        EXPECT_TRUE(!places.empty() && places.back() == end) << what << " the server has the hero elsewhere";
    }
}

// During a blow, a player who taps the ground and then the attack button strikes on.
TEST(WhereTheHeroWalks, TheLastTapCountsBetweenGroundAndAttack) {
  for (const bool isAttackLast : {false, true}) {
    Told zone;
    MapManager::LoadGrid("Town");
    PLAYER::ChangeToAttackNext(-1);
    zone.Frame(3);
    // Stands for a tap on the attack button: it is queued with its time. A frame passes between it
    // and the tap on the ground, so the two differ in time.
    const auto strikeOn = [] { PLAYER::LocalAtkQueue.push_back(Time::Now()); };
    if (!isAttackLast) strikeOn();
    zone.Frame();
    NET::GAME_REQ::GoTo({7, 0, 2});
    zone.Frame();
    if (isAttackLast) strikeOn();
    zone.Run(6);
    // With the attack last the hero strikes on where it stands, and the tap on the ground is
    // dropped.
    EXPECT_EQ(zone[Zone::Me].Pos(), isAttackLast ? Vec2(0, 0) : Vec2(7, 2));
  }
}

// The hero was on its way to somebody when a spell caught it. Afterwards the server leads it on, if that is still
// wanted.
TEST(WhereTheHeroWalks, TheLastTapCountsBetweenGroundAndPerson) {
  constexpr Vec2 Ground(7, 2), NextCorner(3, 0);
  for (const bool isGroundLast : {false, true}) {
    Told zone;
    MapManager::LoadGrid("Town");
    const auto tapSomebody = [] { NET::GAME_REQ::Request_AutoPathFinding("ZhenZhang", PathTarget::Npc); };
    tapSomebody();
    zone.Walk(Zone::Me, {}, NextCorner, 1);
    zone.Frame(3);
    zone.Receive(PKS_ZC_CONTRAL{Zone::Me, true, PKS_ZC_CONTRAL::Result::isNotMove, 0.5f});
    zone.Frame(2);
    // The spell still holds the hero when these taps are made, so the wish has to be remembered
    // until it ends.
    NET::GAME_REQ::GoTo({Ground.x, 0, Ground.y});
    if (!isGroundLast) tapSomebody();
    zone.Run(1);
    // The same leg comes in either way. It is followed if the person was tapped last, and ignored
    // if the ground was.
    zone.Walk(Zone::Me, zone[Zone::Me].Pos(), NextCorner, 1);
    zone.Run(6);
    EXPECT_EQ(zone[Zone::Me].Pos(), isGroundLast ? Ground : NextCorner);
  }
}

TEST(WhereTheHeroWalks, TheServerAlsoHearsOfWalksInTheArena) {
  Told zone;
  JJCManager::isJJC = true;
  // Three units take 0.96 seconds, so the hero is still on its way after 0.3. What is reported is
  // its goal.
  zone.RunTo({3, 0}, 0.3f);
  JJCManager::isJJC = false;
  EXPECT_EQ(zone.Places(), std::vector<Vec2>({{3, 0}}));
}

TEST(ActorMovement, AWalkerThatComesIntoSightWalksOnSmoothly) {
  constexpr float Pace = 3, Far = 14, Seconds = 3;  // units
  Zone zone;
  zone.Enter(8, {Far, 0});
  zone.Frame(2);
  // Zero stands for not seen. That works because the whole way lies between x = 14 and x = 5.
  float before = 0;
  zone.Walk(8, {Far, 0}, {Far - Pace * Seconds, 0}, Seconds);
  for (int frame = 0; frame < 30 * Seconds; ++frame) {
    const float passed = static_cast<float>(frame) / 30;
    zone.Frame();
    const float now = zone[8].IsVisible ? zone[8].Pos().x : 0;
    if (before && now) {
      EXPECT_LT(now, before) << "stands still after " << passed << " s";
      // A pace of 3 units a second makes steps of 0.1, so the limit of 0.5 leaves room for small
      // corrections but not for a jump.
      EXPECT_GT(now, before - 0.5f) << "jumps after " << passed << " s";
    }
    before = now;
  }
  EXPECT_TRUE(zone[8].IsVisible);
  EXPECT_NEAR(before, Far - Pace * Seconds, 0.2f);
}

TEST(ActorMovement, ActorsWalkingWhileTheZoneLoadsAppearOnTheirWay) {
  Zone zone;
  zone.Spawn(20, {2, 0});
  zone.Spawn(21, {2, 3});
  // These messages come in before the first frame, while the actors are still being set up at x =
  // 2.
  zone.Walk(20, {5, 0}, {8, 0}, 1);
  zone.Walk(21, {5, 3}, {8, 3}, 1);
  zone.Receive(PKS_ZC_CHARACTER_STOP{.instance_id = 21, .position = {{.x = 6, .y = 3}}});
  zone.Frame();
  // One frame later the actor is on its way, which begins at x = 5, and not where it was spawned.
  EXPECT_GE(zone[20].Pos().x, 5);
  zone.Run(1.5f);
  EXPECT_FLOAT_EQ(zone[20].Pos().x, 8);
  // The stop came before the first frame too. It has to shorten the way from x = 8 to x = 6.
  EXPECT_FLOAT_EQ(zone[21].Pos().x, 6);
}

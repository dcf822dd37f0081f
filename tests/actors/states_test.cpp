/*
 * Drives actors through their states and checks where they end up: a test requests a state, lets
 * frames pass, then looks at the state, the position or the message sent. ChangeState only files a
 * request, and a later frame carries it out, which is why CurState and State can differ in
 * between. A large part follows the teleport, whose outcome depends on the target, on messages
 * that cross it and on whether the server is heard meanwhile. The last test uses the bare state
 * machine without a zone.
 */
#include "actors/vek_fsm_system.h"
#include "actors/zone.h"
#include "app/steps.h"
#include "engine/core/scene.h"
#include "engine/widgets/ui_root.h"
#include "features/quests/quest_manager.h"
#include "features/skills/skill_bar.h"
#include "features/wedding/wedding_manager.h"
#include "net/messages/quests.h"
#include "net/peer.h"
#include "tests/practice/game.h"

using enum CharacterState;

// Each case lists requests, with whether they are forced, and the state that has to win.
TEST(ActorStates, TheLastRequestWinsUnlessAnEarlierOneWasForced) {
  const struct {
    std::vector<std::pair<CharacterState, bool>> asked;
    CharacterState wanted;
  } cases[] = {
      {{{RUN, false}, {CHASE, false}}, CHASE},                         // the last request counts
      {{{RUN, true}, {CHASE, false}}, RUN},                            // unless an earlier one was forced
      {{{RUN, true}, {CHASE, true}}, CHASE},   {{{HIT, true}}, IDLE},  // there is no such state
      {{{RUN, false}, {IDLE, false}}, RUN},                            // that one runs already
  };
  Zone zone;
  zone.Frame(2);
  for (auto& c : cases) {
    Actor& me = zone[Zone::Me];
    // Brings the actor back to a known state, and the frame carries it out; otherwise the outcome
    // of the previous case would colour this one.
    me.ChangeState(IDLE, true);
    zone.Frame();
    ASSERT_EQ(me.State(), IDLE);
    for (auto [state, forced] : c.asked) me.ChangeState(state, forced);
    EXPECT_EQ(me.CurState(), c.wanted);
    // Uses up the winning request, so that it isn't still pending when the next case starts.
    me.CheckChangeState();
  }
}

TEST(ActorStates, DeadMonstersVanishAndDeadPlayersStay) {
  Zone zone;
  zone.Enter(30, {1, 0});
  zone.Spawn(20);
  zone.Frame();
  for (int id : {20, 30}) zone[id].OnDead();
  EXPECT_TRUE(zone[20].IsDead());
  // The body has to be seen for a moment: after 0.2 seconds the monster is still there, some six
  // seconds later it is gone.
  zone.Run(0.2f);
  EXPECT_TRUE(zone.Has(20));
  zone.Run(6);
  EXPECT_FALSE(zone.Has(20));
  EXPECT_TRUE(zone[30].IsDead());  // players lie there until they are revived

  zone[30].Revive({2, 2});
  zone.Frame(2);
  EXPECT_EQ(zone[30].State(), IDLE);
  EXPECT_EQ(zone[30].Pos(), Vec2(2, 2));
  EXPECT_EQ(zone[30].Info->hp, 1000);
}

TEST(ActorStates, UnseenDeadMonstersVanishAtOnce) {
  Zone zone;
  // The player's character stands at the origin, so both actors here are out of sight. The monster
  // needs no time to lie there, while the player stays as before.
  zone.Enter(30, {50, 0});
  zone.Spawn(20, {50, 0});
  zone.Frame(2);
  for (int id : {20, 30}) zone[id].OnDead();
  zone.Frame(2);
  EXPECT_FALSE(zone.Has(20));
  EXPECT_TRUE(zone.Has(30));
}

TEST(ActorStates, PetsAndPeopleAreNotBorn) {
  Zone zone;
  zone.Receive(PKS_ZC_NPC_INFO{.instance_id = 50, .npcName = "ZhenZhang", .x = 1, .y = 0});
  // A monster announced as born starts in REVIVE and is IDLE within three seconds. The NPC is
  // asked for the same state by force and has to refuse it.
  zone.Spawn(20, {1, 1}, 5001, true);
  zone.Frame(2);
  zone[50].ChangeState(REVIVE, true);
  EXPECT_EQ(zone[50].CurState(), IDLE);
  EXPECT_EQ(zone[20].State(), REVIVE);
  zone.Run(3);
  EXPECT_EQ(zone[20].State(), IDLE);
}

// Puts the player's character at the start of a journey. The quest and its target have to be set
// before the state, because a departure without a target ends in IDLE with no request sent.
static void SetOut(Zone& zone) {
  PLAYER::SetOutFor(Make<Quest>());
  PLAYER::curQuestInfo->TransStatus[0] = {2, 1234};
  zone[Zone::Me].Info->WrapInfo = Actor_Info::QuestWrapStatus::Start;
  zone[Zone::Me].ChangeState(WRAP, true);
}

TEST(ActorStates, ANewCostumeDoesntStopADeparture) {
  Zone zone;
  SetOut(zone);
  zone.Run(0.5f);
  // A second entry under the same id stands for a new look. It may replace the body, but the
  // departure under way has to go on and send its request.
  zone.Enter(Zone::Me);  // in a new costume
  zone.Run(4);
  EXPECT_TRUE(zone.Sent<PKS_CZ_QUEST_WRAP>());

  // The journey was asked for already. A further change of costume must not ask again, which also
  // relies on Sent not reporting the earlier request once more.
  zone.Enter(Zone::Me);  // once more, with nowhere to go
  zone.Run(4);
  EXPECT_FALSE(zone.Sent<PKS_CZ_QUEST_WRAP>());

  SetOut(zone);
  // Held apart from the actor, so that the status can still be changed after the entry that
  // replaces the body.
  const auto info = zone[Zone::Me].Info;
  zone.Enter(Zone::Me);
  info->WrapInfo = Actor_Info::QuestWrapStatus::None;  // it arrives before the new body is there
  zone.Run(4);
  EXPECT_EQ(zone[Zone::Me].State(), IDLE);
}

TEST(ActorStates, ALateAnswerToABlowDoesntStopADeparture) {
  Zone zone;
  SetOut(zone);
  // A refused blow usually sends the attacker back to standing. Here the hero has left for a
  // journey since, and the request must still go out.
  zone.Receive(PKS_ZC_CHARACTER_SKILL{
      .attacker_id = Zone::Me, .skill_id = 1101, .type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::COOLDOWN_SKILL});
  zone.Run(4);
  EXPECT_TRUE(zone.Sent<PKS_CZ_QUEST_WRAP>());
}

TEST(ActorStates, TeleportingOutAndIn) {
  Zone zone;
  PLAYER::SetOutFor(Make<Quest>());
  PLAYER::curQuestInfo->TransStatus[0] = {2, 1234};
  Actor& me = zone[Zone::Me];
  me.Info->WrapInfo = Actor_Info::QuestWrapStatus::Start;
  me.ChangeState(WRAP, true);
  zone.Run(4);
  auto asked = zone.Sent<PKS_CZ_QUEST_WRAP>();
  ASSERT_TRUE(asked);
  // Sending the request marks the journey as awaited and clears the status, so a later WRAP
  // doesn't count as the same departure.
  EXPECT_TRUE(PLAYER::NeedWrap);
  EXPECT_EQ(me.Info->WrapInfo, Actor_Info::QuestWrapStatus::None);

  me.ChangeState(IDLE, true);
  zone.Frame();
  // Process is the arriving half of the journey: it ends in IDLE by itself.
  me.Info->WrapInfo = Actor_Info::QuestWrapStatus::Process;
  me.ChangeState(WRAP, true);
  zone.Run(4);
  EXPECT_EQ(me.State(), IDLE);

  PLAYER::curQuestInfo->TransStatus[0] = {};  // nowhere
  me.Info->WrapInfo = Actor_Info::QuestWrapStatus::Start;
  me.ChangeState(WRAP, true);
  zone.Run(4);
  EXPECT_EQ(me.State(), IDLE);
  EXPECT_FALSE(zone.Sent<PKS_CZ_QUEST_WRAP>());

  // Pairs of the state requested during the journey and the one found afterwards.
  for (auto [asked, found] : {std::pair(RUN, IDLE), std::pair(DEAD, DEAD)}) {
    me.ChangeState(WRAP, true);
    zone.Frame();
    me.ChangeState(asked, true);  // whatever state is requested while it travels: afterwards it stands, or is slain
    zone.Frame();
    EXPECT_EQ(me.State(), found);
  }
}

TEST(ActorStates, AnUnansweredTeleportUnlocksTouchesAndDropsItsErrand) {
  Zone zone;
  Actor& me = zone[Zone::Me];
  zone.PrepareScreens();
  // A real connection is needed here, because the journey is given up only if the server speaks
  // but doesn't answer it.
  Peer server;
  ASSERT_TRUE(server.TakeIn());
  WeddingManager::CheckGoToMuShi();
  zone.Run(4);
  ASSERT_TRUE(zone.Sent<PKS_CZ_QUEST_WRAP>());
  // While the journey is awaited, only the Guide layer takes touches.
  EXPECT_EQ(EventCamera::All().front()->eventMask, 1 << Layer::Guide);
  server.Send(PKS_ZC_HEARTBEAT{});
  // Makes sure that the heartbeat has really arrived. Without it this would be the stalled line of
  // the next test, where the errand is kept.
  ASSERT_TRUE(RunUntil([] { return NET::m_protocol->Silence() < 1; }));
  zone.Run(8);
  EXPECT_NE(EventCamera::All().front()->eventMask, 1 << Layer::Guide);
  EXPECT_EQ(me.State(), IDLE);
  EXPECT_FALSE(PLAYER::NeedWrap);
  // Arriving is what starts an errand. The errand was dropped with the journey, so an unrelated
  // arrival must not send the hero walking.
  RunSteps(Moment::ArrivalDone);  // later, somewhere else
  EXPECT_FALSE(zone.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>()) << "nobody wants to the priest any more";
}

TEST(ActorStates, ATeleportOnAStalledLineKeepsItsErrand) {
  Zone zone;
  zone.PrepareScreens();
  WeddingManager::CheckGoToMuShi();
  // As long as the four and eight seconds of the test before, but no word comes from the server.
  // The hero stands again, yet the errand waits for the next arrival.
  zone.Run(12);
  EXPECT_EQ(zone[Zone::Me].State(), IDLE);
  RunSteps(Moment::ArrivalDone);
  EXPECT_TRUE(zone.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>()) << "to the priest";
}

TEST(ActorStates, ATeleportThatWaitsForTheConnectionKeepsItsErrand) {
  Zone zone;
  zone.PrepareScreens();
  Game game;
  game.Play();
  // Dropping the server breaks the line, and the loop runs the network until the client is trying
  // to return. So the journey begins while there is no connection to carry its request.
  game.server.reset();
  while (NET::m_protocol->Phase() != Protocol::RETURNING) NET::Process(0.05f);
  WeddingManager::CheckGoToMuShi();
  zone.Run(12);
  EXPECT_EQ(zone[Zone::Me].State(), IDLE);
  RunSteps(Moment::ArrivalDone);
  EXPECT_TRUE(zone.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>()) << "to the priest";
}

// The server tells of a walk's end a little later; by then the player may be on the way to another place.
TEST(ActorStates, OnlyAStopAfterTheRequestEndsAJourney) {
  Zone zone;
  Actor& me = zone[Zone::Me];
  // The same message is received twice. Before the request it belongs to an older walk and is
  // ignored, so the hero stays at (0, 0); after it, it ends the journey at (3, 0).
  const PKS_ZC_CHARACTER_STOP stop{.instance_id = Zone::Me, .position = {{.x = 3, .y = 0}}};
  PLAYER::WrapToWorldMapIndex = 2;
  me.Info->WrapInfo = Actor_Info::QuestWrapStatus::Start;
  me.ChangeState(WRAP, true);
  zone.Receive(stop);
  zone.Run(4);
  ASSERT_TRUE(zone.Sent<PKS_CZ_QUEST_WRAP>());
  EXPECT_EQ(me.State(), WRAP);
  EXPECT_EQ(me.Pos(), Vec2(0, 0));
  zone.Receive(stop);
  zone.Frame();
  EXPECT_EQ(me.State(), IDLE);
  EXPECT_EQ(me.Pos(), Vec2(3, 0)) << "the journey has led there";
}

TEST(ActorStates, TheStopOfAnEarlierWalkDoesntEndABlow) {
  Zone zone;
  Actor& me = zone[Zone::Me];
  PLAYER::ChangeToAttackNext(-1);
  // Comes from a walk that the blow has replaced. The attack runs to its own end instead of being
  // cut short.
  zone.Receive(PKS_ZC_CHARACTER_STOP{.instance_id = Zone::Me, .position = {{.x = 3, .y = 0}}});
  zone.Frame();
  EXPECT_EQ(me.State(), ATTACK);
  zone.Run(3);
  EXPECT_EQ(me.State(), IDLE);
  EXPECT_FALSE(me.isSkillStand);
}

TEST(ActorStates, OnlyALaterPressContinuesAnAttack) {
  Zone zone;
  Actor& me = zone[Zone::Me];
  AttackList& attacks = me.Info->AttackInfo;
  const int first = attacks.CurID();
  // Queues one press at the given time, starts an attack and tells whether another attack followed
  // within 60 frames.
  const auto attack = [&](float pressed) {
    PLAYER::LocalAtkQueue = {pressed};
    me.ChangeState(ATTACK, true);
    bool wentOn = false;
    // Notes any change as it happens, because the current attack may be back at the first one by
    // the end.
    for (int i = 0; i < 60; ++i, zone.Frame()) wentOn |= attacks.CurID() != first;
    return wentOn;
  };
  // A press at 0 isn't later than the start of the attack, so the attack ends alone. One at 1000
  // lies ahead of it and leads on to the next.
  EXPECT_FALSE(attack(0));
  EXPECT_EQ(me.State(), IDLE);
  EXPECT_TRUE(attack(1000));
}

TEST(ActorStates, OnlyAllowedTransitionsHappen) {
  // Static, so that the lambdas can count without capturing anything.
  static int opened, wrong;
  CharacterFSM machine;
  machine.Initialise(IDLE);
  machine.AddTransition(IDLE, RUN, [] { ++opened; });
  // A transition that exists already keeps its first callback: after the move to RUN, opened is 1
  // and wrong still 0.
  machine.AddTransition(IDLE, RUN, [] { ++wrong; });
  machine.AddTransition(RUN, IDLE, nullptr);
  EXPECT_FALSE(machine.Advance(DEAD));
  EXPECT_TRUE(machine.Advance(RUN));
  EXPECT_TRUE(opened == 1 && wrong == 0);
  // Gives the state an age, so that the 0 at the end shows that a change of state resets it.
  machine.AddTime(2);
  machine.Lock();
  // A locked machine refuses to move but remembers the request: Unlock carries it out, and the
  // state is IDLE without another Advance.
  EXPECT_FALSE(machine.Advance(IDLE));
  machine.Unlock();
  EXPECT_EQ(machine.GetState(), IDLE);
  EXPECT_EQ(machine.GetPrevState(), RUN);
  EXPECT_EQ(machine.GetTimeStamp(), 0);
}

/*
 * Tests how the hero leaves for another map, what becomes of an older goal or a late answer, and
 * how a way goes on after the arrival. Receive plays the server's messages, and Sent finds the
 * requests that the game has made. Goals, modes and the current zone are kept in PLAYER,
 * MapManager and other shared managers rather than in the actor, so the tests set the ones they
 * need before a journey begins.
 */
#include "actors/journeys.h"
#include "actors/own_way.h"
#include "actors/zone.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "config/world_types.h"
#include "features/camps/camp_manager.h"
#include "features/family/family_manager.h"
#include "features/quests/quest_manager.h"
#include "features/welfare/calendar_activity.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "login/server_manager.h"
#include "net/messages/actors.h"
#include "net/messages/quests.h"
#include "net/messages/world.h"
#include "player/player.h"
#include "player/zone_visit.h"
#include "scene/map_manager.h"

using Wrap = Actor_Info::QuestWrapStatus;

TEST(ActorJourneys, ARiderTravelsOnFoot) {
  Zone zone;
  Actor& me = zone[Zone::Me];
  me.Info->mountId = 50001001;
  CharacterManager::UpdateActorByInfo(me.Info);
  // This direction is the look angle 90, which the hero must have again after the arrival.
  me.SetForward({0, 0}, {1, 0});
  zone.Run(1);
  ASSERT_TRUE(me.GetMountObject());

  me.Info->WrapInfo = Wrap::Start;
  me.ChangeState(CharacterState::WRAP, true);
  zone.Run(0.5f);
  EXPECT_FALSE(me.GetMountObject());
  // The departure takes the mount away but keeps its id here, from which the arrival restores it;
  // -1 means that none is kept.
  EXPECT_EQ(me.Info->SavedMountID, 50001001);
  EXPECT_EQ(me.State(), CharacterState::WRAP);
  zone.Run(2);
  me.ChangeState(CharacterState::IDLE, true);
  zone.Frame();

  CharacterManager::DelayPlayWrap(Zone::Me);  // the arrival
  zone.Run(4);
  EXPECT_EQ(me.Info->SavedMountID, -1);
  EXPECT_TRUE(me.GetMountObject());
  EXPECT_EQ(me.State(), CharacterState::IDLE);
  EXPECT_NEAR(me.lookAngle, 90, 1);
}

TEST(ActorJourneys, ASecondAnswerDoesntDelayTheDeparture) {
  Zone zone;
  PLAYER::SetOutFor(Make<Quest>());
  PLAYER::curQuestInfo->TransStatus[0] = {Quest::TRANS_MONSTER, 1234};
  zone.Receive(PKS_ZC_PLAY_WRAP{.instanceID = Zone::Me});
  zone.Run(1);
  // The request is due by 1.4 s after the first answer. If this second one started the departure
  // anew, only 0.4 s of it would have passed by then.
  zone.Receive(PKS_ZC_PLAY_WRAP{.instanceID = Zone::Me});
  zone.Run(0.4f);
  const auto asked = zone.Sent<PKS_CZ_QUEST_WRAP>();
  ASSERT_TRUE(asked);
  EXPECT_EQ(asked->targetID, 1234) << "a quest leads to its own place";
}

TEST(ActorJourneys, ANewJourneyReplacesTheOneBefore) {
  Zone zone;
  Actor& me = zone[Zone::Me];
  PLAYER::FollowQuest(Make<Quest>());
  PLAYER::LetQuestsLead(true);
  PLAYER::auto_hunt = true;
  NET::GAME_REQ::HeadFor("ZhenZhang", PathTarget::Npc);
  MapManager::Teleport(3);
  // Each of the four would lead the hero somewhere else, so a new journey must clear them all.
  EXPECT_FALSE(PLAYER::curQuestInfo || PLAYER::AutoCommitQuest || PLAYER::isAutoPathfinding || PLAYER::auto_hunt);
  zone.Frame();
  // This move belongs to the way just given up and mustn't break off the departure; the request
  // below still has to name map 3.
  zone.Receive(PKS_ZC_FieldObject_MOVE{.instance_id = Zone::Me,  // the next corner on the way to the quest
                                       .destination = {{.x = 5, .y = 5}},
                                       .position = {{.x = 1, .y = 1}},
                                       .speed_scale = 1,
                                       .duration = 2});
  EXPECT_EQ(me.State(), CharacterState::WRAP);
  zone.Run(3);
  EXPECT_EQ(zone.Sent<PKS_CZ_QUEST_WRAP>()->targetID, 3);

  me.ChangeState(CharacterState::IDLE, true);
  zone.Frame();
  // The journey it answers has been replaced, so the hero must stay IDLE instead of departing
  // again.
  zone.Receive(PKS_ZC_PLAY_WRAP{.instanceID = Zone::Me});  // the quest's own journey, which was requested earlier
  EXPECT_EQ(me.State(), CharacterState::IDLE);
}

TEST(ActorJourneys, TheWayToSomebodyGoesOnInTheNextZone) {
  Zone zone;
  NET::GAME_REQ::HeadFor("ZhenZhang", PathTarget::Npc);
  // This ends the way in the old zone, but the name of the target has to outlast it, because the
  // arrival asks for a new way to that name.
  NET::GAME_REQ::ResetMovePoint();
  Arrival::AutoPathFinding();
  const auto asked = zone.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>();
  ASSERT_TRUE(asked);
  EXPECT_EQ(asked->targetName, "ZhenZhang");
  EXPECT_EQ(PLAYER::autoPFTarget, "ZhenZhang");
  EXPECT_TRUE(PLAYER::isAutoPathfinding);
}

TEST(ActorJourneys, TheWayToHelpGoesOnAfterLeavingACampBattle) {
  Zone zone;
  zone.PrepareScreens();
  // The journey out of a camp battle is part of the way to help, so a path is looked for in zone
  // 2. Elsewhere a new journey replaces the help, and no path may begin.
  for (const bool fights : {true, false}) {
    MapManager::zoneID = 1;
    MapManager::PVPType = fights ? Util::PVPType::Camp : Util::PVPType::None;
    FamilyManager::Help.SetInfo(2, 3, 10, 20);
    FamilyManager::Help.GoToHelp();
    MapManager::BeginJourney();  // through the gate there, or for something else
    NET::GAME_REQ::ResetMovePoint();
    MapManager::zoneID = 2;
    FamilyManager::Help.ContinueToHelp();
    EXPECT_EQ(PLAYER::IsFindPathInClient(), fights);
  }
}

TEST(ActorJourneys, TheWarOfServersIsOneJourney) {
  Zone zone;
  zone.PrepareScreens();
  PLAYER::SetOutFor(Make<Quest>());
  PLAYER::curQuestInfo->TransStatus[0] = {Quest::TRANS_MONSTER, 1234};
  zone[Zone::Me].Info->level = 60;
  CampManager::isCelebrity = true;
  ServerManager::Instance().CurServer = Make<ServerItem>();
  ServerManager::Instance().CurServer->RealID = 1;
  ServerManager::Instance().CurServer->OpenTime = "2020-03-05 10:00:00";
  RefreshTimer::Sync("2027-03-01 12:05:00", "2027-03-01 12:05:00");
  constexpr int ZoneWar = 10;
  const CalendarActivity war{DataListManager::inst.GetData("Activity", ZoneWar)};
  ASSERT_TRUE(war.Join());
  EXPECT_TRUE(zone.Sent<PKS_CZ_QUEST_WRAP>());
  // One request has gone out at once. The quest set up above has a goal of its own, yet no second
  // request may follow while the answer is awaited.
  zone.Run(3);  // the answer takes its time
  EXPECT_FALSE(zone.Sent<PKS_CZ_QUEST_WRAP>());
}

TEST(ActorJourneys, AnotherShapeNeedsANewActor) {
  Zone zone;
  auto quest = QuestManager::curMainQuest = Make<Quest>();
  quest->Transformer_Type = "slime";
  CharacterManager::StartJourney(CharacterManager::UpdateTransformer(zone[Zone::Me].Info));
  zone.Run(1);
  // The actor may have been replaced during that second, so it is looked up afresh here and not
  // kept in a reference from before.
  EXPECT_TRUE(zone[Zone::Me].isTransformer);
  EXPECT_FALSE(zone[Zone::Me].m_rweapon_object);
}

TEST(ActorJourneys, BeginDespiteAutomaticFighting) {
  Zone zone;
  zone.Spawn(5, {1, 1});
  zone.PrepareScreens();
  UI::SetVisiblePanel<Panel_PlayerInfoSimple>(true)->SetAutoHuntWork(true);
  PLAYER::auto_hunt = true;
  zone.Run(0.5f);
  // Automatic fighting is on and has a monster close by, but the departure must still get through
  // to its request and switch the hunt off.
  MapManager::Teleport(2);
  zone.Run(3);
  EXPECT_TRUE(zone.Sent<PKS_CZ_QUEST_WRAP>());
  EXPECT_FALSE(PLAYER::auto_hunt);
}

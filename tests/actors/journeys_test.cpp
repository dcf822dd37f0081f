#include "actors/journeys.h"
#include "actors/zone.h"
#include "features/quests/quest_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/quests.h"
#include "net/messages/world.h"
#include "player/player.h"
#include "scene/map_manager.h"

using Wrap = Actor_Info::QuestWrapStatus;

TEST(ActorJourneys, ARiderTravelsOnFoot) {
  Zone zone;
  Actor& me = zone[Zone::Me];
  me.Info->mountId = 50001001;
  CharacterManager::UpdateActorByInfo(me.Info);
  me.SetForward({0, 0}, {1, 0});
  zone.Run(1);
  ASSERT_TRUE(me.GetMountObject());

  me.Info->WrapInfo = Wrap::Start;
  me.ChangeState(CharacterState::WRAP, true);
  zone.Run(0.5f);
  EXPECT_FALSE(me.GetMountObject());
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

TEST(ActorJourneys, ASecondAnswerDoesNotHoldUpWhoIsLeaving) {
  Zone zone;
  PLAYER::WrapToWorldMapIndex = 3;
  zone.Receive(PKS_ZC_PLAY_WRAP{.instanceID = Zone::Me});
  zone.Run(1);
  zone.Receive(PKS_ZC_PLAY_WRAP{.instanceID = Zone::Me});
  zone.Run(0.4f);
  EXPECT_TRUE(zone.Sent<PKS_CZ_QUEST_WRAP>());
}

TEST(ActorJourneys, AnotherShapeNeedsANewActor) {
  Zone zone;
  auto quest = QuestManager::curMainQuest = Make<Quest>();
  quest->Transformer_Type = "slime";
  CharacterManager::StartJourney(CharacterManager::UpdateTransformer(zone[Zone::Me].Info));
  zone.Run(1);
  EXPECT_TRUE(zone[Zone::Me].isTransformer);
  EXPECT_FALSE(zone[Zone::Me].m_rweapon_object);
}

TEST(ActorJourneys, BeginAlthoughTheHeroFightsByItself) {
  Zone zone;
  zone.Spawn(5, {1, 1});
  zone.PrepareScreens();
  UI::SetVisiblePanel<Panel_PlayerInfoSimple>(true)->SetAutoHuntWork(true);
  PLAYER::auto_hunt = true;
  zone.Run(0.5f);
  MapManager::Teleport(2);
  zone.Run(3);
  EXPECT_TRUE(zone.Sent<PKS_CZ_QUEST_WRAP>());
  EXPECT_FALSE(PLAYER::auto_hunt);
}

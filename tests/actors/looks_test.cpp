// What actors keep when they are hidden, rebuilt or interrupted.
#include "actors/zone.h"
#include "config/cfg.h"
#include "engine/draw/material.h"
#include "engine/world/animator.h"
#include "engine/world/figure.h"
#include "features/dungeons/dungeon_info.h"
#include "features/teams/team_manager.h"
#include "player/neighborhood.h"

// The dead actor gets three seconds to settle before it is hidden, so its fall can't be mistaken
// for a lost pose.
TEST(ActorLooks, TheDeadStayLyingWhenTheyAreSeenAgain) {
  Zone zone;
  zone.Enter(8, {1, 1});
  zone.Run(1);
  zone[8].Info->hp = 0;
  zone[8].OnDead();
  zone.Run(3);
  // Hidden comes first: the checks after the loop then see an object that was switched off and on
  // again, and both the state and the clip must have survived that.
  for (bool hidden : {true, false}) {
    PLAYER::IsMaskAll = hidden;
    zone.Run(1);
    EXPECT_EQ(zone[8].mObject->Active(), !hidden);
  }
  EXPECT_EQ(zone[8].State(), CharacterState::DEAD);
  EXPECT_TRUE(zone[8].mAnimator->Current().IsName("dead"));
}

TEST(ActorLooks, TeamMatesStayInSightIfThePlayerWants) {
  Zone zone;
  zone.Enter(8, {1, 1});
  PLAYER::IsMaskAll = true;
  zone.Run(1);
  TeamManager::myTeam = Make<Team>();
  TeamManager::myTeam->memberList.push_back(Make<TeamMember>());
  TeamManager::myTeam->memberList.back()->uid = 8;
  // IsMaskAll stays true throughout, so the setting alone decides. On, off and on again covers the
  // change in both directions.
  for (const bool wanted : {true, false, true}) {
    CFG::isEnableDisPlayTeam = wanted;
    zone.Run(1);
    EXPECT_EQ(zone[8].mObject->Active(), wanted);
  }
}

TEST(ActorLooks, HidingOthersDoesntHideADuelOpponent) {
  Zone zone;
  zone.Enter(8, {1, 1});
  PLAYER::IsMaskAll = true;
  for (const bool duels : {true, false, true}) {
    PLAYER::DungeonModeInfo = duels ? PLAYER::DungeonMode::Arena : PLAYER::DungeonMode::None;
    zone.Run(1);
    EXPECT_EQ(zone[8].mObject->Active(), duels);
  }
}

TEST(ActorLooks, GettingBackOnAMountDoesntEndAWalk) {
  Zone zone;
  zone.Enter(8, {1, 1});
  zone.Run(1);
  const int mount = DataListManager::inst.GetDataList("PetMounts")->GetByIndex(0).ID();
  // The walk covers three units in one second. After three seconds the actor must sit on the saved
  // mount and stand at the walk's end.
  zone[8].Info->SavedMountID = mount;
  zone.Walk(8, {1, 1}, {4, 1}, 1);
  zone.Run(3);
  EXPECT_EQ(zone[8].Info->mountId, mount);
  EXPECT_NEAR(zone[8].Pos().x, 4, 0.1);
}

// One material with a cutoff of 1 or more makes the whole object count as unseen. The object needs
// a Figure below it.
static bool IsSeen(Object& object) {
  const auto figure = object.GetBelow<Figure>();
  return std::ranges::all_of(figure->Materials(), [](auto& material) { return material->Float("_Cutoff") < 1; });
}

TEST(ActorLooks, AnActorStaysVisibleWhileItsLooksAreRenewed) {
  constexpr int Other = 30;
  Zone zone;
  zone.Enter(Other, {2, 0});
  zone.Run(0.3f);
  // The second Enter replaces this object. The Ref tests false once the object is gone, so it is
  // tested before it is dereferenced.
  const Ref<Object> before = zone[Other].object;
  zone.Enter(Other, {2, 0});
  for (int frame = 0; frame < 10; ++frame) {
    zone.Frame();
    // Old and new may overlap, but no frame may show neither.
    EXPECT_TRUE((before && IsSeen(*before)) || IsSeen(*zone[Other].object)) << frame;
  }
  EXPECT_FALSE(before);
}

TEST(ActorLooks, AnActorStaysVisibleWhileItMounts) {
  Zone zone;
  const auto isSeen = [&] { return IsSeen(*zone[Zone::Me].mObject); };
  EXPECT_FALSE(isSeen()) << "a new one waits until its materials are set up";
  zone.Run(0.3f);
  EXPECT_TRUE(isSeen());
  // The turn is finished before mounting, so the rebuilt object has a direction to take over.
  zone[Zone::Me].lookAngle = 200;
  zone.Run(1);
  zone[Zone::Me].Info->mountId = DataListManager::inst.GetDataList("PetMounts")->GetByIndex(0).ID();
  CharacterManager::UpdateActorByInfo(zone[Zone::Me].Info);
  EXPECT_TRUE(isSeen());
  zone.Frame();
  EXPECT_NEAR(zone[Zone::Me].object->Euler().y, 200, 0.1) << "nor does it look elsewhere";
}

TEST(ActorLooks, APlayersBlowLandsWhenItsWeaponSaysSo) {
  Zone zone;
  zone[Zone::Me].GetEquip(20100101, 0, true);
  EXPECT_FLOAT_EQ(zone[Zone::Me].hitDelay, 0.64f);
}

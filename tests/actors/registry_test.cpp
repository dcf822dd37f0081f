/*
 * Follows actors from the server's messages to the objects in the zone and out again. A message
 * updates the actor's info at once, while the actor itself is made in a later frame; removals,
 * returns and buffs that fall in between have to come out right. Other tests look at what decides
 * whether an actor is seen: distance, a limit on players and a rising boss.
 */
#include "actors/zone.h"
#include "engine/world/animator.h"
#include "features/quests/quest_manager.h"

TEST(ActorRegistry, FollowsWhatTheServerTells) {
  Zone zone;
  zone.Spawn(20, {2, 3});
  EXPECT_FALSE(zone.Has(20));
  EXPECT_EQ(CharacterManager::GetActorInfo(20)->name, "绿史莱姆");
  zone.Frame();
  ASSERT_TRUE(zone.Has(20) && zone[20].mObject);
  // A reference that doesn't keep the model alive. It turns false when the model is destroyed,
  // which the end of the test relies on.
  Ref<Object> model = zone[20].mObject;

  zone.Spawn(20, {4, 4}, 5001, false, 120);  // told again: the same actor, brought up to date
  EXPECT_EQ(zone[20].Pos(), Vec2(4, 4));
  zone.Frame();
  EXPECT_TRUE(model && zone[20].mObject == model);
  EXPECT_EQ(zone[20].Info->hp, 120);

  zone.Receive(PKS_ZC_MONSTER_REMOVE{.instance_id = 20});
  zone.Frame();
  EXPECT_FALSE(zone.Has(20) || CharacterManager::GetActorInfo(20) || model);
}

TEST(ActorRegistry, AnActorRemovedAtOnceDoesntStay) {
  Zone zone;
  zone.Spawn(20);
  // Told to go before any frame has made it, so the making still waiting must be called off too.
  zone.Receive(PKS_ZC_MONSTER_REMOVE{.instance_id = 20, .isDead = true});
  zone.Frame(3);
  EXPECT_FALSE(zone.Has(20));
}

TEST(ActorRegistry, AnActorThatComesBackAtOnceIsThere) {
  Zone zone;
  zone.Spawn(20);
  zone.Enter(30, {1, 0});
  zone.Frame(2);
  zone[20].OnDead();
  zone.Receive(PKS_ZC_MONSTER_REMOVE{.instance_id = 20});
  // Both leave and come back between two frames. The later message has to win, and the monster
  // must not bring its death along.
  zone.Receive(PKS_ZC_CHARACTER_LEAVE{.instance_id_list = {30}});
  zone.Spawn(20);
  zone.Enter(30, {1, 0});
  zone.Frame(3);
  ASSERT_TRUE(zone.Has(20) && zone.Has(30));
  EXPECT_FALSE(zone[20].IsDead());
}

TEST(ActorRegistry, PendingChangesDontReachTheNextZone) {
  Zone zone;
  zone.Spawn(20);
  zone.Receive(PKS_ZC_MONSTER_REMOVE{.instance_id = 20});
  zone.Receive(PKS_ZC_CHARACTER_BUFF{.instance_id = 20, .buff_list = {{1, 20, 46, 1, 0, 9}}});
  CharacterManager::ClearQueue();  // the next zone has another 20
  zone.Spawn(20);
  zone.Frame(5);
  ASSERT_TRUE(zone.Has(20));
  EXPECT_EQ(zone[20].Info->GetBuffCount(), 0);
}

TEST(ActorRegistry, BuffsWaitForTheirActor) {
  Zone zone;
  const auto buff = [](std::uint32_t uid) {
    return PKS_ZC_CHARACTER_BUFF{.instance_id = 20, .buff_list = {{uid, 20, 46, 1, 0, 9}}};
  };
  zone.Spawn(20);
  zone.Receive(buff(1));
  zone.Receive(buff(2));  // replaces the first
  zone.Frame();
  // One buff list is kept for an actor who isn't there yet, and the later one takes its place, so
  // it is buff 2 alone that arrives.
  ASSERT_EQ(zone[20].Info->GetBuffCount(), 1);
  EXPECT_TRUE(zone[20].Info->GetBuff(2));
}

TEST(ActorRegistry, ADeadOneLiesThereFromTheStart) {
  Zone zone;
  // The last number is its life: with 0 it is dead on arrival.
  zone.Spawn(20, {1, 1}, 5001, false, 0);
  zone.Run(0.3f);
  EXPECT_TRUE(zone[20].IsDead());
  // At 1 the animation has played to its end. After 0.3 seconds that means it was put there and
  // not played from the start.
  EXPECT_GE(zone[20].BodyTime("dead"), 1);
}

TEST(ActorRegistry, TheServerMayChangeAnId) {
  Zone zone;
  CharacterManager::ChangeActorId(Zone::Me, 99);
  // The registry doesn't know which actor is the player's own. That id is kept in PLAYER and has
  // to be changed along with it.
  PLAYER::current_character_Id = 99;
  EXPECT_FALSE(zone.Has(Zone::Me));
  EXPECT_EQ(zone[99].Info->id, 99);
  EXPECT_TRUE(zone[99].IsMyActor());
}

TEST(ActorRegistry, ABossRisingOutOfSightHoldsNobodyUp) {
  Zone zone;
  const int boss = [] {
    for (Row row : *DataListManager::inst.GetDataList("Monster"))
      if (row.GetInt("IsBoss") == 1) return row.ID();
    return 0;
  }();
  zone.Spawn(20, {3, 3}, boss, true);
  zone.Frame(2);
  EXPECT_TRUE(CharacterManager::HasBossRevive());
  zone.Run(5);
  EXPECT_FALSE(CharacterManager::HasBossRevive());  // it has risen

  // Too far away to be seen. This boss goes through the same revival, but nobody has to wait for
  // it.
  zone.Spawn(21, {50, 50}, boss, true);
  zone.Frame(2);
  EXPECT_EQ(zone[21].CurState(), CharacterState::REVIVE);
  EXPECT_FALSE(CharacterManager::HasBossRevive());
}

TEST(ActorRegistry, ACrowdIsShownInPart) {
  Zone zone;
  // Room for two other players, so the third one's model is hidden. The actor itself stays active,
  // unlike one who is out of sight.
  zone.Table(R"(<idspace id="GameConfig"><row id="1" name="ScreenPcNum" default="2"/></idspace>)");
  for (int id : {30, 31, 32}) zone.Enter(id, {static_cast<float>(id - 30), 1});
  zone.Run(1);
  EXPECT_TRUE(zone[30].mObject->Active() && zone[31].mObject->Active());
  EXPECT_FALSE(zone[32].mObject->Active());
  EXPECT_TRUE(zone[32].object->Active());

  zone.Walk(30, {0, 1}, {40, 1}, 0.1f);  // leaves: the third keeps waiting …
  zone.Run(1);
  EXPECT_FALSE(zone[30].object->Active() || zone[32].mObject->Active());
  zone.Walk(32, {2, 1}, {40, 1}, 0.1f);  // … until it comes back itself
  zone.Run(1);
  zone.Walk(32, {3, 1}, {2, 1}, 0.5f);
  zone.Run(1);
  EXPECT_TRUE(zone[32].mObject->Active());
}

TEST(ActorRegistry, DistanceDecidesWhoIsSeen) {
  Zone zone;
  zone.Spawn(20, {11.9f, 0});
  // The limit of sight is 12 and doesn't belong to it: 11.9 is seen, 12 is not.
  zone.Spawn(21, {12, 0});
  zone.Frame(2);
  EXPECT_TRUE(zone[20].IsVisible);
  EXPECT_FALSE(zone[21].IsVisible || zone[21].object->Active());
}

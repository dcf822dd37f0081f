// What actors can do although no screen or message of today asks for it.
#include "actors/zone.h"
#include "features/skills/panel_skill_slot.h"
#include "net/messages/world.h"

TEST(Actors, AChargeGrowsWithinItsTime) {
  Zone zone;
  Actor& hero = zone[Zone::Me];
  // The rows fit a growth that starts at 1 and lasts for the given length: at 2 of length 2 it is
  // (2 - 1) / 2 * 3 = 1.5. Before the start the scale is left alone, past the end it stays at 3,
  // and a length of 0 gives 3 at once.
  for (auto [now, length, scale] : {std::tuple{0.5f, 2.f, -1.f}, {2.f, 2.f, 1.5f}, {9.f, 2.f, 3.f}, {1.f, 0.f, 3.f}}) {
    // A value the growth can't produce, so an untouched scale is recognisable.
    hero.scale = -1;
    hero.PowerfulTime(1, now, length, 3);
    EXPECT_FLOAT_EQ(hero.scale, scale) << now;
  }
}

TEST(Actors, AllMonstersInSightFallAtOnce) {
  Zone zone;
  zone.Spawn(20);
  // Far enough away to be out of sight, so this one has to survive.
  zone.Spawn(21, {40, 40});
  zone.Run(1);
  CharacterManager::StopAllMonster();
  zone.Frame();
  for (auto [id, fallen] : {std::pair{20, true}, {21, false}, {Zone::Me, false}})
    EXPECT_EQ(zone[id].Is(CharacterState::DEAD), fallen) << id;
}

TEST(Actors, TheNearestNpcCanBeSought) {
  Zone zone;
  zone.PrepareScreens();
  Panel_SkillSlot::SearchNPC();
  EXPECT_FALSE(zone[Zone::Me].TargetInfo);
  // The hero stands at the origin. The farther one arrives first, so the choice of 31 can't come
  // from the order of arrival.
  for (auto [id, x] : {std::pair{30, 5.f}, {31, 2.f}})
    zone.Receive(PKS_ZC_NPC_INFO{.instance_id = id, .npcName = "ZhenZhang", .x = x, .y = 1});
  zone.Run(1);
  Panel_SkillSlot::SearchNPC();
  EXPECT_EQ(zone[Zone::Me].TargetInfo->id, 31);
}

TEST(Actors, ASweepHitsFromTheLeftAndItsLastPartFromTheRight) {
  Zone zone;
  zone.Table(R"(<idspace id="Skill"><r id="1" IsSplit="1" Split_Count="2" Split_Tick="1"/></idspace>)");
  Actor& hero = zone[Zone::Me];
  const Vector3 right = hero.object->Right();
  // Monster 20 stands two units to the hero's right and 21 two units to the left, whichever way
  // the hero faces.
  zone.Spawn(20, Vec2{right.x, right.z} * 2);
  zone.Spawn(21, Vec2{right.x, right.z} * -2);
  zone.Run(1);
  const auto left = [&] { return std::pair(zone[21].Info->hp, zone[20].Info->hp); };
  for (int hp : {200, 100})
    hero.ProcessDamageListOrder(
        {{.target_id = 20, .damage = 100, .hp_result = hp}, {.target_id = 21, .damage = 100, .hp_result = hp}},
        DataListManager::inst.GetData("Skill", 1), "");
  zone.Run(0.5f);
  // Each pair is the hp on the left, then on the right, read every second from 0.5 on. The first
  // part strikes left, then right; the second part strikes right first, so the left drops to 100
  // last.
  for (auto wanted : {std::pair{200, 300}, {200, 200}, {200, 100}, {100, 100}}) {
    EXPECT_EQ(left(), wanted);
    zone.Run(1);
  }
}

TEST(Actors, NameTheirAnimationsByJobAndMount) {
  Zone zone;
  Actor& hero = zone[Zone::Me];
  // The digits of the job are dropped for the path, and a mount id other than 0 selects the
  // mount's animations.
  for (auto [job, mount, path] :
       {std::tuple{"QiShi2", 0, "qishi/normal/QiShi_Normal"}, {"AnMu32", 5, "anmu/mount/AnMu_Mount"}}) {
    hero.Info->jobID = job;
    hero.Info->mountId = mount;
    EXPECT_EQ(hero.GetAnimPath(), std::string("Character/BaseAnimator/BaseAnim/") + path);
  }
}

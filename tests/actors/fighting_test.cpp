/*
 * Plays server messages into a Zone, lets frames or seconds pass, and checks what the actors then
 * show: health, state, place, facing and death. Each test builds its own Zone, and many spawn a
 * monster and run a frame before the first message. A blow carries the health that is left after
 * it and may wait for a delay before it lands, so several tests look both before and after that
 * moment. Others call OnHit or SaveDamageList directly, to control the delay and the order of the
 * blows. The reward test checks how a reward is split into drops.
 */
#include "actors/actor_hits.h"
#include "actors/drops.h"
#include "actors/zone.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/path_points.h"
#include "features/dungeons/victory.h"

using Result = PKS_ZC_DAMAGE::RESULT_TYPE;

// `left` is the health after the blow as the server counts it, and the tests expect exactly this
// number; it isn't worked out from `damage`. Blow(20, 100, 200) leaves actor 20 at 200.
static PKS_ZC_DAMAGE Blow(int target, int damage, int left, Result type = Result::NONE) {
  return {.target_id = target, .type = type, .is_hit = true, .damage = damage, .hp_result = left};
}

TEST(Fighting, ABlowLandsWithItsAttack) {
  Zone zone;
  zone.Spawn(20, {1, 0});
  zone.Frame();
  zone[Zone::Me].hitDelay2 = 0;
  zone[Zone::Me].hitDelay = 0.5f;
  zone.Receive(
      PKS_ZC_CHARACTER_ATTACK{.attacker_id = Zone::Me, .attack_speed = 1000, .damage_list = {Blow(20, 100, 200)}});
  zone.Frame();
  EXPECT_EQ(zone[Zone::Me].State(), CharacterState::ATTACK);
  EXPECT_EQ(zone[Zone::Me].TargetActor(), &zone[20]);
  // With a hit delay of 0.5 s the blow is still on its way after one frame and 0.38 s, and has
  // landed 0.1 s later.
  zone.Run(0.38f);
  EXPECT_EQ(zone[20].Info->hp, 300);
  zone.Run(0.1f);
  EXPECT_EQ(zone[20].Info->hp, 200);
  // The monster is at x = 1 and the hero on its -x side, which is the look angle 270; +x would be
  // 90.
  EXPECT_EQ(zone[20].lookAngle, 270);  // a monster turns to its attacker

  zone.Receive(PKS_ZC_CHARACTER_ATTACK{
      .attacker_id = Zone::Me, .attack_speed = 1000, .damage_list = {Blow(20, 200, 0, Result::DEAD)}});
  zone.Run(0.6f);
  EXPECT_TRUE(zone[20].IsDead());
  // The dead actor can still be looked up right after its death, but must have left the zone 6 s
  // later.
  zone.Run(6);
  EXPECT_FALSE(zone.Has(20));
}

TEST(Fighting, ABlowOnItsWayStillHitsAHeroWhoMounts) {
  Zone zone;
  zone.Spawn(20, {1, 0});
  zone.Frame();
  zone[20].hitDelay = 0.5f;
  zone.Receive(
      PKS_ZC_CHARACTER_ATTACK{.attacker_id = 20, .attack_speed = 1000, .damage_list = {Blow(Zone::Me, 100, 900)}});
  zone.Frame(3);
  EXPECT_EQ(zone[Zone::Me].Info->hp, 1000);
  // This arrives while the delay of 0.5 s is still running. The change of looks mustn't drop the
  // waiting blow, or the hero would stay at 1000.
  zone.Receive(PKS_ZC_CHARACTER_INFO{.uid = Zone::Me, .id = Zone::Me, .jobID = "QiShi"});
  zone.Run(1);
  EXPECT_EQ(zone[Zone::Me].Info->hp, 900);
}

TEST(Fighting, AFallenHeroStaysDownWhenItsLooksChange) {
  Zone zone;
  zone[Zone::Me].OnDead();
  zone.Frame();
  zone.Receive(PKS_ZC_CHARACTER_INFO{.uid = Zone::Me, .id = Zone::Me, .jobID = "QiShi"});
  zone.Run(1);
  // The state and the AlreadyOnDead mark must both outlast the new looks; the revive message then
  // has to clear both, or the hero would be left half dead.
  EXPECT_TRUE(zone[Zone::Me].IsDead() && zone[Zone::Me].AlreadyOnDead);
  zone.Receive(PKS_ZC_REVIVE{.result = 1, .instance_id = Zone::Me});
  zone.Run(1);
  EXPECT_FALSE(zone[Zone::Me].IsDead() || zone[Zone::Me].AlreadyOnDead);
}

TEST(Fighting, ChasingAnEarlierFoeAgainTargetsIt) {
  Zone zone;
  zone.Spawn(20, {1, 0});
  zone.Spawn(21, {4, 0});
  zone.Frame();
  Actor& me = zone[Zone::Me];
  me.SetChaseTarget(20);
  me.SetTarget(zone[21].Info);  // a tap, and then no blow reaches that far
  // This call mustn't be skipped for naming the same foe as the first one, since the target has
  // moved to 21 in between.
  me.SetChaseTarget(20);
  EXPECT_EQ(me.TargetActor(), &zone[20]);
}

TEST(Fighting, AMonsterThatNeverWalkedStrikesFromItsPlace) {
  constexpr int Plant = 20;
  Zone zone;
  // No walk message ever comes for this id, so its strike may neither pull it towards the hero
  // from (7, 1) nor shift it when it already stands close, at (0.5, 0).
  for (const Vec2 place : {Vec2{7, 1}, Vec2{0.5f, 0}}) {
    zone.Spawn(Plant, place);
    zone.Frame(2);
    zone.Receive(
        PKS_ZC_CHARACTER_ATTACK{.attacker_id = Plant, .attack_speed = 1000, .damage_list = {Blow(Zone::Me, 1, 900)}});
    zone.Frame(2);
    EXPECT_EQ(zone[Plant].Pos(), place);
  }
}

TEST(Fighting, AMonsterKeepsFacingTheOneItFights) {
  constexpr int Helper = 30, Boar = 20;
  Zone zone;
  zone.Spawn(Boar, {1, 0});
  zone.Enter(Helper, {2, 0});
  zone.Frame(2);
  const auto looksAfterABlowOf = [&](int attacker) {
    zone[Boar].OnHit(0, &zone[attacker], {10, ActorHits::NORMAL}, 200, false, "", false);
    zone.Frame(2);
    return zone[Boar].lookAngle;
  };
  EXPECT_EQ(looksAfterABlowOf(Helper), 90);
  // By striking the hero the boar gets a foe of its own. From here a blow of the helper no longer
  // turns it to 90, until that foe is dead.
  zone.Receive(
      PKS_ZC_CHARACTER_ATTACK{.attacker_id = Boar, .attack_speed = 1000, .damage_list = {Blow(Zone::Me, 1, 900)}});
  EXPECT_EQ(looksAfterABlowOf(Helper), 270);
  zone[Zone::Me].OnDead();
  zone.Frame();
  EXPECT_EQ(looksAfterABlowOf(Helper), 90) << "it has slain that one";
}

TEST(Fighting, StragglersInADungeonComeBeforeTheWayOn) {
  constexpr int Mine = 101, Straggler = 20;
  Zone zone;
  PLAYER::LoadDungeonPoints(Mine);
  const auto goesTo = [&] {
    // Each question starts from IDLE, not from the run to the goal of the one before; dPos is then
    // the goal just chosen.
    zone[Zone::Me].ChangeState(CharacterState::IDLE, true);
    PLAYER::Dungeon_MoveNextPoint();
    return zone[Zone::Me].Info->dPos;
  };
  EXPECT_EQ(goesTo(), Vec2(-36, 34));
  zone.Spawn(Straggler, {12, 5});
  zone.Frame();
  EXPECT_EQ(goesTo(), Vec2(12, 5));
  // With the straggler dead the same point is the goal again, so the detour hasn't used it up.
  zone[Straggler].OnDead();
  EXPECT_EQ(goesTo(), Vec2(-36, 34));
}

TEST(Fighting, BlowsOfAnActorNotYetMadeCount) {
  constexpr int Stranger = 99;
  Zone zone;
  // No actor has the id 99, so there is no attack whose moment the blow could wait for. It must
  // count all the same, or the hero would show 1000 while the server has 900. The deadly blow
  // below follows the same rule.
  zone.Receive(PKS_ZC_CHARACTER_ATTACK{.attacker_id = Stranger, .damage_list = {Blow(Zone::Me, 100, 900)}});
  zone.Run(1);
  EXPECT_EQ(zone[Zone::Me].Info->hp, 900);
  zone.Receive(PKS_ZC_CHARACTER_ATTACK{.attacker_id = Stranger, .damage_list = {Blow(Zone::Me, 900, 0, Result::DEAD)}});
  zone.Run(1);
  EXPECT_TRUE(zone[Zone::Me].IsDead());
}

TEST(Fighting, BlowsOutOfSightLandAtOnce) {
  Zone zone;
  zone.Spawn(20, {50, 0});
  zone.Frame(2);
  // The last of the 20 blows leaves 300 - 20 * 10 = 100. At a distance of 50 one frame must work
  // off the whole queue; shown one a frame, as for a near target, they would lag behind.
  for (int i = 1; i <= 20; ++i)
    zone.Receive(PKS_ZC_CHARACTER_ATTACK{
        .attacker_id = Zone::Me, .attack_speed = 1000, .damage_list = {Blow(20, 10, 300 - i * 10)}});
  zone.Frame();
  EXPECT_EQ(zone[20].Info->hp, 100);
  EXPECT_TRUE(zone[20].m_hit_list.empty());
}

TEST(Fighting, HitsAreShownOneAFrame) {
  Zone zone;
  zone.Spawn(20);
  zone.Frame();
  Actor& target = zone[20];
  const auto hit = [&](int left, int kind = ActorHits::NORMAL, bool dead = false) {
    target.OnHit(0, nullptr, {10, kind}, left, dead, "", false);
  };
  // A normal hit can't raise health, so the 280 that comes after 250 is shown as 250 again. A heal
  // may raise it, hence 290 in the third frame.
  hit(250);
  hit(280);  // late news
  hit(290, ActorHits::HEAL);
  std::vector<int> seen;
  for (int i = 0; i < 3; ++i) {
    zone.Frame();
    seen.push_back(target.Info->hp);
  }
  EXPECT_EQ(seen, (std::vector{250, 250, 290}));
  EXPECT_EQ(target.Info->nature[NatureType::CAL_HP], 290);
  hit(0, ActorHits::NORMAL, true);
  // The second deadly hit must still leave the queue, though the actor is already dead when its
  // turn comes.
  hit(0, ActorHits::NORMAL, true);  // dies once
  zone.Frame();
  EXPECT_TRUE(target.AlreadyOnDead);
  zone.Frame(2);
  EXPECT_TRUE(target.m_hit_list.empty());
}

TEST(Fighting, AHealingCountsThoughABlowIsOnItsWay) {
  Zone zone;
  Actor& me = zone[Zone::Me];
  const auto strike = [&](float delay, int left, int kind = ActorHits::NORMAL) {
    me.OnHit(delay, nullptr, {100, kind}, left, false, "", false);
  };
  // What counts is the order in which news arrives, not the order in which blows land. The blow
  // would set 700 after 0.3 s, but the 900 of the potion is newer and stays.
  strike(0.3f, 700);
  zone.Receive(PKS_ZC_CHARACTER_HP{.instance_id = Zone::Me, .max_hp = 1000, .hp = 900});  // a potion
  zone.Run(0.5f);
  EXPECT_EQ(me.Info->hp, 900);
  strike(0.3f, 600);
  // The heal is sent later but lands first, after 0.1 s. When the older blow lands at 0.3 s, its
  // 600 mustn't replace the 800.
  strike(0.1f, 800, ActorHits::HEAL);
  zone.Run(0.5f);
  EXPECT_EQ(me.Info->hp, 800);
  strike(0.3f, 500);
  const int health = static_cast<int>(NatureType::CAL_HP);
  zone.Receive(PKS_ZC_NATURELIST{.InstanceId = Zone::Me, .list = {{.key = health, .value = 1000}}});  // a new level
  zone.Run(0.5f);
  EXPECT_EQ(me.Info->hp, 1000);
}

TEST(Fighting, SkillsOfThoseWhoAreGoneStillHurt) {
  Zone zone;
  zone.Spawn(20);
  zone.Frame();
  using Type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE;
  // Neither the attacker 999 nor the target 888 is in the zone. The blow on 20 must land without
  // the one, and the entry for the other must do no harm.
  zone.Receive(PKS_ZC_CHARACTER_SKILL{.attacker_id = 999,
                                      .skill_id = 1101,
                                      .damage_list = {Blow(20, 50, 250), Blow(888, 1, 1)},
                                      .type = Type::COOLDOWN_SKILL});
  zone.Run(2);
  EXPECT_EQ(zone[20].Info->hp, 250);
  // Without the type COOLDOWN_SKILL the same message deals no damage: health stays at 250 and
  // doesn't fall to 100.
  zone.Receive(PKS_ZC_CHARACTER_SKILL{.attacker_id = 999, .skill_id = 1101, .damage_list = {Blow(20, 50, 100)}});
  zone.Run(2);
  EXPECT_EQ(zone[20].Info->hp, 250);
}

TEST(Fighting, AChargeRunsTheWholeWay) {
  constexpr int Charge = 114, Knight = 30;
  Zone zone;
  zone.Enter(Knight);
  zone.Frame();
  const auto runUp = [&] {
    zone.Receive(PKS_ZC_CHARACTER_SKILL{
        .attacker_id = Knight, .skill_id = Charge, .type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::NEEDCHARGE, .PosX = 5});
  };
  runUp();
  float longest = 0;
  for (int frame = 0; frame < 10; ++frame) {
    const float before = zone[Knight].Pos().x;
    zone.Frame();
    // A jump to the goal would end at x = 5 as well, so the longest step of a single frame is
    // measured too and has to stay below 1.5.
    longest = std::max(longest, zone[Knight].Pos().x - before);
  }
  EXPECT_FLOAT_EQ(zone[Knight].Pos().x, 5);
  EXPECT_LT(longest, 1.5f);

  zone.Walk(Knight, {5, 0}, {0, 0}, 0.3f);
  zone.Run(0.5f);
  runUp();
  zone.Frame(3);
  // A walk that arrives three frames into the second charge wins over it: the knight ends at (0,
  // 3), not at x = 5.
  zone.Walk(Knight, zone[Knight].Pos(), {0, 3}, 0.3f);
  zone.Run(0.5f);
  EXPECT_EQ(zone[Knight].Pos(), Vec2(0, 3)) << "it has thought better of it";
}

// After a moment in which nothing came through.
TEST(Fighting, AnAttackPutsTheAttackerAtTheEndOfItsWalk) {
  constexpr int Cut = 1101, Friend = 30, Wolf = 20;
  Zone zone;
  zone.Enter(Friend, {-9, 0});
  zone.Spawn(Wolf, {9, 0});
  zone.Frame();
  // The wolf strikes with a plain attack and the friend with a skill, so both kinds of message are
  // covered.
  const auto strike = [&](int who, int whom) {
    if (who == Wolf)
      zone.Receive(
          PKS_ZC_CHARACTER_ATTACK{.attacker_id = who, .attack_speed = 1000, .damage_list = {Blow(whom, 1, 99)}});
    else
      zone.Receive(PKS_ZC_CHARACTER_SKILL{.attacker_id = who,
                                          .skill_id = Cut,
                                          .damage_list = {Blow(whom, 1, 99)},
                                          .type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::COOLDOWN_SKILL});
    zone.Frame();
  };
  zone.Walk(Wolf, {9, 0}, {1.5f, 0}, 2);
  // The strike comes at the start of a walk of 2 s and is followed by one frame, too short to
  // cover the 7.5 units on foot. The attack itself has to put the wolf at the end.
  strike(Wolf, Zone::Me);
  EXPECT_EQ(zone[Wolf].Pos(), Vec2(1.5f, 0));
  zone.Walk(Friend, {-9, 0}, {0, 1}, 3);
  strike(Friend, Wolf);
  EXPECT_EQ(zone[Friend].Pos(), Vec2(0, 1));

  zone.Walk(Friend, {0, 1}, {-9, 1}, 2);
  zone.Run(3);
  zone.Walk(Friend, {-9, 1}, {-5, 5}, 1);
  // This second leg makes a corner at (-5, 5). The strikes begin when the first leg has hardly
  // started, and the friend must still end on the goal of the second.
  zone.Walk(Friend, {-5, 5}, {0, 1}, 2);
  for (int blows = 0; blows < 9; ++blows, zone.Run(0.3f)) strike(Friend, Wolf);
  EXPECT_EQ(zone[Friend].Pos(), Vec2(0, 1)) << "around a corner, too";

  zone.Run(3);
  zone.Walk(Friend, {0, 1}, {9, 1}, 3);
  // Here the goal at x = 9 lies far beyond the wolf at 1.5. After 0.3 of the 3 s an even pace
  // gives x = 0.9, and the strike must leave the friend about there instead of putting it at 9.
  zone.Run(0.3f);
  strike(Friend, Wolf);
  EXPECT_LT(zone[Friend].Pos().x, 2) << "it strikes on the run";
}

TEST(Fighting, ABossWithLongArmsDoesNotLeapIntoItsFoe) {
  constexpr int Boss = 20, Dragon = 5204;
  Zone zone;
  zone.Spawn(Boss, {9, 0}, Dragon);
  zone.Frame(2);
  zone.Walk(Boss, {9, 0}, {0, 0}, 3);
  zone.Run(1.4f);
  zone.Receive(
      PKS_ZC_CHARACTER_ATTACK{.attacker_id = Boss, .attack_speed = 1000, .damage_list = {Blow(Zone::Me, 1, 900)}});
  zone.Frame();
  // The walk covers 9 units in 3 s, so after 1.4 s the boss has gone 4.2 and stands at 4.8. The
  // attack must leave it there, not put it at the walk's end, (0, 0).
  EXPECT_NEAR(zone[Boss].Pos().x, 4.8f, 0.4f);
}

TEST(Fighting, ASkillPlaysAndEnds) {
  Zone zone;
  zone.Enter(30, {1, 0});
  zone.Frame();
  zone.Receive(PKS_ZC_CHARACTER_SKILL{
      .attacker_id = 30, .skill_id = 1101, .type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::COOLDOWN_SKILL, .angleX = 1});
  zone.Frame(2);
  EXPECT_EQ(zone[30].State(), CharacterState::SKILL);
  // angleX = 1 points along +x, which is the look angle 90.
  EXPECT_EQ(zone[30].lookAngle, 90);
  zone.Run(4);
  EXPECT_EQ(zone[30].State(), CharacterState::IDLE);
  EXPECT_EQ(zone[30].m_is_playingskill, SkillPlay::None);
}

TEST(Fighting, AMedicineDuringASkillDoesntLockTheHero) {
  constexpr int Medicine = 9999;  // it has no clip
  Zone zone;
  // Both skills arrive before a frame has passed. A skill without a clip has no end of a clip to
  // bring the hero back to IDLE, so the return mustn't depend on one.
  for (int skill : {1101, Medicine})
    zone.Receive(PKS_ZC_CHARACTER_SKILL{
        .attacker_id = Zone::Me, .skill_id = skill, .type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::COOLDOWN_SKILL});
  zone.Run(4);
  EXPECT_EQ(zone[Zone::Me].State(), CharacterState::IDLE);
}

TEST(Fighting, ConditionsOfADungeon) {
  Zone zone;
  zone.Spawn(20);
  zone.Frame();
  PLAYER::DungeonModeInfo = PLAYER::DungeonMode::Dungeon;
  using Type = PLAYER::VictoryConditionType;
  PLAYER::CurVictoryCondtion = {{Type::Killl, "Slime"}, {Type::Damage, "Slime"}, {Type::Survival, "0"}};
  auto& kills = PLAYER::CurVictoryCondtion[0].CurParam;
  zone[20].UpdateDungeonCondition(150, 300);
  // Damage counts the percentage of health lost: 150 of 300 left gives 50.
  EXPECT_EQ(PLAYER::CurVictoryCondtion[1].CurParam, 50);
  zone[20].UpdateDungeonCondition(0, 300);
  // The second report of the same death mustn't count as another kill.
  zone[20].UpdateDungeonCondition(0, 300);
  EXPECT_EQ(kills, 1);
  zone[Zone::Me].UpdateDungeonCondition(250, 1000);
  // Survival counts the percentage that the hero has left: 250 of 1000 gives 25.
  EXPECT_EQ(PLAYER::CurVictoryCondtion[2].CurParam, 25);
}

TEST(Fighting, ControlsRunOut) {
  Zone zone;
  using Kind = PKS_ZC_CONTRAL::Result;
  for (auto kind : {Kind::isNotMove, Kind::isInvincible})
    zone.Receive(PKS_ZC_CONTRAL{.InstanceID = Zone::Me, .value = true, .controlType = kind, .remnanttime = 0.5f});
  Actor_Info& info = *zone[Zone::Me].Info;
  using Control = Actor_Info::ControlType;
  EXPECT_TRUE(info.Control(Control::NOTMOVE).Active);
  EXPECT_FALSE(info.Control(Control::NOTATTACK).Active);
  // No message ends the control; it has to run out by itself after its 0.5 s.
  zone.Run(0.7f);
  EXPECT_FALSE(info.Control(Control::NOTMOVE).Active);
}

TEST(Rewards, DropAsTheRightKindsAndAmounts) {
  Zone zone;
  const int item = DataListManager::inst.GetDataList("Card")->GetByIndex(0).ID();
  using Drops = std::vector<std::array<int, 2>>;  // kind, amount
  const struct {
    const char* what;
    base::List<int> ids, amounts;
    bool boss;
    // No value means that nothing at all may drop, which differs from an empty list.
    std::optional<Drops> expected;
  } cases[] = {
      {"gold and experience, in that order", {1, 3, 3}, {7, 5, 5}, false, Drops{{1, 10}, {3, 7}}},
      {"diamonds hide all", {3, 4}, {5, 5}, false, {}},
      {"a pet without an amount", {40001001}, {0}, false, Drops{{4, 1}}},
      {"an amount is missing", {3, item}, {5}, false, Drops{{1, 5}}},
      {"an unknown item", {999999}, {5}, false, Drops{}},
      {"a boss gives gold in 20 pieces", {3}, {1005}, true, Drops(20, {1, 50})},
  };
  // In the first case the two entries of id 3 add up to 10 and come first, as kind 1, and the 7 of
  // id 1 follows as kind 3. An id without a matching amount is left out, while an amount of 0
  // gives one pet. For the boss 1005 / 20 is 50 a piece, and the remainder of 5 isn't shown.
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    PKS_ZC_REWARD reward;
    reward.RewardId = c.ids;
    reward.RewardNum = c.amounts;
    auto drops = NET::GAME_RES::DropsOf(reward, c.boss);
    ASSERT_EQ(drops.has_value(), c.expected.has_value());
    if (!drops) continue;
    Drops seen;
    for (auto& drop : *drops) seen.push_back({static_cast<int>(drop.type), drop.num});
    EXPECT_EQ(seen, *c.expected);
  }
  PKS_ZC_REWARD flood;
  flood.RewardId = {item};
  // A huge amount must not become as many objects: the number of drops stays at 100 or below.
  flood.RewardNum = {2000000000};
  EXPECT_LE(NET::GAME_RES::DropsOf(flood, true)->size(), 100u);
}

TEST(Fighting, SavedBlowsAreShownOneByOne) {
  Zone zone;
  zone.Spawn(20);
  zone.Frame();
  Actor& me = zone[Zone::Me];
  me.DamageSkillTarget();
  me.DamageSkillTarget();  // the same one waits
  // The list comes after the calls that ask for it. The entry for 999, who isn't here, mustn't
  // hold up the second blow on 20: 290 shows within three frames and 280 after another 0.7 s.
  me.SaveDamageList({Blow(20, 10, 290), Blow(999, 1, 1), Blow(20, 10, 280)});
  zone.Frame(3);
  EXPECT_EQ(zone[20].Info->hp, 290);
  zone.Run(0.7f);
  EXPECT_EQ(zone[20].Info->hp, 280);
  zone.Run(0.5f);
  EXPECT_TRUE(me.damageList.empty());
}

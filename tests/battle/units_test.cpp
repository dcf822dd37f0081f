// Single units of the local battle: states, ways, hits and buffs.
#include "base/format.h"
#include "battle/local_server/server_buff.h"
#include "battle/local_server/skill_library.h"
#include "dungeon.h"

namespace {

using Util::CharacterState;
using Util::TYPE;

SkillCast Cast(FieldObject& caster, int skillId = 1101) {
  return {&caster, SkillLibrary::GetSkill(skillId), caster.Position, 3, 3, 1};
}

TEST(BattleUnit, TheLastRequestOfATickWins) {
  Dungeon dungeon;
  FieldObject unit;
  unit.InitFSM();
  unit.Nature.Set(NatureType::CAL_HP, 10);
  unit.UpdateFSM(0.1f);
  // ChangeState only notes a request that the next UpdateFSM carries out, so WAIT overwrites HIT
  // and the state stays IDLE until then.
  unit.ChangeState(CharacterState::HIT, false);
  unit.ChangeState(CharacterState::WAIT, false);
  EXPECT_EQ(unit.State(), CharacterState::IDLE);
  unit.UpdateFSM(0.1f);
  EXPECT_EQ(unit.State(), CharacterState::WAIT);
  unit.ChangeState(CharacterState::WAIT, false);  // nothing new
  unit.UpdateFSM(0.1f);
  // The tick that enters a state counts too: 0.1 from entering and 0.1 from this update.
  EXPECT_FLOAT_EQ(unit.StateElapsedTime(), 0.2f);
  unit.ChangeState(CharacterState::WAIT, true);  // begins again
  unit.UpdateFSM(0.1f);
  EXPECT_FLOAT_EQ(unit.StateElapsedTime(), 0.1f);
  unit.ChangeState(CharacterState::RETURN, false);  // it has no such state
  unit.SetNotMove(5);
  unit.ChangeState(CharacterState::RUN, false);
  unit.UpdateFSM(0.1f);
  EXPECT_EQ(unit.State(), CharacterState::WAIT);
}

TEST(BattleUnit, WalksAtItsSpeed) {
  Dungeon dungeon;
  Monster& slime = dungeon.Spawn("Rock", {30, 30});
  slime.isNotMove = false;
  slime.Nature.Set(NatureType::speed, 500);
  // At speed 500 the way of 4 takes 2 seconds, and 1 second at scale 2. The step of 0.125 has an
  // exact binary form, so the sum of the steps carries no rounding.
  for (float scale : {1.0f, 2.0f}) {
    slime.SetDestination(slime.Position + Vec2(4, 0));
    slime.timeNotMove = 0;
    slime.SetDestination(slime.Position + Vec2(4, 0));
    slime.OnMoveStart(scale);
    float time = 0;
    while (!slime.OnMove(0.125f)) time += 0.125f;
    // The call that arrives returns true and ends the loop before its step is added, hence the
    // extra 0.125.
    EXPECT_FLOAT_EQ(time + 0.125f, 2 / scale);
  }
  EXPECT_EQ(slime.Position, Vec2(38, 30));
  slime.SetNotMove(1);
  slime.SetDestination({0, 0});
  EXPECT_FALSE(slime.CheckDestination());
  EXPECT_EQ(FieldObject::KnockBack2({0, 0}, {1, 0}, {2, 1}, 2).x, 1);
}

TEST(BattleUnit, AKnockThrowsThoseWhoAreBusy) {
  Dungeon dungeon;
  PlayerChar& player = dungeon.Player();
  Monster& slime = dungeon.Spawn("Slime", {11, 10});
  dungeon.Frame();
  player.KnockFly(&slime, 0.3);
  EXPECT_EQ(slime.CurrentState(), CharacterState::IDLE);
  // A knock of 0.3 left the slime idle; this one of 2 pushes it away from the player, from x 11 to
  // 13.
  player.KnockFly(&slime, 2);
  dungeon.Run(0.3f);
  EXPECT_EQ(slime.Position, Vec2(13, 10));

  slime.Position = {60, 10};  // at the edge of the ground: it lands where the attacker is
  player.Position = {59, 10};
  player.KnockFly(&slime, 2);
  EXPECT_EQ(slime.KnockFlyDestination, player.Position);
}

TEST(BattleUnit, AMoveDoesNotSaveAPlayerKilledByAKnock) {
  Dungeon dungeon;
  PlayerChar& player = dungeon.Player();
  Monster& slime = dungeon.Spawn("Slime", {11, 10});
  dungeon.Frame();
  slime.KnockFly(&player, 2);
  // The blow falls while the player is in the air, so death is noted in IsKnockFlyDeath and waits
  // for the landing. The forced RUN below must not wipe that out.
  player.CalcHit(Util::TYPE::MONSTER, slime.Instance_id, 1'000'000);
  ASSERT_TRUE(player.IsKnockFlyDeath);
  player.ChangeState(CharacterState::RUN, true);
  dungeon.Run(1);
  EXPECT_TRUE(player.IsState_Dead());
}

TEST(BattleUnit, AUnitKilledInFlightDiesWhenItLands) {
  Dungeon dungeon;
  PlayerChar& player = dungeon.Player();
  Monster& slime = dungeon.Spawn("Slime", {12, 10});
  slime.OnSetEnemy(TYPE::PC, player.Instance_id);
  dungeon.Frame();
  player.KnockFly(&slime, 2);
  // The first blow already takes more than the slime has, but it is in flight: the two further
  // blows must neither end the flight nor bring a second reward.
  for (int hits = 0; hits < 3; ++hits) slime.OnHit(&player, 9999, DamageType::Skill);
  EXPECT_TRUE(slime.IsKnockFlyDeath);
  dungeon.Run(0.1f);
  EXPECT_EQ(slime.State(), CharacterState::KNOCKFLY);
  EXPECT_TRUE(Dungeon::Received<PKS_ZC_REWARD>().empty());
  dungeon.Run(0.5f);
  EXPECT_EQ(slime.State(), CharacterState::DEAD);
  EXPECT_EQ(Dungeon::Received<PKS_ZC_REWARD>().Count(), 1);
}

TEST(BattleUnit, AWalkOrderedDuringAFlightIsStillCarriedOut) {
  Dungeon dungeon;
  PlayerChar& player = dungeon.Player();
  Monster& slime = dungeon.Spawn("Slime", {11, 10});
  dungeon.Frame();
  slime.SkillId = 1101;
  slime.KnockFly(&player, 2);
  // Keeps the player in the air, so that the order to move arrives before it has landed.
  player.KnockFlyDelayTime = 1;
  dungeon.Frame();
  dungeon.Move({20, 20});
  dungeon.Run(8);
  EXPECT_EQ(player.Position, Vec2(20, 20));
}

TEST(BattleUnit, AMonsterThatLostItsTargetGoesHomeAndHeals) {
  Dungeon dungeon;
  Monster& slime = dungeon.Spawn("Slime", {14, 10});
  dungeon.Run(3);
  EXPECT_TRUE(slime.GetTarget());
  slime.Nature.Set(NatureType::CAL_HP, 150);
  // Far out of reach, so the slime gives up, walks back to (14, 10) and is filled up to 300.
  dungeon.Player().Position = {55, 55};
  dungeon.Run(20);
  EXPECT_EQ(slime.Position, Vec2(14, 10));
  EXPECT_EQ(slime.State(), CharacterState::IDLE);
  EXPECT_EQ(slime.Nature[NatureType::CAL_HP], 300);
  slime.OnSetEnemy(TYPE::PC, 999);  // somebody who is gone
  dungeon.Run(1);
  EXPECT_EQ(slime.TargetId, 0);
}

TEST(BattleUnit, ATauntHoldsForItsTime) {
  FieldObject unit;
  unit.SetSarcasmTime(1);
  std::string answers;
  // Steps of 0.4 pass 1 at the third, 1.2, which answers yes. After that the count begins again,
  // and the sixth is the next yes.
  for (int i = 0; i < 6; ++i) answers += unit.CheckSarcasmTime(0.4f) ? 'y' : 'n';
  EXPECT_EQ(answers, "nnynny");
}

TEST(BattleUnit, RemembersTheLatestAttackers) {
  FieldObject unit;
  // The list holds 50, so id 1 drops out when 51 comes. Neither the repeated 51 nor the monster
  // may enter, or the front would be 3 or more.
  for (int id = 1; id <= 51; ++id) unit.SetAttackerIds(TYPE::PC, id);
  unit.SetAttackerIds(TYPE::PC, 51);
  unit.SetAttackerIds(TYPE::MONSTER, 99);
  EXPECT_EQ(unit.AttackerIds.Count(), 50);
  EXPECT_EQ(unit.AttackerIds.front(), 2);
}

TEST(BattleUnit, NewBuffsMeetOldOnes) {
  // Overlay type, whether type, sub-type, key and caster are the same → buffs, stacks of the first.
  struct Case {
    int overlay;
    bool type, subType, key, caster;
    int buffs, stacks;
  };
  // The second buff's overlay type decides. With 1 an equal type is enough to turn the newcomer
  // away, with 2 an equal sub-type, and with 3 the same key leaves a single buff. Type 4 needs key
  // and caster to match for that, and type 5 then adds a stack to the old buff. Types 0 and 6 let
  // both stand even when everything matches.
  const Case cases[] = {
      {0, true, true, true, true, 2, 1},    {1, true, false, false, false, 1, 1}, {1, false, true, false, true, 2, 1},
      {2, false, true, false, false, 1, 1}, {3, true, true, false, true, 2, 1},   {3, true, true, true, false, 1, 1},
      {4, true, true, true, true, 1, 1},    {4, true, true, true, false, 2, 1},   {5, true, true, true, true, 1, 2},
      {5, true, true, true, false, 2, 1},   {6, true, true, true, true, 2, 1},
  };
  Dungeon dungeon;
  Monster &carrier = dungeon.Spawn("Rock", {20, 20}), &other = dungeon.Spawn("Rock", {25, 20});
  for (const Case& c : cases) {
    // The overlay type comes from the table, so the table is loaded anew for each case, and the
    // carrier is emptied at the end of each.
    Dungeon::Table("Buff",
                   Format(R"(<r id="1" name="A" Type="1" SubType="1" OverlayType="0" StackLimit="3" IsVisible="1"/>
                                     <r id="2" name="B" Type="{0}" SubType="{1}" OverlayType="{2}" StackLimit="3"/>)",
                          c.type ? 1 : 2, c.subType ? 1 : 2, c.overlay));
    const char* first = c.key ? "B" : "A";
    carrier.AddBuff(first, Cast(carrier), &carrier);
    carrier.AddBuff("B", Cast(c.caster ? static_cast<FieldObject&>(carrier) : other), &carrier);
    EXPECT_EQ(carrier.BuffCount(), c.buffs) << "overlay " << c.overlay;
    EXPECT_EQ(carrier.GetBuffs(first)[0]->StackCount, c.stacks) << "overlay " << c.overlay;
    carrier.Dissipate(9, false);
    EXPECT_EQ(carrier.BuffCount(), 0);
  }
}

TEST(BattleUnit, DispelsWhatCanBeDispelled) {
  Dungeon dungeon;
  Dungeon::Table("Buff", R"(<r id="1" name="Bad" isDebuff="1" IsVisible="1"/>
                            <r id="2" name="Worst" isDebuff="1" IsDissipate="1"/><r id="3" name="Good"/>)");
  Monster& rock = dungeon.Spawn("Rock", {20, 20});
  // The empty and the unknown key add nothing, so five of the seven remain; the three Bad ones
  // stand side by side.
  for (const char* key : {"Worst", "Bad", "Good", "Bad", "Bad", "", "Missing"}) rock.AddBuff(key, Cast(rock), &rock);
  EXPECT_EQ(rock.BuffCount(), 5);
  // Takes two debuffs. Worst was added first but has IsDissipate set and is passed over, so two
  // Bad ones go and one stays.
  rock.Dissipate(2, true);
  EXPECT_EQ(rock.GetBuffs("Bad").Count(), 1);
  rock.BuffStop(*rock.GetBuffs("Bad")[0]);
  dungeon.Frame();
  EXPECT_EQ(Dungeon::Received<PKS_ZC_BUFFS>().back().Buffs[0].Time, 0);
  rock.SetImmunityDebuff(1);
  rock.AddBuff("Bad", Cast(rock), &rock);
  EXPECT_EQ(rock.BuffCount(), 2);
}

TEST(BattleUnit, ALongerLockIsNotShortened) {
  Dungeon dungeon;
  Monster& slime = dungeon.Spawn("Slime", {50, 50});
  slime.SetNotAttack(2);
  slime.SetNotAttack(1);
  dungeon.Run(1.5f);
  EXPECT_TRUE(slime.isNotAttack);
  dungeon.Run(1);
  EXPECT_FALSE(slime.isNotAttack);
  // Forever is a special value that does not count down.
  slime.SetNotMove(FieldObject::Forever);
  dungeon.Run(5);
  EXPECT_EQ(slime.timeNotMove, FieldObject::Forever);
}

TEST(BattleUnit, DamageOfABuffReachesTheClients) {
  Dungeon dungeon;
  PlayerChar& player = dungeon.Player();
  Monster& slime = dungeon.Spawn("Slime", {50, 50});
  slime.CreatPKS(7, TYPE::PC, player.Instance_id, TYPE::MONSTER, slime.Instance_id, 100, 79);
  slime.SetInvincible(5);
  slime.CreatPKS(7, TYPE::PC, player.Instance_id, TYPE::MONSTER, slime.Instance_id, 100, 79);
  // An attacker who can't be found produces no report, which is why two are expected.
  slime.CreatPKS(7, TYPE::PC, 12345, TYPE::MONSTER, slime.Instance_id, 100, 79);  // by nobody
  dungeon.Frame();
  auto reports = Dungeon::Received<PKS_ZC_CHARACTER_BUFFDAMAGE>();
  ASSERT_EQ(reports.Count(), 2);
  EXPECT_EQ(reports[0].damage_list[0].hp_result, 200);
  EXPECT_EQ(reports[1].damage_list[0].type, PKS_ZC_DAMAGE::RESULT_TYPE::BLOCKED);
  EXPECT_EQ(reports[1].damage_list[0].hp_result, 200);
  slime.CalcHit(TYPE::PC, 1, -50);  // no healing by blows
  EXPECT_EQ(slime.Nature[NatureType::CAL_HP], 200);
}

TEST(BattleUnit, ReportsItsVisibleBuffsAndReducedHealth) {
  Dungeon dungeon;
  Dungeon::Table("Buff", R"(<r id="1" name="Seen" IsVisible="1"/><r id="2" name="Own"/>)");
  Monster& rock = dungeon.Spawn("Rock", {20, 20});
  rock.Uid = dungeon.Player().Uid + 1;
  rock.AddBuff("Seen", Cast(dungeon.Player()), &dungeon.Player());
  rock.AddBuff("Own", Cast(rock), &rock);
  EXPECT_EQ(rock.Packet_Buff().Buffs.Count(), 1);
  // Removes what others gave: the player's buff goes, the one the rock cast on itself stays.
  rock.RemoveAllBuffs();
  EXPECT_EQ(std::pair(rock.GetBuffs("Seen").Count(), rock.GetBuffs("Own").Count()), std::pair(0, 1));

  rock.Nature.Set(NatureType::CAL_HP, 50);
  // A lower maximum cuts health only where health exceeds it: 50 stays under 80 and one stat is
  // reported; under 20 it becomes 20 and two are reported.
  for (auto [most, left, told] : {std::tuple{80, 50, 1}, {20, 20, 2}}) {
    rock.Nature.Set(NatureType::PRO_MAX_HP, most);
    rock.UpdateMaxHP();
    EXPECT_EQ(rock.Nature[NatureType::CAL_HP], left);
    dungeon.Frame();
    EXPECT_EQ(Dungeon::Received<PKS_ZC_NATURELIST>().back().list.Count(), told);
  }
}

}  // namespace

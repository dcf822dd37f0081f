/*
 * Checks how an actor keeps its buffs, what its controls add up to, and in which order its attacks
 * follow. Buffs come in as server messages under an instance id, run out step by step, and are
 * added, renewed or dropped by the server's lists. Those tests share a fixture whose actor is 7,
 * the owner in each message; the others build a bare `Actor_Info`.
 */
#include "actors/buff.h"
#include "net/messages/combat.h"
#include "player_world.h"

struct ActorBuffs : testing::Test {
  PlayerWorld world;
  // Refers into `world`, which is declared first and so is built before it.
  Actor_Info& info = *world.info;
  ActorBuffs() {
    // Buff 1 lasts through an interruption and buff 2 doesn't. The 77 of buff 1 is looked up as
    // the effect's name, not as its id 5.
    world.Table(
        "<idspace id='Buff'><r id='1' DurationTime='10' IsNotMove='1' IsInterrupt='0' EffType1='4' EffID1='77'/>"
        "<r id='2' DurationTime='2' IsInterrupt='1'/></idspace>");
    world.Table("<idspace id='Effect'><r id='5' name='77'/></idspace>");
  }
  static PKS_ZC_BUFF Message(std::uint32_t instance, int id, float time) {
    return {.buff_instanceid = instance, .owner_instance_id = 7, .id = id, .remnanttime = time};
  }
};

TEST_F(ActorBuffs, RunOut) {
  info.BuffAdd(Message(1, 1, 0.05f));
  info.BuffAdd(Message(2, 2, 5));
  info.BuffAdd(Message(3, 99, 5));  // no such buff
  EXPECT_EQ(info.GetBuffCount(), 2);
  EXPECT_FALSE(info.IsCanMove());
  // The whole time is the larger of the table's and the message's: 10 against 0.05 here, 5 against
  // 2 below.
  EXPECT_EQ(info.GetBuff(1)->Packet.TotalActiveTime, 10);
  EXPECT_EQ(info.GetBuff(2)->Packet.TotalActiveTime, 5);
  info.ProcessBuffTime(0.1f, 7);
  EXPECT_EQ(info.GetBuffCount(), 2);  // its end shows in the next step
  info.ProcessBuffTime(0.1f, 7);
  EXPECT_EQ(info.GetBuffCount(), 1);
  EXPECT_TRUE(info.IsCanMove());
  EXPECT_TRUE(world.actor->isInvalidateBuff);
  CharacterManager::m_actor_list.Clear();  // the owner is gone
  // No time passes, yet buff 2 goes with its owner.
  info.ProcessBuffTime(0, 7);
  EXPECT_EQ(info.GetBuffCount(), 0);
}

TEST_F(ActorBuffs, FollowTheServersLists) {
  info.BuffAdd(Message(1, 1, 5));
  info.BuffAdd(Message(2, 2, 5));
  // This list only adds and renews: 2 gets a new time, 4 is new, and 1 stays though it isn't
  // named.
  info.BuffUpdateStatus({{.Uid = 2, .Time = 3, .Id = 2}, {.Uid = 4, .Time = 6, .Id = 1}}, 7, world.actor);
  EXPECT_EQ(info.GetBuffCount(), 3);
  EXPECT_EQ(info.GetBuff(2)->Packet.LifeTime, 3);
  auto kept = info.GetBuff(2);
  // This one is complete: 1 and 4 go, 5 comes, and 2 stays the same object with its time renewed.
  info.BuffUpdate({Message(2, 2, 8), Message(5, 1, 9)});
  EXPECT_EQ(info.GetBuffCount(), 2);
  EXPECT_EQ(info.GetBuffByIndex(0), kept);
  EXPECT_EQ(kept->Packet.LifeTime, 8);
  EXPECT_FALSE(info.GetBuffByIndex(2));
  info.BuffUpdate({});
  EXPECT_EQ(info.GetBuffCount(), 0);
}

TEST_F(ActorBuffs, LeaveTheirEffectsForANewModel) {
  info.BuffAdd(Message(1, 1, 5));
  info.BuffAdd(Message(2, 2, 5));  // ends with the old one
  info.SaveBuff();
  ASSERT_EQ(info.SavedBuff.size(), 1u);
  ASSERT_EQ(info.SavedBuff[0].effList.size(), 1u);
  EXPECT_EQ(info.SavedBuff[0].effList[0].effType, 4);
  info.BuffClear();
  // Saving with no buffs left keeps what was saved before.
  info.SaveBuff();
  EXPECT_EQ(info.SavedBuff.size(), 1u);
}

TEST(ActorInfo, KnowsSexKindAndStuns) {
  EXPECT_TRUE(Actor_Info::CheckGender("102", 0) && !Actor_Info::CheckGender("102", 1) &&
              Actor_Info::CheckGender("102", 2));
  EXPECT_TRUE(!Actor_Info::CheckGender("101", 0) && Actor_Info::CheckGender("101", 1));
  EXPECT_EQ(Actor_Info::GetSex("101"), "M");
  Actor_Info info;
  EXPECT_TRUE(info.IsMonster());
  using enum Actor_Info::ControlType;
  info.SetControlInfo(NOTMOVE, 3, true);
  EXPECT_FALSE(info.IsDizzy());
  // Being dizzy takes both, neither moving nor attacking.
  info.SetControlInfo(NOTATTACK, 3, true);
  EXPECT_TRUE(info.IsDizzy());
}

// The last id, 19, is the charge and stays out of the round of 11, 12 and 13.
TEST(AttackList, GoesRound) {
  World world;
  world.Table("<idspace id='Job'><r id='1' name='Knight' ATTACK='11-12-13-19'/></idspace>");
  world.Table("<idspace id='Skill'><r id='11'/><r id='12'/><r id='13'/><r id='19'/></idspace>");
  Actor_Info info;
  info.jobID = "Knight";
  AttackList& attacks = info.AttackInfo;
  attacks.InitList(info);
  auto next = [&] {
    int id = attacks.GetNextID();
    attacks.SetCurID(id);
    return id;
  };
  EXPECT_EQ(attacks.CurID(), 11);
  EXPECT_EQ(next(), 12);
  EXPECT_EQ(next(), 13);
  EXPECT_EQ(next(), 11);
  attacks.SetCurID(13);
  attacks.IsNeedCharge = true;
  EXPECT_EQ(next(), 19);
  EXPECT_TRUE(attacks.IsNeedCharge && attacks.IsFirAttackID());
  EXPECT_EQ(next(), 12);  // goes on behind the charge
}

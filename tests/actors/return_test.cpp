// After a lost connection game and server agree again about who is there and where the player stands.
#include "actors/roll_call.h"
#include "actors/zone.h"
#include "features/dungeons/victory.h"
#include "features/skills/skill_bar.h"
#include "net/requests/movement.h"
#include "net/requests/place.h"
#include "ui/wait.h"

namespace {

constexpr int Slime = 20, Boss = 21, Chest = 22;

PKS_ZC_MONSTER_INFOList Listed(std::initializer_list<int> ids) {
  PKS_ZC_MONSTER_INFOList list;
  for (const int id : ids)
    list.monster_list.push_back({.monsterInfo = PKS_ZC_MONSTER_INFO{
                                     .instance_id = id, .type_id = 5001, .hp = 50, .hp_max = 300, .pos = {{3, 3}}}});
  return list;
}

struct Return : Zone {
  Return() {
    for (const int id : {Slime, Boss}) Spawn(id);
    Receive(PKS_ZC_NPC_INFOList{.goods_list = {{.InstanceId = Chest, .Name = "WarLuck"}}});
    Frame(2);
    CharacterManager::CallTheRoll();
  }
  void Word(float after) {
    Run(after);
    CharacterManager::OnWord();
    Frame();
  }
  bool Lies(int id) { return Has(id) && (*this)[id].IsDead(); }
};

}  // namespace

TEST(Return, WhomTheServerLeavesOutHasFallen) {
  Return zone;
  zone.Receive(Listed({Boss}));
  zone.Word(1.5f);
  EXPECT_TRUE(zone.Lies(Slime));
  EXPECT_FALSE(zone.Lies(Boss));
  EXPECT_EQ(zone[Boss].Info->hp, 50);
  EXPECT_EQ(zone[Boss].Pos(), Vec2(3, 3)) << "it has gone there meanwhile";
  EXPECT_TRUE(zone.Has(Chest)) << "nothing was said of people and things";
}

TEST(Return, ASlowServerMakesNoFalseVictory) {
  Return zone;
  zone.Word(9);
  EXPECT_FALSE(zone.Lies(Slime)) << "no list has come";
  zone.Receive(PKS_ZC_NPC_INFOList{});
  zone.Run(9);  // the line stands still
  zone.Receive(Listed({Slime, Boss}));
  zone.Word(0);
  zone.Word(1.5f);
  EXPECT_FALSE(zone.Lies(Slime) || zone.Lies(Boss));
  EXPECT_FALSE(zone.Has(Chest)) << "somebody has taken it";
}

// All that was told while a line stood still comes at once. Blows land one after the other.
TEST(Return, WhoHasGotUpIsNotStruckDownByAnEarlierBlow) {
  Return zone;
  PKS_ZC_CHARACTER_ATTACK blows{.attacker_id = Slime};
  for (int left = 900; left >= 0; left -= 300)
    blows.damage_list.push_back({.target_id = Zone::Me,
                                 .type = left ? PKS_ZC_DAMAGE::RESULT_TYPE::NONE : PKS_ZC_DAMAGE::RESULT_TYPE::DEAD,
                                 .damage = 300,
                                 .hp_result = left});
  zone.Receive(blows);
  zone.Receive(PKS_ZC_REVIVE{.result = 1, .instance_id = Zone::Me});
  zone.Run(3);
  EXPECT_FALSE(zone[Zone::Me].IsDead());
  EXPECT_EQ(zone[Zone::Me].Info->hp, 1000);
}

TEST(Return, ANewerLossBeginsAnew) {
  Return zone;
  zone.Receive(PKS_ZC_NPC_INFOList{});
  CharacterManager::CallTheRoll();
  zone.Word(5);
  EXPECT_FALSE(zone.Lies(Slime));
}

TEST(Return, ANewServerGivesOldIdsToOthers) {
  constexpr int Treant = 5003;
  Return zone;
  zone.Spawn(Slime, {2, 2}, Treant);
  zone.Frame(2);
  EXPECT_NE(zone[Slime].Info->name, zone[Boss].Info->name);
}

TEST(Return, ACoupleStaysAndFlagsShowTheirNewOwner) {
  constexpr int Bride = 30, Flag = 31;
  Return zone;
  auto bride = ::Make<Actor_Info>();
  bride->id = Bride;
  bride->isWeddingModel = true;
  bride->jobID = "QiShi";
  CharacterManager::AddActor(bride);
  zone.Enter(40);
  const auto isOwnedBy = [&](int camp) {
    zone.Receive(PKS_ZC_NPC_INFOList{.goods_list = {{.InstanceId = Flag, .Name = "AreaFlag_1", .CAMPOWNER = camp}}});
    zone.Frame(2);
    return zone[Flag].Info->Camp == static_cast<Util::CampType>(camp);
  };
  EXPECT_TRUE(isOwnedBy(1) && isOwnedBy(2) && isOwnedBy(0));
  CharacterManager::RemoveExceptPlayerAndNPC();
  zone.Frame(2);
  EXPECT_TRUE(zone.Has(Bride) && zone.Has(Flag) && zone.Has(Zone::Me) && zone.Has(Slime));
  EXPECT_FALSE(zone.Has(40)) << "the server names players anew";
}

struct Astray : Return {  // it has run there while the line was lost
  Astray() {
    NET::GAME_REQ::ResetMovePoint();
    Enter(Me, {9, 0});
    Frame(2);
    Sent<PKS_CZ_CHARACTER_MOVE>();
  }
  float Told() {
    const auto step = Sent<PKS_CZ_CHARACTER_MOVE>();
    return step ? step->x : 0;
  }
  bool MayStrike() {
    NET::GAME_REQ::AwaitPlace();
    return PLAYER::MayStrike();
  }
  void StopAt(float x) { Receive(PKS_ZC_CHARACTER_STOP{.instance_id = Me, .position = PKS_ZC_VEC2{.x = x, .y = 0}}); }
};

TEST(Return, TheHeroStrikesOnceTheServerHasItWhereItStands) {
  using namespace NET::GAME_REQ;
  Astray zone;
  TellPlace(6);
  EXPECT_EQ(zone.Told(), 9);
  EXPECT_FALSE(zone.MayStrike());
  EXPECT_EQ(zone.Told(), 9);
  LastMovePoint = {20, 0, 0};
  NET::GAME_REQ::Process(1);
  EXPECT_EQ(zone.Told(), 0) << "a further step would keep the server walking";
  zone.StopAt(4);
  EXPECT_FALSE(zone.MayStrike()) << "that was another walk";
  zone.StopAt(9);
  EXPECT_TRUE(zone.MayStrike());
  NET::GAME_REQ::Process(1);
  EXPECT_EQ(zone.Told(), 20);

  TellPlace(6);  // and with a server that never says so
  EXPECT_FALSE(zone.MayStrike());
  zone.Run(17);
  EXPECT_TRUE(zone.MayStrike());
}

TEST(Return, WhoWantsToStrikeMeanwhileSeesTheSignUnlessItTakesButAMoment) {
  Return zone;
  const auto seesTheSignAfter = [&](float seconds) {
    zone.Run(seconds);
    return UI::IsWaiting();
  };
  for (const float lasts : {0.5f, 3.0f}) {
    NET::GAME_REQ::TellPlace();
    PLAYER::ChangeToAttackNext(-1);
    EXPECT_EQ(seesTheSignAfter(lasts), lasts > 1);
    NET::GAME_REQ::AgreeOnPlace();
    EXPECT_FALSE(seesTheSignAfter(1));
  }
}

TEST(Return, WhoRunsOnIsFollowed) {
  using namespace NET::GAME_REQ;
  Astray zone;
  const auto runTo = [&](float x) {
    NET::GAME_REQ::Move({x, 0, 0});
    NET::GAME_REQ::Process(1);
    return zone.Told();
  };
  TellPlace(6);
  zone.Told();
  EXPECT_EQ(runTo(12), 12);
  EXPECT_FALSE(zone.MayStrike());
  zone.Told();
  EXPECT_EQ(runTo(15), 15) << "a tap on the ground is a new wish";
  zone.Run(4);
  zone.StopAt(15);
  EXPECT_TRUE(zone.MayStrike()) << "the server has caught up by itself";

  runTo(9);
  zone.Run(1.8f);
  OnWord(3);  // the line has stood still, or nothing has happened here
  EXPECT_EQ(runTo(4), 4);
  EXPECT_FALSE(zone.MayStrike());
}

// The talk at the end of a way on which the server leads it may come before the hero is there.
TEST(Return, WhoIsStillBeingLedTellsThatGoal) {
  Astray zone;
  zone.Receive(PKS_ZC_FieldObject_MOVE{.instance_id = Zone::Me,
                                       .destination = PKS_ZC_VEC2{.x = 20, .y = 0},
                                       .position = PKS_ZC_VEC2{.x = 9, .y = 0},
                                       .speed_scale = 1,
                                       .duration = 3});
  zone.Frame();
  NET::GAME_REQ::TellPlace(6);
  EXPECT_LT(zone.Told(), 10);
  NET::GAME_REQ::Process(1);
  EXPECT_EQ(zone.Told(), 20);
}

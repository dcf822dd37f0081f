// After a lost connection game and server agree again about who is there.
#include "actors/roll_call.h"
#include "actors/zone.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/victory.h"
#include "net/messages/dungeons.h"
#include "net/messages/family.h"

namespace {

// Slime and Boss come in as monsters, Chest through the list of people and things. The two kinds
// of list are counted apart, and the tests rely on that.
constexpr int Slime = 20, Boss = 21, Chest = 22;

// Each listed monster has 50 of 300 hp and stands at (3, 3), while Spawn gives 300 hp at (1, 1).
// So a test can see whether the list has updated an actor that was there already.
PKS_ZC_MONSTER_INFOList Listed(std::initializer_list<int> ids) {
  PKS_ZC_MONSTER_INFOList list;
  for (const int id : ids)
    list.monster_list.push_back({.monsterInfo = PKS_ZC_MONSTER_INFO{
                                     .instance_id = id, .type_id = 5001, .hp = 50, .hp_max = 300, .pos = {{3, 3}}}});
  return list;
}

// Both monsters and the chest are known before the roll is called, so a later list can leave one
// of them out.
struct Return : Zone {
  Return() {
    for (const int id : {Slime, Boss}) Spawn(id);
    Receive(PKS_ZC_NPC_INFOList{.goods_list = {{.InstanceId = Chest, .Name = "WarLuck"}}});
    Frame(2);
    CharacterManager::CallTheRoll();
  }
  // Lets the time pass first, then reports a silence of the same length as ended, then the word
  // itself. The closing frame lets the outcome show before the test looks.
  void Word(float after) {
    Run(after);
    CharacterManager::EndSilence(after);
    CharacterManager::OnWord();
    Frame();
  }
  // Has comes first because the index operator throws for an unknown id. False therefore also
  // means that the actor is gone, so tests that care about the difference ask Has as well.
  bool Lies(int id) { return Has(id) && (*this)[id].IsDead(); }
};

}  // namespace

TEST(Return, MonstersTheServerNoLongerListsHaveFallen) {
  Return zone;
  zone.Receive(Listed({Boss}));
  zone.Word(1.5f);
  EXPECT_TRUE(zone.Lies(Slime));
  EXPECT_FALSE(zone.Lies(Boss));
  EXPECT_EQ(zone[Boss].Info->hp, 50);
  EXPECT_EQ(zone[Boss].Pos(), Vec2(3, 3)) << "it has gone there meanwhile";
  EXPECT_TRUE(zone.Has(Chest)) << "nothing was said of people and things";
}

// The prize comes before the list of who is there.
template <class Prize>
static void ExpectToFellTheBoss() {
  // Prize is sent with its default values, and neither a list nor a Word follows. The fall must
  // come from the prize together with the boss flag and the dungeon state set here.
  Return zone;
  zone.PrepareScreens();
  zone[Boss].Info->isBoss = true;
  PLAYER::CurDungeonInfo = Make<DungeonInfo>();
  PLAYER::CurDungeonInfo->DungeonType = DEF_DUNGEON::TeamBoss;
  PLAYER::DungeonResMode = PLAYER::DungeonMode::Dungeon;
  zone.Receive(Prize());
  zone.Frame();
  EXPECT_TRUE(zone.Lies(Boss));
}
TEST(Return, AFamilysVictoryFellsItsBoss) { ExpectToFellTheBoss<PKS_ZC_FAMILY_DUNGEON_KILL_REWARD>(); }
TEST(Return, ATeamsVictoryFellsItsBoss) { ExpectToFellTheBoss<PKS_ZC_DUNGEON_REWARD>(); }

TEST(Return, ASlowServerMakesNoFalseVictory) {
  Return zone;
  zone.Word(9);
  EXPECT_FALSE(zone.Lies(Slime)) << "no list has come";
  // An empty list of people and things is still an answer: it names no chest, so the chest is gone
  // at the end. It says nothing about monsters.
  zone.Receive(PKS_ZC_NPC_INFOList{});
  zone.Run(9);  // the line stands still
  zone.Receive(Listed({Slime, Boss}));
  // The list came after nine silent seconds but before this word, so both monsters are accounted
  // for when the words resume.
  zone.Word(0);
  zone.Word(1.5f);
  EXPECT_FALSE(zone.Lies(Slime) || zone.Lies(Boss));
  EXPECT_FALSE(zone.Has(Chest)) << "somebody has taken it";
}

TEST(Return, WithoutAListUnnamedMonstersAreGoneNotSlain) {
  Return zone;
  // Nine words a second apart leave the slime in place. The next one, after 10.5 seconds in all,
  // removes it, while the boss was named by Spawn in between and stays.
  for (int second = 0; second < 9; ++second) zone.Word(1);
  EXPECT_TRUE(zone.Has(Slime));
  zone.Spawn(Boss);
  zone.Word(1.5f);
  EXPECT_FALSE(zone.Has(Slime)) << "it can't be slain, and strikes nobody";
  EXPECT_TRUE(zone.Has(Boss) && !zone.Lies(Boss));
  EXPECT_TRUE(zone.Has(Chest)) << "nothing was said of people and things";
}

// A heartbeat may come before the answers that were requested at the return.
TEST(Return, NobodyIsMissedWhileTheConnectionStalls) {
  Return zone;
  // Twelve seconds in one silence are more than the 10.5 that remove a monster when words keep
  // coming, yet nobody goes: a stall must not count as time in which the server could have
  // answered.
  zone.Word(12);
  EXPECT_TRUE(zone.Has(Slime));
  zone.Receive(Listed({Boss}));
  zone.Word(1.5f);
  EXPECT_TRUE(zone.Lies(Slime)) << "it has fallen, and counts";
}

// The messages of the time in which a line stood still come all at once. Blows land one after the other.
TEST(Return, AnEarlierBlowDoesntFellARevivedHero) {
  Return zone;
  PKS_ZC_CHARACTER_ATTACK blows{.attacker_id = Slime};
  // Makes four blows that leave 900, 600, 300 and 0 hp; the last one is deadly.
  for (int left = 900; left >= 0; left -= 300)
    blows.damage_list.push_back({.target_id = Zone::Me,
                                 .type = left ? PKS_ZC_DAMAGE::RESULT_TYPE::NONE : PKS_ZC_DAMAGE::RESULT_TYPE::DEAD,
                                 .damage = 300,
                                 .hp_result = left});
  zone.Receive(blows);
  // The revival arrives while the blows are still waiting to land. Three seconds later none of
  // them may have lowered the 1000 hp again.
  zone.Receive(PKS_ZC_REVIVE{.result = 1, .instance_id = Zone::Me});
  zone.Run(3);
  EXPECT_FALSE(zone[Zone::Me].IsDead());
  EXPECT_EQ(zone[Zone::Me].Info->hp, 1000);
}

TEST(Return, ASecondLossStartsTheRollCallAgain) {
  Return zone;
  zone.Receive(PKS_ZC_NPC_INFOList{});
  // The second call must forget the answer received for the first one, or the slime would be
  // judged by an outdated roll.
  CharacterManager::CallTheRoll();
  zone.Word(5);
  EXPECT_FALSE(zone.Lies(Slime));
}

TEST(Return, ANewServerGivesOldIdsToOthers) {
  constexpr int Treant = 5003;
  Return zone;
  // The id is taken already by a monster of type 5001, the type the boss has too. The names differ
  // only if the newcomer's type replaces the old one.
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
  // Sends the same flag id with another owner each time. The order 1, 2, 0 covers a new flag, a
  // change of owner and the way back to 0.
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

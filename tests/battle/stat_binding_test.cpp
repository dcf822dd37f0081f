/*
 * Turns small XML tables into rows and checks the rules that build stats from them, then the
 * healing over time and the reward formulas. Players, monsters and pets are fake units that also
 * answer the interfaces the rules ask for, such as the job or the table row. The tables live in
 * one shared DataListManager, so a test parses what it needs before it binds a unit.
 */
#include "battle/rules/fighting.h"
#include "battle/rules/unit_kinds.h"
#include "config/data_list_manager.h"
#include "fake_host.h"

using enum NatureType;
using namespace IntegrationManager;

namespace {

// Wraps one row in its table and returns it. The tests need a second Parse of a table to replace
// the first: the monster test loads row 1 twice and expects the ratio of the second.
Row Parse(const std::string& table, const std::string& row) {
  DataListManager::inst.Parse("", "<idspace id=\"" + table + "\">" + row + "</idspace>");
  return DataListManager::inst.GetDataList(table)->GetByIndex(0);
}

struct Player : FakeUnit, IPlayerChar {
  using FakeUnit::FakeUnit;
  std::string job = "ZhanShi";
  IFieldObject& Unit() override { return *this; }
  std::string JobID() const override { return job; }
  const DataList& PlayerProperty() const override { return *DataListManager::inst.GetDataList("PlayerProperty"); }
  // A fixed bonus in place of equipment, the source of the + 1000 in the expected attacks.
  void BindPcItemNatures() override { Nature.Add(EFF_ATK_VALUE, 1000); }
};

struct Monster : FakeUnit, IMonster {
  using FakeUnit::FakeUnit;
  IFieldObject& Unit() override { return *this; }
  Row MonsterData() const override { return DataListManager::inst.GetData("Monster", 1); }
};

struct Pet : FakeUnit, IPet {
  using FakeUnit::FakeUnit;
  bool dead = false;
  IFieldObject& Unit() override { return *this; }
  bool IsDead() const override { return dead; }
};

}  // namespace

TEST(StatBinding, PetsGrow) {
  const Row row = Parse("Pet", R"(<row id="1" PRO_FERITY="107" PRO_SURVIVAL="107" PRO_AGILITY="107" PRO_MAX_HP="1000"
    PRO_ATK="100" PRO_DEF="50" PRO_HIT="50" PRO_DODGE="50" PRO_CRIT="50" PRO_TENACITY="50" BasicSPD="300"/>)");
  const Util::Nature pet = SCP_PET_BIND_STAT(row, 10, 0);
  // A pet just bound is at full health: CAL_HP equals the maximum of 104664.
  const std::pair<NatureType, int> stats[] = {
      {PRO_MAX_HP, 104664}, {CAL_HP, 104664}, {PRO_ATK, 5011},      {PRO_DEF, 3543}, {PRO_HIT, 2963},
      {PRO_DODGE, 4777},    {PRO_CRIT, 3147}, {PRO_TENACITY, 2631}, {speed, 300},    {attackRange, -7}};
  for (auto [stat, value] : stats) EXPECT_EQ(pet[stat], value) << static_cast<int>(stat);
}

TEST(StatBinding, PlayersGrowWithLevelAndGuild) {
  Parse("PlayerProperty", R"(<row id="5" PRO_ATK="100" PRO_CRIT="100"/>)");
  struct Case {
    const char* job;
    int attack, critical;
  };
  for (auto [job, attack, critical] : {Case{"ZhanShi", 173, 111}, {"HuoFaS", 175, 116}}) {
    FakeHost host;
    Player player(host, Util::TYPE::PC, 1);
    player.job = job;
    player.level = 5;
    player.data = {{"PRO_ATK", 22}, {"BasicSPD", 200}};
    player.SetHealth(77, 100);
    player.Nature.Set(EFF_ATK_RATIO, 5000);  // goes with the old block
    SCP_PC_BINDSTAT(player, {{2, 5}, {12, 40}, {6, 5}, {8, 99}, {18, 99}});
    EXPECT_EQ(player[PRO_ATK], attack + 1000) << job;
    EXPECT_EQ(player[PRO_CRIT], critical) << job;
    EXPECT_EQ(player[speed], 200);
    // Binding a player keeps the current health instead of filling it up, unlike that of a
    // monster, which starts at its maximum.
    EXPECT_EQ(player[CAL_HP], 77);
    EXPECT_TRUE(player.Heard(BattleEvent::onChangeStat));
    player.level = 6;  // no row for that level: the job's own stats
    // Binding the same player again must not pile up the item bonus: it is 1000 here, not 2000.
    SCP_PC_BINDSTAT(player, {});
    EXPECT_EQ(player[PRO_ATK], 23 + 1000);
  }
}

TEST(StatBinding, MonstersAreHealed) {
  for (auto [cell, ratio] : {std::pair{"", 0}, {"EFF_DDAMAGE_RATIO=\"2500\"", 2500}}) {
    Parse("Monster", "<row id=\"1\" PRO_MAX_HP=\"900\" PRO_ATK=\"5\" " + std::string(cell) + "/>");
    FakeHost host;
    Monster monster(host, Util::TYPE::MONSTER, 1);
    SCP_MON_BIND_STAT(monster);
    EXPECT_EQ(monster[CAL_HP], 900);
    EXPECT_EQ(monster[EFF_DDAMAGE_RATIO], ratio);
  }
}

TEST(Regeneration, NeedsRest) {
  FakeHost host;
  Player player(host, Util::TYPE::PC, 1);
  player.SetHealth(500, 1000);
  player.stateTime = 2;
  player.Time_Token = 2.5f;
  SCP_PC_TICK(player, 1);
  // Three percent of the maximum: 1000 * 0.03 = 30.
  EXPECT_EQ(player[CAL_HP], 530);
  SCP_PC_TICK(player, 1);
  EXPECT_EQ(player[CAL_HP], 560);
  player.state = Util::CharacterState::RUN;
  SCP_PC_TICK(player, 5);
  EXPECT_EQ(player[CAL_HP], 560);
  EXPECT_EQ(player.Time_Token, 0);
  // The player is still running, yet on map 1 it heals, and by 60 instead of 30.
  player.mapId = 1;
  SCP_PC_TICK(player, 5);
  EXPECT_EQ(player[CAL_HP], 620);
  player.SetHealth(990, 1000);
  SCP_PC_TICK(player, 5);
  EXPECT_EQ(player[CAL_HP], 1000);

  Pet pet(host, Util::TYPE::PET, 2);
  pet.Owner = &player;
  pet.SetHealth(500, 1000);
  pet.dead = true;
  player.mapId = 2;
  pet.stateTime = 9;
  SCP_PET_TICK(pet, 5);
  EXPECT_EQ(pet[CAL_HP], 500);
  pet.dead = false;
  SCP_PET_TICK(pet, 5);
  EXPECT_EQ(pet[CAL_HP], 530);
}

TEST(Rewards, FollowTheirTables) {
  EXPECT_EQ(Offline(45, 10, false, 5), (List<int>{3960, 4925, 25, 0}));
  // Against the line above, the factor is 1.7 with the fraction dropped: 4925 * 1.7 = 8372.5
  // becomes 8372. With -1 in the last place it is 2, as 3960 becomes 7920.
  EXPECT_EQ(Offline(45, 10, true, 5), (List<int>{6732, 8372, 42, 22}));
  EXPECT_EQ(Offline(45, 10, true, -1), (List<int>{7920, 9850, 50, 27}));
  EXPECT_EQ(SCP_FAMILY_BAR_EXP(45, 30, 1800), 496);
  EXPECT_EQ(SCP_FAMILY_BAR_EXP(120, 30, 1800), 0);
  EXPECT_THROW(SCP_FAMILY_BAR_EXP(45, 30, 0), MissingValue);
  EXPECT_EQ(Fighting::SCP_PROPERTY_POWER({{1, 1000}, {2, 100}, {8, 9999}, {0, 9999}}), 690);
  EXPECT_EQ(Fighting::SCP_PET_POWER({{1, 1000}, {2, 100}}, {{5, 5}}), 103);
}

#include "base/log.h"
#include "base/text.h"
#include "battle/local_server/server_buff.h"
#include "dungeon.h"

namespace {

constexpr const char* Cave = R"(
  <r id="1" zoneName="Cave" monsterName="Slime" max="3" regen="0" genTime="1000" genRange="2" genPosX="18" genPosZ="14" genAngle="90" regenType="0" Members="3"/>
  <r id="2" zoneName="Cave" monsterName="Archer" max="2" regen="0" genTime="500" genRange="1" genPosX="28" genPosZ="24" regenType="1" Members="2" TrapsRange="12"/>
  <r id="3" zoneName="Cave" monsterName="SlimeKing" max="1" regen="0" genTime="1000" genRange="0" genPosX="40" genPosZ="30" regenType="0" Members="1" TrapsRange="14" NeedKill="1:3|2:2"/>
  <r id="4" zoneName="Town" monsterName="Slime" max="9" regen="0" genTime="0" genRange="0" genPosX="12" genPosZ="12" regenType="0" Members="9"/>)";

struct Job {
  const char* name;
  const char* attacks;
  List<int> skills;
};
const Job Jobs[] = {
    {"QiShi", "111-112-113-114", {1101, 1102, 1113, 1124, 1135}},
    {"ShiZiJ", "121-122-123-124", {1201, 1212, 1223, 1234, 1205}},
    {"HuoFaS", "211-212-213", {2101, 2112, 2123, 2134, 2105}},
    {"BingFaS", "221-222-223", {2201, 2212, 2223, 2234, 2205}},
    {"LieRen", "311-312-313", {3101, 3112, 3123, 3134, 3105}},
    {"ShaShou", "321-322-323", {3201, 3212, 3223, 3234, 3205}},
};

TEST(WholeDungeon, EveryJobWinsWithPetsAndCards) {
  for (const Job& job : Jobs) {
    SCOPED_TRACE(job.name);
    Dungeon dungeon({.job = job.name, .attacks = job.attacks, .skills = job.skills, .pets = 3, .spawnPoints = Cave});
    for (int card = 9001; card <= 9016; card += 3)
      dungeon.Player().AddCardBuff(BuffManager::CreatCardeBuff(card, 2, 2));
    List<int> all = job.skills;
    for (int id : SplitInts(job.attacks, "-")) all.push_back(id);
    ASSERT_TRUE(dungeon.Play(all));
    dungeon.Run(0.1f);

    // The messages of a real run.
    EXPECT_EQ(Dungeon::Received<PKS_ZC_MONSTER_SIMPLE_INFO>().Count(), 6);
    EXPECT_EQ(Dungeon::Received<PKS_ZC_PET_SIMPLE_INFO>().Count(), 3);
    EXPECT_EQ(Dungeon::Received<PKS_ZC_BOSSWORNING>().Count(), 1);
    EXPECT_EQ(Dungeon::Received<PKS_ZC_MONSTER_REMOVE>().Count(), 6);
    EXPECT_EQ(Dungeon::Received<PKS_ZC_REWARD>().Count(), 6);
    EXPECT_FALSE(Dungeon::Received<PKS_ZC_FieldObject_MOVE>().empty());
    EXPECT_FALSE(Dungeon::Received<PKS_ZC_CHARACTER_ATTACK>().empty());
    std::set<int> cast;
    for (auto& skill : Dungeon::Received<PKS_ZC_CHARACTER_SKILL>())
      if (skill.attacker_id == dungeon.Player().Instance_id && !skill.damage_list.empty()) cast.insert(skill.skill_id);
    for (int id : all) EXPECT_TRUE(cast.contains(id)) << id;
  }
  EXPECT_EQ(LoggedErrors(), 0);
}

TEST(WholeDungeon, AWeakPlayerDies) {
  Dungeon dungeon({.health = 150, .attack = 5, .spawnPoints = Cave});
  EXPECT_FALSE(dungeon.Play({111, 112}));
  List<PKS_ZC_DAMAGE> hits;
  for (auto& attack : Dungeon::Received<PKS_ZC_CHARACTER_ATTACK>())
    hits.insert(hits.end(), attack.damage_list.begin(), attack.damage_list.end());
  for (auto& skill : Dungeon::Received<PKS_ZC_CHARACTER_SKILL>())
    hits.insert(hits.end(), skill.damage_list.begin(), skill.damage_list.end());
  EXPECT_TRUE(std::any_of(hits.begin(), hits.end(), [&](const PKS_ZC_DAMAGE& hit) {
    return hit.target_id == dungeon.Player().Instance_id && hit.type == PKS_ZC_DAMAGE::RESULT_TYPE::DEAD;
  }));
}

// A few levels after the game has opened them, without equipment.
TEST(WholeDungeon, ThoseOfThePracticeWorldCanBeWon) {
  const std::string content = PROJECT_FOLDER "/content";
  for (const char* job : {"ChuXinZ", "QiShi", "HuoFaS", "ShaShou"}) {
    Dungeon(content, {.job = job});  // reads the tables
    const Row row = DataListManager::inst.GetData("Job", job);
    List<int> skills = SplitInts(row.Get("ATTACK"), "-");
    for (const char* slot : {"BasicSkill1", "BasicSkill2", "BasicSkill3"}) skills.push_back(row.GetInt(slot));
    for (Row stage : *DataListManager::inst.GetDataList("Stage")) {
      const int type = stage.GetInt("Type");
      if (type != 1 && type != 2) continue;
      const std::string zone = DataListManager::inst.GetData("Zone", stage.GetInt("Scene")).Name();
      const int level = stage.GetInt("RoleLv") + (type == 1 ? 5 : 20);
      Dungeon dungeon(content, {.zone = zone, .job = job, .level = level, .pets = 1});
      EXPECT_TRUE(dungeon.Play(skills)) << job << " in " << zone << " at level " << level;
    }
  }
  EXPECT_EQ(LoggedErrors(), 0);
}

}  // namespace

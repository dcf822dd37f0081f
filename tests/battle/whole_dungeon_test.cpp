/*
 * Plays whole dungeons through the Dungeon helper and judges them by their outcome, the messages
 * received and the errors logged. Two tests use a small spawn table written here; the others take
 * stages, zones, levels and skills from the project's content folder. Play gets the ids of the
 * attacks and skills to use and returns whether the player won. Received is read afterwards, for
 * it holds what came during the run.
 */
#include "base/log.h"
#include "base/text.h"
#include "battle/local_server/server_buff.h"
#include "battle/local_server/skill_library.h"
#include "dungeon.h"
#include "project_folder.h"

namespace {

// The three rows of the Cave make 3 + 2 + 1 = 6 monsters, the number that the messages are held
// against. The row of Town must add none of its nine. NeedKill of the last Cave row names the
// first two with their full numbers, 3 and 2.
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
    // Each job needs a Dungeon of its own that begins without the messages of the last one:
    // Received is static, and the counts below are exact.
    Dungeon dungeon({.job = job.name, .attacks = job.attacks, .skills = job.skills, .pets = 3, .spawnPoints = Cave});
    for (int card = 9001; card <= 9016; card += 3)
      dungeon.Player().AddCardBuff(BuffManager::CreatCardeBuff(card, 2, 2));
    // Basic attacks and skills go into one list: "111-112-113-114" gives four ids, so QiShi has
    // nine to use.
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
    // A skill counts if the player himself cast it and it hit something. Skills of pets and
    // monsters, and casts into the air, prove nothing here.
    std::set<int> cast;
    for (auto& skill : Dungeon::Received<PKS_ZC_CHARACTER_SKILL>())
      if (skill.attacker_id == dungeon.Player().Instance_id && !skill.damage_list.empty()) cast.insert(skill.skill_id);
    // The list holds the basic attacks too, so they must also arrive as skill messages with
    // damage.
    for (int id : all) EXPECT_TRUE(cast.contains(id)) << id;
  }
  EXPECT_EQ(LoggedErrors(), 0);
}

TEST(WholeDungeon, AWeakPlayerDies) {
  Dungeon dungeon({.health = 150, .attack = 5, .spawnPoints = Cave});
  EXPECT_FALSE(dungeon.Play({111, 112}));
  // The deadly blow may come from a basic attack or from a skill, so the damage of both kinds of
  // message is gathered before the search.
  List<PKS_ZC_DAMAGE> hits;
  for (auto& attack : Dungeon::Received<PKS_ZC_CHARACTER_ATTACK>())
    hits.insert(hits.end(), attack.damage_list.begin(), attack.damage_list.end());
  for (auto& skill : Dungeon::Received<PKS_ZC_CHARACTER_SKILL>())
    hits.insert(hits.end(), skill.damage_list.begin(), skill.damage_list.end());
  EXPECT_TRUE(std::any_of(hits.begin(), hits.end(), [&](const PKS_ZC_DAMAGE& hit) {
    return hit.target_id == dungeon.Player().Instance_id && hit.type == PKS_ZC_DAMAGE::RESULT_TYPE::DEAD;
  }));
}

struct PracticeRun {
  std::string job;
  int stageType;   // 1 ordinary, 2 elite
  int stages;      // the first ones
  int laterLevel;  // so many levels after the game has opened them
  int pets;
};

// Without equipment.
void ExpectVictories(const PracticeRun& run) {
  const std::string content = ProjectFolder() + "/content";
  // This object is gone at the end of the line, but what it read stays in DataListManager::inst,
  // where the rows below come from.
  Dungeon(content, {.job = run.job});  // reads the tables
  const Row job = DataListManager::inst.GetData("Job", run.job);
  int left = run.stages;
  for (Row stage : *DataListManager::inst.GetDataList("Stage")) {
    // The type is tested first, so stages of the other type don't use up the number. With 3
    // stages, the fourth of the right type finds 0 left and is skipped.
    if (stage.GetInt("Type") != run.stageType || left-- <= 0) continue;
    const std::string zone = DataListManager::inst.GetData("Zone", stage.GetInt("Scene")).Name();
    const int level = stage.GetInt("RoleLv") + run.laterLevel;
    List<int> skills = SplitInts(job.Get("ATTACK"), "-");
    for (const char* slot : {"BasicSkill1", "BasicSkill2", "BasicSkill3"}) {
      const int id = job.GetInt(slot);
      // A skill that opens at a higher level is left out, since a player of this level wouldn't
      // have it.
      if (SkillLibrary::GetExpand(id)->OpenLevel <= level) skills.push_back(id);
    }
    Dungeon dungeon(content, {.zone = zone, .job = run.job, .level = level, .pets = run.pets});
    EXPECT_TRUE(dungeon.Play(skills)) << run.job << " in " << zone << " at level " << level;
  }
  EXPECT_EQ(LoggedErrors(), 0);
}

TEST(WholeDungeon, ABeginnerWinsTheFirstOfThePracticeWorld) {
  for (const char* job : {"ChuXinZ", "FaSXT", "LieSXT"}) ExpectVictories({job, 1, 3, 3, 0});
}

TEST(WholeDungeon, AllOfThePracticeWorldCanBeWon) {
  for (const char* job : {"ChuXinZ", "QiShi", "HuoFaS", "ShaShou"}) {
    // 99 takes in every stage of the type as long as the table has no more of them. Elite stages
    // are tried 20 levels after they open, ordinary ones 5.
    ExpectVictories({job, 1, 99, 5, 1});
    ExpectVictories({job, 2, 99, 20, 1});
  }
}

}  // namespace

// The tables that the game is played with here: every item answers whatever a screen may ask.
#include "features/camps/camp_schedule.h"
#include "features/dungeons/dungeon_info.h"
#include "features/equipment/baptize.h"
#include "features/equipment/equip_checks.h"
#include "features/equipment/forge.h"
#include "features/equipment/quick_equip.h"
#include "features/equipment/reinforce.h"
#include "features/pet_tree/need_material.h"
#include "features/skills/skill_info.h"
#include "player/bag.h"
#include "player/recipes.h"
#include "player/reward_info.h"
#include "player/verification.h"
#include "player_world.h"
#include "project_folder.h"

// The constructor fills the shared table manager from every .xml file below content/XML, so the
// tests judge the game's real content. The test framework builds a new fixture for each test,
// which means that the files are parsed again each time.
struct PracticeWorld : testing::Test {
  PlayerWorld world;
  PracticeWorld() {
    for (auto& file : std::filesystem::recursive_directory_iterator(ProjectFolder() + "/content/XML"))
      if (file.path().extension() == ".xml")
        DataListManager::inst.Parse("", DataListManager::ReadFile(file.path().string()));
    // Comes after the loop, when the tables have been parsed.
    TEXT::BindTable();
    // Replaces the "Knight" that PlayerWorld sets.
    world.info->jobID = "100";
    world.Hold(CurrenciesType::GOLD, 1'000'000);
  }
  // The name has to be that of a parsed table, because the result of the lookup is dereferenced
  // without a check.
  static const DataList& Table(const char* name) { return *DataListManager::inst.GetDataList(name); }
};

TEST_F(PracticeWorld, ItemsAnswerEverything) {
  // Each item gets a uid of its own, so the bag ends up holding 99 of every kind.
  std::uint64_t uid = 0;
  int strong = 0, combined = 0, named = 0;
  for (Row row : Table("Card")) {
    auto card = world.Give(++uid, row.ID(), 99);
    EXPECT_NE(card->BorderName(), "") << row.ID() << ": an item without a frame";
    strong += card->PowerScore() > 0;
    named += card->TypeName() != "";
    // Calls whose results are dropped are made only to run their code over every row of the table.
    card->CanCombine();
    combined += card->recipes().CombineTarget && !card->NeedList().empty();
    card->HaveReelEvent();
    card->CanEquipJewels();
    PLAYER::CheckEquipEvent(*card);
    PLAYER::CheckCardEvent(row.ID());
    PLAYER::GetCardsFromScroll(*card);
    PLAYER::GetCardsFromMaterial(row.ID());
    EXPECT_TRUE(PLAYER::ParseReward(std::to_string(row.ID()), 1)) << row.ID();
  }
  // An empty table would pass the loop without a single check; these three counts would then fail.
  // More than 10 means at least 11.
  EXPECT_GT(strong, 10);
  EXPECT_GT(combined, 0);
  EXPECT_GT(named, 10);
  PLAYER::IsInDungeon = true;
  // The lists are made from the bag that the loop has filled, and for level 100 instead of
  // PlayerWorld's 30.
  world.info->level = 100;
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::OnLine);
  EXPECT_FALSE(PLAYER::fastList.empty());
  EXPECT_FALSE(PLAYER::GetRecommendList().empty());
  EXPECT_FALSE(PLAYER::CheckShowForge().empty());
}

TEST_F(PracticeWorld, LocksSayWhenTheyOpen) {
  constexpr struct {
    const char* message;
    int limit;
  } locks[] = {{"EliteDungeonNotOpen", 6},     {"CoinDungeonNotOpen", 69},      {"ExpDungeonNotOpen", 70},
               {"TreasureDungeonNotOpen", 71}, {"TeamGuardDungeonNotOpen", 95}, {"TeamTreasureDungeonNotOpen", 96},
               {"PetStar_unOpen", 86},         {"PetRevive_unOpen", 87},        {"FamilyNotOpen", 113},
               {"PromotionOpenLimit", 121},    {"WeddingFunctionNotOpen", 154}, {"LoverRankingNotOpen", 155}};
  const auto expectLevel = [](std::string_view message, int level) {
    // The space in front keeps a level from matching the end of a longer number: " 5 级开放" isn't
    // found in a text that says 15.
    EXPECT_NE(TEXT::MESSAGE(message).find(" " + std::to_string(level) + " 级开放"), std::string::npos) << message;
  };
  for (const auto& [message, limit] : locks) expectLevel(message, Util::Verification::GetLimitLevel(limit));
  // This level comes from a table of its own and not from a limit's number.
  expectLevel("PetHelpIsUnlock", Table("PetBattleHelp").Get(1).GetInt("level"));
}

TEST_F(PracticeWorld, ABlueprintServesEachLineOfJobs) {
  constexpr int Blueprint = 31201;
  const Shared<Share::CardInfo> blueprint = world.Give(1, Blueprint);
  for (Row job : Table("Job")) {
    // Only the job data changes; the same blueprint is asked again for each job.
    world.actor->jobData = job;
    EXPECT_FALSE(PLAYER::GetCardsFromScroll(*blueprint).empty()) << job.Name();
  }
}

// A mage reads them, too.
TEST_F(PracticeWorld, ThingsForEveryJobNameNoJobOrWeapon) {
  const auto check = [](const Row& row, const char* column, const std::vector<std::string>& words) {
    const std::string text = row.GetString(column);
    for (auto& word : words) EXPECT_EQ(text.find(word), text.npos) << row.ID() << ": " << text;
  };
  std::vector<std::string> jobs;
  for (Row job : Table("Job")) jobs.push_back(job.GetString("JobName"));
  // Only equipment whose jobLimit is "0" is checked, so an item that is limited to a job may still
  // name it.
  for (Row item : Table("Card"))
    if (item.GetInt("Type") == Share::Equipment && item.Get("jobLimit") == "0") check(item, "ItemName", jobs);

  const std::vector<std::string> weapons{"剑", "枪", "杖", "弓", "弩"};
  for (Row stage : Table("DungeonText")) check(stage, "DescriptionCHS", weapons);
  for (Row quest : Table("Quest")) {
    for (auto column : {"caption_title", "caption_objective", "caption_complete", "Detail"})
      check(quest, column, weapons);
    // Follows next_id from line to line until an id has no row. A chain that led back to itself
    // would never end.
    Row line = DataListManager::inst.GetData("TextEmotion", quest.GetInt("dialog_complete"));
    for (; line; line = DataListManager::inst.GetData("TextEmotion", line.GetInt("next_id")))
      check(line, "msg_chs", weapons);
  }
}

TEST_F(PracticeWorld, SkillsAndBuffsDescribeThemselves) {
  for (Row row : Table("Skill")) {
    auto text = SkillDescriptionParser::GetDescription(SkillInfo(row.ID(), 5));
    // find_first_of looks for either brace, so half a placeholder left in the text fails as well.
    EXPECT_EQ(text.find_first_of("{}"), text.npos) << row.ID() << ": " << text;
  }
  for (Row row : Table("Buff")) {
    auto text = BuffDescriptionParser::GetDescription(row, 1);
    EXPECT_EQ(text.find_first_of("{}"), text.npos) << row.ID() << ": " << text;
  }
}

// On a Saturday the camps fight at the weekend's hours, while the calendar reads those of the other days.
TEST_F(PracticeWorld, TheCalendarKnowsWhenTheCampsFight) {
  const CampSchedule schedule(DataListManager::inst.GetData("CampBattleConfig", 1));
  // Day 0 is this Sunday and day 6 the Saturday after it, which is how to read the day in a
  // failure.
  const DateTime sunday(2027, 1, 3);
  for (int day = 0; day < 7; ++day) {
    int battles = 0;
    for (int minute = 0; minute < 24 * 60; ++minute) {
      const DateTime now = sunday.AddDays(day).AddMinutes(minute);
      const auto phase = schedule.PhaseAt(now);
      // Counts a battle only in the minute in which it starts: one that begins at 12:30 counts at
      // minute 750 and is passed over at 751.
      if (phase.state != CampSchedule::State::Start || phase.times.start != now) continue;
      ++battles;
      EXPECT_EQ(schedule.OpenTimeText(now), "") << now.ToString() << ": the calendar lets nobody in";
    }
    // CountMax is a single number for all days, so each of the seven days must have as many
    // battles as it says.
    for (Row activity : Table("Activity"))
      if (activity.Get("ActivityName") == "阵营战") EXPECT_EQ(activity.GetInt("CountMax"), battles) << "day " << day;
  }
}

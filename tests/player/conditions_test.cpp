/*
 * Checks what a character must have reached before functions, jobs and screens open up. Limits
 * come from table rows and are compared with the player, or with a `Conditions` object handed in
 * instead. The function tests go on from there to the level and quest that unlock a function and
 * to the screen it opens. Most tests put in tables of their own, so a row that isn't there simply
 * asks for nothing.
 */
#include "features/quests/quest_manager.h"
#include "features/recharge/vip_manager.h"
#include "player/function_router.h"
#include "player/job_conditions.h"
#include "player_world.h"

using Util::PredicateType;

TEST(Conditions, TheFirstThatFailsIsNamed) {
  PlayerWorld world;
  world.Table(
      "<idspace id='Limit'><r id='1' level='30' joblevel='2' task='1000' vip='2'/><r id='2' level='30'/></idspace>");
  struct Character : Util::Conditions {
    int level, job, task, vip;
    Character(int l, int j, int t, int v) : level(l), job(j), task(t), vip(v) {}
    int Level() const override { return level; }
    int JobLevel() const override { return job; }
    int Task() const override { return task; }
    int VipLevel() const override { return vip; }
  };
  // Row 1 asks for level 30, job level 2, a quest past 1000 and VIP 2. The second character falls
  // short in level, job and quest, and only the level is named, as it is looked at first.
  struct {
    Character who;
    std::optional<PredicateType> fails;
    int needed;
  } cases[] = {{{30, 2, 1001, 2}, {}, 0},
               {{29, 0, 0, 5}, PredicateType::Level, 30},
               {{30, 1, 1001, 2}, PredicateType::JobLevel, 2},
               {{30, 2, 1000, 2}, PredicateType::Task, 1000},  // the quest itself isn't done yet
               {{99, 9, 9999, 1}, PredicateType::VipLevel, 2}};
  for (auto& c : cases) {
    Util::IReason reason;
    EXPECT_EQ(Verification::Verify(1, &c.who, &reason), !c.fails);
    if (c.fails) EXPECT_TRUE(reason.Type == *c.fails && reason.LimitValue == c.needed);
  }
  EXPECT_TRUE(Verification::Verify(2));  // missing cells ask for nothing
  EXPECT_TRUE(Verification::Verify(3));  // neither do missing rows
  // With no character even a row that was met a moment ago fails.
  PLAYER::current_character_Id = 0;
  EXPECT_FALSE(Verification::Verify(2));
}

TEST(Conditions, OfTheNextJobMustAllHold) {
  PlayerWorld world;
  // Puts in the job table anew, then takes the row again, so the actor doesn't go on with the one
  // from the table before.
  auto next = [&](std::string_view standard) {
    world.Table(
        Format("<idspace id='Job'><r id='100' name='Knight' NextJob='101|111' Level='1'/>"
               "<r id='101' name='Lord' Standard='{0}'/></idspace>",
               standard));
    world.actor->jobData = DataListManager::inst.GetData("Job", "Knight");
    return PLAYER::CheckJobConditionPassed();
  };
  QuestManager::curMainQuest = Make<Quest>();
  QuestManager::curMainQuest->ID = 1006;
  // The player is at level 30 and the quest is 1006, past 1005. Asking for 31, or going back to
  // quest 1005, fails.
  EXPECT_TRUE(next("1:0:30|2:0:1005"));
  EXPECT_FALSE(next("1:0:31|2:0:1005"));
  QuestManager::curMainQuest->ID = 1005;
  EXPECT_FALSE(next("1:0:30|2:0:1005"));
  EXPECT_FALSE(next("2:0:1005|1:0:30"));  // whatever their order
  QuestManager::curMainQuest->ID = 1006;
  EXPECT_FALSE(next("2:0:1005"));  // without a level nobody passes
  EXPECT_FALSE(next(""));
}

TEST(Functions, SayWhatUnlocksThem) {
  PlayerWorld world;
  world.Table("<idspace id='Limit'><r id='12' level='40' task='1200'/><r id='58' level='10'/></idspace>");
  world.Table("<idspace id='DailyQuestGroup'><r id='1' minLv='30'/></idspace>");
  int level = 0, task = 0;
  EXPECT_FALSE(PLAYER::CheckResponseFunctionOpen(14, level, task));
  EXPECT_EQ(std::pair(level, task), std::pair(40, 1200));
  // The level comes from `minLv` of the daily quests this time. They name no quest, so `task`
  // keeps the 1200 of the call before: a caller has to reset both values itself.
  EXPECT_TRUE(PLAYER::CheckResponseFunctionOpen(27, level, task));
  EXPECT_EQ(std::pair(level, task), std::pair(30, 1200));
  EXPECT_TRUE(PLAYER::CheckResponseFunctionOpen(6, level, task));
  EXPECT_TRUE(PLAYER::CheckResponseFunctionOpen(-1, level, task));
  // A shop without a row of its own gives -1. The rows don't simply count on: 10 has 107, but 13
  // has 112.
  const std::pair<int, int> shops[] = {{1, 98}, {10, 107}, {11, -1}, {13, 112}, {14, -1}};
  for (auto [shop, row] : shops) EXPECT_EQ(PLAYER::GetOpenID(shop), row);
}

// Any panel can be told which page to show before or after it appears.
namespace {
// Notes the order in which it is shown and told its page.
struct Panel_Pages : IPanel {
  void OnAwake() override {}
  void OnOpen() override { log += "shown "; }
  void Switch(bool first) { log += first ? "first " : "second "; }
  std::string log;
};
}  // namespace

TEST(Functions, OpenScreensOnTheirPage) {
  PlayerWorld world;
  world.PrepareScreens();
  auto mount = world.Make<Panel_Pages>("Panel_Mount");
  UI::AddPanel("Panel_Mount", mount);
  PLAYER::FunctionScreen mounts("Panel_Mount", &Panel_Pages::Switch, PLAYER::Shown);
  EXPECT_TRUE(PLAYER::OpenPanel(8)->object->Find("PageGroup/Page2")->ActiveInScene());  // the list of pets
  // This and the next call find the same panel. Together they leave one "shown" and one "second"
  // in the log, the page coming after the showing, as `Shown` asks.
  EXPECT_EQ(PLAYER::OpenScreen("Panel_Mount", 0), mount);
  EXPECT_EQ(PLAYER::OpenPanel(11), mount);
  EXPECT_EQ(mount->log, "shown second ");
  for (int nothing : {0, -1, 6, 24, 28, 999}) EXPECT_FALSE(PLAYER::OpenPanel(nothing));

  EXPECT_FALSE(PLAYER::OpenPanel(3));  // the player wears nothing
  // The hint that nothing is worn only appears with the next frame.
  world.Frame();
  EXPECT_TRUE(world.ui.Has("Panel_DungeonToast(Clone)"));
}

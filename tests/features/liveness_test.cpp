/*
 * Plays the server and the clock for the activity, calendar and holiday features, then checks
 * their state, their panels and the requests they send. Apart from the bar position, which is
 * plain arithmetic, a test sets up a world, fills its config tables, feeds in messages, amounts or
 * times and reads the outcome. Much of that outcome is static state in ActivityManager, so the
 * tables have to stand before the message or report that builds on them.
 */
#include <gtest/gtest.h>

#include "base/format.h"
#include "config/data_list_manager.h"
#include "engine/widgets/sprite.h"
#include "features/camps/camp_battle_manager.h"
#include "features/welfare/calendar_activity.h"
#include "features/welfare/holiday_exchange.h"
#include "features/welfare/panel_activity.h"
#include "features/welfare/panel_activity_entry.h"
#include "features/welfare/panel_activity_reward.h"
#include "features/welfare/panel_christmas_activity.h"
#include "net/messages/quests.h"
#include "net/messages/welfare.h"
#include "player/card_info.h"
#include "ui/ui.h"
#include "welfare_world.h"

namespace {

using RewardType = PKS_ZC_GET_ACTIVITY_REWARD::ActivityType;

// The chest thresholds run from 20 to 100 in steps of 20 and hold for levels 10 to 40. Stamina
// rows come in pairs, a value and then its hours, so six rows make three windows. A quest's Order
// reads as group:place.
struct LivenessWorld : WelfareWorld {
  LivenessWorld() {
    Table(R"(<idspace id="ActivityReward"><row id="1" MinLv="10" MaxLv="40" ActivityNode1="20" ActivityNode2="40"
        ActivityNode3="60" ActivityNode4="80" ActivityNode5="100" Reward1="30001:2|30002:1" Reward2="30001:4"/></idspace>)");
    Table(R"(<idspace id="RecoveryConfig"><row id="1" RecValue="50"/><row id="2" RecValue="12:30|14:30"/>
        <row id="3" RecValue="60"/><row id="4" RecValue="18:00|20:00"/><row id="5" RecValue="70"/>
        <row id="6" RecValue="21:00|23:00"/></idspace>)");
    Table(R"(<idspace id="Quest"><row id="1" ActivityType="2" prog_arg1="1" Order="1:1"/>
        <row id="2" ActivityType="1" prog_arg1="1" Order="1:4"/><row id="3" ActivityType="0" prog_arg1="2" Guide="0:14" Order="1:2"/>
        <row id="4" ActivityType="0" prog_arg1="1" Guide="0:7" Order="1:3"/><row id="5" ActivityType="3" prog_arg1="1" Order="2:1"/>
        </idspace>)");
    Table(R"(<idspace id="Limit"><row id="12" level="50"/></idspace>)");
  }
  void Report(int quest, int count) {
    ActivityManager::Invalidate(DataListManager::inst.GetData("Quest", quest),
                                {.quest_id = quest, .complete_count = count});
  }
};

// . closed, o can be opened, x opened
std::string Chests() {
  std::string states;
  // The state's number is the index into the text, so this relies on the enum values 0, 1 and 2
  // meaning closed, openable and opened.
  for (auto& box : ActivityManager::boxList) states += ".ox"[static_cast<int>(box->MyState)];
  return states;
}

TEST(Liveness, ChestStatesOfAnyLengthAreRead) {
  LivenessWorld world;
  ActivityManager::CheckBoxState();
  EXPECT_EQ(Chests(), "");
  struct Case {
    const char* text;
    int value;
    const char* chests;
    int current, next;  // their thresholds
  };
  // Each digit marks one chest as opened, and the value decides about the others: with 00110 and
  // 60 the first two are openable, the next two opened, and 100 is out of reach. Missing digits
  // count as 0 and those after the fifth are ignored. PreBox is the first chest not opened yet, so
  // it is null once all are.
  for (auto [text, value, chests, current, next] : {Case{"00110", 60, "ooxx.", 20, 20},
                                                    {"11000", 45, "xx...", 40, 60},
                                                    {"1", 40, "xo...", 40, 40},
                                                    {"", 0, ".....", 20, 20},
                                                    {"1111111", 100, "xxxxx", 100, 0}}) {
    world.Receive(PKS_ZC_ACTIVITY_VALUE{text, value});
    EXPECT_EQ(Chests(), chests);
    EXPECT_EQ(ActivityManager::CurBox()->MyActivityValue, current);
    EXPECT_EQ(ActivityManager::PreBox() ? ActivityManager::PreBox()->MyActivityValue : 0, next);
  }
  // One above MaxLv, so no reward row fits the player any more.
  world.info->level = 41;
  EXPECT_FALSE(world.Open<Panel_Activity>()["Chests"].Shown());
  EXPECT_FALSE(ActivityManager::IsHaveRedDot());
}

// The bar is not linear in the value. The step from 19 to 20 moves it by about 0.062, while the
// next ten points together add 0.087, because reaching a threshold carries the bar across its
// mark.
TEST(Liveness, TheBarJumpsOverItsMarks) {
  for (auto [value, position] : {std::pair{0, 0.f}, {19, 0.0247f}, {20, 0.087f}, {30, 0.174f}, {80, 0.78f}, {100, 1.f}})
    EXPECT_NEAR(Panel_Activity::SliderPosition({20, 40, 60, 80, 100}, value), position, 1e-4) << value;
  // Two equal thresholds leave no distance between them. The end of the bar has to win over the
  // 0.78 of the fourth mark.
  EXPECT_EQ(Panel_Activity::SliderPosition({20, 40, 60, 80, 80}, 80), 1);
  EXPECT_EQ(Panel_Activity::SliderPosition({}, 80), 0);
}

TEST(Liveness, QuestsThatCanBeDoneComeFirst) {
  LivenessWorld world;
  // Reported from last to first, so the result can't come from the order of arrival. Order alone
  // would give 1 3 4 2 in the first group, but 2 is the one that can be done and moves ahead of 3
  // and 4, while 1 leads although it is finished.
  for (auto [quest, count] : {std::pair{5, 1}, {4, 1}, {3, 0}, {2, 0}, {1, 1}}) world.Report(quest, count);
  world.Open<Panel_Activity>();
  std::string order;
  for (auto& quest : ActivityManager::questList)
    order += Format("{0}{1} ", quest->Id, quest->MyState == ActivityState::Lock ? "L" : "");
  EXPECT_EQ(order, "1 2 3L 4 5 ") << "the leading one, the active, the locked, the finished, the second group";
  EXPECT_EQ(ActivityManager::GetQuest(3)->OpenLevel, 50);
}

TEST(Liveness, StaminaHasItsHoursOnEveryDay) {
  LivenessWorld world;
  world.Report(2, 0);
  struct Case {
    const char* time;
    int had, current, next;
    bool due;
  };
  // The first window is written as 12:30|14:30 but is expected open at 12:00:00 and shut at
  // 14:00:01, half an hour ahead of the table. Stamina is due while the amount held is no greater
  // than the index of the open window: 1 at index 2 is due, 2 at index 1 is not. During the last
  // window the next one is index 0 again.
  for (auto [time, had, current, next, due] : {Case{"2026-05-04 12:00:00", 0, 0, 1, true},
                                               {"2026-05-04 14:00:01", 0, -1, 1, false},
                                               {"2026-05-04 18:30:00", 2, 1, 2, false},
                                               {"2026-05-04 21:30:00", 1, 2, 0, true},
                                               {"2026-05-05 13:00:00", 0, 0, 1, true}}) {
    world.At(time);
    world.Hold(CurrenciesType::PhysicalObtainFreq, had);
    EXPECT_EQ(StaminaWindow::GetCurTimeAryIdx(), current) << time;
    EXPECT_EQ(StaminaWindow::GetNextTimeAry().index, next) << time;
    EXPECT_EQ(StaminaWindow::CanGetPhysical(), due) << time;
    // The dot follows the open window, not what is due: at 18:30 it is on with nothing to collect.
    EXPECT_EQ(ActivityManager::IsHaveRedDot(), current >= 0) << time;
  }
}

TEST(Liveness, AnAnswerReachesOnlyTheClaimThatWaitsForIt) {
  LivenessWorld world;
  world.Report(1, 0);
  static int answers = 0;
  ActivityManager::curQuest = ActivityManager::GetQuest(1);
  ActivityManager::curQuest->GetRes([](const PKS_ZC_GET_ACTIVITY_REWARD&) { ++answers; });
  EXPECT_EQ(world.Sent<PKS_CZ_GET_ACTIVITY_REWARD>().value().Type, PKS_CZ_GET_ACTIVITY_REWARD::ActivityType::WipeOut);
  // A reply of another type leaves the claim waiting. The first WipeOut runs the callback and uses
  // it up, so the second one no longer raises the count.
  for (auto [type, reached] :
       {std::pair{RewardType::DiamondMonth, 0}, {RewardType::WipeOut, 1}, {RewardType::WipeOut, 1}}) {
    world.Receive(PKS_ZC_GET_ACTIVITY_REWARD{.Type = type});
    EXPECT_EQ(answers, reached);
  }
}

TEST(Liveness, AChestThatIsNotDueIsNoSuccess) {
  LivenessWorld world;
  world.Receive(PKS_ZC_ACTIVITY_VALUE{"00000", 10});
  world.Open<Panel_Activity>().Click("Sprite_GetReward");
  // The reply carries no error, but 10 points are short of the first threshold of 20, so the
  // player must hear a refusal.
  world.Receive(PKS_ZC_GET_ACTIVITY_REWARD{.Type = RewardType::Box});
  EXPECT_TRUE(world.Told("ActivityBoxNotDue"));
}

// One button has three uses. With 9 days left and nothing taken it claims. With 5 left, which is
// MonthCardNotifyDays, it is back even after the claim. With 0 left it is shown as well, but a
// click sends no claim.
TEST(Liveness, ACardIsClaimedOfferedOrRenewed) {
  LivenessWorld world;
  world.Table(R"(<idspace id="ConstConfig"><row id="1" MonthCardNotifyDays="5"/></idspace>)");
  struct Case {
    int daysLeft, taken;
    bool hasButton, claims;
  };
  for (auto [daysLeft, taken, hasButton, claims] :
       {Case{9, 0, true, true}, {9, 1, false, false}, {5, 1, true, false}, {0, 0, true, false}}) {
    world.Hold(CurrenciesType::DiamondObtainFreq, daysLeft);
    world.Report(5, taken);
    UI::HidePanel<Panel_ActivityReward>();
    OpenScreen<Panel_ActivityReward> popup(Panel_ActivityReward::Show(ActivityManager::GetQuest(5)));
    EXPECT_EQ(popup["Sprite_Btn"].Shown(), hasButton) << daysLeft;
    if (!taken) popup.Click("Sprite_Btn");
    EXPECT_EQ(bool(world.Sent<PKS_CZ_GET_ACTIVITY_REWARD>()), claims) << daysLeft;
  }
}

// Rows 1 to 4 are each turned down with a notice of their own: row 1 has used both tries, row 2
// opens at level 31, row 3 allows no tries. Join returns false for them. The second half has one
// try left and shows that a success closes the calendar.
TEST(Calendar, RefusalsKeepItOpen) {
  WelfareWorld world;
  world.Table(R"(<idspace id="Activity"><row id="1" Tab="7" Type="1" CountMax="2" OpenLevel="1"/>
      <row id="2" Tab="7" Type="1" CountMax="9" OpenLevel="31"/><row id="3" Tab="7" Type="6" CountMax="0" OpenLevel="1"/>
      <row id="4" Tab="7" Type="8" CountMax="9" OpenLevel="1"/><row id="5" Tab="3" HolidayID="4" Type="99"/></idspace>)");
  world.Hold(CurrenciesType::ActivityTreasureCount, 2);
  for (auto [id, refusal] :
       {std::pair{1, "DUNGEONFAILED_RESTTIME"}, {2, "OpenTimeError"}, {3, "PVPEnterLimit"}, {4, "FamilyFirst"}}) {
    EXPECT_FALSE(CalendarActivity{DataListManager::inst.GetData("Activity", id)}.Join());
    EXPECT_TRUE(world.Told(refusal)) << refusal;
  }

  world.Hold(CurrenciesType::ActivityTreasureCount, 1);
  auto calendar = world.Open<Panel_ActivityEntry>();
  EXPECT_EQ(calendar["TabGroup"].Text(), "7") << "a tab without a caption";
  Part(calendar["TabGroup"]->Child(1)).Click();
  EXPECT_EQ(calendar["tab3Grid"]->ChildCount(), 2);
  Part(calendar["TabGroup"]->Child(0)).Click();
  Part(calendar["ScrollView/Grid"]->Child(0)).Click("Sprite_Join");
  EXPECT_TRUE(world.Sent<PKS_CZ_GET_ACTIVITY_TREASURE_TASK>());
  EXPECT_FALSE(calendar->IsVisible());
}

TEST(Calendar, TheMorningGivesTheDefencesOfTheGateBack) {
  WelfareWorld world;
  world.Table(R"(<idspace id="Activity"><row id="1" Tab="1" Type="5" CountMax="2" OpenLevel="1"/></idspace>)");
  world.Table(
      R"(<idspace id="RefershTiming"><row id="1" name="TeamGuardDungeonCount_Times_Refresh" Timing1="05:00"/></idspace>)");
  // Built before the amount is set and still reporting 1 and then 0, so CurCount reads the current
  // amount on each call.
  const CalendarActivity gate{DataListManager::inst.GetData("Activity", 1)};
  // Two seconds before the refresh. The run below carries the clock to 05:00:02, and since the
  // amount counts tries used, 0 means that both are back.
  world.At("2026-05-04 04:59:58");
  RefreshTimer::SetRefreshTime();
  world.Hold(CurrenciesType::TeamGuardDungeonCount, 1);
  EXPECT_EQ(gate.CurCount(), 1);
  world.Run(4);
  EXPECT_EQ(gate.CurCount(), 0);
}

TEST(Calendar, TheDetailOffersToJoinWheneverItsRowDoes) {
  WelfareWorld world;
  world.Table(R"(<idspace id="Activity"><row id="1" Type="4" CountMax="3" OpenLevel="1" OpenTime=""/>
      <row id="2" Type="1" CountMax="3" OpenLevel="1" OpenTime="12:20"/></idspace>)");
  world.Table(
      R"(<idspace id="CampBattleConfig"><row id="1" NormalOpenTime="12:30" WeekendOpenTime="12:30"/></idspace>)");
  CampBattleManager::Init();
  auto detail = world.Open<Panel_ActivityDetail>();
  // Row 1 has no OpenTime and goes by the camp battle's 12:30: it can be joined at 12:10 and at
  // 12:40:00, but not a minute later. Row 2 follows its own 12:20.
  for (auto [time, war, hunt] : {std::tuple{"2026-05-04 11:59:00", false, false},
                                 {"2026-05-04 12:10:00", true, false},
                                 {"2026-05-04 12:40:00", true, true},
                                 {"2026-05-04 12:41:00", false, true}}) {
    world.At(time);
    for (auto [row, isOpen] : {std::pair{1, war}, {2, hunt}}) {
      detail->Init(nullptr, {DataListManager::inst.GetData("Activity", row)});
      EXPECT_EQ(detail["Sprite_Join"].Get<Sprite>()->SpriteName() != "btn_off", isOpen) << time << ", row " << row;
    }
  }
}

TEST(Calendar, TheDetailShowsTheSameCountAsItsRow) {
  WelfareWorld world;
  world.Table(R"(<idspace id="Activity"><row id="1" Type="6" CountMax="1" OpenLevel="1"/>
      <row id="2" Type="7" CountMax="3" OpenLevel="1"/></idspace>)");
  auto detail = world.Open<Panel_ActivityDetail>();
  for (const int row : {1, 2}) {  // the first counts tickets, the second has a limit of its own
    const CalendarActivity activity{DataListManager::inst.GetData("Activity", row)};
    detail->Init(nullptr, activity);
    EXPECT_EQ(detail["Label_Count"].Text(), activity.CountText());
  }
}

TEST(Calendar, TheDetailOutlivesItsRow) {
  WelfareWorld world;
  world.Table(R"(<idspace id="Activity"><row id="1" Tab="1" Type="1" CountMax="2" OpenLevel="1"/></idspace>)");
  auto calendar = world.Open<Panel_ActivityEntry>();
  Part(calendar["ScrollView/Grid"]->Child(0)).Click();
  auto detail = world.Open<Panel_ActivityDetail>();
  // The row that opened the detail goes away with the calendar. Join then has nothing to act for
  // and just closes the detail.
  engine::Destroy(calendar.object);
  detail.Click("Sprite_Join");
  EXPECT_FALSE(world.Sent<PKS_CZ_GET_ACTIVITY_TREASURE_TASK>());
  EXPECT_FALSE(detail->IsVisible());
}

TEST(Holiday, AsManyBoxesAsTheScarcestMaterialAllows) {
  WelfareWorld world;
  world.Give(1, 30001, 25);
  world.Give(2, 30002, 7);
  const auto most = [](int ore, int fur) {
    PLAYER::CardList group{Make<Share::CardInfo>(), Make<Share::CardInfo>(0, 30001), Make<Share::CardInfo>(0, 30002)};
    group[1]->giftCombineNeedCnt = ore;
    group[2]->giftCombineNeedCnt = fur;
    return ListItem_ChristmasExchange::GetMaximumMaterialNum(group);
  };
  // 25 / 5 makes 5 boxes and 7 / 3 makes 2, and the smaller wins. A need of zero or less sets no
  // limit, and with no limit at all the answer is 1. The first card of the group is not a
  // material.
  EXPECT_EQ(most(5, 3), 2);
  EXPECT_EQ(most(5, 0), 5);
  EXPECT_EQ(most(0, -7), 1);
}

TEST(Holiday, TappingOnDoesntCloseTheBoxJustOpened) {
  WelfareWorld world;
  world.Table(R"(<idspace id="CardConversion">
      <row id="30001" count="1" item1="30002" item2="30002" item3="30002" count1="1" count2="1" count3="1"/></idspace>)");
  world.Give(1, 30002, 5);
  auto screen = world.Open<Panel_ChristmasActivity>();
  screen->Init(Panel_ChristmasActivity::ExchangePage);
  world.Run(1);
  // Taken before the box opens. Later taps go to the same place and land on whatever lies over the
  // button by then.
  const Vector2 place = screen["Sprite_Exchange"].Pixel();
  const auto tap = [&](float pause) {
    world.TapAt(place, pause);
    return UI::IsPanelVisible("Panel_CombineItem");
  };
  // The pause comes after its tap, so the third tap still follows the second by half a second and
  // is ignored. The fourth follows 1.2 seconds of quiet and closes the box.
  EXPECT_TRUE(tap(0.5f) && tap(0.5f) && tap(1.2f));
  EXPECT_FALSE(tap(1.2f)) << "after a pause it is meant";
}

TEST(Holiday, AnAdvertOpensALockedPageWithoutAMountOrAPet) {
  WelfareWorld world;
  world.Table(R"(<idspace id="Limit"><row id="151" level="99"/><row id="153" level="99"/></idspace>)");
  auto screen = world.Open<Panel_ChristmasActivity>();
  EXPECT_FALSE(screen["Tab3"].Shown());
  // The lock hides the tab, but Init with a page number opens the page all the same. With nothing
  // to describe, it shows its empty note in place of the info.
  for (auto [page, name] : {std::pair{3, "Pages/Page3"}, {6, "Pages/Page6"}}) {
    screen->Init(page);
    world.Frame();
    EXPECT_TRUE(screen[name]["empty"].Shown());
    EXPECT_FALSE(screen[name]["Info"].Shown());
  }
}

}  // namespace

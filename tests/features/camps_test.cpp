/*
 * Checks the camps, their two kinds of battles and the tabs of the ranks. CampWorld supplies small
 * tables and a clock that is set by hand, since most battle rules here depend on weekday and time.
 * Tests set the time, call Init so that the manager reads its tables, and then let Process, a
 * frame or a server message move things on. The managers keep their state in statics, which is why
 * the clean-up for the next character has a test of its own. Sent hands a request out once, so a
 * second check proves a second request.
 */
#include <gtest/gtest.h>

#include "actors/actor_queries.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "config/text.h"
#include "engine/widgets/label.h"
#include "engine/world/collider.h"
#include "features/camps/battle_entries.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/camps/panel_camp.h"
#include "features/camps/panel_camp_battle.h"
#include "features/camps/panel_camp_build.h"
#include "features/camps/panel_camp_celebrity.h"
#include "features/camps/panel_camp_select.h"
#include "features/camps/panel_camp_vote.h"
#include "features/quests/quest_manager.h"
#include "features/ranks/rank_manager.h"
#include "hud/hides_names.h"
#include "login/server_manager.h"
#include "net/messages/camps.h"
#include "net/messages/world.h"
#include "scene/map_manager.h"
#include "tests/player/player_world.h"

namespace {

// 1 March 2027 is a Monday.
DateTime InMarch(int day, int hour, int minute, int second = 0) { return {2027, 3, day, hour, minute, second}; }

// A player's world with the tables of camps and battles. A test that needs other values loads a
// table of the same name again, before the code under test reads it.
struct CampWorld : PlayerWorld {
  // The energy that fills one bar of a totem. It can be set because zero is a case of its own.
  explicit CampWorld(int perBar = 50) {
    PrepareScreens();
    // The bonuses are in ten-thousandths, so 1000 adds a tenth. The election is on day 3, a
    // Wednesday, at 20:30.
    Table(R"(<idspace id="CampConfig"><row id="1" TotemChargedCnt=")" + std::to_string(perBar) + R"(" CelebrityRank="21"
      AcquisitionOpenTime="10:00" AcquisitionCloseTime="12:00" CampElectionDay="3" CampElectionTime="20:30"
      LowerCampAddExp="1000" TeamHasSameClanAddExp="500" NoDeadAddExp="9000" TeamHasSameClanLowLevelAddExp="1550"/></idspace>)");
    Table(R"(<idspace id="Camp"><row id="1" name="Guard"/><row id="2" name="Star"/></idspace>)");
    Table(
        R"(<idspace id="CampTitle"><row id="1" name="Page" Renown="10"/><row id="2" name="Knight" Renown="100"/></idspace>)");
    Table(R"(<idspace id="NatureORM"><row id="1" name="A" NameCN="life"/><row id="2" name="B" NameCN="attack"/>
      <row id="3" name="C" NameCN="armour"/></idspace>)");
    Table(R"(<idspace id="Card"><row id="7001" Type="2"/></idspace>)");
    // The rows are found by the totem's energy. Nature1 lists property and value for the first
    // totem, so going from 30 to 31 raises property 1 from 100 to 130 and brings in property 3.
    Table(R"(<idspace id="CampTotemCharged">
      <row id="30" Nature1="1:100|2:50" Num="5" Id11="7001" Id12="7001" Id13="7001" Id14="7001"/>
      <row id="31" Nature1="1:130|2:50|3:10" Num="6" Id11="7001" Id12="7001" Id13="7001" Id14="7001"/></idspace>)");
    // Times are split by a bar, and the spans are seconds. A battle at 12:30 is thus preceded by
    // Clean from 12:09:30, which is 1230 seconds earlier, by the notices at 12:20 and 12:25, and
    // runs until 13:30.
    Table(
        R"(<idspace id="CampBattleConfig"><row id="1" MapID="502" NormalOpenTime="12:30|20:30" WeekendOpenTime="16:00|23:30"
      CleanDelta="1230" BroadCastHallOfFame="600" BroadCastNoraml="300" BattleDuring="3600" WinAfterAllDone="60"/></idspace>)");
    // Here each entry is a weekday and a time, and the entries are joined by a plus: Wednesday and
    // Saturday. The lists run in parallel, so an entry has its notices, start and stop at the same
    // position.
    Table(
        R"(<idspace id="CampHonorBattleConfig"><row id="1" FirstNotifyTime="3|19:30+6|19:30" SecondNotifyTime="3|19:45+6|19:45"
      ThirdNotifyTime="3|19:55+6|19:55"
      StartTime="3|20:00+6|20:00" StopTime="3|20:30+6|20:30" DeadScore="1" KillScore="5" BattleID="505"/></idspace>)");
    Table(R"(<idspace id="Zone"><row id="505" mapLv="30"/></idspace>)");
  }
  // Gives both times of the sync the same value, so that the clock reads exactly the time the test
  // names.
  void SetTime(DateTime now) { RefreshTimer::Sync(now.ToString(), now.ToString()); }
};

// Camp 0 means no camp. It gets the gate of camp 1, since without any gate such a player couldn't
// leave.
TEST(Camps, PlayersWithoutACampFindAGateOutToo) {
  CampWorld world;
  world.Table(R"(<idspace id="PVPMapTrigger"><row id="1" Camp_1="301" Camp_2="302"/></idspace>)");
  world.Table(R"(<idspace id="ZoneNPC"><row id="301"/><row id="302"/></idspace>)");
  for (int id : {301, 302}) {
    auto gate = world.Make<Actor>("gate");
    gate->Info = ::Make<Actor_Info>();
    gate->isTriggerWarp = true;
    gate->npcData = DataListManager::inst.GetData("ZoneNPC", id);
    CharacterManager::m_actor_list.Set(id, gate);
  }
  for (int camp : {0, 1, 2}) {
    CampManager::Init(camp, {0, 0, 0, 0});
    auto gate = CharacterManager::GetTriggerByCamp();
    ASSERT_TRUE(gate) << camp;
    EXPECT_EQ(gate->npcData.ID(), camp == 2 ? 302 : 301);
  }
}

// The rest is what the bar being filled still lacks. At 0 and at 50 that is a whole bar of 50, as
// a full bar is followed by a new one. At 201 the four bars are full and the surplus of 1 isn't
// shown as a fifth, though it does count in the rest: 49.
TEST(Camps, EnergyFillsBars) {
  CampWorld world;
  const struct {
    int energy;
    List<int> bars;
    int rest;
  } cases[] = {{0, {0}, 50}, {30, {30}, 20}, {50, {50}, 50}, {120, {50, 50, 20}, 30}, {201, {50, 50, 50, 50}, 49}};
  for (auto& c : cases) {
    const CampTotem totem(1, 1, c.energy);
    EXPECT_EQ(totem.expCnt, c.bars) << c.energy;
    EXPECT_EQ(totem.RestEnergyCnt(), c.rest) << c.energy;
  }
}

TEST(Camps, ATableWithoutBarsOrRowsRefusesTheCharge) {
  // Bars of zero energy must not lead to a division by zero, and an energy of 77 has no row in the
  // table. The totem shows one empty bar and sends no request, even though Charge is called.
  CampWorld world(0);
  CampManager::Init(1, {77, 0, 0, 0});
  auto totem = CampManager::CurCamp()->totemList[0];
  EXPECT_EQ(totem->expCnt, List<int>{0});
  totem->Charge(nullptr);
  EXPECT_FALSE(world.Sent<PKS_CZ_TOTEM_CHARGED>());
}

TEST(Camps, AChargeTakesItsMaterialsAndOnlyASuccessCounts) {
  using Result = PKS_ZC_TOTEM_CHARGED::RESULT;
  CampWorld world;
  // Row 30 asks for five of each material, so four are one too few.
  auto stones = world.Give(1, 7001, 4);
  CampManager::Init(1, {30, 0, 0, 0});
  auto totem = CampManager::CurCamp()->totemList[0];
  // What the next charge would add: 130 less 100 for life, nothing for attack, and the full 10 for
  // armour, which row 30 doesn't have yet.
  EXPECT_EQ(totem->PropAddiDic.At("life"), 30);
  EXPECT_EQ(totem->PropAddiDic.At("attack"), 0);
  EXPECT_EQ(totem->PropAddiDic.At("armour"), 10);
  EXPECT_FALSE(totem->CheckNeedMaterial());

  // The pile is changed directly, so the camp has to be updated before it is charged.
  stones->pileNum = 5;
  CampManager::UpdateCurCamp();
  int told = 0;
  totem->Charge(Bind(totem.Get(), [&](const PKS_ZC_TOTEM_CHARGED&) { ++told; }));
  EXPECT_EQ(world.Sent<PKS_CZ_TOTEM_CHARGED>()->TotemId, 1);
  // The failure carries a number as well, and it must not be taken over. The energy stays at 30
  // and the callback waits; the success that follows sets 31, runs the callback and reads the new
  // row.
  world.Receive(PKS_ZC_TOTEM_CHARGED{.Result = Result::FAIL, .Num = 99});
  EXPECT_EQ(std::pair(told, totem->EnergyCnt), std::pair(0, 30));
  world.Receive(PKS_ZC_TOTEM_CHARGED{.Result = Result::SUCCESS, .Num = 31});
  EXPECT_EQ(std::pair(told, totem->PropDic.At("life")), std::pair(1, 130));
}

TEST(Camps, AFullTotemAsksForNothingMore) {
  CampWorld world;
  // Four bars of 50 make 200. Reaching the mark is enough, and more than that counts as full too.
  for (auto [energy, isFull] : {std::pair(199, false), {200, true}, {201, true}})
    EXPECT_EQ(CampTotem(1, 1, energy).EnergyOver(), isFull) << energy;
}

TEST(Camps, TheCelebritiesOpenOnlyWhenTheyWereAskedFor) {
  CampWorld world;
  // Opening only sends the request and remembers it. The first answer uses this up, so the same
  // message later brings data without opening the screen.
  CampManager::OpenCelebrity();
  world.Receive(PKS_ZC_OPEN_CAMP_CELEBRITY{.Rank = 3});
  EXPECT_TRUE(UI::IsPanelVisible<Panel_CampCelebrity>());
  UI::HidePanel<Panel_CampCelebrity>();
  world.Receive(PKS_ZC_OPEN_CAMP_CELEBRITY{.Rank = 3});  // the calendar of events has asked
  EXPECT_FALSE(UI::IsPanelVisible<Panel_CampCelebrity>());
}

TEST(Camps, OnlyCelebritiesCanClaimTheirReward) {
  CampWorld world;
  world.Table(R"(<idspace id="CampConfig"><row id="1" CelebrityRank="21" CampCelebrityCount="1"/></idspace>)");
  // With the limit at 21, rank 3 may claim and 40 may not. Rank 0 is below the limit as a number
  // but means no rank, so it needs its own check. The button is locked through its collider.
  for (auto [rank, claims] : {std::pair{3, true}, {40, false}, {0, false}}) {
    CampManager::OpenCelebrity();
    world.Receive(PKS_ZC_OPEN_CAMP_CELEBRITY{.Rank = rank});
    const Part screen = UI::GetPanel<Panel_CampCelebrity>()->object;
    EXPECT_EQ(screen["Sprite_Get"]->Get<Collider>()->IsEnabled(), claims) << rank;
  }
}

TEST(Camps, TheNextCharacterInheritsNothing) {
  CampWorld world;
  CampManager::Init(2, {0, 0, 0, 0});
  EXPECT_EQ(CampManager::CurCamp()->Name, "Star");
  // Camp 0 has to remove the earlier camp, not just leave it in place.
  CampManager::Init(0, {0, 0, 0, 0});
  EXPECT_FALSE(CampManager::CurCamp());
  EXPECT_FALSE(PLAYER::IsAlreadyJoin());

  // Fills the statics of all three managers with values other than zero. They are cleared by two
  // calls, one for the camps with their battle and one for the honor battle, and leaving out
  // either would carry numbers over to the next character.
  world.Receive(PKS_ZC_OPEN_CAMP_CELEBRITY{.Rank = 3});
  world.Receive(PKS_ZC_CAMPBATTLE_KILL{.owner = 1, .num = 9, .isMyself = true, .ownKill = 4});
  world.Receive(PKS_ZC_CAMPBATTLE_LAST_WINNER{.winner = 2});
  world.Receive(PKS_ZC_CAMP_HONOR_BATTLE_ALL_INFO{.killCnt = 3, .battleInfo = PKS_ZC_CAMP_HONOR_BATTLE_NOTIFY{}});
  HonorBattleManager::RankOwnInfo.Rank = 5;
  ASSERT_TRUE(CampManager::isCelebrity);
  CharacterEnd::Camps();
  CharacterEnd::HonorBattle();
  EXPECT_FALSE(CampManager::isCelebrity);
  EXPECT_EQ((std::array{CampBattleManager::FreedomKill, CampBattleManager::OwnKill, CampBattleManager::LastWinner,
                        HonorBattleManager::OwnKill, HonorBattleManager::RankOwnInfo.Rank}),
            (std::array<int, 5>{}));
}

TEST(Camps, AJoinWithoutACampIsNoSuccess) {
  CampWorld world;
  CampManager::Init(0, {0, 0, 0, 0});
  auto screen = world.Open<Panel_CampSelect>();
  screen->Init(true);
  world.Run(0.5f);
  screen.Click("Toggle2");
  screen.Click("Sprite_Ok");
  EXPECT_EQ(world.Sent<PKS_CZ_JOININ_CAMP>()->CampId, 2);
  // The server reports success but names a camp that the table lacks. The client goes by the camp,
  // so the choice stays open and the camp's own screen doesn't appear.
  world.Receive(PKS_ZC_JOININ_CAMP{.Result = true, .CampId = 7});
  EXPECT_TRUE(screen->IsVisible());
  EXPECT_FALSE(UI::IsPanelVisible<Panel_Camp>());
}

TEST(Camps, TheLastTitleFillsTheBar) {
  CampWorld world;
  // Both limits are out of reach, which locks the tab that Init asks for below. The screen still
  // has to open and show its numbers.
  world.Table(R"(<idspace id="Limit"><row id="113" level="99"/><row id="154" level="99"/></idspace>)");
  // A title needs its full renown: 9 has none and 10 has the first.
  EXPECT_EQ(CampManager::GetPeerage(9), "");
  EXPECT_EQ(CampManager::GetPeerage(10), "Page");
  CampManager::Init(1, {0, 0, 0, 0});
  world.Hold(CurrenciesType::Prestige, 40);
  UI::GetPanel<Panel_Camp>()->Init(Panel_Camp::FamilyTab);  // which is locked
  auto screen = world.Open<Panel_Camp>();
  EXPECT_EQ(screen["Label_EXP"].Text(), "ShengWang40/100");
  // With 40 the label counts towards the next title at 100. At 100 there is no next one to count
  // towards, so the label shows the bare number. Invalidate and a frame are needed before the new
  // value is seen.
  world.Hold(CurrenciesType::Prestige, 100);
  screen->Invalidate();
  world.Frame();
  EXPECT_EQ(screen["Label_EXP"].Text(), "ShengWang100");
  EXPECT_EQ(screen["Label_TLevel"].Text(), "Knight");
}

TEST(Camps, TheFamilysDotIsFoundWhileTheGuideHoldsItsTab) {
  CampWorld world;
  auto screen = world.Open<Panel_Camp>();
  const Part tab = screen["Tab2"];
  // The guide lifts the tab out of the panel and hangs it under the root. A search below the panel
  // wouldn't find it any more, yet the dot has to appear.
  tab->SetParent(UI::GetRoot());
  screen->UpdateTabRed("Family", true);
  EXPECT_TRUE(tab["Sprite_TabRedDot2"]->Active());
}

TEST(Camps, TheElectionComesInPagesOfTen) {
  CampWorld world;
  // Delivers the candidates from one index up to another, then asks for more and returns the page
  // requested, or 0 when no request went out.
  auto page = [&](int from, int to) {
    PKS_ZC_OPEN_ELECTION m{.Count = 25};
    for (int uid = from; uid < to; ++uid)
      m.PcList.push_back({.uid = 100 + uid, .name = "n", .jobId = "", .Family = "", .faceUrl = ""});
    world.Receive(m);
    CampManager::RequestNextElection();
    const auto asked = world.Sent<PKS_CZ_OPEN_ELECTION>();
    return asked ? asked->page : 0;
  };
  EXPECT_EQ(page(0, 10), 2);
  EXPECT_EQ(page(10, 20), 3);
  // This page repeats candidate 19, as happens when the list shifts between two requests. The
  // repeat is dropped, so the count is 25 and not 26, and as the total is reached nothing more is
  // requested.
  EXPECT_EQ(page(19, 25), 0);
  EXPECT_EQ(CampManager::Candidates.Count(), 25);
  // From Thursday at 10:00 to the next Wednesday at 20:30 are 6 days, 10 hours and 30 minutes. On
  // election day itself the time turns negative after 20:30 and doesn't jump on to the next week.
  EXPECT_EQ(Panel_CampVote::UntilElection(InMarch(4, 10, 0)), TimeSpan::FromMinutes((6 * 24 + 10) * 60 + 30));
  EXPECT_LT(Panel_CampVote::UntilElection(InMarch(3, 21, 0)).ticks, 0);
}

TEST(Camps, TheElectionsCountdownLeavesNoEmptyNote) {
  CampWorld world;
  // One minute before the election. After 61 seconds the whole note has to go, not just its text,
  // or an empty frame would stay on the screen.
  world.SetTime(InMarch(3, 20, 29));
  auto screen = world.Open<Panel_CampVote>();
  const auto note = screen["Label_Time"]->Parent();
  EXPECT_TRUE(note->Active());
  world.Run(61);
  EXPECT_FALSE(note->Active());
}

TEST(Camps, ARefusedBuildQuestCanBeAskedForAgain) {
  CampWorld world;
  // One second after closing at 12:00, the opening time named is 10:00 again.
  world.SetTime(InMarch(1, 12, 0, 1));
  EXPECT_EQ(CampManager::BuildOpenTime(), "10:00");
  world.SetTime(InMarch(1, 11, 0));
  auto screen = world.Open<Panel_CampBuild>();
  world.Run(0.5f);
  screen.Click("Sprite_Entry");
  EXPECT_TRUE(world.Sent<PKS_CZ_GET_ACQUISITION_TASK>());
  // The label changes with the click, before the server has answered. A refusal therefore has to
  // set it back, otherwise the player couldn't ask again.
  EXPECT_EQ(screen["Label_Entry"].Text(), "任务已领取");
  world.Receive(PKS_ZC_GET_ACQUISITION_TASK{.Result = PKS_ZC_GET_ACQUISITION_TASK::RESULT::NO_TIMES});
  EXPECT_EQ(screen["Label_Entry"].Text(), "CampBuildTake");
}

// The bonuses add up on the gem's 1000: a tenth and a twentieth give 1150. With 9000 more they
// would come to 1050, and the cap holds the total at twice the gem, 2000. Without a gem there is
// nothing to add to, so all three bonuses together give 0.
TEST(Camps, BonusesAtMostDoubleTheGem) {
  CampWorld world;
  auto screen = world.Open<Panel_CampBuildRes>();
  PKS_ZC_ACQUISITION_TASK_REWARD reward{
      .Exp2 = 1000, .GemId = 2, .LowerCampAddExp = true, .TeamHasSameClanAddExp = true};
  screen->Init(reward);
  EXPECT_EQ(screen["Label_EXPAll"].Text(), "+1150");
  reward.NoDeadAddExp = true;
  screen->Init(reward);
  EXPECT_EQ(screen["Label_EXPAll"].Text(), "+2000");
  reward.GemId = 0;
  screen->Init(reward);
  EXPECT_EQ(screen["Label_EXPAll"].Text(), "+0");
}

// The phases are worked out from the clock alone, so a client that logs in halfway gets the right
// one. Each begins exactly on its second: 12:09:29 is still End and 12:09:30 is Clean. After the
// battle the state is End but the start remains known, while before the day's first battle it is
// empty. Saturday has its own times, so 12:30 means nothing there.
TEST(CampBattle, PhasesFollowTheClock) {
  using enum CampSchedule::State;
  CampWorld world;
  const CampSchedule schedule(CampBattleManager::Config());
  const struct {
    DateTime now;
    CampSchedule::State state;
    DateTime start;
  } cases[] = {{InMarch(1, 12, 9, 29), End, {}},
               {InMarch(1, 12, 9, 30), Clean, InMarch(1, 12, 30)},
               {InMarch(1, 12, 20), NotifyHall, InMarch(1, 12, 30)},
               {InMarch(1, 12, 25), NotifyNormal, InMarch(1, 12, 30)},
               {InMarch(1, 12, 30), Start, InMarch(1, 12, 30)},
               {InMarch(1, 13, 30), End, InMarch(1, 12, 30)},
               {InMarch(1, 20, 10), Clean, InMarch(1, 20, 30)},
               {InMarch(6, 12, 30), End, {}},
               {InMarch(6, 16, 0), Start, InMarch(6, 16, 0)}};
  for (auto& c : cases) {
    EXPECT_EQ(schedule.PhaseAt(c.now).state, c.state) << c.now.ToString();
    EXPECT_EQ(schedule.PhaseAt(c.now).times.start, c.start) << c.now.ToString();
  }
  EXPECT_EQ(schedule.Following(End, InMarch(1, 12, 9)), Clean);
  EXPECT_EQ(schedule.Following(End, InMarch(1, 12, 10)), End);
  // Saturday's battle starts at 23:30 and lasts an hour, so its end falls on Sunday at 0:30 and
  // has to be looked up from the day before.
  EXPECT_EQ(schedule.Following(Start, InMarch(7, 0, 30)), End);  // of the night before

  EXPECT_EQ(schedule.OpenTimeText(InMarch(6, 19, 59)), "20 : 30");
  // The text is still empty ten minutes after the start, and a minute later it names the next
  // day's first battle.
  EXPECT_EQ(schedule.OpenTimeText(InMarch(1, 20, 40)), "");
  EXPECT_EQ(schedule.OpenTimeText(InMarch(1, 20, 41)), "12 : 30");
  // The end is named up to and including its own second, and is gone one second later.
  EXPECT_EQ(schedule.EndTimeText(InMarch(1, 13, 30)), "13 : 30");
  EXPECT_EQ(schedule.EndTimeText(InMarch(1, 13, 30, 1)), "");
  // Counts battles that are over, not those that have begun.
  EXPECT_EQ(schedule.OpenedToday(InMarch(1, 13, 0)), 0) << "it still runs";
  EXPECT_EQ(schedule.OpenedToday(InMarch(1, 13, 31)), 1);
}

TEST(CampBattle, ABadScheduleCostsOnlyItself) {
  CampWorld world;
  // One time is fine and one is a word. The schedule is dropped as a whole, so map 502 doesn't
  // count as a battle map either, and Init returns normally, so that one bad row can't stop what
  // is loaded after it.
  world.Table(R"(<idspace id="CampBattleConfig"><row id="1" MapID="502" NormalOpenTime="12:30|noon"/></idspace>)");
  EXPECT_NO_THROW(CampBattleManager::Init());
  EXPECT_FALSE(CampBattleManager::IsBattleMap(502));
}

TEST(CampBattle, TheBoardShowsAreasAndTheCountdownToAWin) {
  CampWorld world;
  world.Table(
      R"(<idspace id="StringLabel"><row name="CampBattleOverTime" chs="{0} {1}"/><row name="HJWD" chs="Star"/></idspace>)");
  TEXT::BindTable();
  world.SetTime(InMarch(1, 12, 30));
  CampBattleManager::Init();
  auto board = world.Open<Panel_CampBattle>();
  // Areas run from 1 to 3. Area 4 must be ignored, not written past the end of the array.
  world.Receive(PKS_ZC_CAMPBATTLE_AREA_CHANGE{.areaID = 4, .owner = 1});
  // The rest time can't be read. The kills and areas are taken over all the same, and the end
  // simply stays unset.
  world.Receive(PKS_ZC_CAMPBATTLE_INFO{.royalKill = 4, .area1 = 2, .area2 = 2, .area3 = 2, .restTime = "soon"});
  EXPECT_FALSE(CampBattleManager::StopTime);
  EXPECT_EQ(board["Label_kill2Value"].Text(), "4");
  // Once one camp holds all the areas, it wins after 60 seconds. The frame that draws the text has
  // already used up a part of the first second, hence 00:59.
  world.Receive(PKS_ZC_CAMPBATTLE_AREA_ALLDONE{.owner = 2});
  world.Frame();
  EXPECT_EQ(board["Label_EndTimer"].Text(), "Star 00:59");
  for (const auto text : {"Label_kill2Value", "Label_Timer", "Label_Kill", "Label_EndTimer"})
    EXPECT_TRUE(HidesNames::Covers(board[text]->Position().XY())) << "names may cross " << text;
  // Losing one of the areas ends the countdown. The array counts from 0, so area 2 is its middle
  // entry.
  world.Receive(PKS_ZC_CAMPBATTLE_AREA_CHANGE{.areaID = 2, .owner = 1});
  EXPECT_FALSE(board["Sprite_EndTimer"].Shown());
  EXPECT_EQ(CampBattleManager::Area, (std::array{2, 1, 2}));
  // Minutes go past 59 instead of turning into hours: 3725 seconds are 62:05. A time that is
  // already over stays at zero.
  EXPECT_EQ(Panel_CampBattle::RestText(TimeSpan::FromSeconds(3725)), "62:05");
  EXPECT_EQ(Panel_CampBattle::RestText(TimeSpan::FromSeconds(-3)), "00:00");
}

TEST(CampBattle, TheBoardIsRequestedAgainAfterALostConnection) {
  CampWorld world;
  // Inside the battle's hour and on its map, which is when Process asks for the board.
  world.SetTime(InMarch(1, 12, 40));
  CampBattleManager::Init();
  MapManager::zoneID = CampBattleManager::BattleID;
  CampBattleManager::Process();
  ASSERT_TRUE(world.Sent<PKS_CZ_CAMPBATTLE_INFO>());
  world.Receive(PKS_ZC_CAMPBATTLE_INFO{.restTime = "soon"});
  // A new instance id comes after a reconnect. The earlier answer no longer counts then, since the
  // battle may have moved on in the meantime, so the request goes out again.
  world.Receive(PKS_ZC_NEW_INSTANCE_ID{.instanceId = 8});
  EXPECT_TRUE(world.Sent<PKS_CZ_CAMPBATTLE_INFO>());
}

// Its end isn't told to players who have left the field.
TEST(CampBattle, AFlagWarningFadesAndDoesntOutlastTheField) {
  CampWorld world;
  auto flag = world.Make<Actor>("flag");
  flag->Info = ::Make<Actor_Info>();
  // The warning names its flag by id, so an actor has to be registered under 9.
  CharacterManager::m_actor_list.Set(9, flag);
  const auto isSeen = [&] {
    const auto words = world.ui.object->AllBelow<Label>();
    return std::ranges::any_of(words, [](auto& word) { return word->Text().find("正在夺旗") != std::string::npos; });
  };
  // The first round lets the warning fade by itself within 3.5 seconds. The second ends the scene
  // while it is still visible, and a tenth of a second later it has to be gone.
  for (const bool leaves : {false, true}) {
    world.Receive(PKS_ZC_CAMPBATTLE_AREA_PROCESS{.areaID = 1, .owner = 2, .flagID = 9});
    world.Frame();
    ASSERT_TRUE(isSeen());
    if (leaves) UI::OnEndScene();
    world.Run(leaves ? 0.1f : 3.5f);
    EXPECT_FALSE(isSeen()) << leaves;
  }
}

TEST(CampBattle, TheCallEndsWithTheBattle) {
  CampWorld world;
  world.SetTime(InMarch(1, 12, 25));
  CampBattleManager::Init();
  auto call = world.Open<Panel_CampBattleEntry>();
  call->Init(2);
  // Two seconds before the battle's end at 13:30. The call outlives the start, as players may
  // still join, and closes itself once the battle is over.
  world.SetTime(InMarch(1, 13, 29, 58));
  world.Frame();
  EXPECT_TRUE(call->IsVisible());
  world.Run(3);
  EXPECT_FALSE(call->IsVisible());
}

// Minutes are rounded up, so 6:30 reads 7 and the last second still reads 1. The second step never
// names more than its own five minutes: at 12:24:59 there are 5:01 left, which would round to 6.
TEST(CampBattle, TheCallNamesTheMinutesThatAreLeft) {
  CampWorld world;
  world.Table(
      R"(<idspace id="StringLabel"><row id="5197" name="5197" chs="famous: {0}"/><row id="5198" name="5198" chs="{0}"/>
      <row name="CampBattleBegun" chs="begun"/></idspace>)");
  TEXT::BindTable();
  CampBattleManager::Init();
  auto call = world.Open<Panel_CampBattleEntry>();
  const struct {
    int step;
    DateTime now;
    const char* text;
  } cases[] = {{1, InMarch(1, 12, 20), "famous: 10"}, {1, InMarch(1, 12, 23, 30), "famous: 7"},
               {2, InMarch(1, 12, 24, 59), "5"},      {2, InMarch(1, 12, 25), "5"},
               {2, InMarch(1, 12, 28, 59), "2"},      {2, InMarch(1, 12, 29, 59), "1"}};
  for (auto& c : cases) {
    world.SetTime(c.now);
    call->Init(c.step);
    world.Frame();
    EXPECT_EQ(call["Label_Title"].Text(), c.text) << c.now.ToString();
  }
  // The text has to follow the clock without a new Init. 3:02 before the start would read 4, and
  // three seconds later 2:59 reads 3.
  world.SetTime(InMarch(1, 12, 26, 58));
  call->Init(2);
  world.Run(3);
  EXPECT_EQ(call["Label_Title"].Text(), "3") << "also while nobody answers it";
  world.SetTime(InMarch(1, 12, 29, 58));
  world.Run(3);
  EXPECT_EQ(call["Label_Title"].Text(), "begun");
}

// A battle remains the current one until it stops: at 20:29 on Wednesday it still counts, at 20:30
// Saturday's takes its place, and after Saturday the search wraps round to the next week. On the
// day the server opened the battle is left out, so Wednesday leads to Saturday although it's only
// 9:00.
TEST(HonorBattle, TheNextOneIsChosen) {
  CampWorld world;
  const struct {
    DateTime now;
    const char* opened;
    DateTime start;
  } cases[] = {{InMarch(1, 9, 0), "", InMarch(3, 20, 0)},
               {InMarch(3, 20, 29), "", InMarch(3, 20, 0)},
               {InMarch(3, 20, 30), "", InMarch(6, 20, 0)},
               {InMarch(7, 9, 0), "", InMarch(10, 20, 0)},
               {InMarch(3, 9, 0), "2027-03-03 08:00:00", InMarch(6, 20, 0)}};
  for (auto& c : cases) {
    ServerManager::Instance().CurServer = Make<ServerItem>();
    ServerManager::Instance().CurServer->OpenTime = c.opened;
    world.SetTime(c.now);
    HonorBattleManager::InitTime();
    EXPECT_EQ(HonorBattleManager::StartTime, c.start) << c.now.ToString();
  }
}

TEST(HonorBattle, ItsCallLeadsToItsOwnMap) {
  CampWorld world;
  // Sets the clock and starts the manager afresh, so each state is reached directly from the time
  // and not by passing through the ones before it.
  auto at = [&](DateTime now) {
    world.SetTime(now);
    HonorBattleManager::Init();
    HonorBattleManager::Process();
    return HonorBattleManager::CurState;
  };
  using enum HonorBattleManager::State;
  EXPECT_EQ(at(InMarch(3, 19, 29)), End);
  EXPECT_EQ(at(InMarch(3, 19, 30)), Clean);
  // The doors open at 19:55 with the third notice, but the call waits for the start at 20:00.
  EXPECT_EQ(at(InMarch(3, 19, 55)), CanIn);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_CampBattleEntry>());
  EXPECT_EQ(at(InMarch(3, 20, 0)), Start);
  ASSERT_TRUE(UI::IsPanelVisible<Panel_CampBattleEntry>());
  world.Run(0.5f);
  // The same panel serves both kinds of battle, so its button has to lead to 505 here and not to
  // the camp battle's 502.
  world.ui.Click("Sprite_Enter");
  EXPECT_EQ(PLAYER::WrapToWorldMapIndex, 505);
  EXPECT_EQ(at(InMarch(3, 20, 30)), End);
  EXPECT_EQ(HonorBattleManager::StartTime, InMarch(6, 20, 0));
  EXPECT_EQ(at(InMarch(6, 20, 30)), End);
  EXPECT_EQ(HonorBattleManager::StartTime, InMarch(10, 20, 0)) << "the week's second isn't the last";
  world.Receive(PKS_ZC_CAMP_HONOR_BATTLE_END{.winnerCamp = 1});
  EXPECT_EQ(HonorBattleManager::StartTime, InMarch(10, 20, 0)) << "a late result skips none";
}

TEST(HonorBattle, TheBestThreeLandOnTheirPlaces) {
  CampWorld world;
  HonorBattleManager::Init();
  world.Receive(PKS_ZC_CAMP_HONOR_BATTLE_NOTIFY{.rankList = {{1, "a", 9, 1}, {2, "b", 8, 2}, {2, "c", 7, 3}}});
  world.Receive(PKS_ZC_CAMP_HONOR_BATTLE_ALL_INFO{
      .score = 999,
      .killCnt = 3,
      .killedCnt = 2,
      .battleInfo = PKS_ZC_CAMP_HONOR_BATTLE_NOTIFY{.rankList = {{2, "b", 12, 1}, {1, "x", 1, 40}}}});
  auto& best = HonorBattleManager::RankInfos;
  EXPECT_EQ(best[0].Name + "," + best[1].Name + "," + best[2].Name, "b,b,");
  // The own score is worked out from the table, not taken from the 999 of the message: 3 kills at
  // 5 and 2 deaths at 1 make 17.
  EXPECT_EQ(HonorBattleManager::OwnScore(), 17);
}

// A child may stand before its parent in the table, and then a tab is made for it under the
// parent's name. When the row of A itself arrives it replaces this tab at the same position, and
// Early goes with it; Late comes afterwards and stays. B never gets a row of its own, so its tab
// remains, without taking over the child's grid.
TEST(Ranks, ATopRowReplacesTheTabThatItsChildrenMade) {
  World world;
  world.Table(R"(<idspace id="Rank"><row id="1" name="Early" childIndex="1" parent="A"/>
    <row id="2" name="Orphan" childIndex="1" parent="B" grid="G"/><row id="3" name="A" childIndex="0" parent="A" grid="G"/>
    <row id="4" name="Late" childIndex="2" parent="A"/></idspace>)");
  auto& tops = RankManager::Inst().RankDic();
  ASSERT_EQ(tops.Count(), 2);
  EXPECT_EQ(tops.EntryAt(0).key, "A");
  EXPECT_FALSE(tops.At("A").Children.Contains("Early"));
  EXPECT_TRUE(tops.At("A").Children.Contains("Late"));
  EXPECT_EQ(tops.At("B").GridName, "");
}

}  // namespace

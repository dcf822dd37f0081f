/*
 * Plays the server's side of the family's boss stages and checks what the stores, the panels and
 * the sent messages make of it. BossWorld lays down a chain of three stages, and Report tells how
 * much life their bosses have left; the state of a stage, its reward mark and the open screens
 * follow from that. Rankings and damage come in messages of their own, the long ones by pages.
 * Sent takes out the message it returns, so a second look finds only what has been sent besides,
 * and the order of the looks matters.
 */
#include "app/steps.h"
#include "engine/controls/scroll_view.h"
#include "features/dungeons/dungeon_store.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family_world.h"
#include "features/ranks/panel_ranks.h"
#include "net/messages/combat.h"
#include "net/messages/dungeons.h"

namespace {
using Bosses = FamilyDungeonManager;

struct BossWorld : FamilyWorld {
  BossWorld() {
    // The chain runs 1, 2, 3 and ends at -1. States reads just these three.
    Table(R"(<idspace id="Stage"><row id="1" Type="21" NextStage="2"/><row id="2" Type="21" NextStage="3"/>
               <row id="3" Type="21" NextStage="-1"/><row id="4" Type="21"/></idspace>)");
    Table(R"(<idspace id="DungeonText"><row id="1"/><row id="2"/><row id="3"/></idspace>)");
    Table(
        R"(<idspace id="FamilyDungeonConfig"><row id="1" ShowAdd="true" FirstWinViewNum="3" SingleDamageViewNum="4"/></idspace>)");
    // Two purchases are allowed, and DungeonCost prices them one by one: 50 for the first, 80 for
    // the second.
    Table(R"(<idspace id="VIP"><row id="0" FamilyDungeonBuyFreq="2"/></idspace>)");
    Table(R"(<idspace id="DungeonCost"><row id="1" Family="50"/><row id="2" Family="80"/></idspace>)");
    TablesReady::DungeonMap();
    TablesReady::FamilyDungeon();
  }
  // The life that is left of the stages from 1 on, of 300 each.
  void Report(std::vector<int> lives, std::uint64_t myDamage = 0) {
    PKS_ZC_FAMILY_NOTIFY notice{.fild = Home, .title = 4, .level = 2};
    // The id is the count before the entry is added, plus one: {0, 5} reports stage 1 with no life
    // and stage 2 with 5 of 300. The same myDamage goes into each entry.
    for (int life : lives)
      notice.dungeons.push_back({notice.dungeons.Count() + 1, life, 300, 0, myDamage, 0, "", "", ""});
    Receive(notice);
  }
  // The state's number picks the letter, 0 for L, 1 for W and 2 for C, so the letters must keep
  // the order of the enum.
  static std::string States() {  // Locked, Won, Current
    std::string states;
    for (int id : {1, 2, 3}) states += "LWC"[PLAYER::GetDungeonInfo(id)->DungeonStat];
    return states;
  }
};
}  // namespace

TEST(FamilyDungeon, TheChainFollowsTheBossesLives) {
  BossWorld world;
  // Fallen bosses are won and the stage after them is current, even if it was not reported, as in
  // {0, 0}. Five lives name stages beyond the chain, which must do no harm. In {5, 5, 0} the last
  // one is won although those before it live, and none is current.
  const std::pair<std::vector<int>, const char*> cases[] = {
      {{}, "CLL"}, {{0, 5}, "WCL"}, {{0, 0}, "WWC"}, {{0, 0, 0, 0, 0}, "WWW"}, {{5, 5, 0}, "LLW"}};
  for (auto& [lives, states] : cases) {
    world.Report(lives);
    PLAYER::SetProcessingDungeon();  // as after any other dungeon
    EXPECT_EQ(world.States(), states);
    EXPECT_FALSE(Bosses::RedEvent());
  }
  // A fallen boss alone brings no mark; the player must have done damage to it, here 12.
  world.Report({0}, 12);
  EXPECT_TRUE(Bosses::RedEvent());
}

TEST(FamilyDungeon, RankingsHaveAllTheirPlacesAndGrowByPages) {
  BossWorld world;
  // One winner was sent, but FirstWinViewNum asks for three places, so the other two are filled up
  // with their ranks. "never" can't be read as a time and leaves the default one.
  world.Receive(PKS_ZC_FAMILY_DUNGEON_FIRST_WIN_LIST{.Infos = {{1, "Oak", "Anna", "never"}}});
  ASSERT_EQ(Bosses::PassedFamily.Count(), 3);
  EXPECT_EQ(std::pair(Bosses::PassedFamily[2].Rank, Bosses::PassedFamily[0].PassTime), std::pair(3, DateTime()));

  const PKS_ZC_FAMILY_SINGLE_DAMAGE other{8, "Bo", "", 1, 90, 1, ""}, mine{7, "Anna", "", 1, 40, 9, ""};
  world.Receive(PKS_ZC_FAMILY_DUNGEON_SINGLE_DAMAGE_LIST{.Infos = {other, mine}, .Myself = mine});
  // The rank is the player's place in Infos, where Anna comes second.
  EXPECT_EQ(Bosses::MSingleHis.Rank, 2);

  // 21 entries in all and 20 on the first page, so exactly one more page is needed. Pages count
  // from 0, hence the request for page 1.
  PKS_ZC_FAMILY_DUNGEON_ACCUMULATE_DAMAGE_LIST page{.totle = 21};
  for (int uid = 100; uid < 120; ++uid) page.Infos.push_back({uid, "A", "", 1, 5, ""});
  world.Receive(page);
  Bosses::RequestFamilyDamageHistory();
  EXPECT_EQ(world.Sent<PKS_CZ_GET_FAMILY_DUNGEON_ACCUMULATE>()->Page, 1);
  page.Infos = {{7, "Anna", "", 1, 4, ""}};
  world.Receive(page);
  // The place goes on counting over the pages: 20 entries before, then the player, makes 21.
  EXPECT_EQ(Bosses::MFamilyHis.Rank, 21);
  // With 21 of 21 entries held there is nothing left to ask for.
  Bosses::RequestFamilyDamageHistory();
  EXPECT_FALSE(world.Sent<PKS_CZ_GET_FAMILY_DUNGEON_ACCUMULATE>());
}

TEST(FamilyDungeon, TheNextPageOfARankingComesWhereThePlayerHasScrolledTo) {
  BossWorld world;
  world.Report({0});
  auto board = world.Open<Panel_Ranks>();
  board.Get<Panel_Ranks>()->SetMode(Panel_Ranks::Mode::FamilyDungeon);
  board.Get<Panel_Ranks>()->SetSelect("FamilyDungeon", "FamilyDamage", "FamilyDungeon");
  const auto receive = [&](int first) {
    PKS_ZC_FAMILY_DUNGEON_ACCUMULATE_DAMAGE_LIST page{.totle = 40};
    for (int uid = first; uid < first + 20; ++uid) page.Infos.push_back({uid, "A", "", 1, 5, ""});
    world.Receive(page);
  };
  receive(100);
  auto list = board["FamilyDungeon"]["List"];
  list.Get<ScrollView>()->MoveBy({0, 300});
  // Taken after the scrolling, since the list may stop short of the 300 it was asked to move.
  const float place = list->LocalPosition().y;
  receive(120);
  EXPECT_EQ(list->LocalPosition().y, place);
}

TEST(FamilyDungeon, TheBoardShowsTheBestThree) {
  BossWorld world;
  Bosses::CurId = 1;
  // Sorted by damage this gives 2 with 123456, 3 with 900 and 1 with 500, while the player, uid 7,
  // stays outside the best three. The -5 must not count, so the player's own damage is 100 and not
  // 95.
  for (auto [uid, damage] : {std::pair(1, 500), {2, 123456}, {7, 100}, {7, -5}, {3, 900}})
    Bosses::AddDamage(uid, "P" + std::to_string(uid), damage);
  auto board = world.Screen("Panel_FamilyDungeonList");
  // 123456 / 10000 is cut down to 12.
  EXPECT_EQ(board["Label_Damage20"].Text(), "12TenThousand");
  EXPECT_EQ(board["Label_22"].Text(), "P1");
  EXPECT_EQ(board["Label_MyDamage"].Text(), "100");
  EXPECT_FALSE(board["Label_10"].Shown());
}

TEST(FamilyDungeon, EachEndOfAFightLeadsOutOnce) {
  BossWorld world;
  world.Report({5});
  Bosses::CurId = 1;
  // With this set, closing the result screen asks for the revival and must not send the request to
  // leave as well.
  Bosses::LeaveFromRevive = true;
  world.Receive(PKS_ZC_FAMILY_DUNGEON_LEAVE_REWARD{.DeadCount = 1});
  EXPECT_EQ(world.Screen("Panel_FamilyDungeonRes")["Label_Name"].Text(), "Anna");
  world.Screen("Panel_FamilyDungeonRes").Click("Sprite_Close");
  EXPECT_TRUE(world.Sent<PKS_CZ_REVIVE>());
  EXPECT_FALSE(world.Sent<PKS_CZ_LEAVE_DUNGEON>());

  // Entries with the same id are added up: the gold, id 3, is 100 + 50 = 150, and the other ids
  // don't enter into it.
  world.Receive(PKS_ZC_FAMILY_DUNGEON_KILL_REWARD{.Rewards = {{3, 100}, {1, 300}, {3, 50}, {123456, 1}}});
  EXPECT_EQ(world.Screen("Panel_FamilyVictory")["Label_GoldValue"].Text(), "150");
  // The kill alone moves the chain on, without a new notice of the lives.
  EXPECT_EQ(world.States(), "WCL");
  // After 14 seconds the victory screen must still wait; 20 seconds later it has led out by
  // itself, and only once.
  world.Run(14);
  EXPECT_FALSE(world.Sent<PKS_CZ_LEAVE_DUNGEON>());
  world.Run(20);
  EXPECT_EQ(world.Sent<PKS_CZ_LEAVE_DUNGEON>()->DungeonId, 1);
  EXPECT_FALSE(world.Sent<PKS_CZ_LEAVE_DUNGEON>());
}

TEST(FamilyDungeon, AnOpenBossScreenShowsItsFallAndReturn) {
  BossWorld world;
  world.Report({0, 300, 300});
  Bosses::RequestDungeonInfo(2);
  auto entry = world.Screen("Panel_FamilyDungeonEntry");
  // The screen is never opened again between the reports, so it has to refresh itself within this
  // short run.
  const auto shows = [&](const char* life, bool canFight, bool isPassed) {
    world.Run(0.2f);
    EXPECT_EQ(entry["Label_Percentage"].Text(), life);
    EXPECT_EQ(entry["Sprite_Fighting"].Shown(), canFight) << life;
    EXPECT_EQ(entry["Rank"].Shown(), isPassed) << life;
  };
  shows("100%", true, false);
  world.Report({0, 150, 300});
  shows("50%", true, false);
  world.Report({0, 0, 300});
  shows("0%", false, true);
  world.Report({300, 300, 300});
  shows("100%", false, false);  // the one before it has come back, too
}

TEST(FamilyDungeon, TheFamilysPageTellsOfRewardsAsLongAsTheyWait) {
  BossWorld world;
  auto page = world.OpenHome({world.Member(7, 4)});
  // The third round brings the boss back to life, and the mark must go out again although the
  // damage is still reported.
  for (const int life : {300, 0, 300}) {
    world.Report({life, 300}, 12);
    EXPECT_EQ(page["Sprite_Home"]["Sprite_Red"].Shown(), life == 0) << life;
  }
}

TEST(FamilyDungeon, AnEntryIsBoughtWithinTheAllowance) {
  using enum CurrenciesType;
  BossWorld world;
  world.Report({100});
  Bosses::RequestDungeonInfo(1);
  auto entry = world.Screen("Panel_FamilyDungeonEntry");
  // 100 of 300. The last digit is a 4 because single precision gives about 33.333336, shown with
  // seven digits.
  EXPECT_EQ(entry["Label_Percentage"].Text(), "33.33334%");
  const struct {
    int made, diamonds;
    const char* refusal;
  } cases[] = {{1, 80, nullptr}, {1, 79, "BuyDiamond"}, {2, 999, "WonderLandTimeNotEnough"}};
  // After one purchase the next costs 80, so 80 diamonds are just enough and 79 are not. After two
  // the allowance is used up, and even 999 don't help.
  for (auto [made, diamonds, refusal] : cases) {
    world.Hold(FamilyDungeonBuyFreq, made);
    world.Hold(Diamond, diamonds);
    entry.Click("Sprite_Fighting");
    world.Answer(true);
    // Within the allowance there are two questions to agree to, at its end only one.
    if (made < 2) world.Answer(true);
    EXPECT_EQ(world.Sent<PKS_CZ_BUY_FAMILY_DUNGEON_COUNT>().has_value(), !refusal);
    if (!refusal) continue;
    EXPECT_TRUE(world.Shows(refusal));
    // Turns down what the refusal offers, so that no question is left over for the next case.
    world.Answer(false);
  }
}

TEST(FamilyDungeon, BeingExpelledClosesTheOpenRanking) {
  BossWorld world;
  world.OpenHome({world.Member(7, 4), world.Member(8, 1)});
  world.Report({100});
  Bosses::RequestDungeonInfo(1);
  world.Screen("Panel_FamilyDungeonEntry").Click("Sprite_Rank");
  world.Run(0.5f);
  ASSERT_TRUE(UI::IsPanelVisible("Panel_Ranks"));
  world.Receive(PKS_ZC_QUIT_FAMILY{.result = 1, .kicked = true});
  world.Run(0.5f);
  // The ranking was opened from the boss screen, so the screens beneath it have to go as well.
  for (auto name : {"Panel_Ranks", "Panel_FamilyDungeonEntry", "Panel_FamilyDungeonItem"})
    EXPECT_FALSE(UI::IsPanelVisible(name)) << name;
  EXPECT_TRUE(UI::IsPanelVisible<Panel_Camp>()) << "with the other families";
}

TEST(FamilyDungeon, ANewDayBringsThePurchasesBack) {
  BossWorld world;
  world.Table(
      R"(<idspace id="RefershTiming"><row id="1" name="TeamNormalDungeonBuy_Times_Refresh" Timing1="05:00"/></idspace>)");
  world.Hold(CurrenciesType::FamilyDungeonBuyFreq, 2);
  // The two times are a day apart, so one refresh at 05:00 lies between them and the count of 2
  // must fall to 0.
  RefreshTimer::Sync("2026-01-01 12:00:00", "2026-01-02 12:00:00");
  RefreshTimer::SetRefreshTime();
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::FamilyDungeonBuyFreq);
  EXPECT_EQ(PLAYER::HeldCoin(CurrenciesType::FamilyDungeonBuyFreq), 0);
}

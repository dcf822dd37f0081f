// Families on the practice server.
#include "practice/family.h"

#include <gtest/gtest.h>

#include "net/messages/dungeons.h"
#include "net/messages/family_war.h"
#include "net/messages/mail.h"
#include "practice/clock.h"
#include "practice/company.h"
#include "practice/family_war.h"
#include "practice/instance.h"
#include "practice/monster.h"
#include "temp_folder.h"
#include "tests/practice/game.h"

// Talks to the practice server as one client and checks both its answers and its own state. A test
// logs in a newcomer or the veteran, then mixes requests, sent with Ask, which waits for one type
// of answer, with direct changes to the world such as a title, a boss's health or the clock. Where
// a result is a number, 1 means granted. Deadlines are reached by setting the clock and then
// stepping the server, as its consequences only show once it has run.
TEST(PracticeFamily, ANewcomerIsTakenInAndHasNoRights) {
  Game game;
  game.Play();
  game.Me().character->camp = 2;
  const auto list = game.Ask<PKS_ZC_FAMILY_LIST>(PKS_CZ_FAMILY_INFO{});
  ASSERT_GE(list.familyList.Count(), 2);
  EXPECT_TRUE(game.Ask<PKS_ZC_FAMILY_LIST>(PKS_CZ_FAMILY_INFO{.page = -1}).familyList.empty());
  EXPECT_NE(game.Ask<PKS_ZC_JOIN_FAMILY>(PKS_CZ_JOIN_FAMILY{practice::VeteransFamily}).result, 1);  // of the other camp
  EXPECT_EQ(game.Ask<PKS_ZC_JOIN_FAMILY>(PKS_CZ_JOIN_FAMILY{}).list.Count(), list.familyCnt);
  ASSERT_TRUE(game.Until([&] { return practice::FamilyOf(game.Me()); }));
  // Being taken in by one family ends the applications at all the others, so none may be left
  // behind anywhere.
  for (auto& [id, family] : practice::Families(game.There())) EXPECT_FALSE(family.applicants.contains(game.Me().Uid()));

  const int chief = practice::FamilyOf(game.Me())->Chief();
  EXPECT_NE(game.Ask<PKS_ZC_KICK_FAMILY_MEMBER>(PKS_CZ_KICK_FAMILY_MEMBER{chief}).result, 1);
  EXPECT_NE(game.Ask<PKS_ZC_ASSIGN_FAMILY_TITLE>(PKS_CZ_ASSIGN_FAMILY_TITLE{game.Me().Uid(), 1}).result, 1);
  EXPECT_NE(game.Ask<PKS_ZC_FAMILY_CONTENT_EDIT>(PKS_CZ_FAMILY_CONTENT_EDIT{1, "mine"}).result, 1);
  EXPECT_NE(game.Ask<PKS_ZC_FAMILY_APPLICATION_AGREE>(PKS_CZ_FAMILY_APPLICATION_AGREE{true, 0}).result, 1);
}

TEST(PracticeFamily, OnlyOfficersHearOfApplicants) {
  for (const int title : {practice::Family::Deputy, practice::Family::Plain}) {
    Game game;
    game.Play();
    game.Me().character->camp = 1;
    practice::SetCounter(game.Me(), practice::Gold, 1'000'000);
    // Messages are recorded only from the first Keep on, so this has to come before the family
    // exists and applicants can turn up.
    game.Keep<PKS_ZC_NEW_FAMILY_APPLICANT>();
    ASSERT_EQ(game.Ask<PKS_ZC_CREATE_FAMILY>(PKS_CZ_CREATE_FAMILY{.name = "新家", .declaration = ""}).result, 1);
    auto& family = *practice::FamilyOf(game.Me());
    family.members[game.Me().Uid()].title = title;
    ASSERT_TRUE(game.Until([&] { return family.applicants.size() == 3; }));
    // For the plain member the test is that nothing came, which means something only once all that
    // was sent has got across.
    game.Pass(1);
    EXPECT_EQ(game.Has<PKS_ZC_NEW_FAMILY_APPLICANT>(), title == practice::Family::Deputy);
    game.Keep<PKS_ZC_FAMILY_NOTIFY>();
    // Drops earlier notices, so that Next returns the one caused by TellOfFamily, with the title
    // already changed.
    game.Forget<PKS_ZC_FAMILY_NOTIFY>();
    practice::TellOfFamily(game.Me());
    EXPECT_EQ(game.Next<PKS_ZC_FAMILY_NOTIFY>().hasApplication, title == practice::Family::Deputy);
  }
}

TEST(PracticeFamily, NothingIsGrantedTwiceOrOutOfTurn) {
  using Entry = PKS_ZC_ENTER_FAMILY_DUNGEON;
  Game game;
  game.PlayVeteran();
  EXPECT_EQ(game.Ask<PKS_ZC_QUIT_FAMILY>(PKS_CZ_QUIT_FAMILY{}).result, 48);
  // Three blessings are granted, and the fourth in a row is turned down with 2.
  for (int result : {1, 1, 1, 2}) EXPECT_EQ(game.Ask<PKS_ZC_FAMILY_BLESS>(PKS_CZ_FAMILY_BLESS{true}).result, result);
  for (int id : {0, 4, 5})
    EXPECT_NE(game.Ask<PKS_ZC_FAMILY_PRACTICE>(PKS_CZ_FAMILY_PRACTICE{true, true, id}).result, 1);
  // The veteran's family stands at 21003: 21002 has already fallen, 21004 is one ahead of its
  // turn, and 1001 lies outside 21001 to 21005.
  for (int stage : {21002, 21004, 1001})
    EXPECT_EQ(game.Ask<Entry>(PKS_CZ_ENTER_FAMILY_DUNGEON{stage}).Result, Entry::RESULT::DUNGEON_ERROR);

  EXPECT_FALSE(game.Ask<PKS_ZC_FAMILY_DUNGEON_REWARD>(PKS_CZ_GET_FAMILY_DUNGEON_REWARD{21002}).Pass.empty());
  // Read after the first reward, so that only what a second one would add can make a difference.
  const int contribution = game.Me().Currency(practice::Contribution);
  game.Ask<PKS_ZC_FAMILY_NOTIFY>(PKS_CZ_GET_FAMILY_DUNGEON_REWARD{21002});
  EXPECT_EQ(game.Me().Currency(practice::Contribution), contribution);
}

TEST(PracticeFamily, AWarThatNobodyEntersIsDecidedAndRewardedOnce) {
  using Reward = PKS_ZC_GET_FAMILY_WAR_REWARD;
  Game game;
  game.PlayVeteran();
  const auto at = [&](const char* time) {
    game.There().SetClock(practice::ParseMoment(time, game.There().Clock()));
    game.Pass(1);
  };
  // A veteran starts with a war reward to fetch. A week later that one is out of the way, and the
  // ERROR before Saturday's war is about the coming war.
  game.There().SetClock(game.There().Clock().AddDays(7));
  at("sat 19:55");
  EXPECT_TRUE(game.Ask<PKS_ZC_FAMILY_WAR_LIST>(PKS_CZ_GET_FAMILY_WAR_INFO{}).CanWar);
  EXPECT_EQ(game.Ask<PKS_ZC_SAVE_FAMILY_WAR_MEMBER>(PKS_CZ_SAVE_FAMILY_WAR_MEMBER{}).Result,
            PKS_ZC_SAVE_FAMILY_WAR_MEMBER::RESULT::ERROR);
  for (int stage : {-1, 22003})
    EXPECT_NE(game.Ask<PKS_ZC_ENTER_FAMILY_WAR>(PKS_CZ_ENTER_FAMILY_WAR{stage}).Result,
              PKS_ZC_ENTER_FAMILY_WAR::RESULT::SUCCESS);
  EXPECT_EQ(game.Ask<Reward>(PKS_CZ_GET_FAMILY_WAR_REWARD{}).Result, Reward::RESULT::ERROR);
  at("sat 21:30");
  EXPECT_EQ(game.Ask<PKS_ZC_FAMILY_WAR_LIST>(PKS_CZ_GET_FAMILY_WAR_INFO{}).familyList.Count(), 7);
  for (auto result : {Reward::RESULT::SUCCESS, Reward::RESULT::ERROR})
    EXPECT_EQ(game.Ask<Reward>(PKS_CZ_GET_FAMILY_WAR_REWARD{}).Result, result);
}

// Goes in as a client would, but fells the boss on the server's side. A failed ASSERT leaves only
// this function, so the calling test goes on.
static void SlayTheFamilysBoss(Game& game, int stage) {
  practice::World& world = game.There();
  practice::Player& me = game.Me();
  NET::Send(PKS_CZ_ENTER_FAMILY_DUNGEON{stage});
  ASSERT_TRUE(game.Until([&] { return practice::InstanceOf(me) != nullptr; })) << stage;
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = practice::ZoneId(me.zone)});
  ASSERT_TRUE(game.Until([&] { return me.arrived; }));
  practice::Monster& boss = *world.In<practice::Monster>(me.zone).at(0);
  // Settle deals with the outcome of a blow and doesn't have to bring the health down here, so the
  // boss must be at zero before the call.
  boss.hp = 0;
  practice::Settle(world, boss, me, 1);
  practice::ReturnToWorld(me);
}

// Only a boss at full health counts as alive, so one that is merely wounded is left out as well.
static std::vector<int> FamilysBossesAlive(Game& game) {
  std::vector<int> alive;
  for (auto& boss : game.Ask<PKS_ZC_FAMILY_NOTIFY>(PKS_CZ_GET_FAMILY_DUNGEON_INFO{}).dungeons)
    if (boss.CurrentHp == boss.MaxHp) alive.push_back(boss.DungeonId);
  return alive;
}

TEST(PracticeFamily, AllBossesReturnTheMorningAfterTheLastFalls) {
  constexpr int First = 21001, Last = 21005;
  // Declared before the game, and so destroyed after it: the folder outlives the server that was
  // given a file in it.
  const TempFolder folder;
  Game game(folder.path + "/characters.xml");
  game.PlayVeteran();
  const auto firstVictories = [&] {
    return game.Ask<PKS_ZC_FAMILY_DUNGEON_FIRST_WIN_LIST>(PKS_CZ_GET_FAMILY_DUNGEON_FIRST{Last}).Infos;
  };
  const auto goOn = [&](const char* time) {
    game.There().SetClock(practice::ParseMoment(time, game.There().Clock()));
    game.Pass(1);
  };
  for (int stage = 21003; stage <= Last; ++stage) SlayTheFamilysBoss(game, stage);
  EXPECT_TRUE(FamilysBossesAlive(game).empty());
  game.Ask<PKS_ZC_FAMILY_DUNGEON_REWARD>(PKS_CZ_GET_FAMILY_DUNGEON_REWARD{Last});
  // Kept from before the bosses return, to show at the end that a second victory doesn't replace
  // the time of the first.
  const auto victories = firstVictories();
  // A bare time stays on the clock's own date, so the day has to move first: from noon on 3 March
  // to 4 March, then to 04:59 of that day.
  game.There().SetClock(game.There().Clock().AddDays(1));
  goOn("04:59");
  EXPECT_TRUE(FamilysBossesAlive(game).empty()) << "it is still the same night";

  goOn("05:01");
  EXPECT_EQ(FamilysBossesAlive(game).size(), 5u);
  std::vector<std::string> mailed;
  for (auto& letter : game.Ask<PKS_ZC_EMAIL_OPENE_BOX>(PKS_CZ_EMAIL_OPENE_BOX{}).Emails)
    if (letter.From == "家族秘境") mailed.push_back(letter.Rewards);
  // Only the reward of 21005 was fetched. Those of 21003 and 21004 were still open when the bosses
  // returned, yet a single letter is expected.
  ASSERT_EQ(mailed.size(), 1u);
  EXPECT_NE(mailed[0].find("53:1800"), std::string::npos) << mailed[0];     // not that of the last boss
  game.Ask<PKS_ZC_FAMILY_NOTIFY>(PKS_CZ_GET_FAMILY_DUNGEON_REWARD{First});  // there is nothing left to fetch

  SlayTheFamilysBoss(game, First);
  EXPECT_TRUE(game.Ask<PKS_ZC_FAMILY_DUNGEON_REWARD>(PKS_CZ_GET_FAMILY_DUNGEON_REWARD{First}).First.empty());
  ASSERT_EQ(firstVictories().Count(), victories.Count());
  for (int i = 0; i < victories.Count(); ++i) EXPECT_EQ(firstVictories()[i].time, victories[i].time);
}

TEST(PracticeFamily, AWeekThatEndsWhileTheServerIsClosedHasItsWar) {
  using Reward = PKS_ZC_GET_FAMILY_WAR_REWARD;
  constexpr int Diligent = 2051;
  const TempFolder folder;
  Game game(folder.path + "/characters.xml");
  game.PlayVeteran();
  const auto expectARewardOnce = [&] {
    game.Pass(1);
    for (auto result : {Reward::RESULT::SUCCESS, Reward::RESULT::ERROR})
      EXPECT_EQ(game.Ask<Reward>(PKS_CZ_GET_FAMILY_WAR_REWARD{}).Result, result) << game.There().Clock().ToString();
  };
  expectARewardOnce();
  practice::Families(game.There())[Diligent].ofTheWeek = 99'999;
  // The clock starts on Wednesday, 3 March 2027, so five days lead to Monday the 8th and seven
  // more to Monday the 15th.
  for (const int daysLater : {5, 7}) {  // on two Mondays
    game.There().SetClock(game.There().Clock().AddDays(daysLater));
    // Restart hands the changed clock to a new server without a step of the old one, so the end of
    // the week is first met by the server that starts afterwards.
    game.Restart();
    game.Connect();
    game.EnterZone(game.Login("veteran").character_list[0].uid);
    expectARewardOnce();
    // The comparison gives 1 or 0: the family is drawn exactly once after the week of its 99'999,
    // and not at all after the next.
    EXPECT_EQ(std::ranges::count(practice::WarOf(game.There()).slots, Diligent), daysLater == 5)
        << "each war follows what was gathered in its own week";
  }
}

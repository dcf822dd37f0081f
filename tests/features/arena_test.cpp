/*
 * Checks the arena from its text formats up to whole screens. The first tests feed strings
 * straight to the parsers. The later ones build a small world, hand it server messages with
 * Receive, let time pass with Run, click, and then look at labels, player state and the requests
 * that Sent reports. Sent gives a message out once, so asking twice tells whether a second one was
 * sent. Much of the checked state is static, in PLAYER, Arena and JJCManager. A replay begins with
 * the video message, is driven by its two scripts, and ends with a result, a reset or a return to
 * the arena.
 */
#include "features/arena/arena.h"
#include "actors/zone.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/slider.h"
#include "engine/core/scene.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/arena/arena_messages.h"
#include "features/arena/battle_script.h"
#include "features/arena/jjc_manager.h"
#include "features/arena/panel_arena.h"
#include "features/arena/panel_arena_records.h"
#include "features/arena/panel_arena_result.h"
#include "features/arena/panel_arena_rival.h"
#include "features/arena/panel_pvp.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/skills/skill_info.h"
#include "hud/panel_player_info_simple.h"
#include "login/panel_loading.h"
#include "net/messages/dungeons.h"
#include "player/zone_visit.h"
#include "scene/map_manager.h"

namespace {

TEST(Arena, ScriptLinesComeWhenTheyAreDue) {
  BattleScript script("3_17\n10_4_50\n10_6\n20_17\n");
  EXPECT_TRUE(script.Next(0) != nullptr);  // the first waits for nothing
  EXPECT_TRUE(script.Next(1.9f) == nullptr);
  const ScriptLine* heal = script.Next(2.1f);
  EXPECT_TRUE(heal && heal->code == ScriptLine::Heal && heal->Int(0) == 50);
  EXPECT_TRUE(script.Next(0) != nullptr);  // of the same tick
  EXPECT_TRUE(!script.IsOver());
  EXPECT_TRUE(script.Next(5) != nullptr);
  EXPECT_TRUE(script.IsOver());
  EXPECT_TRUE(script.Next(99) == nullptr);
}

// One bad field costs the whole line, so nothing that plays a script has to check it again. In
// order: no text, no code, a tick that is no number, a negative tick, an unknown code, a heal
// without its amount, a fractional amount, and two numbers that are not finite or far too large.
TEST(Arena, DamagedLinesAreLeftOut) {
  for (const char* line : {"", "5", "x_17", "-1_17", "5_99", "5_4", "5_4_1.5", "5_0_nan_1_1", "5_0_1e30_1_1"})
    EXPECT_TRUE(!ScriptLine::Parse(line));
  // A script whose lines were all dropped counts as over from the start, so nobody waits for it.
  EXPECT_TRUE(BattleScript("rubbish\n").IsOver());
}

// Entries are split at the percent sign and their fields at the at sign. The leading 9 and the
// broken entry are skipped without losing their neighbours. The second field picks the side, 0 for
// FirID and 1 for SecID, and the third is the buff's id, here 31.
TEST(Arena, BuffListsNameTheFightersByTheirSides) {
  const auto buffs = ParseBuffList("9%1@0@30@1@0@2.5%broken%2@1@31@1@0@4");
  EXPECT_TRUE(buffs.size() == 2 && buffs[0].owner == ARENA::FirID && buffs[1].owner == ARENA::SecID &&
              buffs[1].id == 31);
  EXPECT_TRUE(ParseBuffList("").empty());
}

// Ten fields are needed: the first is the name, the fourth the full health and the last whether
// the fighter won. Too few fields, or a word where the second wants a number, give no fighter at
// all instead of a half-filled one.
TEST(Arena, AFighterNeedsAllItsFields) {
  const auto fighter = FighterDescription::Parse("Ann%30%Knight%900%0%1%2%3%4%1");
  EXPECT_TRUE(fighter && fighter->name == "Ann" && fighter->maxHp == 900 && fighter->won);
  EXPECT_TRUE(!FighterDescription::Parse("Ann%30%Knight"));
  EXPECT_TRUE(!FighterDescription::Parse("Ann%old%Knight%900%0%1%2%3%4%1"));
}

// --- the ladder

CHALLENGER_INFO Rival(int rank, const char* job = "QiShi") {
  // The uid follows from the rank, so a test can tell from a request which rival was meant: uid
  // 105 is the rival of rank 5.
  return {.uid = 100 + rank, .name = "rival" + ToText(rank), .jobId = job, .level = 30, .rank = rank};
}

// A zone with the tables that the arena reads and the simple player panel open, since the tests
// check that this panel comes back. The prices are small: 2 diamonds for a minute of cooldown, 10
// for the first extra challenge and 60 for the thirtieth.
struct ArenaWorld : Zone {
  ArenaWorld() {
    Table(R"(<idspace id="Jjc"><row id="0" ChallengeTimePerDay="5" MaxNumRank="100" ImmediateCostPerMin="2"
      FreqFee1="1:10" FreqFee30="1:60"/></idspace>)");
    Table(R"(<idspace id="StringMessage"/>)");
    Table(R"(<idspace id="StringLabel"/>)");
    // The empty text tables are bound too, so that labels show the bare keys, such as ArenaBuy,
    // which the tests compare with.
    TEXT::BindTable();
    Open<Panel_PlayerInfoSimple>();
    Run(1);
    Hold(CurrenciesType::Diamond, 0);
    Arena::NextChallengePrice();  // the day begins
  }
  void Hold(CurrenciesType type, int count) { PLAYER::CurrentActorInfo()->currencies.Set(type, count); }
  // Plays the server's answer that opens the arena, without a request before it. Challenged counts
  // the challenges already used, so 4 of the 5 a day leave 1; cooldown is in seconds. The second
  // challenger has an unknown job, which the screen has to put up with whenever it opens.
  void EnterArena(int challenged = 0, int cooldown = 0) {
    Receive(PKS_ZC_JJC_ENTER{.rank = 9,
                             .yesterdayRank = 12,
                             .challengedTime = challenged,
                             .challengeCD = cooldown,
                             .topList = {Rival(1), Rival(2), Rival(3), Rival(4)},
                             .challengerList = {Rival(5), Rival(6, "NoSuchJob")}});
    Run(0.4f);
  }
  // Clicks a place in the open arena panel and returns the rival's panel, so EnterArena has to
  // come first. The place ending in 3 leads to the first challenger, uid 105.
  Part LookAt(std::string_view place) {
    Part(UI::GetPanel<Panel_Arena>()->object).Click(place);
    Run(0.4f);
    return UI::GetPanel<Panel_ArenaRival>()->object;
  }
  // Lets one frame pass first, so that a message that has just arrived can reach its label. The
  // whole text has to match.
  bool Shows(std::string_view text) {
    Frame();
    return std::ranges::any_of(ui->AllBelow<Label>(false), [&](auto& label) { return label->Text() == text; });
  }
  static bool HudIsThere() {
    return UI::GetPanel<Panel_PlayerInfoSimple>()->object->Find("Widget_Function(Clone)")->Active();
  }
};

TEST(Arena, TheButtonSellsAChallengeThenTheCooldownAndThenFights) {
  ArenaWorld world;
  // All five challenges are used and 3725 seconds of cooldown remain, that is 1 hour, 2 minutes
  // and 5 seconds. Buying comes before the cooldown: the button offers to skip the wait only once
  // there is a challenge to fight with.
  world.EnterArena(5, 3725);
  auto rival = world.LookAt("ModelRoot/bottom/3");
  EXPECT_EQ(rival["Label_Fight"].Text(), "ArenaBuy");
  rival.Click("Sprite_Fight");
  // Nothing has been bought today, so the price is the one of the first purchase.
  EXPECT_EQ(world.Sent<PKS_CZ_JJC_BUY_CHALLENGE>()->cost_diamond, 10);
  world.Receive(PKS_ZC_JJC_BUY_CHALLENGE{});
  world.Run(0.3f);
  EXPECT_EQ(rival["Label_InfoFightCntValue"].Text(), "1/5");
  EXPECT_TRUE(rival["Label_InfoTimerValue"].Text().starts_with("02 : 0"));

  rival.Click("Sprite_Fight");
  // A little over a second has passed, which leaves some 2:03 beyond the hour. Started minutes
  // count in full, so 3 minutes at 2 diamonds make 6.
  EXPECT_EQ(world.Sent<PKS_CZ_JJC_CHALLENGE_NOW>()->cost_diamond, 6);  // the hour is free
  world.Receive(PKS_ZC_JJC_CHALLENGE_NOW{});
  world.Run(0.4f);
  rival["Sprite_Fight"].TapOn();  // the player has paid to fight at once
  const auto fight = world.Sent<PKS_CZ_JJC_CHALLENGE_PC>();
  ASSERT_TRUE(fight);
  EXPECT_EQ(fight->challenge_uid, 105);
}

TEST(Arena, TheCooldownEndsByItselfAndRefusalsChangeNothing) {
  using enum Arena::FightBtnState;
  ArenaWorld world;
  // One challenge is left and the cooldown has three seconds to go, so the button stands at
  // FightImmed until the time is up.
  world.EnterArena(4, 3);
  auto rival = world.LookAt("ModelRoot/bottom/3");
  // Both refusals must leave the count and the cooldown alone. Only the texts appear.
  world.Receive(PKS_ZC_JJC_CHALLENGE_NOW{PKS_ZC_JJC_CHALLENGE_NOW::RESULT::NOT_ENOUGH_DIAMOND});
  world.Receive(PKS_ZC_JJC_BUY_CHALLENGE{PKS_ZC_JJC_BUY_CHALLENGE::RESULT::IS_BUY_LIMIT});
  EXPECT_TRUE(world.Shows("BuyDiamond") && world.Shows("OutOfAuthority"));
  EXPECT_EQ(PLAYER::challengeCnt, 1);
  EXPECT_EQ(Arena::StateOfFightButton(false), FightImmed);
  world.Run(3);
  EXPECT_EQ(rival["Label_Fight"].Text(), "ArenaFight");
  EXPECT_EQ(Arena::StateOfFightButton(true), Disable);

  // The price goes by the purchase to come: after 29 the thirtieth costs 60. After 30 the table
  // has no further entry, and the result is empty, not zero, so that it can't pass for a free
  // challenge.
  world.Hold(CurrenciesType::JJCBuyFreq, 29);
  EXPECT_EQ(Arena::NextChallengePrice(), 60);
  world.Hold(CurrenciesType::JJCBuyFreq, 30);
  EXPECT_FALSE(Arena::NextChallengePrice());
}

// Each refusal has its own text, and two flags tell what else happens: whether the rival's panel
// closes, and whether a new list of challengers is requested. The two are independent, as STILL_CD
// closes without asking and IS_CHALLENGED asks without closing.
TEST(Arena, ARefusedChallengeSaysWhy) {
  using Result = PKS_ZC_JJC_CHALLENGE_RESULT::RESULT;
  const struct {
    Result result;
    const char* text;
    bool stepsBack, asksForOthers;
  } cases[] = {{Result::IN_TEAM, "In team can't play JJC", false, false},
               {Result::IS_CHALLENGED, "Arena_IsFighting", false, true},
               {Result::RESET_CHALLENGER, "RestChallenger", true, true},
               {Result::STILL_CD, "Still in CD", true, false}};
  ArenaWorld world;
  for (auto& refusal : cases) {
    world.EnterArena();
    auto rival = world.LookAt("ModelRoot/bottom/3");
    world.Receive(PKS_ZC_JJC_CHALLENGE_RESULT{.result = refusal.result});
    EXPECT_TRUE(world.Shows(refusal.text)) << refusal.text;
    EXPECT_EQ(rival.Shown(), !refusal.stepsBack) << refusal.text;
    EXPECT_EQ(world.Sent<PKS_CZ_JJC_REFRESH_CHALLENGER>().has_value(), refusal.asksForOthers) << refusal.text;
    // A refused challenge isn't used up, so all five remain.
    EXPECT_EQ(PLAYER::challengeCnt, 5);
    world.Run(4);
  }
  UI::HidePanel<Panel_Arena>();
  EXPECT_TRUE(world.HudIsThere());
}

TEST(Arena, TheResultShowsTheRewardsThatCameAndAsksAgainWhenUnanswered) {
  ArenaWorld world;
  // Two ids come with a single number. The second reward has no amount and its sprite stays
  // hidden, while the first is shown as usual.
  world.Receive(PKS_ZC_JJC_CHALLENGE_RESULT{.isWin = 1, .Ids = {37, 3}, .Nums = {20}});
  Part result(UI::GetPanel<Panel_ArenaResult>()->object);
  EXPECT_EQ(result["Label_Reward1"].Text(), "競技幣：20");
  EXPECT_FALSE(result["Sprite_Reward2"].Shown());
  world.Run(0.5f);
  // The click asks to leave. In the ten seconds without an answer no second request goes out by
  // itself, yet the panel takes another click afterwards, so a lost answer doesn't trap the
  // player.
  result.Click("Sprite_Mask");
  world.Run(10);
  EXPECT_EQ(world.Sent<PKS_CZ_LEAVE_DUNGEON>()->DungeonId, 0);
  EXPECT_FALSE(world.Sent<PKS_CZ_LEAVE_DUNGEON>());
  EXPECT_TRUE(PLAYER::IsFromArena);
  result.Click("Sprite_Mask");
  EXPECT_TRUE(world.Sent<PKS_CZ_LEAVE_DUNGEON>());
}

TEST(Arena, RecordsTellWinsWithoutAChangeOfRank) {
  ArenaWorld world;
  world.EnterArena();
  // The notice raises isRankGoDown, and the answer with the records clears it even when the list
  // is empty. An empty list gives a text instead of opening the panel.
  world.Receive(PKS_ZC_JJC_NEW{.New = 1});
  world.Receive(PKS_ZC_JJC_SHOW_VS_RECORD{});
  EXPECT_TRUE(world.Shows("NO_FIGHTREC"));
  EXPECT_FALSE(PLAYER::isRankGoDown || UI::IsPanelVisible<Panel_ArenaRecords>());

  const auto record = [](int change) {
    return PKS_ZC_JJC_SHOW_VS_RECORD::Record{1, 30, "a", "never", change, 0, "QiShi", 5, ""};
  };
  // A change of 100000 is shown as a win without a number, 0 as a defeat without one, and -7 as a
  // defeat with 7, its sign dropped. The word "never" in the place of a time must not cost the
  // row.
  world.Receive(PKS_ZC_JJC_SHOW_VS_RECORD{.recordList = {record(100000), record(0), record(-7)}});
  std::vector<std::string> told;
  for (auto& line : world.ui->AllBelow<ListItem_ArenaRec>(false)) {
    Part row(line->object);
    told.push_back(row["Sprite_FightResult"].Get<Sprite>()->SpriteName() +
                   (row["Change"].Shown() ? row["Change"].Text() : ""));
  }
  EXPECT_EQ(told, (std::vector<std::string>{"win", "fail", "fail7"}));
  // 1445 minutes are 1 day and 5 minutes; the hours are zero and left out. A time in the future,
  // as when the clocks differ, reads as just now.
  EXPECT_EQ(Arena::GetLastTime(TimeSpan::FromMinutes(24 * 60 + 5)), "1DAYS5MINUTESBEFORE");
  EXPECT_EQ(Arena::GetLastTime(TimeSpan::FromMinutes(-5)), "JustNow");
}

TEST(Arena, LosingToAChallengerUpdatesTheRank) {
  ArenaWorld world;
  world.Receive(PKS_ZC_JJC_NEW{.New = 1});
  EXPECT_FALSE(world.Sent<PKS_CZ_JJC_ENTER>()) << "nobody looks at it";
  world.EnterArena();
  auto rival = world.LookAt("ModelRoot/bottom/3");
  // With the arena open the notice makes the client ask for fresh data. The answer is the same
  // message that EnterArena uses to open the screen, so it has to be told apart: it refreshes what
  // is open.
  world.Receive(PKS_ZC_JJC_NEW{.New = 1});
  ASSERT_TRUE(world.Sent<PKS_CZ_JJC_ENTER>());
  world.Receive(PKS_ZC_JJC_ENTER{.rank = 10, .challengerList = {Rival(7)}});
  world.Run(0.4f);
  EXPECT_TRUE(rival.Shown()) << "what is open stays open";
  Part arena(UI::GetPanel<Panel_Arena>()->object);
  EXPECT_EQ(arena["Label_RootMyRankValue"].Text(), Arena::RankText(10));

  // The refresh is requested, but the panel closes before the answer comes. The rank is still
  // taken over, and the panel must not spring open again.
  world.Receive(PKS_ZC_JJC_NEW{.New = 1});
  UI::HidePanel<Panel_Arena>();
  world.Receive(PKS_ZC_JJC_ENTER{.rank = 11});
  EXPECT_FALSE(UI::IsPanelVisible<Panel_Arena>()) << "nobody has asked for it";
  EXPECT_EQ(PLAYER::rank, 11);
}

TEST(Arena, TheRulesListSixRewardBandsUpToThePlayersOwn) {
  World world;
  std::string table = R"(<idspace id="JJCReward">)";
  // Twenty bands of one rank each. The broken half of the reward is skipped, which leaves one.
  for (int id = 1; id <= 20; ++id) table += Format(R"(<row id="{0}" Rank="{0}|{0}" Reward="gold:5|broken"/>)", id);
  world.Table(table + "</idspace>");
  // The list starts four bands before the player's own and is pushed back to hold six: rank 10
  // starts at 6, rank 3 can't go below 1, and rank 20 starts at 15, not 16. Rank 21 has no band
  // and gets the list from the top.
  for (auto [rank, first] : {std::pair(3, 1), {10, 6}, {20, 15}, {21, 1}}) {
    const auto bands = Arena::BandsAround(rank);
    EXPECT_EQ(bands.own.has_value(), rank <= 20);
    ASSERT_EQ(bands.listed.size(), 6u);
    EXPECT_EQ(bands.listed[0].id, first) << rank;
    EXPECT_EQ(bands.listed[0].rewards.size(), 1u);
  }
}

TEST(Arena, NothingIsLeftForTheNextCharacter) {
  ArenaWorld world;
  // Fills the state with values other than zero first, otherwise the checks below would pass
  // without any clearing.
  world.EnterArena(1, 60);
  PLAYER::isRankGoDown = PLAYER::IsFromArena = JJCManager::isJJC = true;
  CharacterEnd::Arena();
  EXPECT_FALSE(PLAYER::rank || PLAYER::challengeCnt || Arena::challenge_CD);
  EXPECT_FALSE(PLAYER::isRankGoDown || PLAYER::IsFromArena || JJCManager::isJJC);
}

TEST(Arena, ASkillsCardOpensOverTheRivalAndClosesFirst) {
  ArenaWorld world;
  const int skill = SkillInfo::GetBasicSkillIDsByJob("QiShi")[0];
  auto player = Rival(5);
  // The pet's type is set to the job's first basic skill, which lets the card find level 4 for it.
  player.petId2 = PKS_ZC_PET{.TypeId = skill, .Level = 4};
  auto rival = world.Open<Panel_ArenaRival>();
  rival->OpenActorInfoPanel(player, false);
  rival->OnInfoSkillBtnClick(world.NewObject("Skill1"));
  EXPECT_EQ(rival["SkillDetailInfo"]["Label_Lv"].Text(), "Lv4");
  // Back closes one layer at a time: the card goes and the rival's panel stays.
  rival->OnInfoBackBtnClick();
  EXPECT_TRUE(rival.Shown() && !rival["SkillDetailInfo"].Shown());

  // The first number selects which of the levels counts. 1012 takes the 3, while 1006 gives 1,
  // which is none of those passed.
  EXPECT_EQ(NET::GAME_RES::GetSkillLevel(1012, 3, 4, 9, 9, 9), 3);
  EXPECT_EQ(NET::GAME_RES::GetSkillLevel(1006, 3, 4, 9, 9, 9), 1);
  EXPECT_EQ(NET::GAME_RES::GetTimeFormat("2017-03-05 14:07:09"), "2017,3,5,14,7,9");
}

// --- watched fights

PKS_ZC_JJC_VIDEO Video(std::string left, std::string right) {
  return {"Other%30%QiShi%500%0%0%0%0%0%1", "Hero%30%QiShi%400%0%0%0%0%0%0", left, right};
}

TEST(Arena, AReplayPlaysItsLinesAndGivesThePlayerBack) {
  ArenaWorld world;
  JJCManager::AwaitFight();
  const auto video =
      Video("0_2_100_1_2\n1_21_1_50_0\n2_2_999_0_0\n3_3_30_0\n4_4_999\n", "0_7_1000_0_20_1\n40_2_7_0_0\n");
  world.Receive(video);
  world.Run(1);
  // The same message arrives again while the fight is being shown, and must not start it a second
  // time.
  world.Receive(video);  // doubled
  ASSERT_TRUE(UI::IsPanelVisible<Panel_PVP>());
  EXPECT_FALSE(UI::IsPanelVisible<Panel_Loading>());
  // During the replay the player's id is that of the left fighter, and the arena has to put the
  // real one back afterwards.
  EXPECT_EQ(PLAYER::current_character_Id, ARENA::FirID);
  world.Run(4);
  for (int id : {ARENA::FirID, ARENA::SecID})
    EXPECT_TRUE(world[id].mObject->ActiveInScene() && world[id].TargetActor()) << id;
  EXPECT_EQ(world[ARENA::SecID].Info->hp, 250);  // a miss takes its amount, and the left one's pet finds the right one
  EXPECT_EQ(world[ARENA::FirID].Info->hp, 500);  // healed to the full, and no further
  EXPECT_FALSE(UI::IsPanelVisible<Panel_ArenaResult>());
  // The right script's last line waits until tick 40 and takes 7 from the left fighter, 500 to
  // 493. The result appears only once the scripts have run out.
  world.Run(7);
  EXPECT_EQ(world[ARENA::FirID].Info->hp, 493);
  EXPECT_TRUE(UI::IsPanelVisible<Panel_ArenaResult>());

  // Entering the arena is what cleans up: it returns the player's id, removes the fighters and
  // closes the fight's panels.
  world.EnterArena();
  EXPECT_EQ(PLAYER::current_character_Id, Zone::Me);
  EXPECT_FALSE(Zone::Has(ARENA::FirID) || JJCManager::isJJC || Arena::myId);
  UI::HidePanel<Panel_Arena>();
  EXPECT_TRUE(world.HudIsThere());
  EXPECT_FALSE(UI::IsPanelVisible<Panel_PVP>() || UI::IsPanelVisible<Panel_ArenaResult>());
}

TEST(Arena, AReplayThatIsResetShowsNoResult) {
  ArenaWorld world;
  for (float seconds : {0.f, 1.f, 2.5f}) {  // while it is set up, counted in, and played
    world.Receive(Video("0_17\n10_17\n", ""));
    world.Run(seconds);
    JJCManager::Reset();
    // Long enough for whatever the fight had still planned to come due. A step that survived the
    // reset would show up here as a result, a scene or a hidden panel. The next round also proves
    // that a new fight can start after a reset.
    world.Run(6);
    EXPECT_FALSE(UI::IsPanelVisible<Panel_ArenaResult>() || JJCManager::isPlaying) << seconds;
    EXPECT_FALSE(Scene::Find("d_arena_01")) << seconds;
    EXPECT_TRUE(world.HudIsThere()) << seconds;
  }
}

TEST(Arena, TheLoadingScreenGoesWhenNoFightComes) {
  ArenaWorld world;
  // Three ways of waiting in vain: a video with damaged fighters ends the wait at once, silence
  // ends it within 16 seconds, and so does a fight that was set up but never began.
  JJCManager::AwaitFight();
  world.Receive(PKS_ZC_JJC_VIDEO{"Hero%30", "", "", ""});
  EXPECT_FALSE(UI::IsPanelVisible<Panel_Loading>());

  JJCManager::AwaitFight();
  world.Run(16);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_Loading>());

  JJCManager::AwaitFight();  // the best one of the arena is waited for in vain
  JJCManager::Init({Video("", "").info1, Video("", "").info2}, true, true);
  world.Run(16);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_Loading>() || JJCManager::IsReplay());
  EXPECT_TRUE(world.HudIsThere());
}

// --- experience maps

TEST(Arena, TheFirstExperienceMapThatFitsIsChosen) {
  // The ranges overlap on purpose. Level 40 fits 5002 and 5003 and gets the earlier row, 60 fits
  // 5003 alone, and 81 fits none and gives -1.
  ArenaWorld world;
  world.Table(R"(<idspace id="PVPExp"><row id="5001" minLv="1" maxLv="39"/> <row id="5002" minLv="40" maxLv="59"/>
    <row id="5003" minLv="40" maxLv="80"/></idspace>)");
  PVPExpManager::Init();
  for (auto [level, map] : {std::pair(39, 5001), {40, 5002}, {60, 5003}, {81, -1}})
    EXPECT_EQ(PVPExpManager::GetSuitableMapId(level), map);
  MapManager::zoneID = 5001;
  // 150 points without a mark to measure them against must leave the bar at 0, not at the result
  // of a division by zero.
  world.Hold(CurrenciesType::PVPExp, 150);
  PVPExpManager::CheckShowPVPExp();
  EXPECT_EQ(Part(UI::GetPanel<Panel_PVPExp>()->object)["Progress"].Get<Slider>()->Value(), 0);  // it has no mark
}

}  // namespace

// The rules of dungeons: what is open, when a run is won, what it earns.
#include "net/messages/dungeons.h"

#include "app/refresh_timer.h"
#include "app/steps.h"
#include "engine/core/frame.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"
#include "features/dungeons/dungeon_map.h"
#include "features/dungeons/dungeon_rewards.h"
#include "features/dungeons/dungeon_store.h"
#include "features/dungeons/list_item_dungeon_item.h"
#include "features/dungeons/list_item_wonder_land_box_reward.h"
#include "features/dungeons/panel_dungeon_condition_track.h"
#include "features/dungeons/panel_dungeon_entry.h"
#include "features/dungeons/panel_dungeon_fail.h"
#include "features/dungeons/panel_dungeon_res_card.h"
#include "features/dungeons/panel_dungeon_stage.h"
#include "features/dungeons/panel_dungeon_wipe_res.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/victory.h"
#include "features/dungeons/wonderland.h"
#include "features/quests/guide_manager.h"
#include "hud/panel_battle.h"
#include "net/messages/world.h"
#include "net/net.h"
#include "net/requests/world.h"
#include "player/player_world.h"
#include "ui/message_box.h"

using namespace PLAYER;

// Three ordinary stages over two areas, one elite stage and one for teams.
struct Dungeons : PlayerWorld {
  // PreStage and NextStage form the chain 101, 102, 103, which crosses from area 1 into area 2 and
  // has -1 at both ends. The two parts of VictCond, split at the bar, are entries 0 and 1 of
  // CurVictoryCondtion: two bosses, and 50 percent of life for 60 seconds. The tests of a run
  // depend on these numbers.
  Dungeons() {
    Table(
        "<idspace id='Stage'>"
        "<r id='101' Type='1' AreaID='1' StageOrder='1' PreStage='-1' NextStage='102' EnterCount='5' Scene='1'"
        " VictCond='2:Boss:2|3:0:50:60' ScoringRuleID='1:180:a||2:50:b' Reward='1:1:5:5:1|30001:1:1:1:1'/>"
        "<r id='102' Type='1' AreaID='1' StageOrder='2' PreStage='101' NextStage='103' EnterCount='5' Scene='2'/>"
        "<r id='103' Type='1' AreaID='2' StageOrder='1' PreStage='102' NextStage='-1' EnterCount='5' Scene='3'/>"
        "<r id='201' Type='2' AreaID='1' StageOrder='1' PreStage='-1' NextStage='-1' EnterCount='3' Scene='4'/>"
        "<r id='901' Type='10' AreaID='1' StageOrder='1' PreStage='-1' NextStage='-1' EnterCount='3' Scene='5'/>"
        "</idspace>");
    Table(
        "<idspace id='DungeonText'><r id='101' NameCHS='A'/><r id='102'/><r id='103'/><r id='201'/><r id='901'/>"
        "</idspace>");
    // The boxes of area 1 ask for 2, 4 and 6 stars, so one stage passed with three stars reaches
    // just the first.
    Table(
        "<idspace id='StageStarReward'><r id='1' AreaID='1' StageType='1' StarsNum='2' Reward_Preview='4:0:0:20'/>"
        "<r id='2' AreaID='1' StageType='1' StarsNum='4' Reward_Preview='4:0:0:20'/>"
        "<r id='3' AreaID='1' StageType='1' StarsNum='6' Reward_Preview='4:0:0:20'/></idspace>");
    // This comes after all three tables, since the map of stages is put together from them.
    TablesReady::DungeonMap();
  }
  // Reports the listed stages as passed, as the server would. The ids need not be in order or
  // without gaps, and an empty list stands for a new player.
  void Passed(std::initializer_list<int> ids, int stars = 3) {
    PKS_ZC_DUNGEONSTATES states;
    for (int id : ids)
      states.DungeonStates.push_back({.DungeonUid = id, .CurrentNumber = 1, .StarCount = stars, .StarState = "110"});
    Receive(states);
  }
  // Stages of each type have their own progress; type 1 are the ordinary ones.
  int Next(int type = 1) { return ProcessingInfo[type]->ID; }
};

TEST(Dungeons, TheNextStageFollowsThePassedOnes) {
  Dungeons world;
  world.Passed({});
  EXPECT_EQ(world.Next(), 101);
  EXPECT_EQ(GetDungeonInfo(101)->DungeonStat, DungeonInfo::Processing);
  world.Passed({101});
  EXPECT_EQ(world.Next(), 102);
  // The next stage is found along the chain and not from the highest one passed: 103 is done, but
  // 102 is still missing.
  world.Passed({101, 103});  // one was left out
  EXPECT_EQ(world.Next(), 102);
  // 103 has no NextStage, so it stays the current one, but as UnLock and no longer as Processing.
  world.Passed({101, 102, 103});  // the end of the chain
  EXPECT_EQ(world.Next(), 103);
  EXPECT_EQ(GetDungeonInfo(103)->DungeonStat, DungeonInfo::UnLock);
  // Stages 101 and 102 complete area 1 and 103 completes area 2, which makes two.
  EXPECT_EQ(GetPassedMapCnt(1), 2);
  EXPECT_EQ(GetTeamDungeonByID(901)->ID, 901);
  // Here the team stage is found by its Scene, 5, and above by its id.
  EXPECT_EQ(GetTeamDungeon(5)->ID, 901);
}

TEST(Dungeons, BoxesOpenWithStars) {
  Dungeons world;
  world.Passed({101}, 3);
  // The reference is kept across the message below, so the boxes must be changed in place and not
  // built anew.
  auto& boxes = DungeonMapInfo()[0]->NormalBoxInfo;
  EXPECT_EQ(boxes[0].Status, RewardBoxStatus::UNOPEN);
  EXPECT_EQ(boxes[1].Status, RewardBoxStatus::LOCK);
  // The red dot stands for a box that is earned but not yet taken. Box 0 is, with 3 stars of 2,
  // and taking it puts the dot out.
  EXPECT_TRUE(SingleDunRedDot());
  // The step counts from one, so step 1 opens boxes[0].
  world.Receive(PKS_ZC_DUNGEON_AREA_REWARD{
      .result = PKS_ZC_DUNGEON_AREA_REWARD::RESULT::SUCCESS, .step = 1, .dungeonType = 1, .areaId = 1});
  EXPECT_EQ(boxes[0].Status, RewardBoxStatus::OPEN);
  EXPECT_FALSE(SingleDunRedDot());
}

TEST(Dungeons, ARefusedEntrySaysWhy) {
  using enum PKS_ZC_ENTER_DUNGEON::RESULT;
  for (const auto& [result, reason] : {std::pair(FAIL_LEVEL, "LackLevel"),
                                       {FAIL_NO_NUMBER, "DUNGEONFAILED_RESTTIME"},
                                       {FAIL_NO_STAMINA, "DUNGEONFAILED_STAMINA"}}) {
    // Each refusal gets a fresh world, so a text left from the one before can't satisfy the
    // search.
    Dungeons world;
    world.PrepareScreens();
    world.Receive(PKS_ZC_ENTER_DUNGEON{.Result = result, .startTime = ""});
    world.Frame();
    EXPECT_TRUE(std::ranges::any_of(world.ui->AllBelow<Label>(), [&](auto& one) { return one->Text() == reason; }))
        << reason;
  }
}

// A run of stage 101: two bosses to slay, or half a life to keep for a minute.
struct Fight : Dungeons {
  // 40 of 100 life lies below the half that the stage's scoring asks for. The stage, the mode and
  // the start time are set before the counters of the run begin.
  Fight() {
    info->nature.Set(NatureType::PRO_MAX_HP, 100);
    info->nature.Set(NatureType::CAL_HP, 40);
    CurDungeonInfo = GetDungeonInfo(101);
    DungeonModeInfo = DungeonResMode = DungeonMode::Dungeon;
    DungeonStartTime = RefreshTimer::GetSyncTime();
    DungeonBegins::Counters();
  }
  // Moves the start into the past and leaves the clock alone: At(30) makes a run that has lasted
  // 30 seconds.
  void At(double seconds) { DungeonStartTime = RefreshTimer::GetSyncTime().AddSeconds(-seconds); }
};

TEST(Dungeons, ARunIsWonOnce) {
  Fight run;
  run.At(30);
  // One boss of two doesn't decide anything yet.
  CurVictoryCondtion[0].CurParam = 1;
  CheckVictoryCondition();
  EXPECT_TRUE(IsInDungeonMode());
  CurVictoryCondtion[0].CurParam = 2;
  CheckVictoryCondition();
  EXPECT_FALSE(IsInDungeonMode());
  auto end = run.Sent<PKS_CZ_DUNGEON_END>();
  ASSERT_TRUE(end);
  EXPECT_EQ(end->DungeonId, 101);
  // 30 of the 180 seconds allowed have passed, but 40 percent of life misses the 50 asked for, so
  // the highest of the three bits stays clear.
  EXPECT_EQ(end->stars, 0b011);  // in time, but with less than half a life
  // A decided run is not checked again: Sent has handed over the first report above, and no second
  // one may follow.
  CheckVictoryCondition();
  EXPECT_FALSE(run.Sent<PKS_CZ_DUNGEON_END>());
}

TEST(Dungeons, TimeTheDeviceSleepsDoesntCountAgainstARun) {
  Fight run;
  run.At(30);
  // The clock and a single frame both jump by 400 seconds. That frame counts for one second at
  // most, so 30 becomes 31. Were all 430 counted, the minute of survival would be over and the run
  // would end as won.
  run.clock.Advance(400);
  RunFrame(400);
  CheckVictoryCondition();
  EXPECT_NEAR(DungeonSeconds(), 31, 0.1);
  EXPECT_TRUE(IsInDungeonMode());
}

// A lost connection may swallow the report, or the verdict.
TEST(Dungeons, AVictoryIsReportedAgainUntilTheVerdict) {
  Fight run;
  run.PrepareScreens();
  IsInDungeon = true;
  // Past the minute the second condition is met, so this check wins the run and sends the first
  // report.
  run.At(61);
  CheckVictoryCondition();
  for (int losses = 0; losses < 2; ++losses) {
    const auto end = run.Sent<PKS_CZ_DUNGEON_END>();
    ASSERT_TRUE(end);
    EXPECT_EQ(end->DungeonId, 101);
    // A new instance id is what follows a lost connection here. While no verdict has come, it must
    // bring the report again, which the next turn of the loop takes.
    run.Receive(PKS_ZC_NEW_INSTANCE_ID{.instanceId = 8 + losses});
  }
  run.Receive(PKS_ZC_DUNGEON_REWARD{.Result = PKS_ZC_DUNGEON_REWARD::RESULT::SUCCESS, .StarState = "110"});
  // Takes away the report that the last turn of the loop caused. Otherwise it would be mistaken
  // for one sent after the verdict.
  run.Sent<PKS_CZ_DUNGEON_END>();
  run.Receive(PKS_ZC_NEW_INSTANCE_ID{.instanceId = 10});
  EXPECT_FALSE(run.Sent<PKS_CZ_DUNGEON_END>());
}

TEST(Dungeons, ASecondRewardDoesNotSlowTimeAgain) {
  Fight run;
  run.PrepareScreens();
  const PKS_ZC_DUNGEON_REWARD won{.Result = PKS_ZC_DUNGEON_REWARD::RESULT::SUCCESS, .StarState = "110"};
  run.Receive(won);
  EXPECT_FLOAT_EQ(Time::Scale(), 0.17f);
  // Ninety frames are enough for the slow motion to end. As a victory may be reported more than
  // once, its verdict may come twice too, and the second must leave the speed at 1.
  run.Frame(90);
  ASSERT_EQ(Time::Scale(), 1);
  run.Receive(won);
  EXPECT_EQ(Time::Scale(), 1);
}

TEST(Dungeons, TheCountdownGoesOnWithoutAConnection) {
  Fight run;
  // Creates the protocol that is told of the disconnection below.
  NET::Init();
  auto track = run.Open<Panel_DungeonConditionTrack>();
  const double before = std::stod(track["Label_Content"].Text());
  NET::m_protocol->Callback_OnZoneServerDisconnected();
  // The label has to fall by the five seconds that pass, so the countdown can't depend on messages
  // from the server.
  run.Run(5);
  EXPECT_NEAR(std::stod(track["Label_Content"].Text()), before - 5, 0.1);
}

TEST(Dungeons, SurvivingTakesItsTime) {
  Fight run;
  // 59 and 61 seconds lie on either side of the 60 in the stage's VictCond.
  run.At(59);
  CheckVictoryCondition();
  EXPECT_TRUE(IsInDungeonMode());
  run.At(61);
  CheckVictoryCondition();
  EXPECT_TRUE(run.Sent<PKS_CZ_DUNGEON_END>());
}

// The hero falls, the player thinks of leaving, and then the boss dies of its wounds.
TEST(Dungeons, AVictoryClosesTheQuestionsOfTheFight) {
  Fight run;
  run.PrepareScreens();
  IsInDungeon = true;
  // The defeat is only shown, not yet decided: the bosses counted below can still win the run.
  ShowDefeat();
  const Ref<IPanel> question = UI::AskToLeave("leave?", [](bool) {});
  // Ties the question to the run, so that it is closed when the run is decided. Its reference
  // turns false once the panel is gone.
  EndsWithRun(question);
  CurVictoryCondtion[0].CurParam = 2;
  CheckVictoryCondition();
  EXPECT_TRUE(run.Sent<PKS_CZ_DUNGEON_END>());
  EXPECT_FALSE(UI::IsPanelVisible<Panel_DungeonFail>());
  // A shown defeat leads out by itself after 4 seconds. Waiting 5 proves that the victory has
  // called that off as well.
  run.Run(5);
  EXPECT_FALSE(question);
  EXPECT_FALSE(run.Sent<PKS_CZ_LEAVE_DUNGEON>());
}

TEST(Dungeons, ALostRunLeadsOut) {
  Fight run;
  run.PrepareScreens();
  IsInDungeon = true;
  // The life of condition 1 is set to 49, just below its 50, at 10 of 60 seconds. That is a
  // defeat, and a defeat sends no report of an end.
  run.At(10);
  CurVictoryCondtion[1].CurParam = 49;  // too little life left, and the minute isn't over
  CheckVictoryCondition();
  EXPECT_FALSE(IsInDungeonMode());
  EXPECT_FALSE(run.Sent<PKS_CZ_DUNGEON_END>());
  ASSERT_TRUE(UI::IsPanelVisible<Panel_DungeonFail>());
  EXPECT_TRUE(IsRunDecided()) << "who falls now would be sold a revival";
  // The screen closes by itself in this time and asks to leave once. The first Sent takes that
  // request, so the second would show a repeated one.
  run.Run(5);
  EXPECT_EQ(run.Sent<PKS_CZ_LEAVE_DUNGEON>()->DungeonId, 101);
  EXPECT_FALSE(run.Sent<PKS_CZ_LEAVE_DUNGEON>());
}

TEST(Dungeons, AttackTapsCloseTheResultOnlyOnceItWasSeen) {
  Fight run;
  run.PrepareScreens();
  IsInDungeon = true;
  // Taps like a player who keeps attacking, one every 0.4 seconds at the same place.
  const auto strike = [&](int times) {
    for (; times > 0; --times, run.Run(0.4f)) {
      InputDevice::FeedTouch(1, TouchPhase::Began, {900, 200});
      InputDevice::FeedTouch(1, TouchPhase::Ended, {900, 200});
    }
  };
  // These taps come before the result is shown and must not count towards closing it.
  strike(4);
  ShowDefeat();
  // These three fall 0, 0.4 and 0.8 seconds after the defeat appears, too early to be meant for
  // it. The two further ones, at 1.2 and 1.6 seconds, may close it.
  strike(3);
  EXPECT_TRUE(UI::IsPanelVisible<Panel_DungeonFail>());
  strike(2);
  EXPECT_TRUE(run.Sent<PKS_CZ_LEAVE_DUNGEON>()) << "it would close by itself only after 4 s";
}

TEST(Dungeons, TheWayOutIsRequestedUntilTheRunIsGone) {
  Fight run;
  IsInDungeon = true;
  DungeonUid = 4;
  // True only if the request comes between 4.5 and 5.5 seconds after LeaveLater. One that comes
  // sooner counts as a failure too, as the server should not be pressed.
  const auto asksWhenRefused = [&] {
    LeaveLater();
    run.Run(4.5f);
    const bool isEarly = run.Sent<PKS_CZ_LEAVE_DUNGEON>().has_value();
    run.Run(1);
    return run.Sent<PKS_CZ_LEAVE_DUNGEON>().has_value() && !isEarly;
  };
  EXPECT_FALSE(asksWhenRefused()) << "it was going elsewhere, and fights on";
  // From here on the player has asked to leave this run, so LeaveLater repeats the request, and
  // does so again the next time.
  SendDungeonLeave();
  EXPECT_TRUE(run.Sent<PKS_CZ_LEAVE_DUNGEON>());
  EXPECT_TRUE(asksWhenRefused());
  EXPECT_TRUE(asksWhenRefused());
  // The wish to leave belonged to run 4 and must not throw the player out of run 5.
  DungeonUid = 5;
  EXPECT_FALSE(asksWhenRefused()) << "a new run has begun";
  // Reviving at home leads out of the run as well, so it counts as a wish to leave.
  NET::GAME_REQ::Revive(NET::GAME_REQ::ReviveType::Home);
  EXPECT_TRUE(asksWhenRefused());
}

TEST(Dungeons, RewardTexts) {
  PlayerWorld world;
  world.Table("<idspace id='Card'><r id='50032' icon='bread' AtlasName='Item'/></idspace>");
  world.Table("<idspace id='Pet'><r id='40000001' IconName='fox'/></idspace>");
  using Type = RewardInfo::RewardType;
  struct {
    const char* text;
    Type type;
    // The number shown is the middle of the third and fourth part, without its fraction: 100 and
    // 200 give 150, and 5 and 6 give 5. A pet has no number, and 51JOB is equipment although it
    // isn't a plain number.
    const char* num;
  } cases[] = {{"3:1:100:200:10000", Type::GOLD, "150"}, {"1:1:5:6:1", Type::EXP, "5"},
               {"8:1:1:1:1", Type::NONE, "1"},           {"36:1:1:1:1", Type::WONDERLAND_COIN, "1"},
               {"50032:1:1:1:1", Type::ITEM, "1"},       {"40000001:1:1:1:1", Type::PET, ""},
               {"51JOB:1:1:1:1", Type::EQUIP, "1"}};
  for (auto& c : cases) {
    auto reward = ParseReward(c.text);
    EXPECT_EQ(reward->Type, c.type) << c.text;
    EXPECT_EQ(reward->Num, c.num) << c.text;
  }
  // An item needs its row in the Card table. 50032 has one and 50033 does not, so there is no
  // reward to return.
  EXPECT_FALSE(ParseReward("50033:1:1:1:1"));
  // With the empty part dropped, four parts are left where the other texts have five.
  EXPECT_ANY_THROW(ParseReward("3::1:1:1"));  // empty parts don't count
}

TEST(Dungeons, TheWonderlandIsOneChain) {
  // Unlike the stages above, this chain marks its ends by a stage that names itself: 101 as its
  // own PreStage and 103 as its own NextStage. Following it must stop there and not go round for
  // ever.
  PlayerWorld world;
  world.Table(
      "<idspace id='Wonderland'><r id='101' AreaID='1' PreStage='101' NextStage='102'/>"
      "<r id='102' AreaID='2' PreStage='101' NextStage='103'/>"
      "<r id='103' AreaID='3' PreStage='102' NextStage='103'/></idspace>");
  TablesReady::WonderLandMap();
  // Reports the first stages as passed, one per area, with ids from 101 on. state(2) thus sends
  // 101 and 102, and 103 is next.
  auto state = [&](int passed) {
    PKS_ZC_WONDERLAND_STATE m{.MonsterState = ""};
    for (int i = 1; i <= passed; ++i)
      m.Stages.push_back(
          {.Stage = i, .BoxReward = "10", .Infos = {{{.WonderlandId = 100 + i, .StarCount = 2, .StarState = ""}}}});
    world.Receive(m);
  };
  state(0);
  EXPECT_EQ(ProcessingWLInfo->ID, 101);
  // With nothing passed there is no map to pray on, which is told by -1. After two stages it is
  // map 2.
  EXPECT_EQ(GetPrayMapID(), -1);
  state(2);
  EXPECT_EQ(ProcessingWLInfo->ID, 103);
  EXPECT_EQ(GetPrayMapID(), 2);
  EXPECT_EQ(WLMap[0]->BoxInfo[0].Status, RewardBoxStatus::OPEN);
  state(3);  // all of it
  EXPECT_EQ(ReachedWLMap(), 3);
}

TEST(Dungeons, AStageKnowsItsKindAndItsArea) {
  Dungeons world;
  for (auto [id, kind, area, isNormal] :
       {std::tuple{102, 1, 0, true}, {103, 1, 1, true}, {201, 2, 0, false}, {901, 10, -1, false}, {5, -1, -1, false}}) {
    // A value that no case expects, so that -1 must have been written by the call and not just
    // left over.
    int index = 99;
    // The index counts areas from zero: AreaID 1 gives 0 and AreaID 2 gives 1. The team stage has
    // an area in its table but still gets -1, as does the unknown id 5. Only type 1 counts as
    // normal.
    EXPECT_EQ(GetDungeonMapIdx(id, index), isNormal) << id;
    EXPECT_EQ(std::pair(GetDungeonBenefitMode(id), index), std::pair(kind, area)) << id;
  }
}

TEST(Dungeons, RewardLinesComeOneAfterTheOtherAndFloatAway) {
  using Line = ListItem_WonderLandBoxReward;
  World world;
  world.PrepareScreens();
  std::vector<Ref<Line>> lines;
  for (auto text : {"gold", "gems"}) {
    lines.push_back(OBJ::CreateObject("UI/ListItem/WonderLand/ListItem_WonderLandBoxReward", world.ui.object, false)
                        ->GetOrAdd<Line>());
    lines.back()->text = text;
  }
  // The sequence runs on an object of its own, because the lines are destroyed along the way.
  world.Make<Component>("screen")->Start(Line::DoBoxReward(lines, 0.5f));
  // Joins the texts of the lines that can be seen. A line may be gone already, so its reference is
  // tested before its alpha is read.
  const auto shown = [&] {
    std::string texts;
    for (auto& line : lines)
      if (line && line->object->Get<Widget>()->Alpha() > 0) texts += Part(line->object).Text();
    return texts;
  };
  // Looks every 0.39 seconds while the lines start 0.5 apart. At 0.39 there is only gold, at 0.78
  // and 1.17 both, at 1.56 gold has gone, and at 1.95 gems too.
  for (auto wanted : {"gold", "goldgems", "goldgems", "gems", ""}) {
    world.Run(0.39f);
    EXPECT_EQ(shown(), wanted);
  }
  EXPECT_FALSE(lines[0] || lines[1]);
}

TEST(Dungeons, ThePlainRowOfASweepShowsAllAtOnce) {
  World world;
  world.PrepareScreens();
  auto row = OBJ::CreateObject("UI/ListItem/Dungeon/ListItem_DungeonWipeRes", world.ui.object, false)
                 ->GetOrAdd<ListItem_DungeonWipeRes>();
  row->GOLD = 860;
  row->IconList.resize(3);
  // No frame runs between this call and the checks, so the gold and all three cells must be there
  // when it returns.
  row->OnAvalidate();
  EXPECT_EQ(Part(row->object)["Label_Gold"].Text(), "rewardGold 860");
  EXPECT_EQ(row->object->AllBelow<ItemCell>().size(), 3u);
}

TEST(Dungeons, AnEmptySweepShowsNothingOfTheLastOne) {
  Dungeons world;
  world.Table("<idspace id='Card'><r id='31001' name='31001' ItemName='Leather' Type='2' pileMaxNum='99'/></idspace>");
  world.PrepareScreens();
  auto results = UI::GetPanel<Panel_DungeonWipeRes>();
  // The same panel is filled, shown and hidden each time. The two seconds let the rows appear
  // before they are counted, and the one after hiding lets it close.
  const auto shownFor = [&](const List<PKS_ZC_REWARD_ITEM>& won) {
    results->SetWipeRes({.Raids = {{.Rewards = won}}});
    results->SetVisible(true);
    world.Run(2);
    const auto shown = results->object->AllBelow<ListItem_DungeonItem>().size();
    results->SetVisible(false);
    world.Run(1);
    return shown;
  };
  EXPECT_EQ(shownFor({{.RewardId = 31001, .Number = 2}}), 1u);
  // This sweep still has one raid, but without rewards. A row found now would be the leather of
  // the sweep before.
  EXPECT_EQ(shownFor({}), 0u);
}

TEST(Dungeons, NoCardIsPaidBeforeItsPriceCouldBeRead) {
  Dungeons world;
  // The prices of the cards in turn: the first is free, the second costs 20 and the third 50.
  // storeGroup below picks this row by its id.
  world.Table("<idspace id='DungeonLotteryConfig'><r id='1' cost='0:0|4:20|4:50'/></idspace>");
  // Enough for the second card, so a tap that does nothing was not refused for want of diamonds.
  world.Hold(CurrenciesType::Diamond, 100);
  world.PrepareScreens();
  CurDungeonInfo = GetDungeonInfo(101);
  CurDungeonInfo->storeGroup = 1;
  const auto screen = world.Open<Panel_DungeonResCard>();
  // Sends one tap and tells whether a card was asked for. Sent takes the request away, so each
  // call sees its own.
  const auto asksBy = [&](const char* card) {
    const Vector2 pixel = screen[card]["Sprite_Bg"].Pixel() - Vector2(95, 0);  // beside the prize
    InputDevice::FeedTouch(1, TouchPhase::Began, pixel);
    InputDevice::FeedTouch(1, TouchPhase::Ended, pixel);
    world.Frame(3);
    return bool(world.Sent<PKS_CZ_DUNGEON_LOTTERY>());
  };
  world.Run(4);
  EXPECT_TRUE(asksBy("Card1"));
  // The first card is paid out, and the next one now has a price. Taps after about 0.4 and 1.2
  // seconds are ignored, on either card, and only after about 2.4 seconds does one buy.
  world.Receive(PKS_ZC_DUNGEON_LOTTERY_REWARD{.itemId = 1, .step = 1});
  world.Run(0.4f);
  EXPECT_FALSE(asksBy("Card2"));
  world.Run(0.8f);
  EXPECT_FALSE(asksBy("Card1")) << "taps on and on";
  world.Run(1.2f);
  EXPECT_TRUE(asksBy("Card2"));
}

TEST(Dungeons, AHubCardTakesTapsEverywhere) {
  Dungeons world;
  world.PrepareScreens();
  // Opens the card's screen, taps where place says and hides the stage panel again, so that each
  // result comes from its own tap.
  const auto tapOpens = [&](auto place) {
    const Part card = world.Open<Panel_Battle>()["Single"];
    world.Run(2);
    const Vector2 pixel = place(card["Texture"].Pixel(), card["Sprite_Enter"].Pixel());
    world.TapAt(pixel, 2);
    const bool isOpen = UI::IsPanelVisible("Panel_DungeonStage");
    UI::HidePanel<Panel_DungeonStage>();
    return isOpen;
  };
  EXPECT_TRUE(tapOpens([](Vector2 picture, Vector2) { return picture; }));
  EXPECT_TRUE(tapOpens([](Vector2, Vector2 button) { return button; }));
  // A point a fifth of the way from the button to the picture, so neither of the two is hit at its
  // centre.
  EXPECT_TRUE(tapOpens([](Vector2 picture, Vector2 button) { return button + (picture - button) / 5; })) << "the text";
}

TEST(Dungeons, AUsedUpStageShowsItsDailySweepsAndKeepsTheRun) {
  Dungeons world;
  world.Table("<idspace id='StringLabel'><r name='RAIDS_Arg' chs='x{0}'/></idspace>");
  // The texts are bound after their table is loaded, so that RAIDS_Arg turns the number 3 into x3.
  TEXT::BindTable();
  world.PrepareScreens();
  CurDungeonInfo = GetDungeonInfo(101);
  IsInDungeon = true;  // the battle is over, and the player not yet out
  // Stage 201 has no entries left, yet the label must offer the three of its EnterCount and not
  // zero.
  GetDungeonInfo(201)->RestEnterCnt = 0;
  auto entry = Panel_DungeonEntry::Open(201);
  world.Frame();
  EXPECT_EQ(Part(entry->object)["Label_WipeThree"].Text(), "x3");
  // Looking at another stage must not replace the current one while IsInDungeon holds, as leaving
  // still needs stage 101.
  EXPECT_EQ(CurDungeonInfo->ID, 101);
}

// A guide may have led to another screen over it.
TEST(Dungeons, AnOpenStageComesToTheFrontWhenChosenAgain) {
  Dungeons world;
  world.PrepareScreens();
  const auto entry = Panel_DungeonEntry::Open(101);
  const auto over = UI::SetVisiblePanel<Panel_DungeonStage>(true);
  EXPECT_TRUE(entry->GetUIPanel()->IsBelow(*over->GetUIPanel()));
  // Another stage is chosen, but the panel opened first is the one checked below: it is used again
  // and has to be raised above the screen that covered it.
  Panel_DungeonEntry::Open(201);
  EXPECT_TRUE(over->GetUIPanel()->IsBelow(*entry->GetUIPanel()));
}

TEST(Dungeons, TheGuideMarksAffordableSweepsUntilOneIsMade) {
  Dungeons world;
  world.Table("<idspace id='DungeonConfig'><r id='1' RaidLottery='30001'/></idspace>");
  world.Table("<idspace id='Card'><r id='30001' Type='2'/></idspace>");
  world.Passed({101});
  // The item named as RaidLottery pays for sweeps, and nine of it are in the bag.
  world.Give(1, 30001, 9);
  world.Hold(CurrenciesType::InventoryMaxCount, 10);  // room for the rewards
  world.PrepareScreens();
  auto entry = Panel_DungeonEntry::Open(101);
  const Part screen(entry->object);
  world.Frame();
  // The guide runs as a sequence over several frames, so its ring and tip are looked for a little
  // later.
  entry->Start(entry->CheckRaidsGuide());
  world.Run(0.2f);
  // The ring is a copy made at run time, so it is found below the button by a name that ends in
  // (Clone).
  const auto ringed = [&](const char* button) { return screen[button].Has("UI_effect_Circle(Clone)"); };
  EXPECT_TRUE(ringed("Sprite_WipeOne") && screen["Label_WipeTip"].Shown());
  EXPECT_FALSE(ringed("Sprite_WipeThree"));
  // The sweep ends the guide at once: RaidsOver is set, and both the ring and the tip have to go,
  // not just one of them.
  entry->OnWipeOne();
  world.Frame();
  EXPECT_TRUE(GuideManager::RaidsOver);
  EXPECT_FALSE(ringed("Sprite_WipeOne") || screen["Label_WipeTip"].Shown());
}

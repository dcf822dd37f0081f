/*
 * Plays the server and the clock for the family war and checks what the client sends, keeps and
 * shows. WarWorld loads a one-row schedule, then its helpers move the clock, deliver a bracket or
 * a page of members, or bring the player into the war's dungeon. What the manager allows depends
 * on the time, so tests that need a certain phase set the clock first and act afterwards. The
 * manager's state is static and is reached by the messages, the panels and the tests alike.
 */
#include "net/messages/family_war.h"
#include "actors/zone.h"
#include "app/steps.h"
#include "config/data_list_manager.h"
#include "engine/platform/input_device.h"
#include "engine/platform/voice.h"
#include "engine/widgets/sprite.h"
#include "features/chat/tab_channel_data_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/family_war/family_battle_manager.h"
#include "features/family_war/panel_family_battle.h"
#include "features/family_war/war_bracket_view.h"
#include "features/family_world.h"
#include "hud/hides_names.h"
#include "net/messages/dungeons.h"

namespace {
using Battles = FamilyBattleManager;
using WarState = WarSchedule::State;
// 4 January 2026 is a Sunday, day 0 of the schedule's week, so a table entry such as "6|20:00:00"
// falls on Saturday the 10th.
const DateTime kWarSunday(2026, 1, 4);

struct WarWorld : FamilyWorld {
  WarWorld() {
    // The tests rely on these numbers: preparing ends at 19:50, the semifinal runs from 20:00 to
    // 20:20, a buff lasts at most 4000, a collection brings 10 and a team holds 16. The table must
    // be loaded before InitFromXML reads it.
    Table(R"(<idspace id="FamilyConfig"><row id="1" SelectionStart="1|05:00:00" SelectionEnd="5|22:00:00"
      SemiFinalsPrepareStart="6|12:00:00" SemiFinalsPrepareEnd="6|19:50:00" SemiFinalsStart="6|20:00:00"
      SemiFinalsEnd="6|20:20:00" FinalsPrepareEnd="6|20:50:00" FinalsStart="6|21:00:00" FinalsEnd="6|21:20:00"
      SemiFinalDungeonId1="11" SemiFinalDungeonId2="12" FinalDungeonId="13" CollectPositionLength="4" SourceCollectCD="2"
      WarSource="10" AttackBuffMaxTime="4000" WarLimitCount="16"/></idspace>)");
    Battles::InitFromXML();
    FamilyManager::RealTimeFamilyId = Home;
  }
  // UpdateState is called directly, so the manager is in the phase of the new time at once,
  // without a frame having to pass.
  void Saturday(const char* time) {
    const std::string now = (kWarSunday.AddDays(6) + TimeSpan::Parse(time)).ToString();
    RefreshTimer::Sync(now, now);
    Battles::UpdateState();
  }
  // Families by their slots; the player's own is "Oak".
  void Bracket(std::vector<std::pair<int, std::string>> slots) {
    // Every family but Oak uses its slot as its id. A name in two slots therefore comes with two
    // ids: B in slots 2 and 5 is family 2 and family 5.
    PKS_ZC_FAMILY_WAR_LIST list{.CanWar = true};
    for (auto& [slot, name] : slots)
      list.familyList.push_back({name == "Oak" ? Home : slot, name, "", "", 0, 0, 0, "", false, 0, 0, 0, slot, ""});
    Receive(list);
  }
  // Members 1 to 30, of whom the first ones are fighters.
  Part MemberPage(int page, int fighters) {
    // Ten members to a page: page 2 holds uids 11 to 20. The fighters are sent whole with each
    // page, whichever members it lists, so with 15 fighters page 2 leaves 16 to 20 as candidates.
    PKS_ZC_FAMILY_WAR_MEMVER_LIST list{.MaxCount = 30, .Page = page};
    const auto member = [](int uid) {
      return PKS_ZC_FAMILY_WAR_MEMBER_INFO{uid, "M" + std::to_string(uid), "never", true, uid};
    };
    for (int uid = page * 10 - 9; uid <= page * 10; ++uid) list.AllMembers.push_back(member(uid));
    for (int uid = 1; uid <= fighters; ++uid) list.WarMembers.push_back(member(uid));
    Receive(list);
    return Screen("Panel_FamilyBattleMember");
  }
  // The mode and the dungeon's type are set before the arrival is announced, so that the
  // announcement already finds the player inside a FamilyBattle dungeon.
  Part Arrive() {
    PLAYER::DungeonModeInfo = PLAYER::DungeonMode::Dungeon;
    PLAYER::CurDungeonInfo = ::Make<DungeonInfo>();
    PLAYER::CurDungeonInfo->DungeonType = DEF_DUNGEON::FamilyBattle;
    ArrivalDone::FamilyWar();
    return Screen("Panel_FamilyBattle");
  }
};
}  // namespace

TEST(FamilyWar, TheStateFollowsTheWeek) {
  using enum WarSchedule::State;
  WarWorld world;
  const auto schedule = *WarSchedule::Read(DataListManager::inst.GetData("FamilyConfig", 1));
  // Times read day.hour:minute, counted from the Sunday. A boundary belongs to the phase it opens:
  // 1.05:00 is already SelectStart, while 1.04:59 still gives FinalEnter, the state passed in as
  // the last one.
  const std::pair<const char*, WarState> cases[] = {
      {"1.04:59", FinalEnter}, {"1.05:00", SelectStart},   {"5.22:00", SelectEnd},    {"6.12:00", SemiPrepare},
      {"6.19:50", SemiEnter},  {"6.20:00", SemiProcess},   {"6.20:20", FinalPrepare}, {"6.21:00", FinalProcess},
      {"6.21:20", FinalEnter}, {"6.21:20:01", SelectStart}};  // where no state holds, the last one stays
  for (auto [time, state] : cases)
    EXPECT_EQ(schedule.StateAt(kWarSunday + TimeSpan::Parse(time), FinalEnter), state) << time;
  // A row without data gives no schedule, so the result has to be checked before it is
  // dereferenced.
  EXPECT_FALSE(WarSchedule::Read(Row()));

  // The time left runs to the end of the current preparation: from 10:00 to 19:50 is 590 minutes,
  // and from 20:30 to 20:50, for the final, is 20. Between preparations it is 0, not negative. The
  // tolerance of 0.1 minutes leaves six seconds for a clock that keeps running.
  for (auto [time, minutes] : {std::pair("10:00", 590), {"19:49", 1}, {"19:51", 0}, {"20:30", 20}, {"22:00", 0}}) {
    world.Saturday(time);
    EXPECT_NEAR(Battles::RestOptTime().TotalMinutes(), minutes, 0.1) << time;
  }
}

TEST(FamilyWar, SlotsLeadToTheirMaps) {
  WarWorld world;
  world.Saturday("19:55");
  // Slots 1 and 2 meet in map 11, slots 3 and 4 in map 12. In slot 8 Oak has no match in the
  // semifinal, and the request carries -1.
  for (auto [slot, map] : {std::pair(1, 11), {2, 11}, {3, 12}, {4, 12}, {8, -1}}) {
    std::vector<std::pair<int, std::string>> slots{{slot, "Oak"}};
    // Oak stands first in the list and the others follow from 4 down to 1, so a family's place in
    // the list doesn't tell its slot.
    for (int other : {4, 3, 2, 1})
      if (other != slot) slots.emplace_back(other, "Other");
    world.Bracket(slots);
    Battles::Enter();
    EXPECT_EQ(world.Sent<PKS_CZ_ENTER_FAMILY_WAR>()->DungeonId, map) << slot;
  }

  // Being static, the counter can be raised by the inner lambda without a capture.
  static int choices = 0;
  const auto watch = [&] {
    // The callback only counts, so a request that goes out comes from CheckWatch itself. An id of
    // 0 stands for no request.
    Battles::CheckWatch([] { ++choices; });
    return world.Sent<PKS_CZ_ENTER_FAMILY_WAR>().value_or(PKS_CZ_ENTER_FAMILY_WAR{}).DungeonId;
  };
  // It is still 19:55: there is no match to watch yet, so neither a choice is offered nor a
  // request sent.
  EXPECT_EQ(std::pair(watch(), choices), std::pair(0, 0));
  world.Saturday("20:05");
  EXPECT_EQ(watch(), 0);
  // All four semifinal slots are taken, so there are two matches and the viewer is asked to choose
  // instead of being sent to one.
  EXPECT_EQ(choices, 1);
  world.Bracket({{1, "A"}, {4, "D"}, {2, "B"}});
  EXPECT_EQ(watch(), 12);
}

TEST(FamilyWar, TheBracketMarksWhoHasLost) {
  WarWorld world;
  // One character for each slot, the four of the semifinal and then the two finalists, followed by
  // the champion's text. A slot that has advanced shows + even if it were also marked as lost.
  const auto marks = [] {
    std::string marks;
    const auto view = WarBracketView::Current();
    for (auto& slot : view.semi) marks += slot.advanced ? '+' : slot.lost ? '-' : '.';
    for (auto& slot : view.finalists) marks += slot.advanced ? '+' : slot.lost ? '-' : '.';
    return marks + view.champion;
  };
  // Before a bracket has come, the six slots are unmarked and the champion's text is empty.
  EXPECT_EQ(marks(), "......");
  // Slots 5 and 6 hold the winners of the two semifinals and slot 7 the champion. The whole
  // outcome is delivered at once, yet it shows only as the clock passes each match: nothing at
  // 20:05, the semifinals at 20:30, and at 22:00 B's loss to Oak in the final.
  world.Bracket({{1, "A"}, {2, "B"}, {3, "Oak"}, {4, "D"}, {6, "Oak"}, {5, "B"}, {7, "Oak"}});
  for (auto [time, expected] :
       {std::pair("20:05", "......"), {"20:30", "-++-..PromotionFamily1"}, {"22:00", "-++--+Oak"}}) {
    world.Saturday(time);
    EXPECT_EQ(marks(), expected) << time;
  }
}

TEST(FamilyWar, FightersAreChosenWithTwoTapsAndOnlyOnce) {
  WarWorld world;
  // The team can be changed only until 19:50, so the choosing takes place before that.
  world.Saturday("19:00");
  // OpenHome gives the player the title of the first member listed, here 2.
  world.OpenHome({world.Member(7, 2), world.Member(8, 1)});
  world.MemberPage(1, 15);
  auto screen = world.MemberPage(2, 15);
  // Uids 1 to 20 are known by now and 1 to 15 fight, which leaves 16 to 20.
  ASSERT_EQ(Battles::Candidates().Count(), 5);
  auto row = screen["ListItem_UnBattleMember(Clone)"];
  row.Click();
  EXPECT_EQ(screen["Label_Page"].Text(), "2/2");
  world.MemberPage(3, 15);  // the pick is forgotten
  // As the new page has dropped the pick, this counts as a first tap again and the team stays at
  // 15. The next tap adds uid 16.
  row.Click();
  EXPECT_EQ(Battles::submitList.Count(), 15);
  row.Click();
  EXPECT_EQ(Battles::submitList.back().uid, 16);
  row.Click();
  // The team now has the 16 of WarLimitCount, so a single tap is enough to be refused.
  EXPECT_TRUE(world.Told("FamilyBattleMemberFull"));
  world.MemberPage(3, 2);  // unsaved changes stay
  screen.Click("Sprite_Submit");
  // The page that came last named only two fighters, but the player's own 16 are sent.
  EXPECT_EQ(world.Sent<PKS_CZ_SAVE_FAMILY_WAR_MEMBER>()->Uids.Count(), 16);
  // The flag falls as soon as the request is sent, for no answer has arrived at this point.
  EXPECT_FALSE(Battles::isSubmitListChanged) << "who leaves now isn't asked";
  world.Receive(PKS_ZC_SAVE_FAMILY_WAR_MEMBER{PKS_ZC_SAVE_FAMILY_WAR_MEMBER::RESULT::ERROR});

  // One minute past the end of the preparation. The open screen has to notice this by itself,
  // hiding the button and refusing taps on fighters.
  world.Saturday("19:51");
  world.Run(1);
  EXPECT_FALSE(screen["Sprite_Submit"].Shown());
  screen.Click("ListItem_BattleMember(Clone)");
  EXPECT_TRUE(world.Told("CantOptFamilyTeam"));
  screen.Click("Sprite_Close");
  world.Answer(true);
  // Leaving without a successful save throws the list away, so it can't turn up at the next
  // opening.
  EXPECT_TRUE(Battles::submitList.empty());
}

TEST(FamilyWar, MembersCanBeAskedForAgainAfterALostReplyAndAfterTheLastPage) {
  WarWorld world;
  Battles::OpenOptMember();
  Battles::OpenOptMember();
  EXPECT_TRUE(world.Sent<PKS_CZ_OPEN_FAMILY_WAR_MEMBER>());
  // While the first request waits for its reply, a second call sends nothing. After six seconds
  // without a reply, asking is possible again.
  EXPECT_FALSE(world.Sent<PKS_CZ_OPEN_FAMILY_WAR_MEMBER>());
  world.Run(6);
  Battles::OpenOptMember();
  EXPECT_TRUE(world.Sent<PKS_CZ_OPEN_FAMILY_WAR_MEMBER>());

  // With 30 members, page 3 is the last one. Asking for more then gives a notice, and closing the
  // panel makes the next request start at page 1.
  auto screen = world.MemberPage(3, 0);
  Battles::OpenOptMember();
  EXPECT_TRUE(world.Told("FamilyNoRecord"));
  screen.Click("Sprite_Close");
  Battles::OpenOptMember();
  EXPECT_EQ(world.Sent<PKS_CZ_OPEN_FAMILY_WAR_MEMBER>()->Page, 1);
}

TEST(FamilyWar, OnlyStayingInTheCircleScores) {
  Zone zone;
  zone.PrepareScreens();
  Battles::InitFromXML();
  // Each case gives the distance from the centre when collecting starts and when it ends. Exactly
  // 4 still counts, and 4.1 at either end spoils it.
  for (auto [from, to, scores] : {std::tuple(4.f, 4.f, true), {4.1f, 0.f, false}, {0.f, 4.1f, false}}) {
    zone[Zone::Me].m_position = {from, 0};
    Battles::CheckScoreRange();
    zone[Zone::Me].m_position = {to, 0};
    // A little longer than the collection takes, so that it has ended. The loading flag must fall
    // in the failed cases too, or the next collection couldn't begin.
    zone.Run(Battles::CenterCD + 0.2f);
    EXPECT_EQ(zone.Sent<PKS_CZ_COLLECT_ITEM>().has_value(), scores) << from << " to " << to;
    EXPECT_FALSE(Battles::isScoreLoading);
  }
}

TEST(FamilyWar, ARefusedCollectionScoresNothing) {
  WarWorld world;
  world.Saturday("20:05");
  world.Arrive();
  using Result = PKS_ZC_COLLECT_ITEM::RESULT;
  for (auto result : {Result::SUCCESS, Result::TIME_ERROR}) world.Receive(PKS_ZC_COLLECT_ITEM{result, 2, 0});
  // Only the successful answer adds the table's 10; counting both would give 20.
  EXPECT_EQ(Battles::myScore, 10);
}

TEST(FamilyWar, TheHudGoesFromTheCountdownToTheSettlement) {
  WarWorld world;
  world.Saturday("19:59");
  FamilyManager::RealTimeTitle = 4;
  auto hud = world.Arrive();
  EXPECT_FALSE(hud["root"].Shown());
  world.Saturday("20:00");
  world.Receive(PKS_ZC_FAMILY_WAR_BUFFS{.Buffs = {{5, 4000}, {7, 1000}}});
  world.Run(1);
  // One second of the twenty minutes has gone. Only the first digit of the seconds is compared, so
  // a few frames more or less don't matter.
  EXPECT_EQ(hud["Label_TimeValue"].Text().substr(0, 6), "19 : 5");
  for (const auto text : {"Label_F2Score", "Label_TimeValue", "Label_Value20", "Label_Collection"})
    EXPECT_TRUE(HidesNames::Covers(hud[text]->Position().XY())) << "names may cross " << text;
  // The fill grows with the time used: one second of 4000 milliseconds is 1000 / 4000 = 0.25. A
  // full sprite means that no buff is running.
  EXPECT_NEAR(hud["Sprite_F5"].Get<Sprite>()->FillAmount(), 0.25f, 0.02f);
  hud.Click("Sprite_Voice");
  EXPECT_EQ(hud.Get<Panel_FamilyBattle>()->VBState, Panel_FamilyBattle::VoiceBtnState::ListenDisable);

  world.Receive(
      PKS_ZC_FAMILY_WAR_REWARD{"Oak", 5, "Elm", 9, {{1, "Bo", 9, 1}, {7, "Anna", 5, 40}}, {}, {{3, 10}}, {}, 5, 0, 2});
  // The score arrives after the settlement here, and the HUD must stay hidden all the same.
  world.Receive(PKS_ZC_FAMILY_WAR_SORCE{1, "Oak", 5, 2, "Elm", 9});
  auto settlement = world.Screen("Panel_FamilyBattleSettleAccounts");
  EXPECT_FALSE(hud.Shown());
  EXPECT_EQ(settlement["Sprite_Victory"].Get<Sprite>()->SpriteName(), "fail");
  EXPECT_EQ(settlement["Sprite_No"].Get<Sprite>()->SpriteName(), "no.2");
  // Screen has already let half a second pass, so the player is taken out between 15.5 and 17.5
  // seconds after the result.
  world.Run(15);
  EXPECT_FALSE(world.Sent<PKS_CZ_LEAVE_DUNGEON>());
  world.Run(2);
  EXPECT_TRUE(world.Sent<PKS_CZ_LEAVE_DUNGEON>());
}

TEST(FamilyWar, TheFinalBeginsWithoutTheScoresAndBuffsOfTheSemiFinal) {
  WarWorld world;
  world.Saturday("20:19");
  auto hud = world.Arrive();
  world.Receive(PKS_ZC_FAMILY_WAR_SORCE{1, "Oak", 5, 2, "Elm", 9});
  world.Receive(PKS_ZC_ADD_FAMILY_WAR_BUFF{5, 4000});
  // The world's beginning between the two matches is what clears the semifinal's scores and buffs.
  // Without it the new arrival could still show Elm's 9 and a running buff.
  WorldBegins::FamilyWar();
  world.Saturday("21:00");
  world.Arrive();
  EXPECT_EQ(hud["Label_F2Score"].Text(), "0");
  EXPECT_EQ(hud["Sprite_F5"].Get<Sprite>()->FillAmount(), 1);
}

TEST(FamilyWar, ANewGameReadsItsOwnScoreFromTheRanking) {
  using War = FamilyBattleManager;
  WarWorld world;
  world.Saturday("20:01");
  world.Arrive();
  const int me = PLAYER::current_character_uid;
  // The player's entry is found by uid, not by its place: it is the second one here. Its 20
  // becomes the score, while the number of collections isn't taken from the ranking and stays 0.
  world.Receive(PKS_ZC_FAMILY_WAR_SORCE{1, "Oak", 5, 2, "Elm", 9, 0, {{8, "Ben", 30, 2}, {me, "Anna", 20, 1}}});
  EXPECT_EQ(std::pair(War::myScore, War::myCollection), std::pair(20, 0));
}

TEST(FamilyWar, CommandersSpeakAndTheOthersListen) {
  // Registers itself for as long as it lives. It is declared before the world and so destroyed
  // after it, which keeps it available while the world is taken down.
  struct Service : Voice {
    Service() { Use(this); }
    ~Service() override { Use(nullptr); }
    int begun = 0, stopped = 0, played = 0;
    OnRecorded recorded;
    int StartRecording(const std::string&) override {
      ++begun;
      return 0;
    }
    int StopRecording(OnRecorded then) override {
      ++stopped;
      // The callback is kept, not called, so a test can see whether the recording was wanted: an
      // empty one means that it is thrown away.
      recorded = then;
      return 0;
    }
    int Play(const std::string&, const std::string&, const std::string&, Callback<void(int)>) override {
      ++played;
      return 0;
    }
  } voice;
  WarWorld world;
  world.Saturday("20:05");
  FamilyManager::RealTimeTitle = 4;
  auto hud = world.Arrive();
  const auto hear = [&] {
    auto speech = MakeVoiceMsg(false, "order.amr", 2);
    speech->ChatType = DEF_CHAT::Type::Family;
    speech->playerInfo = ChatPlayer::Myself();
    speech->isLeft = true;
    TabChannelDataManager::QueueNotify(Shared<MsgBase>(speech.Get()), true);
    world.Frame(2);
  };
  // With title 4 a long press doesn't record. It acts like a tap and switches listening off, so
  // the order that follows isn't played; the next tap switches it on again.
  hud["Sprite_Voice"].Hold(0.2f);  // mutes
  hear();
  EXPECT_EQ(std::pair(voice.begun, voice.played), std::pair(0, 0));
  hud.Click("Sprite_Voice");
  hear();
  EXPECT_EQ(voice.played, 1);

  // The panel is closed and opened again with the new title, under which a long press records.
  UI::HidePanel<Panel_FamilyBattle>();
  FamilyManager::RealTimeTitle = 2;
  world.Arrive()["Sprite_Voice"].Hold(0.2f);
  EXPECT_TRUE(voice.recorded);

  world.Run(0.4f);
  // This touch begins and never ends. Hiding the panel in the middle must stop the recording
  // itself, or the microphone would stay in use.
  InputDevice::FeedTouch(0, TouchPhase::Began, hud["Sprite_Voice"].Pixel());
  world.Frame(2);
  UI::HidePanel<Panel_FamilyBattle>();
  EXPECT_EQ(std::pair(voice.begun, voice.stopped), std::pair(2, 2));
  EXPECT_FALSE(voice.recorded);  // it is dropped
}

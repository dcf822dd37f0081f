/*
 * Plays the server to the team features: messages go in through Receive, time passes through Run,
 * and the outcome is read from the labels on the screen, the static state in Teams and the
 * messages sent back. TeamWorld lays out the tables and a level 30 player, and its Lead puts that
 * player at the head of team 5. Asking for a sent message also takes it out, so a second question
 * for the same type finds only a newer one. Many waits are checked just before and just after they
 * end, which makes the order and length of the Run calls part of each test.
 */
#include "net/messages/teams.h"
#include "actors/zone.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/widgets/label.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/dungeon_store.h"
#include "features/teams/panel_team_full.h"
#include "features/teams/panel_team_invite.h"
#include "features/teams/panel_team_normal_dungeon.h"
#include "features/teams/panel_tower.h"
#include "features/teams/panel_tower_result.h"
#include "features/teams/panel_world_boss_res.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/teams/team_entries.h"
#include "features/teams/team_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"

namespace {

using Teams = TeamManager;
using Coins = CurrenciesType;
// These are scenes, which team messages carry as teamType. A dungeon has another id, found through
// the Stage table: scene 301 belongs to dungeon 9001, 302 to 10001, 402 to 12001 and 330 to 23001.
constexpr int MyUid = 77, Well = 301, Furnace = 302, Lair = 402, TowerScene = 330;

// The same struct serves as an entry in a member list and, when received alone, as the news that
// this member has joined.
PKS_ZC_TEAM_MEMBER Fellow(int uid) {
  return {.uid = uid, .level = 30, .charName = "fellow" + ToText(uid), .job = "", .isOnline = true, .faceUrl = ""};
}

// A zone with one small row for each table that the team screens read. The limits are kept low so
// that a test reaches them in a step or two: three people for the boss, two purchases a day, a
// tower of 10 waves.
struct TeamWorld : Zone {
  TeamWorld() {
    Table(R"(<idspace id="Stage"><row id="9001" Type="9" Scene="301"/> <row id="10001" Type="10" Scene="302"/>
      <row id="12001" Type="12" Scene="402" LeastPcCount="3"/> <row id="23001" Type="23" Scene="330"/></idspace>)");
    Table(R"(<idspace id="TeamBossNPC"><row id="12001" NPCID="1" MapID="401" MinLevel="20" MaxLevel="0"/></idspace>)");
    Table(R"(<idspace id="Zone"><row id="330" MaxScore="20" MaxCount="10"/></idspace>)");
    Table(R"(<idspace id="VIP"><row id="0" TeamNormalDungeonCount_1="3" TeamNormalDungeonBuyFreq_1="2"/></idspace>)");
    Table(R"(<idspace id="DungeonCost"><row id="1" TeamNormal_1="30"/> <row id="2" TeamNormal_1="60"/></idspace>)");
    // The entry without a colon is deliberate: the boss result has to find the factor of rank 2
    // despite it.
    Table(R"(<idspace id="ConstConfig"><row id="1" TeamBossRankFactor="1:3|2:1.5|broken"/></idspace>)");
    Table(R"(<idspace id="StringMessage"><row name="TeamCntBuy" chs="buy {0} {1}"/>
      <row name="TeamMemberCntInvalid" chs="at least {0}"/> <row name="JoinTeam" chs="{0}"/>
      <row name="LevelIs" chs="!"/></idspace>)");
    Table(R"(<idspace id="StringLabel"><row name="WorldBossResGold" chs="x{0}"/>
      <row name="cjdw" chs="found"/> <row name="tcld" chs="withdraw"/></idspace>)");
    TEXT::BindTable();
    TablesReady::DungeonMap();
    PLAYER::current_character_uid = MyUid;
    PLAYER::CurrentActorInfo()->level = 30;
    Open<Panel_PlayerInfoSimple>();
    Run(1);
    Hold(Coins::Diamond, 0);               // an empty purse is not refreshed
    TeamDungeonKind::Of(9).EntriesLeft();  // the day begins
    // The count is set after the first EntriesLeft call, so that the beginning of the day can't
    // replace the 1.
    Hold(Coins::TeamNormalDungeonCount_1, 1);
  }
  void Hold(Coins type, int count) { PLAYER::CurrentActorInfo()->currencies.Set(type, count); }
  // The player isn't in others: the captain is named by uid alone, and GetMemberCnt leaves the
  // player out as well. A scene of 0 gives a team that is meant for no dungeon.
  void Lead(int scene, List<PKS_ZC_TEAM_MEMBER> others = {}) {
    Receive(PKS_ZC_CREATE_TEAM{.result = 1, .teamID = 5, .teamType = scene, .captainUid = MyUid, .memberList = others});
  }
  // A frame passes first so that the labels have taken up the latest state. The whole text has to
  // match, not a part of it.
  bool Shows(std::string_view text) {
    Frame();
    return std::ranges::any_of(ui->AllBelow<Label>(false), [&](auto& label) { return label->Text() == text; });
  }
  // Finds the question by its exact text, climbs to the panel that holds it and clicks there, so
  // that several open boxes can't be mixed up. The pauses before and after let boxes come and go.
  // It returns right after the click, as that may change the widgets being walked through, and a
  // question that nobody asks fails the test.
  void Answer(std::string_view question, bool yes) {
    Run(0.4f);
    for (auto& label : ui->AllBelow<Label>(false))
      if (label->Text() == question) {
        Part(label->object->GetAbove<IPanel>()->object).Click(yes ? "Button_Yes" : "Button_No");
        return Run(0.4f);
      }
    ADD_FAILURE() << "nobody asks " << question;
  }
};

TEST(Teams, MembersComeAndGoAndTheLeadPassesOn) {
  TeamWorld world;
  world.Receive(Fellow(1));  // without a team these mean nothing
  world.Receive(PKS_ZC_PUBLISH_TEAM{.result = 1, .teamType = Well});
  world.Receive(PKS_ZC_TRANSFER_CAPTAIN{.result = 1, .newCaptainUid = MyUid});
  EXPECT_FALSE(Teams::InTeam() || Teams::IsPublished || Teams::IsCaptain());

  world.Lead(0, {Fellow(1), Fellow(2)});
  // A result of 1 means success. With 5 the lead must stay where it is, whatever newCaptainUid
  // says.
  world.Receive(PKS_ZC_TRANSFER_CAPTAIN{.result = 5, .newCaptainUid = 1});
  EXPECT_TRUE(Teams::IsCaptain());
  world.Receive(PKS_ZC_TRANSFER_CAPTAIN{.result = 1, .newCaptainUid = 1});
  EXPECT_FALSE(Teams::IsCaptain());
  // Going offline keeps the member in the team. The same message names the next captain, so member
  // 1 loses the lead along with the connection.
  world.Receive(PKS_ZC_TEAM_MEMBER_OFFLINE{.memberUid = 1, .captainUid = 2});
  EXPECT_FALSE(Teams::GetMember(1)->isOnline || Teams::GetMember(1)->isCaptain);
  world.Receive(PKS_ZC_MEMBER_QUIT_TEAM{.quitUid = 2, .captainUid = MyUid});
  EXPECT_TRUE(Teams::IsCaptain());
  // Only member 1 is left, since the player isn't counted.
  EXPECT_EQ(Teams::myTeam->GetMemberCnt(), 1);
  // A refused request to quit must not end the team on the client.
  world.Receive(PKS_ZC_QUIT_TEAM{.result = 20});
  EXPECT_TRUE(Teams::InTeam());
  // A kick that names the player's own uid ends the membership, while one for another uid would
  // concern that member only.
  world.Receive(PKS_ZC_KICK_TEAM_MEMBER{.result = 1, .kickUid = MyUid});
  EXPECT_FALSE(Teams::InTeam());
}

TEST(Teams, TheLatestNewsOfAMemberCounts) {
  TeamWorld world;
  world.Lead(0, {Fellow(1)});
  std::string young;
  // True means that somebody is too young: member 1 has level 30 and 31 is asked for. The player
  // is level 30 throughout, and the later false shows that the check looks at the others only.
  EXPECT_TRUE(Teams::CheckMemberLevel(31, 0, young));
  world.Receive(PKS_ZC_CHARACTER_INFO{.uid = 1, .id = 9, .name = "renamed", .jobID = "", .level = 31});
  EXPECT_FALSE(Teams::CheckMemberLevel(31, 0, young));
  EXPECT_TRUE(world.Shows("renamed"));
}

TEST(Teams, TheListBeginsWithTheOwnTeamAndHidesTheOtherCampsBossHunts) {
  TeamWorld world;
  PLAYER::campType = static_cast<Util::CampType>(1);
  world.Lead(Lair);
  // The fields are team, scene, captain, camp and members. The player is of camp 1, so team 2, a
  // boss hunt of camp 2, is dropped, while team 3 of the same camp stays because the Well is no
  // boss hunt. Team 5 moves from the end to the front.
  world.Receive(PKS_ZC_TEAM_TYPE_LIST{.teamList = {{1, Lair, 1, 1, {Fellow(1)}},
                                                   {2, Lair, 2, 2, {Fellow(2)}},
                                                   {3, Well, 3, 2, {Fellow(3)}},
                                                   {5, Lair, MyUid, 1, {Fellow(MyUid)}}}});
  std::vector<int> ids;
  for (auto& team : Teams::teamList) ids.push_back(team->teamID);
  EXPECT_EQ(ids, (std::vector{5, 1, 3}));
  // The own team's entry is the very object that myTeam points to, so later news of members shows
  // in the list too.
  EXPECT_EQ(Teams::teamList[0], Teams::myTeam);
  // The list is asked for again about every 30 seconds: not yet after 29, but by 31.
  world.Run(29);
  EXPECT_FALSE(world.Sent<PKS_CZ_TEAM_TYPE_LIST>());
  world.Run(2);
  EXPECT_EQ(world.Sent<PKS_CZ_TEAM_TYPE_LIST>()->teamType, Lair);
}

TEST(Teams, AnotherDungeonIsPublishedOnceTheOldOneIsWithdrawn) {
  TeamWorld world;
  world.Lead(Well);
  Teams::SetTeamType(Furnace);
  // Publishing waits for this answer. Choosing another dungeon only begins the withdrawal, and the
  // new scene has to be remembered until the server confirms it.
  world.Receive(PKS_ZC_UNPUBLISH_TEAM{.result = 1});
  EXPECT_EQ(world.Sent<PKS_CZ_PUBLISH_TEAM>()->teamType, Furnace);
}

// An application is refused by itself after 30 seconds. Applicant 2 asks at 0 and again at 20, so
// the end moves from 30 to 50. Answering applicant 1 takes 0.8 seconds, the next check falls at
// about 46 and finds nothing, and the one at about 56 finds the refusal.
TEST(Teams, EachApplicationHasATimeOfItsOwn) {
  TeamWorld world;
  world.Lead(0);
  world.Receive(PKS_ZC_ASK_JOIN_TEAM{.applyUid = 2, .applyName = "two"});
  world.Run(20);
  world.Receive(PKS_ZC_ASK_JOIN_TEAM{.applyUid = 2, .applyName = "two"});  // again: its time begins anew
  world.Receive(PKS_ZC_ASK_JOIN_TEAM{.applyUid = 1, .applyName = "one"});
  // The question is put together from JoinTeam, which is the bare name here, and LevelIs, which is
  // the exclamation mark.
  world.Answer("one!", true);
  EXPECT_TRUE(world.Sent<PKS_CZ_ANSWER_JOIN_TEAM>()->agree);
  world.Run(25);
  EXPECT_FALSE(world.Sent<PKS_CZ_ANSWER_JOIN_TEAM>());
  world.Run(10);
  const auto refusal = world.Sent<PKS_CZ_ANSWER_JOIN_TEAM>();
  EXPECT_TRUE(refusal && refusal->applyUid == 2 && !refusal->agree);
  EXPECT_FALSE(world.Shows("two!"));

  // Silence means the opposite here: a request to hand over the lead that nobody answers is agreed
  // to, while an application is refused.
  world.Receive(PKS_ZC_ASK_TRANSFER_CAPTAIN{});
  world.Run(31);
  EXPECT_TRUE(world.Sent<PKS_CZ_ANSWER_TRANSFER_CAPTAIN>()->agree);

  world.Receive(PKS_ZC_ASK_JOIN_TEAM{.applyUid = 3, .applyName = "three"});
  // Leaving drops the applications that wait, as the player can no longer answer for that team.
  world.Receive(PKS_ZC_QUIT_TEAM{.result = 1});
  world.Run(31);
  EXPECT_FALSE(world.Sent<PKS_CZ_ANSWER_JOIN_TEAM>());
}

TEST(Teams, AFullTeamEntersTheDungeonThatItIsPublishedFor) {
  TeamWorld world;
  world.Lead(Well, {Fellow(1), Fellow(2)});
  Teams::SetTeamType(Furnace);
  world.Receive(PKS_ZC_TEAM_TYPE_LIST{});  // the player looks at another lobby
  // The third fellow makes the team full, four with the player, and starts a countdown of 10
  // seconds. It must lead to 9001, the dungeon of the Well, and not to 10001, whose lobby the
  // captain is looking at.
  world.Receive(Fellow(3));
  world.Run(9.5f);
  EXPECT_FALSE(world.Sent<PKS_CZ_ENTER_DUNGEON>());
  world.Run(1.5f);
  EXPECT_EQ(world.Sent<PKS_CZ_ENTER_DUNGEON>()->DungeonId, 9001);
}

TEST(Teams, TheHudsButtonOpensTheTeamsOwnLobby) {
  TeamWorld world;
  world.Lead(Well, {Fellow(1)});
  // Looking elsewhere changes the chosen lobby but not the scene the team is published for, and
  // the button has to go by the latter. The dungeon id follows once the list has arrived.
  Teams::SetTeamType(Furnace);  // the captain looks at another lobby
  UI::GetPanel<Panel_PlayerInfoSimple>()->action->OnButton_TeamDungeon();
  EXPECT_EQ(world.Sent<PKS_CZ_TEAM_TYPE_LIST>()->teamType, Well);
  world.Receive(PKS_ZC_TEAM_TYPE_LIST{.teamList = {{5, Well, MyUid, 1, {Fellow(MyUid)}}}});
  EXPECT_EQ(Teams::dungeonID, 9001);
}

TEST(Teams, ApplicantsAreAnsweredDespiteAJourney) {
  TeamWorld world;
  world.Lead(0);
  world.Receive(PKS_ZC_ASK_JOIN_TEAM{.applyUid = 2, .applyName = "two"});
  world.Run(5);
  // The HUD goes away while the application waits. The 30 seconds must run on without it: 5 before
  // and 26 after.
  engine::Destroy(UI::GetPanel<Panel_PlayerInfoSimple>()->object);  // with its zone
  world.Run(26);
  const auto refusal = world.Sent<PKS_CZ_ANSWER_JOIN_TEAM>();
  EXPECT_TRUE(refusal && refusal->applyUid == 2 && !refusal->agree);
}

TEST(Teams, MessagesThatComeTooLateStartNothing) {
  TeamWorld world;
  world.Lead(Well, {Fellow(1), Fellow(2)});
  world.Receive(Fellow(3));
  // The full team has started its countdown, and losing the lead has to stop it. The 12 seconds go
  // past the 10 after which a captain would have entered.
  world.Receive(PKS_ZC_TRANSFER_CAPTAIN{.result = 1, .newCaptainUid = 1});
  world.Run(12);
  EXPECT_FALSE(world.Sent<PKS_CZ_ENTER_DUNGEON>());

  // A list that was asked for before entering must not open the lobby over a running dungeon.
  PLAYER::IsInDungeon = true;
  world.Receive(PKS_ZC_TEAM_TYPE_LIST{});
  EXPECT_FALSE(UI::IsPanelVisible<Panel_TeamNormalDungeon>());

  // The flag marks that the player is leaving the team for a wedding. A refused quit ends that
  // intention, or it would act on some later, unrelated departure.
  Teams::joinWeddingFlag.Begin();
  world.Receive(PKS_ZC_QUIT_TEAM{.result = 20});
  EXPECT_FALSE(Teams::joinWeddingFlag);
}

// An application is remembered until it is answered, and joining opens the lobby only while one is
// open. A refusal has to clear it, otherwise the next team, joined by invitation, would open the
// lobby as well.
TEST(Teams, TheLobbyOpensOnlyForWaitingApplicants) {
  using Lobby = Panel_TeamNormalDungeon;
  for (const bool refused : {true, false}) {
    TeamWorld world;
    Teams::Clear();
    // This creates the panel without showing it, so that IsPanelVisible tells whether joining has
    // opened it.
    UI::GetPanel<Lobby>();
    ASSERT_TRUE(Teams::AskJoinTeam(5, 0, false, Well));
    if (refused) world.Receive(PKS_ZC_ANSWER_ASK_JOIN_TEAM{.captainName = "fellow1"});
    world.Lead(Well, {Fellow(1)});  // that captain's team, or one that has invited the player later
    EXPECT_EQ(UI::IsPanelVisible<Lobby>(), !refused);
  }
}

TEST(Teams, ATeamThatIsGoneLeavesTheLobbyOnceItCantBeJoined) {
  TeamWorld world;
  Teams::Clear();
  Teams::NewTeamType = Well;
  world.Receive(PKS_ZC_TEAM_TYPE_LIST{.teamList = {{5, Well, 1, 1, {Fellow(1)}}}});
  ASSERT_TRUE(world.Shows("fellow1"));
  Teams::AskJoinTeam(5, 0, false, Well);
  // The failed attempt makes the client ask for the list again, and the empty answer removes the
  // row of the team that is gone.
  world.Receive(PKS_ZC_JOIN_TEAM{.result = 3});
  ASSERT_TRUE(world.Sent<PKS_CZ_TEAM_TYPE_LIST>());
  world.Receive(PKS_ZC_TEAM_TYPE_LIST{});
  EXPECT_FALSE(world.Shows("fellow1"));
}

// The buttons that lead out of a team lie where those were that lead into it, and the answer takes a while.
TEST(Teams, TappingOnAfterJoiningATeamDoesntLeaveIt) {
  // The first pass founds a team and the second joins one, as different buttons lie under the
  // finger in each.
  for (const bool founds : {true, false}) {
    TeamWorld world;
    Teams::Clear();
    Teams::NewTeamType = Well;
    world.Receive(PKS_ZC_TEAM_TYPE_LIST{.teamList = {{5, Well, 1, 1, {Fellow(1)}}}});
    const auto lobby = world.Open<Panel_TeamNormalDungeon>();
    world.Run(1.1f);
    // The position is taken before the team exists. Later taps go to the same pixel, whichever
    // button has moved there by then.
    const Vector2 pixel = lobby[founds ? "Sprite_Func" : "Sprite_Join"].Pixel();
    world.TapAt(pixel, 0.5f);
    if (founds) {
      EXPECT_TRUE(world.Sent<PKS_CZ_CREATE_TEAM>());
      world.Lead(Well);
    } else {
      EXPECT_TRUE(world.Sent<PKS_CZ_JOIN_TEAM>());
      world.Receive(
          PKS_ZC_CREATE_TEAM{.result = 1, .teamID = 5, .teamType = Well, .captainUid = 1, .memberList = {Fellow(1)}});
      world.Receive(PKS_ZC_TEAM_TYPE_LIST{.teamList = {{5, Well, 1, 1, {Fellow(1), Fellow(MyUid)}}}});
    }
    // Withdrawing and quitting both count, since the button that takes the place differs between
    // founder and member.
    const auto leaves = [&] { return world.Sent<PKS_CZ_UNPUBLISH_TEAM>() || world.Sent<PKS_CZ_QUIT_TEAM>(); };
    world.Frame();
    // The first two taps come too soon after the buttons have changed and must do nothing. The
    // third, after a pause, has to work: the guard may delay leaving but not prevent it.
    world.TapAt(pixel, 0.5f);
    world.TapAt(pixel, 1.1f);
    EXPECT_FALSE(leaves()) << founds;
    world.TapAt(pixel, 0.5f);
    EXPECT_TRUE(leaves()) << founds << ": it has seen where it is";
  }
}

TEST(Teams, WithoutAnEntryTheCaptainBuysOneOrGoesAnyway) {
  TeamWorld world;
  world.Hold(Coins::TeamNormalDungeonCount_1, 0);
  world.Hold(Coins::Diamond, 100);
  const auto enter = [] { EnterTeamDungeon(*PLAYER::GetDungeonInfo(9001), EnterFrom::Row); };
  // One purchase has been made today, so the next costs what row 2 of DungeonCost says, 60. The
  // second number in the question is the purchases made so far.
  world.Hold(Coins::TeamNormalDungeonBuyFreq_1, 1);
  enter();
  world.Answer("TeamCntNotEnough", true);
  world.Answer("buy 60 1", true);
  EXPECT_EQ(world.Sent<PKS_CZ_BUY_TEAM_DUNGEON_COUNT>()->dungeonType, 9);

  // VIP 0 may buy twice. There is no third row of costs, so the question still says 60, and the
  // refusal comes only after the yes, as a hint at a higher VIP level.
  world.Hold(Coins::TeamNormalDungeonBuyFreq_1, 2);  // all that are allowed
  world.Lead(Well);
  CheckEnterCount();
  world.Answer("TeamCntNotEnough", true);
  world.Answer("buy 60 2", true);
  world.Answer("TeamVIPLevel", false);
  EXPECT_FALSE(world.Sent<PKS_CZ_BUY_TEAM_DUNGEON_COUNT>() || world.Sent<PKS_CZ_ENTER_DUNGEON>());

  enter();
  // Saying no to a purchase isn't a cancellation: the player goes in without an entry.
  world.Answer("TeamCntNotEnough", false);
  EXPECT_TRUE(world.Sent<PKS_CZ_ENTER_DUNGEON>());
}

TEST(Teams, TheVaultHasItsEntriesAgainOnTheNextDay) {
  TeamWorld world;
  world.Table(R"(<idspace id="ConstConfig"><row id="1" TreasureTeamDungeonCount="2"/></idspace>)");
  world.Table(R"(<idspace id="RefershTiming"><row name="TreasureTeamDungeonCount_Times_Refresh" Timing1="05:00"/>
    </idspace>)");
  const auto left = [] { return TeamDungeonKind::Of(DEF_DUNGEON::TeamByKey).EntriesLeft(); };
  RefreshTimer::Sync("2027-03-01 12:00:00", "2027-03-01 12:00:00");
  world.Hold(Coins::TreasureTeamDungeonCount, 0);
  EXPECT_EQ(left(), 0);
  // Noon plus 17 hours and a second is 05:00:01 on the next day, just past the refresh.
  // EntriesLeft has to notice this itself when it is asked, as nothing else has run in between.
  world.clock.Advance(17 * 3600 + 1);  // no frame has passed since
  EXPECT_EQ(left(), 2);
}

TEST(Teams, ACallForHelpSellsOnlyItsOwnDungeonsEntries) {
  TeamWorld world;
  const auto call = [&](int scene) { world.Receive(PKS_ZC_NEED_TEAM_HELP{.charName = "a", .teamType = scene}); };
  // No stage has scene 999, so there is nothing to invite to and no popup opens.
  call(999);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_TeamInvite>());
  call(Well);
  Part popup(UI::GetPanel<Panel_TeamInvite>()->object);
  EXPECT_TRUE(popup["Sprite_Add"].Shown());
  world.Hold(Coins::TowerDungeonCount, 1);
  // The second call reuses the popup that is already open, so the button for buying entries, shown
  // for the Well, has to be hidden again for the tower.
  call(TowerScene);
  EXPECT_FALSE(popup["Sprite_Add"].Shown());
  world.Run(0.5f);
  popup.Click("Ignore");
  popup.Click("Sprite_Cancel");
  EXPECT_TRUE(world.Sent<PKS_CZ_IGNORE_TEAM_HELP>());
}

TEST(Teams, TheTowerCountsOneWaveAtATimeAndIsLeftOnce) {
  TeamWorld world;
  PLAYER::CurDungeonInfo = PLAYER::GetDungeonInfo(23001);
  world.Receive(PKS_ZC_DUNGEON_COUNT_DOWN{.Count = 6, .Score = 3});  // of a run that has been left
  EXPECT_FALSE(UI::IsPanelVisible<Panel_Tower>());
  PLAYER::IsInDungeon = true;
  // Time is in milliseconds and cut down to whole seconds: 3999 reads 3. A score of 20 equals
  // MaxScore, so nothing is lost and no warning shows.
  world.Receive(PKS_ZC_DUNGEON_COUNT_DOWN{.Count = 1, .Time = 3999, .Score = 20});
  Part overlay(UI::GetPanel<Panel_Tower>()->object);
  EXPECT_EQ(overlay["Label_Time"].Text(), "3");
  world.Run(0.5f);
  EXPECT_EQ(overlay["Warning"].Get<Widget>()->Alpha(), 0);
  world.Receive(PKS_ZC_DUNGEON_COUNT_DOWN{.Count = 2, .Time = 9000, .Score = 19});
  // It is now 1.2 seconds since the first wave began and 0.7 since the second. A countdown left
  // over from the first would have ticked by now and replaced the 9. The score of 19 is below the
  // full 20 and brings up the warning.
  world.Run(0.7f);
  EXPECT_EQ(overlay["Label_Time"].Text(), "9");
  EXPECT_GT(overlay["Warning"].Get<Widget>()->Alpha(), 0);

  TEAM_DEFEND_EXT_REWARD defence{.Score = 0, .Count = 7};
  // The player comes last, at rank 6 with 10 - 6 = 4 kills, and has to be found by uid.
  for (int rank = 1; rank <= 6; ++rank) defence.rankList.push_back({rank, 10 - rank, rank == 6 ? MyUid : rank, 0, "a"});
  world.Receive(PKS_ZC_DUNGEON_REWARD{.Rewards = {{3, 100}}, .StarState = "", .teamDefendReward = defence});
  Part result(UI::GetPanel<Panel_TowerResult>()->object);
  EXPECT_EQ(result["Label_WaveInfoValue"].Text(), "7/10");
  EXPECT_EQ(result["Label_MyKill"].Text(), "4");
  world.Run(0.5f);
  result.Click("Sprite_Rank");
  result.Click("Sprite_Rank");
  EXPECT_TRUE(result["FamilyReward"].Shown());
  result.Click("Sprite_Close");
  // The result also waits for longer than a player might look at it. Closing by hand and the time
  // running out must together send a single request to leave.
  world.Run(20);
  EXPECT_TRUE(world.Sent<PKS_CZ_LEAVE_DUNGEON>());
  EXPECT_FALSE(world.Sent<PKS_CZ_LEAVE_DUNGEON>());
}

TEST(Teams, TheWayToABossSaysWhatIsLacking) {
  TeamWorld world;
  PLAYER::curTBDInfo = TeamBossDungeon::OfMap(401);
  // Tries to enter and tells whether the reason appears. The checks have an order: a team, then
  // enough people, then the members' levels, then the camp.
  const auto refuses = [&](const char* why) {
    PLAYER::EnterTeamBossDungeon(PLAYER::BossChecks::WholeTeam);
    return world.Shows(why);
  };
  EXPECT_TRUE(refuses("Team_FAIL_NO_TEAM"));
  world.Lead(0, {Fellow(1)});
  EXPECT_TRUE(refuses("at least 3"));
  // With the player this makes three, the LeastPcCount of the boss stage, so the next obstacle is
  // named.
  world.Receive(Fellow(2));
  EXPECT_TRUE(refuses("NoCamp"));
  // The camp is still missing, but the level of 19, below MinLevel 20, is reported ahead of it.
  Teams::GetMember(2)->level = 19;
  EXPECT_TRUE(refuses("TeamMemberLvInvalid"));
  EXPECT_FALSE(world.Sent<PKS_CZ_ENTER_TEAM_BOSS_DUNGEON>());
}

TEST(Teams, ATeamThatSetsOffByItselfHearsWhyTheBossIsOutOfReach) {
  constexpr int TooFew = 26, Asleep = 29;
  TeamWorld world;
  world.Lead(Lair, {Fellow(1), Fellow(2)});
  world.Receive(Fellow(3));
  // Nobody presses a button: the countdown of the full team sends the request. The refusals that
  // follow must be explained all the same, with the required number taken from the stage.
  world.Run(11);
  EXPECT_EQ(world.Sent<PKS_CZ_ENTER_DUNGEON>()->DungeonId, 12001);
  world.Receive(PKS_ZC_ENTER_TEAM_BOSS_DUNGEON{.result = Asleep});
  EXPECT_TRUE(world.Shows("TeamBossClose"));
  world.Receive(PKS_ZC_ENTER_TEAM_BOSS_DUNGEON{.result = TooFew});
  EXPECT_TRUE(world.Shows("at least 3"));
}

TEST(Teams, TheBossResultCopesWithHugeDamageAndMissingParts) {
  TeamWorld world;
  world.Hold(Coins::Physical, 20);
  auto screen = world.Open<Panel_WorldBossRes>();
  screen->Init({.Rewards = {{3, 500}, {2, 5}}}, "dragon");
  EXPECT_EQ(screen["Label_GOLDValue1"].Text(), "500");
  // The 5 of kind 2 is what the fight has cost, so the held amount falls from 20 to 15.
  EXPECT_EQ(PLAYER::HeldCoin(Coins::Physical), 15);

  PKS_ZC_DUNGEON_REWARD::TEAM_BOSS_EXT_REWARD boss{.rank = 2, .heroName = "a"};
  // The damage adds up to 3,000,000,000, more than a signed 32-bit integer holds. The first has 2
  // of 3 parts, 66.6 percent, which is cut to 66. This reward has no coins at all, as the one
  // before had no boss part.
  boss.rankList = {{1, 2'000'000'000, 1, 1, "a"}, {2, 1'000'000'000, MyUid, 2, "me"}};
  screen->Init({.teamBossReward = boss}, "dragon");
  EXPECT_EQ(screen["Label_GoldTimes"].Text(), "x1.5");
  EXPECT_EQ(screen["Label_Tip"].Text(), "NoDamage");
  EXPECT_TRUE(screen["Rank"]["value"].Text().ends_with("(66%)"));
}

}  // namespace

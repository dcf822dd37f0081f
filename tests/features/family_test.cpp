/*
 * Checks how the family's data and screens follow the server's messages, and which of the player's
 * taps become requests. OpenHome brings up the family's page with the given members, the player
 * being uid 7; Receive then changes what FamilyManager shares, above all CurInfo, and the open
 * panels are read afterwards, often after a few frames. Sent takes out the message it returns, so
 * some tests empty it in a loop to know that a later request is new. The tests of practice,
 * blessing and help also set tables, counters and static flags, which must be in place before the
 * step that reads them.
 */
#include "net/messages/family.h"
#include "engine/controls/input_field.h"
#include "engine/platform/storage.h"
#include "features/family/panel_family_bless.h"
#include "features/family/panel_family_create.h"
#include "features/family/panel_family_detail.h"
#include "features/family_world.h"
#include "features/items/panel_item_detail.h"
#include "features/items/panel_package_new.h"
#include "net/messages/world.h"
#include "net/net.h"
#include "notify/red_event_manager.h"
#include "player/coin.h"
#include "player/inventory.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/panel_stack.h"
#include "ui/purchase.h"
#include "ui/tab_bar.h"
#include "ui/text_format.h"

namespace {
using Kin = FamilyWorld;

std::vector<int> MemberOrder() {
  std::vector<int> uids;
  for (auto& member : FamilyManager::GetMemberList(*FamilyManager::CurInfo)) uids.push_back(member->Uid);
  return uids;
}
// A page of applicants with consecutive ids. The total is what the server claims to have and may
// exceed the page, which is how a test makes a further page necessary.
PKS_ZC_FAMILY_APPLY_LIST Applicants(int first, int count, int total) {
  PKS_ZC_FAMILY_APPLY_LIST list{.applyCount = total};
  for (int uid = first; uid < first + count; ++uid) list.list.push_back({uid, "A", "Knight", 1, 1, "", ""});
  return list;
}
}  // namespace

TEST(Family, OnlineMembersComeFirstThenTheRestByContribution) {
  Kin world;
  // Of those online, 3 leads although it has contributed only 1, so contribution isn't what counts
  // first there. Those offline follow with 90 before 10, and 1 stands before 5 where both have 10.
  world.OpenHome({Kin::Member(7, 4, 5), Kin::Member(1, 1, 10, false), Kin::Member(2, 4, 90, false),
                  Kin::Member(3, 2, 1), Kin::Member(4, 4, 8), Kin::Member(5, 3, 10, false)});
  EXPECT_EQ(MemberOrder(), (std::vector{3, 4, 7, 2, 1, 5}));
}

TEST(Family, TheNextLevelAndTheLastLogin) {
  Kin world;
  FamilyInfo family;
  // What is held counts, not just the level: at level 2, 300 leads to 500, but 600 is past that
  // and leads to 900. Beyond the last step, 950 returns itself, so held and next are equal.
  for (auto [level, held, next] : {std::tuple(2, 300, 500), {2, 600, 900}, {3, 950, 950}}) {
    family.Level = level;
    family.HistoryContribution = held;
    EXPECT_EQ(family.NextLevelContribution(), next);
  }
  // Times are cut down, not rounded: 719 hours are 29 days and 23 hours, and 720 make 30 days,
  // which is a month. A login that seems to lie in the future, -5, counts as just now.
  for (auto [hours, text] : {std::pair(0.01, "JustNow"),
                             {-5, "JustNow"},
                             {2.1, "2HOURSBEFORE"},
                             {719, "29DAYSBEFORE"},
                             {720, "1MONTHBEFORE"}})
    EXPECT_EQ(UI::TimeAgo(RefreshTimer::GetSyncTime().AddHours(-hours)), text);
}

TEST(Family, ApplyingToAllHasItsPause) {
  Kin world;
  // A stored time that can't be read must not hold up the first application.
  Store::SetText("ApplyTime", "damaged");
  // The steps add up: at 590 the pause still holds, at 590 + 20 = 610 it is over.
  for (auto [after, sent] : {std::pair(0, true), {590, false}, {20, true}}) {
    world.clock.Advance(after);
    FamilyManager::RequsetApplyFamily(0);
    EXPECT_EQ(world.Sent<PKS_CZ_JOIN_FAMILY>().has_value(), sent) << after;
  }
  // An application to a single family goes out at once, although one to all has just been sent.
  FamilyManager::RequsetApplyFamily(5);
  EXPECT_EQ(world.Sent<PKS_CZ_JOIN_FAMILY>()->fid, 5);
}

TEST(Family, FoundingChecksGoldNameAndDeclaration) {
  Kin world;
  world.Hold(CurrenciesType::GOLD, 500);
  auto form = world.Open<Panel_FamilyCreate>();
  world.Run(0.5f);
  // Fills in the form, presses the button and tells whether a request went out. The request is
  // taken out, so each call sees only its own.
  const auto submit = [&](std::string_view name, int declared) {
    form["Input_Title"].Get<Input>()->SetValue(name);
    form["Input_Word"].Get<Input>()->SetValue(std::string(declared, 'x'));
    form.Click("Sprite_Create");
    return world.Sent<PKS_CZ_CREATE_FAMILY>().has_value();
  };
  // With two for a Chinese character and one for a letter, this name counts 3 and the next one 11,
  // and both are refused. The five characters further down make 10 and pass.
  EXPECT_FALSE(submit("家a", 0));
  EXPECT_FALSE(submit("abcdefghijk", 0));
  // Here the declaration is at fault: 26 characters are one too many, and 25 are accepted below.
  EXPECT_FALSE(submit("一家", 26));
  EXPECT_TRUE(submit("五个字的家", 25));
  // A result other than 1 is a refusal, so the form stays open for another try, with the name
  // emptied.
  world.Receive(PKS_ZC_CREATE_FAMILY{.result = 42});
  EXPECT_TRUE(form.Shown());
  EXPECT_EQ(form["Input_Title"].Get<Input>()->Value(), "");
  // One less than the 500 that were enough before.
  world.Hold(CurrenciesType::GOLD, 499);
  EXPECT_FALSE(submit("一家", 0));
}

TEST(Family, TheLeadMovesWithItsRights) {
  Kin world;
  auto page = world.OpenHome({Kin::Member(7, 1), Kin::Member(8, 4)});
  EXPECT_TRUE(page["Sprite_Edit"].Shown());
  // One message carries both changes: member 8 gets title 1 and the player falls to 4. The open
  // page must lose its edit button without being opened again.
  world.Receive(PKS_ZC_ASSIGN_FAMILY_TITLE{.result = 1, .memberUid = 8, .memberTitle = 1, .myTitle = 4});
  EXPECT_EQ(FamilyManager::CurInfo->TopOne->Uid, 8);
  EXPECT_FALSE(page["Sprite_Edit"].Shown());
  EXPECT_FALSE(FamilyManager::MayAccept());
  page.Click("ListItem_FamilyMem(Clone)");
  auto menu = world.Screen("Panel_FamilyMemOp");
  // Chatting needs no office, but sending a member away does.
  EXPECT_TRUE(menu["Sprite_Chat"].Shown());
  EXPECT_FALSE(menu["Sprite_MoveAway"].Shown());
}

TEST(Family, TheApplicantsDotEndsWithTheRightToDecide) {
  Kin world;
  RedEventManager::Init();
  const auto isMarked = [&] {
    // The mark is not expected at once, so it is read only after this run.
    world.Run(0.6f);
    return RedEventManager::Node("Family")["Apply"];
  };
  world.OpenHome({Kin::Member(7, 1), Kin::Member(8, 4)});
  world.Receive(PKS_ZC_NEW_FAMILY_APPLICANT{.applyUid = 100});
  EXPECT_TRUE(isMarked());
  // The applicant is still waiting, but the mark is only for those who may decide, and title 4 may
  // not.
  world.Receive(PKS_ZC_FAMILY_NOTIFY{.fild = Kin::Home, .title = 4, .level = 2});  // the lead has been handed over
  EXPECT_FALSE(isMarked());
}

TEST(Family, ApplicationsComeInPagesAndBecomeMembers) {
  Kin world;
  world.OpenHome({Kin::Member(7, 1), Kin::Member(8, 4)}).Click("Sprite_ApplyList");
  const auto& family = *FamilyManager::CurInfo;
  world.Receive(Applicants(100, 20, 22));
  // Takes out the request that opening the list has sent, so the next look finds the one for the
  // following page.
  world.Sent<PKS_CZ_FAMILY_APPLY_LIST>();
  FamilyManager::SendRequsetNextApplyList();
  EXPECT_EQ(world.Sent<PKS_CZ_FAMILY_APPLY_LIST>()->page, 1);
  // Applicant 119 was already on the first page, 100 to 119, and must not be listed twice: 20 + 3
  // - 1 = 22.
  world.Receive(Applicants(119, 3, 22));
  EXPECT_EQ(family.ApplyList.Count(), 22);

  world.Receive(PKS_ZC_FAMILY_APPLICATION_AGREE{1, 7, {Kin::Member(100, 4, 0, false)}, {100}});
  // With result 37 the applicant leaves the list but joins nobody. So the list falls by two to 20,
  // while the members grow only by 100, to 3, of whom 2 are online.
  world.Receive(PKS_ZC_FAMILY_APPLICATION_AGREE{37, 7, {Kin::Member(101, 4)}, {101}});
  EXPECT_EQ(std::tuple(family.ApplyList.Count(), family.TotalMemCnt, family.OnlineCnt), std::tuple(20, 3, 2));
  // The expected total has to shrink along with the list. If it stayed at 22, the 20 left would
  // look incomplete and another page would be asked for.
  FamilyManager::SendRequsetNextApplyList();
  EXPECT_FALSE(world.Sent<PKS_CZ_FAMILY_APPLY_LIST>());
  world.Receive(PKS_ZC_KICK_FAMILY_MEMBER{1, 100});
  // Member 100 was offline, so the total falls but the number online does not.
  EXPECT_EQ(std::pair(family.TotalMemCnt, family.OnlineCnt), std::pair(2, 2));
}

TEST(Family, TheListOfApplicantsStaysClosedWhenALateAnswerComes) {
  Kin world;
  auto home = world.OpenHome({Kin::Member(7, 1), Kin::Member(8, 4)});
  const auto isOpen = [] { return UI::IsPanelVisible("Panel_FamilyApplyList"); };
  home.Click("Sprite_ApplyList");
  world.Receive(Applicants(100, 1, 1));
  ASSERT_TRUE(isOpen());
  world.Receive(PKS_ZC_NEW_FAMILY_APPLICANT{.applyUid = 101});
  world.Frame(2);  // it asks who that is
  UI::FindPanel("Panel_FamilyApplyList")->OnButtonClose();
  // This answers a question asked while the list was open. It may update the data but must not
  // bring the list back.
  world.Receive(Applicants(100, 2, 2));
  EXPECT_FALSE(isOpen());
  world.Receive(PKS_ZC_FAMILY_APPLICATION_AGREE{1, 7, {Kin::Member(100, 4)}, {100}});
  EXPECT_FALSE(isOpen());
  // Closing must not block the list for good: when the player asks for it again, the answer opens
  // it.
  home.Click("Sprite_ApplyList");
  world.Receive(Applicants(101, 1, 1));
  EXPECT_TRUE(isOpen());
}

TEST(Family, RepliesAfterLeavingChangeNothing) {
  Kin world;
  world.OpenHome({Kin::Member(7, 4), Kin::Member(8, 1)});
  world.Receive(PKS_ZC_QUIT_FAMILY{.result = 1});
  // -1 stands for no family, the same value a notice carries when the family is dissolved.
  EXPECT_EQ(FamilyManager::RealTimeFamilyId, -1);
  // These answers belong to requests made before leaving and find no CurInfo, so each handler has
  // to cope with its absence. The practice must not open its screen either.
  EXPECT_NO_THROW({
    world.Receive(Applicants(1, 1, 1));
    world.Receive(PKS_ZC_FAMILY_APPLICATION_AGREE{1, 7, {Kin::Member(9, 4)}, {9}});
    world.Receive(PKS_ZC_ASSIGN_FAMILY_TITLE{1, 8, 2, 4});
    world.Receive(PKS_ZC_KICK_FAMILY_MEMBER{1, 8});
    world.Receive(PKS_ZC_FAMILY_CONTENT_EDIT{1, 1, "late"});
    world.Receive(PKS_ZC_FAMILY_PRACTICE_INFO{});
  });
  EXPECT_FALSE(FamilyManager::CurInfo);
  EXPECT_FALSE(UI::IsPanelVisible("Panel_FamilyPractice"));
}

TEST(Family, AnExpelledMemberSeesTheOtherFamiliesInstead) {
  Kin world;
  world.OpenHome({Kin::Member(7, 4), Kin::Member(8, 1)}).Click("Sprite_ApplyList");
  world.Receive(Applicants(100, 1, 1));
  while (world.Sent<PKS_CZ_FAMILY_INFO>()) continue;
  // Earlier requests have been emptied out above, so the one found at the end must come from the
  // expulsion.
  world.Receive(PKS_ZC_QUIT_FAMILY{.result = 1, .kicked = true});
  world.Run(0.5f);
  EXPECT_FALSE(UI::IsPanelVisible("Panel_FamilyApplyList"));
  EXPECT_TRUE(world.Sent<PKS_CZ_FAMILY_INFO>());
}

TEST(Family, NothingOfADissolvedFamilyStaysOpen) {
  Kin world;
  world.OpenHome({Kin::Member(7, 4), Kin::Member(8, 1)});
  UI::SetVisiblePanel<Panel_FamilyBless>(true);
  // A question lies on top of the family's own screen, and both have to close.
  UI::AskToPay("");
  world.Receive(PKS_ZC_FAMILY_NOTIFY{.fild = -1, .title = 9999, .level = -1});
  EXPECT_FALSE(FamilyManager::CurInfo);
  const auto open = UI::OpenScreens();
  // Stops the test here if the count is wrong, since the next line reads the first entry.
  ASSERT_EQ(open.size(), 1u);
  EXPECT_EQ(open[0], UI::FindPanel("Panel_Camp"));
}

TEST(Family, LosingAnOfficeClosesItsMenuAndQuestion) {
  Kin world;
  const auto mine = world.OpenHome({Kin::Member(7, 1), Kin::Member(8, 4)})["ListItem_FamilyMem(Clone)"];
  // The second row is the other member, over whom the lead has power.
  Part(mine->Parent()->Child(1)).Click("Sprite_Bg");
  world.Screen("Panel_FamilyMemOp").Click("Sprite_MoveAway");
  // The reference turns empty when the panel is destroyed, which is how the check below knows that
  // the question is gone and not merely hidden.
  const Ref<IPanel> question = UI::OpenScreens().back();
  world.Receive(PKS_ZC_FAMILY_NOTIFY{.fild = Kin::Home, .title = 4, .level = 2});
  world.Frame(2);
  EXPECT_FALSE(question);
  EXPECT_FALSE(UI::IsPanelVisible("Panel_FamilyMemOp"));
  EXPECT_FALSE(FamilyManager::PlayerIsTop());
}

TEST(Family, OpenScreensFollowWhatOthersDecide) {
  Kin world;
  world.OpenHome({Kin::Member(7, 4), Kin::Member(8, 1)}).Click("Sprite_ApplyList");
  world.Receive(Applicants(100, 1, 1));
  while (world.Sent<PKS_CZ_FAMILY_APPLY_LIST>()) continue;
  EXPECT_FALSE(FamilyManager::MayAccept());
  // Title 2 may decide on applicants and title 4 may not, so this is a promotion with both screens
  // open.
  world.Receive(PKS_ZC_FAMILY_NOTIFY{.fild = Kin::Home, .title = 2, .level = 2});
  world.Receive(PKS_ZC_NEW_FAMILY_APPLICANT{.applyUid = 101});
  while (world.Sent<PKS_CZ_FAMILY_INFO>()) continue;
  // The requests were emptied before these frames, so what is found now was sent by the screens'
  // own refresh.
  world.Frame(2);
  EXPECT_TRUE(FamilyManager::MayAccept());
  EXPECT_TRUE(world.Sent<PKS_CZ_FAMILY_INFO>()) << "the page with the new rank";
  EXPECT_TRUE(world.Sent<PKS_CZ_FAMILY_APPLY_LIST>()) << "who else wants to join";
}

TEST(Family, AHalfWrittenAnnouncementOutlastsWhatTheServerTells) {
  Kin world;
  // The later message repeats these members, so that only the family's texts differ.
  const List<PKS_ZC_FAMILY_MEMBER_INFO> members{Kin::Member(7, 1), Kin::Member(8, 4)};
  world.OpenHome(members);
  Part page(Panel_FamilyDetail::Shown()->object);
  // The second tab holds the announcement; the first one's text is the "Welcome" that the next
  // test saves.
  page["Texts"].Get<TabBar>()->Choose(1);
  page.Click("Sprite_Edit");
  page["Input_Word"].Get<Input>()->SetValue("To all");
  // New texts arrive in the middle of the typing. The field must keep what the player wrote, while
  // the page remembers the new text for later.
  world.Receive(
      PKS_ZC_FAMILY_DETAIL_INFO{Kin::Anna, Kin::Home, 2, 2, "", 300, "Welcome", "At nine", 2, "Oak", members});
  world.Run(0.5f);
  EXPECT_TRUE(page["Input_Word"].Shown());
  EXPECT_EQ(page["Input_Word"].Get<Input>()->Value(), "To all");
  page.Click("Sprite_Cancel");
  // Cancelling shows what the server told last, not the text from before the editing.
  EXPECT_EQ(page["Label_Word"].Text(), "At nine");
}

TEST(Family, SavingWhatWasNotChangedLosesNothing) {
  Kin world;
  world.OpenHome({Kin::Member(7, 1), Kin::Member(8, 4)});
  Part page(Panel_FamilyDetail::Shown()->object);
  page.Click("Sprite_Edit");
  page.Click("Sprite_Confirm");
  // The field has to be filled with the current text when editing starts; otherwise confirming at
  // once would erase it.
  EXPECT_EQ(world.Sent<PKS_CZ_FAMILY_CONTENT_EDIT>()->content, "Welcome");
}

TEST(Family, RefusalsAreNeverShownAsSuccess) {
  Kin world;
  // Result 1 alone is success. 25 has a text of its own, and 2 shows that the others fall back to
  // a general one.
  for (auto [result, text] : {std::pair(1, "FamilyUnlockSuccess"), {25, "DiamondNotEnough"}, {2, "ErrorCode"}}) {
    world.Receive(PKS_ZC_UNFREEZE_FAMILY_CONTRIBUTION{.result = result});
    EXPECT_TRUE(world.Told(text)) << result;
  }
  // The search did find a family, but one of another camp, so the player gets a message in place
  // of a result.
  world.Receive(PKS_ZC_SEARCH_FAMILY{
      .camp = 2, .info = PKS_ZC_FAMILY_SIMPLE_INFO{3, "Far", "", "", 1, 1, 1, "", false, 1, 0, 0, 0, ""}});
  EXPECT_TRUE(world.Told("FamilyIsEmermy"));
}

TEST(Family, ContributionFollowsTheCounters) {
  using enum CurrenciesType;
  Kin world;
  world.OpenHome({Kin::Member(7, 4, 50), Kin::Member(8, 1)});
  const auto totals = [] {
    return std::tuple(FamilyManager::CurMemInfo->Contribution, FamilyManager::CurMemInfo->HistoryContribution,
                      FamilyManager::CurInfo->HistoryContribution);
  };
  // The counter goes from 50 to 20. What is left to spend follows it, while the member's history
  // stays at 50.
  PLAYER::RefreshCoinTask(FamilyContribution, 50, 20);
  EXPECT_EQ(totals(), std::tuple(20, 50, 270));
  // Ten leave the frozen counter and then appear in the other one, 20 to 30. They were earned
  // before, so neither history may grow; the frozen counter has to be told first for this to be
  // seen.
  PLAYER::RefreshCoinTask(FamilyFreezeContribution, 10, 0);
  PLAYER::RefreshCoinTask(FamilyContribution, 20, 30);
  EXPECT_EQ(totals(), std::tuple(30, 50, 270));
}

// Its screen takes two answers to open: the family's page, and what has been practised.
TEST(FamilyPractice, ABookOpensNothingAfterTheBackKey) {
  constexpr int Book = 600;
  enum Pressed { BeforeThePage, BeforeThePractice, Never };
  // The back key is pressed while one answer or the other is awaited, or not at all. Each case has
  // a world of its own, so no request is carried over.
  for (const auto pressed : {BeforeThePage, BeforeThePractice, Never}) {
    Kin world;
    NET::Init();
    world.Table(R"(<idspace id="Card"><r id="600" Type="3" ItemType="106" IsVisible="1" pileMaxNum="9"/></idspace>)");
    world.Table(R"xml(<idspace id="SkipPushUIStack"><row name="Panel_Wait(Clone)"/></idspace>)xml");
    world.OpenHome({Kin::Member(7, 1)});
    // Closed here so that the last check can tell whether using the book brings this panel up.
    UI::HidePanel<Panel_Camp>();
    auto bag = world.Open<Panel_PackageNew>();
    auto item = UI::GetPanel<Panel_ItemDetail>();
    item->Init(world.Give(1, Book, 2), {}, nullptr);
    item->SetVisible(true);
    // Using the book asks for the family's page first and for the practice only once that has
    // come.
    item->OnFamilyParcticeUse();
    world.Run(0.2f);
    if (pressed == BeforeThePage) UI::CloseCurOpenPanel();
    world.Receive(
        PKS_ZC_FAMILY_DETAIL_INFO{Kin::Anna, Kin::Home, 2, 2, "", 300, "", "", 1, "Oak", {Kin::Member(7, 1)}});
    const bool asks = world.Sent<PKS_CZ_FAMILY_PRACTICE_INFO>().has_value();
    EXPECT_EQ(asks, pressed != BeforeThePage);
    if (pressed == BeforeThePractice) UI::CloseCurOpenPanel();
    // The answer is sent only if it was asked for, as a server would do.
    if (asks) world.Receive(PKS_ZC_FAMILY_PRACTICE_INFO{});
    world.Run(0.5f);
    EXPECT_EQ(UI::IsPanelVisible("Panel_FamilyPractice"), pressed == Never);
    EXPECT_FALSE(UI::IsPanelVisible<Panel_Camp>());
  }
}

TEST(FamilyPractice, BooksAreUsedBeforeGoldAndResultsFindTheirEntry) {
  Kin world;
  world.Table(R"(<idspace id="FamilyPractice"><row id="1" goldCost="25000" matId="9" FamilyPracticeProp1="1"/>
                   <row id="2" FamilyPracticeProp1="2" addProp1="5"/><row id="3"/><row id="4" FamilyPracticeProp1="4"/></idspace>)");
  world.Table(R"(<idspace id="Card"><row id="9" Type="3" IsVisible="1"/></idspace>)");
  world.Hold(CurrenciesType::GOLD, 250000);
  world.Hold(CurrenciesType::FamilyContribution, 49);
  auto society = world.OpenHome({Kin::Member(7, 1)});
  // No row has the id 99, so this entry must be passed over without disturbing the one after it.
  world.Receive(PKS_ZC_FAMILY_PRACTICE_INFO{.list = {{99, 5}, {1, 3}}});
  auto screen = world.Screen("Panel_FamilyPractice");
  EXPECT_FALSE(society.Shown());
  EXPECT_EQ(screen["Label_Exp"].Text(), "3/10");
  // 25000 / 10000 = 2.5, with the unit put behind it.
  EXPECT_EQ(screen["Label_OneCost"].Text(), "2.5FamilyPracticeMat");
  // The 49 held are too few for ten times but enough for one, so the single practice below goes
  // through.
  screen.Click("Sprite_Ten");
  EXPECT_TRUE(world.Told("FamilyContributionNotEnough"));
  screen.Click("Sprite_One");
  EXPECT_FALSE(world.Sent<PKS_CZ_FAMILY_PRACTICE>()->useItem);
  // Nine books are one too few for ten times. The missing one isn't made up with gold; the whole
  // request is refused.
  world.Give(1, 9, 9);
  screen.Click("Sprite_Ten");
  EXPECT_TRUE(world.Told("FamilyMatTenNotEnough"));
  screen.Click("Sprite_One");
  EXPECT_TRUE(world.Sent<PKS_CZ_FAMILY_PRACTICE>()->useItem);

  const auto first = FamilyManager::PracticeList.At(1);
  // Another entry is chosen while the result for the first is on its way. The result must find its
  // entry by id, so the second keeps its 0.
  Part(screen["Grid"]->Child(1)).Click();
  EXPECT_TRUE(screen["Lock"].Shown());
  world.Receive(PKS_ZC_FAMILY_PRACTICE{.result = 1, .id = 1, .exp = 22});
  EXPECT_TRUE(world.Told("FamilyPracticeUP"));
  EXPECT_EQ(std::tuple(first->Level, first->IsLastLevel, FamilyManager::PracticeList.At(2)->Exp),
            std::tuple(3, true, 0));
  first->Exp = 52;
  // Exp was set by hand, and the level with what depends on it is worked out only here. The 4
  // expected for BaseProp is the value in row 4, the last of the table.
  first->GetInfo();
  EXPECT_EQ(std::tuple(first->IsFinalLastLevel, first->IsLastLevel, first->BaseProp), std::tuple(true, false, 4));
}

TEST(FamilyPractice, TappingOnAfterTheLastBookPaysNoGold) {
  Kin world;
  world.Table(
      R"(<idspace id="FamilyPractice"><row id="1" goldCost="5500" matId="9" FamilyPracticeProp1="1"/></idspace>)");
  world.Table(R"(<idspace id="Card"><row id="9" Type="3" IsVisible="1"/></idspace>)");
  world.Hold(CurrenciesType::GOLD, 250000);
  world.Hold(CurrenciesType::FamilyContribution, 50);
  world.Give(1, 9, 1);
  world.OpenHome({Kin::Member(7, 1)});
  world.Receive(PKS_ZC_FAMILY_PRACTICE_INFO{.list = {{1, 3}}});
  auto screen = world.Screen("Panel_FamilyPractice");
  world.Run(1);
  // The taps go to this place on the screen, as those of a player who keeps a finger there and
  // doesn't look at the price.
  const Vector2 once = screen["Sprite_One"].Pixel();
  world.TapAt(once, 0.1f);
  EXPECT_TRUE(world.Sent<PKS_CZ_FAMILY_PRACTICE>()->useItem);
  // The book is gone before the result comes, so the price has changed to gold by the time of the
  // next tap.
  PLAYER::RemoveCard(1);
  world.Receive(PKS_ZC_FAMILY_PRACTICE{.result = 1, .id = 1, .exp = 4});
  world.Run(0.3f);
  // This tap was still meant for a book. It must send nothing at all, since a request now would
  // spend gold.
  world.TapAt(once, 1.1f);
  EXPECT_FALSE(world.Sent<PKS_CZ_FAMILY_PRACTICE>());
  // The hold applies once, to the change from books to gold. Both of these taps pay, though they
  // follow each other quickly.
  for (int i = 0; i < 2; ++i) {
    world.TapAt(once, 0.1f);
    EXPECT_FALSE(world.Sent<PKS_CZ_FAMILY_PRACTICE>()->useItem) << "who has seen the price may pay it, also fast";
    world.Receive(PKS_ZC_FAMILY_PRACTICE{.result = 1, .id = 1, .exp = 5 + i});
    world.Run(0.3f);
  }
}

TEST(FamilyBless, PricesFollowTheUsesAndClosingLeadsBack) {
  using enum CurrenciesType;
  Kin world;
  world.Table(
      R"(<idspace id="FamilyBlessRest"><row id="1" gold="100" diamond="5"/><row id="2" gold="200"/></idspace>)");
  world.Table(
      R"(<idspace id="FamilyBlessUnlock"><row id="1" range="10" cost="3"/><row id="2" range="20" cost="7"/></idspace>)");
  auto society = world.OpenHome({Kin::Member(7, 1)});
  // Two uses left means the first price, one left the second, and with none left the last row
  // stays. Frozen amounts below 10 cost 3, while 10 already belongs to the next range; 99 is
  // beyond the last one and keeps its price of 7.
  for (auto [left, frozen, price, thaw] : {std::tuple(2, 9, "100", "3"), {1, 10, "200", "7"}, {0, 99, "200", "7"}}) {
    world.Hold(FamilyBlessGold, left);
    world.Hold(FamilyFreezeContribution, frozen);
    auto screen = world.Open<Panel_FamilyBless>();
    EXPECT_EQ(screen["Gold"]["amount"].Text(), price);
    EXPECT_EQ(screen["Frozen"]["amount"].Text(), thaw);
    EXPECT_FALSE(society.Shown());
    screen->SetVisible(false);
    EXPECT_TRUE(society.Shown());
  }

  // Static, so that the lambda can set it without a capture and it outlives the test's scope if
  // the event is called later.
  static bool questGoesOn = false;
  UI::GetPanel<Panel_Camp>()->OnCloseEvent = [] { questGoesOn = true; };
  // Tells the family's page to open the blessing as soon as it comes. The quest may go on only
  // when that is closed, not when it covers the page.
  FamilyManager::BlessOpenInQuest = true;
  world.OpenHome({Kin::Member(7, 1)});
  EXPECT_FALSE(questGoesOn);
  world.Screen("Panel_FamilyBless").Click("Sprite_Close");
  EXPECT_TRUE(questGoesOn);
  EXPECT_FALSE(society.Shown());

  UI::SetVisiblePanel<Panel_Camp>(true);
  FamilyManager::BlessOpenInQuest = true;
  // Leaving before the page has come must drop the wish to open the blessing, or it would spring
  // up at the next visit.
  UI::HidePanel<Panel_Camp>();  // before the family's page has come
  world.OpenHome({Kin::Member(7, 1)});
  EXPECT_FALSE(UI::IsPanelVisible<Panel_FamilyBless>()) << "of themselves, at a later visit";
}

TEST(FamilyHelp, ATripOutlastsOneChangeOfTheMap) {
  Kin world;
  MapManager::zoneID = 1;
  FamilyManager::Help.SetInfo(2, 3, 10, 20);
  FamilyManager::Help.GoToHelp();
  const auto asked = world.Sent<PKS_CZ_CHOOSE_MAP>();
  // The first two numbers given to SetInfo are the map and the channel to ask for.
  EXPECT_EQ(std::pair(asked->mapId, asked->channel), std::pair(2, 3));
  // Arriving on map 4 ends the trip, so reaching map 2 later, though it was the goal, must not set
  // the player walking.
  for (int zone : {4, 2}) {  // the server has sent the player elsewhere first
    MapManager::zoneID = zone;
    FamilyManager::Help.ContinueToHelp();
    EXPECT_FALSE(PLAYER::IsFindPathInClient());
  }
}

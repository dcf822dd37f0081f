/*
 * Checks weddings from the proposal to the lucky draw, with the server's side played through
 * Receive. WeddingWorld sets up two time slots and a ceremony of two stages, and SetTime moves the
 * game to a moment of that day, since the phase is worked out from the clock. Names, gifts and
 * lots live in WeddingManager, outside the screens, so they can be set before a screen opens and
 * outlast it. Several tests rely on that by closing and opening a panel or by sending news before
 * the clock has caught up.
 */
#include <gtest/gtest.h>

#include "app/refresh_timer.h"
#include "app/steps.h"
#include "config/text.h"
#include "engine/controls/input_field.h"
#include "engine/widgets/label.h"
#include "features/wedding/barrage.h"
#include "features/wedding/engagement_screens.h"
#include "features/wedding/panel_wedding.h"
#include "features/wedding/panel_wedding_reward.h"
#include "features/wedding/wedding_manager.h"
#include "net/messages/wedding.h"
#include "scene/map_manager.h"
#include "tests/player/player_world.h"

namespace {

DateTime OnWeddingDay(int hour, int minute, int second = 0) { return {2027, 3, 14, hour, minute, second}; }

struct WeddingWorld : PlayerWorld {
  WeddingWorld() {
    PrepareScreens();
    Table(
        R"(<idspace id="WeddingConfig"><row id="1" MapID="610" BarrageLineNo="2" BarrageLineDistance="40" BarrageMaxWordCount="30"
      MaxSpeed="200" MinSpeed="80" BulletScreenInterval="10" FireworksName="petals" FireworksBarrage="{1}" Font="24|4"/></idspace>)");
    Table(R"(<idspace id="WeddingTimeConfig"><row id="1" startTime="19:00" endTime="19:30" waitTime="5"/>
      <row id="2" startTime="21:00" endTime="21:30" waitTime="5"/></idspace>)");
    // Each Interval lists the seconds of a stage's steps. After the 5 minutes of waiting the first
    // stage takes 60 + 30 + 10 seconds and the second 20 + 0 + 5, so the ceremony ends 2 minutes
    // and 5 seconds later.
    Table(R"(<idspace id="WeddingStageConfig">
      <row id="1" Interval="60|30|10" GroomGiftDesc="bread|stone" AudienceGiftDesc="a|b|c" AudienceGiftCost="5|10|20"/>
      <row id="2" Interval="20|0|5"/></idspace>)");
    Table(R"(<idspace id="WeddingBarrageText"><row id="1" Lover1Index2="take the {0}"/></idspace>)");
  }
  // Passes the same moment for both of Sync's times, so that no offset arises between them.
  void SetTime(DateTime now) { RefreshTimer::Sync(now.ToString(), now.ToString()); }
};

TEST(Wedding, TheCeremonyFollowsTheClock) {
  using namespace WeddingManager;
  WeddingWorld world;
  const struct {
    DateTime now;
    State state;
    int stage, step, slot;
    DateTime until;
  } cases[] = {{OnWeddingDay(18, 59), State::Unavailable, 0, 0, 0, {}},
               {OnWeddingDay(19, 0), State::Wait, 0, 0, 1, OnWeddingDay(19, 5)},
               {OnWeddingDay(19, 5), State::InStage, 0, 1, 1, OnWeddingDay(19, 6)},
               {OnWeddingDay(19, 6), State::InStage, 0, 2, 1, OnWeddingDay(19, 6, 30)},
               {OnWeddingDay(19, 7), State::InStage, 1, 3, 1, OnWeddingDay(19, 7, 5)},  // a step of 0 s is left out
               {OnWeddingDay(19, 7, 5), State::LuckyDrawWait, LuckyDraw, 0, 1, OnWeddingDay(19, 30)},
               {OnWeddingDay(19, 30), State::Unavailable, 0, 0, 0, {}},
               {OnWeddingDay(21, 1), State::Wait, 0, 0, 2, OnWeddingDay(21, 5)}};
  // A phase includes its first moment and excludes its last. At 19:07 the first stage and the 20
  // seconds of the second are over, the empty step is passed over, and step 3 runs until 19:07:05.
  // The rest of the slot belongs to the lucky draw.
  for (auto& c : cases) {
    const Phase phase = CalcCurState(c.now);
    EXPECT_EQ(std::tuple(phase.state, phase.stage, int{phase.subState}, phase.weddingNo, phase.until),
              std::tuple(c.state, c.stage, c.step, c.slot, c.until))
        << c.now.ToString();
  }
  // A wedding is written as a date and the number of its slot. Slot 2 ends at 21:30, which itself
  // isn't past the end yet. A text that can't be read counts as finished, so it can't keep anyone
  // waiting.
  EXPECT_FALSE(CheckWeddingFinished("2027.3.14:2", OnWeddingDay(21, 30)));
  EXPECT_TRUE(CheckWeddingFinished("2027.3.14:2", OnWeddingDay(21, 30, 1)));
  EXPECT_TRUE(CheckWeddingFinished("soon", OnWeddingDay(9, 0)));
  // The price is what follows the colon, or the whole text without one, and an empty text costs
  // nothing.
  EXPECT_EQ(std::tuple(PriceIn("4:500"), PriceIn("500"), PriceIn("")), std::tuple(500, 500, 0));
}

TEST(Wedding, EachBoxThatWaitsKeepsItsOwnNameAndDate) {
  WeddingWorld world;
  // During a camp battle the boxes are held back. They appear when QuietArrival::Weddings is
  // called, each with the name from its own message rather than the latest one.
  MapManager::PVPType = Util::PVPType::Camp;
  world.Receive(
      PKS_ZC_LOVER_GET_MARRIED_REQUSET{PKS_ZC_LOVER_GET_MARRIED_REQUSET::RESULT::SUCCESS, "Ann", "2027.3.14:1"});
  world.Receive(PKS_ZC_LOVER_GET_MARRIED_ANSWER{PKS_ZC_LOVER_GET_MARRIED_ANSWER::RESULT::AGREE, "Bea", "no date"});
  EXPECT_FALSE(UI::IsPanelVisible<Panel_WeddingInvite>());
  QuietArrival::Weddings();
  const Part proposal = UI::GetPanel<Panel_WeddingInvite>()->object,
             agreement = UI::GetPanel<Panel_ConfirmWeddingInvite>()->object;
  EXPECT_EQ(proposal["Label_Name"].Text(), "Ann");
  EXPECT_EQ(agreement["Label_Name"].Text(), "Bea");
  world.Run(0.5f);
  proposal.Click("Sprite_Willing");
  EXPECT_EQ(world.Sent<PKS_CZ_LOVER_GET_MARRIED_ANSWER>()->weddingTime, "2027.3.14:1");
  // The yes reuses the agreement box, which now has to name the person just accepted.
  EXPECT_EQ(agreement["Label_Name"].Text(), "Ann");
}

TEST(Wedding, AYesThatComesTooLateIsTakenBack) {
  using Answer = PKS_ZC_LOVER_GET_MARRIED_ANSWER;
  WeddingWorld world;
  const auto sayYes = [] { WeddingManager::SendGetMarriedMessage(true, "2027.3.14:1", "Ann"); };
  const auto isEngaged = [] { return UI::IsPanelVisible<Panel_ConfirmWeddingInvite>(); };
  // The confirmation opens as soon as the player says yes, before the server has agreed. Both a
  // timeout and a lack of materials therefore have to close it again.
  sayYes();
  EXPECT_TRUE(isEngaged());
  world.Receive(PKS_ZC_LOVER_FAIL{.FailCode = PKS_ZC_LOVER_FAIL::FAILCODE::TIMEOUT});
  EXPECT_FALSE(isEngaged());
  sayYes();
  world.Receive(Answer{.Result = Answer::RESULT::MATERIALNOTENOUGH});
  EXPECT_FALSE(isEngaged());
}

TEST(Wedding, TheFirstThreeFreeTimesAreOffered) {
  WeddingWorld world;
  world.Receive(PKS_ZC_LOVER_GET_WEDDINGTIMES{"a:1|b|c:3|d:4"});
  world.Run(0.5f);
  // The entry without a number keeps its place, so the third toggle stands for the third entry and
  // the fourth entry isn't offered.
  world.ui.Click("Toggle3");
  world.ui.Click("Sprite_Sure");
  EXPECT_EQ(world.Sent<PKS_CZ_LOVER_CHOOSE_WEDDINGTIME>()->weddingTime, "c:3");
  world.Receive(PKS_ZC_LOVER_CHOOSE_WEDDINGTIME{PKS_ZC_LOVER_CHOOSE_WEDDINGTIME::RESULT::FAIL});
  // The choice was noted when it was sent, and a failure has to clear it, or the player would seem
  // to have a date.
  EXPECT_EQ(WeddingManager::weddingTime, "");
}

TEST(Wedding, WithoutATeamThePlayerEntersAtOnce) {
  WeddingWorld world;
  WeddingManager::JoinWeddingCallback(true);
  EXPECT_TRUE(world.Sent<PKS_CZ_ENTER_MARRIAGE_DUNGEON>());
}

TEST(Wedding, ARefusedDivorceAsksForTheRecordAgain) {
  WeddingWorld world;
  WeddingManager::weddingInfo.emplace();
  // The record is dropped with the request, before the answer is known. A refusal leaves the
  // couple married, so the record is fetched again.
  WeddingManager::SendDivorceRequest();
  EXPECT_FALSE(WeddingManager::weddingInfo);
  world.Receive(PKS_ZC_LOVER_DIVORCE{.Result = 0});
  EXPECT_TRUE(world.Sent<PKS_CZ_LOVER_GET_LOVER_CARDINFO>());
}

TEST(Wedding, ADivorceClosesTheCertificate) {
  WeddingWorld world;
  world.Receive(PKS_ZC_LOVER_GET_LOVER_CARDINFO{.weddingTime = "2027.3.14:2", .loverCardId = "7"});
  WeddingManager::ShowMarriageCertificate();
  EXPECT_TRUE(UI::IsPanelVisible("Panel_MarriageCertificate"));
  // Empty fields mean that there is no marriage any more, and an open certificate must not outlive
  // it.
  world.Receive(PKS_ZC_LOVER_GET_LOVER_CARDINFO{});
  EXPECT_FALSE(UI::IsPanelVisible("Panel_MarriageCertificate"));
}

TEST(Wedding, NumbersFromTheServerThatNameNothingAreSkipped) {
  WeddingWorld world;
  auto& queue = WeddingManager::barrage.allBarrageQueue;
  // In turn: an unknown identity, stages 0 and 9 outside the two that exist, and the indices -1
  // and 2 where the groom has gifts 0 and 1 only. The total of diamonds is valid in each and is
  // still taken over.
  for (const auto& [identity, stage, index] : {std::tuple(4, 1, 1), {1, 0, 1}, {1, 9, 1}, {1, 1, -1}, {1, 1, 2}})
    world.Receive(PKS_ZC_LOVER_SELECT{
        .Name = "x", .Identity = identity, .State = stage, .SelectIndex = index, .TotalDiamond = 70});
  world.Receive(PKS_ZC_LOVER_SEND_FIREWORKS{.Name = "x", .SelectIndex = 3});
  // There are more numbers than counts, so the lists can't be walked through with one index
  // unchecked.
  world.Receive(PKS_ZC_LOVER_REWARD_NUMBER{.Numbers = {"1", "2"}, .MyCounts = {1}});
  EXPECT_TRUE(queue.empty());
  EXPECT_EQ(WeddingManager::RewardDiamond, 70);

  world.Receive(PKS_ZC_LOVER_SELECT{.Name = "x",
                                    .Identity = 1,
                                    .State = 1,
                                    .SelectIndex = 1,
                                    .Nums = {42},
                                    .Uid = 7,
                                    .RewardId = 1234,
                                    .RewardNum = 1});
  ASSERT_EQ(queue.size(), 1u);
  // SelectIndex counts from 0 and the text columns from 1: index 1 picks Lover1Index2 and fills in
  // the second gift, stone.
  EXPECT_EQ(queue[0].msg, "take the stone");
  EXPECT_EQ(WeddingManager::myNums, std::vector{42});
}

TEST(Wedding, AGiftCountsOnlyForItsOwnStage) {
  using namespace WeddingManager;
  WeddingWorld world;
  const auto choose = [&] {
    world.Receive(PKS_ZC_LOVER_SELECT{.Name = "x", .Identity = 1, .State = 1, .SelectIndex = 1});
  };
  ForgetCeremony();
  choose();
  // The choice arrived before the client's own clock reached the stage. Entering that stage must
  // keep it instead of putting the default in its place.
  SetDefaultItemSelect(Start);
  EXPECT_EQ(name1GiftSelected, "stone") << "the game's clock is behind";
  SetDefaultItemSelect(ExchangeGift);
  // This choice still belongs to the first stage, so once the second has begun it must not be
  // entered there.
  choose();
  EXPECT_EQ(name1GiftSelected, "") << "the news is late";
}

TEST(Wedding, CommentsWaitForAChannelAndAllGetAcross) {
  WeddingWorld world;
  auto screen = world.Open<Panel_Wedding>();
  auto& barrage = WeddingManager::barrage;
  // The speed falls from 200 by (200 - 80) / 30 = 4 for each character after the first: 15
  // characters give 200 - 14 * 4 = 144 and 40 give 44. At 51 it would be 0 and the comment would
  // never get across, so from there on the minimum of 80 applies.
  for (const auto& [length, speed] : {std::pair(1, 200), {15, 144}, {31, 80}, {40, 44}, {51, 80}, {90, 80}})
    EXPECT_EQ(barrage.GetBarrageSpeed(std::string(length, 'x')), speed) << length;
  // There are two lines, so the third comment waits until one has room. In the end all have
  // crossed and their objects are gone.
  for (int i = 0; i < 3; ++i)
    world.Receive(PKS_ZC_LOVER_SEND_BULLET_SCREEN{.Name = "x", .BulletScreen = "hi", .Camp = 9});
  world.Frame(5);
  EXPECT_EQ(screen["Channel"]->ChildCount(), 2);
  world.Run(3);
  EXPECT_EQ(screen["Channel"]->ChildCount(), 3);
  world.Run(15);
  EXPECT_EQ(screen["Channel"]->ChildCount(), 0);
}

TEST(Wedding, ACommentIsNeitherLongNorRepeatedNorHasty) {
  WeddingWorld world;
  auto screen = world.Open<Panel_Wedding>();
  // The limits are 30 characters and 10 seconds. The fourth try comes 8 seconds after the sent
  // one, the fifth at 11 but with the same text. The last goes out at 11 too, which shows that
  // refused tries don't start the wait anew.
  const struct {
    std::string text;
    float after;
    bool sent;
  } cases[] = {{"", 0, false},  {std::string(31, 'a'), 0, false}, {std::string(30, 'a'), 0, true},
               {"b", 8, false}, {std::string(30, 'a'), 3, false}, {"b", 0, true}};
  for (auto& c : cases) {
    world.Run(c.after);
    screen.Get<Input>()->SetValue(c.text);
    screen.Click("Sprite_SendBtn");
    EXPECT_EQ(world.Sent<PKS_CZ_LOVER_SEND_BULLET_SCREEN>().has_value(), c.sent) << c.text;
  }
}

TEST(Wedding, AGuestWhoCameEarlyGivesOnceInItsStep) {
  WeddingWorld world;
  WeddingManager::isHost = false;
  world.Hold(CurrenciesType::Diamond, 10);
  world.SetTime(OnWeddingDay(18, 0));
  // The screen opens an hour before the slot, so the steps have to be picked up from the clock
  // while it is open.
  auto screen = world.Open<Panel_Wedding>();
  world.SetTime(OnWeddingDay(19, 5, 30));
  world.Frame();
  EXPECT_FALSE(screen["Sprite_BottomRight"].Shown());
  world.SetTime(OnWeddingDay(19, 6));
  world.Frame(2);
  // The third gift costs 20 and the guest has 10, so nothing is sent. The second costs exactly 10
  // and goes out as index 1.
  screen.Click("Sprite_GuestSelect3");
  EXPECT_FALSE(world.Sent<PKS_CZ_LOVER_SELECT>());
  screen.Click("Sprite_GuestSelect2");
  EXPECT_EQ(world.Sent<PKS_CZ_LOVER_SELECT>()->SelectIndex, 1);
  world.Run(2);
  EXPECT_FALSE(screen["Sprite_BottomRight"].Shown());
}

TEST(Wedding, TheCardsTurnFromTheThirdPrizeOn) {
  WeddingWorld world;
  auto screen = world.Open<Panel_WeddingReward>();
  world.Receive(PKS_ZC_LOVER_REWARD_NUMBER{.Numbers = {"527", "27", "7"}, .MyCounts = {0, 2, 1}});
  world.Run(0.5f);
  EXPECT_EQ(screen["Card3/Face/Label_Num"].Text(), "7");
  EXPECT_FALSE(screen["Card1/Face"].Shown());
  // While the cards are still turning, a click on close doesn't hide the panel. Only when the
  // first card is face up does the same button close it.
  screen.Click("Sprite_Close");
  ASSERT_TRUE(screen->IsVisible());
  world.Run(0.7f);
  EXPECT_TRUE(screen["Card1/Face/Sprite_Highlight"].Shown());
  screen.Click("Sprite_Close");
  ASSERT_FALSE(screen->IsVisible());
  // Opening the panel anew must begin with covered cards, even after time has passed.
  screen->SetVisible(true);
  world.Run(2);
  EXPECT_FALSE(screen["Card2/Face"].Shown()) << "nothing is left of the turning that was due";
}

TEST(Wedding, CardsThatNeverTurnCanBeClosedInTheEnd) {
  WeddingWorld world;
  world.SetTime(OnWeddingDay(19, 29));
  world.Open<Panel_Wedding>();
  const auto cards = UI::GetPanel<Panel_WeddingReward>();
  // The pause lets the panel accept the click. The result tells whether this one click has hidden
  // it.
  auto closes = [&] {
    world.Run(0.5f);
    Part(cards->object).Click("Sprite_Close");
    return !cards->IsVisible();
  };
  EXPECT_FALSE(closes());
  // Only the first prize is known. The cards can't turn as usual, but the guest must not be locked
  // in.
  world.Receive(PKS_ZC_LOVER_REWARD_NUMBER{.Numbers = {"527"}, .MyCounts = {0}});
  EXPECT_TRUE(closes()) << "without the second prize";
  cards->SetVisible(true);
  EXPECT_FALSE(closes());
  // The slot ends at 19:30, and with it the wait for numbers that haven't come.
  world.SetTime(OnWeddingDay(19, 30));
  EXPECT_TRUE(closes()) << "without an answer";
}

TEST(Wedding, LateAndReturningGuestsSeeTheGiftsAndTheirLots) {
  WeddingWorld world;
  world.Table(R"(<idspace id="StringLabel"><row name="WeddingStartSpecial1" chs="{0}"/></idspace>)");
  TEXT::BindTable();
  world.SetTime(OnWeddingDay(19, 6, 5));
  MapManager::zoneID = 610;
  // The first pass is a late guest, who sees the default gift and has no lots. The second is the
  // same guest coming back, for whom the gift and the lot 42 from the first pass must still be
  // there.
  for (const std::vector<int>& lots : {std::vector<int>{}, {42}}) {
    auto screen = world.Open<Panel_Wedding>();  // the HUD of the garden comes first
    DungeonBegins::Wedding();
    screen->Invalidate();
    world.Frame(2);
    EXPECT_EQ(screen["Label_TopMiddle"].Text(), lots.empty() ? "bread" : "stone");
    EXPECT_EQ(WeddingManager::myNums, lots);
    world.Receive(PKS_ZC_LOVER_SELECT{.Name = "x", .Identity = 1, .State = 1, .SelectIndex = 1});
    world.Frame(2);
    EXPECT_EQ(screen["Label_TopMiddle"].Text(), "stone") << "it was chosen before";
    WeddingManager::myNums = {42};
    screen->SetVisible(false);
  }
  // This is the same step in slot 2, another wedding, so what was kept for the first must not
  // carry over.
  world.SetTime(OnWeddingDay(21, 6, 5));
  world.Open<Panel_Wedding>();
  EXPECT_TRUE(WeddingManager::myNums.empty()) << "another couple's";
  EXPECT_EQ(WeddingManager::name1GiftSelected, "bread") << "it begins with gifts of its own";
}

}  // namespace

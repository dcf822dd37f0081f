/*
 * Takes the server's side for the lucky draw wheels, the goddess pool and the red packet wall. A
 * world fills the config tables, Receive hands in replies, Run moves time on and Sent takes out
 * what the client has asked for; Grant joins these into a loop for a series of draws. The features
 * keep their state in shared managers, so amounts, clock and chosen server are set before the
 * panel that depends on them is opened.
 */
#include <gtest/gtest.h>

#include "base/format.h"
#include "features/lucky_draw/goddess_pool.h"
#include "features/lucky_draw/panel_goddess_pool.h"
#include "features/lucky_draw/panel_lucky_draw.h"
#include "features/lucky_draw/panel_red_pack_wall.h"
#include "features/lucky_draw/red_pack_manager.h"
#include "features/recharge/vip_manager.h"
#include "login/server_manager.h"
#include "net/messages/lucky_draw.h"
#include "net/questions.h"
#include "ui/ui.h"
#include "welfare_world.h"

namespace {

TEST(SpinWheel, StopsOnTheRightSectorFromAnywhere) {
  const WheelMotion motion{.StartDuring = 4, .StartTotalAngle = 1800, .StopDuring = 3, .StopDuringAngle = 720};
  // Eight sectors of 45 degrees: the target is 202.5 + 45 * sector, less full turns, so sector 7
  // gives 517.5 - 360 = 157.5. The answer may come at once, during the 4 seconds of StartDuring or
  // long after them, and the arrow must end on the same angle, two turns past the target.
  for (auto [sector, target] : {std::pair{0, 202.5f}, {4, 22.5f}, {7, 157.5f}})
    for (double answeredAfter : {0.0, 1.3, 3.0, 9.7}) {
      double now = 5;
      SpinWheel arrow;
      arrow.ChangeArrowState(ArrowState::Start, now);
      arrow.Step(now += answeredAfter, motion);
      arrow.StopRouting(sector);
      arrow.Step(now, motion);
      // Step returns true once the arrow has stopped. The -360 lies below any angle the first step
      // can give.
      for (float before = -360; !arrow.Step(now += 0.25, motion); before = arrow.Turn())
        ASSERT_GT(arrow.Turn(), before) << "it only turns forward";
      EXPECT_NEAR(arrow.Turn(), target + 720, 1);
      EXPECT_EQ(arrow.State(), ArrowState::Stop);
    }
}

struct WheelWorld : WelfareWorld {
  WheelWorld() {
    // The first row has a start that can't be read and must be passed over for the second. Ten
    // diamond draws cost 10 * 100 at 98 percent, which is just the 980 held. Single ones cost 0,
    // then 20, then the full 100, and the x between those prices is skipped.
    Table(R"(<idspace id="Turntable"><row id="1" StartDate="soon" EndDate="2099-01-01 00:00:00"/>
        <row id="2" StartDate="2026-05-01 00:00:00" EndDate="2026-05-07 23:59:59" DiamondStartDate="2026-05-01 00:00:00"
        DiamondEndDate="2026-05-07 23:59:59" NormalCost="100" AdvancedCost="0" NormalDiamondCost="100" AdvancedDiamondCost="500"
        NormalDiamondDiscount="98" NormalDiamondCostSingle="1:0|x|2:20" StartDuring="2" StartTotal="720" StopDuring="1"
        StopDuringAngle="360" AutoDetal="1" AutoTenDetal="0.5"/></idspace>)");
    std::string slots;
    // Slots 1 to 8 belong to group 1, 9 to 16 to group 2 and 17 to 20 to group 3. Slot 2 alone has
    // ShowInPanel 0. Dec is passed as an argument so that its own placeholders survive this
    // Format.
    for (int id = 0; id < 20; ++id)  // the third wheel has only four
      slots += Format(
          R"(<row id="{0}" time="2" Group="{1}" Area="{2}" Type="card" ItemsID="30001" Num="{0}" ShowInPanel="{3}" Dec="{4}"/>)",
          id + 1, id / 8 + 1, id % 8, id == 1 ? 0 : 1, "{0}:{1}:{2}");
    Table(R"(<idspace id="TurntableExt">)" + slots + "</idspace>");
    Hold(CurrenciesType::Diamond, 980);
  }
  // The reply with the history is what brings the panel up, so it is looked up after half a second
  // instead of being opened here.
  template <class Screen>
  OpenScreen<Screen> OpenWheel(int group, List<PKS_ZC_TURNTABLE_ITEM> winners = {}) {
    Receive(PKS_ZC_TURNTABLE_HISTORY{.Infos = winners, .Group = group});
    Run(0.5f);
    return OpenScreen<Screen>(UI::GetPanelExist<Screen>());
  }
  // Grants every draw that is requested in so many seconds, and returns their number.
  template <class Request>
  int Grant(int slot, float seconds) {
    int draws = 0;
    for (float time = 0; time < seconds; time += 0.1f) {
      Run(0.1f);
      // A request is handed out once, which keeps the count right.
      const auto draw = Sent<Request>();
      if (!draw) continue;
      ++draws;
      PKS_ZC_GET_TURNTABLE_REWARD won{.Group = draw->Group, .Id = slot};
      // Not every request type has IsTen, and this lets both compile. Where it exists, the answer
      // must repeat it.
      if constexpr (requires { draw->IsTen; }) won.IsTen = draw->IsTen;
      Receive(won);
    }
    return draws;
  }
};

TEST(Turntable, WindowsAndPrices) {
  WheelWorld world;
  Turntable& wheels = LuckDraw::Inst();
  // Both ends of the event belong to it. The open times come last, so the rest of the test runs on
  // 1 May.
  for (auto [time, open] : {std::pair{"2026-04-30 23:59:59", false},
                            {"2026-05-08 00:00:00", false},
                            {"2026-05-07 23:59:59", true},
                            {"2026-05-01 00:00:00", true}}) {
    world.At(time);
    EXPECT_EQ(wheels.IsOpen(), open) << time;
  }
  wheels.Init();
  VIPManager::NormalAccumulate = VIPManager::AdvancedAccumulate = 250;
  // 250 at 100 a draw makes 2 draws with 50 over, so 50 are missing for the next. The advanced
  // wheel still goes by 1000, which leaves 750.
  EXPECT_EQ(wheels.RestTime(DrawGroup::Normal), 2);
  EXPECT_EQ(wheels.DiffToNext(DrawGroup::Normal), 50);
  EXPECT_EQ(wheels.DiffToNext(DrawGroup::Advanced), 750) << "a cost of 0 keeps the former one";
  // Both kinds of draw are won in each round, but the single one alone moves the price on. If ten
  // draws counted too, 20 would be passed over.
  for (int price : {0, 20, 100}) {
    EXPECT_EQ(wheels.SinglePrice(DrawGroup::DiamondNor), price);
    world.Receive(PKS_ZC_GET_TURNTABLE_REWARD{.Group = 3, .Id = 17});
    world.Receive(PKS_ZC_GET_TURNTABLE_REWARD{.Group = 3, .Id = 17, .IsTen = true});
  }
}

TEST(Turntable, TheNewestWinnersStandOnTop) {
  WheelWorld world;
  List<PKS_ZC_TURNTABLE_ITEM> winners(30, {.Name = "Ann", .Id = 1});
  // The newest winner is the last in the list. Slot 2 is not for show and 999 is in no table, so
  // the one before them is on top. Its name looks like a placeholder and must come out unchanged,
  // and the grid stops at 20 lines.
  for (auto win : {PKS_ZC_TURNTABLE_ITEM{"{1}", 3}, {"Unlisted", 2}, {"Unknown", 999}}) winners.push_back(win);
  auto wheel = world.OpenWheel<Panel_LuckyDraw>(1, winners);
  EXPECT_EQ(wheel["Winners/Grid"]->ChildCount(), 20);
  EXPECT_EQ(wheel["Winners"]["Label_Msg"].Text(), "{1}:Ore:3");
}

TEST(Turntable, DrawsByItselfWhileDrawsAreLeft) {
  WheelWorld world;
  VIPManager::NormalAccumulate = 250;
  auto wheel = world.OpenWheel<Panel_LuckyDraw>(1);
  wheel.Click("Sprite_Start");
  EXPECT_EQ(world.Grant<PKS_CZ_GET_TURNTABLE_REWARD>(3, 15), 2);
  EXPECT_EQ(wheel["Sprite_Start"].Text(), "DrawStartAuto0次)");
}

TEST(Turntable, ASecondTapDoesntTakeBackTheFirst) {
  WheelWorld world;
  VIPManager::NormalAccumulate = 450;
  auto wheel = world.OpenWheel<Panel_LuckyDraw>(1);
  const auto tapTwice = [&] {
    // More than a second of quiet makes the first tap of a pair count, while the second follows
    // too soon and is ignored. The first pair therefore starts the automatic draws and the next
    // one stops them. Nothing is answered, so 4 draws stay left.
    world.Run(1.1f);
    wheel["Sprite_Start"].TapOn();
    world.Run(0.5f);
    wheel["Sprite_Start"].TapOn();
  };
  tapTwice();
  EXPECT_EQ(wheel["Sprite_Start"].Text(), "DrawStopAuto4次)");
  tapTwice();
  EXPECT_EQ(wheel["Sprite_Start"].Text(), "DrawStartAuto4次)");
}

TEST(Turntable, TenDrawsKeepItBusy) {
  WheelWorld world;
  auto wheel = world.OpenWheel<Panel_DiamondLuckyDraw>(3);
  EXPECT_EQ(wheel["Wheel/Rewards"]->ChildCount(), 4);
  wheel.Click("Sprite_Ten");
  int draws = world.Grant<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD>(18, 5);
  for (const int hours : {-3, 5}) {  // somebody sets the device's clock while it turns
    world.Run(0.5f);
    // Moves the clock without letting time pass, back first and then ahead. The series must
    // neither stall nor skip a draw.
    world.clock.unixTicks += TimeSpan::FromHours(hours).ticks;
    draws += world.Grant<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD>(18, 2.5f);
  }
  wheel.Click("Sprite_Close");
  EXPECT_TRUE(world.Told("LuckyProcessing"));
  draws += world.Grant<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD>(999, 30);  // a slot that no table knows
  EXPECT_EQ(draws, 10);
  wheel.Click("Sprite_Close");
  EXPECT_FALSE(wheel->IsVisible());
}

// The taps follow each other by half a second for 15 seconds, and after the free draw none of them
// may reach the next one, which costs 20. A tap after a longer pause is taken as meant.
TEST(Turntable, TappingOnAfterTheFreeDrawPaysForNothing) {
  WheelWorld world;
  auto wheel = world.OpenWheel<Panel_DiamondLuckyDraw>(3);
  int draws = 0;
  for (int i = 0; i < 30; ++i) {
    wheel["Sprite_Single"].TapOn();
    draws += world.Grant<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD>(18, 0.5f);
  }
  EXPECT_EQ(draws, 1);
  world.Run(1.1f);
  wheel["Sprite_Single"].TapOn();
  EXPECT_EQ(world.Grant<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD>(18, 2), 1);
}

TEST(Turntable, TappingOnShowsEachPrizeBeforeTheNextPaidDraw) {
  WheelWorld world;
  for (int paid = 0; paid < 3; ++paid)
    world.Receive(PKS_ZC_GET_TURNTABLE_REWARD{.Group = 3, .Id = 17});  // no dearer now
  auto wheel = world.OpenWheel<Panel_DiamondLuckyDraw>(3);
  int draws = 0;
  float lit = 0;
  while (draws < 2 && lit < 5) {
    wheel["Sprite_Single"].TapOn();
    draws += world.Grant<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD>(18, 0.2f);
    // Adds up how long a prize is lit, in the same 0.2 seconds that Grant has just run. The prize
    // has to stay for over a second in spite of the taps, and the second draw must still follow.
    for (Object* prize : wheel["Wheel/Rewards"]->Children())
      if (prize->Find("Sprite_BgMask")->Active()) lit += 0.2f;
  }
  EXPECT_GT(lit, 1);
  EXPECT_LT(lit, 2.5) << "it goes on";
}

TEST(Turntable, ARefusedOrLostDrawFreesIt) {
  WheelWorld world;
  for (bool isRefused : {true, false}) {
    auto wheel = world.OpenWheel<Panel_DiamondLuckyDraw>(3);
    wheel.Click("Sprite_Ten");
    world.Run(1.5f);
    EXPECT_TRUE(world.Sent<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD>());
    // Either the server refuses, or the waiting question is dropped and no answer comes. In both
    // cases the other nine draws are not asked for and the panel can be closed.
    if (isRefused) world.Receive(PKS_ZC_GET_TURNTABLE_REWARD{.Result = PKS_ZC_GET_TURNTABLE_REWARD::RESULT::ERROR});
    else NET::ForgetAllBut({});
    world.Run(3);
    EXPECT_FALSE(world.Sent<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD>());
    wheel.Click("Sprite_Close");
    EXPECT_FALSE(wheel->IsVisible());
  }
}

TEST(Turntable, ALateAnswerIsNoFailure) {
  WheelWorld world;
  world.OpenWheel<Panel_DiamondLuckyDraw>(3).Click("Sprite_Ten");
  // The request is still waiting to be taken out after this, so the first round of Grant answers
  // it about 12 seconds late.
  world.Run(12);
  EXPECT_FALSE(world.Told("LuckyRewardErr"));
  world.Grant<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD>(18, 4);
  EXPECT_TRUE(world.Told("LuckyObtain"));
}

// A server that has opened on 1 May has wheels of its own for a day.
struct YoungWheelWorld : WheelWorld {
  YoungWheelWorld() {
    // The dates are days counted from the server's opening. Opened on 3 May at 10:00, it has its
    // wheel until midnight and not for a full 24 hours.
    Table(R"(<idspace id="TurntableNew"><row id="1" StartDate="0" EndDate="1" DiamondStartDate="0" DiamondEndDate="1"
        NormalDiamondCost="100" NormalDiamondDiscount="98" StartDuring="2" StartTotal="720" StopDuring="1"
        StopDuringAngle="360" AutoTenDetal="0.5"/></idspace>)");
    Table(
        R"(<idspace id="TurntableExtNew"><row id="71" time="1" Group="3" Area="0" Type="card" ItemsID="30002" Num="1"/>
        </idspace>)");
    Choose("2026-05-03 10:00:00");
  }
  static void Choose(const char* opened) {
    ServerManager::Instance().CurServer = base::Make<ServerItem>();
    ServerManager::Instance().CurServer->OpenTime = opened;
  }
};

TEST(Turntable, ThePlayerMayChangeBetweenOldAndYoungServers) {
  YoungWheelWorld world;
  // The second round shows that the result for one server is not kept for the other.
  for (int round : {1, 2}) {
    YoungWheelWorld::Choose("2026-05-04 10:00:00");
    EXPECT_TRUE(LuckyDrawNew::Inst().IsDiamondOpen()) << round;
    YoungWheelWorld::Choose("2020-01-01 10:00:00");
    EXPECT_FALSE(LuckyDrawNew::Inst().IsDiamondOpen()) << round;
  }
}

TEST(Turntable, ADrawThatWasPaidIsWonThoughItsEventHasEnded) {
  YoungWheelWorld world;
  world.At("2026-05-03 23:59:50");
  auto wheel = world.OpenWheel<Panel_DiamondLuckyDrawNew>(3);
  wheel.Click("Sprite_Ten");
  world.Run(1.5f);
  EXPECT_TRUE(world.Sent<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD>());
  world.At("2026-05-04 00:00:01");
  // The event was open when the draw was requested and is over when the answer comes. The prize
  // still has to be shown, and the panel must not stay busy with the rest of the ten.
  world.Receive(PKS_ZC_GET_TURNTABLE_REWARD{.Group = 3, .Id = 71, .IsTen = true});
  bool isTold = false;
  for (int i = 0; i < 30; ++i) {
    world.Run(0.5f);
    isTold = isTold || world.Told("LuckyObtain");
  }
  EXPECT_TRUE(isTold);
  EXPECT_FALSE(world.Sent<PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD>());  // the other nine would be of another event
  wheel.Click("Sprite_Close");
  EXPECT_FALSE(wheel->IsVisible());
}

struct PoolWorld : WelfareWorld {
  PoolWorld() {
    Table(R"(<idspace id="GoddessPool"><row id="1" CurrencyID="3" PutNum="100" IsNextDay="0"/>
        <row id="2" CurrencyID="4" PutNum="10" IsNextDay="1"/></idspace>)");
    Hold(CurrenciesType::GOLD, 100);
  }
  void Answer(const char* state) { Receive(PKS_ZC_GET_GODDESS_POOL{.Info = PKS_ZC_GODDESS_POOL{state}}); }
};

TEST(GoddessPool, TextsThatCannotBeReadChangeNothing) {
  PoolWorld world;
  // An empty text, one with too few fields and a pool that has no row in the table.
  for (auto state : {"", "1|0|", "9|0|2026-05-04 12:00:00|"}) GoddessPool::Init(state);
  EXPECT_FALSE(GoddessPool::isOpen);
  GoddessPool::Init("1|0|2026-05-04 12:30:05|");  // the server's clock is ahead
  // The opening lies in the future, and the time left is held just below a full day.
  EXPECT_EQ(GoddessPool::PoolLevaeTime().ToString(), "23:59:59");
  GoddessPool::Init("1|150|noon|");
  EXPECT_EQ(GoddessPool::OpenTime.ToString(), "2026-05-04 12:30:05");
  EXPECT_EQ(GoddessPool::state, 1);
}

TEST(GoddessPool, OnlyAnOrdinaryPoolIsClosedOnTheServer) {
  PoolWorld world;
  // Both pools are ready to be collected, and an empty state in the answer ends them. The close
  // request goes out just for the first, whose IsNextDay is 0.
  for (auto [state, closes] : {std::pair{"1|150|2026-05-04 12:00:00|", true}, {"2|15|2026-05-02 12:00:00|", false}}) {
    GoddessPool::Init(state);
    EXPECT_TRUE(GoddessPool::ShowRedDot());
    world.Answer("");
    EXPECT_EQ(bool(world.Sent<PKS_CZ_CLOSE_GODDESS_POOL>()), closes);
    EXPECT_FALSE(GoddessPool::isOpen || GoddessPool::ShowRedDot());
  }
}

TEST(GoddessPool, TheButtonWaitsForMidnightOrAnotherPool) {
  PoolWorld world;
  world.At("2026-05-04 23:59:57");
  // The first round takes about half a second, so the second still begins before midnight and its
  // three seconds cross it. Until then the timer stands in for the button.
  for (bool isReplaced : {true, false}) {
    GoddessPool::Init("2|15|2026-05-04 12:00:00|2026-05-04 13:00:00");
    auto pool = world.Open<Panel_GoddessPool>();
    EXPECT_TRUE(pool["Label_Timer"].Shown());
    if (isReplaced) GoddessPool::Init("1|0|2026-05-04 23:00:00|");
    world.Run(isReplaced ? 0.5f : 3);
    EXPECT_FALSE(pool["Label_Timer"].Shown());
    pool.Click("Sprite_Btn");
    EXPECT_TRUE(world.Sent<PKS_CZ_GET_GODDESS_POOL>());
    world.Receive(PKS_ZC_GET_GODDESS_POOL{});
  }
}

TEST(GoddessPool, TappingOnPutsNothingIntoTheNextPool) {
  PoolWorld world;
  world.Hold(CurrenciesType::Diamond, 100);
  GoddessPool::Init("1|0|2026-05-04 12:00:00|");
  auto pool = world.Open<Panel_GoddessPool>();
  const auto asks = [&](float pause) {
    world.Run(pause);
    pool["Sprite_Btn"].TapOn();
    return bool(world.Sent<PKS_CZ_GET_GODDESS_POOL>());
  };
  EXPECT_TRUE(asks(1.1f));
  world.Answer("1|150|2026-05-04 12:00:00|2026-05-04 12:30:00");
  EXPECT_TRUE(asks(1.1f)) << "it takes what it gets";
  world.Answer("2|0|2026-05-04 12:30:00|");
  // The pool has changed under the player's finger. Taps that go on at the same pace are ignored,
  // and one after a longer pause puts money into the new pool.
  EXPECT_FALSE(asks(0.5f) || asks(0.5f));
  EXPECT_TRUE(asks(1.1f));
}

struct WallWorld : WelfareWorld {
  WallWorld() {
    Table(R"(<idspace id="RedPacketWall"><row id="1" StartTime="2026-01-01" EndTime="2027-01-01" Reward=""/>
        <row id="2" StartTime="2026-05-01" EndTime="2026-06-01" Reward="30001:1:1:1:1|39999:1:1:1:1"/>
        <row id="3" StartTime="soon" EndTime="2027-01-01"/></idspace>)");
    Table(R"(<idspace id="RedPacketWallCost"><row id="1" time="2" cost="10"/><row id="2" time="2" cost="20"/>
        <row id="3" time="2" cost="30"/></idspace>)");
  }
};

TEST(RedPackets, TheWallAndItsPrices) {
  WallWorld world;
  // After two packs nothing is left to buy, although the table has a third price, because time is
  // 2. A negative count is treated as 0.
  for (auto [today, price] : {std::pair{0, 10}, {1, 20}, {2, 0}, {-4, 10}}) {
    // Entries read as pack:star. The one without a star is skipped, the second 9 doesn't replace
    // the first, and 0 and 29 lie outside the packs 1 to 28.
    RedPackManager::OnRedPackWallInfo({.DaylyCount = today, .OpenInfo = "9:4|2|9:1|0:1|29:1|28:5"});
    EXPECT_EQ(RedPackManager::OpenNextPackCost(), price);
  }
  for (int idx = 1; idx <= 28; ++idx) EXPECT_EQ(RedPackManager::Pack(idx).isOpen, idx == 9 || idx == 28) << idx;
  EXPECT_EQ(RedPackManager::Pack(9).star, 4);
  EXPECT_EQ(world.Open<Panel_RedPackWall>()["HBGrid"]->ChildCount(), 28);

  // The end is not part of the event, so the wall falls back to type 1. The last count had left
  // the price at 10, so it is the date that takes it away.
  world.At("2026-06-01 00:00:00");
  EXPECT_FALSE(RedPackManager::CheckTime());
  EXPECT_EQ(RedPackManager::SetRedPackWallType(), 1);
  EXPECT_FALSE(RedPackManager::OpenNextPackCost());
}

TEST(RedPackets, TwoThatAreOpenedAtOnceEachGetTheirAnswer) {
  WallWorld world;
  static std::string opened;
  RedPackManager::Pack(3).Open([] { opened += "3"; });
  RedPackManager::Pack(7).Open([] { opened += "7"; });
  world.Receive(PKS_ZC_GET_REDPACKET_WALL{.Info = PKS_ZC_REDPACKET_WALL{.OpenInfo = "3:2"}});
  EXPECT_EQ(opened, "3");
  EXPECT_FALSE(RedPackManager::Pack(7).isOpen);
  // Pack 3 is listed again, but its callback has already been used. Each reply settles the pack it
  // opens and leaves the other one waiting.
  world.Receive(PKS_ZC_GET_REDPACKET_WALL{.Info = PKS_ZC_REDPACKET_WALL{.OpenInfo = "3:2|7:5"}});
  EXPECT_EQ(opened, "37");
}

}  // namespace

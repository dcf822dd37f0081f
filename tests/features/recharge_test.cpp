/*
 * Checks what players are offered for recharging, by feeding server statuses and answers into a
 * small world and reading slot states, outgoing claims and screens. RechargeWorld brings the
 * tables, a clock that can be set and the server's opening day; the last two decide which packs
 * are on offer. A status has to come first, since GiftPacks holds no packs before it. Answers to
 * claims name no slot, so several tests turn on the order in which claims and answers meet. VIP
 * levels, order pages and the bonus treasure are checked in the same world.
 */
#include "net/messages/recharge.h"
#include "app/sdk_util.h"
#include "app/steps.h"
#include "config/text.h"
#include "engine/platform/sdk.h"
#include "engine/widgets/draw_panel.h"
#include "engine/world/collider.h"
#include "features/recharge/bonus_treasure.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/offers.h"
#include "features/recharge/pack_row.h"
#include "features/recharge/panel_vip.h"
#include "features/recharge/panel_welfare_activity.h"
#include "features/recharge/vip_manager.h"
#include "features/recharge/vip_products.h"
#include "login/server_manager.h"
#include "notify/red_checks.h"
#include "player/coin.h"
#include "player/player_world.h"
#include "ui/panel_message_box.h"
#include "ui/panel_resources.h"
#include "ui/panel_stack.h"
#include "ui/purchase.h"

namespace {

using Status = PKS_ZC_VIP_RECHARGE;

struct RechargeWorld : PlayerWorld {
  RechargeWorld() {
    At("2026-03-05 12:00:00");
    Table(R"(<idspace id="RechargeConfig"><row id="1" NewRechargeDays="7"/></idspace>)");
    Table(R"(<idspace id="RefershTiming"><row name="SantoFund1Count_Times_Refresh" Timing1="05:00"/>
      <row name="DailyCostDiamond_Refresh" Timing1="05:00"/></idspace>)");
    Table(R"(<idspace id="Recharge">
      <row id="1" Name="First" time=""/> <row id="2" Name="Fund" time=""/> <row id="3" Name="Santo" time="Term"/>
      <row id="4" Name="Sum" time="Term"/> <row id="7" Name="Spent" time="Term"/></idspace>)");
    Table(R"(<idspace id="RechargeNew">
      <row id="4" Name="Sum" time="Days" order="2"/> <row id="11" Name="Mounts" time="Days" order="1"/></idspace>)");
    // The clock set above falls into term 1. Ten days without a term lie before term 2, which one
    // test uses as a gap, and row 3 has no dates that can be read.
    Table(R"(<idspace id="Term"><row id="1" StartDate="2026-03-01 00:00:00" EndDate="2026-03-10 00:00:00"/>
      <row id="2" StartDate="2026-03-20 00:00:00" EndDate="2026-03-30 00:00:00"/>
      <row id="3" StartDate="soon" EndDate=""/></idspace>)");
    Table(R"(<idspace id="Days"><row id="1" StartDate="0" EndDate="7"/></idspace>)");
    Table(R"(<idspace id="FirstRecharge"><row id="1" Reward=""/></idspace>)");
    Table(R"(<idspace id="GrowthFundExt"><row id="1" Level="30"/> <row id="2" Level="31"/></idspace>)");
    Table(R"(<idspace id="SantoFundExt">
      <row id="1" time="1" Type="10" Num="2"/> <row id="2" time="1" Type="11" Num="1"/></idspace>)");
    for (const char* table : {"AccumulateRechargeExt", "AccumulateRechargeExtNew"})
      Table(Format(R"(<idspace id="{0}"><row id="1" time="1" Money="30"/> <row id="2" time="1" Money="300"/>
        <row id="3" time="1" Money="900"/> <row id="4" time="2" Money="50"/></idspace>)",
                   table));
    Table(R"(<idspace id="GetMountsExtNew"><row id="1" time="1" Num="0" MaxNum="5"/></idspace>)");
    Table(R"(<idspace id="DailyCostDiamondExt"><row id="1" time="1" Diamond="50"/></idspace>)");
    Table(R"(<idspace id="VIP"><row id="0" AccumulateDiamond="0"/> <row id="1" AccumulateDiamond="200"/>
      <row id="2" AccumulateDiamond="1000"/></idspace>)");
    // Comes after the VIP table is loaded. Tests that load their own VipRecharge rows and read
    // RechargeItems call Init again.
    VIPManager::Init();
    PrepareScreens();
  }
  static void At(const char* moment) { RefreshTimer::Sync(moment, moment); }
  static void Opened(const char* day) {
    ServerManager::Instance().CurServer = ::Make<ServerItem>();
    ServerManager::Instance().CurServer->OpenTime = day;
  }
  // Sends a whole status, not a change, so fill must repeat whatever should still hold from the
  // status before. firstRechage starts at -1 here; the tests set 0 for a first reward that can be
  // claimed and 1 for one already taken.
  void Tell(const std::function<void(Status&)>& fill) {
    Status status;
    status.firstRechage = -1;
    fill(status);
    Receive(status);
    Frame();
  }
  void Recharged(int money, const char* claimed = "") {
    Tell([&](Status& m) {
      m.accumulate_total = m.accumulate_current = money;
      m.accumulate_reward = claimed;
    });
  }
  // Stands in for the server's reply to a claim. It says whether the claim succeeded but not for
  // which slot, so the pack has to know that itself.
  template <class Reply>
  void Answer(bool given) {
    Receive(Reply{.Result = given ? Reply::RESULT::SUCCESS : Reply::RESULT::ERROR});
  }
};

// A sign for each slot: waiting, ready, done.
std::string States(PackKind kind) {
  std::string signs;
  // The state is used as an index into the signs, so they must keep the order of the enum's
  // values. The pack has to exist, which it doesn't before the first status.
  for (auto& slot : GiftPacks::Get(kind)->giftList) signs += ".!x"[static_cast<int>(slot.state)];
  return signs;
}

TEST(Recharge, TheModeDependsOnTheServersAge) {
  RechargeWorld world;
  // Days count by the calendar, with the opening day as the first. From 27 February, 5 March is
  // day 7 and still new; from the 26th it is day 8, although less than seven times 24 hours have
  // passed. An empty or unreadable date means the classic mode.
  for (auto [opened, isNew] :
       {std::pair{"2026-02-27 23:00:00", true}, {"2026-02-26 23:00:00", false}, {"", false}, {"some day", false}}) {
    world.Opened(opened);
    EXPECT_EQ(GiftPacks::IsNewRechargeMode(), isNew) << opened;
  }
  EXPECT_EQ(GiftPacks::NewActivityDays(), 0);
  EXPECT_FALSE(GiftPacks::Get(PackKind::GrowthFund)) << "before the first status";
  EXPECT_FALSE(GiftPacks::HasReward("GrowthFund"));
}

TEST(Recharge, SumsOpenSlotsAndOnlyWholeNumbersCountAsClaimed) {
  RechargeWorld world;
  world.Recharged(299);
  EXPECT_EQ(States(PackKind::AccumulateRecharge), "!..");
  // Exactly 300 is enough for the second slot. The claimed list names sums, not slot ids, and its
  // 300 contains the text 30: a plain search for that text would mark the first slot as taken too.
  world.Recharged(300, "300");
  EXPECT_EQ(States(PackKind::AccumulateRecharge), "!x.");
  world.Recharged(0);
  EXPECT_EQ(States(PackKind::AccumulateRecharge), "...");
}

TEST(Recharge, RewardsReachedTodayStayUntilTheMorning) {
  RechargeWorld world;
  world.Table(R"(<idspace id="Recharge"><row id="6" Name="Day" time="Term"/> <row id="9" Name="Cards"/></idspace>)");
  world.Table(
      R"(<idspace id="DailyCostExt"><row id="1" time="1" Money="30"/> <row id="2" time="1" Money="60"/></idspace>)");
  world.Table(R"(<idspace id="VipRecharge"><row id="1" Visible="0"/> <row id="2" Visible="1"/>
      <row id="4" Visible="1"/></idspace>)");
  // The second status says 0, yet the slot opened by 30 stays ready. A lower sum takes nothing
  // back; ResetState does.
  for (const int money : {30, 0}) {
    world.Tell([&](Status& m) { m.accumulate_daily = money; });
    EXPECT_EQ(States(PackKind::DailyCost), "!.") << money;
  }
  GiftPacks::Get(PackKind::DailyCost)->ResetState();
  EXPECT_EQ(States(PackKind::DailyCost), "..");
  EXPECT_EQ(States(PackKind::Cards).size(), 1u) << "only cards, and only those that are sold";
}

TEST(Recharge, TheFundNeedsItsPurchaseAndTheLevel) {
  RechargeWorld world;
  world.Recharged(0);
  EXPECT_EQ(States(PackKind::GrowthFund), "..");
  world.Tell([](Status& m) { m.recharge9 = 1; });
  EXPECT_EQ(States(PackKind::GrowthFund), "!.");
  world.info->level = 31;
  GiftPacks::OnLevelUp();
  EXPECT_EQ(States(PackKind::GrowthFund), "!!");
}

TEST(Recharge, EachPurchaseEarnsOneClaim) {
  struct Case {
    int paid;
    const char *claimed, *states;
  };
  // claimed holds type:count pairs. With 2 paid and 10:1 claimed, one claim is left; with 10:2 the
  // Num of 2 is reached and the slot is done. Type 11 without a count and the bare colon change
  // nothing, and a 10 without a count doesn't use up the one purchase.
  for (auto& c : {Case{1, "", "!."}, Case{1, "10:1", ".."}, Case{2, "10:1", "!."}, Case{2, "11|10:2|:", "x."},
                  Case{1, "10", "!."}}) {
    RechargeWorld world;
    world.Tell([&](Status& m) {
      m.recharge10_reward = c.paid;
      m.santo_fund_reward = c.claimed;
    });
    EXPECT_EQ(States(PackKind::SantoFund), c.states) << c.paid << " paid, " << c.claimed;
    CharacterEnd::GiftPacks();
  }
}

TEST(Recharge, AClaimAlreadyInTheStatusIsNotOfferedAgain) {
  RechargeWorld world;
  world.Table(R"(<idspace id="SantoFundExt"><row id="1" time="1" Type="10" Num="5"/></idspace>)");
  world.Tell([](Status& m) { m.recharge10_reward = 1; });
  GiftPacks::Get(PackKind::SantoFund)->GetReward(1);
  // This status overtakes the answer and already contains the claim: one paid, one claimed, none
  // left. The answer that follows must not open the slot again, though its Num of 5 is far off.
  world.Tell([](Status& m) {
    m.recharge10_reward = 1;
    m.santo_fund_reward = "10:1";
  });
  world.Answer<PKS_ZC_GET_SANTO_FUND>(true);
  EXPECT_EQ(States(PackKind::SantoFund), ".");
}

// A claim may leave a pack that can be bought again, under the same button.
TEST(Recharge, TappingOnAfterAClaimBuysNothing) {
  RechargeWorld world;
  auto row = UI::CreateListItem<ListItem_WelfareActivity>(UI::GetRoot(), {});
  int clicks = 0;
  const auto offer = [&](PackRow::Button button) {
    row->Init({.button = button, .caption = button == PackRow::Claim ? "领取" : "购买", .click = Bind(row.Get(), [&] {
                                                                                          ++clicks;
                                                                                        })});
  };
  const auto taps = [&](float pause) {
    world.Run(pause);
    Part(row->object)["Sprite_Btn"].TapOn();
    return std::exchange(clicks, 0);
  };
  offer(PackRow::Claim);
  EXPECT_EQ(taps(1.1f) + taps(0.5f), 2);
  // The same row changes from claiming to buying. Two taps at half-second pauses are dropped and
  // one after 1.1 seconds counts, whereas while claiming a pause of half a second was enough.
  offer(PackRow::Pay);
  EXPECT_EQ(taps(0.5f) + taps(0.5f), 0);
  EXPECT_EQ(taps(1.1f), 1);
}

TEST(Recharge, TappingOnPaysOnce) {
  // A shop that counts its sales and reports back from within Buy, so no purchase is pending when
  // the next tap comes. It registers itself for as long as it lives and is declared before the
  // world, so it is destroyed after it.
  struct Till final : ChannelSdk, ChannelSdk::Pay {
    int sales = 0;
    Pay* GetPay() override { return this; }
    void Buy(const Texts&, const std::string&) override {
      ++sales;
      SDKUtil::IAPExternalCall("code=0&msg=");
    }
    Till() { Use(this); }
    ~Till() override { Use(nullptr); }
  } till;
  RechargeWorld world;
  world.Table(R"(<idspace id="VipRecharge"><row id="1" Type="2" Tag="1" Money="30"/></idspace>)");
  VIPManager::Init();
  auto product = UI::CreateListItem<ListItem_VIPItem>(UI::GetRoot(), {});
  product->Init(VIPManager::RechargeItems.EntryAt(0).value);
  const auto taps = [&](float pause) {
    world.Run(pause);
    Part(product->object).TapOn();
    return std::exchange(till.sales, 0);
  };
  EXPECT_EQ(taps(1.1f), 1);
  // The pauses add up to 1.9 seconds, yet all three taps are dropped: the wait runs from the last
  // tap, not from the sale.
  EXPECT_EQ(taps(0.5f) + taps(0.5f) + taps(0.9f), 0);
  EXPECT_EQ(taps(1.1f), 1) << "it may be bought again";
}

TEST(Recharge, ACardTellsItsDaysUntilTodaysDiamondsAreTaken) {
  RechargeWorld world;
  world.Table(R"(<idspace id="Recharge"><row id="9" Name="Cards" time=""/></idspace>)");
  world.Table(R"(<idspace id="VipRecharge"><row id="2" Type="1" Tag="0" Visible="1"/></idspace>)");
  world.Table(R"(<idspace id="ConstConfig"><row id="1" MonthCardNotifyDays="5"/></idspace>)");
  world.Table(R"(<idspace id="StringLabel"><row name="RestCnt" chs="{0}/{1}"/></idspace>)");
  TEXT::BindTable();
  auto screen = world.Open<Panel_WelfareActivity>();
  struct Case {
    int days, claimed;
    const char* line;
    bool hasButton;
  };
  // The days are shown until today's diamonds are taken. After that the button depends on
  // MonthCardNotifyDays, which is 5: with 6 days left it is hidden, with 5 it is back.
  for (auto& c : {Case{0, 0, "0/30", true}, Case{6, 0, "6/30", true}, Case{6, 1, "", false}, Case{5, 1, "", true}}) {
    world.Hold(CurrenciesType::DiamondObtainFreq, c.days);
    world.Tell([&](Status& m) { m.recharge1_reward = c.claimed; });
    Part card(screen["Cards"]["Grid"].object->Child(0));
    EXPECT_EQ(card["Label_Text"].Text(), c.line);
    EXPECT_EQ(card["Sprite_Btn"].Shown(), c.hasButton) << c.days << " days, claimed " << c.claimed;
  }
}

TEST(Recharge, TheShopShowsWhatIsPaidOrItsOwnPriceInDollars) {
  RechargeWorld world;
  world.Table(R"(<idspace id="VipRecharge"><row id="1" Type="2" Money="30"/>
    <row id="2" Type="3" Money="30" Dollar="4.99"/> <row id="3" Type="4" Money="210" Dollar="30"/></idspace>)");
  world.Table(R"(<idspace id="StringLabel"><row name="RechargeValue" chs="{0} 元"/></idspace>)");
  TEXT::BindTable();
  VIPManager::Init();
  std::vector<std::string> prices;
  for (const auto& [type, item] : VIPManager::RechargeItems) prices.push_back(item.Price());
  // A row with a Dollar value shows that and ignores Money, so the third reads $30 and not 210.
  // Without one, Money goes into the RechargeValue text.
  EXPECT_EQ(prices, (std::vector<std::string>{"30 元", "$4.99", "$30"}));
}

TEST(Recharge, TheNewScreenClosesWhenItsModeIsOver) {
  RechargeWorld world;
  world.Opened("2026-02-27 10:00:00");
  world.At("2026-03-05 23:59:57");
  world.Recharged(0);
  auto screen = world.Open<Panel_WelfareActivityNew>();
  world.Run(2);
  EXPECT_FALSE(world.ui.Has("Panel_MessageBox(Clone)"));
  world.Run(5);
  world.ui["Panel_MessageBox(Clone)"].Get<Panel_MessageBox>()->OnButtonClose();
  world.Run(3);
  EXPECT_FALSE(screen->IsVisible());
}

TEST(Recharge, TheClassicPacksKeepTheYoungServersStatus) {
  RechargeWorld world;
  world.Opened("2026-02-27 10:00:00");
  world.At("2026-03-05 23:59:57");
  world.Tell([](Status& m) {
    m.firstRechage = 1;
    m.accumulate_current = 30;
  });
  EXPECT_FALSE(GiftPacks::Get(PackKind::FirstRecharge));
  // Midnight ends day 7 and brings the classic packs without a new status. They must know what was
  // told while the young server had no such pack: the first reward is taken, and 30 opens the
  // first sum.
  world.At("2026-03-06 00:00:01");
  EXPECT_EQ(States(PackKind::FirstRecharge), "x") << "or it would be sold again";
  EXPECT_EQ(States(PackKind::AccumulateRecharge), "!..");
}

TEST(Recharge, AnswersMeetTheirClaimsInOrder) {
  RechargeWorld world;
  world.Recharged(900);
  auto pack = GiftPacks::Get(PackKind::AccumulateRecharge);
  pack->GetReward(3);
  pack->GetReward(1);
  // Answers are matched to claims in the order of sending. The refusal belongs to slot 3, which
  // stays ready, and the success to slot 1, which is done. The third answer finds no claim waiting
  // and must not mark a slot.
  world.Answer<PKS_ZC_ACCUMULATE_REWARD>(false);
  world.Answer<PKS_ZC_ACCUMULATE_REWARD>(true);
  world.Answer<PKS_ZC_ACCUMULATE_REWARD>(true);  // without a request
  EXPECT_EQ(States(PackKind::AccumulateRecharge), "x!!");

  while (world.Sent<PKS_CZ_ACCUMULATE_REWARD>()) {}
  // Slot 1 is done, so the claims are for 300 and 900, in slot order. A request names the sum and
  // not the slot's id.
  pack->GetAll();
  for (int money : {300, 900}) {
    EXPECT_EQ(world.Sent<PKS_CZ_ACCUMULATE_REWARD>().value().Money, money);
    world.Answer<PKS_ZC_ACCUMULATE_REWARD>(true);
  }
  EXPECT_FALSE(world.Sent<PKS_CZ_ACCUMULATE_REWARD>());
  EXPECT_EQ(States(PackKind::AccumulateRecharge), "xxx");
}

TEST(Recharge, ANewTermBringsItsOwnSlots) {
  RechargeWorld world;
  world.Recharged(30);
  auto pack = GiftPacks::Get(PackKind::AccumulateRecharge);
  pack->GetReward(1);
  // Between the terms the pack has neither tab nor reward. Term 2 has a single slot that asks for
  // 50, so 30 leaves it waiting. The claim sent in term 1 is still unanswered, and its late answer
  // must not mark the new slot, although that is the first one now.
  world.At("2026-03-15 00:00:00");
  EXPECT_FALSE(pack->HasTab());
  EXPECT_FALSE(GiftPacks::HasReward("AccumulateReward"));
  world.At("2026-03-20 00:00:00");
  EXPECT_TRUE(pack->HasTab());
  world.Answer<PKS_ZC_ACCUMULATE_REWARD>(true);  // for a slot that is gone
  EXPECT_EQ(States(PackKind::AccumulateRecharge), ".");
}

TEST(Recharge, TheDailyResetTakesOnlyWhatCameBeforeIt) {
  RechargeWorld world;
  world.At("2026-03-05 04:59:58");
  RefreshTimer::SetRefreshTime();
  world.Tell([](Status& m) { m.recharge10_reward = 1; });
  world.Run(3);

  // It is 05:00:01 now, and the daily reset is over. What arrives from here on belongs to the new
  // day, and CatchUp must not reset it a second time: the purchase of type 11 and the 60 diamonds
  // used, of which 50 are needed, still count.
  world.Tell([](Status& m) { m.recharge11_reward = 1; });
  Coin::SetCoinInfo({.Currencies = {{.CoinNum = static_cast<int>(CurrenciesType::DailyUsedDiamond), .Count = 60}}});
  for (auto& pack : GiftPackManager.giftPackList) pack->CatchUp();  // as a look at its page does
  EXPECT_EQ(States(PackKind::SantoFund), ".!");
  EXPECT_EQ(States(PackKind::DailyCostDiamond), "!");
  EXPECT_EQ(PLAYER::HeldCoin(CurrenciesType::DailyUsedDiamond), 60);
}

TEST(Recharge, YesterdaysClaimsEndInTheMorningWhileOnline) {
  RechargeWorld world;
  world.Hold(CurrenciesType::GOLD, 1);
  world.At("2026-03-05 04:59:58");
  ZoneFrame::NewDay();
  world.Tell([](Status& m) { m.recharge10_reward = 1; });
  world.Run(1);
  // It is 04:59:59 in the game. The empty status has no purchases, but the slot stays ready until
  // the game's own reset at 05:00, which NewDay brings two seconds later.
  world.Tell([](Status&) {});  // the server's clock is ahead: its new day comes before the game's
  EXPECT_EQ(States(PackKind::SantoFund), "!.");
  const auto resets = RefreshTimer::Resets();
  world.Run(2);
  ZoneFrame::NewDay();
  EXPECT_EQ(States(PackKind::SantoFund), "..");
  EXPECT_NE(RefreshTimer::Resets(), resets) << "open screens are drawn anew";
}

TEST(Recharge, AYoungServerHasTargetsAndForgetsTheLastCharacter) {
  RechargeWorld world;
  world.Opened("2026-03-04 10:00:00");
  world.Recharged(30, "30");
  EXPECT_EQ(GiftPackNewManager.giftPackList[0]->Kind(), PackKind::GetMounts);
  EXPECT_TRUE(GiftPacks::HasReward("GetMounts"));
  // A Num of 0 for target 1 takes its reward away. Id 9 has no row in the table and must do no
  // harm.
  world.Receive(MSG_ZC_ACTIVITY_COUNTER{.PetMountsList = {{.Id = 1, .Num = 0}, {.Id = 9, .Num = 3}}});
  EXPECT_FALSE(GiftPacks::HasReward("GetMounts")) << "others have taken them all";

  CharacterEnd::GiftPacks();
  // The 30 claimed by the character before is no longer known, so the same sum opens the first
  // slot again.
  world.Recharged(30);
  EXPECT_EQ(States(PackKind::AccumulateRecharge), "!..");
}

TEST(Recharge, PurchasesStayBoughtWhenTheModeEnds) {
  RechargeWorld world;
  world.Table(R"(<idspace id="Recharge"><row id="10" Name="Bundles" time="Term"/></idspace>)");
  world.Table(R"(<idspace id="RechargeNew"><row id="8" Name="Bundles" time="Days" order="1"/></idspace>)");
  for (const char* table : {"PrivilegeGiftExt", "PrivilegeGiftExtNew"})
    world.Table(Format(R"(<idspace id="{0}"><row id="1" time="1" Level="0" Num="1"/>
      <row id="2" time="1" Level="1" Num="1"/></idspace>)",
                       table));
  world.Opened("2026-02-27 23:00:00");
  world.Recharged(500);
  ASSERT_EQ(States(PackKind::Privilege), "!!");
  // Slot 2 is marked while the server is young. Get is asked again at both times, because the
  // classic mode has begun by the second, and the mark must be there too without a new status.
  GiftPacks::Get(PackKind::Privilege)->OnClaimed(2);
  for (const char* now : {"2026-03-05 23:59:00", "2026-03-06 12:00:00"}) {
    world.At(now);
    EXPECT_EQ(States(PackKind::Privilege), "!x") << now;
  }
  EXPECT_FALSE(GiftPacks::IsNewRechargeMode());
}

TEST(Recharge, TheScreenTurnsToTheFirstTabThatIsLeft) {
  RechargeWorld world;
  EXPECT_FALSE(world.Open<Panel_WelfareActivity>().Has("ListItem_WelfareActivityTog")) << "no status, no tabs";
  UI::HidePanel<Panel_WelfareActivity>();
  world.Tell([](Status& m) { m.firstRechage = 0; });
  auto screen = world.Open<Panel_WelfareActivity>();
  world.Run(0.5f);
  screen.Click("Sprite_Gift1Pay");
  EXPECT_TRUE(world.Sent<PKS_CZ_GET_FIRST_REWARD>());
  world.Answer<PKS_ZC_GET_FIRST_REWARD>(true);
  world.Run(0.5f);
  EXPECT_FALSE(screen["Page1"].Shown());
  EXPECT_TRUE(screen["Sprite_Gift2Pay"].Shown());
}

TEST(Recharge, AnOfferBelowOtherScreensFollowsTheirClaims) {
  RechargeWorld world;
  const auto take = [&](const char* taken) {
    world.Tell([=](Status& m) {
      m.firstRechage = 1;
      m.recharge10_reward = 2;
      m.recharge11_reward = 1;
      m.santo_fund_reward = taken;
    });
  };
  // Two purchases of type 10 and one claim leave one to take, so the button shows. With 10:2 the
  // slot is done and the same row, not a new one, shows the other sign. Once 11:1 is added no slot
  // is left, and the offer closes.
  take("10:1");
  GameManager::ShowDiscountPanel();
  world.Frame();
  const Part offer = UI::GetPanel<Panel_Discount>()->object;
  const auto first = offer["2"]["Grid"]->Child(0);
  EXPECT_TRUE(Part(first)["Sprite_Btn"].Shown());
  take("10:2");
  EXPECT_FALSE(Part(first)["Sprite_Btn"].Shown());
  EXPECT_TRUE(Part(first)["Sprite_Get"].Shown());
  take("10:2|11:1");
  EXPECT_FALSE(UI::IsPanelVisible<Panel_Discount>()) << "nothing is left to offer";
}

TEST(Recharge, RewardsThatAreCutShortAreLeftOut) {
  RechargeWorld world;
  const auto rewards = PackRewards("3:1:500|4:1:60:60:10000||x");
  ASSERT_EQ(rewards.size(), 1u);
  EXPECT_EQ(rewards[0].id, 4);
}

TEST(VIP, GiftsWaitAtTheLevelsThatAreReached) {
  RechargeWorld world;
  world.Tell([](Status& m) {
    m.accumulate_total = 499;
    m.vip_reward = "1|odd|77";
  });
  EXPECT_EQ(VIPManager::VIPLevel, 1);
  // The gift of level 1 is taken and level 2 isn't reached, so what waits lies to the left of 1,
  // at level 0, and nothing waits to the right of 0.
  EXPECT_TRUE(VIPManager::LeftRed(1));
  EXPECT_FALSE(VIPManager::RightRed(0));
  VIPManager::GetVIPReward(2);
  VIPManager::GetVIPReward(2);  // on a slow line; the answers don't name their levels
  VIPManager::GetVIPReward(0);
  // The refusal belongs to level 2 and the success to level 0, so the repeated claim for 2 must
  // not be queued. If it were, the success would go to level 2: level 0 would still wait, and
  // RightRed(1) would be false at the end.
  world.Answer<PKS_ZC_GET_VIP_REWARD>(false);
  world.Answer<PKS_ZC_GET_VIP_REWARD>(true);
  EXPECT_FALSE(VIPManager::VIPGiftObtainEvent());
  world.Recharged(500);
  EXPECT_TRUE(VIPManager::RightRed(1));
}

TEST(VIP, TheScreenComesToTheFrontWhenAskedFor) {
  RechargeWorld world;
  auto recharge = world.Open<Panel_VIP>();
  auto packs = world.Open<Panel_WelfareActivity>();
  // Agreeing to pay asks for the recharge screen, which is open already but lies below the packs.
  // It has to be raised, and closing the current window then closes it and leaves the packs.
  UI::PayBoxCallBack(true);
  EXPECT_GT(recharge->Depth(), packs->Depth());
  UI::CloseCurOpenPanel();
  EXPECT_FALSE(recharge->IsVisible());
  EXPECT_TRUE(packs->IsVisible());
}

TEST(VIP, PurchasesShowAtOnceEvenWithoutTheHud) {
  RechargeWorld world;
  auto recharge = world.Open<Panel_VIP>();
  world.Recharged(200);
  world.Frame(2);
  // The levels count diamonds, two for each unit of money here: 200 make 400. Level 1 starts at
  // 200 and level 2 at 1000, so 400 - 200 = 200 of 1000 - 200 = 800 are shown.
  EXPECT_EQ(recharge["Progress/text"].Text(), "200/800");
}

TEST(VIP, TheMoneyBarYieldsToABoxInTheWindow) {
  RechargeWorld world;
  auto recharge = world.Open<Panel_VIP>();
  const auto bar = UI::GetPanel<Panel_Resources>();
  const auto isUsable = [&] {
    world.Frame(2);
    const bool isBright = bar->GetUIPanel()->Alpha() == 1;
    // A dimmed bar must not take taps, so brightness and collider have to change together.
    EXPECT_EQ(bar->object->GetBelow<Collider>()->IsEnabled(), isBright);
    return isBright;
  };
  EXPECT_TRUE(isUsable());
  recharge["MsgPanel"]->SetActive(true);
  EXPECT_FALSE(isUsable());
  auto packs = world.Open<Panel_WelfareActivity>();
  EXPECT_TRUE(isUsable()) << "it belongs to the window above the box now";
}

TEST(VIP, OrdersComePageByPage) {
  RechargeWorld world;
  VIPManager::RequestFirstPage();
  EXPECT_EQ(world.Sent<PKS_CZ_GET_RECHARGE_HISTORY>().value().Page, 1);
  world.Receive(PKS_ZC_RECHARGE_HISTORY{.page = 1, .Infos = {{.Time = "at noon", .OrderId = "a"}}, .tatolCount = 11});
  EXPECT_EQ(VIPManager::Records.Find("a")->Time, "at noon");
  VIPManager::RequestNextPage();
  EXPECT_EQ(world.Sent<PKS_CZ_GET_RECHARGE_HISTORY>().value().Page, 2);
  // Orders are kept by OrderId, so the repeated a adds nothing and two remain. Fewer are held than
  // the 11 announced, and still no third page is asked for: the end follows from the page number
  // and the total, not from the records.
  world.Receive(PKS_ZC_RECHARGE_HISTORY{.page = 2, .Infos = {{.OrderId = "a"}, {.OrderId = "b"}}, .tatolCount = 11});
  EXPECT_EQ(VIPManager::Records.Count(), 2);
  VIPManager::RequestNextPage();
  EXPECT_FALSE(world.Sent<PKS_CZ_GET_RECHARGE_HISTORY>());
}

TEST(BonusTreasure, PaysByTheHighestStepWithinItsPeriods) {
  RechargeWorld world;
  world.Table(R"(<idspace id="BonusTreasure">
    <row id="1" RechargeStartDate="2026-03-01 00:00:00" RechargeEndDate="2026-03-07 23:59:59"
         ReceiveStartDate="2026-03-08 00:00:00" ReceiveEndDate="2026-03-31 23:59:59"/>
    <row id="2" RechargeStartDate="2026-03-01 00:00:00" RechargeEndDate="never"/>
    <row id="3" RechargeStartDate="2026-04-01 00:00:00" RechargeEndDate="2026-04-07 23:59:59"
         ReceiveStartDate="2026-04-08 00:00:00" ReceiveEndDate="2026-04-30 23:59:59"/></idspace>)");
  world.Table(R"(<idspace id="BonusTreasureExt">
    <row id="1" time="1" Money="100" Diamond="10"/> <row id="2" time="1" Money="500" Diamond="40"/>
    <row id="3" time="1" Money="900" Diamond="90"/> <row id="4" time="3" Money="100" Diamond="10"/></idspace>)");
  struct Case {
    int money, daily;
    float progress;
  };
  // The highest step reached sets the daily diamonds: 700 passes 500 but not 900 and gives 40. The
  // bar runs evenly between its marks: 50 is half of the first, 0.313 / 2 = 0.1565, and 700 lies
  // midway between the next two. Beyond the last step it stays at 1.
  for (auto& c : {Case{50, 0, 0.1565f}, Case{100, 10, 0.313f}, Case{700, 40, 0.822f}, Case{5000, 90, 1}}) {
    BonusTreasure::Update(c.money, 0);
    EXPECT_EQ(BonusTreasure::DailyDiamond(), c.daily);
    EXPECT_NEAR(BonusTreasure::Progress(), c.progress, 0.001f);
  }
  EXPECT_TRUE(BonusTreasure::IsRechargePeriod());
  world.At("2026-03-10 01:00:00");
  EXPECT_TRUE(BonusTreasure::IsDividendPeriod());
  // Receiving began on 8 March, and today counts from its start, so the 8th, 9th and 10th make
  // three.
  EXPECT_EQ(BonusTreasure::CanGetCount(), 3);
  world.At("2026-04-02 01:00:00");
  EXPECT_FALSE(BonusTreasure::IsRechargePeriod());
}

TEST(Recharge, APacksRedDotNeedsARewardWithinItsTerm) {
  RechargeWorld world;
  RedEventManager::Init();
  // Runs the check and joins the names of the lit tabs. On the way it makes sure that the node of
  // every tab agrees with the condition under the title, so the two can't drift apart.
  const auto lit = [] {
    RedChecks::RechargeGifts();
    std::string tabs;
    for (auto& [tab, on] : RedEventManager::Node("RechargeTitle").Condition) {
      EXPECT_EQ(RedEventManager::Node("Recharge" + tab)["Obtain"], on) << tab;
      if (on) tabs += tab;
    }
    return tabs;
  };
  world.Recharged(29);
  EXPECT_EQ(lit(), "Gift3") << "the fund lures while it can be bought";
  world.Recharged(30);
  EXPECT_EQ(lit(), "Gift3Gift4");
  EXPECT_EQ(GiftPacks::Get(PackKind::AccumulateRecharge)->GiftListForDiscount().size(), 2u) << "the sums still ahead";
  // Term 1 ended on 10 March. The reward for 30 is still unclaimed, but without a term neither it
  // nor the fund may light a dot.
  world.At("2026-03-12 12:00:00");
  EXPECT_EQ(lit(), "");
}

}  // namespace

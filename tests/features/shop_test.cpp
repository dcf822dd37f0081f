/*
 * Plays the server against the shop screens: a test hands in messages as if they had arrived,
 * clicks what is on screen, and checks the requests that leave and the goods that PLAYER holds.
 * ShopWorld loads tables and money, and its helpers build on one another: OpenShop sets the screen
 * to a shop and then delivers a list, and Choose opens the detail box of a good on that shelf.
 * Reading a request takes it out of the queue, so a test that waits for a later one has to empty
 * the queue first. Many expected numbers are worked out from ShopWorld's tables and change with
 * them.
 */
#include "features/shop/shop.h"

#include "app/refresh_timer.h"
#include "engine/controls/scroll_view.h"
#include "engine/world/collider.h"
#include "features/shop/list_item_shop.h"
#include "features/shop/panel_buy_coin.h"
#include "features/shop/panel_gift_pack.h"
#include "features/shop/panel_shop_children.h"
#include "features/shop/panel_shop_new.h"
#include "features/shop/panel_shop_system.h"
#include "features/shop/promotion.h"
#include "features/shop/shop_front.h"
#include "net/messages/recharge.h"
#include "net/messages/shop.h"
#include "net/questions.h"
#include "player/coin.h"
#include "player/player_world.h"
#include "ui/small_panels.h"
#include "ui/wait.h"

namespace {

using GoodIds = std::vector<int>;
using BuyResult = PKS_CC_CARD_BUY::RESULT;

struct ShopWorld : PlayerWorld {
  ShopWorld() {
    // Offers are judged against this noon: an EndTime of 11:59:00 is already over, and one of
    // 12:00:03 has three seconds left.
    RefreshTimer::Sync("2026-03-01 12:00:00", "2026-03-01 12:00:00");
    Table(R"(<idspace id="Card">
      <row id="31001" name="31001" ItemName="Potion" Type="3" ItemType="1" Quality="2" pileMaxNum="99" sexLimit="2"/>
      <row id="31111" name="31111" ItemName="Suit" Type="3" ItemType="1" Quality="4" pileMaxNum="99" sexLimit="1"/>
      </idspace>)");
    // RefreshPrice pairs a number of refreshes with a price. The prices don't rise steadily and
    // the last entry is no pair, which the reader of the table has to get past.
    Table(R"(<idspace id="ShopManager">
      <row id="1" name="Item" CurrentCurrenciesType="3" ShopRefeshType="0"/>
      <row id="7" name="Camp" CurrentCurrenciesType="38" ShopRefeshType="2" RefreshPrice="0:10|1:50|2:20|odd"/>
      <row id="15" name="Promotion" CurrentCurrenciesType="4" ShopRefeshType="0"/></idspace>)");
    // Both shops sell the same rows, so where they behave differently it comes from ShopManager or
    // from the code. Row 3 names card 99999, which the Card table lacks.
    for (const char* shop : {"Item", "Camp"})
      Table(Format(R"(<idspace id="Shop_{0}">
        <row id="1" ItemsID="31001" Price="100" Currency="3" Num="1" Max="9" Order="1"/>
        <row id="2" ItemsID="31111" Price="200" Currency="3" Num="1" Max="1" Order="2"/>
        <row id="3" ItemsID="99999" Price="300" Currency="3" Num="1" Max="1" Order="3"/></idspace>)",
                   shop));
    // Good 11 can be bought three times, at a price that follows Ratio. Good 12 ended one minute
    // before the clock's time.
    Table(R"(<idspace id="Shop_Promotion">
      <row id="11" ItemsID="31001" Price="40" Price1="100" Price2="40" Currency="4" Num="5" Max="1" Limit="3"
           Ratio="1:1|3:1.5" Order="5" StartTime="" EndTime=""/>
      <row id="12" ItemsID="31001" Currency="4" StartTime="2026-02-01 00:00:00" EndTime="2026-03-01 11:59:00"/></idspace>)");
    Table(R"(<idspace id="Shop_TriggerGift">
      <row id="1" ItemsID="31111" Price2="188" Currency="4" Num="1" Limit="1" TruggerType="1" TruggerId="31111" IsPop="TRUE"/>
      <row id="2" ItemsID="31111" Price2="288" Currency="4" Num="1" Limit="1" TruggerType="4" TruggerId="31111" IsPop="TRUE"/>
      </idspace>)");
    // 450 pays for four potions at 100 but not for five, and for one suit at 200.
    Hold(CurrenciesType::GOLD, 450);
    Hold(CurrenciesType::Diamond, 200);
    PrepareScreens();
  }
  // The entries of bought run parallel to goods and are not ids: {2, 77, 3, 1} with {1} marks good
  // 2, the first. In the promotion shop they are counts of purchases. Goods beyond the end of
  // bought count as not bought.
  GoodIds List(int shop, GoodIds goods, GoodIds bought = {}, int refreshes = 0) {
    Receive(PKS_ZC_OPEN_SHOP{.shop_type = shop, .item_list = goods, .isbuy = bought, .RefreshCount = refreshes});
    return Listed(shop);
  }
  // Reads what the shop holds now without delivering a new list, so it also shows goods that went
  // away by themselves.
  static GoodIds Listed(int shop) {
    GoodIds ids;
    for (auto& good : PLAYER::GetShop(shop)->Goods) ids.push_back(good->TypeId());
    return ids;
  }
  // Init has to come before the list, because the shelf is filled by a list of the shop that the
  // screen is set to.
  Part OpenShop(int shop, GoodIds goods) {
    auto screen = Open<Panel_ShopSystem>();
    screen->Init(shop);
    List(shop, goods);
    Run(0.5f);
    return screen;
  }
  // The place counts from 0 along the grid and is no good's id. The detail part belongs to a panel
  // of its own, not to the screen that was passed in.
  Part Choose(const Part& screen, int place) {
    Part(screen["ScrollView"]["Grid"].object->Children()[place]).Click();
    Run(0.5f);
    return Part(UI::GetPanel<Panel_ShopChildren>()->object)["Panel_ShopDetail"];
  }
};

TEST(Shop, AListSurvivesUnknownGoods) {
  ShopWorld world;
  // 77 has no row in the shop's table and 3 has no card. Both are dropped, and the others keep the
  // server's order.
  EXPECT_EQ(world.List(SHOP::Camp, {2, 77, 3, 1}, {1}), (GoodIds{2, 1}));
  auto shop = PLAYER::GetShop(SHOP::Camp);
  EXPECT_TRUE(shop->FindGoods(2)->IsBuy);
  EXPECT_FALSE(shop->FindGoods(1)->IsBuy);
  EXPECT_EQ(shop->Salesclerk().OpenWord(), "");

  world.List(SHOP::Items, {1}, {1});
  EXPECT_FALSE(PLAYER::GetShop(SHOP::Items)->FindGoods(1)->IsBuy) << "nothing is sold out where goods never change";
  // 12 is over and stays off the shelf. Two of the three allowed purchases of 11 are made, which
  // leaves 3 - 2 = 1.
  EXPECT_EQ(world.List(SHOP::Promotion, {11, 12}, {2, 0}), GoodIds{11});
  EXPECT_EQ(PLAYER::GetShop(SHOP::Promotion)->FindGoods(11)->LimitCnt, 1);
}

TEST(Shop, RefreshesAreCountedForEachCharacter) {
  ShopWorld world;
  // Counts 0 and 2 find their own entries, 10 and 20. Count 3 has none and costs 50, the highest
  // price, not the 20 of the last valid entry.
  for (auto [made, price] : {std::pair{0, 10}, {2, 20}, {3, 50}}) {
    world.List(SHOP::Camp, {1}, {}, made);
    EXPECT_EQ(PLAYER::GetShop(SHOP::Camp)->Refresh()->args, (GoodIds{price, made}));
  }
  const Row row = PLAYER::GetShop(SHOP::Camp)->ShopData;
  // A Shop built anew from the same row still knows the 3 of the last list, so the count outlives
  // the object. It belongs to the character: another uid starts from 0.
  EXPECT_EQ(Shop(row).refreshcount, 3);
  PLAYER::current_character_uid = 8;
  EXPECT_EQ(Shop(row).refreshcount, 0);
}

TEST(Shop, TheCountStopsAtWhatThePlayerCanPay) {
  ShopWorld world;
  auto screen = world.OpenShop(SHOP::Items, {1, 2});
  auto detail = world.Choose(screen, 0);
  // Six taps from 1 would give 7, which Max="9" allows. The gold stops them earlier: 450 / 100
  // gives 4.
  for (int i = 0; i < 6; ++i) detail.Click("Sprite_Btn+");
  EXPECT_EQ(detail["Label_BuyCnt"].Text(), "4");
  detail.Click("Sprite_Buy");
  auto order = world.Sent<PKS_CC_CARD_BUY>();
  ASSERT_TRUE(order);
  // The order names the good by its row in the shop, 1, and not by its card, 31001.
  EXPECT_EQ((GoodIds{order->shopid, order->card_type_id, order->num}), (GoodIds{SHOP::Items, 1, 4}));

  world.Receive(PKS_CC_CARD_BUY{.result = BuyResult::SUCCESS, .card_type_id = 1, .num = 4, .shopid = SHOP::Items});
  world.Run(5);
  // A new visit to the same good starts from 1 again, not from the 4 just bought.
  EXPECT_EQ(world.Choose(screen, 0)["Label_BuyCnt"].Text(), "1");
}

TEST(Shop, ItsPurseFollowsThePlayersMoney) {
  ShopWorld world;
  auto screen = world.OpenShop(SHOP::Items, {1});
  world.Hold(CurrenciesType::GOLD, 330);
  world.Frame();
  EXPECT_EQ(screen["Label_Coin"].Text(), "330");
}

TEST(Shop, AnExpiredGoodReloadsTheShelf) {
  ShopWorld world;
  auto screen = world.OpenShop(SHOP::Camp, {1});
  world.Choose(screen, 0).Click("Sprite_Buy");
  // Opening the shop may have asked for lists already. Those requests are cleared away so that the
  // one read below must come from the failed purchase.
  while (world.Sent<PKS_CZ_OPEN_SHOP>()) {}
  world.Receive(PKS_CC_CARD_BUY{.result = BuyResult::FAILED_TIME_OUT, .card_type_id = 1, .shopid = SHOP::Camp});
  EXPECT_FALSE(UI::IsPanelVisible<Panel_ShopChildren>());
  const auto asked = world.Sent<PKS_CZ_OPEN_SHOP>();
  ASSERT_TRUE(asked);
  EXPECT_EQ(asked->shop_type, SHOP::Camp);
  EXPECT_FALSE(asked->shoudongRefresh) << "that costs diamonds";
  EXPECT_TRUE(UI::IsWaiting()) << "the old goods can't be bought meanwhile";
  EXPECT_EQ(world.List(SHOP::Camp, {2}), GoodIds{2});
  EXPECT_FALSE(UI::IsWaiting());
}

TEST(Shop, AfterAPaidRefreshTapsChooseTheNewGoods) {
  ShopWorld world;
  world.Table(R"(<idspace id="VIP"><row id="0" CampShopRefreshMaxCount="5"/></idspace>)");
  auto screen = world.OpenShop(SHOP::Camp, {1, 2});
  world.Run(1);
  // The place is noted before the refresh because the new list may replace the grid's children.
  // The tap below goes to this spot, whatever lies there by then.
  const Vector2 first = Part(screen["ScrollView"]["Grid"].object->Children()[0]).Pixel();
  screen.object->AllBelow<ShopFront>()[0]->AskRefresh();
  world.Run(1);
  world.ui["Panel_MessageBoxInfo1(Clone)"].Click("Button_Yes");
  world.Run(1);
  // The same two goods come back in the other order, so an item left over from the old shelf would
  // show itself by ordering 1 instead of 2.
  world.List(SHOP::Camp, {2, 1});
  world.Run(0.3f);
  world.TapAt(first, 0.5f);
  Part(UI::GetPanel<Panel_ShopChildren>()->object)["Panel_ShopDetail"].Click("Sprite_Buy");
  const auto order = world.Sent<PKS_CC_CARD_BUY>();
  ASSERT_TRUE(order);
  EXPECT_EQ(order->card_type_id, 2);
}

TEST(Shop, TapsBesideBoxesCloseOneAfterAnother) {
  ShopWorld world;
  world.Choose(world.OpenShop(SHOP::Items, {1}), 0);
  world.Open<Panel_Instruction>();
  world.Run(1);
  // Two boxes are open, the good's detail and the instructions opened after it, so it takes two
  // taps in the corner.
  for (int taps = 0; taps < 2; ++taps) world.TapAt({20, 20}, 0.5f);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_Instruction>() || UI::IsPanelVisible<Panel_ShopChildren>());
}

TEST(Shop, NobodyPaysForClothesOfTheOtherSex) {
  ShopWorld world;
  auto screen = world.OpenShop(SHOP::Items, {1, 2});
  // The suit costs 200 of the 450 gold, so it is the job and not the money that decides whether an
  // order leaves.
  for (auto [job, sold] : {std::pair{"QiShi2", false}, {"QiShi", true}}) {
    world.info->jobID = job;
    world.Choose(screen, 1).Click("Sprite_Buy");
    EXPECT_EQ(world.Sent<PKS_CC_CARD_BUY>().has_value(), sold) << job;
    // A refused purchase sends nothing that could be answered, so the box is closed by hand before
    // the next round chooses again.
    UI::GetPanel<Panel_ShopChildren>()->Close();
  }
}

TEST(Shop, APurchaseFindsItsGoodAfterANewList) {
  ShopWorld world;
  auto screen = world.OpenShop(SHOP::Promotion, {11});
  auto detail = world.Choose(screen, 0);
  // The box was opened on a good of the first list. The second list names it again, and the
  // purchase still has to reach it by its id.
  world.List(SHOP::Promotion, {11});
  detail.Click("Sprite_Buy");
  world.Receive(PKS_CC_CARD_BUY{.result = BuyResult::SUCCESS, .card_type_id = 11, .num = 1, .shopid = SHOP::Promotion});
  EXPECT_FALSE(UI::IsPanelVisible<Panel_ShopChildren>());
  // After one purchase the ratio 1.5 applies: 40 * 1.5 = 60.
  EXPECT_EQ(PLAYER::PromotionPrice(*PLAYER::GetShop(SHOP::Promotion)->FindGoods(11)), 60);
}

TEST(Shop, NewGoodsComeWhereThePlayerHasScrolledTo) {
  ShopWorld world;
  // With parentheses this is fourteen times good 1; braces would make a list of the two ids 14 and
  // 1. So many are needed to have something to scroll.
  const GoodIds many(14, 1);
  auto shelf = world.OpenShop(SHOP::Items, many)["ScrollView"];
  const float start = shelf->LocalPosition().x;
  shelf.Get<ScrollView>()->MoveBy({-200, 0});
  world.List(SHOP::Items, many);
  // Neither a fresh list nor filling the shelf again may move what the player has scrolled to.
  ShopFront::ListAll();
  world.List(SHOP::Items, many);
  EXPECT_EQ(shelf->LocalPosition().x, start - 200);
  world.List(SHOP::Items, {1, 2});
  EXPECT_EQ(shelf->LocalPosition().x, start) << "there is nothing left to scroll to";
}

TEST(Shop, ALateListOfAnotherShopLeavesTheShelvesEmpty) {
  ShopWorld world;
  // The camp's goods are known before the screen opens, so they could be shown by mistake when it
  // switches to the camp without a new list.
  world.List(SHOP::Camp, {1});
  auto screen = world.OpenShop(SHOP::Items, {1});
  screen.Get<Panel_ShopSystem>()->Init(SHOP::Camp);
  world.List(SHOP::Items, {1});
  EXPECT_TRUE(screen.object->AllBelow<ListItem_Shop>().empty()) << "the camp's goods of earlier may be gone";
  world.List(SHOP::Camp, {2});
  EXPECT_FALSE(screen.object->AllBelow<ListItem_Shop>().empty());
}

TEST(Shop, TheOpenQuestionDecidesHowGoldIsBought) {
  ShopWorld world;
  world.Table(R"(<idspace id="VIP"><row id="0" CoinBuyFreq="2"/></idspace>)");
  world.Table(R"(<idspace id="GoldExchangeRate"><row id="1" DiamondCost="10" MInGoldGain="5"/>
    <row id="2" DiamondCost="10" MInGoldGain="5"/> <row id="3" DiamondCost="10" MInGoldGain="5"/></idspace>)");
  auto screen = world.Open<Panel_BuyCoin>();
  screen->Init();
  world.Run(0.5f);
  screen.Click("Sprite_BuyRepeat");
  // Gold changes between the question and the answer, and Yes must still mean the series that the
  // question was about.
  PLAYER::RefreshCoinTask(CurrenciesType::GOLD, 450, 500);
  world.Run(0.5f);
  screen.Click("Sprite_Yes1");
  EXPECT_TRUE(world.Sent<PKS_CZ_EXCHANGE>().value().series) << "also after a change of gold";

  world.Receive(PKS_ZC_EXCHANGERESULTLIST{.values = {{3, 10, 5, 1}, {3, 10, 10, 2}}});
  screen->SetVisible(false);  // while the results drop
  world.Run(3);
  screen->Init();
  screen->SetVisible(true);
  world.Run(0.5f);
  // The panel was hidden and opened again, so the earlier choice of a series must be gone and this
  // asks for a single exchange.
  screen.Click("Sprite_Buy");
  EXPECT_FALSE(world.Sent<PKS_CZ_EXCHANGE>().value().series);
}

TEST(Shop, AnyAnswerToAPurchaseEndsTheWait) {
  ShopWorld world;
  // Good 5 isn't in the first shop and 99 is no shop of the tables. The wait must end although
  // there is nothing to update.
  for (int shop : {int{SHOP::Items}, 99}) {
    UI::Wait();
    // Without this check the test would also pass if the wait had never appeared.
    ASSERT_TRUE(world.ui.Has("Panel_Wait(Clone)"));
    world.Receive(PKS_CC_CARD_BUY{.result = BuyResult::SUCCESS, .card_type_id = 5, .shopid = shop});
    world.Run(1);
    EXPECT_FALSE(world.ui.Has("Panel_Wait(Clone)"));
  }
}

TEST(Shop, GiftsAreListedOnceWithTheirWholeEndTime) {
  ShopWorld world;
  // Handing in the gifts a second time must not list gift 1 twice. An entry is an id, a hyphen and
  // a date that has hyphens itself, so only the first one separates. Gift 2 is over and the last
  // entry has no date.
  for (int entries = 0; entries < 2; ++entries)
    Shop::InitTimeLimitGift("1-2026-03-02 08:00:00|2-2026-02-28 08:00:00|odd");
  EXPECT_EQ(world.List(SHOP::Promotion, {11}), (GoodIds{1, 11}));
  EXPECT_EQ(PLAYER::GetShop(SHOP::Promotion)->FindGoods(1)->EndTime, DateTime::Parse("2026-03-02 08:00:00"));

  world.Receive(PKS_ZC_BUY_GIFT_SHOP{.Result = PKS_ZC_BUY_GIFT_SHOP::RESULT::Success, .Id = 1});
  EXPECT_EQ(world.List(SHOP::Promotion, {11}), GoodIds{11});
}

// The player reaches a reward for diamonds spent with it, so the offer stays open for that.
TEST(Shop, AGiftStaysOnOfferUntilItIsBought) {
  ShopWorld world;
  world.Table(R"(<idspace id="Recharge"><row id="8" Name="Spent" time="Term"/></idspace>)");
  world.Table(
      R"(<idspace id="Term"><row id="1" StartDate="2026-02-01 00:00:00" EndDate="2026-04-01 00:00:00"/></idspace>)");
  world.Table(R"(<idspace id="AccumulateCostDiamondExt"><row id="1" time="1" Diamond="50" Reward=""/></idspace>)");
  world.Receive(PKS_ZC_VIP_RECHARGE{});
  world.Receive(PKS_ZC_ADD_GIFT_SHOP{.Id = 1, .EndTime = "2026-03-01 14:00:00"});
  world.Run(1);
  const Part offer(UI::GetPanel<Panel_GiftPack>()->object);
  // Reading the request also removes it, so each call reports its own click and not an earlier
  // one.
  const auto asks = [&] {
    offer.Click("Sprite_Buy");
    return world.Sent<PKS_CZ_BUY_GIFT_SHOP>().has_value();
  };
  using enum PKS_ZC_BUY_GIFT_SHOP::RESULT;
  EXPECT_TRUE(asks());
  // The first request is still unanswered. Once it is forgotten, the button has to ask again
  // instead of waiting for that answer.
  NET::ForgetAllBut({});  // with the connection
  EXPECT_TRUE(asks());
  // A refusal doesn't end the offer either; it takes the success below to switch the button off.
  world.Receive(PKS_ZC_BUY_GIFT_SHOP{.Result = FAIL_NUMBER_MAX, .Id = 1});
  EXPECT_TRUE(asks());
  world.Receive(PKS_ZC_BUY_GIFT_SHOP{.Result = Success, .Id = 1});
  EXPECT_FALSE(offer["Sprite_Buy"]->Get<Collider>()->IsEnabled());
}

TEST(Shop, ANewOfferHasItsOwnCountdown) {
  ShopWorld world;
  world.OpenShop(SHOP::Items, {1});
  world.Receive(PKS_ZC_ADD_GIFT_SHOP{.Id = 1, .EndTime = "2026-03-01 12:00:03"});
  world.Frame();
  world.Receive(PKS_ZC_ADD_GIFT_SHOP{.Id = 2, .EndTime = "2026-03-01 12:00:10"});
  // Five seconds are past the end of the first gift and before that of the second. The panel would
  // close here if it still ran on the first countdown.
  world.Run(5);
  EXPECT_TRUE(UI::IsPanelVisible<Panel_GiftPack>());
  EXPECT_EQ(world.List(SHOP::Promotion, {}), GoodIds{2});
  world.Run(6);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_GiftPack>());
  // No new list is delivered here, so gift 2 has left the shop through its end time alone, about
  // eleven seconds in.
  EXPECT_EQ(world.Listed(SHOP::Promotion), GoodIds{});
  EXPECT_TRUE(UI::IsPanelVisible("Panel_Resources")) << "the shop below keeps its money bar";
}

}  // namespace

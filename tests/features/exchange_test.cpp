/*
 * Checks buying gold, fashion coins and stamina for diamonds, from the price of an offer to the
 * windows that sell it. The tests fill the rate tables and the purse, then ask Exchanger directly
 * or tap through a screen, take the request that was sent and hand back a result list. Replies
 * don't say which request they answer, so their order matters. Balances and the day's purchases
 * have to be set before an offer is made, since its arguments are worked out from them.
 */
#include "engine/controls/button.h"
#include "engine/widgets/label.h"
#include "engine/world/collider.h"
#include "features/shop/exchanger.h"
#include "features/shop/panel_buy_coin.h"
#include "net/messages/shop.h"
#include "player/coin.h"
#include "player/player_world.h"
#include "ui/stamina_offer.h"

namespace {

using Coins = CurrenciesType;
using Args = std::vector<int>;

struct ExchangeWorld : PlayerWorld {
  ExchangeWorld() {
    Table(R"(<idspace id="VIP"><row id="0" CoinBuyFreq="5" PhysicalBuyFreq="2"/></idspace>)");
    // The rows are out of order on purpose of the lookup: it must go by id, so the last price is
    // row 6, not row 5. Four rows cost 10.
    Table(R"(<idspace id="GoldExchangeRate">
      <row id="1" DiamondCost="10" MInGoldGain="100"/> <row id="2" DiamondCost="10" MInGoldGain="110"/>
      <row id="3" DiamondCost="10" MInGoldGain="120"/> <row id="6" DiamondCost="30" MInGoldGain="160"/>
      <row id="4" DiamondCost="20" MInGoldGain="140"/> <row id="5" DiamondCost="10" MInGoldGain="150"/></idspace>)");
    Table(R"(<idspace id="FashionExchangeRate"><row id="1" DiamondCost="50" FashionCoinGain="5"/></idspace>)");
    Hold(Coins::Diamond, 40);
  }
  OpenScreen<Panel_BuyCoin> OpenGold() {
    auto screen = Open<Panel_BuyCoin>();
    screen->Init();
    Run(0.5f);
    return screen;
  }
  // Answers one request with the given number of purchases. With 0 the list is empty, which means
  // that nothing was bought.
  void Bought(int count) {
    PKS_ZC_EXCHANGERESULTLIST reply;
    for (int i = 0; i < count; ++i) reply.values.push_back({.diamondcount = 10, .value = 100, .times = i + 1});
    Receive(reply);
  }
};

TEST(Exchange, PricesFollowThePurchasesOfTheDay) {
  ExchangeWorld world;
  struct Case {
    int made;
    Args single, series;
  };
  // Single is purchases left, limit, cost and gain. The series counts match the smaller of
  // purchases left and rows at the present price: min(5, 4) = 4, min(2, 1) = 1 and, unlike the
  // single count, below zero: 5 - 9 = -4.
  for (auto& c : {Case{0, {5, 5, 10, 100}, {4, 10, 100}}, Case{3, {2, 5, 20, 140}, {1, 20, 140}},
                  Case{9, {0, 5, 30, 160}, {-4, 30, 160}}}) {
    world.Hold(Coins::CoinBuyFreq, c.made);
    EXPECT_EQ(Exchanger::Exchange(Coins::GOLD)->args, c.single);
    EXPECT_EQ(Exchanger::ExchangeSeries(Coins::GOLD)->args, c.series);
  }
  world.Hold(Coins::CoinBuyFreq, 0);
  // A series of four at 10 takes 40 diamonds, so 39 fall just short.
  world.Hold(Coins::Diamond, 39);
  EXPECT_FALSE(Exchanger::ExchangeSeries(Coins::GOLD)->CanBeTrue);

  world.Hold(Coins::FashionCoinBuyFreq, 30);
  EXPECT_EQ(Exchanger::Exchange(Coins::FashionCoin)->args, (Args{30, 50, 5}));
  EXPECT_FALSE(Exchanger::Exchange(Coins::FashionCoin)->CanBeTrue);
  EXPECT_FALSE(Exchanger::Exchange(Coins::Prestige));
  EXPECT_FALSE(Exchanger::ExchangeSeries(Coins::Physical));
}

TEST(Exchange, StaminaIsBoughtOnlyWhenTheReplySaysSo) {
  ExchangeWorld world;
  world.PrepareScreens();
  world.Table(R"(<idspace id="PhysicalExchangeRate"><row id="1" DiamondCost="20" PhysicalGain="60"/></idspace>)");
  const auto saysBought = [&] {
    return std::ranges::any_of(world.ui->AllBelow<Label>(), [](auto& label) { return label->Text() == "BuySuccess"; });
  };
  // The three boxes have different layouts, so the button is found by the end of its name.
  for (int bought : {0, 1})
    for (auto box : {UI::StaminaBox::Price, UI::StaminaBox::Sentence, UI::StaminaBox::Exchange}) {
      UI::OfferStamina(box);
      world.Run(0.5f);
      auto buttons = world.ui->AllBelow<Button>();
      auto yes = std::ranges::find_if(buttons, [](auto& button) { return button->object->name.ends_with("Yes"); });
      ASSERT_NE(yes, buttons.end());
      Part((*yes)->object).Click();
      EXPECT_TRUE(world.Sent<PKS_CZ_EXCHANGE>());
      EXPECT_FALSE(saysBought());
      world.Bought(bought);
      world.Frame();
      EXPECT_EQ(saysBought(), bought > 0);
      // Lets the notice fade, or the next round would find the old one.
      world.Run(5);
    }
}

TEST(Exchange, EachReplyGoesToWhoeverHasAsked) {
  ExchangeWorld world;
  static int first = 0, second = 0;
  Exchanger::Exchange(Coins::GOLD)->callback(true, [] { ++first; });
  Exchanger::Exchange(Coins::FashionCoin)->callback(true, [] { ++second; });
  // Takes the older request, the one for gold; the first reply must likewise reach only the first
  // callback.
  EXPECT_EQ(world.Sent<PKS_CZ_EXCHANGE>()->currenciesType, 3);
  world.Bought(1);
  EXPECT_EQ(std::pair(first, second), std::pair(1, 0));
  world.Bought(1);
  EXPECT_EQ(std::pair(first, second), std::pair(1, 1));
}

TEST(Exchange, ADoubleTapBuysGoldOnce) {
  ExchangeWorld world;
  auto screen = world.OpenGold();
  const auto buys = [&](float pause) {
    world.Run(pause);
    screen["Sprite_Buy"].TapOn();
    const bool isAsked = world.Sent<PKS_CZ_EXCHANGE>().has_value();
    // The purchase is answered at once, so the refusal after 0.2 seconds comes from the short
    // pause and not from a request still open.
    if (isAsked) world.Bought(1);
    return isAsked;
  };
  EXPECT_TRUE(buys(1));
  EXPECT_FALSE(buys(0.2f));
  EXPECT_TRUE(buys(0.6f)) << "it wants more";
}

TEST(Exchange, ASeriesStaysASeriesWhenTheGoldChanges) {
  ExchangeWorld world;
  auto screen = world.OpenGold();
  screen.Click("Sprite_BuyRepeat");
  // News of gold redraws the screen while the series is on offer, and must not turn it into a
  // single purchase.
  PLAYER::RefreshCoinTask(Coins::GOLD, 0, 5);
  world.Run(0.3f);
  screen.Click("Sprite_Yes1");
  EXPECT_TRUE(world.Sent<PKS_CZ_EXCHANGE>()->series);

  world.Bought(5);
  EXPECT_FALSE(screen["RepeatBuyRoot"].Shown());
  world.Run(1.5f);
  EXPECT_EQ(screen["grid"]->AllBelow<ListItem_BuyCoin>().size(), 5u);
  screen.Click("Sprite_Buy");
  EXPECT_FALSE(world.Sent<PKS_CZ_EXCHANGE>()->series);
}

TEST(Exchange, TheOfferOfASeriesOutlastsTheAnswerToASinglePurchase) {
  ExchangeWorld world;
  auto screen = world.OpenGold();
  screen.Click("Sprite_Buy");
  screen.Click("Sprite_BuyRepeat");
  world.Bought(1);
  world.Run(1);
  screen.Click("Sprite_Yes1");
  // Requests come out oldest first: the single purchase, then the series confirmed after its
  // answer.
  EXPECT_FALSE(world.Sent<PKS_CZ_EXCHANGE>()->series);
  EXPECT_TRUE(world.Sent<PKS_CZ_EXCHANGE>()->series);
}

TEST(Exchange, ClosingWhileRowsMoveLeavesTheButtonsUsable) {
  ExchangeWorld world;
  auto screen = world.OpenGold();
  screen.Click("Sprite_Buy");
  world.Bought(4);
  EXPECT_FALSE(screen["Sprite_Buy"].Get<Collider>()->IsEnabled());
  // Closing interrupts the moving rows, which would have enabled the buttons at their end. Opening
  // again has to do that and clear the grid.
  screen->SetVisible(false);
  world.OpenGold();
  EXPECT_EQ(screen["grid"]->ChildCount(), 0);
  EXPECT_TRUE(screen["Sprite_Buy"].Get<Collider>()->IsEnabled());
}

TEST(Exchange, AnyAnswerToTheBoxClosesTheScreen) {
  ExchangeWorld world;
  auto screen = world.Open<Panel_BuyCoin>();
  // Starts out empty, so a false can only come from the callback.
  static std::optional<bool> answer;
  screen->OpenBoxInfo("", "", "diamond", "Physical", 20, 60, true, [](bool yes) { answer = yes; });
  PLAYER::RefreshCoinTask(Coins::GOLD, 0, 5);  // doesn't turn the page
  world.Run(0.5f);
  screen.Click("Button_No");
  EXPECT_EQ(answer, false);
  EXPECT_FALSE(screen->IsVisible());
}

}  // namespace

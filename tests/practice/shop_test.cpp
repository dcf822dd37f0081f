/*
 * Checks that the practice server's shop and orders charge and grant the right amounts, once, even
 * when requests repeat or answers are lost. Tests set a purse or a bag to a boundary with Give and
 * Pay, buy through PKS_CC_CARD_BUY and compare Held before and after. Two of them also involve the
 * game's own code: the protocol that returns after a silent line, and the shop that works out
 * refresh prices by itself. For these, the client's shared state has to be set up before the
 * requests go out.
 */
#include "net/messages/shop.h"

#include "app/refresh_timer.h"
#include "config/data_list_manager.h"
#include "engine/platform/resource.h"
#include "features/shop/shop.h"
#include "game.h"
#include "net/loopback.h"
#include "net/messages/recharge.h"
#include "player/player_world.h"
#include "practice/ledger.h"
#include "practice/recharge.h"

using namespace practice;

namespace {

TEST(PracticeShop, SellsOnlyWhatIsListedAllowedAndPaid) {
  using enum PKS_CC_CARD_BUY::RESULT;
  constexpr int Promotions = 15, Stones = 1503;  // three a day, one at a time: 40, 60 and 80 diamonds
  Game game;
  game.Play();
  // Leaves 179 diamonds. Purchases for 40 and 60 leave 79, one short of the third price of 80.
  // With 101 more there are 180, the third purchase leaves 100, and the fourth is beyond the daily
  // limit. A refusal that charged anything would upset this sum.
  ASSERT_TRUE(Pay(game.Me(), Diamonds, Held(game.Me(), Diamonds) - 179));
  auto buy = [&](int shop, int good, int count) {
    return game.Ask<PKS_CC_CARD_BUY>(PKS_CC_CARD_BUY{.card_type_id = good, .num = count, .shopid = shop}).result;
  };
  EXPECT_EQ(buy(99, Stones, 1), FAILED_NOTFOUND_CARD);
  EXPECT_EQ(buy(Promotions, 7, 1), FAILED_NOTFOUND_CARD);
  // A negative count must be turned down, or it could turn a price into a gain.
  EXPECT_EQ(buy(Promotions, Stones, -1), FAILED_BUY_FULL);
  for (auto result : {SUCCESS, SUCCESS, FAILED_NOTENOUGH_GOLD}) EXPECT_EQ(buy(Promotions, Stones, 1), result);
  Give(game.Me(), Diamonds, 101);
  for (auto result : {SUCCESS, FAILED_BUY_FULL}) EXPECT_EQ(buy(Promotions, Stones, 1), result);
  EXPECT_EQ(Held(game.Me(), Diamonds), 100);
  EXPECT_EQ(Held(game.Me(), 71001), 3 * 20);
}

TEST(PracticeShop, SellsNothingThatTheBagCannotHold) {
  using enum PKS_CC_CARD_BUY::RESULT;
  constexpr int Goods = 1, PotionGood = 101, Potion = 31001, Sword = 20200101;
  Game game;
  game.Play();
  Player& me = game.Me();
  const int most = game.There().tables["Card"][Potion].Int("pileMaxNum");
  // Leaves room for exactly two more potions in their heap.
  Give(me, {{Potion, most - 2 - Held(me, Potion)}, {Gold, 5000}});
  // Counted after the potions and gold are in, so the swords fill what is really left. Any potion
  // beyond the heap then has no place to go.
  Give(me, Sword, FreePlaces(me));
  const int gold = Held(me, Gold);
  auto buy = [&](int good, int count) {
    return game.Ask<PKS_CC_CARD_BUY>(PKS_CC_CARD_BUY{.card_type_id = good, .num = count, .shopid = Goods}).result;
  };
  // Three don't fit, and the purchase is refused as a whole: no two potions are handed over and no
  // gold is taken.
  EXPECT_EQ(buy(PotionGood, 3), FAILED_INVENTORY_FULL);
  EXPECT_EQ(Held(me, Gold), gold);
  EXPECT_EQ(buy(PotionGood, 2), SUCCESS) << "its heap has room";
  EXPECT_EQ(Held(me, Potion), most);
}

TEST(PracticeShop, SellsNobodyTheSameHatTwice) {
  using enum PKS_CC_CARD_BUY::RESULT;
  constexpr int Hats = 10, HatGood = 1002, Hat = 30402, FashionCoins = 14, Price = 1500;
  Game game;
  game.Play();
  Player& me = game.Me();
  // Enough for two hats, so the second refusal can't be due to the price.
  Give(me, FashionCoins, 2 * Price);
  for (const auto result : {SUCCESS, FAILED_BUY_FULL}) {
    EXPECT_EQ(game.Ask<PKS_CC_CARD_BUY>(PKS_CC_CARD_BUY{.card_type_id = HatGood, .num = 1, .shopid = Hats}).result,
              result);
    // Matters for the second pass, in which the hat is worn and must still be found.
    std::ranges::find(me.character->items, Hat, &PKS_ZC_ITEM::type_id)->equip_index = 6;  // worn, it counts, too
  }
  EXPECT_EQ(Held(me, FashionCoins), Price);
}

// The server has sold it, but neither its confirmation nor its answer gets through.
TEST(PracticeShop, APurchaseHiddenByALossIsPaidOnceAndConfirmed) {
  constexpr int Goods = 1, PotionGood = 101, Potion = 31001, Price = 120;
  Tcp::silence = 1;
  Game game;
  game.Play();
  game.Keep<PKS_CC_CARD_BUY>();
  Player& me = game.Me();
  PLAYER::current_character_uid = me.Uid();
  PLAYER::CAPTCHA = game.code;
  // Five times the price, so a second purchase by mistake would go through and show in the sums
  // below.
  Give(me, Gold, 5 * Price);
  const int gold = Held(me, Gold), potions = Held(me, Potion);

  // Done before the purchase is sent: the request still reaches the server, but what the server
  // sends back doesn't reach the game.
  DeafenClientsOf(game.server->Open().zones);
  NET::Send(PKS_CC_CARD_BUY{.card_type_id = PotionGood, .num = 1, .shopid = Goods});
  // The server has granted the potion, while the game knows nothing of it. Only then is the wait
  // for the broken line worth anything.
  ASSERT_TRUE(game.Until([&] { return Held(me, Potion) == potions + 1; }));
  ASSERT_TRUE(game.Until([] { return NET::m_protocol->Phase() == Protocol::RETURNING; }, 40000));
  game.Next<PKS_ZC_NEW_INSTANCE_ID>(40000);
  NET::m_protocol->Connected();
  EXPECT_EQ(game.Next<PKS_CC_CARD_BUY>().result, PKS_CC_CARD_BUY::RESULT::SUCCESS);
  // Leaves time for a repeated request to take effect before potions and gold are counted.
  game.Pass(5);
  EXPECT_EQ(Held(me, Potion), potions + 1);
  EXPECT_EQ(Held(me, Gold), gold - Price);
}

// The game counts the day's refreshes by itself, and must reset its count when the server does.
TEST(PracticeShop, ShelfRefreshesCostWhatTheGameShows) {
  PlayerWorld shopper;
  shopper.Hold(CurrenciesType::Diamond, 1);
  Resource::AddShippedContent();
  // Lets the game's data lists read their tables from the shipped content. A table may lie in
  // either folder, and one that can't be read is passed over.
  DataListManager::inst.CustomParseXml = [](const std::string& table) {
    for (const char* folder : {"XML/Client/", "XML/Server/"})
      if (std::string text; Resource::Read(folder + table + ".xml", text)) DataListManager::inst.Parse("", text);
  };
  Game game;
  DateTime before(2027, 3, 1, 10, 0, 0);
  game.There().SetClock(before);
  game.PlayVeteran();
  for (const int id : {SHOP::Camp, SHOP::Wonderland, SHOP::Challenge}) {
    const auto shop = PLAYER::GetShop(id);
    // The price climbs within a day and outlasts midnight: at 4 on the second day it is still 50.
    // By 6 it is back to 10, so the count is reset between those hours.
    for (auto [day, hour, price] : {std::tuple{1, 11, 10}, {1, 13, 20}, {1, 19, 50}, {2, 4, 50}, {2, 6, 10}}) {
      // Shifts the dates by two days for each step in the id. A shop whose id is one above Camp
      // uses the 3rd and 4th of March, so the clock needn't go back.
      const DateTime now(2027, 3, day + 2 * (id - SHOP::Camp), hour, 0, 0);
      game.There().SetClock(now);
      game.Pass(1);
      // exchange hands over the previous time and stores the new one, so the game's timer sees the
      // whole span and can't skip a reset within it.
      RefreshTimer::Sync(std::exchange(before, now).ToString(), now.ToString());
      EXPECT_EQ(shop->GetPrice(), price) << id << " " << now.ToString();
      const int diamonds = Held(game.Me(), Diamonds);
      const auto list = game.Ask<PKS_ZC_OPEN_SHOP>(PKS_CZ_OPEN_SHOP{.shop_type = id, .shoudongRefresh = true});
      EXPECT_EQ(diamonds - Held(game.Me(), Diamonds), price) << id << " " << now.ToString();
      // The game's count follows the server's, and the next price is worked out from it.
      shop->refreshcount = list.RefreshCount;
    }
  }
}

TEST(PracticeShop, AnOrderAndItsClaimsAreGrantedOnce) {
  constexpr int SixtyDiamonds = 2;  // as many again with the first purchase
  using Claimed = PKS_ZC_ACCUMULATE_REWARD;
  Game game;
  game.Play();
  const int before = Held(game.Me(), Diamonds);
  auto claim = [&] { return game.Ask<Claimed>(PKS_CZ_ACCUMULATE_REWARD{.Money = 30}).Result; };
  EXPECT_EQ(BookOrder(game.There(), game.Me().Uid(), 999), "");
  const std::string order = BookOrder(game.There(), game.Me().Uid(), SixtyDiamonds);
  NET::Send(PKS_CZ_SAVE_ORDER{.OrderId = "made up"});
  // An order that was never booked doesn't count as money spent, so there is nothing to claim.
  EXPECT_EQ(claim(), Claimed::RESULT::ERROR);

  // The same order is reported twice, as a game might after a lost answer. It grants 60 and the
  // first purchase's 60 on top, 120 in all, and a second grant would show in the last line.
  for (int i = 0; i < 2; ++i) NET::Send(PKS_CZ_SAVE_ORDER{.OrderId = order});
  EXPECT_EQ(claim(), Claimed::RESULT::SUCCESS);
  EXPECT_EQ(claim(), Claimed::RESULT::ERROR);
  EXPECT_EQ(Held(game.Me(), Diamonds), before + 120);
}

}  // namespace

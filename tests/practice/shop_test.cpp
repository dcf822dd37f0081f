#include "net/messages/shop.h"

#include "game.h"
#include "net/loopback.h"
#include "net/messages/recharge.h"
#include "player/player.h"
#include "practice/ledger.h"
#include "practice/recharge.h"

using namespace practice;

namespace {

TEST(PracticeShop, SellsOnlyWhatIsListedAllowedAndPaid) {
  using enum PKS_CC_CARD_BUY::RESULT;
  constexpr int Promotions = 15, Stones = 1503;  // three a day, one at a time: 40, 60 and 80 diamonds
  Game game;
  game.Play();
  ASSERT_TRUE(Pay(game.Me(), Diamonds, Held(game.Me(), Diamonds) - 179));
  auto buy = [&](int shop, int good, int count) {
    return game.Ask<PKS_CC_CARD_BUY>(PKS_CC_CARD_BUY{.card_type_id = good, .num = count, .shopid = shop}).result;
  };
  EXPECT_EQ(buy(99, Stones, 1), FAILED_NOTFOUND_CARD);
  EXPECT_EQ(buy(Promotions, 7, 1), FAILED_NOTFOUND_CARD);
  EXPECT_EQ(buy(Promotions, Stones, -1), FAILED_BUY_FULL);
  for (auto result : {SUCCESS, SUCCESS, FAILED_NOTENOUGH_GOLD}) EXPECT_EQ(buy(Promotions, Stones, 1), result);
  Give(game.Me(), Diamonds, 101);
  for (auto result : {SUCCESS, FAILED_BUY_FULL}) EXPECT_EQ(buy(Promotions, Stones, 1), result);
  EXPECT_EQ(Held(game.Me(), Diamonds), 100);
  EXPECT_EQ(Held(game.Me(), 71001), 15);
}

TEST(PracticeShop, SellsNothingThatTheBagCannotHold) {
  using enum PKS_CC_CARD_BUY::RESULT;
  constexpr int Goods = 1, PotionGood = 101, Potion = 31001, Sword = 20200101;
  Game game;
  game.Play();
  Player& me = game.Me();
  const int most = game.There().tables["Card"][Potion].Int("pileMaxNum");
  Give(me, {{Potion, most - 2 - Held(me, Potion)}, {Gold, 5000}});
  Give(me, Sword, FreePlaces(me));
  const int gold = Held(me, Gold);
  auto buy = [&](int good, int count) {
    return game.Ask<PKS_CC_CARD_BUY>(PKS_CC_CARD_BUY{.card_type_id = good, .num = count, .shopid = Goods}).result;
  };
  EXPECT_EQ(buy(PotionGood, 3), FAILED_INVENTORY_FULL);
  EXPECT_EQ(Held(me, Gold), gold);
  EXPECT_EQ(buy(PotionGood, 2), SUCCESS) << "its heap has room";
  EXPECT_EQ(Held(me, Potion), most);
}

// The server has sold it, but neither its confirmation nor its answer gets through.
TEST(PracticeShop, APurchaseThatALossHidesIsPaidOnceAndTold) {
  constexpr int Goods = 1, PotionGood = 101, Potion = 31001, Price = 120;
  Tcp::silence = 1;
  Game game;
  game.Play();
  game.Keep<PKS_CC_CARD_BUY>();
  Player& me = game.Me();
  PLAYER::current_character_uid = me.Uid();
  PLAYER::CAPTCHA = game.code;
  Give(me, Gold, 5 * Price);
  const int gold = Held(me, Gold), potions = Held(me, Potion);

  DeafenClientsOf(game.server->Open().zones);
  NET::Send(PKS_CC_CARD_BUY{.card_type_id = PotionGood, .num = 1, .shopid = Goods});
  ASSERT_TRUE(game.Until([&] { return Held(me, Potion) == potions + 1; }));
  ASSERT_TRUE(game.Until([] { return NET::m_protocol->Phase() == Protocol::RETURNING; }, 40000));
  game.Next<PKS_ZC_NEW_INSTANCE_ID>(40000);
  NET::m_protocol->Connected();
  EXPECT_EQ(game.Next<PKS_CC_CARD_BUY>().result, PKS_CC_CARD_BUY::RESULT::SUCCESS);
  for (int i = 0; i < 100; ++i) game.Step();
  EXPECT_EQ(Held(me, Potion), potions + 1);
  EXPECT_EQ(Held(me, Gold), gold - Price);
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
  EXPECT_EQ(claim(), Claimed::RESULT::ERROR);

  for (int i = 0; i < 2; ++i) NET::Send(PKS_CZ_SAVE_ORDER{.OrderId = order});
  EXPECT_EQ(claim(), Claimed::RESULT::SUCCESS);
  EXPECT_EQ(claim(), Claimed::RESULT::ERROR);
  EXPECT_EQ(Held(game.Me(), Diamonds), before + 120);
}

}  // namespace

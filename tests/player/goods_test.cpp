/*
 * Checks how a shop good works out what the player can pay for and how the server's reply reaches
 * the buyer. Good writes a one-row Shop_Gem table, then ties a card to that row and to the shop
 * through InitGoods. The purse is read when a good is asked, so a test can change it after the
 * good is made.
 */
#include "features/shop/shop.h"
#include "net/messages/shop.h"
#include "player_world.h"

struct Goods : testing::Test {
  PlayerWorld world;
  Shared<Shop> shop;
  Goods() {
    world.Table("<idspace id='ShopManager'><r id='4'/></idspace>");
    world.Table("<idspace id='Card'><r id='300' IsVisible='1'/></idspace>");
    shop = Make<Shop>(DataListManager::inst.GetData("ShopManager", 4));
  }
  // A good with these cells.
  Shared<Share::CardInfo> Good(const char* cells) {
    world.Table(Format("<idspace id='Shop_Gem'><r id='9' {0}/></idspace>", cells));
    auto good = Make<Share::CardInfo>(0, 300);
    good->InitGoods(shop, DataListManager::inst.GetData("Shop_Gem", 9));
    return good;
  }
};

TEST_F(Goods, CostCoinsOrItems) {
  // At a price of 30, 95 gold allows 3. A Max of 1 also makes CheckCoin(2) fail, though 60 gold
  // would do. Two at 2000000000 come to 4000000000, more than a 32-bit int holds.
  struct {
    const char* cells;
    int coins, most;
    bool two;
  } cases[] = {
      {"Max='10' Price='30' Price2='10' Currency='3'", 95, 3, true},
      {"Max='10' Price='30' Price2='10' Currency='3'", 20, 0, false},
      {"Max='1' Price='30' Currency='3'", 95, 1, false},
      {"Max='0' Price='30' Currency='3'", 95, 0, false},
      {"Max='5' Price='2000000000' Currency='3'", 95, 0, false},  // no overflow
      {"Max='5' Price='2' Currency='300'", 0, 2, true},           // for five of an item
  };
  world.Give(1, 300, 5);
  for (auto& c : cases) {
    world.Hold(CurrenciesType::GOLD, c.coins);
    auto good = Good(c.cells);
    EXPECT_EQ(std::pair(good->GetBuyMax(), good->CheckCoin(2)), std::pair(c.most, c.two)) << c.cells;
  }
  auto good = Good("Max='10' Price='30' Price2='10' Currency='3'");
  good->IsPromotion = true;
  // On promotion Price2 counts, so 25 gold buys 2 at 10.
  world.Hold(CurrenciesType::GOLD, 25);
  EXPECT_EQ(std::pair(good->GetBuyMax(), good->fullmoney()), std::pair(2, false));
  EXPECT_EQ(Share::CardInfo(0, 300).Price(), 999);  // not from a shop
}

TEST_F(Goods, TellTheBuyerTheResult) {
  struct Screen : Tracked {
    std::vector<PKS_CC_CARD_BUY::RESULT> heard;
    void Bought(const PKS_CC_CARD_BUY& m) { heard.push_back(m.result); }
  } screen;
  auto good = Good("Max='10' Price='3'");
  good->Buy(4, Bind(&screen, &Screen::Bought));
  auto request = world.Sent<PKS_CC_CARD_BUY>();
  ASSERT_TRUE(request);
  // The request names the good by its Shop_Gem row, 9, not by card 300.
  EXPECT_EQ(std::tuple(request->card_type_id, request->num, request->shopid), std::tuple(9, 4, 4));
  using enum PKS_CC_CARD_BUY::RESULT;
  // The callback stays bound after a failure, so the later success reaches it too.
  good->ResBuy({.result = FAILED_BUY_FULL});
  EXPECT_FALSE(good->IsBuy);
  good->ResBuy({.result = SUCCESS});
  EXPECT_TRUE(good->IsBuy);
  EXPECT_EQ(screen.heard, (std::vector{FAILED_BUY_FULL, SUCCESS}));
}

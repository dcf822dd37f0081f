/*
 * Checks the player's coins: who hears of a change, what asking for a missing one gives, and how
 * prices climb. Screens register under a currency and a number, and an update calls them with the
 * old and the new count.
 */
#include "app/game_manager.h"
#include "features/shop/promotion.h"
#include "net/messages/records.h"
#include "player/coin.h"
#include "player_world.h"

using enum CurrenciesType;

TEST(Coins, ScreensHearOfUpdatesWithBothValues) {
  PlayerWorld world;
  struct Screen : Tracked {
    std::vector<std::pair<int, int>> heard;
    void Show(int before, int after) { heard.emplace_back(before, after); }
    void Again(int, int after) {  // registers again during the call
      PLAYER::RegisterCoinTask(GOLD, Bind(this, &Screen::Show), 3);
      heard.emplace_back(-1, after);
    }
  } screen;
  PLAYER::RegisterCoinTask(GOLD, Bind(&screen, &Screen::Again), 1);
  PLAYER::RegisterCoinTask(GOLD, Bind(&screen, &Screen::Show), 1);  // takes its place
  // Number 1 now has `Show` and number 2 `Again`. The latter registers number 3 in the middle of
  // the round, which must neither break it nor be called in it, so the change from 10 to 4 is
  // heard twice.
  PLAYER::RegisterCoinTask(GOLD, Bind(&screen, &Screen::Again), 2);

  auto update = [](int count) { Coin::SetCoinInfo({.Currencies = {{.CoinNum = 3, .Count = count}}}); };
  update(10);  // nothing was held before
  EXPECT_TRUE(screen.heard.empty());
  update(4);
  EXPECT_EQ(PLAYER::QueryCoin(3), 4);
  EXPECT_EQ(screen.heard, (std::vector<std::pair<int, int>>{{10, 4}, {-1, 4}}));
  // Leaving drops the registrations, so the count stays at two.
  GameManager::ClearSaveInfo();  // the player leaves the character
  update(5);
  EXPECT_EQ(screen.heard.size(), 2u);
}

TEST(Coins, AMissingOneIsZeroByNameAndAnErrorByNumber) {
  PlayerWorld world;
  world.Table("<idspace id='Currencies'><r id='3' name='GOLD'/></idspace>");
  EXPECT_THROW(PLAYER::QueryCoin(3), KeyNotFound);
  EXPECT_EQ(PLAYER::QueryCoin("GOLD"), 0);
  world.Hold(GOLD, 8);
  EXPECT_EQ(PLAYER::QueryCoin("GOLD"), 8);
  EXPECT_EQ(PLAYER::QueryCoin("Nothing"), 0);
}

TEST(Coins, PricesRiseWithPurchases) {
  const std::pair<int, int> cases[] = {{0, 100}, {7, 150}, {12, 200}, {20, 0}};
  // The first argument is what is left of the 20. Seven bought lies past 5 and within 10, so 100 *
  // 1.5 = 150. With all 20 bought there is no price.
  for (auto [bought, price] : cases) EXPECT_EQ(PLAYER::GetNeedCost(20 - bought, 20, "5:1|10:1.5|20:2", 100), price);
  EXPECT_EQ(PLAYER::GetNeedCost(3, 20, "", 100), 100);
}

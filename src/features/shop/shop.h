#pragma once
#include <string>
#include <string_view>

#include "base/list.h"
#include "player/goods.h"

// One shop, by its row of "ShopManager", with what the server last said it sells.
class Shop : public base::Tracked {
 public:
  explicit Shop(const Row& row) : ShopData(row) {}
  Row ShopData;
  int ID() const { return ShopData.ID(); }
  base::List<base::Shared<IGoods>> Goods;
  static base::List<std::string> timeLimitGoods;  // "3-2026-05-01 12:00:00": such offers, and when they end
  static void InitTimeLimitGift(std::string_view ids);  // "3|7": offers for a limited time that are new
  void ReLoad4Zero(IGoods& good);  // puts a fresh one into the place of a good that is sold out
};

namespace PLAYER {
base::Shared<Shop> CreatePromotionShop();
}

#pragma once
#include <map>
#include <string>
#include <string_view>

#include "base/list.h"
#include "features/shop/ask.h"
#include "player/goods.h"

class DropInfoNew;
struct PKS_ZC_GET_SHOP;
struct PKS_ZC_OPEN_SHOP;

// The rows of "ShopManager".
namespace SHOP {
enum : int {
  Items = 1,
  Gem,
  Reel1,
  Reel2,
  Reel3,
  Reel4,
  Camp,
  Wonderland,
  Challenge,
  Fashion,
  Fashion2,
  FashionCostume,
  FamilyItem,
  FamilyFashion,
  Promotion,
  Lover1,
  Lover2,
};
}  // namespace SHOP

// Who stands behind the counter. The lines are drawn anew each time; "" where the shop has none.
class Salesclerk {
 public:
  explicit Salesclerk(const Row& shop) : m_shop(shop) {}
  std::string Icon() const { return m_shop.GetString("NPCImage"); }
  std::string OpenWord() const { return Word(1); }
  std::string SellWord() const { return Word(2); }

 private:
  std::string Word(int dialogueType) const;
  Row m_shop;
};

// One shop, with what the server last said it sells. Every list makes all goods anew: whoever keeps one for a while
// finds it again by its TypeId.
class Shop : public base::Tracked {
 public:
  explicit Shop(const Row& row);
  Row ShopData;
  int ID() const { return ShopData.ID(); }
  ::Salesclerk Salesclerk() const { return ::Salesclerk(ShopData); }

  // --- the currency; those from 54 on are items
  int CurrentCurrenciesType() const { return ShopData.GetInt("CurrentCurrenciesType"); }
  int CurrentCoinCount() const;
  base::Shared<DropInfoNew> CoinDropInfo() const;

  // --- the goods
  base::List<base::Shared<IGoods>> Goods;
  base::Shared<IGoods> FindGoods(int typeId) const;  // or none
  void RemoveGoods(int typeId);
  void SortGoods();
  void Reset();                    // of the promotion shop: everything can be bought again
  void ReLoad4Zero(IGoods& good);  // puts a fresh one into the place of a good that is sold out

  // --- asking the server; the callback runs with every list from then on
  using OnList = base::Callback<void(const PKS_ZC_OPEN_SHOP&)>;
  void Open(OnList callback);
  void ResRefresh(const PKS_ZC_OPEN_SHOP& pks);
  void ResRefresh(const PKS_ZC_GET_SHOP& pks);

  // --- other goods for diamonds
  bool CanRefresh() const { return ShopData.GetInt("ShopRefeshType") == 2; }  // and each is sold only once
  base::Shared<Ask<PKS_ZC_OPEN_SHOP>> Refresh();                              // args: the price, refreshes made today
  int GetPrice();
  bool IsRefreshUsedUp() const;  // by the player's VIP level
  std::string NextRefreshTime() const;
  void ForgetRefreshes();
  int refreshcount = 0;

  // --- gifts that the server offers for a while (trigger_gifts.cpp); the promotion shop lists them
  static base::List<std::string> timeLimitGoods;        // "3-2026-05-01 12:00:00": which, and when it ends
  static void InitTimeLimitGift(std::string_view str);  // such entries, joined by "|"
  static void OpenTimeLimitGift(int id, std::string_view endTime);

 private:
  std::string RefreshCountKey() const;
  void TakeList(const std::vector<int>& ids, const std::vector<int>& isbuy);
  void InitGoods(const Row& row, base::Shared<IGoods> good, int isbuy, std::string_view endTime);

  OnList Callback;
};

// An item, or from 40000001 on a pet; none when no table knows it.
base::Shared<IGoods> MakeGoods(int id);
inline bool IsPetGoods(int id) { return id > 40000000; }

namespace PLAYER {
base::Shared<Shop> GetShop(int id);  // made when it is first asked for; none for an id that names no shop
base::Shared<Shop> CreatePromotionShop();
}  // namespace PLAYER

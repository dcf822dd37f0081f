#pragma once
#include <map>
#include <string>
#include <string_view>

#include "base/list.h"
#include "features/shop/ask.h"
#include "player/goods.h"

class DropInfoNew;
struct PKS_ZC_BUY_GIFT_SHOP;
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

// What brings a gift of "Shop_TriggerGift" about, and with that what it sells: the column "TruggerType".
namespace GiftTrigger {
enum : int {
  Item = 1,       // that item itself
  Pet,            // the pet whose id is 100 higher, as with every number that is not named here
  FirstPack = 4,  // these sell the item of the column "ItemsID"
  LastPack = 6,
};
inline bool IsPack(int trigger) { return trigger >= FirstPack && trigger <= LastPack; }
}  // namespace GiftTrigger
}  // namespace SHOP

// Who stands behind the counter. The lines are drawn anew each time; "" where the shop has none.
class Salesclerk {
 public:
  explicit Salesclerk(const Row& shop) : m_shop(shop) {}
  std::string Icon() const { return m_shop.GetString("NPCImage"); }
  std::string OpenWord() const { return Word(Greeting); }

  // --- nothing in the game calls these
  std::string SellWord() const { return Word(AtASale); }
  std::string Name() const { return "佚名"; }
  base::Shared<::Shop> Shop() const;

 private:
  enum DialogueType { Greeting = 1, AtASale };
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
  std::string Name() const { return ShopData.Name(); }  // its goods are in "Shop_" and this
  ::Salesclerk Salesclerk() const { return ::Salesclerk(ShopData); }

  // --- the currency; those from 54 on are items
  int CurrentCurrenciesType() const { return ShopData.GetInt("CurrentCurrenciesType"); }
  int CurrentCoinCount() const;
  base::Shared<DropInfoNew> CoinDropInfo() const;

  // --- the goods
  base::List<base::Shared<IGoods>> Goods;
  base::Shared<IGoods> FindGoods(int typeId) const;  // or null
  base::Shared<IGoods> GetGoods(int id) const { return FindGoods(id); }
  void RemoveGoods(int typeId);
  void SortGoods();
  void CountDown();                // offers that end: how long they still run; the ended ones leave the shelf
  void Reset();                    // of the promotion shop: everything can be bought again
  void ReLoad4Zero(IGoods& good);  // puts a fresh one into the place of a good that is sold out

  // --- asking the server; the callback runs with every list from then on
  using OnList = base::Callback<void(const PKS_ZC_OPEN_SHOP&)>;
  void Open(OnList callback);
  void ResRefresh(const PKS_ZC_OPEN_SHOP& pks);
  void ResRefresh(const PKS_ZC_GET_SHOP& pks);

  // --- other goods for diamonds
  static constexpr int RefreshedByHand = 2;
  int RefreshType() const { return ShopData.GetInt("ShopRefeshType"); }
  bool CanRefresh() const { return RefreshType() == RefreshedByHand; }  // then each good is sold only once
  base::Shared<Ask<PKS_ZC_OPEN_SHOP>> Refresh();                        // args: the price, refreshes made today
  int GetPrice();
  static std::string_view GetRefreshName(int id);  // the column of "VIP" with its refreshes a day; "": any number
  bool IsRefreshUsedUp() const;
  int Time1 = 0, Time2 = 0, Time3 = 0;  // the hours at which the goods change by themselves
  std::string NextRefreshTime() const;
  // Another number each time they do, or can be bought anew; for IPanel::Follow.
  std::int64_t Delivery() const;
  void ForgetRefreshes();
  int refreshcount = 0;

  // --- gifts that the server offers for a while (trigger_gifts.cpp); the promotion shop lists them
  static base::List<std::string> timeLimitGoods;        // "3-2026-05-01 12:00:00": which, and when it ends
  static void InitTimeLimitGift(std::string_view str);  // such entries, joined by "|"
  static void OpenTimeLimitGift(int id, std::string_view endTime);
  static void OnBuyGiftShop(const PKS_ZC_BUY_GIFT_SHOP& msg);

  // --- nothing in the game calls this
  std::string RefreshKey() const { return "ShopRefreh" + std::to_string(ID()); }

 private:
  std::string RefreshCountKey() const;
  void TakeList(const std::vector<int>& ids, const std::vector<int>& isbuy);
  void InitGoods(const Row& row, base::Shared<IGoods> good, int isbuy, std::string_view endTime);

  OnList Callback;
};

// An item, or from 40000001 on a pet; null when no table knows it.
base::Shared<IGoods> MakeGoods(int id);
inline bool IsPetGoods(int id) { return id > 40000000; }

// Where a currency, or an item that serves as one, can be earned.
base::Shared<DropInfoNew> DropInfoOfCoin(int coin);

namespace PLAYER {

base::Shared<Shop> GetShop(int id);     // made when it is first asked for; null for an id that names no shop
base::Shared<Shop> CreateShop(int id);  // one more, which no list of the server reaches by its id
inline base::Shared<Shop> PromotionShop() { return GetShop(SHOP::Promotion); }
inline base::Shared<Shop> CreatePromotionShop() { return CreateShop(SHOP::Promotion); }

// --- nothing in the game calls these: they go by the id
const std::map<int, base::Shared<Shop>>& Shoplist();  // all of them
inline base::Shared<Shop> ItemsShop() { return GetShop(SHOP::Items); }
inline base::Shared<Shop> GemShop() { return GetShop(SHOP::Gem); }
inline base::Shared<Shop> ReelShop1() { return GetShop(SHOP::Reel1); }
inline base::Shared<Shop> ReelShop2() { return GetShop(SHOP::Reel2); }
inline base::Shared<Shop> ReelShop3() { return GetShop(SHOP::Reel3); }
inline base::Shared<Shop> ReelShop4() { return GetShop(SHOP::Reel4); }
inline base::Shared<Shop> CampShop() { return GetShop(SHOP::Camp); }
inline base::Shared<Shop> WonderlandShop() { return GetShop(SHOP::Wonderland); }
inline base::Shared<Shop> ChallengeShop() { return GetShop(SHOP::Challenge); }
inline base::Shared<Shop> FashionShop() { return GetShop(SHOP::Fashion); }
inline base::Shared<Shop> Fashion2Shop() { return GetShop(SHOP::Fashion2); }
inline base::Shared<Shop> FashioncostumeShop() { return GetShop(SHOP::FashionCostume); }
inline base::Shared<Shop> FamilyItemShop() { return GetShop(SHOP::FamilyItem); }
inline base::Shared<Shop> FamilyFashionShop() { return GetShop(SHOP::FamilyFashion); }
inline base::Shared<Shop> Lover1Shop() { return GetShop(SHOP::Lover1); }
inline base::Shared<Shop> Lover2Shop() { return GetShop(SHOP::Lover2); }
inline base::Shared<Shop> CreateItemsShop() { return CreateShop(SHOP::Items); }
inline base::Shared<Shop> CreateGemShop() { return CreateShop(SHOP::Gem); }
inline base::Shared<Shop> CreateReelShop1() { return CreateShop(SHOP::Reel1); }
inline base::Shared<Shop> CreateReelShop2() { return CreateShop(SHOP::Reel2); }
inline base::Shared<Shop> CreateReelShop3() { return CreateShop(SHOP::Reel3); }
inline base::Shared<Shop> CreateReelShop4() { return CreateShop(SHOP::Reel4); }
inline base::Shared<Shop> CreateCampShop() { return CreateShop(SHOP::Camp); }
inline base::Shared<Shop> CreateWonderlandShop() { return CreateShop(SHOP::Wonderland); }
inline base::Shared<Shop> CreateChallengeShop() { return CreateShop(SHOP::Challenge); }
inline base::Shared<Shop> CreateFashionShop() { return CreateShop(SHOP::Fashion); }
inline base::Shared<Shop> CreateFashion2Shop() { return CreateShop(SHOP::Fashion2); }
inline base::Shared<Shop> CreateFashionCostumeShop() { return CreateShop(SHOP::FashionCostume); }
inline base::Shared<Shop> CreateFamilyItemShop() { return CreateShop(SHOP::FamilyItem); }
inline base::Shared<Shop> CreateFamilyFashionShop() { return CreateShop(SHOP::FamilyFashion); }
inline base::Shared<Shop> CreateLover1Shop() { return CreateShop(SHOP::Lover1); }
inline base::Shared<Shop> CreateLover2Shop() { return CreateShop(SHOP::Lover2); }

}  // namespace PLAYER

// The shops, the gifts that are offered for a while, and the exchange of diamonds.
#include "net/messages/shop.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "net/messages/world.h"
#include "practice/feature.h"
#include "practice/kept.h"
#include "practice/ledger.h"

namespace practice {
namespace {

// Answers the client's requests to see, refresh and buy goods, to buy timed gifts and to turn
// diamonds into other currencies. What a player has seen and bought is kept per player in one
// record, shared by the shops and the gifts. Shop requests go through ShelfOf, which first brings
// the shelf up to the present hour, so lists and purchases work on the same stock. Handlers take
// payment before they hand anything out, and a refused payment leaves purchases as they were. The
// new day resets counts, while levelling up and recharging may bring new gifts.
constexpr int FashionCoins = 14, Promotions = 15;

// One player's state in one shop. Goods and purchases are keyed by the row id in the shop's own
// table, not by the item that the row sells.
struct Shelf {
  std::vector<int> goods;     // of a shop that changes them
  base::DateTime stocked;     // when it last changed them, or promotions were reset
  std::map<int, int> bought;  // since then, or in the other shops today
  int refreshes = 0;          // today
  KEEP(goods, stocked, bought, refreshes)
};

struct Shopper {
  std::map<int, Shelf> shelves;
  std::map<int, base::DateTime> gifts;  // all that were ever offered, and until when; empty: bought
  KEEP(shelves, gifts)
};
const Kept<Shopper> shoppers("Shop");

// --- the shops

const Row& ShopRow(Player& me, int shop) { return me.world->tables["ShopManager"][shop]; }
const Table& GoodsOf(Player& me, const Row& shop) { return me.world->tables["Shop_" + shop.Name()]; }
bool ChangesGoods(const Row& shop) {
  constexpr int RefreshedByHand = 2;
  return shop.Int("ShopRefeshType") == RefreshedByHand;
}

// Replaces goods, time and purchases together, so limits start afresh with the new stock. The
// count of refreshes is carried over, because the price of the next refresh depends on it.
void Restock(Player& me, const Row& shop, Shelf& shelf) {
  constexpr int Places = 8;
  shelf = {.stocked = me.world->Clock(), .refreshes = shelf.refreshes};
  // Each good goes in at a random place among those already there, which shuffles the list;
  // cutting it to eight afterwards leaves a random choice.
  for (const Row& good : GoodsOf(me, shop).rows)
    shelf.goods.insert(shelf.goods.begin() + me.world->chance.Range(0, static_cast<int>(shelf.goods.size())),
                       good.Id());
  if (shelf.goods.size() > Places) shelf.goods.resize(Places);
}

// The times of day at which the shelf is renewed. "9:18" in RefreshTime means nine and eighteen
// o'clock, not a minute. Promotions take their times from another table, and a column that doesn't
// parse is passed over. Without hours nothing is renewed by the clock.
std::vector<base::TimeSpan> HoursOf(Player& me, const Row& shop) {
  std::vector<base::TimeSpan> hours;
  if (ChangesGoods(shop))
    for (const int hour : base::SplitInts(shop.Text("RefreshTime"), ":"))
      hours.push_back(base::TimeSpan::FromHours(hour));
  if (shop.Id() == Promotions)
    for (const char* column : {"Timing1", "Timing2", "Timing3"})
      if (base::TimeSpan hour;
          base::TimeSpan::TryParse(me.world->tables["RefershTiming"]["PromotionStore_Refresh"].Text(column), hour))
        hours.push_back(hour);
  return hours;
}

// Call this before reading or changing a shelf, since overdue renewal happens here and not on a
// timer.
Shelf& ShelfOf(Player& me, const Row& shop) {
  Shelf& shelf = shoppers(me).shelves[shop.Id()];
  const base::DateTime now = me.world->Clock();
  for (const base::TimeSpan hour : HoursOf(me, shop)) {
    const base::DateTime today = now.Date() + hour;
    // Compares with the latest passing of this hour, today's or yesterday's. With hours 9 and 18,
    // at noon, a shelf stocked yesterday at 20:00 is older than today's 9:00 and is renewed; it
    // then counts as stocked at noon, so 18 doesn't renew it again. A stocking time in the future,
    // as after the clock was set back, also renews it.
    if (shelf.stocked > now || shelf.stocked < (today <= now ? today : today.AddDays(-1))) Restock(me, shop, shelf);
  }
  if (ChangesGoods(shop)) return shelf;
  // The other shops show their whole table, read anew at each call. For promotions, a restock
  // therefore matters only for clearing the purchases.
  shelf.goods.clear();
  for (const Row& good : GoodsOf(me, shop).rows) shelf.goods.push_back(good.Id());
  return shelf;
}

template <class List>
void SendList(Player& me, int id) {
  // An unknown shop still gets a reply, with empty lists.
  List list{.shop_type = id};
  if (const Row& shop = ShopRow(me, id); shop.Id()) {
    Shelf& shelf = ShelfOf(me, shop);
    list.item_list = shelf.goods;
    // isbuy runs parallel to item_list. Asking contains first keeps the lookup from adding zero
    // entries to the kept map.
    for (const int good : shelf.goods) list.isbuy.push_back(shelf.bought.contains(good) ? shelf.bought[good] : 0);
    list.RefreshCount = shelf.refreshes;
  }
  me.Send(list);
}

// "0:10|1:20|2:50" by the refreshes of the day; later ones cost as much as the last.
int RefreshPrice(const Row& shop, int refreshes) {
  int price = 0;
  // The last step that fits wins, so steps must stand in rising order.
  for (const auto& step : base::Split(shop.Text("RefreshPrice"), "|", base::EmptyParts::Drop))
    if (const auto pair = base::SplitInts(step, ":"); pair.at(0) <= refreshes) price = pair.at(1);
  return price;
}

void OpenShop(Player& me, const PKS_CZ_OPEN_SHOP& m) {
  if (const Row& shop = ShopRow(me, m.shop_type); m.shoudongRefresh && ChangesGoods(shop)) {
    Shelf& shelf = ShelfOf(me, shop);
    // The price follows from the refreshes made before this one. If the payment fails, the shelf
    // stays and the player is sent the list as it was.
    if (Pay(me, Diamonds, RefreshPrice(shop, shelf.refreshes))) {
      ++shelf.refreshes;
      Restock(me, shop, shelf);
    }
  }
  SendList<PKS_ZC_OPEN_SHOP>(me, m.shop_type);
}

void GetShop(Player& me, const PKS_CZ_GET_SHOP& m) { SendList<PKS_ZC_GET_SHOP>(me, m.shop_type); }

// "1:1|3:1.5": the base price for the first purchase, half as much again up to the third.
int PriceOf(const Row& good, int boughtBefore) {
  // With a price of 100, purchases one to three cost 100, 150 and 150; past the last step the
  // plain price holds. Fractions are cut off.
  for (const auto& step : base::Split(good.Text("Ratio"), "|", base::EmptyParts::Drop))
    if (const auto pair = base::Split(step, ":"); boughtBefore < base::ToInt(pair.at(0)))
      return static_cast<int>(static_cast<float>(good.Int("Price")) * base::ToFloat(pair.at(1)));
  return good.Int("Price");
}

// Nobody wears a hat or a costume twice.
bool IsInWardrobe(Player& me, int type) {
  constexpr int Fashion = 1;
  return me.world->tables["Card"][type].Int("Type") == Fashion &&
         std::ranges::count(me.character->items, type, &PKS_ZC_ITEM::type_id) > 0;
}

// All refusals come before Pay, so no money is taken for goods that can't be delivered.
PKS_CC_CARD_BUY::RESULT Sell(Player& me, const PKS_CC_CARD_BUY& m) {
  using enum PKS_CC_CARD_BUY::RESULT;
  const Row& shop = ShopRow(me, m.shopid);
  if (!shop.Id()) return FAILED_NOTFOUND_CARD;
  Shelf& shelf = ShelfOf(me, shop);
  const Row& good = GoodsOf(me, shop)[m.card_type_id];
  if (!good.Id()) return FAILED_NOTFOUND_CARD;
  // ShelfOf may just have renewed the stock, so a good from a list the client still shows can be
  // gone.
  if (std::ranges::count(shelf.goods, good.Id()) == 0) return FAILED_TIME_OUT;
  // Goods of a changing shop sell once per stocking. Elsewhere a limit of zero means none.
  const int limit = ChangesGoods(shop) ? 1 : good.Int("Limit"), before = shelf.bought[good.Id()];
  if (m.num < 1 || m.num > good.Int("Max") || (limit > 0 && before + m.num > limit)) return FAILED_BUY_FULL;
  int price = 0;
  // Pieces are priced one by one, as a single order may cross a step of the ratio.
  for (int i = 0; i < m.num; ++i) price += PriceOf(good, before + i);
  const Amount goods{good.Int("ItemsID"), base::Saturate(std::int64_t{good.Int("Num")} * m.num)};
  if (IsInWardrobe(me, goods.id)) return FAILED_BUY_FULL;
  if (!HasRoomFor(me, goods)) return FAILED_INVENTORY_FULL;
  if (!Pay(me, good.Int("Currency"), price)) return FAILED_NOTENOUGH_GOLD;
  shelf.bought[good.Id()] += m.num;
  Give(me, {goods});
  Did(me, {.what = "BUY", .id = goods.id, .count = m.num});
  return SUCCESS;
}

void BuyGood(Player& me, const PKS_CC_CARD_BUY& m) {
  me.Send(PKS_CC_CARD_BUY{.result = Sell(me, m), .card_type_id = m.card_type_id, .num = m.num, .shopid = m.shopid});
}

// --- gifts for a while

void OfferGifts(Player& me, int vip) {
  for (const Row& gift : me.world->tables["Shop_TriggerGift"].rows) {
    if (me.level < gift.Int("LevelMix") || vip < gift.Int("VIPLevel")) continue;
    const base::DateTime end = me.world->Clock().AddDays(gift.Int("HoldTime"));
    // try_emplace leaves known ids alone, so a gift that was bought or has run out is not offered
    // again, and the message goes out once per gift.
    if (shoppers(me).gifts.try_emplace(gift.Id(), end).second)
      me.Send(PKS_ZC_ADD_GIFT_SHOP{.Id = gift.Id(), .EndTime = end.ToString()});
  }
}

void ListGifts(Player& me, PKS_ZC_ENTER_WORLD& welcome) {
  std::vector<std::string> running;
  for (const auto& [id, end] : shoppers(me).gifts)
    if (end > me.world->Clock()) running.push_back(base::Format("{0}-{1}", id, end.ToString()));
  welcome.GiftShopNewItems = base::Join(running, "|");
}

void BuyGift(Player& me, const PKS_CZ_BUY_GIFT_SHOP& m) {
  using enum PKS_ZC_BUY_GIFT_SHOP::RESULT;
  const Row& gift = me.world->tables["Shop_TriggerGift"][m.Id];
  const auto offer = shoppers(me).gifts.find(m.Id);
  // Turns away gifts never offered, expired and already bought alike, the last because their end
  // is the empty date.
  if (offer == shoppers(me).gifts.end() || offer->second < me.world->Clock())
    return me.Send(PKS_ZC_BUY_GIFT_SHOP{FAIL_REST_COUNT_MAX, m.Id});
  if (!Pay(me, gift.Int("Currency"), gift.Int("Price2"))) return me.Send(PKS_ZC_BUY_GIFT_SHOP{FAIL_NO_DIAMOND, m.Id});
  // The entry is emptied, not erased: without it OfferGifts would offer the gift anew.
  offer->second = {};
  Reward(me, me.world->tables["ItemUse"][gift.Int("ItemsID")].Text("Reward"));
  Did(me, {.what = "BUY", .id = gift.Int("ItemsID")});
  me.Send(PKS_ZC_BUY_GIFT_SHOP{Success, m.Id});
}

// --- the exchange

struct ExchangeRate {
  // counter is the number under which the purchases made are counted; it picks the row of the rate
  // table and is held against the allowance.
  int currency, counter;
  const char *table, *gain, *allowance;  // a column of the table VIP; null: no limit
};
constexpr ExchangeRate ExchangeRates[] = {
    {Stamina, 9, "PhysicalExchangeRate", "PhysicalGain", "PhysicalBuyFreq"},
    {Gold, 8, "GoldExchangeRate", "MInGoldGain", "CoinBuyFreq"},
    {6, 15, "VirtueValueExchangeRate", "VirtueValueGain", "VirtueValueBuyFreq"},
    {7, 16, "WisdomValueExchangeRate", "WisdomValueGain", "WisdomValueBuyFreq"},
    {FashionCoins, 17, "FashionExchangeRate", "FashionCoinGain", nullptr},
};

// One purchase, or all that are left at its price. Gold sometimes comes double, or more.
void ExchangeAt(Player& me, const ExchangeRate& rate, bool series, PKS_ZC_EXCHANGERESULTLIST& bought) {
  const auto& rows = me.world->tables[rate.table].rows;
  const int allowed = rate.allowance ? me.world->tables["VIP"][me.character->vip].Int(rate.allowance) : INT_MAX;
  // Purchases beyond the table's end cost what its last row says.
  for (int made = me.Currency(rate.counter); made < allowed && !rows.empty(); ++made) {
    const Row& row = rows[std::min<std::size_t>(made, rows.size() - 1)];
    const int price = row.Int("DiamondCost");
    // A series stops where the price changes or the table ends. At prices 10, 10 and 20 it buys
    // twice. Without a series the second round returns at once.
    const bool goesOn =
        series && made < std::ssize(rows) && !bought.values.empty() && price == bought.values[0].diamondcount;
    if ((!bought.values.empty() && !goesOn) || !Pay(me, Diamonds, price)) return;
    const int luck = rate.currency == Gold ? me.world->chance.Range(1, 10) : 0;
    // A draw of 8 or 9 doubles the gold, 10 triples it.
    const int times = 1 + (luck > 7) + (luck == 10);
    AddToCounter(me, rate.counter);
    bought.values.push_back({rate.currency, price, row.Int(rate.gain) * times, times});
  }
}

void Exchange(Player& me, const PKS_CZ_EXCHANGE& m) {
  constexpr int Batch = 500, BatchPrice = 50, MostBatches = 20;
  PKS_ZC_EXCHANGERESULTLIST bought;
  // Fashion coins asked for by number go in batches, outside the rate table and its counter: three
  // batches cost 150 diamonds and bring 1500 coins. More than twenty are refused whole.
  if (m.currenciesType == FashionCoins && m.num > 0) {
    if (m.num <= MostBatches && Pay(me, Diamonds, m.num * BatchPrice))
      bought.values.push_back({FashionCoins, m.num * BatchPrice, m.num * Batch, 1});
  } else {
    for (const ExchangeRate& rate : ExchangeRates)
      if (rate.currency == m.currenciesType) ExchangeAt(me, rate, m.series, bought);
  }
  // Payment was taken above; the gains are handed out here for both ways. The list is sent even if
  // nothing was bought.
  for (const auto& one : bought.values) {
    Give(me, one.currenciesType, one.value);
    Did(me, {.what = "EXCHANGE", .id = one.currenciesType});
  }
  me.Send(bought);
}

// --- moments

void ShoppingVeteran(Player& me) {
  Give(me, {{61201, 40}, {61202, 30}});  // what the scrolls and the jewels cost
  OfferGifts(me, 1);
}

// Changing shops keep their purchases overnight, since these belong to the stock and go when
// Restock replaces it.
void NewShopDay(Player& me) {
  for (auto& [id, shelf] : shoppers(me).shelves) {
    shelf.refreshes = 0;
    if (!ChangesGoods(ShopRow(me, id))) shelf.bought.clear();
  }
}

// OfferGifts tests level and VIP, so gifts are looked through again after these deeds.
void OfferAfterDeed(Player& me, const Deed& deed) {
  if (deed.what == "LEVEL" || deed.what == "RECHARGE") OfferGifts(me, me.character->vip);
}

const Answers answers{OpenShop, GetShop, BuyGood, BuyGift, Exchange};
const Additions additions{ListGifts};
const Feature feature{{.veteran = ShoppingVeteran, .newDay = NewShopDay, .deed = OfferAfterDeed}};

}  // namespace
}  // namespace practice

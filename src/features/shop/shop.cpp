/*
 * Keeps the shops, turns the server's lists of row ids into goods, and works out when shelves
 * change and what a refresh costs. PLAYER::GetShop makes a shop on first use and holds it in
 * shoplist. Open, or a confirmed Refresh, stores a callback and sends the request; ResRefresh then
 * fills Goods through TakeList and runs that callback. The refresh count lives both in the shop
 * and in Store, so a shop made again on the same day takes it up, while the DailyReset and
 * CharacterEnd functions clear what must not outlast a day or a character.
 */
#include "features/shop/shop.h"

#include "app/daily_resets.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "base/random.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/platform/storage.h"
#include "features/items/drop_info_new.h"
#include "features/pets/pet_info_new.h"
#include "features/shop/panel_shop_system.h"
#include "features/shop/promotion.h"
#include "net/messages/shop.h"
#include "net/requests/shop.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/inventory.h"
#include "player/player.h"

namespace {
constexpr int kFirstItemCurrency = 54;
std::map<int, Shared<Shop>> shoplist;
}  // namespace

std::string Salesclerk::Word(int dialogueType) const {
  List<int> lines;
  if (auto table = DataListManager::inst.GetDataList("ShopDialogue"))
    for (Row row : *table)
      if (row.GetInt("ShopID") == m_shop.ID() && row.GetInt("DialogueType") == dialogueType)
        lines.push_back(row.GetInt("DialogueID"));
  // Without the check for an empty list, a shop that has no such lines would draw from nothing.
  return lines.empty() ? "" : TEXT::LABEL(lines[RAND::Index(0, lines.Count())]);
}

Shared<Shop> Salesclerk::Shop() const { return PLAYER::GetShop(m_shop.ID()); }

Shared<IGoods> MakeGoods(int id) {
  // The table is asked before anything is made, so an unknown id gives null, which Shop::InitGoods
  // then leaves off the shelf.
  if (IsPetGoods(id) ? !PetInfoNew::RowOf(id) : !ItemRow(id)) return nullptr;
  if (IsPetGoods(id)) return Shared<IGoods>(Make<PetInfoNew>(id).Get());
  return Shared<IGoods>(Make<Share::CardInfo>(0, id).Get());
}

Shop::Shop(const Row& row) : ShopData(row) {
  auto hours = SplitInts(row.Get("RefreshTime"), ":");
  // Missing hours become 0, so the three reads below are within bounds even when the column is
  // empty.
  hours.resize(3);
  std::tie(Time1, Time2, Time3) = std::tie(hours[0], hours[1], hours[2]);
  const auto saved = SplitInts(Store::GetText(RefreshCountKey()), ":");  // the day of the year, and the count
  // A stored "200:3" gives 3 refreshes on day 200 of the year; on another day the count stays 0.
  if (saved.size() == 2 && saved[0] == RefreshTimer::GetSyncTime().DayOfYear()) refreshcount = saved[1];
}

// --- the currency

int Shop::CurrentCoinCount() const {
  const int type = CurrentCurrenciesType();
  // Type 53 is looked up among the coins, type 54 among the items in the inventory.
  return type < kFirstItemCurrency ? PLAYER::HeldCoin(static_cast<CurrenciesType>(type)) : PLAYER::HeldCount(type);
}

Shared<DropInfoNew> DropInfoOfCoin(int coin) {
  return Make<DropInfoNew>(DataListManager::inst.GetData(coin < kFirstItemCurrency ? "Currencies" : "Card", coin));
}

Shared<DropInfoNew> Shop::CoinDropInfo() const { return DropInfoOfCoin(CurrentCurrenciesType()); }

// --- the goods

Shared<IGoods> Shop::FindGoods(int typeId) const {
  for (auto& good : Goods)
    if (good->TypeId() == typeId) return good;
  return nullptr;
}

void Shop::RemoveGoods(int typeId) { Goods.Remove(FindGoods(typeId)); }

void Shop::SortGoods() {
  // The sort is stable because shelves are sorted again on each redraw, and goods of equal order
  // must not change places.
  std::stable_sort(Goods.begin(), Goods.end(), [](auto& a, auto& b) { return a->GoodsOrder() < b->GoodsOrder(); });
}

void Shop::CountDown() {
  const DateTime now = RefreshTimer::GetSyncTime();
  for (auto& good : Goods)
    if (good->EndTime) good->RestTime = good->EndTime - now;
  // Relies on the RestTime just set above. Goods without an end stay, and one with exactly nothing
  // left stays until the next call.
  std::erase_if(Goods, [](auto& good) { return good->EndTime && good->RestTime < TimeSpan(); });
}

void Shop::Reset() {
  if (ID() != SHOP::Promotion) return;
  for (auto& good : Goods)
    if (good->Max() > 0) good->Reset();
}

void Shop::ReLoad4Zero(IGoods& good) {
  const int place = Goods.IndexOf(Shared<IGoods>(&good));
  auto table = DataListManager::inst.GetDataList("Shop_" + Name());
  // A good that a newer list has already replaced is not found, and then nothing changes.
  if (place < 0 || !table) return;
  for (Row row : *table) {
    if (row.GetInt("ItemsID") != good.TypeId()) continue;
    auto fresh = Make<Share::CardInfo>(0, good.TypeId());
    // What the player has bought and how long the offer runs are carried over from the old good,
    // so that the new one does not start afresh.
    fresh->IsBuy = good.IsBuy;
    fresh->LimitCnt = good.LimitCnt;
    fresh->EndTime = good.EndTime;
    fresh->RestTime = good.RestTime;
    fresh->InitGoods(this, row);
    Goods[place] = Shared<IGoods>(fresh.Get());
    return;
  }
}

// `isbuy`: how often the player has bought it.
void Shop::InitGoods(const Row& row, Shared<IGoods> good, int isbuy, std::string_view endTime) {
  if (!row || !good) return;
  if (!endTime.empty()) {
    good->EndTime = DateTime::Parse(endTime);
    good->RestTime = good->EndTime - RefreshTimer::GetSyncTime();
    // An offer that is already over never reaches the shelf; the time is checked before the good
    // is set up.
    if (good->RestTime < TimeSpan()) return;
  }
  good->InitGoods(this, row);
  // One purchase marks a good as bought only in shops refreshed by hand. Elsewhere the limit
  // counts down: with a limit of 5 and 2 bought, 3 are left.
  good->IsBuy = isbuy >= 1 && CanRefresh();
  if (good->Limit() >= 1) good->LimitCnt = good->Limit() - std::max(isbuy, 0);
  Goods.push_back(good);
}

void Shop::TakeList(const std::vector<int>& ids, const std::vector<int>& isbuy) {
  Goods.clear();
  const bool isPromotion = ID() == SHOP::Promotion;
  // Gifts come first and only in the promotion shop. An entry is split at its first dash, since
  // the date after it has dashes too: "3-2026-05-01 12:00:00" gives row 3 and the rest as its end.
  for (auto& entry : isPromotion ? timeLimitGoods : List<std::string>()) {
    const auto mark = entry.find('-');
    if (mark == entry.npos) continue;
    const Row row = DataListManager::inst.GetData("Shop_TriggerGift", ToInt(entry.substr(0, mark)));
    const int trigger = row.GetInt("TruggerId");
    // A trigger that is itself a pet's id sells the pet 100 higher, so 40000001 brings 40000101;
    // other triggers sell the row's item.
    InitGoods(row, MakeGoods(IsPetGoods(trigger) ? trigger + 100 : row.GetInt("ItemsID")), 0, entry.substr(mark + 1));
  }
  for (std::size_t i = 0; i < ids.size(); ++i) {
    const Row row = DataListManager::inst.GetData("Shop_" + Name(), ids[i]);
    const bool ends = isPromotion && !row.Get("StartTime").empty();
    // The server's two lists go together by position; where the second is shorter, the good counts
    // as not yet bought. An end time is passed on only for promotion rows that also have a start.
    InitGoods(row, MakeGoods(row.GetInt("ItemsID")), i < isbuy.size() ? isbuy[i] : 0, ends ? row.Get("EndTime") : "");
  }
}

// --- asking the server

void Shop::Open(OnList callback) {
  Callback = std::move(callback);
  NET::GAME_REQ::OpenShop(ID());
}

void Shop::ResRefresh(const PKS_ZC_OPEN_SHOP& pks) {
  TakeList(pks.item_list, pks.isbuy);
  if (ID() == SHOP::Promotion) RedEventManager::Raise(RedEvent::Shop);
  refreshcount = pks.RefreshCount;
  // Written as day and count, the form that the constructor reads back.
  Store::SetText(RefreshCountKey(), Format("{0}:{1}", RefreshTimer::GetSyncTime().DayOfYear(), refreshcount));
  // Comes last, because the receiver draws from Goods and refreshcount, as ShopFront::OnList does.
  Callback(pks);
}

// Fills the shelf alone: the refresh count, its stored copy and the callback stay as they are.
void Shop::ResRefresh(const PKS_ZC_GET_SHOP& pks) { TakeList(pks.item_list, pks.isbuy); }

// --- other goods for diamonds

std::string Shop::RefreshCountKey() const {
  // The character's id is part of the key, so characters on one device do not share their counts.
  return Format("ShopRefreshCount{0}{1}", PLAYER::current_character_uid, ID());
}

Shared<Ask<PKS_ZC_OPEN_SHOP>> Shop::Refresh() {
  auto ask = Make<Ask<PKS_ZC_OPEN_SHOP>>();
  const int price = GetPrice();  // first: a new day may begin the count anew
  ask->args = {price, refreshcount};
  ask->CanBeTrue = true;
  ask->callback = Bind(this, [this](bool yes, OnList callback) {
    if (!yes) return;
    // The callback is replaced only on a yes; after a no, the one from before goes on receiving
    // lists.
    Callback = std::move(callback);
    NET::GAME_REQ::RefreshShop(ID());
  });
  return ask;
}

// "0:10|1:20|2:50" by the refreshes made today; any other count pays the highest price.
int Shop::GetPrice() {
  using enum RefreshTimer::RefreshType;
  constexpr RefreshTimer::RefreshType resets[] = {REFRESH_CAMPSHOP, REFRESH_WONDERLANDSHOP, REFRESH_CHALLENGESHOP,
                                                  REFRESH_FASHIONSHOP};
  // The table is indexed by the distance from Camp, so Camp (7) takes the first entry and Fashion
  // (10) the fourth; its order must follow the SHOP ids. This has to run before the loop, which
  // compares against refreshcount.
  if (ID() >= SHOP::Camp && ID() <= SHOP::Fashion) RefreshTimer::RefreshRestTime(resets[ID() - SHOP::Camp]);
  int maxPrice = 0;
  std::optional<int> price;
  for (auto& step : Split(ShopData.Get("RefreshPrice"), "|", EmptyParts::Drop)) {
    const auto pair = SplitInts(step, ":");
    if (pair.size() < 2) continue;
    // With "0:10|1:20|2:50", a count of 1 costs 20, while a count of 7 matches no step and costs
    // 50. An empty column gives 0.
    if (pair[0] == refreshcount) price = pair[1];
    maxPrice = std::max(maxPrice, pair[1]);
  }
  return price.value_or(maxPrice);
}

std::string_view Shop::GetRefreshName(int id) {
  switch (id) {
    case SHOP::Camp: return "CampShopRefreshMaxCount";
    case SHOP::Wonderland: return "WonderlandShopRefreshMaxCount";
    case SHOP::Challenge: return "ArenaShopRefreshMaxCount";
    default: return "";
  }
}

bool Shop::IsRefreshUsedUp() const {
  const std::string_view column = GetRefreshName(ID());
  // The count reaches its limit at equality: with 3 allowed, the third refresh is the last. Shops
  // without a column have no limit.
  return !column.empty() && refreshcount >= Actor_Info::VIPData().GetInt(column);
}

std::string Shop::NextRefreshTime() const {
  const int hour = RefreshTimer::GetSyncTime().Hour();
  // Expects the hours in rising order. With 9, 12 and 18, hour 9 itself already names 12, and from
  // 18 on the next day's 9 is named.
  if (hour < Time1) return Format("今日{0}点", Time1);
  if (hour < Time2) return Format("下午{0}点", Time2);
  if (hour < Time3) return Format("晚上{0}点", Time3);
  return Format("次日{0}点", Time1);
}

std::int64_t Shop::Delivery() const {
  if (!CanRefresh()) return RefreshTimer::Resets();
  const DateTime now = RefreshTimer::GetSyncTime();
  const auto hours = {Time1, Time2, Time3};
  const auto today = std::ranges::count_if(hours, [&](int hour) { return hour <= now.Hour(); });
  // Three steps a day plus those passed today. With hours 9, 12 and 18, day 100 at 13:00 gives 302
  // and at 18:00 gives 303; day 101 begins with 303 as well, so midnight alone does not look like
  // a new delivery.
  return now.Date().ticks / DateTime::kDay * std::ssize(hours) + today;
}

void Shop::ForgetRefreshes() {
  refreshcount = 0;
  Store::Delete(RefreshCountKey());
}

// --- all shops

Shared<Shop> PLAYER::CreateShop(int id) {
  const Row row = DataListManager::inst.GetData("ShopManager", id);
  if (!row) return nullptr;
  return Make<Shop>(row);
}

Shared<Shop> PLAYER::GetShop(int id) {
  if (auto known = shoplist.find(id); known != shoplist.end()) return known->second;
  auto shop = CreateShop(id);
  // Null is not kept, so an id that names no shop is looked up again each time.
  if (shop) shoplist[id] = shop;
  return shop;
}

const std::map<int, Shared<Shop>>& PLAYER::Shoplist() {
  for (int id = SHOP::Items; id <= SHOP::Lover2; ++id) GetShop(id);
  return shoplist;
}

void DailyReset::ShopRefreshes(int id) {
  // GetShop makes the shop if it has not been used yet, so its stored count is deleted even when
  // nobody has opened it.
  if (auto shop = PLAYER::GetShop(id)) shop->ForgetRefreshes();
}

void DailyReset::PromotionGoods() {
  if (auto shop = PLAYER::PromotionShop()) shop->Reset();
}

void CharacterEnd::Shop() {
  ::Shop::timeLimitGoods.clear();
  // The shops hold counts and purchases of one character; the next must get new ones that read
  // their own key.
  shoplist.clear();
  PLAYER::PromotionTipShop = Panel_ShopSystem::curShop = nullptr;
}

/*
 * Prepares questions about buying currencies for diamonds, and sends the purchase once the player
 * agrees. A row of kRates says which table prices a currency, which counter holds today's
 * purchases and which VIP column limits them. Exchange and ExchangeSeries put the numbers into a
 * Question; its callback leads to SendYes, which stores the receiver of the reply and sends the
 * request. The server's reply comes back through ResExchange to that receiver.
 */
#include "features/shop/exchanger.h"

#include <algorithm>

#include "app/refresh_timer.h"
#include "config/data_list_manager.h"
#include "net/messages/shop.h"
#include "net/requests/shop.h"
#include "net/subjects.h"
#include "player/actor_info.h"
#include "player/player.h"

namespace Exchanger {
namespace {

using C = CurrenciesType;
using enum RefreshTimer::RefreshType;

struct Rate {
  C type;
  const char* table;      // row n prices the n-th purchase of the day
  const char* gain;       // its column
  const char* allowance;  // column of the VIP row; null: no limit
  C counter;
  RefreshTimer::RefreshType refresh;
};
constexpr Rate kRates[] = {
    {C::Physical, "PhysicalExchangeRate", "PhysicalGain", "PhysicalBuyFreq", C::PhysicalBuyFreq, REFRESH_PHY},
    {C::GOLD, "GoldExchangeRate", "MInGoldGain", "CoinBuyFreq", C::CoinBuyFreq, REFRESH_GOLD},
    {C::VirtueValue, "VirtueValueExchangeRate", "VirtueValueGain", "VirtueValueBuyFreq", C::VirtueValueBuyFreq,
     REFRESH_VIRTUE},
    {C::WisdomValue, "WisdomValueExchangeRate", "WisdomValueGain", "WisdomValueBuyFreq", C::WisdomValueBuyFreq,
     REFRESH_WISDOM},
    {C::FashionCoin, "FashionExchangeRate", "FashionCoinGain", nullptr, C::FashionCoinBuyFreq, REFRESH_FASHION},
};

// One slot for all currencies: each answer, even a No, replaces the receiver before it.
Question::OnReply callback;
const NET::Subjects ofExchanges(callback);

Ptr<const Rate> RateOf(C type) {
  auto rate = std::find_if(std::begin(kRates), std::end(kRates), [&](auto& r) { return r.type == type; });
  // The actor is checked here so that both kinds of question can read the player's coins and VIP
  // row afterwards. The result points into kRates and stays valid.
  return PLAYER::CurrentActor() && rate != std::end(kRates) ? rate : nullptr;
}

// The last row prices all purchases beyond the table.
Row NextPurchase(const Rate& rate) {
  auto table = DataListManager::inst.GetDataList(rate.table);
  // The counter holds purchases already made, so after 3 the price is in row 4. In a table that
  // ends at row 10, the thirteenth purchase finds no row and takes row 10, picked by the highest
  // ID whatever the order of rows.
  if (Row next = table->Get(PLAYER::HeldCoin(rate.counter) + 1)) return next;
  Row last;
  for (Row row : *table)
    if (!last || row.ID() > last.ID()) last = row;
  return last;
}

Shared<Question> NewQuestion(C type, bool isSeries) {
  auto ask = Make<Question>();
  // Type and series are captured by value, since the answer comes after this function has
  // returned.
  ask->callback =
      Bind(ask.Get(), [type, isSeries](bool yes, Question::OnReply a) { SendYes(yes, type, isSeries, std::move(a)); });
  return ask;
}

}  // namespace

Shared<Question> Exchange(CurrenciesType type) {
  auto rate = RateOf(type);
  if (!rate) return nullptr;
  RefreshTimer::RefreshRestTime(rate->refresh);
  const int made = PLAYER::HeldCoin(rate->counter);
  auto ask = NewQuestion(type, false);
  if (rate->allowance) {
    const int allowed = Actor_Info::VIPData().GetInt(rate->allowance);
    // Allowed 5 with 3 made gives 2 and 5; with 6 made the first number stops at 0. Price and gain
    // follow, so args has four numbers with a limit and three without, and a reader must know
    // which it has.
    ask->args = {std::max(allowed - made, 0), allowed};
  } else {
    ask->args = {std::max(made, 0)};
  }
  const Row next = NextPurchase(*rate);
  const int price = next.GetInt("DiamondCost");
  ask->args.insert(ask->args.end(), {price, next.GetInt(rate->gain)});
  // Tests the diamonds alone; a spent allowance shows only in args.
  ask->CanBeTrue = PLAYER::HeldCoin(C::Diamond) >= price;
  return ask;
}

Shared<Question> ExchangeSeries(CurrenciesType type) {
  auto rate = RateOf(type);
  if (!rate || type != C::GOLD) return nullptr;
  const Row next = NextPurchase(*rate);
  const int price = next.GetInt("DiamondCost");
  // Counts the rows from the next purchase on that cost the same. With prices 10, 10, 20, 20, 20
  // and 2 purchases made, the next is row 3 and count is 3; if the allowance leaves 2, args starts
  // with 2 and 20, yet the player must hold 60. Past the table's end only the last row counts,
  // giving 1.
  int count = 0;
  for (Row row : *DataListManager::inst.GetDataList(rate->table))
    count += row.ID() >= next.ID() && row.GetInt("DiamondCost") == price;
  const int left = Actor_Info::VIPData().GetInt(rate->allowance) - PLAYER::HeldCoin(rate->counter);
  auto ask = NewQuestion(type, true);
  ask->args = {std::min(left, count), price, next.GetInt(rate->gain)};
  // The price of all these rows, even if the day's allowance ends the series earlier.
  ask->CanBeTrue = PLAYER::HeldCoin(C::Diamond) >= std::int64_t{price} * count;
  return ask;
}

void SendYes(bool yesOrno, CurrenciesType type, bool IsSeries, Question::OnReply a) {
  // Stored before the request goes out, so that the receiver is in place when the reply comes.
  callback = std::move(a);
  if (yesOrno) NET::GAME_REQ::Exchang(static_cast<int>(type), IsSeries, 0);
}

void ResExchange(const PKS_ZC_EXCHANGERESULTLIST& pks) { callback(pks); }

}  // namespace Exchanger

namespace NET::GAME_RES {

void OnEXCHANGERESULTLIST(const PKS_ZC_EXCHANGERESULTLIST& m) { Exchanger::ResExchange(m); }

}  // namespace NET::GAME_RES

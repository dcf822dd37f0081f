// Recharging, VIP levels, the members' cards, the bonus treasure and the packs of both recharge modes.
#include "practice/recharge.h"

#include <set>

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "net/messages/recharge.h"
#include "net/messages/welfare.h"
#include "practice/feature.h"
#include "practice/kept.h"
#include "practice/ledger.h"
#include "practice/mail.h"

namespace practice {
namespace {

using Status = PKS_ZC_VIP_RECHARGE;
using Counts = std::map<int, int>;
using CardClaim = PKS_CZ_GET_ACTIVITY_REWARD::ActivityType;

// ProductRow looks these numbers up in the Type column, except GrowthFund, which has a table of
// its own. GrowthFund also lies beyond the seventeen numbered fields of the status, so StatusOf
// sets it apart.
enum Product { MonthCard = 1, WeekCard = 13, PermanentCard = 14, GrowthFund = 18 };
// Currency numbers of the counters. The card days are derived from cardEnds by CountCardDays, so a
// change to an end date shows only after that has run again.
enum RechargeCounter { MonthCardDays = 20, WeekCardDays = 57, SpentToday = 59, SpentInAll = 60 };

// An order is booked first and granted later. Until granted is set it has brought the player
// nothing, and ForgetOrder won't delete it.
struct Order {
  std::string id;
  int product = 0, money = 0;
  base::DateTime time;
  bool granted = false;
  KEEP(id, product, money, time, granted)
};

// How often each slot was claimed, by the name of its pack's table and its number in the game's requests.
using Claims = std::map<std::string, Counts>;

// What counts for one day only. NewRechargeDay replaces it as a whole, so a new field here starts
// afresh each day without further code.
struct RechargeDay {
  int money = 0;
  Counts bought;  // by product
  Claims claims;
  KEEP(money, bought, claims)
};

// The sums and claims here run on for good, while those in today end with the day. A claim has to
// be looked up on the same side on which it was counted.
struct Recharges {
  int money = 0, orderCount = 0;
  Counts bought;
  Claims claims;
  RechargeDay today;
  std::vector<Order> orders;
  std::map<int, base::DateTime> cardEnds;  // by product
  // The money and the claimed days belong to the term with this number. TreasureTerm zeroes both
  // as soon as another term runs.
  int treasureTerm = 0, treasureMoney = 0, treasureDays = 0;
  KEEP(money, orderCount, bought, claims, today, orders, cardEnds, treasureTerm, treasureMoney, treasureDays)
};
const Kept<Recharges> recharges("Recharge");

// --- tables. Every pack has one term here.

const Table& SlotsOf(Player& me, const std::string& pack) {
  // Players of the young server read these packs from a second table, such as DailyCostExtNew.
  // Claims are still counted under the name without the ending, so both servers share the keys
  // that StatusOf reads. Packs whose name already ends in New are passed in full.
  const bool hasTwin = pack == "SantoFundExt" || pack == "AccumulateRechargeExt" || pack == "DailyCostExt" ||
                       pack == "AccumulateCostDiamondExt" || pack == "PrivilegeGiftExt";
  return me.world->tables[hasTwin && me.character->server == YoungServer ? pack + "New" : pack];
}

const Row& SlotWith(Player& me, const std::string& pack, const char* column, int value) {
  // Returned by reference, so it has to outlive the call. Its cells are empty, which Claim takes
  // as a slot that doesn't exist.
  static const Row none;
  for (const Row& row : SlotsOf(me, pack).rows)
    if (row.Int(column) == value) return row;
  return none;
}

const Row& ProductRow(Player& me, int product) {
  if (product == GrowthFund) return me.world->tables["GrowthFund"][1];
  // The first table that knows the product wins. If the last one doesn't know it either, the empty
  // row comes back, and Book refuses the product. Grant later tells the kinds of product apart by
  // the columns of this row.
  for (const char* table : {"VipRecharge", "SantoFundExt"})
    if (const Row& row = SlotWith(me, table, "Type", product); row.Id()) return row;
  return SlotWith(me, "DirectRechargeExt", "Type", product);
}

// The term of the bonus treasure that runs now; what an earlier one has counted is forgotten.
const Row& TreasureTerm(Player& me) {
  static const Row none;
  const base::DateTime now = me.world->Clock();
  for (const Row& term : me.world->tables["BonusTreasure"].rows) {
    // A term lasts until its rewards can no longer be fetched, which may be later than the end of
    // its recharging. Grant therefore checks RechargeEndDate itself.
    if (now < base::DateTime::Parse(term.Text("RechargeStartDate"))) continue;
    if (now > base::DateTime::Parse(term.Text("ReceiveEndDate"))) continue;
    Recharges& mine = recharges(me);
    // The exchange stores the new term and compares the old one. If term 1 was kept and term 2
    // runs, the counts are zeroed once; the next call finds 2 and leaves them alone.
    if (std::exchange(mine.treasureTerm, term.Id()) != term.Id()) mine.treasureMoney = mine.treasureDays = 0;
    return term;
  }
  return none;
}

// --- the status

std::string Listed(const Counts& claims, bool withCounts = false) {
  std::vector<std::string> entries;
  // Without counts, {30: 1, 98: 0} becomes "30", as a slot that was only asked for isn't claimed.
  // With counts it becomes "30:1|98:0".
  for (const auto [slot, count] : claims)
    if (withCounts || count > 0)
      entries.push_back(withCounts ? base::Format("{0}:{1}", slot, count) : base::ToText(slot));
  return base::Join(entries, "|");
}

Status StatusOf(Player& me) {
  // Called for its effect: it may zero the treasure's counts, so it has to come before the copy.
  TreasureTerm(me);
  // A copy, so the lookups by [] below add their empty entries here and not to what is kept.
  Recharges mine = recharges(me);
  Status m;
  m.pc_uid = me.Uid();
  m.accumulate_total = m.accumulate_current = mine.money;
  m.accumulate_daily = mine.today.money;
  // -1 before the first recharge, 0 while the gift is waiting, and 1 once it is claimed.
  m.firstRechage = mine.money == 0 ? -1 : mine.claims["FirstRecharge"][1];
  m.current_treasure = mine.treasureMoney;
  m.current_treasure_receive = mine.treasureDays;

  // By product, from 1 on: purchases in all, and today's. For a card the second is today's claim.
  int* const bought[] = {&m.recharge1,  &m.recharge2,  &m.recharge3,  &m.recharge4,  &m.recharge5,  &m.recharge6,
                         &m.recharge7,  &m.recharge8,  &m.recharge9,  &m.recharge10, &m.recharge11, &m.recharge12,
                         &m.recharge13, &m.recharge14, &m.recharge15, &m.recharge16, &m.recharge17};
  int* const today[] = {&m.recharge1_reward,  &m.recharge2_reward,  &m.recharge3_reward,  &m.recharge4_reward,
                        &m.recharge5_reward,  &m.recharge6_reward,  &m.recharge7_reward,  &m.recharge8_reward,
                        &m.recharge9_reward,  &m.recharge10_reward, &m.recharge11_reward, &m.recharge12_reward,
                        &m.recharge13_reward, &m.recharge14_reward, &m.recharge15_reward, &m.recharge16_reward,
                        &m.recharge17_reward};
  // Product n stands at index n - 1, so the order of both arrays matters, and they must be equally
  // long.
  for (int product = 1; product <= std::ssize(bought); ++product) {
    const bool isCard = product == MonthCard || product == WeekCard || product == PermanentCard;
    *bought[product - 1] = mine.bought[product];
    *today[product - 1] = isCard ? mine.today.claims["Card"][product] : mine.today.bought[product];
  }
  // The growth fund is product 18 and has no field of its own in the arrays. It takes the place of
  // product 9, so this has to follow the loop that fills that field.
  m.recharge9 = mine.bought[GrowthFund];
  std::tie(m.recharge41, m.recharge42, m.recharge43) = std::tie(mine.bought[41], mine.bought[42], mine.bought[43]);

  m.vip_reward = Listed(mine.claims["VIP"]);
  m.growth_fund_reward = Listed(mine.claims["GrowthFundExt"]);
  m.accumulate_reward = Listed(mine.claims["AccumulateRechargeExt"]);
  m.accumulate_diamond_reward = Listed(mine.claims["AccumulateCostDiamondExt"]);
  m.power_up_reward = Listed(mine.claims["PowerUpExtNew"]);
  m.equip_star_reward = Listed(mine.claims["EquipStarUpExtNew"]);
  m.pet_mounts_reward = Listed(mine.claims["GetMountsExtNew"]);
  m.pet_up_reward = Listed(mine.claims["PetUpExtNew"]);
  m.gem_up_reward = Listed(mine.claims["GemUpExtNew"]);
  m.daily_cost_reward = Listed(mine.today.claims["DailyCostExt"]);
  m.daily_cost_diamond_reward = Listed(mine.today.claims["DailyCostDiamondExt"]);
  // These slots can be claimed several times a day, so the counts are sent along, even those that
  // are 0.
  m.santo_fund_reward = Listed(mine.today.claims["SantoFundExt"], true);
  m.daily_reward = Listed(mine.today.claims["DailyRechargeExt"], true);
  m.privilege_gift_reward = Listed(mine.today.claims["PrivilegeGiftExt"], true);
  m.recharge_treasure_reward = "";
  return Completed(me, m);
}

void CountCardDays(Player& me) {
  // A card that has ended counts 0 days, not fewer. The counters don't run down by themselves:
  // this is called on each new day and after a card is bought.
  for (const auto& [card, counter] : {std::pair{MonthCard, MonthCardDays}, {WeekCard, WeekCardDays}})
    SetCounter(me, counter, std::max(0, (recharges(me).cardEnds[card] - me.world->Day()).Days()));
}

// --- purchases

void Grant(Player& me, Order& order) {
  // Nothing here asks whether the order was granted before; the callers do. A second call would
  // count the money and give the goods again.
  order.granted = true;
  const int product = order.product, money = order.money;
  Recharges& mine = recharges(me);
  // Fetched before the money is added, as a change of term zeroes the sum. Money paid after the
  // term's recharging has ended doesn't count for the treasure.
  const Row& term = TreasureTerm(me);
  if (term.Id() && me.world->Clock() <= base::DateTime::Parse(term.Text("RechargeEndDate")))
    mine.treasureMoney += money;
  mine.money += money;
  mine.today.money += money;
  ++mine.bought[product];
  ++mine.today.bought[product];
  // Needs the new sum from above. The last level that is reached wins, so the table has to list
  // the levels in rising order.
  for (const Row& level : me.world->tables["VIP"].rows)
    if (level.Int("AccumulateCount") <= mine.money) me.character->vip = level.Id();

  const Row& row = ProductRow(me, product);
  // The difference to this becomes AddDiamond. It is taken before Did is called, so diamonds that
  // the deed itself may bring aren't shown as part of the purchase.
  const int before = me.Currency(Diamonds);
  if (row.cells.contains("Tag")) {
    // This purchase is already counted. With a limit of 1, the first one compares 1 <= 1 and gets
    // the bonus, the second 2 <= 1 and gets the usual extra.
    const bool hasBonus = mine.bought[product] <= row.Int("limit");
    Give(me, Diamonds, row.Int("Diamond") + row.Int(hasBonus ? "limitExtDiamond" : "ExtDiamond"));
  } else if (!row.cells.contains("Num")) {  // a tier of the santo fund is claimed afterwards
    Reward(me, row.Text("Reward"));
  }
  if (product == MonthCard || product == WeekCard) {
    base::DateTime& end = mine.cardEnds[product];
    // Days that are left aren't lost: a month card with 10 days to go ends 40 days from today, one
    // that has run out 30 days from today.
    end = std::max(end, me.world->Day()).AddDays(product == MonthCard ? 30 : 7);
    CountCardDays(me);
  }
  const int diamonds = me.Currency(Diamonds) - before;
  Did(me, {.what = "RECHARGE", .id = product, .count = 2 * money});
  // Built last, so that it shows the new sums, the VIP level and the card days. The two fields
  // below describe this one purchase.
  Status status = StatusOf(me);
  status.AddDiamond = diamonds;
  status.RechargeType = product;
  me.Send(status);
}

// Notes the order with its price and time but gives nothing; null means that no table knows the
// product. The pointer leads into the list of orders, so it holds only until the next order is
// booked or one is deleted.
Order* Book(Player& me, int product) {
  const Row& row = ProductRow(me, product);
  if (!row.Id()) return nullptr;
  Recharges& mine = recharges(me);
  // The number comes from a count that only rises, not from the length of the list. Otherwise a
  // number could come back after ForgetOrder has shortened the list.
  const std::string id = base::Format("{0}-{1:D6}", me.Uid(), ++mine.orderCount);
  return &mine.orders.emplace_back(Order{id, product, row.Int("Money"), me.world->Clock()});
}

void SaveOrder(Player& me, const PKS_CZ_SAVE_ORDER& m) {
  // A request that comes twice finds the order granted and does nothing, and so does one with an
  // unknown number.
  for (Order& order : recharges(me).orders)
    if (order.id == m.OrderId && !order.granted) return Grant(me, order);
}

void ListOrders(Player& me, const PKS_CZ_GET_RECHARGE_HISTORY& m) {
  constexpr int PerPage = 10;
  const auto& orders = recharges(me).orders;
  PKS_ZC_RECHARGE_HISTORY list{.pc_uid = me.Uid(), .page = m.Page, .tatolCount = static_cast<int>(orders.size())};
  // Newest first, with pages counted from 1. Of 23 orders, page 3 takes i from 20 to 22, which are
  // the orders at 2, 1 and 0. A page past the end is empty but still names the total.
  for (int i = 0; i < list.tatolCount; ++i)
    if (const Order& order = orders[list.tatolCount - 1 - i]; i / PerPage + 1 == m.Page)
      list.Infos.push_back(
          {.Time = order.time.ToString(), .OrderId = order.id, .Money = order.money, .State = order.granted});
  me.Send(list);
}

void ForgetOrder(Player& me, const PKS_CZ_DELETE_RECHARGE_HISTORY& m) {
  // An order that isn't granted stays, because GreetWithStatus still has to deliver it.
  std::erase_if(recharges(me).orders, [&](const Order& order) { return order.id == m.OrderId && order.granted; });
}

// --- claims

// Gives the slot's rewards, unless it is claimed as often as it is earned.
template <class Reply>
void Claim(Player& me, const Row& slot, int& claimed, int earned, const char* column = "Reward") {
  // For a slot that is given once, earned is simply true or false, so 1 or 0. The count is a
  // reference into what is kept, so raising it is all that is needed to remember the claim.
  if (slot.cells.empty() || claimed >= earned) return me.Send(Reply{.Result = Reply::RESULT::ERROR});
  ++claimed;
  const Amounts given = Reward(me, slot.Text(column));
  me.Send(Reply{.Ids = IdsOf(given), .Nums = CountsOf(given)});
}

// The slot that a request names by the sum it takes.
template <class Reply>
void ClaimAt(Player& me, Claims& claims, const char* pack, const char* column, int wanted, int reached) {
  // With 50 reached, the slot for 30 is earned once: the first request gets 1 against 0 and is
  // paid, the second 1 against 1 and is refused. A refused request may leave a 0 in the claims,
  // which Listed skips.
  Claim<Reply>(me, SlotWith(me, pack, column, wanted), claims[pack][wanted], reached >= wanted);
}

// Two of the gifts come with a mount that the table doesn't name.
void ClaimVIPGift(Player& me, const PKS_CZ_GET_VIP_REWARD& m) {
  const Counts mounts{{5, 50032099}, {10, 50035099}};
  int& claimed = recharges(me).claims["VIP"][m.VipLevel];
  const bool isReached = me.character->vip >= m.VipLevel;
  // Has to come before Claim, which raises the count, so that the mount would no longer be due. It
  // repeats Claim's conditions, so the mount is given once as well.
  if (isReached && !claimed && mounts.contains(m.VipLevel)) Give(me, mounts.at(m.VipLevel), 1);
  Claim<PKS_ZC_GET_VIP_REWARD>(me, me.world->tables["VIP"][m.VipLevel], claimed, isReached, "FirReward");
}

void ClaimFirstGift(Player& me, const PKS_CZ_GET_FIRST_REWARD&) {
  Recharges& mine = recharges(me);
  Claim<PKS_ZC_GET_FIRST_REWARD>(me, me.world->tables["FirstRecharge"][1], mine.claims["FirstRecharge"][1],
                                 mine.money > 0);
}

void ClaimGrowth(Player& me, const PKS_CZ_GET_GROWTH_FUND& m) {
  // Without the fund the level counts as -1, which is below any level in the table, so nothing can
  // be claimed.
  Recharges& mine = recharges(me);
  ClaimAt<PKS_ZC_GET_GROWTH_FUND>(me, mine.claims, "GrowthFundExt", "Level", m.Level,
                                  mine.bought[GrowthFund] ? me.level : -1);
}

void ClaimRecharged(Player& me, const PKS_CZ_ACCUMULATE_REWARD& m) {
  ClaimAt<PKS_ZC_ACCUMULATE_REWARD>(me, recharges(me).claims, "AccumulateRechargeExt", "Money", m.Money,
                                    recharges(me).money);
}

void ClaimRechargedToday(Player& me, const PKS_CZ_DAILY_COST& m) {
  // Both the sum and the claims are today's, so the same slots can be earned again tomorrow.
  // ClaimRecharged does the same with the sums of all days.
  RechargeDay& today = recharges(me).today;
  ClaimAt<PKS_ZC_DAILY_COST>(me, today.claims, "DailyCostExt", "Money", m.Money, today.money);
}

void ClaimSpent(Player& me, const PKS_CZ_ACCUMULATE_DIAMOND_REWARD& m) {
  ClaimAt<PKS_ZC_ACCUMULATE_DIAMOND_REWARD>(me, recharges(me).claims, "AccumulateCostDiamondExt", "Diamond", m.Diamond,
                                            me.Currency(SpentInAll));
}

void ClaimSpentToday(Player& me, const PKS_CZ_DAILY_COST_DIAMOND& m) {
  ClaimAt<PKS_ZC_DAILY_COST_DIAMOND>(me, recharges(me).today.claims, "DailyCostDiamondExt", "Diamond", m.Diamond,
                                     me.Currency(SpentToday));
}

int EarnedToday(Player& me, const Row& slot) {
  // One claim for each purchase of today, up to the slot's Num. With a Num of 3, two purchases
  // earn 2 claims and five earn 3.
  return std::min(recharges(me).today.bought[slot.Int("Type")], slot.Int("Num"));
}

void ClaimSanto(Player& me, const PKS_CZ_GET_SANTO_FUND& m) {
  const Row& tier = SlotWith(me, "SantoFundExt", "Type", m.RechargeType);
  Claim<PKS_ZC_GET_SANTO_FUND>(me, tier, recharges(me).today.claims["SantoFundExt"][m.RechargeType],
                               EarnedToday(me, tier));
}

// The request doesn't say which slot is meant: the first one that is due is given, and the status tells which.
void ClaimPurchase(Player& me, const PKS_CZ_DAILY_REWARD&) {
  Counts& claims = recharges(me).today.claims["DailyRechargeExt"];
  const auto& slots = SlotsOf(me, "DailyRechargeExt").rows;
  // Gives each slot an entry without touching counts that are there, so the status lists the
  // unclaimed slots with 0, too.
  for (const Row& slot : slots) claims.try_emplace(slot.Int("Type"), 0);
  const auto due =
      std::ranges::find_if(slots, [&](const Row& slot) { return claims[slot.Int("Type")] < EarnedToday(me, slot); });
  if (due == slots.end()) return me.Send(PKS_ZC_DAILY_REWARD{.Result = PKS_ZC_DAILY_REWARD::RESULT::ERROR});
  Claim<PKS_ZC_DAILY_REWARD>(me, *due, claims[due->Int("Type")], EarnedToday(me, *due));
  // The reply itself doesn't name the slot, so the status has to follow it.
  TellRecharge(me);
}

void BuyBundle(Player& me, const PKS_CZ_GET_PRIVILEGE_GIFT_REWARD& m) {
  const Row& bundle = SlotWith(me, "PrivilegeGiftExt", "Level", m.VipLevel);
  int& bought = recharges(me).today.claims["PrivilegeGiftExt"][m.VipLevel];
  const bool paid =
      me.character->vip >= m.VipLevel && bought < bundle.Int("Num") && Pay(me, Diamonds, bundle.Int("Diamond"));
  Claim<PKS_ZC_GET_PRIVILEGE_GIFT_REWARD>(me, bundle, bought, paid ? bundle.Int("Num") : 0);
}

// This answer can't refuse, so it is only sent when the card is due.
bool ClaimCard(Player& me, const PKS_CZ_GET_ACTIVITY_REWARD& m) {
  // The same request also serves other rewards. False says that this one isn't about a card; a
  // card that isn't due still returns true.
  if (m.Type < CardClaim::DiamondMonth) return false;
  const bool isMonth = m.Type == CardClaim::DiamondMonth, isWeek = m.Type == CardClaim::DiamondWeek;
  const int card = isMonth ? MonthCard : isWeek ? WeekCard : PermanentCard;
  const int lasts = isMonth  ? me.Currency(MonthCardDays)
                    : isWeek ? me.Currency(WeekCardDays)
                             : recharges(me).bought[card];
  // The claim is marked only if the card is valid, as the second half isn't reached otherwise. The
  // permanent card has no days, so its number of purchases stands in for them.
  if (lasts <= 0 || std::exchange(recharges(me).today.claims["Card"][card], 1) > 0) return true;
  const std::string name = isMonth ? "Month" : isWeek ? "Week" : "Permanent";
  const Amounts diamonds{{Diamonds, me.world->tables["ConstConfig"][1].Int(name + "CardDiamondPerDay")}};
  Give(me, diamonds);
  Did(me, {.what = "CARD", .name = name});
  me.Send(PKS_ZC_GET_ACTIVITY_REWARD{.Type = static_cast<PKS_ZC_GET_ACTIVITY_REWARD::ActivityType>(m.Type),
                                     .Rewards = AsRewardItems(diamonds)});
  return true;
}

void ClaimTreasure(Player& me, const PKS_CZ_GET_BONUS_TREASURE&) {
  const Row& term = TreasureTerm(me);
  Recharges& mine = recharges(me);
  const base::TimeSpan since = me.world->Clock() - base::DateTime::Parse(term.Text("ReceiveStartDate"));
  int diamonds = 0;
  // The last step that the money reaches wins, so the table has to list a term's steps by rising
  // sums.
  for (const Row& step : me.world->tables["BonusTreasureExt"].rows)
    if (step.Int("time") == term.Id() && step.Int("Money") <= mine.treasureMoney) diamonds = step.Int("Diamond");
  // On the first day 0 > 0 is false, so one claim passes; the next finds 1 > 0 and has to wait a
  // day. Missed days can be made up: after three full days with one claim, three more pass.
  if (diamonds == 0 || since.ticks < 0 || mine.treasureDays > since.Days())
    return me.Send(PKS_ZC_GET_BONUS_TREASURE{.Result = PKS_ZC_GET_BONUS_TREASURE::RESULT::ERROR});
  ++mine.treasureDays;
  Give(me, Diamonds, diamonds);
  me.Send(PKS_ZC_GET_BONUS_TREASURE{.Diamond = diamonds});
}

// --- targets. The game knows best how far its player is. The other players have taken a third of each reward.

base::List<MSG_ZC_ACTIVITY_COUNTER_ITEM> LeftOf(Player& me, const char* pack) {
  base::List<MSG_ZC_ACTIVITY_COUNTER_ITEM> left;
  for (const Row& slot : SlotsOf(me, pack).rows)
    left.push_back({slot.Id(), slot.Int("MaxNum") * 2 / 3 - recharges(me).claims[pack][slot.Id()]});
  return left;
}

void CountTargets(Player& me) {
  me.Send(MSG_ZC_ACTIVITY_COUNTER{LeftOf(me, "PowerUpExtNew"), LeftOf(me, "EquipStarUpExtNew"),
                                  LeftOf(me, "GetMountsExtNew"), LeftOf(me, "PetUpExtNew"), LeftOf(me, "GemUpExtNew")});
}

template <class Reply>
void ClaimTarget(Player& me, const char* pack, int id) {
  // Here the slot is named by its row, not by a sum. On the young server each is earned once,
  // elsewhere never.
  Claim<Reply>(me, SlotsOf(me, pack)[id], recharges(me).claims[pack][id], me.character->server == YoungServer);
}
void ClaimPower(Player& me, const PKS_CZ_GET_POWER_UP_REWARD& m) {
  ClaimTarget<PKS_ZC_GET_POWER_UP_REWARD>(me, "PowerUpExtNew", m.Id);
}
void ClaimStars(Player& me, const PKS_CZ_GET_EQUIP_STAR_REWARD& m) {
  ClaimTarget<PKS_ZC_GET_EQUIP_STAR_REWARD>(me, "EquipStarUpExtNew", m.Id);
}
void ClaimMounts(Player& me, const PKS_CZ_GET_PET_MOUNTS_REWARD& m) {
  ClaimTarget<PKS_ZC_GET_PET_MOUNTS_REWARD>(me, "GetMountsExtNew", m.Id);
}
void ClaimPets(Player& me, const PKS_CZ_GET_PET_UP_REWARD& m) {
  ClaimTarget<PKS_ZC_GET_PET_UP_REWARD>(me, "PetUpExtNew", m.Id);
}
void ClaimGems(Player& me, const PKS_CZ_GET_GEM_UP_REWARD& m) {
  ClaimTarget<PKS_ZC_GET_GEM_UP_REWARD>(me, "GemUpExtNew", m.Id);
}
void AskForCounts(Player& me, const PKS_CZ_GET_ACTIVITY_COUNTER&) { CountTargets(me); }
void OpenedWelfare(Player& me, const PKS_CZ_ADD_OPEN_RECHARGE_TASK&) { Did(me, {.what = "OPEN_RECHARGE"}); }

// --- moments

void RechargeVeteran(Player& me) {
  // Small sums over the last weeks, and some today: VIP 3, with something to claim in every pack.
  int daysAgo = 24;
  // Eleven orders fall on days 24 to 4 before today, the last three on today. The braces turn the
  // named products into int, as the list needs a single type.
  for (const int product : {2, 2, 10, 2, 11, 3, 2, int{GrowthFund}, 12, 10, int{MonthCard}, 2, 3, 10}) {
    // Each earlier order starts a new day. It is also done at 0, the first order of today, but not
    // at -1, so the last three add up.
    if (daysAgo >= 0) recharges(me).today = {};
    Order* order = Book(me, product);
    if (!order) continue;
    order->time = order->time.AddDays(-std::max(daysAgo, 0)).AddMinutes(-17 * (daysAgo + 9));
    // Runs 24, 22 and so on down to 4, then 0, then stays at -1, which means today without a fresh
    // start.
    daysAgo = daysAgo > 4 ? daysAgo - 2 : daysAgo == 4 ? 0 : -1;
    Grant(me, *order);
  }
  Claims& claims = recharges(me).claims;
  claims["VIP"] = {{0, 1}, {1, 1}};
  claims["GrowthFundExt"] = {{10, 1}, {20, 1}};
  claims["AccumulateRechargeExt"] = {{30, 1}};
  claims["AccumulateCostDiamondExt"] = {{100, 1}};
  SetCounter(me, SpentToday, 240);
  SetCounter(me, SpentInAll, 1640);
}

// Rewards that were earned on the past day and not claimed come by mail.
void MailWhatIsDue(Player& me) {
  // Reads the day that has just ended, so it has to run before anything of it is reset. Each claim
  // that is left is rolled by itself: 3 earned and 1 claimed make two rolls. The slots aren't
  // marked as claimed, since the day is thrown away afterwards.
  RechargeDay& today = recharges(me).today;
  Amounts due;
  const auto gather = [&](const char* pack, const char* column, const std::function<int(const Row&)>& earned) {
    for (const Row& slot : SlotsOf(me, pack).rows)
      for (int left = earned(slot) - today.claims[pack][slot.Int(column)]; left > 0; --left)
        std::ranges::copy(Roll(me, slot.Text("Reward")), std::back_inserter(due));
  };
  const auto purchases = [&](const Row& slot) { return EarnedToday(me, slot); };
  gather("SantoFundExt", "Type", purchases);
  gather("DailyCostExt", "Money", [&](const Row& slot) { return today.money >= slot.Int("Money"); });
  if (me.character->server != YoungServer) {
    gather("DailyRechargeExt", "Type", purchases);
    gather("DailyCostDiamondExt", "Diamond",
           [&](const Row& slot) { return me.Currency(SpentToday) >= slot.Int("Diamond"); });
  }
  if (!due.empty())
    SendMail(me, {"橡木镇商会", "昨天没有领取的奖励", "昨天的充值和消费奖励还没有领完，都在这里了。", Summed(due)});
}

void NewRechargeDay(Player& me) {
  // First the mail, as it needs the old day's purchases, claims and SpentToday. The status goes
  // last, when all the counters are set.
  MailWhatIsDue(me);
  recharges(me).today = {};
  SetCounter(me, SpentToday, 0);
  SetCounter(me, SpentInAll, me.Currency(SpentInAll));
  CountCardDays(me);
  TellRecharge(me);
}

void CountDiamonds(Player& me, const Deed& deed) {
  // Spending is noticed through the deeds, so a purchase counts for ClaimSpent and ClaimSpentToday
  // only if it is reported as one.
  if (deed.what != "SPEND" || deed.id != Diamonds) return;
  for (const int counter : {SpentToday, SpentInAll}) AddToCounter(me, counter, deed.count);
}

// Sent after the time, as the game chooses its recharge mode by the server's clock.
void GreetWithStatus(Player& me) {
  me.After(0, [](Player& me) {
    TellRecharge(me);
    if (me.character->server == YoungServer) CountTargets(me);
    // Orders that were booked but not confirmed are delivered now. The list is looked up anew by
    // index on each pass, as Grant calls into other features.
    for (std::size_t i = 0; i < recharges(me).orders.size(); ++i)
      if (Order& order = recharges(me).orders[i]; !order.granted) Grant(me, order);
  });
}

const Answers answers{SaveOrder,    ListOrders,     ForgetOrder,         ClaimVIPGift, ClaimFirstGift,
                      ClaimGrowth,  ClaimRecharged, ClaimRechargedToday, ClaimSpent,   ClaimSpentToday,
                      ClaimSanto,   ClaimPurchase,  BuyBundle,           ClaimCard,    ClaimTreasure,
                      ClaimPower,   ClaimStars,     ClaimMounts,         ClaimPets,    ClaimGems,
                      AskForCounts, OpenedWelfare};
const Feature feature{
    {.veteran = RechargeVeteran, .newDay = NewRechargeDay, .deed = CountDiamonds, .entersWorld = GreetWithStatus}};

}  // namespace

std::string BookOrder(World& world, int uid, int product) {
  // The text is empty if the player isn't found or the product is unknown. Otherwise the order
  // waits for SaveOrder, or for the player to enter the world again.
  Player* player = world.FindPlayer(uid);
  const Order* order = player ? Book(*player, product) : nullptr;
  return order ? order->id : "";
}

void TellRecharge(Player& player) {
  // The status is built anew from what is kept, so change that first and call this afterwards.
  if (player.HasEars()) player.Send(StatusOf(player));
}

}  // namespace practice

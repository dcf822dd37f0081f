/*
 * Describes the kinds of pack in one table and holds the functions behind its entries. An update
 * function reads the server's status into slot states, a claim function sends the request for a
 * slot, and a pay function leads to the purchase. Sums, levels and targets get their states from
 * SlotRules; for levels and targets the claimed slots must be marked Done beforehand. Many updates
 * touch only the slots the status speaks of, so states carry over from one status to the next.
 */
#include "features/recharge/pack_rules.h"

#include <optional>

#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/mounts/mount_list.h"
#include "features/pets/pet_list.h"
#include "features/recharge/gift_pack.h"
#include "features/recharge/member_cards.h"
#include "features/recharge/recharge_steps.h"
#include "features/recharge/vip_manager.h"
#include "net/messages/recharge.h"
#include "net/requests/recharge.h"
#include "net/requests/welfare.h"
#include "player/actor_info.h"
#include "player/calc.h"
#include "player/inventory.h"
#include "player/player.h"
#include "player/power.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/purchase.h"

namespace {

using Status = PKS_ZC_VIP_RECHARGE;
using enum SlotState;

// "60|300" names what is claimed.
bool IsListed(std::string_view claimed, std::string_view what) {
  // Whole entries are compared, so "60" isn't found in "600|300", as it would be by a plain text
  // search.
  return List<std::string>(Split(claimed, "|", EmptyParts::Drop)).Contains(std::string(what));
}

// "10:1|11:2" says how often each one is.
std::optional<int> CountOf(std::string_view claimed, int key) {
  // With "10:1|11:2" the key 11 gives 2. No entry gives an empty result, which callers tell apart
  // from a count of 0. The fallback of -1 keeps an unreadable key from passing for 0.
  for (auto& entry : Split(claimed, "|", EmptyParts::Drop))
    if (auto parts = Split(entry, ":"); parts.size() > 1 && ToInt(parts[0], -1) == key) return ToInt(parts[1]);
  return {};
}

// Each purchase earns one claim. A slot of which nothing is reported stays as it is.
void CountPurchases(PackSlot& slot, int paid, std::string_view claimed) {
  // Without a purchase the slot keeps its state and counts.
  if (paid <= 0) return;
  slot.paid = paid;
  // Ready comes before SetGot, so nothing here overwrites what SetGot makes of the count.
  slot.state = Ready;
  if (auto got = CountOf(claimed, slot.row.GetInt("Type"))) slot.SetGot(*got);
}

void UpdateFirstRecharge(GiftPack& pack, const Status& m) {
  // 0 means ready to claim and 1 claimed; other values leave the slots waiting.
  for (auto& slot : pack.giftList) slot.state = m.firstRechage == 0 ? Ready : m.firstRechage == 1 ? Done : Waiting;
  PLAYER::FinishFirRecharge = !pack.Any(Waiting);
}

void UpdateGrowthFund(GiftPack& pack, const Status& m) {
  // IsPay has to be set before Levels runs, which opens no slot of an unpaid fund.
  PLAYER::FinishSecRecharge = pack.IsPay = m.recharge9 > 0;
  for (auto& slot : pack.giftList)
    if (IsListed(m.growth_fund_reward, slot.row.Get("Level"))) slot.state = Done;
  // Comes after the claims are marked, since Levels skips Done slots and would set the others to
  // Ready or Waiting.
  SlotRules::Levels(pack);
}

void UpdateSantoFund(GiftPack& pack, const Status& m) {
  // Matched by position: the first slot takes the first number, so the order here must follow the
  // slot table. The loop stops at the shorter of the two.
  const int paid[] = {m.recharge10_reward, m.recharge11_reward, m.recharge12_reward, m.recharge17_reward};
  for (std::size_t i = 0; i < std::min(pack.giftList.size(), std::size(paid)); ++i)
    CountPurchases(pack.giftList[i], paid[i], m.santo_fund_reward);
}

void UpdateDailyRecharge(GiftPack& pack, const Status& m) {
  constexpr int firstType = 2;
  const int paid[] = {m.recharge2_reward, m.recharge3_reward, m.recharge4_reward, m.recharge5_reward,
                      m.recharge6_reward, m.recharge7_reward, m.recharge8_reward};
  for (auto& slot : pack.giftList)
    if (int i = slot.row.GetInt("Type") - firstType; i >= 0 && i < std::ssize(paid))
      CountPurchases(slot, paid[i], m.daily_reward);
}

// The template arguments are members of the status, so one function serves both the sum of the
// term and that of the day.
template <auto total, auto claimed>
void UpdateRecharged(GiftPack& pack, const Status& m) {
  SlotRules::Thresholds(pack, m.*total, m.*claimed);
}

template <CurrenciesType spent, auto claimed>
void UpdateSpent(GiftPack& pack, const Status& m) {
  // The sum comes from the player's own currencies and only the claims from the status, so the
  // counter must be up to date when this runs.
  SlotRules::Thresholds(pack, PLAYER::HeldCoin(spent), m.*claimed);
}

// A card that has run out keeps its last state.
void UpdateCards(GiftPack& pack, const Status& m) {
  // Indexed by the card's row less one, so the cards must have rows 1 to 3 and the numbers must
  // stand in that order.
  const int claimed[] = {m.recharge13_reward, m.recharge1_reward, m.recharge14_reward};
  for (auto& slot : pack.giftList) {
    auto& card = MemberCard::OfRow(slot.row.ID());
    if ((card.days ? card.DaysLeft() : m.recharge14) > 0) slot.state = Ready;
    // Checked after the line above, so a claimed card ends as Done although it still runs.
    if (claimed[card.row - 1] > 0) slot.state = Done;
  }
}

void UpdatePrivilege(GiftPack& pack, const Status& m) {
  const std::string_view bought = m.privilege_gift_reward;
  pack.AlreadyPay = m.accumulate_total;
  for (auto& slot : pack.giftList) {
    const int level = slot.row.GetInt("Level");
    // A level counts as reached when less than 1 is missing from the sum it needs.
    const bool reached = Calc::GetShortMoney(m.accumulate_total, level) < 1;
    slot.state = reached ? Ready : Waiting;
    // An empty list means nothing was bought and clears the count. A list that merely lacks this
    // level leaves the old count standing.
    if (!reached || bought.empty()) slot.got = 0;
    else if (auto got = CountOf(bought, level)) slot.SetGot(*got);
  }
}

// Matched by position. A slot goes straight to Done when it is paid for and isn't set to Ready
// here, which fits the missing claim function of this kind.
void UpdateDirectRecharge(GiftPack& pack, const Status& m) {
  const int paid[] = {m.recharge41, m.recharge42, m.recharge43};
  for (std::size_t i = 0; i < std::min(pack.giftList.size(), std::size(paid)); ++i)
    if (paid[i] > 0) pack.giftList[i].state = Done;
}

template <auto claimed>
void UpdateTargets(GiftPack& pack, const Status& m) {
  // Claims are listed by row ID. They are marked first because Targets passes over Done slots.
  for (auto& slot : pack.giftList)
    if (IsListed(m.*claimed, ToText(slot.row.ID()))) slot.state = Done;
  SlotRules::Targets(pack);
}

bool IsCardOnSale(const Row& product) {
  // The cards share their table with other products, so only rows that belong to a card and are
  // visible become slots.
  return std::ranges::count(MemberCard::All(), product.ID(), &MemberCard::row) && product.GetInt("Visible") == 1;
}

// --- paying

void BuyFund(GiftPack&, const PackSlot*) {
  // The fund is bought as a whole, so the slot is ignored and product and price come from its
  // first row.
  const Row fund = DataListManager::inst.GetData("GrowthFund", 1);
  VIPManager::PayForProduct("18", fund.GetString("ProductId"), fund.GetInt("Money"));
}
void BuyBundle(GiftPack& pack, const PackSlot* slot) {
  if (!slot) return;
  // The level is checked before the diamonds, so a player below it is pointed to recharging first.
  // The purchase itself is the claim request that GetReward sends.
  if (VIPManager::VIPLevel < slot->row.GetInt("Level")) UI::MessageBox_YesNo("PrivilegeGiftTip", UI::PayBoxCallBack);
  else if (!UI::CheckDiamondEnough(slot->row.GetInt("Diamond"))) pack.GetReward(slot->row.ID());
}
bool MayPay(const PackSlot* slot) {
  // A slot that is ready or done can't be paid for again and says so; a missing slot is refused
  // without a message.
  if (slot && slot->state != Waiting) UI::FloatingMessage("NoTimeToday");
  return slot && slot->state == Waiting;
}
template <bool isNamed>
void BuyProduct(GiftPack&, const PackSlot* slot) {
  if (!MayPay(slot)) return;
  const Row& row = slot->row;
  // DirectRecharge hands over the type of its slot in any case, SantoFund only for the four types
  // listed; others go out as "0".
  const bool isProduct = isNamed || List<int>{10, 11, 12, 17}.Contains(row.GetInt("Type"));
  VIPManager::PayForProduct(isProduct ? row.GetString("Type") : "0", row.GetString("ProductId"), row.GetInt("Money"));
}
void Recharge(GiftPack&, const PackSlot* slot) {  // any product will do
  if (MayPay(slot)) UI::PayBoxCallBack(true);
}
// Without the state check of MayPay, since a card that was already claimed may be renewed while it
// runs.
void RechargeForCard(GiftPack&, const PackSlot* slot) {
  if (slot) UI::PayBoxCallBack(true);
}

// --- a new day

void RenewPrivilege(GiftPack& pack, int paid) {
  pack.AlreadyPay = paid;
  // Bundles within the sum paid so far open again, even those that were Done; the others keep
  // their state.
  for (auto& slot : pack.giftList)
    if (Calc::GetShortMoney(paid, slot.row.GetInt("Level")) < 1) slot.state = Ready;
}
void RenewSpending(GiftPack&, int) {
  // Only the counter is cleared here. The slots follow with the next UpdateSpent, which sends them
  // back to Waiting if it still finds 0.
  if (auto held = PLAYER::Currrencise()) held->Set(CurrenciesType::DailyUsedDiamond, 0);
}

// Fits a request that takes a plain number to the table's claim function, for the targets, which
// are claimed by row ID.
template <void (*request)(int)>
void ClaimByID(const GiftPack&, const Row& slot) {
  request(slot.ID());
}

}  // namespace

// Where the status lists claims by money, diamonds, level or row ID, the claim of that kind must
// send the same column, or a claimed slot wouldn't be recognised later. An ID of 0 keeps a kind
// out of that mode, and a kind with a measure function is treated as a target by the rows and
// banners as well.
std::span<const PackRules> PackRules::All() {
  using enum PackKind;
  using Reset = RefreshTimer::RefreshType;
  using namespace NET::GAME_REQ;
  using Pack = const GiftPack&;
  using Slot = const Row&;
  using Coin = CurrenciesType;
  // clang-format off
  static const PackRules all[] = {
      {FirstRecharge, "FirReward", 1, 1, "FirstRecharge", OneReward, UpdateFirstRecharge,
       [](Pack, Slot) { Request_FirstReward(); }, Recharge, {}, nullptr, nullptr,
       [](Slot slot) { return slot.ID() == 1; }},
      {GrowthFund, "GrowthFund", 2, 2, "GrowthFundExt", ByLevel | TellsGains, UpdateGrowthFund,
       [](Pack, Slot slot) { Request_GrowthFund(slot.GetInt("Level")); }, BuyFund},
      {SantoFund, "SantoFund", 3, 3, "SantoFundExt", InTerms | ClaimedOften | Tempting, UpdateSantoFund,
       [](Pack, Slot slot) { Request_SantoFund(slot.GetInt("Type")); }, BuyProduct<false>,
       {Reset::SantoFund1, Reset::SantoFund3, Reset::SantoFund6}},
      {AccumulateRecharge, "AccumulateReward", 4, 4, "AccumulateRechargeExt", InTerms | ByMoney,
       UpdateRecharged<&Status::accumulate_current, &Status::accumulate_reward>,
       [](Pack, Slot slot) { Request_AccumulateReward(slot.GetInt("Money")); }, Recharge},
      {DailyRecharge, "DailyReward", 5, 0, "DailyRechargeExt", InTerms | ClaimedOften, UpdateDailyRecharge,
       [](Pack pack, Slot) { Request_DailyReward(pack.mData.GetInt("Type")); },  // the same for every slot
       Recharge, {Reset::DailyRecharge8, Reset::DailyRecharge30, Reset::DailyRecharge128}},
      {DailyCost, "DailyCost", 6, 5, "DailyCostExt", InTerms | ByMoney | Steadfast,
       UpdateRecharged<&Status::accumulate_daily, &Status::daily_cost_reward>,
       [](Pack, Slot slot) { Request_DailyCost(slot.GetInt("Money")); }, Recharge,
       {Reset::DailyRecharge10Y, Reset::DailyRecharge18Y, Reset::DailyRecharge30Y}},
      {DailyCostDiamond, "DailyCostDiamond", 7, 0, "DailyCostDiamondExt", InTerms,
       UpdateSpent<Coin::DailyUsedDiamond, &Status::daily_cost_diamond_reward>,
       [](Pack, Slot slot) { Request_DailyCostDiamond(slot.GetInt("Diamond")); }, Recharge,
       {Reset::DailyCostDiamond}, nullptr, RenewSpending},
      {AccumulateDiamond, "AccumulateDiamond", 8, 6, "AccumulateCostDiamondExt", InTerms,
       UpdateSpent<Coin::CurrentUsedDiamond, &Status::accumulate_diamond_reward>,
       [](Pack, Slot slot) { Request_AccumulateDiamond(slot.GetInt("Diamond")); }, Recharge},
      {Cards, "Permanent", 9, 7, "VipRecharge", Plain, UpdateCards,
       [](Pack, Slot slot) { Request_ActivityGetReward(MemberCard::OfRow(slot.ID()).claim); }, RechargeForCard, {},
       nullptr, nullptr, IsCardOnSale},
      {Privilege, "Privilege", 10, 8, "PrivilegeGiftExt", InTerms | ClaimedOften, UpdatePrivilege,
       [](Pack, Slot slot) { Request_GetPrivilegeGiftReward(slot.GetInt("Level")); }, BuyBundle,
       {Reset::PrivilegeGiftCostDiamond}, nullptr, RenewPrivilege},
      {DirectRecharge, "DirectRecharge", 11, 0, "DirectRechargeExt", InTerms | Apart, UpdateDirectRecharge, nullptr,
       BuyProduct<true>},

      {PowerUp, "PowerUp", 0, 9, "PowerUpExt", InTerms, UpdateTargets<&Status::power_up_reward>,
       ClaimByID<Request_PowerUpReward>, Recharge, {}, [](int) { return PLAYER::Power; }},
      {EquipStarUp, "EquipStarUp", 0, 10, "EquipStarUpExt", InTerms, UpdateTargets<&Status::equip_star_reward>,
       ClaimByID<Request_EquipStarReward>, Recharge, {}, PLAYER::CheckEquipStar},
      {GetMounts, "GetMounts", 0, 11, "GetMountsExt", InTerms, UpdateTargets<&Status::pet_mounts_reward>,
       ClaimByID<Request_GetMountsReward>, Recharge, {}, [](int) { return PLAYER::GetMountCount(); }},
      {PetUp, "PetUp", 0, 12, "PetUpExt", InTerms, UpdateTargets<&Status::pet_up_reward>,
       ClaimByID<Request_PetUpReward>, Recharge, {}, PLAYER::GetPetCountByLv},
      {GemUp, "GemUp", 0, 13, "GemUpExt", InTerms, UpdateTargets<&Status::gem_up_reward>,
       ClaimByID<Request_GemUpReward>, Recharge, {}, PLAYER::CheckGemLevel},
  };
  // clang-format on
  return all;
}

// A slot that is reached stays so when the total drops; only a total of 0 says that the counting has begun anew.
void SlotRules::Thresholds(GiftPack& pack, int total, std::string_view claimed) {
  // The same column serves as the key in the claimed list and as the sum to reach.
  const char* column = pack.rules.Is(ByMoney) ? "Money" : "Diamond";
  pack.AlreadyPay = total;
  for (auto& slot : pack.giftList) {
    if (IsListed(claimed, slot.row.Get(column))) slot.state = Done;
    // A slot for 300 turns Ready at 300 and stays so at 200; at 0 it goes back to Waiting unless
    // the pack is Steadfast.
    if (total == 0 && (slot.state == Done || !pack.rules.Is(Steadfast))) slot.state = Waiting;
    else if (slot.state != Done && total >= slot.row.GetInt(column)) slot.state = Ready;
  }
}

void SlotRules::Levels(GiftPack& pack) {
  auto player = PLAYER::CurrentActorInfo();
  // Worked out anew on each call, so a slot can also fall back to Waiting. With the fund paid, a
  // slot for level 30 waits at 29 and opens at 30; without a player it waits.
  for (auto& slot : pack.giftList)
    if (slot.state != Done)
      slot.state = pack.IsPay && player && player->level >= slot.row.GetInt("Level") ? Ready : Waiting;
}

// Calls the pack's measure function, so it may be used only for kinds that have one.
void SlotRules::Targets(GiftPack& pack) {
  const bool runs = !pack.CheckDisable();
  for (auto& slot : pack.giftList) {
    if (slot.state == Done) continue;
    // The measure gets the slot's level and answers with an amount: for a slot with Level 40 and
    // Num 3, an answer of 2 is too little and 3 is enough.
    const bool reached = pack.rules.measure(slot.row.GetInt("Level")) >= slot.row.GetInt("Num");
    // Reaching the target isn't enough: the pack must also be running and a reward must be left,
    // so an open slot goes back to Waiting when other players have taken the last one.
    slot.state = runs && reached && slot.rest > 0 ? Ready : Waiting;
  }
}

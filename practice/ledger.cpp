/*
 * Moves amounts into and out of a player, by id. Give, Reward and both forms of Pay end in Book,
 * which tries the id as a currency, then as something that a registered Holding keeps, then as a
 * row of Card, whose stacks lie among the character's items. Held asks in the same order, so Pay
 * checks the same store that Book then takes from. TakeItem and Wear change the items without
 * Book, for callers that mean one stack or one place. Prices and rewards are summed by id before
 * they are checked or booked.
 */
#include "practice/ledger.h"

#include "base/format.h"
#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "net/messages/items.h"
#include "practice/feature.h"
#include "practice/mail.h"
#include "practice/numbers.h"

namespace practice {

namespace {

// Worn items have their place in equip_index instead, and places start at 0, so 0 can't stand for
// the bag.
constexpr int InBag = -1;

// Made at first use, because Holding objects in other files may register during static
// initialisation, whose order between files isn't fixed. It is never deleted, so it stays usable
// while static objects are destroyed at exit.
std::vector<Holding::Ways>& Holdings() {
  static auto& holdings = *new std::vector<Holding::Ways>;
  return holdings;
}
const Holding::Ways* HoldingOf(World& world, int id) {
  for (const auto& ways : Holdings())
    if (ways.is(world, id)) return &ways;
  return nullptr;
}

int Bounded(std::int64_t count) { return static_cast<int>(std::clamp<std::int64_t>(count, 0, 2'000'000'000)); }

PKS_ZC_ITEM& AddStack(Player& player, int type, int count) {
  Character& c = *player.character;
  return c.items.emplace_back(Completed(player, PKS_ZC_ITEM{.uid = c.NewUid(),
                                                            .type_id = type,
                                                            .owner_uid = c.uid,
                                                            .equip_index = InBag,
                                                            .pileNum = count,
                                                            .Strengthen = PKS_ZC_ITEM_STRENGTHEN{},
                                                            .generateTime = player.world->UnixTime()}));
}

void DropEmptyStacks(Player& player) {
  std::erase_if(player.character->items, [](auto& item) { return item.pileNum <= 0; });
}

bool TakesRoom(const Row& card) {
  constexpr int Fashion = 1;
  return card.Int("Type") != Fashion;
}

// Returns how many didn't fit. The first stack is filled first and emptied last: the game looks only at that one to see
// whether there is enough.
int ChangeItems(Player& player, const Row& card, int count) {
  constexpr int MostNewStacks = 200;
  // At least 1, or the loop below would add stacks of nothing without lowering count.
  const int most = std::max(1, card.Int("pileMaxNum"));
  PKS_ZC_ITEM_UPDATE news;
  const auto changeStack = [&](PKS_ZC_ITEM& item) {
    if (item.type_id != card.Id() || item.equip_index != InBag) return;
    // With most at 99, a gain of 20 puts 9 on a stack of 90 and leaves 11; a loss of 20 empties a
    // stack of 5 and leaves -15.
    const int change = count > 0 ? std::min(count, most - item.pileNum) : std::max(count, -item.pileNum);
    if (!change) return;
    item.pileNum += change;
    count -= change;
    news.items_list.push_back(item);
  };
  auto& items = player.character->items;
  if (count > 0) std::for_each(items.begin(), items.end(), changeStack);
  else std::for_each(items.rbegin(), items.rend(), changeStack);
  DropEmptyStacks(player);
  const int room = count > 0 && TakesRoom(card) ? std::min(FreePlaces(player), MostNewStacks) : MostNewStacks;
  // With most at 99, 250 become stacks of 99, 99 and 52, and count ends at -47, hence the max at
  // the end. With room for two stacks, 52 are left over.
  for (int stacks = 0; count > 0 && stacks < room; ++stacks, count -= most)
    news.items_list.push_back(AddStack(player, card.Id(), std::min(count, most)));
  if (!news.items_list.empty()) player.Send(news);
  return std::max(0, count);
}

// A count below 0 takes. Callers that take must have checked Held, as a shortage of items isn't
// reported from here.
void Book(Player& player, int id, int count) {
  if (count > 0) count = Obtainable(player, {id, count}).count;
  if (count == 0) return;
  World& world = *player.world;
  int left = 0;
  if (IsCurrency(id)) AddToCounter(player, id, count);
  else if (const auto* ways = HoldingOf(world, id)) ways->change(player, id, count);
  else if (const Row& card = world.tables["Card"][id]; card.Id()) left = ChangeItems(player, card, count);
  else return base::LogOnce(base::LogLevel::Warning, "nobody knows how to hand over " + std::to_string(id));
  if (left > 0) MailItems(player, {id, left});
  count -= left;  // those in the mailbox count as gained when they are taken out
  if (count == 0) return;
  // Comes before Did, so that features hear of the deed after the recount.
  if (id == Experience) Recount(player);
  Did(player, {.what = count > 0 ? "GAIN" : "SPEND", .id = id, .count = std::abs(count)});
}

}  // namespace

Holding::Holding(Ways ways) { Holdings().push_back(ways); }

// With 950 held of at most 1000, a gain of 80 shrinks to 50. Other ids pass unchanged.
Amount Obtainable(const Player& player, Amount gain) {
  if (gain.id == Experience)
    gain.count = std::min(gain.count, MostExperience(*player.world) - player.Currency(Experience));
  return gain;
}

Amounts Roll(const Player& player, std::string_view rewards) {
  base::RandomSource& chance = player.world->chance;
  // JobItemId 3 becomes "03", so "10JOB1:2" reads as two of 10031.
  const std::string job = base::Format("{0:D2}", player.Job().Int("JobItemId"));
  Amounts rolled;
  // "5001:2" gives two for certain; "5001:0:1:3:2500" gives, in a quarter of the cases, a number
  // drawn from 1 to 3. The second of five parts is ignored.
  for (const auto& entry : base::Split(base::Replace(rewards, "JOB", job), "|", base::EmptyParts::Drop)) {
    const auto parts = base::SplitInts(entry, ":");
    if (parts.size() == 2) rolled.push_back({parts[0], parts[1]});
    else if (parts.size() < 5) base::LogOnce(base::LogLevel::Warning, "\"" + std::string(entry) + "\" is no reward");
    else if (chance.Range(1, 10000) <= parts[4]) rolled.push_back({parts[0], chance.Range(parts[2], parts[3])});
  }
  for (Amount& amount : rolled) amount = Obtainable(player, amount);
  std::erase_if(rolled, [](const Amount& amount) { return amount.count <= 0; });
  return rolled;
}

Amounts Times(Amounts amounts, int times) {
  for (Amount& amount : amounts) amount.count = base::Saturate(std::int64_t{amount.count} * times);
  return amounts;
}

// Keeps the order in which the ids first appear. Lacking needs the sums: against 50 held, two
// parts of 30 would each pass alone, but their 60 don't.
Amounts Summed(const Amounts& amounts) {
  Amounts sums;
  for (const Amount& amount : amounts) {
    const auto same = std::ranges::find(sums, amount.id, &Amount::id);
    if (same == sums.end()) sums.push_back(amount);
    else same->count = base::Saturate(std::int64_t{same->count} + amount.count);
  }
  return sums;
}

int Held(Player& player, int id) {
  if (IsCurrency(id)) return player.Currency(id);
  if (const auto* ways = HoldingOf(*player.world, id)) return ways->held(player, id);
  int held = 0;
  for (const auto& item : player.character->items)
    if (item.type_id == id && item.equip_index == InBag) held += item.pileNum;
  return held;
}

// A negative count becomes 0, which Book ignores, so Give can't take anything.
void Give(Player& player, int id, int count) { Book(player, id, std::max(0, count)); }
void Give(Player& player, const Amounts& amounts) {
  for (const auto [id, count] : Summed(amounts)) Give(player, id, count);
}
Amounts Reward(Player& player, std::string_view rewards) {
  const Amounts rolled = Summed(Roll(player, rewards));
  Give(player, rolled);
  return rolled;
}

int Lacking(Player& player, const Amounts& price) {
  for (const auto [id, count] : Summed(price))
    if (count > 0 && Held(player, id) < count) return id;
  return 0;
}
bool Pay(Player& player, const Amounts& price) {
  // A negative part would lower the sum of its id or be booked as a gain. An id of 0 must not
  // reach Lacking, whose answer 0 means that nothing is lacking.
  const auto isOdd = [](const Amount& part) { return part.count < 0 || (part.count > 0 && part.id <= 0); };
  if (std::ranges::any_of(price, isOdd) || Lacking(player, price)) return false;
  // Nothing is taken until the whole price is known to be there. An empty price counts as paid.
  for (const auto [id, count] : Summed(price)) Book(player, id, -count);
  return true;
}
bool Pay(Player& player, int id, int count) { return Pay(player, {{id, count}}); }

void SetCounter(Player& player, int currency, int value) {
  const int held = player.character->currencies[currency] = Bounded(value);
  player.Send(PKS_ZC_Currencies{.Currencies = {{.CoinNum = currency, .Count = held}}});
}
void AddToCounter(Player& player, int currency, int change) {
  // 2000000000 plus 500000000 would overflow an int; added in 64 bits, Bounded brings it back to
  // 2000000000.
  SetCounter(player, currency, Bounded(std::int64_t{player.Currency(currency)} + change));
}

base::List<PKS_ZC_REWARD_ITEM> AsRewardItems(const Amounts& amounts) {
  base::List<PKS_ZC_REWARD_ITEM> items;
  for (const auto [id, count] : amounts) items.push_back({.RewardId = id, .Number = count});
  return items;
}
base::List<int> IdsOf(const Amounts& amounts) {
  base::List<int> ids;
  for (const Amount& amount : amounts) ids.push_back(amount.id);
  return ids;
}
base::List<int> CountsOf(const Amounts& amounts) {
  base::List<int> counts;
  for (const Amount& amount : amounts) counts.push_back(amount.count);
  return counts;
}

// --- single items

int FreePlaces(Player& player) {
  constexpr int PerEnlargement = 5;
  auto& tables = player.world->tables;
  const auto used = std::ranges::count_if(player.character->items, [&](const PKS_ZC_ITEM& item) {
    return item.equip_index == InBag && TakesRoom(tables["Card"][item.type_id]);
  });
  // A limit of 50 and 2 enlargements make 60 places; with 45 stacks in the bag, 15 are free. A
  // stack takes one place, whatever its count.
  const int places = tables["ConstConfig"][1].Int("InitialBagLimit") + PerEnlargement * player.Currency(BagPlaces);
  return std::max(0, places - static_cast<int>(used));
}

bool HasRoomFor(Player& player, const Amount& gain) {
  const Row& card = player.world->tables["Card"][gain.id];
  if (IsCurrency(gain.id) || HoldingOf(*player.world, gain.id) || !card.Id() || !TakesRoom(card)) return true;
  const int most = std::max(1, card.Int("pileMaxNum"));
  // 2 free places, 99 to a stack and one stack of 90 give 2 * 99 + 9 = 207.
  std::int64_t room = std::int64_t{FreePlaces(player)} * most;
  for (const auto& item : player.character->items)
    if (item.type_id == gain.id && item.equip_index == InBag) room += most - item.pileNum;
  return gain.count <= room;
}

PKS_ZC_ITEM* FindItem(Player& player, std::uint64_t uid) {
  for (auto& item : player.character->items)
    if (item.uid == uid) return &item;
  return nullptr;
}

PKS_ZC_ITEM* Worn(Player& player, int place) {
  for (auto& item : player.character->items)
    if (item.equip_index == place) return &item;
  return nullptr;
}

void Wear(Player& player, int type) {
  const Row& card = player.world->tables["Card"][type];
  if (!card.Id()) return base::LogOnce(base::LogLevel::Warning, "nobody can wear " + std::to_string(type));
  const int place = card.Int("ItemType");
  // The old item is destroyed, not put back into the bag. It goes first, or the new one, at the
  // same place, would be erased with it.
  std::erase_if(player.character->items, [&](auto& item) { return item.equip_index == place; });
  AddStack(player, type, 1).equip_index = place;
}

void Tell(Player& player, const PKS_ZC_ITEM& item) { player.Send(PKS_ZC_ITEM_UPDATE{.items_list = {item}}); }

bool TakeItem(Player& player, std::uint64_t uid, int count) {
  PKS_ZC_ITEM* item = FindItem(player, uid);
  if (!item || item->equip_index != InBag || count < 1 || count > item->pileNum) return false;
  const Row& card = player.world->tables["Card"][item->type_id];
  if (card.Int("pileMaxNum") > 1) {
    ChangeItems(player, card, -count);  // one stack is like another
  } else {
    // What doesn't stack is taken by its uid, not by its type. Tell comes before the drop, after
    // which the pointer is no longer valid.
    item->pileNum -= count;
    Tell(player, *item);
    DropEmptyStacks(player);
  }
  Did(player, {.what = "SPEND", .id = card.Id(), .count = count});
  return true;
}

}  // namespace practice

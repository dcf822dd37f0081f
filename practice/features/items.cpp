// The bag: wearing, using, selling and combining things, taking them apart and forging them.
#include "net/messages/items.h"
#include "base/text.h"
#include "net/messages/equipment.h"
#include "practice/equipment.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/monster.h"

namespace practice {

namespace {

int Setting(World& world, std::string_view name) { return world.tables["ConstConfig"][1].Int(name); }

// --- wearing

// A costume is a new body, which the game makes only when it gets the looks.
void TellWorn(Player& me, const PKS_ZC_ITEM& item, int place, const auto& done) {
  me.Send(done);
  me.world->Tell(me.zone, done, &me);
  Tell(me, item);
  if (place == CostumePlace) TellLooks(me);
}

// The item's ItemType is the place where it is worn. Whatever is worn there is taken off and
// reported first, so two things don't share a place. If the item itself is already worn there, it
// is taken off and put on again.
void PutOn(Player& me, const PKS_CZ_CARD_EQUIP& m) {
  using Result = PKS_ZC_CARD_EQUIP::RESULT;
  constexpr int Fashion = 1, Equipment = 4;
  const PKS_ZC_ITEM* held = FindItem(me, m.card_uid);
  // An item that the player doesn't hold is looked up as type 0. The check of Type below then
  // refuses it along with things that can't be worn, and relies on type 0 being neither fashion
  // nor equipment.
  const Row& card = me.world->tables["Card"][held ? held->type_id : 0];
  if (card.Int("Type") != Fashion && card.Int("Type") != Equipment)
    return me.Send(PKS_ZC_CARD_EQUIP{.character_uid = me.id, .result = Result::FAILED_NOTFOUND_CARD});
  const int place = card.Int("ItemType");
  if (card.Int("Type") == Equipment) TakeOver(me, m.card_uid);
  if (PKS_ZC_ITEM* worn = Worn(me, place)) {
    // An equip_index of -1 means that the item lies in the bag; TakeOff, Use, Sell and TakeApart
    // go by it.
    worn->equip_index = -1;
    Tell(me, *worn);
  }
  // Found again by its uid, so that nothing depends on the pointer from above outliving TakeOver.
  // It can't be null as long as TakeOver leaves the item with the player.
  PKS_ZC_ITEM& item = *FindItem(me, m.card_uid);
  item.equip_index = place;
  TellWorn(me, item, place,
           PKS_ZC_CARD_EQUIP{
               .card_uid = item.uid, .equip_index = place, .character_uid = me.id, .card_type_id = item.type_id});
}

void TakeOff(Player& me, const PKS_CZ_CARD_UNEQUIP& m) {
  using Result = PKS_ZC_CARD_UNEQUIP::RESULT;
  PKS_ZC_ITEM* item = FindItem(me, m.card_uid);
  if (!item || item->equip_index < 0)
    return me.Send(PKS_ZC_CARD_UNEQUIP{.character_uid = me.id, .result = Result::FAILED_NOTFOUND_CARD});
  // The old place is needed after the item has been marked as unworn: the answer names it, and
  // TellWorn compares it with CostumePlace.
  const int place = std::exchange(item->equip_index, -1);
  TellWorn(me, *item, place,
           PKS_ZC_CARD_UNEQUIP{
               .card_uid = item->uid, .unequip_index = place, .character_uid = me.id, .card_type_id = item->type_id});
}

// --- using and selling

// In percent of the player's full life.
int LifeFrom(int potion) {
  constexpr int Red = 31001, Green = 31002;
  // Zero also stands for "not a potion"; Use tells potions from boxes by it.
  return potion == Red ? 30 : potion == Green ? 60 : 0;
}
// How many of so many potions are used before the player is well.
int Drunk(const Player& me, int potion, int most) {
  // At least 1, so that the division below works for a tiny life or an item that heals nothing. A
  // dead player counts as having lost nothing, so no potion is used on it.
  const int each = std::max(1, me.maxHp * LifeFrom(potion) / 100), lost = me.Dead() ? 0 : me.maxHp - me.hp;
  // Rounded up, so the last potion may heal more than is missing. With 1000 life at most and 350
  // left, a red potion gives 300 and 650 are lost: (650 + 299) / 300 = 3 potions, even if 10 were
  // asked for.
  return std::min(most, (lost + each - 1) / each);
}

// In diamonds, for each minute that the box would still be locked.
int PriceOfUnlocking(World& world, const PKS_ZC_ITEM& item) {
  // The lock runs from the moment the item was made. Zero or less means that the time is over and
  // opening costs nothing.
  const int seconds = item.generateTime + world.tables["Card"][item.type_id].Int("UnlockTime") - world.UnixTime();
  if (seconds <= 0 || world.tables["Card"][item.type_id].Int("UnlockTime") <= 0) return 0;
  // A minute that has begun is paid in full: 60 seconds give 119 / 60 = 1 minute, 61 seconds give
  // 120 / 60 = 2.
  return (seconds + 59) / 60 * Setting(world, "UnlockItemTimeCost");
}

// Potions and boxes go through the same steps: check the request, settle the price of a lock, take
// the items, then hand out contents or life. The refusals before Pay leave the player as it was.
void Use(Player& me, const PKS_CZ_ITEM_USE& m) {
  using Result = PKS_ZC_ITEM_USE::RESULT;
  constexpr int WithDiamonds = 1;
  World& world = *me.world;
  const PKS_ZC_ITEM* item = FindItem(me, m.Uid);
  const int type = item ? item->type_id : 0;
  const auto refuse = [&](Result why, base::List<int> numbers = {}) {
    me.Send(PKS_ZC_ITEM_USE{.Result = why, .Nums = std::move(numbers), .TypeId = type, .InstanceId = me.id});
  };
  // A worn item can't be used, and the number must lie between 1 and the size of the pile.
  if (!item || item->equip_index >= 0 || m.Num < 1 || m.Num > item->pileNum)
    return refuse(Result::FAILED_NOTFOUND_ITEM);
  const std::string& contents = world.tables["ItemUse"][type].Text("Reward");
  // Potions are cut down to what the player needs, boxes are opened as asked. Zero stands for a
  // potion without effect now or an item that has no contents, and is refused.
  const int count = LifeFrom(type) ? Drunk(me, type, m.Num) : contents.empty() ? 0 : m.Num;
  if (count == 0) return refuse(Result::FAILED_CANNOTUSETHIS);
  // The price depends on the item's remaining time and isn't multiplied by count: one payment
  // covers all that this request opens.
  const int price = PriceOfUnlocking(world, *item);
  const bool mayPay = world.tables["Card"][type].Text("CostDiamond") == "TRUE";
  if (price > 0 && !mayPay) return refuse(Result::FAILED_CANNOTUSETHIS);
  // The price goes back in Nums, so the game can ask the player. While there is a price, a request
  // has to carry UseType 1 to get past this line.
  if (price > 0 && m.UseType != WithDiamonds) return refuse(Result::NEED_USE_DIAMOND, {price});
  if (!Pay(me, Diamonds, price)) return refuse(Result::FAILED_UNLOCK_DIAMOND);
  // The pile may be gone after this, so the rest works with type, count and contents and no longer
  // reads item.
  if (!TakeItem(me, m.Uid, count)) return refuse(Result::FAILED_OTHERERROR);

  Amounts found;
  // Each box is rolled on its own, so several boxes can hold different things. Summed then merges
  // equal ones for the answer and for Give.
  for (int i = 0; i < count; ++i)
    for (const Amount& amount : Roll(me, contents)) found.push_back(amount);
  found = Summed(found);
  me.Send(PKS_ZC_ITEM_USE{.Ids = IdsOf(found), .Nums = CountsOf(found), .TypeId = type, .InstanceId = me.id});
  Give(me, found);
  // The sum is capped at the full life: four red potions would make 120 percent and heal 100.
  if (LifeFrom(type)) Heal(me, me.maxHp * std::min(100, LifeFrom(type) * count) / 100);
  Did(me, {.what = "USE", .id = type, .count = count});
}

// The first loop checks and collects without changing anything, so a single missing or worn item
// refuses the whole sale. Items leave the bag after all have passed.
void Sell(Player& me, const PKS_CZ_ITEM_SELL& m) {
  using Result = PKS_ZC_ITEM_SELL::RESULT;
  PKS_ZC_CARD_REMOVE gone;
  int gold = 0;
  std::vector<PKS_ZC_ITEM> sold;
  // The set drops repeated uids; otherwise an item listed twice would be paid twice.
  for (const auto uid : std::set(m.Uids.begin(), m.Uids.end())) {
    const PKS_ZC_ITEM* item = FindItem(me, uid);
    if (!item) return me.Send(PKS_ZC_ITEM_SELL{.Result = Result::FAILED_NOHAVE_ITEM});
    if (item->equip_index >= 0) return me.Send(PKS_ZC_ITEM_SELL{.Result = Result::FAILED_EQUIPED_ITEM});
    // Cost is for one piece, and the whole pile is sold: 20 pieces at 5 bring 100 gold.
    gold += me.world->tables["Card"][item->type_id].Int("Cost") * item->pileNum;
    gone.card_uid_list.push_back(uid);
    // A copy, because the original is erased before OutOf looks at the item.
    sold.push_back(*item);
  }
  std::erase_if(me.character->items, [&](auto& item) { return std::ranges::count(gone.card_uid_list, item.uid); });
  Give(me, Gold, gold);
  me.Send(gone);
  for (const PKS_ZC_ITEM& item : sold) Give(me, OutOf(me, item));
  me.Send(PKS_ZC_ITEM_SELL{.SellGold = gold});
}

// Paid in tickets; diamonds make up for missing ones. Beyond the table the last price stays.
void BuyRoom(Player& me, const PKS_CZ_ADD_INVENTORY_COUNT&) {
  using Result = PKS_ZC_ADD_INVENTORY_COUNT::RESULT;
  World& world = *me.world;
  const Table& prices = world.tables["InventoryExchangeRate"];
  // The row to pay is one above the number of purchases so far. With 10 rows and 12 purchases it
  // is min(13, 10) = 10. The rows have to be numbered from 1 without gaps for this.
  const int number = std::min(me.Currency(BagPlaces) + 1, static_cast<int>(prices.rows.size()));
  const int ticket = Setting(world, "VolumeExpansionId"), needed = prices[number].Int("VolumeCost");
  const int tickets = std::min(needed, Held(me, ticket));
  // If 5 tickets are needed, 3 are held and the setting is 20, the price is 3 tickets and 2 * 20 =
  // 40 diamonds. Both parts are handed to a single call of Pay.
  if (!Pay(me, {{ticket, tickets}, {Diamonds, (needed - tickets) * Setting(world, "VolumeExpansionDiamond")}}))
    return me.Send(PKS_ZC_ADD_INVENTORY_COUNT{.Result = Result::NO_DIAMOND});
  AddToCounter(me, BagPlaces);
  me.Send(PKS_ZC_ADD_INVENTORY_COUNT{});
}

// --- making things of others

// Takes all that a recipe asks for, so many times; false when something is missing.
bool PayFor(Player& me, const Row& recipe, int times) {
  Amounts price{{Gold, recipe.Int("price")}};
  for (const std::string number : {"1", "2", "3"})
    if (const int type = recipe.Int("item" + number); type > 0) price.push_back({type, recipe.Int("count" + number)});
  // The tests come before Pay, so an unknown recipe or a number below 1 takes nothing. Unlike in
  // AddMakings, the gold is multiplied along with the materials.
  return recipe.Id() && times > 0 && Pay(me, Times(price, times));
}

// Adds to the price what so many of an item are made of. Materials missing in the bag are made on the way, and each
// recipe used for that costs its gold once, as the game shows it.
void AddMakings(Player& me, const Row& recipe, int times, int depth, Amounts& price) {
  for (const std::string number : {"1", "2", "3"}) {
    const int type = recipe.Int("item" + number), needed = recipe.Int("count" + number) * times;
    if (type <= 0) continue;
    int spare = Held(me, type);
    // What earlier steps have already put on the price can't be spent again. With 5 in the bag and
    // 4 claimed, 1 is spare; if 3 are needed, 2 are missing.
    for (const Amount& taken : price) spare -= taken.id == type ? taken.count : 0;
    const Row& own = me.world->tables["CardCombin"][type];
    // A material without a recipe, or one at the last depth, counts as not missing: its full
    // number goes on the price, and Pay decides whether the player has it. The clamp keeps a
    // negative spare, left when more is claimed than held, from raising the number.
    const int missing = own.Id() && depth > 1 ? needed - std::clamp(spare, 0, needed) : 0;
    // Added before the recursion, so that the recipes further down see this claim when they work
    // out their own spare.
    price.push_back({type, needed - missing});
    if (missing > 0) AddMakings(me, own, missing, depth - 1, price);
  }
  price.push_back({Gold, recipe.Int("price")});
}
bool PayAllTheWay(Player& me, const Row& recipe) {
  // The recipe itself and up to three levels of materials below it. The limit also ends recipes
  // that lead back to themselves.
  constexpr int Deepest = 4;
  Amounts price;
  AddMakings(me, recipe, 1, Deepest, price);
  // The same material or gold can be on the price several times; Summed makes one entry of them
  // before Pay sees it.
  return recipe.Id() && Pay(me, Summed(price));
}

void Combine(Player& me, const PKS_CZ_ITEM_COMBIN& m) {
  using Result = PKS_ZC_ITEM_COMBIN::RESULT;
  const Row& recipe = me.world->tables["CardCombin"][m.TypeId];
  // Missing materials are made on the way when a single item is asked for. For more than one, the
  // direct materials must be in the bag. Zero and negative numbers reach PayFor, which refuses
  // them.
  const bool made = m.Number == 1 ? PayAllTheWay(me, recipe) : PayFor(me, recipe, m.Number);
  if (made) Give(me, m.TypeId, m.Number);
  me.Send(
      PKS_ZC_ITEM_COMBIN{.item = PKS_ZC_ITEM{.type_id = m.TypeId}, .result = made ? Result::SUCCESS : Result::FAIL});
}

// "id:chance|id:chance": the second one is something special.
void CombineAtRandom(Player& me, const PKS_CZ_ITEM_RANDOM_COMBIN& m) {
  World& world = *me.world;
  const Row& row = world.tables["CardRandomCombine"][m.TypeId];
  const std::string kind = std::to_string(m.CombinType);
  // CombinType picks the columns and is also the number of pieces for one try: type 3 with Number
  // 2 reads price3 and newItem3 and takes 6 pieces.
  const int gold = row.Int("price" + kind) * m.Number, needed = m.CombinType * m.Number;
  const auto results = base::Split(row.Text("newItem" + kind), "|", base::EmptyParts::Drop);
  if (m.Number < 1 || results.empty() || !Pay(me, {{Gold, gold}, {m.TypeId, needed}}))
    return me.Send(PKS_ZC_ITEM_RANDOM_COMBIN{.result = PKS_ZC_ITEM_RANDOM_COMBIN::RESULT::FAIL});
  PKS_ZC_ITEM_RANDOM_COMBIN answer{.CombinType = m.CombinType};
  for (int i = 0; i < m.Number; ++i) {
    // Chances are in ten-thousandths and are subtracted in turn until luck is used up. With
    // chances of 7000 and 2000, a roll of 7500 leaves 500, then -1500, and gives the second
    // result. A roll of 9500 leaves 500 after both, and the try fails.
    int luck = world.chance.Range(1, 10000), made = -1;
    for (std::size_t r = 0; r < results.size() && made < 0; ++r) {
      const auto parts = base::SplitInts(results[r], ":");
      luck -= parts.at(1);
      if (luck > 0) continue;
      made = static_cast<int>(r);
      Give(me, parts[0], 1);
    }
    // made is the index of the result: -1 is a failure, 0 the normal item, anything later a
    // special one.
    ++(made < 0 ? answer.FailNum : made == 0 ? answer.NormalNum : answer.SpecialNum);
  }
  me.Send(answer);
}

void TakeApart(Player& me, const PKS_CZ_ITEM_UNRAVEL& m) {
  using Result = PKS_ZC_ITEM_UNRAVEL::RESULT;
  const PKS_ZC_ITEM* held = FindItem(me, m.Uid);
  if (!held || held->equip_index != -1 || m.Num < 1 || m.Num > held->pileNum)
    return me.Send(PKS_ZC_ITEM_UNRAVEL{.result = Result::FAILED_NOTFOUND_ITEM});
  // A copy, since TakeItem may remove the pile that held points to, and OutOf still needs the
  // item.
  const PKS_ZC_ITEM item = *held;
  const Row& row = me.world->tables["ItemsUnravel"][item.type_id];
  // The order matters: an item without a row costs nothing, and the pieces are taken after the
  // gold has been paid.
  if (!row.Id() || !Pay(me, Gold, row.Int("price") * m.Num) || !TakeItem(me, m.Uid, m.Num))
    return me.Send(PKS_ZC_ITEM_UNRAVEL{.result = Result::FAILED_CANNOTUNRAVELTHIS});
  Give(me, row.Int("item1"), row.Int("count1") * m.Num);
  Give(me, OutOf(me, item));
  me.Send(PKS_ZC_ITEM_UNRAVEL{.TypeId = row.Int("item1"), .Num = row.Int("count1") * m.Num});
}

void Forge(Player& me, const PKS_CZ_ITEM_FORGE& m) {
  using Result = PKS_ZC_ITEM_FORGE::RESULT;
  // The id of the row is also the type that it makes, so TypeId picks the recipe here and names
  // the product below. Convert works the same way with its own table.
  const bool made = PayFor(me, me.world->tables["EquipForge"][m.TypeId], m.Number);
  if (made) Give(me, m.TypeId, m.Number);
  me.Send(PKS_ZC_ITEM_FORGE{.item = PKS_ZC_ITEM{.type_id = m.TypeId}, .result = made ? Result::SUCCESS : Result::FAIL});
}

void Convert(Player& me, const PKS_CZ_ITEM_CONVERSION& m) {
  using Result = PKS_ZC_ITEM_CONVERSION::RESULT;
  const bool made = PayFor(me, me.world->tables["CardConversion"][m.TypeId], m.Number);
  if (made) Give(me, m.TypeId, m.Number);
  me.Send(PKS_ZC_ITEM_CONVERSION{.item = PKS_ZC_ITEM{.type_id = m.TypeId},
                                 .result = made ? Result::SUCCESS : Result::FAIL});
}

const Answers answers{PutOn, TakeOff, Use, Sell, BuyRoom, Combine, CombineAtRandom, TakeApart, Forge, Convert};

}  // namespace
}  // namespace practice

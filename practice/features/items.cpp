// The bag: wearing, using, selling and combining things, taking them apart and forging them.
#include "net/messages/items.h"
#include "base/text.h"
#include "net/messages/equipment.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/quests.h"

namespace practice {

namespace {

constexpr int BagPlaces = 22;

// --- wearing

void PutOn(Player& me, const PKS_CZ_CARD_EQUIP& m) {
  using Result = PKS_ZC_CARD_EQUIP::RESULT;
  PKS_ZC_ITEM* item = FindItem(me, m.card_uid);
  if (!item) return me.Send(PKS_ZC_CARD_EQUIP{.character_uid = me.id, .result = Result::FAILED_NOTFOUND_CARD});
  const int place = me.world->tables["Card"][item->type_id].Int("ItemType");
  for (auto& worn : me.character->items)
    if (worn.equip_index == place) {
      worn.equip_index = -1;
      Tell(me, worn);
    }
  item->equip_index = place;
  me.Send(PKS_ZC_CARD_EQUIP{
      .card_uid = item->uid, .equip_index = place, .character_uid = me.id, .card_type_id = item->type_id});
  Tell(me, *item);
}
void TakeOff(Player& me, const PKS_CZ_CARD_UNEQUIP& m) {
  using Result = PKS_ZC_CARD_UNEQUIP::RESULT;
  PKS_ZC_ITEM* item = FindItem(me, m.card_uid);
  if (!item || item->equip_index < 0)
    return me.Send(PKS_ZC_CARD_UNEQUIP{.character_uid = me.id, .result = Result::FAILED_NOTFOUND_CARD});
  const int place = std::exchange(item->equip_index, -1);
  me.Send(PKS_ZC_CARD_UNEQUIP{
      .card_uid = item->uid, .unequip_index = place, .character_uid = me.id, .card_type_id = item->type_id});
  Tell(me, *item);
}

// --- using and selling

// Each entry of a reward is id:_:least:most:chance in ten-thousandths.
void Use(Player& me, const PKS_CZ_ITEM_USE& m) {
  using Result = PKS_ZC_ITEM_USE::RESULT;
  World& world = *me.world;
  PKS_ZC_ITEM* item = FindItem(me, m.Uid);
  if (!item || m.Num < 1 || m.Num > item->pileNum)
    return me.Send(PKS_ZC_ITEM_USE{.Result = Result::FAILED_NOTFOUND_ITEM, .InstanceId = me.id});
  const int type = item->type_id;
  const Row& card = world.tables["Card"][type];
  const bool isLocked = item->generateTime + card.Int("UnlockTime") > world.UnixTime();
  constexpr int price = 20;
  if (isLocked && m.UseType != 1)
    return me.Send(
        PKS_ZC_ITEM_USE{.Result = Result::NEED_USE_DIAMOND, .Nums = {price}, .TypeId = type, .InstanceId = me.id});
  if (isLocked && !Pay(me, Diamonds, price))
    return me.Send(PKS_ZC_ITEM_USE{.Result = Result::FAILED_UNLOCK_DIAMOND, .TypeId = type, .InstanceId = me.id});
  if (!TakeItem(me, m.Uid, m.Num))
    return me.Send(PKS_ZC_ITEM_USE{.Result = Result::FAILED_CANNOTUSETHIS, .InstanceId = me.id});
  Amounts found;
  for (int i = 0; i < m.Num; ++i)
    for (const Amount& amount : Roll(me, world.tables["ItemUse"][type].Text("Reward"))) found.push_back(amount);
  found = Summed(found);
  me.Send(PKS_ZC_ITEM_USE{.Ids = IdsOf(found), .Nums = CountsOf(found), .TypeId = type, .InstanceId = me.id});
  Give(me, found);
  constexpr int TreasureMap = 6;
  if (card.Int("Type") == 3 && card.Int("ItemType") == TreasureMap) HideTreasure(me, type);
  Did(me, {.what = "USE", .id = type, .count = m.Num});
}

void Sell(Player& me, const PKS_CZ_ITEM_SELL& m) {
  int gold = 0;
  PKS_ZC_CARD_REMOVE gone;
  for (auto uid : m.Uids)
    if (PKS_ZC_ITEM* item = FindItem(me, uid); item && item->equip_index == -1) {
      gold += me.world->tables["Card"][item->type_id].Int("Cost") * item->pileNum;
      item->pileNum = 0;
      gone.card_uid_list.push_back(uid);
    }
  std::erase_if(me.character->items, [](auto& item) { return item.pileNum <= 0; });
  Give(me, Gold, gold);
  me.Send(gone);
  me.Send(PKS_ZC_ITEM_SELL{.SellGold = gold});
}

void BuyRoom(Player& me, const PKS_CZ_ADD_INVENTORY_COUNT&) {
  AddToCounter(me, BagPlaces);
  me.Send(PKS_ZC_ADD_INVENTORY_COUNT{});
}

// --- making things of others

// Takes all that a recipe asks for, so many times; false when something is missing.
bool PayFor(Player& me, const Row& recipe, int times) {
  Amounts price{{Gold, recipe.Int("price")}};
  for (const std::string number : {"1", "2", "3"})
    if (const int type = recipe.Int("item" + number); type > 0) price.push_back({type, recipe.Int("count" + number)});
  return recipe.Id() && times > 0 && Pay(me, Times(price, times));
}

void Combine(Player& me, const PKS_CZ_ITEM_COMBIN& m) {
  using Result = PKS_ZC_ITEM_COMBIN::RESULT;
  const bool made = PayFor(me, me.world->tables["CardCombin"][m.TypeId], m.Number);
  if (made) Give(me, m.TypeId, m.Number);
  me.Send(
      PKS_ZC_ITEM_COMBIN{.item = PKS_ZC_ITEM{.type_id = m.TypeId}, .result = made ? Result::SUCCESS : Result::FAIL});
}

// "id:chance|id:chance": the second one is something special.
void CombineAtRandom(Player& me, const PKS_CZ_ITEM_RANDOM_COMBIN& m) {
  World& world = *me.world;
  const Row& row = world.tables["CardRandomCombine"][m.TypeId];
  const std::string kind = std::to_string(m.CombinType);
  const int gold = row.Int("price" + kind) * m.Number, needed = m.CombinType * m.Number;
  const auto results = base::Split(row.Text("newItem" + kind), "|", base::EmptyParts::Drop);
  if (m.Number < 1 || results.empty() || !Pay(me, {{Gold, gold}, {m.TypeId, needed}}))
    return me.Send(PKS_ZC_ITEM_RANDOM_COMBIN{.result = PKS_ZC_ITEM_RANDOM_COMBIN::RESULT::FAIL});
  PKS_ZC_ITEM_RANDOM_COMBIN answer{.CombinType = m.CombinType};
  for (int i = 0; i < m.Number; ++i) {
    int luck = world.chance.Range(1, 10000), made = -1;
    for (std::size_t r = 0; r < results.size() && made < 0; ++r) {
      const auto parts = base::SplitInts(results[r], ":");
      luck -= parts.at(1);
      if (luck > 0) continue;
      made = static_cast<int>(r);
      Give(me, parts[0], 1);
    }
    ++(made < 0 ? answer.FailNum : made == 0 ? answer.NormalNum : answer.SpecialNum);
  }
  me.Send(answer);
}

void TakeApart(Player& me, const PKS_CZ_ITEM_UNRAVEL& m) {
  using Result = PKS_ZC_ITEM_UNRAVEL::RESULT;
  PKS_ZC_ITEM* item = FindItem(me, m.Uid);
  if (!item || item->equip_index != -1 || m.Num < 1 || m.Num > item->pileNum)
    return me.Send(PKS_ZC_ITEM_UNRAVEL{.result = Result::FAILED_NOTFOUND_ITEM});
  const Row& row = me.world->tables["ItemsUnravel"][item->type_id];
  if (!row.Id() || !Pay(me, Gold, row.Int("price") * m.Num) || !TakeItem(me, m.Uid, m.Num))
    return me.Send(PKS_ZC_ITEM_UNRAVEL{.result = Result::FAILED_CANNOTUNRAVELTHIS});
  Give(me, row.Int("item1"), row.Int("count1") * m.Num);
  me.Send(PKS_ZC_ITEM_UNRAVEL{.TypeId = row.Int("item1"), .Num = row.Int("count1") * m.Num});
}

void Forge(Player& me, const PKS_CZ_ITEM_FORGE& m) {
  using Result = PKS_ZC_ITEM_FORGE::RESULT;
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

// The bag: wearing, using, selling and combining things, taking them apart and forging them.
#include "base/date_time.h"
#include "base/text.h"
#include "net/messages/equipment.h"
#include "net/messages/items.h"
#include "practice/belongings.h"
#include "practice/feature.h"
#include "practice/looks.h"
#include "practice/quests.h"

namespace practice {

PKS_ZC_ITEM* FindItem(Player& player, std::uint64_t uid) {
  for (auto& item : player.items)
    if (item.uid == uid) return &item;
  return nullptr;
}
int HeldItems(const Player& player, int type) {
  int held = 0;
  for (auto& item : player.items) held += item.type_id == type ? item.pileNum : 0;
  return held;
}

void Tell(Player& player, const PKS_ZC_ITEM& item) { player.Send(PKS_ZC_ITEM_UPDATE{.items_list = {item}}); }

static void Forget(Player& player) {
  std::erase_if(player.items, [](auto& item) { return item.pileNum <= 0; });
}

void GiveItems(Player& player, int type, int count) {
  const Row& row = player.world->tables["Card"][type];
  if (!row.Id()) return;
  const int most = std::max(1, row.Int("pileMaxNum"));
  for (auto& item : player.items) {
    if (!count) break;
    if (item.type_id != type || item.equip_index != -1) continue;
    const int change = count > 0 ? std::min(count, most - item.pileNum) : std::max(count, -item.pileNum);
    if (!change) continue;
    item.pileNum += change;
    count -= change;
    Tell(player, item);
  }
  Forget(player);
  std::uint64_t last = std::uint64_t(player.character->uid) * 1000;
  for (auto& item : player.items) last = std::max(last, item.uid);
  while (count > 0) {
    player.items.push_back({.uid = ++last,
                            .type_id = type,
                            .owner_uid = player.character->uid,
                            .equip_index = -1,
                            .pileNum = std::min(count, most),
                            .Strengthen = PKS_ZC_ITEM_STRENGTHEN{},
                            .generateTime = static_cast<int>(base::DateTime::Now().Unix())});
    count -= player.items.back().pileNum;
    Tell(player, player.items.back());
  }
}

namespace {

constexpr int Gold = 3, Diamonds = 4, BagPlaces = 22, FirstItem = 1000;

void Take(Player& me, PKS_ZC_ITEM& item, int count) {
  item.pileNum -= count;
  Tell(me, item);
  Forget(me);
}

// --- wearing

void PutOn(Player& me, const PKS_CZ_CARD_EQUIP& m) {
  using Result = PKS_ZC_CARD_EQUIP::RESULT;
  PKS_ZC_ITEM* item = FindItem(me, m.card_uid);
  if (!item) return me.Send(PKS_ZC_CARD_EQUIP{.character_uid = me.id, .result = Result::FAILED_NOTFOUND_CARD});
  const int place = me.world->tables["Card"][item->type_id].Int("ItemType");
  for (auto& worn : me.items)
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
  const bool isLocked = item->generateTime + card.Int("UnlockTime") > base::DateTime::Now().Unix();
  constexpr int price = 20;
  if (isLocked && m.UseType != 1)
    return me.Send(PKS_ZC_ITEM_USE{
        .Result = Result::NEED_USE_DIAMOND, .Nums = {price}, .TypeId = type, .InstanceId = me.id});
  if (isLocked) me.Give(Diamonds, -price);
  PKS_ZC_ITEM_USE answer{.TypeId = type, .InstanceId = me.id};
  for (int i = 0; i < m.Num; ++i)
    for (const auto& entry : base::Split(world.tables["ItemUse"][type].Text("Reward"), "|", base::EmptyParts::Drop)) {
      const auto parts = base::SplitInts(entry, ":");
      if (parts.size() < 5 || world.chance.Range(1, 10000) > parts[4]) continue;
      answer.Ids.push_back(parts[0]);
      answer.Nums.push_back(world.chance.Range(parts[2], parts[3]));
    }
  Take(me, *item, m.Num);
  me.Send(answer);
  constexpr int TreasureMap = 6;
  if (card.Int("Type") == 3 && card.Int("ItemType") == TreasureMap) HideTreasure(me, type);
  for (std::size_t i = 0; i < answer.Ids.size(); ++i) {
    if (answer.Ids[i] < FirstItem) me.Give(answer.Ids[i], answer.Nums[i]);
    else GiveItems(me, answer.Ids[i], answer.Nums[i]);
  }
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
  Forget(me);
  me.Give(Gold, gold);
  me.Send(gone);
  me.Send(PKS_ZC_ITEM_SELL{.SellGold = gold});
}

void BuyRoom(Player& me, const PKS_CZ_ADD_INVENTORY_COUNT&) {
  me.Give(BagPlaces, 1);
  me.Send(PKS_ZC_ADD_INVENTORY_COUNT{});
}

// --- making things of others

// Takes all that a recipe asks for, so many times; false when something is missing.
bool Pay(Player& me, const Row& recipe, int times) {
  auto materials = [&](auto&& use) {
    for (const char* number : {"1", "2", "3"})
      if (const int type = recipe.Int(std::string("item") + number))
        if (!use(type, recipe.Int(std::string("count") + number) * times)) return false;
    return true;
  };
  const int gold = recipe.Int("price") * times;
  if (!recipe.Id() || times < 1 || me.Currency(Gold) < gold) return false;
  if (!materials([&](int type, int count) { return HeldItems(me, type) >= count; })) return false;
  materials([&](int type, int count) { return GiveItems(me, type, -count), true; });
  me.Give(Gold, -gold);
  return true;
}

void Combine(Player& me, const PKS_CZ_ITEM_COMBIN& m) {
  using Result = PKS_ZC_ITEM_COMBIN::RESULT;
  const bool made = Pay(me, me.world->tables["CardCombin"][m.TypeId], m.Number);
  if (made) GiveItems(me, m.TypeId, m.Number);
  me.Send(PKS_ZC_ITEM_COMBIN{.item = PKS_ZC_ITEM{.type_id = m.TypeId}, .result = made ? Result::SUCCESS : Result::FAIL});
}

// "id:chance|id:chance": the second one is something special.
void CombineAtRandom(Player& me, const PKS_CZ_ITEM_RANDOM_COMBIN& m) {
  World& world = *me.world;
  const Row& row = world.tables["CardRandomCombine"][m.TypeId];
  const std::string kind = std::to_string(m.CombinType);
  const int gold = row.Int("price" + kind) * m.Number, needed = m.CombinType * m.Number;
  const auto results = base::Split(row.Text("newItem" + kind), "|", base::EmptyParts::Drop);
  if (m.Number < 1 || results.empty() || me.Currency(Gold) < gold || HeldItems(me, m.TypeId) < needed)
    return me.Send(PKS_ZC_ITEM_RANDOM_COMBIN{.result = PKS_ZC_ITEM_RANDOM_COMBIN::RESULT::FAIL});
  me.Give(Gold, -gold);
  GiveItems(me, m.TypeId, -needed);
  PKS_ZC_ITEM_RANDOM_COMBIN answer{.CombinType = m.CombinType};
  for (int i = 0; i < m.Number; ++i) {
    int luck = world.chance.Range(1, 10000), made = -1;
    for (std::size_t r = 0; r < results.size() && made < 0; ++r) {
      const auto parts = base::SplitInts(results[r], ":");
      luck -= parts.at(1);
      if (luck > 0) continue;
      made = static_cast<int>(r);
      GiveItems(me, parts[0], 1);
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
  if (!row.Id()) return me.Send(PKS_ZC_ITEM_UNRAVEL{.result = Result::FAILED_CANNOTUNRAVELTHIS});
  me.Give(Gold, -row.Int("price") * m.Num);
  Take(me, *item, m.Num);
  GiveItems(me, row.Int("item1"), row.Int("count1") * m.Num);
  me.Send(PKS_ZC_ITEM_UNRAVEL{.TypeId = row.Int("item1"), .Num = row.Int("count1") * m.Num});
}

void Forge(Player& me, const PKS_CZ_ITEM_FORGE& m) {
  using Result = PKS_ZC_ITEM_FORGE::RESULT;
  const bool made = Pay(me, me.world->tables["EquipForge"][m.TypeId], m.Number);
  if (made) GiveItems(me, m.TypeId, m.Number);
  me.Send(PKS_ZC_ITEM_FORGE{.item = PKS_ZC_ITEM{.type_id = m.TypeId}, .result = made ? Result::SUCCESS : Result::FAIL});
}

void Convert(Player& me, const PKS_CZ_ITEM_CONVERSION& m) {
  using Result = PKS_ZC_ITEM_CONVERSION::RESULT;
  const bool made = Pay(me, me.world->tables["CardConversion"][m.TypeId], m.Number);
  if (made) GiveItems(me, m.TypeId, m.Number);
  me.Send(
      PKS_ZC_ITEM_CONVERSION{.item = PKS_ZC_ITEM{.type_id = m.TypeId}, .result = made ? Result::SUCCESS : Result::FAIL});
}

const Answers answers{PutOn, TakeOff, Use, Sell, BuyRoom, Combine, CombineAtRandom, TakeApart, Forge, Convert};

}  // namespace
}  // namespace practice

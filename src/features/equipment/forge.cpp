/*
 * Builds the card lists for forging and gift conversion from the tables "EquipForge" and
 * "CardConversion". In each list the product comes first and its materials follow in the column
 * order of Materials. Takes and ForPlayer pick the recipes, then ForgeList makes new cards from a
 * row, whereas CheckShowForge puts the bag's own cards behind the product. Nothing is spent or
 * requested here.
 */
#include "features/equipment/forge.h"

#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/world_types.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/player.h"

namespace PLAYER {
namespace {

constexpr std::pair<const char*, const char*> Materials[] = {
    {"item1", "count1"}, {"item2", "count2"}, {"item3", "count3"}};

Shared<CardInfo> Product(const Row& recipe) {
  auto card = CardInfo::FromTable(recipe.ID());
  card->Evolution_Price = recipe.GetInt("price");
  return card;
}

bool Takes(const Row& recipe, int material) {
  return std::any_of(std::begin(Materials), std::end(Materials),
                     [&](auto& columns) { return recipe.GetInt(columns.first) == material; });
}
// Weapons are for one job.
bool ForPlayer(const Row& recipe, bool allKinds) {
  // With allKinds the job limit counts for every product. Without it only weapons are checked and
  // other kinds pass at once. If there is no current actor, the check fails.
  Row row = ItemRow(recipe.ID());
  bool isWeapon = row.GetInt("Type") == Share::Equipment && row.GetInt("ItemType") == EquipSlot::Weapon;
  if (!isWeapon && !allKinds) return true;
  auto info = CurrentActorInfo();
  return info && info->CheckJobLimit(row.Get("jobLimit"));
}

// A material goes both into the list and into the product's forgeMatList, so list[0] must already
// be the product.
void AddMaterial(CardList& list, Shared<CardInfo> material) {
  list.push_back(material);
  list[0]->forgeMatList.push_back(material);
}
CardList ForgeList(const Row& recipe) {
  CardList list{Product(recipe)};
  for (auto& [item, count] : Materials) AddMaterial(list, GetForgeMaterial(recipe.GetInt(item), recipe.GetInt(count)));
  return list;
}

// A missing table becomes an empty one, so callers loop over nothing. The empty one is static
// because a reference to it leaves the function.
const DataList& Table(std::string_view name) {
  static const DataList none;
  auto table = DataListManager::inst.GetDataList(name);
  return table ? *table : none;
}

}  // namespace

Shared<CardInfo> GetForgeMaterial(int matID, int needCnt) {
  auto card = CardInfo::FromTable(matID);
  card->pileNum = HeldCount(matID);
  card->ForgeNeedCnt = needCnt;
  return card;
}

CardList GetCardsFromScroll(const CardInfo& scroll) {
  for (Row recipe : Table("EquipForge"))
    if (Takes(recipe, scroll.type_id) && ForPlayer(recipe, true)) return ForgeList(recipe);
  return {};
}

OrderedMap<int, CardList> GetCardsFromMaterial(int mat_id) {
  OrderedMap<int, CardList> lists;
  // The first recipe that passes keeps its item1 as key; later ones with the same item1 are
  // skipped, not merged.
  for (Row recipe : Table("EquipForge"))
    if (Takes(recipe, mat_id) && ForPlayer(recipe, false) && !lists.Contains(recipe.GetInt("item1")))
      lists.Set(recipe.GetInt("item1"), ForgeList(recipe));
  return lists;
}

CardList CheckShowForge() {
  CardList held;
  for (auto& [uid, card] : inven)
    if (card->IsForgeMat()) held.push_back(card);
  if (held.empty()) return {};
  for (Row recipe : Table("EquipForge")) {
    CardList materials;
    for (auto& [item, count] : Materials) {
      // Searching from the back takes the last fitting stack in the order of inven. One stack must
      // cover the count alone: two stacks of 3 don't meet a need of 5.
      auto enough = std::find_if(held.rbegin(), held.rend(), [&](auto& card) {
        return card->type_id == recipe.GetInt(item) && card->pileNum >= recipe.GetInt(count);
      });
      if (enough == held.rend()) break;
      materials.push_back(*enough);
    }
    // The loop above stops at the first material without such a stack, so fewer than three found
    // means that the recipe can't be made.
    if (materials.size() < std::size(Materials) || !ForPlayer(recipe, false)) continue;
    CardList list{Product(recipe)};
    for (std::size_t i = 0; i < materials.size(); ++i) {
      // This writes into the bag's own card, so the need stays there after the list is gone.
      materials[i]->ForgeNeedCnt = recipe.GetInt(Materials[i].second);
      AddMaterial(list, materials[i]);
    }
    return list;
  }
  return {};
}

OrderedMap<int, CardList> GetCardsFromChristmasGifts() {
  OrderedMap<int, CardList> gifts;
  for (Row row : Table("CardConversion")) {
    CardList list{CardInfo::FromTable(row.ID())};
    list[0]->giftCombineNeedCnt = row.GetInt("count");
    for (auto& [item, count] : Materials) {
      list.push_back(CardInfo::FromTable(row.GetInt(item)));
      list.back()->giftCombineNeedCnt = row.GetInt(count);
    }
    // The count before insertion is the key, which numbers the rows 0, 1, 2 in table order.
    gifts.Set(gifts.Count(), std::move(list));
  }
  return gifts;
}

int GetMatCntInPackage(int mat) { return HeldCount(mat); }
List<int> GetCombineMaterialCnts() {
  List<int> counts;
  for (int id : GetCombineMaterialIDs()) counts.push_back(HeldCount(id));
  return counts;
}

}  // namespace PLAYER

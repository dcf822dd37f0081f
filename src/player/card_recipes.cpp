// Combining, taking apart and forging items.
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/pet_tree/need_material.h"
#include "net/requests/items.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/first_row.h"
#include "player/inventory.h"
#include "player/recipes.h"

namespace Share {
namespace {

// Works out from the recipe tables what an item can become or be made from, and sends the requests
// for it. recipes() reads its rows once; Combine, RandomCombine and Decompose take their prices
// from there, cut the count to what the gold allows and send nothing when none is left.
// PlanCombine looks the other way, at how this item itself is made, and serves CanCombine and
// NeedList. Each request makes this item PLAYER::curCard before anything else.
Row RowOf(std::string_view table, int id) { return DataListManager::inst.GetData(table, id); }
int Gold() { return PLAYER::HeldCoin(CurrenciesType::GOLD); }

// As often as the player wants and can pay for.
int Affordable(int count, int price) { return price > 0 ? std::min(count, Gold() / price) : count; }

}  // namespace

// The result is kept even when m_hasRecipes is false, so setting that flag after the first call
// changes nothing while m_recipes exists.
Recipes& CardInfo::recipes() const {
  if (m_recipes) return *m_recipes;
  m_recipes = std::make_unique<Recipes>();
  Recipes& r = *m_recipes;
  if (!m_hasRecipes) return r;

  // Two directions: combinedata is the recipe that makes this item, CombineRow the one that uses
  // it up as first ingredient.
  r.combinedata = RowOf("CardCombin", type_id);
  r.CombineRow = FirstRow("CardCombin", "item1", type_id);
  if (r.CombineRow.GetInt("count1") > 0) {  // a recipe without ingredients doesn't count
    r.CombineTarget = CardInfo::FromTable(r.CombineRow.ID());
    r.CombineCost = r.CombineRow.GetInt("price");
    r.CombineNeedCnt = r.CombineRow.GetInt("count1");
  }

  Row apart = RowOf("ItemsUnravel", type_id);
  // Only a row with exactly one kind of result is taken over; otherwise the Decom fields keep
  // their defaults.
  if (apart.GetInt("item_cnt") == 1) {
    r.DecomTarget = CardInfo::FromTable(apart.GetInt("item1"));
    r.DecomCost = apart.GetInt("price");
    r.DecomNeedCnt = apart.GetInt("count1");
  }

  r.randomCombinedata = RowOf("CardRandomCombine", type_id);
  if (!r.randomCombinedata) return r;
  // Runs on across the columns, so a column with two entries fills two places. "123:40" becomes
  // item 123 with 40; without a colon the second number is 0. Entries beyond the end of
  // RandomTarget are dropped.
  std::size_t next = 0;
  for (const char* column : {"newItem2", "newItem3", "newItem4"})
    for (auto& text : Split(r.randomCombinedata.Get(column), "|")) {  // "id:chance"; the last column may have two
      auto parts = Split(text, ":");
      if (next < std::size(r.RandomTarget))
        r.RandomTarget[next++] = {CardInfo::FromTable(ToInt(parts[0])), parts.size() > 1 ? ToInt(parts[1]) : 0};
    }
  r.RandomKind[0] = {r.randomCombinedata.GetInt("type2"), r.randomCombinedata.GetInt("price2")};
  r.RandomKind[1] = {r.randomCombinedata.GetInt("type3"), r.randomCombinedata.GetInt("price3")};
  r.RandomKind[2] = {r.randomCombinedata.GetInt("type4"), r.randomCombinedata.GetInt("price4")};
  return r;
}

bool CardInfo::CanCompose() const { return static_cast<bool>(FirstRow("CardCombin", "item1", type_id)); }
bool CardInfo::CanDecompose() const { return static_cast<bool>(RowOf("ItemsUnravel", type_id)); }
bool CardInfo::CanForge() const {
  return FirstRow("EquipForge", "item1", type_id) || FirstRow("EquipForge", "item2", type_id);
}
// With an empty forgeMatList, the gold alone decides.
bool CardInfo::CanForget() const {
  return Gold() >= Evolution_Price &&
         std::all_of(forgeMatList.begin(), forgeMatList.end(), [](auto& m) { return m->pileNum >= m->ForgeNeedCnt; });
}

bool CardInfo::HaveReelEvent() const {
  Row row = FirstRow("CardCombin", "item1", type_id);
  if (!row) return false;
  // One stack has to cover the whole count; stacks of the same item are not added up.
  auto inBag = [](int id, int count) {
    for (auto& [uid, card] : PLAYER::inven)
      if (card->type_id == id && card->pileNum >= count) return true;
    return false;
  };
  // Starts at 2 because item1 is this item itself.
  for (int i = 2; i <= row.GetInt("item_cnt"); ++i) {
    std::string n = std::to_string(i);
    if (!inBag(row.GetInt("item" + n), row.GetInt("count" + n))) return false;
  }
  return true;
}

// A material that runs short is combined from its own material, and so on: up to four levels.
CardInfo::CombinePlan CardInfo::PlanCombine() const {
  constexpr int levels = 4;
  CombinePlan plan;
  Row row = RowOf("CardCombin", type_id);
  // Example: this item takes 3 A at price 10, and A takes 3 B at price 5. With 1 A held, need is 3
  // and cost 30; the 2 missing A need 6 B, which brings the cost to 60. The plan is possible with
  // 6 B and 60 gold.
  std::int64_t need = 1, cost = 0;
  for (int level = 1; row; ++level) {
    auto material = PLAYER::GetMaterial(row.GetInt("item1"));
    int held = material->pileNum;
    // Limiting need to the range of int keeps the products with count and price within 64 bits.
    need = Saturate(need * std::max(row.GetInt("count1"), 0));
    cost += need * std::max(row.GetInt("price"), 0);
    plan.cost = Saturate(cost);
    // A material that runs short is used up, so its entry shows what is held. The entry where the
    // chain ends gets the full need further down.
    plan.materials.push_back(Make<NeedMaterial>(level == levels ? static_cast<int>(need) : held, material));
    // Out of gold: possible stays false, and deeper levels are not looked at.
    if (cost > Gold()) return plan;
    Row next = RowOf("CardCombin", material->type_id);
    plan.possible = held >= need;
    if (plan.possible || level == levels || !next) {
      plan.materials.back()->NeedCount = static_cast<int>(need);
      return plan;
    }
    // Only the shortfall has to be made; it is positive, since held was below need.
    need -= held;
    row = next;
  }
  return plan;
}

// The answer comes from a new plan each time and follows the current gold and stock, while m_plan
// keeps the first one for NeedList.
bool CardInfo::CanCombine() {
  auto plan = PlanCombine();
  if (!m_plan) m_plan = plan;
  return plan.possible;
}
List<Shared<NeedMaterial>> CardInfo::NeedList() {
  if (!recipes().combinedata) return {};
  if (!m_plan) m_plan = PlanCombine();
  return m_plan->materials;
}

void CardInfo::Combine(ReplyTo<PKS_ZC_ITEM_COMBIN> done) {
  BecomeCurrent();
  Row row = recipes().CombineRow;
  const int takes = recipes().CombineNeedCnt;
  // No usable recipe; this also keeps the division below from dividing by zero. On an early
  // return, done is not registered.
  if (takes < 1) return;
  // A stack of 10 with 3 per recipe allows 3; at price 100 and 250 gold, 2 are left.
  int count = Affordable(combineAll ? pileNum / takes : 1, recipes().CombineCost);
  if (count < 1) return;
  NET::GAME_REQ::Request_ItemCombine(row.ID(), count);
  m_replies.Expect<PKS_ZC_ITEM_COMBIN>(std::move(done));
}

void CardInfo::RandomCombine(ReplyTo<PKS_ZC_ITEM_RANDOM_COMBIN> done) {
  BecomeCurrent();
  for (auto& kind : recipes().RandomKind) {
    // The type is also the divisor below, so values under 1 must not get through.
    if (kind.Type != randomCombineType || randomCombineType < 1) continue;
    int count = Affordable(randomCombineAll ? pileNum / randomCombineType : 1, kind.Price);
    if (count < 1) return;
    NET::GAME_REQ::Request_ItemRandomCombine(recipes().randomCombinedata.ID(), count, randomCombineType);
    m_replies.Expect<PKS_ZC_ITEM_RANDOM_COMBIN>(std::move(done));
    return;
  }
}

void CardInfo::Convert(int count, ReplyTo<PKS_ZC_ITEM_CONVERSION> done) {
  BecomeCurrent();
  NET::GAME_REQ::Request_ItemConvert(ID(), count);
  m_replies.Expect<PKS_ZC_ITEM_CONVERSION>(std::move(done));
}

void CardInfo::Decompose(ReplyTo<PKS_ZC_ITEM_UNRAVEL> done) {
  BecomeCurrent();
  int count = Affordable(decompAll ? pileNum : 1, recipes().DecomCost);
  if (count < 1) return;
  NET::GAME_REQ::Request_ItemDecompose(uid, count);
  m_replies.Expect<PKS_ZC_ITEM_UNRAVEL>(std::move(done));
}

// Forges one at a time and checks neither gold nor materials; CanForget answers that beforehand.
void CardInfo::Forge(ReplyTo<PKS_ZC_ITEM_FORGE> done) {
  BecomeCurrent();
  NET::GAME_REQ::Request_ItemForge(type_id, 1);
  m_replies.Expect<PKS_ZC_ITEM_FORGE>(std::move(done));
}

}  // namespace Share

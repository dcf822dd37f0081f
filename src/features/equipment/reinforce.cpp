/*
 * Answers what state a piece's materials are in and what they add to it. ReinforceSlot joins the
 * configuration row of a piece with the activation flags kept in ReInforceInven under the piece's
 * uid. Status and CheckCardEvent both rely on CheckItemCombin, which follows recipes downwards to
 * see whether a material can be had.
 */
#include "features/equipment/reinforce.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/world_types.h"
#include "features/equipment/equip_checks.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/player.h"

namespace PLAYER {

OrderedMap<std::uint64_t, EquipReInforceStatus> ReInforceInven;

ReinforceSlot::ReinforceSlot(const CardInfo& piece, int number)
    : uid(piece.uid), number(number), phase(DataListManager::inst.GetData("CardReinforce", piece.type_id)) {
  // For number 2 the columns are slot2, attributeslot2, slot2Level and attrNumslot2.
  std::string slot = "slot" + std::to_string(number);
  material = ItemRow(phase.GetInt(slot));
  attribute = DataListManager::inst.GetData("NatureORM", phase.GetInt("attribute" + slot));
  level = phase.GetInt(slot + "Level");
  amount = phase.GetInt("attrNum" + slot);
}
bool ReinforceSlot::IsActive() const {
  auto status = ReInforceInven.Find(uid);
  // Numbers start at 1 and the flags at 0. A piece without an entry has no active slot.
  return status && status->Active.at(static_cast<std::size_t>(number - 1));
}
bool ReinforceSlot::LevelReached() const { return CurrentActorInfo()->level >= level; }
ReinforceSlot::STATUS ReinforceSlot::Status() const {
  using enum STATUS;
  // The order matters: a material that is in stays GOT whatever the bag holds, and one in the bag
  // is put in rather than combined. The level only chooses between the two variants of a state.
  if (IsActive()) return GOT;
  if (!material) return NOTGOT;
  if (GetItemNeedCount(material.ID(), 1) < 1) return LevelReached() ? ACTIVE : ACTIVENOLEVEL;
  if (int gold = 0; CheckItemCombin(gold, material.ID())) return LevelReached() ? REINFORCE : REINFORCENOLEVEL;
  return NOTGOT;
}
// Adds to what the map already holds, so two active slots with 10 and 15 of the same attribute
// give 25.
void AddReinforceBonuses(const CardInfo& piece, std::map<int, int>& byAttribute) {
  for (int number = 1; number <= kReinforceSlots; ++number)
    if (ReinforceSlot slot(piece, number); slot.attribute && slot.IsActive())
      byAttribute[slot.attribute.ID()] += slot.amount;
}

static EquipReInforceStatus* StatusOf(int type_id) {
  auto card = GetCardByID(type_id);
  return card ? ReInforceInven.Find(card->uid) : nullptr;
}

bool CheckCardSlotActive(int type_id, int slot) {
  auto status = StatusOf(type_id);
  // Here the slot counts from 0, unlike ReinforceSlot::number. A piece without an entry gives
  // false, not missing.
  return status && slot >= 0 && slot < kReinforceSlots && !status->Active[static_cast<std::size_t>(slot)];
}

bool CheckCardEvent(int type_id) {
  Row row = DataListManager::inst.GetData("CardReinforce", type_id);
  auto info = CurrentActorInfo();
  if (!row || !info) return false;
  // An empty bag skips the search for materials, but the test below for a full set still runs.
  for (int slot = 0; slot < kReinforceSlots && !inven.Empty(); ++slot) {
    std::string column = "slot" + std::to_string(slot + 1);
    int total = 0;
    if (CheckCardSlotActive(type_id, slot) && info->level >= row.GetInt(column + "Level") &&
        CheckItemCombin(total, row.GetInt(column)))  // also true when the bag has it
      return true;
  }
  auto status = StatusOf(type_id);
  // With all materials in, the next step is the reinforcing itself.
  return status && std::all_of(status->Active.begin(), status->Active.end(), std::identity());
}

bool CheckCardEvent() {
  for (int slot = 0; slot < EquipSlot::PieceCount; ++slot) {
    auto card = GetEquippedCard(slot);
    if (card && CheckCardEvent(card->type_id)) return true;
  }
  return false;
}

// Takes what the bag holds and combines the rest. If 2 are missing and the recipe takes 3 of a
// material, it asks for 6 of that, passing the gold so far as the new cost. On failure total may
// hold a partial sum, so it counts only after true.
bool CheckItemCombin(int& total, int itemTypeId, int cost, int need, int depth) {
  total = cost;
  int missing = GetItemNeedCount(itemTypeId, need);
  if (missing < 1) return true;
  Row row = DataListManager::inst.GetData("CardCombin", itemTypeId);
  // Depth limits how many recipes are nested, which also ends recipes that lead back to
  // themselves. Items in the bag are accepted before this, even at depth 0.
  if (depth < 1 || !row) return false;
  auto materials = GetNeedItemList(row);
  for (auto [item, count] : materials)
    if (!CheckItemCombin(total, item, total, Saturate(std::int64_t{missing} * count), depth - 1)) return false;
  // A recipe without materials would pass the loop untouched, so it is refused here.
  if (materials.empty()) return false;
  total = Saturate(std::int64_t{total} + std::max(row.GetInt("price"), 0));
  return true;
}

}  // namespace PLAYER

#include "features/equipment/reinforce.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "features/equipment/equip_checks.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/player.h"

namespace PLAYER {

OrderedMap<std::uint64_t, EquipReInforceStatus> ReInforceInven;

static EquipReInforceStatus* StatusOf(int type_id) {
  auto card = GetCardByID(type_id);
  return card ? ReInforceInven.Find(card->uid) : nullptr;
}

bool CheckCardSlotActive(int type_id, int slot) {
  auto status = StatusOf(type_id);
  return status && slot >= 0 && slot < 6 && !status->Active[static_cast<std::size_t>(slot)];
}

bool CheckCardEvent(int type_id) {
  Row row = DataListManager::inst.GetData("CardReinforce", type_id);
  auto info = CurrentActorInfo();
  if (!row || !info) return false;
  for (int slot = 0; slot < 6 && !inven.Empty(); ++slot) {
    std::string column = "slot" + std::to_string(slot + 1);
    int total = 0;
    if (CheckCardSlotActive(type_id, slot) && info->level >= row.GetInt(column + "Level") &&
        CheckItemCombin(total, row.GetInt(column)))  // also true when the bag has it
      return true;
  }
  auto status = StatusOf(type_id);
  return status && std::all_of(status->Active.begin(), status->Active.end(), std::identity());
}

bool CheckCardEvent() {
  for (int slot = 0; slot < 6; ++slot) {
    auto card = invenInvisible.Find(equipSlots[static_cast<std::size_t>(slot)]);
    if (card && CheckCardEvent((*card)->type_id)) return true;
  }
  return false;
}

bool CheckItemCombin(int& total, int itemTypeId, int cost, int need, int depth) {
  total = cost;
  int missing = GetItemNeedCount(itemTypeId, need);
  if (missing < 1) return true;
  Row row = DataListManager::inst.GetData("CardCombin", itemTypeId);
  if (depth < 1 || !row) return false;
  auto materials = GetNeedItemList(row);
  for (auto [item, count] : materials)
    if (!CheckItemCombin(total, item, total, Saturate(std::int64_t{missing} * count), depth - 1)) return false;
  if (materials.empty()) return false;
  total = Saturate(std::int64_t{total} + std::max(row.GetInt("price"), 0));
  return true;
}

}  // namespace PLAYER

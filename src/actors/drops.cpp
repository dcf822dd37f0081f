/*
 * Spawns the effects of loot and keeps them in one list for as long as they run. OnDropItem picks
 * an effect, starts its DropItem and appends it; DropItemWait does so after the death of the
 * giver. ProcessDropItem steps the list and takes out what has ended, and ClearDropItems releases
 * the rest.
 */
#include "actors/drops.h"

#include "actors/actor.h"
#include "app/log_system.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "ui/ui.h"

namespace CharacterManager {

static std::vector<Ref<DropItem>> m_dropItem_List;

// Boxes are coloured from quality 2 on.
static std::string Box(int quality) {
  static constexpr const char* Colours[] = {"green", "blue", "purple", "orange", "gold", "pink", "red"};
  // Quality 2 gives index 0, so "eff_drop_box_green", and 8 gives red; outside 2 to 8 the plain
  // box serves.
  return quality >= 2 && quality <= 8 ? std::string("eff_drop_box_") + Colours[quality - 2] : "eff_drop_box";
}

void OnDropItem(Ptr<Actor> from, Ptr<Actor> to, const Drop& drop) {
  using Type = DropItem::DropType;
  std::string name = drop.type == Type::EXP ? "eff_drop_exp" : "eff_drop_gold";
  if (drop.type == Type::ITEM || drop.type == Type::PET) {
    // An id of -1 skips the lookup, and its empty row isn't taken for a missing one below.
    Row row = drop.id == -1 ? Row() : DataListManager::inst.GetData(drop.type == Type::ITEM ? "Card" : "Pet", drop.id);
    if (!row && drop.id != -1) {
      if (drop.type == Type::ITEM) LogSystem::LogError("Error_cardId: " + ToText(drop.id));
      return;
    }
    name = Box(row.GetInt("Quality"));
  }
  auto object = OBJ::CreateObject("Effect/New_Effect/effect/xitong/eff_shiqu/" + name, nullptr, false);
  if (!object) return;
  auto item = object->GetOrAdd<DropItem>();
  item->Init(from, to, drop.type, drop.num, drop.rewardcount, drop.id);
  m_dropItem_List.push_back(item);
}

Routine DropItemWait(Ref<Actor> from, Ref<Actor> to, Drop drop) {
  while (from && !from->IsDead()) co_await EndOfFrame();
  // The giver may have vanished during the wait; then nothing falls.
  if (from) OnDropItem(from, to, drop);
}

void ProcessDropItem(float deltaTime) {
  std::erase_if(m_dropItem_List, [deltaTime](Ref<DropItem>& drop) {
    if (!drop) return true;
    drop->Process(deltaTime);
    if (!drop->IsEnd()) return false;
    drop->Release();
    return true;
  });
}
void ClearDropItems() {
  // The list is emptied before the releases, so the loop runs over a list of its own.
  for (auto& drop : std::exchange(m_dropItem_List, {}))
    if (drop) drop->Release();
}

}  // namespace CharacterManager

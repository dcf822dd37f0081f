#pragma once
#include <optional>

#include "actors/drop_item.h"
#include "base/list.h"
#include "engine/core/routine.h"

// What falls from a slain actor and flies to the one who gets it.
namespace CharacterManager {

struct Drop {
  DropItem::DropType type = DropItem::DropType::GOLD;
  int num = 0;
  int rewardcount = 0;  // drops of the whole reward
  int id = -1;          // of the item or pet
};
void OnDropItem(Ptr<Actor> from, Ptr<Actor> to, const Drop& drop);
Routine DropItemWait(Ref<Actor> from, Ref<Actor> to, Drop drop);  // once it is dead
void ProcessDropItem(float deltaTime);
void ClearDropItems();

}  // namespace CharacterManager

struct PKS_ZC_REWARD;

namespace NET::GAME_RES {
// What is seen of a reward; nothing when it holds what nobody sees.
std::optional<base::List<CharacterManager::Drop>> DropsOf(const PKS_ZC_REWARD& m, bool fromBoss);
}  // namespace NET::GAME_RES

#pragma once
#include "actors/drop_item.h"
#include "engine/routine.h"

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

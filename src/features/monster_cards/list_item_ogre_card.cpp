#include "features/monster_cards/list_item_ogre_card.h"

#include "base/not_built.h"
#include "engine/describe.h"
#include "features/monster_cards/monster_card_control.h"

COMPONENT(ListItem_OgreCard)

STUB void ListItem_OgreCard::Init(Shared<IMonsterCard_ItemInfo> card, int) {
  NOT_BUILT("ListItem_OgreCard::Init");
  mOgreCard = std::move(card);
}
__attribute__((weak)) std::array<Shared<IMonsterCard_ItemInfo>, MonsterCardControl::kSlots>
    MonsterCardControl::equipedList;
STUB int MonsterCardControl::EnabledCount() {
  NOT_BUILT("MonsterCardControl::EnabledCount");
  return 0;
}

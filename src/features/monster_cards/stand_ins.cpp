// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/monster_cards/hunter_manager.h"
#include "features/monster_cards/list_item_ogre_card.h"
#include "features/monster_cards/monster_card_control.h"
#include "features/monster_cards/monster_card_count.h"

MISSING_VALUE std::array<Shared<IMonsterCard_ItemInfo>, MonsterCardControl::kSlots> MonsterCardControl::equipedList;
MISSING(int, MonsterCardControl::EnabledCount(), 0)
MISSING(bool, HunterManager::IsHunter(), false)
MISSING(int, MonsterCardControl::GetTotalCnt(int), 0)
MISSING(int, MonsterCardControl::CountOfQuality(int), 0)
MISSING(void, ListItem_OgreCard::Init(Shared<IMonsterCard_ItemInfo>, int))

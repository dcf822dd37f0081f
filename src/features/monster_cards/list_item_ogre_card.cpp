#include "features/monster_cards/list_item_ogre_card.h"

#include "engine/core/describe.h"

COMPONENT(ListItem_OgreCard)

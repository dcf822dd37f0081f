// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/character/panel_player_detail_info.h"
#include "features/character/titles.h"

MISSING_VALUE Shared<Friend> Panel_PlayerDetailInfo::player;
MISSING(void, PLAYER::TakeOffTitle(int))

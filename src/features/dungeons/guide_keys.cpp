// The names by which the table "Guide" calls the hooks of these screens.
#include "features/dungeons/list_item_dungeon.h"
#include "features/dungeons/list_item_dungeon_entry.h"
#include "features/dungeons/panel_wonder_land_map.h"
#include "features/quests/guide_hook.h"

static const GuideKeys kGuideKeys[] = {
    {ListItem_DungeonEntry::GuideDoneList, "singledun_click|wonderland_click|dungroup_click"},
    {ListItem_Dungeon::GuideDoneList, "singledunstage_click"},
    {Panel_WonderLandMap::GuideDoneList, "wonderlandinfo_click"},
    {Panel_WonderLandMap::GuideBackList, "wonderland_close"},
};

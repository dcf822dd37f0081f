// The names by which the table "Guide" calls the hooks of the screens. A screen that isn't listed can't be waited for.
#include "features/dungeons/list_item_dungeon.h"
#include "features/dungeons/list_item_dungeon_entry.h"
#include "features/dungeons/panel_wonder_land_map.h"
#include "features/quests/guide_hook.h"
#include "features/quests/panel_quest_detail.h"
#include "features/skills/list_item_skill_item.h"
#include "hud/panel_mini_map.h"
#include "hud/widget_action_new.h"
#include "hud/widget_function.h"
#include "hud/widget_hud_player.h"
#include "hud/widget_quest.h"
#include "scene/panel_world_map.h"

// The array itself is never read: constructing each entry at program start files its keys in the
// map that GuideKeys::Find searches. Keys joined in one entry share one hook, so a step waiting
// for "dun_click" or "arena_click" sets the same Done.
static const GuideKeys done[] = {
    {Widget_Hud_Player::GuideDoneList, "char_click"},
    {Widget_Action_new::GuideDoneList, "charinfo_click|strengthen_click|pet_click|mount_click|camp_click|auto_click"},
    {Widget_Quest::GuideDoneList, "quest_click|questinfo_click"},
    {Widget_Function::GuideDoneList, "dun_click|job_click|arena_click"},
    {Panel_MiniMap::GuideDoneList, "map_click"},
    {Panel_WorldMap::GuideDoneList, "mapmove_click|mapmovemenu_click"},
    {Panel_QuestDetail::GuideDoneList, "questcamp_click"},
    {ListItem_SkillItem::GuideDoneList, "skillupgrade_click"},
    {ListItem_DungeonEntry::GuideDoneList, "singledun_click|wonderland_click|dungroup_click"},
    {ListItem_Dungeon::GuideDoneList, "singledunstage_click"},
    {Panel_WonderLandMap::GuideDoneList, "wonderlandinfo_click"},
};
// These go into the same map as the keys above, so a key must be unique across both arrays.
// Whether Done or Back is set depends on the step's "event_type", not on the array.
static const GuideKeys back[] = {
    {Widget_Quest::GuideBackList, "quest_close"},
    {Panel_WonderLandMap::GuideBackList, "wonderland_close"},
};

// The names by which the table "Guide" calls the hooks of these screens.
#include "features/quests/guide_hook.h"
#include "hud/panel_mini_map.h"
#include "hud/widget_action_new.h"
#include "hud/widget_function.h"
#include "hud/widget_hud_player.h"
#include "hud/widget_quest.h"

static const GuideKeys kGuideKeys[] = {
    {Widget_Hud_Player::GuideDoneList, "char_click"},
    {Widget_Action_new::GuideDoneList, "charinfo_click|strengthen_click|pet_click|mount_click|camp_click|auto_click"},
    {Widget_Quest::GuideDoneList, "quest_click|questinfo_click"},
    {Widget_Quest::GuideBackList, "quest_close"},
    {Widget_Function::GuideDoneList, "dun_click|job_click|arena_click"},
    {Panel_MiniMap::GuideDoneList, "map_click"},
};

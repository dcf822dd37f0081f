/*
 * Registers both panels with the UI; the battle panel gathers the dungeon entries below it once,
 * on waking, and hands each of its redraws on to them.
 */
#include "hud/panel_battle.h"

#include "engine/core/describe.h"
#include "features/dungeons/list_item_dungeon_entry.h"
#include "ui/ui.h"

COMPONENT(Panel_Battle)
COMPONENT(Panel_SkillMask)

void Panel_Battle::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  for (auto& entry : object->AllBelow<ListItem_DungeonEntry>(true)) mDungeonList.push_back(entry);
  Clicks({{"Close", &Panel_Battle::OnButtonClose}});
}
void Panel_Battle::OnInvalidate() {
  for (auto& entry : mDungeonList) entry->OnInvalidate();
}

void Panel_SkillMask::OnAwake() { UI::AddPanel(this); }

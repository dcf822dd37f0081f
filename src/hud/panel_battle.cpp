#include "hud/panel_battle.h"

#include "engine/core/describe.h"
#include "features/dungeons/list_item_dungeon_entry.h"
#include "ui/panel_resources.h"
#include "ui/ui.h"

COMPONENT(Panel_Battle)
COMPONENT(Panel_SkillMask)

void Panel_Battle::OnAwake() {
  UI::AddPanel(this);
  for (auto& entry : object->AllBelow<ListItem_DungeonEntry>(true)) mDungeonList.push_back(entry);
  Clicks({{"Close", &Panel_Battle::OnCloseClick}});
}
void Panel_Battle::OnOpen() {
  UI::SetVisiblePanel<Panel_Resources>(true);
  Invalidate();
}
void Panel_Battle::OnInvalidate() {
  for (auto& entry : mDungeonList) entry->OnInvalidate();
}
void Panel_Battle::OnCloseClick() {
  SetVisible(false);
  UI::SetVisiblePanel<Panel_Resources>(false);
}

void Panel_SkillMask::OnAwake() { UI::AddPanel(this); }

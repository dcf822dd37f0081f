/*
 * Shows one dungeon as an item of a list and opens its entry screen on a click. Created gathers
 * the widgets and has to run before Init, which fills them and remembers the dungeon. OnItemClick
 * uses that dungeon, so a click needs an earlier Init.
 */
#include "features/dungeons/list_item_dungeon.h"

#include "base/number.h"
#include "config/color.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/panel_dungeon_entry.h"
#include "features/dungeons/unlocking.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(ListItem_Dungeon)

GuideCallBackWrapper ListItem_Dungeon::GuideDoneList;

// With 2 stars, Star1 and Star2 are lit and the others up to StarNum are dark.
void ShowStars(const UI::Elements<Sprite>& sprites, int stars) {
  for (int i = 1; i <= DEF_DUNGEON::StarNum; ++i)
    sprites["Star" + ToText(i)]->SetSpriteName(i <= stars ? "star" : "star_dark");
}

void ListItem_Dungeon::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Bg", &ListItem_Dungeon::OnItemClick}});
}
void ListItem_Dungeon::Init(Shared<DungeonInfo> info, bool isSelect) {
  mCurDungeon = info;
  const bool locked = !info->IsOpen();
  UI::UpdateItemIconSprite(mSprites["Icon"], info->Altas(), info->Icon());
  // Sets a colour in either case, so that an item given another dungeon loses its old shade.
  mSprites["Icon"]->SetColour(locked ? COLOR::BlackColor.WithAlpha(0.6f) : COLOR::WhiteColor);
  mSprites["Lock"]->object->SetActive(locked);
  mSprites["New"]->object->SetActive(isSelect);
  mSprites["BgLight"]->object->SetActive(isSelect);
  ShowStars(mSprites, info->StarNum);
  mLabels["Title"]->SetText(info->Name);
  mLabels["Level"]->SetText("Lv." + ToText(info->LevelReq));
}
void ListItem_Dungeon::OnItemClick() {
  if (!mCurDungeon->IsOpen()) return;
  // An open dungeon may still have unmet conditions, and then these are shown. The guide step is
  // not done in that case.
  if (!mCurDungeon->CanEnter()) return PLAYER::ShowLimitInfomation(*mCurDungeon);
  Panel_DungeonEntry::Open(mCurDungeon->ID);
  GuideDoneList.Done();
}

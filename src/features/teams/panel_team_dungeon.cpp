/*
 * Shows the cards of the team dungeon kinds and leads from a card to its dungeons. The panel
 * redraws its cards at each opening and whenever RefreshTimer::Resets fires, because the entries
 * left may have changed. A card draws itself from its dungeonType, and a tap on an open one
 * replaces this panel with Panel_TeamDungeonItem, set to the same kind.
 */
#include "features/teams/panel_team_dungeon.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/teams/panel_team_dungeon_item.h"
#include "features/teams/team_entries.h"
#include "hud/panel_battle.h"
#include "player/verification.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(Panel_TeamDungeon)
COMPONENT(ListItem_TeamDungeonEntry, dungeonType)

GuideCallBackWrapper ListItem_TeamDungeonEntry::GuideDoneList;
static const GuideKeys kKeysOfTeamCards(ListItem_TeamDungeonEntry::GuideDoneList, "dungroupnormal_click");

void ListItem_TeamDungeonEntry::OnInvalidate() {
  auto& kind = TeamDungeonKind::Of(dungeonType);
  const bool open = Verification::Verify(kind.limit);
  Child("Enable")->SetActive(open);
  Child("Disable")->SetActive(!open);
  Child<Label>("Label_Rest")
      ->SetText(open ? Format(TEXT::LABEL("RestEnterTime"), kind.EntriesLeft())
                     : std::string(TEXT::LABEL("Get_GuanBi")));
  Child<Label>("Disable/Label_Unlock")
      ->SetText(Format(TEXT::LABEL("BattleUnlock"), Verification::GetLimitLevel(kind.limit)));
  // Cleared first because cards are drawn again and again: one that is locked now must not keep
  // the handler from an earlier call.
  Listen(object).click = nullptr;
  if (open) Listen(object).click = Bind(this, &ListItem_TeamDungeonEntry::OnClickImg);
}

void ListItem_TeamDungeonEntry::OnClickImg() {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  GuideDoneList.Done();
  UI::HidePanel<Panel_TeamDungeon>();
  UI::SetVisiblePanel<Panel_TeamDungeonItem>(true)->Init(dungeonType);
}

void Panel_TeamDungeon::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_TeamDungeon::OnButtonClose}});
  Follow(RefreshTimer::Resets, Bind(this, &Panel_TeamDungeon::Init));
}

void Panel_TeamDungeon::Init() {
  for (auto& card : object->AllBelow<ListItem_TeamDungeonEntry>(true)) card->OnInvalidate();
}

void Panel_TeamDungeon::OnOpen() {
  Init();
  // Closing leads back to the battle panel unless another way back has been set before.
  if (!OnCloseEvent) OnCloseEvent = [] { UI::SetVisiblePanel<Panel_Battle>(true); };
}

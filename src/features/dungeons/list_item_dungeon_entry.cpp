/*
 * Draws one way into dungeons as open or locked, and opens its screen on a click. Mode indexes the
 * Ways table, which gives both the limit that OnInvalidate verifies and the panel that OnClickImg
 * makes. Clicks are bound only while the way is open, so OnClickImg does not verify the limit
 * again.
 */
#include "features/dungeons/list_item_dungeon_entry.h"

#include "base/format.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "engine/world/collider.h"
#include "features/dungeons/dungeon_store.h"
#include "hud/auto_hunt.h"
#include "hud/panel_battle.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(ListItem_DungeonEntry, Mode)

GuideCallBackWrapper ListItem_DungeonEntry::GuideDoneList;

// The rows stand in the order of Type, because Mode is the index: WonderLand is 2 and so yields
// Panel_WonderLandMap.
static constexpr struct {
  int limit;  // the row of "Limit" that opens it
  const char* panel;
} Ways[] = {{LIMIT::NormalDungeons, "Panel_DungeonStage"},
            {LIMIT::BenefitDungeons, "Panel_BenefitDungeon"},
            {LIMIT::WonderLand, "Panel_WonderLandMap"},
            {LIMIT::TeamDungeons, "Panel_TeamDungeon"}};

void ListItem_DungeonEntry::OnInvalidate() {
  auto& way = Ways[static_cast<int>(Mode)];
  const bool open = Verification::Verify(way.limit);
  Child("Disable")->SetActive(!open);
  Child<Sprite>("Enable/Sprite_Enter")->SetEnabled(open);
  Child("Enable/Sprite_Enter")->SetActive(open);
  Child<Sprite>("Sprite_RedDot")->SetEnabled(open && Mode == Type::Single && PLAYER::SingleDunRedDot());
  if (!open) {
    Child<Label>("Disable/Label_Unlock")
        ->SetText(Format(TEXT::LABEL("BattleUnlock"), Verification::GetLimitLevel(way.limit)));
    // The Enter sprite is inactive while locked, so only the picture needs its old handler
    // cleared.
    Listen(Child("Texture")).click = nullptr;
  } else {
    Listen(Child("Texture")).click = Bind(this, &ListItem_DungeonEntry::OnClickImg);
    Listen(Child("Enable/Sprite_Enter")).click = Bind(this, &ListItem_DungeonEntry::OnClickImg);
  }
}

void ListItem_DungeonEntry::OnClickImg() {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  GuideDoneList.Done();
  if (Mode == Type::WonderLand) PLAYER::StopAutoHunt();
  auto screen = UI::MadePanel(Ways[static_cast<int>(Mode)].panel);
  // What StepAside returns becomes the close event, so closing the new screen runs it.
  if (auto hub = UI::GetPanelExist<Panel_Battle>()) screen->OnCloseEvent = hub->StepAside();
  screen->SetVisible(true);
  screen->Invalidate();
}

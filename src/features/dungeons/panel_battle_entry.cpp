/*
 * Shows ways to fight on two pages and leads a click to the chosen one. The panel's OnInvalidate
 * settles the page, switches each entry on or off and then redraws it, while the entry itself
 * decides whether it is open. The arrows change PageIndex and go through Invalidate;
 * Arena::OnShowFightRec runs the same redraw.
 */
#include "features/dungeons/panel_battle_entry.h"

#include <algorithm>

#include "base/number.h"
#include "config/game_constants.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/arena/arena.h"
#include "features/dungeons/unlocking.h"
#include "features/dungeons/wonderland.h"
#include "player/function_router.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "scene/sound.h"
#include "ui/open_motion.h"
#include "ui/ui.h"

COMPONENT(Panel_BattleEntry)
COMPONENT(ListItem_BattleEntryItem, Type)

GuideCallBackWrapper ListItem_BattleEntryItem::GuideDoneList;

bool ListItem_BattleEntryItem::IsOpen() const {
  switch (Type) {
    case Kind::Dungeon: return PLAYER::IsDungeonOpen();
    case Kind::WonderLand: return PLAYER::IsWanderLandOpen();
    case Kind::Arena: return Verification::Verify(LIMIT::Arena);
    // Several has no condition to verify and falls through to false, so it is drawn as locked.
    case Kind::Several: break;
  }
  return false;
}
void ListItem_BattleEntryItem::OnInvalidate() {
  const bool open = IsOpen();
  Child("Disable")->SetActive(!open);
  Child("Enable")->SetActive(open);
  Child<Label>("Enable/Label_WonderLandRestVal")
      ->SetText(Type == Kind::WonderLand ? ToText(std::max(0, PLAYER::WondLandRestTime)) : "");
  const bool isArena = Type == Kind::Arena;
  Child<Label>("Enable/Label_JJCRestVal")->SetText(isArena ? ToText(PLAYER::challengeCnt) : "");
  Child<Label>("Enable/Label_CurPosVal")->SetText(isArena && PLAYER::rank > 0 ? Arena::RankText(PLAYER::rank) : "");
  Child("Enable/Event")->SetActive(isArena && PLAYER::isRankGoDown);
  for (auto& part : {Ref<Object>(object), Child("Texture")}) {  // the whole card, with its button
    // Cleared before binding, so a card that is redrawn as locked stops reacting.
    Listen(part).click = nullptr;
    if (open) Listen(part).click = Bind(this, &ListItem_BattleEntryItem::OnClickImg);
  }
}
void ListItem_BattleEntryItem::OnClickImg() {
  // Type is the index, so the order follows Kind. Several has no element here; OnInvalidate never
  // binds this click for it, because IsOpen is false.
  constexpr int Functions[] = {FUNCTION::NormalDungeons, FUNCTION::WonderLand, FUNCTION::Arena};
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  UI::SetVisiblePanel<Panel_BattleEntry>(false);
  PLAYER::OpenPanel(Functions[static_cast<int>(Type)]);
  GuideDoneList.Done();
}

void Panel_BattleEntry::OnAwake() {
  UI::AddPanel(this);
  Arena::OnShowFightRec += Bind(this, &Panel_BattleEntry::OnInvalidate);
  Clicks({{"Close", &Panel_BattleEntry::OnCloseClick},
          {"Left", &Panel_BattleEntry::OnPageClick},
          {"Right", &Panel_BattleEntry::OnPageClick}});
}
void Panel_BattleEntry::OnInvalidate() {
  // PageIndex starts at -1 and the arrows step it without a check; clamping here turns -1 into 0
  // and 2 into 1.
  PageIndex = std::clamp(PageIndex, 0, 1);
  Child("Sprite_Left")->SetActive(PageIndex > 0);
  Child("Sprite_Right")->SetActive(PageIndex < 1);
  for (auto& entry : object->AllBelow<ListItem_BattleEntryItem>(true)) {
    // Two truth values are compared: page 1 shows the entries of kind Several, page 0 shows the
    // others.
    entry->object->SetActive((entry->Type == ListItem_BattleEntryItem::Kind::Several) == (PageIndex == 1));
    entry->OnInvalidate();
  }
}
void Panel_BattleEntry::PlayAnim() {
  if (auto motion = object->Get<OpenMotion>()) motion->Play();
}
void Panel_BattleEntry::OnPageClick(Ptr<Object> arrow) {
  PageIndex += arrow->name == "Sprite_Right" ? 1 : -1;
  Invalidate();
}

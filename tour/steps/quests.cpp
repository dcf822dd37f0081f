// The journal, the camp's daily quests, what a treasure holds, what is new, and advice on becoming stronger.
#include "features/quests/panel_stronger_detail.h"
#include "features/quests/stronger_manager.h"
#include "features/quests/unlock_screens.h"
#include "net/messages/items.h"
#include "player/bag.h"
#include "player/card_info.h"
#include "tour/player.h"
#include "ui/ui.h"

namespace tour {

// Works the journal and the advice by taps, but starts the treasure and the notice of a new
// feature from code. Panels that need content are filled through Init before they are opened.
static const Step journal(260, "the journal", [] {
  Tap("Widget_Quest(Clone)/openQuest");
  WaitFor("Panel_QuestDetail");
  Wait(0.5f);
  Picture("the journal");
  Tap("Panel_QuestDetail/Tab2");
  Wait(0.5f);
  Picture("quests of the camp");
  Tap("Panel_QuestDetail/Sprite_Refresh", 0);
  Wait(0.5f);
  Tap("Panel_QuestDetail/Sprite_Close");
  WaitUntilGone("Panel_QuestDetail");
});

static const Step treasure(66, "a treasure", [] {
  // Uses the treasure without going through the bag.
  PLAYER::GetTreasure()->Use(1, nullptr, 0);
  Wait(1);
  Picture("on the way to a treasure");
  // The character has to travel to the place first, hence the long limit.
  WaitFor("Panel_TreasureReward", 40);
  Wait(0.5f);
  Picture("a treasure");
  Tap("Panel_TreasureReward/Sprite_Close");
});

static const Step unlocked(262, "something new", [] {
  constexpr int EliteDungeons = 6;
  UI::GetPanel<Panel_MenuUnLock>()->Init(EliteDungeons);
  Open("Panel_MenuUnLock");
  Wait(2.2f);
  Picture("a new feature");
  // Nothing is tapped here: the panel goes away by itself.
  WaitUntilGone("Panel_MenuUnLock", 10);
});

static const Step stronger(263, "becoming stronger", [] {
  Open("Panel_Stronger");
  Wait(0.5f);
  Picture("advice on equipment");
  Tap("Panel_Stronger/ListItem_StrongerItem(Clone)", 3);
  Wait(0.3f);
  Picture("ways to experience");
  Tap("Panel_Stronger/Sprite_Close");
  auto& lines = StrongerManager::Dic.At("equip")->Items;
  // Shows the first line listed under "equip", so that list must not be empty.
  UI::GetPanel<Panel_StrongerDetail>()->Init((*lines.begin()).value);
  Open("Panel_StrongerDetail");
  Wait(0.3f);
  Picture("advice piece by piece");
  Tap("Panel_StrongerDetail/Sprite_Close");
  // This panel was closed above, but closing the detail brings it back, so it has to be closed a
  // second time.
  WaitFor("Panel_Stronger");
  Tap("Panel_Stronger/Sprite_Close");
});

}  // namespace tour

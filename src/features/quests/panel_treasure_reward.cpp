/*
 * Shows the spoils of a treasure event or a quest and counts down until it acts as if Continue had
 * been pressed. Init must come before OnOpen, because the event type and map count it stores set
 * the length of the countdown. From then on QuestManager::isHuntLeft decides: once it is set,
 * Continue only closes the panel, otherwise an event leads on to the next map.
 */
#include "features/quests/panel_treasure_reward.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "features/quests/quest_manager.h"
#include "player/bag.h"
#include "player/card_info.h"
#include "player/joystick.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/rewards.h"
#include "ui/ui.h"

COMPONENT(Panel_TreasureReward)

namespace {
constexpr int TellsStory = 7;  // an event whose text is long
// Texts by their number.
enum {
  Found = 5170,
  MapsLeft = 5171,
  Closing = 5174,
  GoingOn = 5175,
  EventTitle = 5176,
  FoundTitle = 5177,
  NoMap = 4194
};
}  // namespace

void Panel_TreasureReward::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  grid = Child("ScrollView/Grid");
  Clicks({{"Close", &Panel_TreasureReward::OnCloseClick}, {"Continue", &Panel_TreasureReward::OnContinue}});
}

void Panel_TreasureReward::Init(const List<Shared<PLAYER::RewardInfo>>& rewards, int eventID) {
  Row event = eventID >= 1 ? DataListManager::inst.GetData("RandomEvent", eventID) : Row();
  eventType = event ? event.GetInt("Type") : 0;
  std::string content, tip, maps;
  if (eventType < 1) {
    content = TEXT::LABEL(Found);
  } else {
    (eventType == TellsStory ? tip : content) = TEXT::LABEL(event.GetInt("InfomationTextId"));
    // Without rewards the event's own text is dropped, whichever label it was meant for, and
    // NoTreasure stands in the tip.
    if (rewards.empty()) {
      content = "";
      tip = TEXT::LABEL("NoTreasure");
    }
    curTreasureCnt = PLAYER::GetTreasureCount();
    maps = TEXT::LABEL(MapsLeft) + " " + (curTreasureCnt ? ToText(curTreasureCnt) : "[FFE238]0[-]");
  }
  mLabels["Title"]->SetText(TEXT::LABEL(eventType < 1 ? FoundTitle : EventTitle));
  mLabels["Content"]->SetText(content);
  mLabels["Tip"]->SetText(tip);
  mLabels["Tip1"]->SetText(maps);
  FillRewards(grid->Parent(), UI::RewardsOf(rewards), {.centred = true});
}

void Panel_TreasureReward::OnOpen() {
  SOUND::PlaySound(SOUND_PATH::EquipReinforce_JinJie);
  object->SetLocalPosition({0, 520, 0});
  Tween::Position(object, 0.2f, {0, 0, 0});
  QuestManager::isHuntLeft = false;
  // Eight seconds if an event leaves maps to go on with, otherwise five.
  Start("timer", DoTimer(eventType > 0 && curTreasureCnt > 0 ? 8 : 5));
}

void Panel_TreasureReward::Frame() {
  IPanel::Frame();
  if (PLAYER::IsSteering()) QuestManager::isHuntLeft = true;
}

Routine Panel_TreasureReward::DoTimer(int seconds) {
  for (; seconds > 0; --seconds) {
    // Chosen anew each second, so steering changes the label at the next tick. With an event and 2
    // maps left it runs from GoingOn "(8s)" to "(1s)", then OnContinue follows; an event without
    // maps reads NoMap from "(5s)".
    const int next = eventType < 1 || QuestManager::isHuntLeft ? Closing : curTreasureCnt > 0 ? GoingOn : NoMap;
    mLabels["Continue"]->SetText(TEXT::LABEL(next) + "(" + ToText(seconds) + "s)");
    co_await Seconds(1);
  }
  OnContinue();
}

void Panel_TreasureReward::OnContinue() {
  // A plain reward, or a hunt the player has left, skips the map and only closes.
  if (eventType > 0 && !QuestManager::isHuntLeft) Guarded("the next map", [&] { UseNextMap(); });
  OnCloseClick();
}
void Panel_TreasureReward::UseNextMap() {
  auto map = PLAYER::GetTreasure();
  UI::FloatingMessage(map ? "GoTreasure" : "TreasureInvalid");
  if (map) map->Use(1, nullptr, Share::UseType::Plain);
}
void Panel_TreasureReward::OnCloseClick() { SetVisible(false); }
void Panel_TreasureReward::OnClose() { QuestManager::isTreasureComplete = false; }

// The quest that the player's character follows, and when it goes on with one automatically. Only this file changes it.
// The player's last wish counts, whatever led the character before.
#include "actors/actor.h"
#include "actors/npc/panel_collection.h"
#include "actors/npc/panel_interaction_info.h"
#include "app/game_manager.h"
#include "app/steps.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/guide_manager.h"
#include "features/quests/quest_manager.h"
#include "features/quests/unlock_screens.h"
#include "hud/auto_hunt.h"
#include "login/session.h"
#include "net/messages/quests.h"
#include "net/questions.h"
#include "player/joystick.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

static struct {
  Shared<Quest> quest;
  bool isDue = false;   // the quest's next step
  bool goesOn = false;  // at the next news of any quest
} following;

const Shared<Quest>& PLAYER::curQuestInfo = following.quest;
const bool& PLAYER::AutoCommitQuest = following.goesOn;
bool Quest::Pressed() const { return following.isDue && following.quest.Get() == this; }

// The quest may have been handed in, or a new zone's list may have replaced its record.
static Shared<Quest> HeldQuest(int id) {
  for (auto quests : {&QuestManager::questDic, &QuestManager::campDailyDic})
    if (auto held = quests->Find(id)) return *held;
  return nullptr;
}

// --- what the player wishes

static constexpr const char* QuestGoingOn = "going on with a quest";

void PLAYER::GoOwnWay() {
  GameManager::Host().Stop(QuestGoingOn);
  HoldStep();
  if (following.quest) following.quest->isLeft = true;
}
void PLAYER::HoldStep() { following.isDue = false; }

void PLAYER::FollowQuest(const Shared<Quest>& quest) {
  GoOwnWay();
  UI::HidePanel<Panel_Collection>();
  if (auto player = CurrentActor()) player->IsCollecting = false;  // that was for the last quest
  following.quest = quest;
  following.isDue = true;
  RestThumb();
}

// Every other journey forgets the quest. This takes a copy: it may be given following.quest, which the journey empties.
void PLAYER::SetOutFor(Shared<Quest> quest) {
  MapManager::BeginJourney();
  quest->isLeft = false;
  following = {quest, false, true};
}
void PLAYER::OnPressQuest() {
  SetOutFor(curQuestInfo);
  OnPressDo();
}
void JourneyOff::Quests() { following = {}; }

void PLAYER::KeepFollowing() {
  const auto quest = following.quest ? following.quest : QuestManager::campBuildQuest;
  if (auto held = quest ? HeldQuest(quest->ID) : nullptr) following.quest = held;
}
void PLAYER::LetQuestsLead(bool may) { following.goesOn = may; }

// --- by itself

// Something else has the player's attention.
void QuestManager::CheckStopAutoCommit(int questID) {
  if (GuideManager::WaitsForQuest(questID) || PLAYER::IsInDungeonMode() || UI::IsPanelVisible<Panel_MenuUnLock>() ||
      UI::IsPanelVisible("Panel_GiftPack") || UI::IsPanelVisible("Panel_Popup"))
    PLAYER::LetQuestsLead(false);
}

static bool LeadsOn(const Quest& quest, const PKS_ZC_QUEST& msg) {
  const auto kind = quest.data.Get("prog_type1");
  return (kind == "TRIGGER" && msg.is_complete) || (kind == "KILL" && (msg.is_complete || msg.complete_count == 0)) ||
         kind == "COLLECT" || kind == "DESIGNATED_DUNGEON";
}
// News of gathered things doesn't call back a player who has turned to something else. But a fight may be won by hand:
// then its quest goes on, unless the player has chosen another one.
static bool Calls(const Shared<Quest>& quest) {
  return !quest->isLeft || (quest == following.quest && !quest->IsCollectType());
}
// Whether the quest is handed in when the open talk ends, or has been, and only the answer is missing.
static bool IsBeingHandedIn(const Shared<Quest>& quest) {
  if (!quest->IsComplete) return false;
  auto talk = UI::GetPanelExist<Panel_Interaction_Info>();
  return NET::IsAsked(PKS_CZ_QUEST_COMPLETE{.quest_id = quest->ID}) ||
         (talk && talk->IsVisible() && talk->CanHandIn(quest));
}
// On the way to a place or person that the player has tapped, led neither by a quest nor by automatic fighting.
static bool IsOnItsWay() {
  const auto player = PLAYER::CurrentActor();
  return player && player->IsMove() && !PLAYER::isAutoPathfinding && !PLAYER::auto_hunt;
}

void QuestManager::GoOn(const Shared<Quest>& quest, const PKS_ZC_QUEST& msg, bool afterWrap) {
  GameManager::Host().Start(QuestGoingOn, CheckAutoContinueQuest(quest, msg, afterWrap));
}
Routine QuestManager::CheckAutoContinueQuest(Shared<Quest> quest, PKS_ZC_QUEST msg, bool afterWrap) {
  const auto mayGoOn = [zone = PLAYER::PassWorldMapNum] { return following.goesOn && zone == PLAYER::PassWorldMapNum; };
  const auto isBusy = [afterWrap] {
    const bool fightsAlready = afterWrap && PLAYER::auto_hunt_mode;  // its button was tapped there
    return PLAYER::IsInDungeon || fightsAlready || BattleAssistManager::Leads() || IsOnItsWay();
  };
  co_await Seconds(0.5);
  if (!mayGoOn() || isBusy() || !(afterWrap || LeadsOn(*quest, msg))) co_return;
  // Waits until all screens but a talk, which leads on by itself, are closed, and what was unlocked has been shown.
  co_await Until([] {
    return !UnlockScreen::IsAnyShown() && (UI::IsPanelVisible<Panel_Interaction_Info>() || UI::IsWorldUncovered());
  });
  quest = HeldQuest(quest->ID);
  if (!mayGoOn() || isBusy() || !quest || !Calls(quest) || IsBeingHandedIn(quest)) co_return;
  PLAYER::DisableAutoHuntMode();
  PLAYER::ResetAuto(true);  // or there would always be another blow to wait for
  co_await ActorLife::DelayPressQuest();
  if (!mayGoOn()) co_return;
  following.quest = quest;
  following.isDue = true;
}

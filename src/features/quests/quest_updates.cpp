// News of quests, and the lines that tell the player of it.
#include <regex>

#include "actors/actor.h"
#include "actors/journeys.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "features/quests/panel_quest_detail.h"
#include "features/quests/panel_treasure_reward.h"
#include "features/quests/quest_manager.h"
#include "features/welfare/activity_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "net/messages/quests.h"
#include "net/requests/quests.h"
#include "notify/notice_manager.h"
#include "player/player.h"
#include "ui/delayed_refresh.h"
#include "ui/notices.h"
#include "ui/ui.h"

bool QuestManager::isTreasureComplete = false;

namespace {

constexpr int GiftQuest = 11410;     // a present comes before the player walks on
constexpr int UnlocksMenus = 10400;  // some entries of the HUD wait for it

void LayOutMenu() {
  if (auto hud = UI::Hud()) hud->action->UpdateMenuItems(true);
}
void ShowCampQuests() {
  if (auto screen = UI::GetPanelExist<Panel_QuestDetail>()) screen->UpdateTab2();
}

// "Slimes slain (3/10)", or that it is done.
void ShowProgress(const Quest& quest, const std::string& task) {
  // Matches an opening colour tag, six characters in brackets: "[FF0000]" is turned green while
  // the closing "[-]" stays.
  static const std::regex colour(R"(\[.{6}\])");
  constexpr const char* green = "[7adb4c]";
  if (!quest.IsKillType() && !quest.IsCollectType()) return;
  // Silent until something counts: 0 of 10 shows nothing, 1 of 10 does, and a finished quest is
  // told whatever its count.
  if (!quest.IsComplete && quest.CurCount < 1) return;
  auto inGreen = [&](const std::string& text) { return std::regex_replace(text, colour, green); };
  const std::string text =
      quest.IsComplete ? inGreen(quest.Name()) + green + TEXT::LABEL("MissionFinish") + "[-]"
                       : inGreen(task) + "[C2B6A7](" + ToText(quest.CurCount) + "/" + ToText(quest.TotalCnt()) + ")[-]";
  UI::MessageLine_Reward(text, quest.IsKillType() ? 0.5f : 0.1f,
                         {.soundpath = quest.IsComplete ? SOUND_PATH::QuestSuccess : SOUND_PATH::QuestCount});
}

// News of a quest already held in questDic. Update comes first, as the steps below read the new
// count and IsComplete. An activity leaves to its own manager without a progress line, and a
// finished treasure quest with no complete_trigger is handed in at once; the others go through the
// common tail.
void OnNews(Shared<Quest> quest, const PKS_ZC_QUEST& msg) {
  quest->Update(msg);
  switch (quest->Type()) {
    case QuestTag::Main: QuestManager::curMainQuest = quest; break;
    case QuestTag::Fashion:
      if (auto hud = UI::Hud(); hud && quest->IsComplete) hud->action->CheckCharEvent();
      break;
    case QuestTag::Activity: return ActivityManager::Invalidate(quest->data, msg);
    case QuestTag::Treasure:
      if (quest->IsComplete && quest->data.Get("complete_trigger").empty()) return quest->Commit();
      break;
    default: break;
  }
  ShowProgress(*quest, quest->Objective());
  QuestManager::ReflushQuestUI();
  QuestManager::GoOn(quest, msg);
  LayOutMenu();
}

// The character changes its shape when the story wants it.
void CheckShape(const Quest& quest) {
  auto player = PLAYER::CurrentActor();
  // True when the two disagree: a shape is asked for and the actor has none, or none is asked for
  // and it has one. The actor exists here, because UpdateQuest puts news off without it.
  if (quest.Transformer_Type.empty() == player->isTransformer)
    CharacterManager::StartJourney(CharacterManager::UpdateTransformer(player->Info));
}

// Sorts a first message by its tag: camp dailies go to campDailyDic, the other listed tags to
// questDic. A tag that falls to the default is not stored, so its next message arrives here as new
// again.
void OnNewQuest(Shared<Quest> quest, const PKS_ZC_QUEST& msg) {
  switch (msg.Tag) {
    case QuestTag::CampDaily:
      QuestManager::campDailyDic.Set(quest->ID, quest);
      ShowCampQuests();
      return LayOutMenu();
    case QuestTag::CampBuild:
      QuestManager::questDic.Set(quest->ID, quest);
      QuestManager::campBuildQuest = quest;
      NoticeManager::Inst().ShowDailyNotice("CampMission", "");
      QuestManager::ReflushQuestUI();
      return LayOutMenu();
    case QuestTag::Main:
    case QuestTag::Fashion:
    case QuestTag::Branch:
    case QuestTag::Activity:
    case QuestTag::Treasure: break;
    default: return LayOutMenu();
  }
  QuestManager::questDic.Set(quest->ID, quest);
  QuestManager::ReflushQuestUI();
  if (msg.Tag == QuestTag::Activity) return ActivityManager::Invalidate(quest->data, msg);
  if (msg.Tag == QuestTag::Main) {
    QuestManager::curMainQuest = quest;
    if (quest->ID == GiftQuest) return;
    if (auto hud = UI::Hud(); hud && quest->ID == UnlocksMenus) hud->Function_RedDot();
    CheckShape(*quest);
  }
  // Id 20341 ends in 1 and stops here, stored and listed but without GoOn; 20342 goes on.
  if (msg.Tag == QuestTag::Branch && quest->ID % 10 == 1) return;  // the first of a branch: the player decides
  QuestManager::GoOn(quest, msg);
  LayOutMenu();
}

}  // namespace

// Without the player's actor the message is put off. A known id updates the held quest, looked for
// in questDic before campDailyDic; an unknown one makes a new quest, which is dropped if it has no
// data.
void QuestManager::UpdateQuest(const PKS_ZC_QUEST& msg) {
  if (!PLAYER::CurrentActor()) return UI::Delay(UI::DelayType::UPDATE_QUEST, msg);
  CheckStopAutoCommit(msg.quest_id);
  if (auto held = questDic.Find(msg.quest_id)) return OnNews(*held, msg);
  if (auto held = campDailyDic.Find(msg.quest_id)) {
    auto quest = *held;
    quest->Update(msg);
    ShowProgress(*quest, quest->Name());
    ShowCampQuests();
    return LayOutMenu();
  }
  if (auto quest = Make<Quest>(msg); quest->data) OnNewQuest(quest, msg);
}

// Takes the quest out of the dictionary that holds it, questDic first, and refreshes the view that
// lists it. Rewards are shown even for an id found in neither.
void QuestManager::OnComplete(const PKS_ZC_INTERACTION_UIOPEN& msg) {
  if (questDic.Remove(msg.id)) {
    PLAYER::questRemoveFlag = true;
    ReflushQuestUI();
  } else if (campDailyDic.Remove(msg.id)) {
    ShowCampQuests();
  }
  if (msg.RewardIds.empty()) return;
  UI::GetPanel<Panel_TreasureReward>()->Init(GetRewardList(msg.RewardIds, msg.RewardNums), 0);
  UI::SetVisiblePanel<Panel_TreasureReward>(true);
  isTreasureComplete = true;
}

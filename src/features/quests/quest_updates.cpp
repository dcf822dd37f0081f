// News of quests: lines for the player, and going on by itself.
#include <regex>

#include "actors/actor.h"
#include "actors/journeys.h"
#include "actors/npc/panel_interaction_info.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/guide_manager.h"
#include "features/quests/panel_quest_detail.h"
#include "features/quests/panel_treasure_reward.h"
#include "features/quests/quest_manager.h"
#include "features/quests/unlock_screens.h"
#include "features/welfare/activity_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "net/messages/quests.h"
#include "net/questions.h"
#include "net/requests/quests.h"
#include "notify/notice_manager.h"
#include "player/player.h"
#include "player/zone_visit.h"
#include "ui/delayed_refresh.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

bool QuestManager::isTreasureComplete = false;

namespace {

constexpr int GiftQuest = 11410;     // a present comes first: nobody walks on by itself
constexpr int UnlocksMenus = 10400;  // some entries of the HUD wait for it

void LayOutMenu() {
  if (auto hud = UI::Hud()) hud->action->UpdateMenuItems(true);
}
void ShowCampQuests() {
  if (auto screen = UI::GetPanelExist<Panel_QuestDetail>()) screen->UpdateTab2();
}
void GoOn(Shared<Quest> quest, const PKS_ZC_QUEST& msg) {
  PLAYER::CurrentActor()->Start(QuestManager::GoingOn, QuestManager::CheckAutoContinueQuest(quest, msg, false));
}

// "Slimes slain (3/10)", or that it is done.
void ShowProgress(const Quest& quest, const std::string& task) {
  static const std::regex colour(R"(\[.{6}\])");
  constexpr const char* green = "[7adb4c]";
  if (!quest.IsKillType() && !quest.IsCollectType()) return;
  if (!quest.IsComplete && quest.CurCount < 1) return;
  auto inGreen = [&](const std::string& text) { return std::regex_replace(text, colour, green); };
  const std::string text =
      quest.IsComplete ? inGreen(quest.Name()) + green + TEXT::LABEL("MissionFinish") + "[-]"
                       : inGreen(task) + "[C2B6A7](" + ToText(quest.CurCount) + "/" + ToText(quest.TotalCnt()) + ")[-]";
  UI::MessageLine_Reward(text, quest.IsKillType() ? 0.5f : 0.1f,
                         {.soundpath = quest.IsComplete ? SOUND_PATH::QuestSuccess : SOUND_PATH::QuestCount});
}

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
  GoOn(quest, msg);
  LayOutMenu();
}

// The character changes its shape when the story wants it.
void CheckShape(const Quest& quest) {
  auto player = PLAYER::CurrentActor();
  if (quest.Transformer_Type.empty() == player->isTransformer)
    CharacterManager::StartJourney(CharacterManager::UpdateTransformer(player->Info));
}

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
  if (msg.Tag == QuestTag::Branch && quest->ID % 10 == 1) return;  // the first of a branch: the player decides
  GoOn(quest, msg);
  LayOutMenu();
}

}  // namespace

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

// Something else has the player's attention.
void QuestManager::CheckStopAutoCommit(int questID) {
  if (GuideManager::WaitsForQuest(questID) || PLAYER::IsInDungeonMode() || UI::IsPanelVisible<Panel_MenuUnLock>() ||
      UI::IsPanelVisible("Panel_GiftPack") || UI::IsPanelVisible("Panel_Popup"))
    PLAYER::AutoCommitQuest = false;
}

static bool LeadsOn(const Quest& quest, const PKS_ZC_QUEST& msg) {
  const auto kind = quest.data.Get("prog_type1");
  return (kind == "TRIGGER" && msg.is_complete) || (kind == "KILL" && (msg.is_complete || msg.complete_count == 0)) ||
         kind == "COLLECT" || kind == "DESIGNATED_DUNGEON";
}
// Meanwhile it may have been handed in, or the list of a new zone may have replaced its record.
static Shared<Quest> HeldQuest(int id) {
  for (auto quests : {&QuestManager::questDic, &QuestManager::campDailyDic})
    if (auto held = quests->Find(id)) return *held;
  return nullptr;
}
// Its person takes it at the end of the talk that is open, or has it already, and only the answer isn't there.
static bool IsBeingHandedIn(const Shared<Quest>& quest) {
  if (!quest->IsComplete) return false;
  auto talk = UI::GetPanelExist<Panel_Interaction_Info>();
  return NET::IsAsked(PKS_CZ_QUEST_COMPLETE{.quest_id = quest->ID}) ||
         (talk && talk->IsVisible() && talk->CanHandIn(quest));
}
// To where the player has tapped. Who fights by itself finds its own ways, too, but is there for the quest.
static bool IsOnItsWay() { return PLAYER::IsFindPathInClient() && !PLAYER::auto_hunt; }
Routine QuestManager::CheckAutoContinueQuest(Shared<Quest> quest, PKS_ZC_QUEST msg, bool afterWrap) {
  const auto mayGoOn = [afterWrap] {
    const bool fightsAlready = afterWrap && PLAYER::auto_hunt_mode;  // its button was tapped there
    const bool isBusy = PLAYER::IsInDungeon || fightsAlready || BattleAssistManager::Leads() || IsOnItsWay();
    return PLAYER::AutoCommitQuest && !isBusy;
  };
  co_await Seconds(0.5);
  if (!mayGoOn() || !(afterWrap || LeadsOn(*quest, msg))) co_return;
  // Who reads isn't taken away from it; a talk leads on by itself. What has been unlocked is shown to its end.
  co_await Until([] {
    return !UnlockScreen::IsAnyShown() && (UI::IsPanelVisible<Panel_Interaction_Info>() || UI::IsWorldUncovered());
  });
  if (!mayGoOn()) co_return;
  auto player = PLAYER::CurrentActor();
  quest = HeldQuest(quest->ID);
  if (!player || !quest || IsBeingHandedIn(quest)) co_return;
  if (isTreasureComplete || player->IsPlayingSkill()) {
    PLAYER::SwitchOffAutoHuntOnHud();
    PLAYER::DisableAutoHuntMode();
    player->Start(GoingOn, player->DelayPressQuest(quest));
    co_return;
  }
  PLAYER::curQuestInfo = quest;
  quest->Pressed = true;
  PLAYER::DisableAutoHuntMode();
  PLAYER::ResetAuto(true);
}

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

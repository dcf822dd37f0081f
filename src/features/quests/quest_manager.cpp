/*
 * Holds the player's quests in two static dictionaries, the camp's daily ones apart from the rest,
 * and answers questions about them by walking these in order. Init fills both from the server's
 * lists; Reset, run through CharacterEnd::Quests, empties them. Init and the removals end with
 * ReflushQuestUI, so that the HUD shows the new state, and a removal from questDic also raises
 * PLAYER::questRemoveFlag.
 */
#include "features/quests/quest_manager.h"

#include "app/steps.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/quests.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/ui.h"

using Quests = OrderedMap<int, Shared<Quest>>;

Quests QuestManager::questDic, QuestManager::campDailyDic;
Shared<Quest> QuestManager::curMainQuest, QuestManager::campBuildQuest;
std::string QuestManager::LimitIcon;
bool PLAYER::questRemoveFlag = false;

void QuestManager::Init(const List<PKS_ZC_QUEST>& quests, const List<PKS_ZC_QUEST>& campQuests) {
  questDic = {};
  campDailyDic = {};
  for (auto& msg : quests) {
    auto quest = Make<Quest>(msg);
    if (!quest->data) continue;  // newer than the tables
    questDic.Set(quest->ID, quest);
    if (quest->Type() == QuestTag::Main) curMainQuest = quest;
    if (quest->Type() == QuestTag::CampBuild) campBuildQuest = quest;
  }
  for (auto& msg : campQuests)
    if (auto quest = Make<Quest>(msg); quest->data) campDailyDic.Set(quest->ID, quest);
  // The dictionaries now hold new Quest objects, so what is followed has to be matched to them,
  // and only after both are filled.
  PLAYER::KeepFollowing();
  ReflushOrder();
  ReflushQuestUI();
}
void QuestManager::Reset() {
  questDic = {};
  campDailyDic = {};
  curMainQuest = campBuildQuest = nullptr;
  JourneyOff::Quests();
  FindTreasureState = IsTreasuring = isTreasureComplete = false;
  TreasureMonsterID = -1;
  MonsterCount = CurKillCnt = 0;
}
void CharacterEnd::Quests() { QuestManager::Reset(); }

void QuestManager::ReflushQuestUI() {
  if (auto hud = UI::Hud()) hud->Invalidate_Quest();
}
void QuestManager::ReflushOrder() {
  std::vector<Shared<Quest>> all;
  for (auto& [id, quest] : campDailyDic) all.push_back(quest);
  // false sorts before true, so complete quests lead and ids break ties: 3 open, 7 open and 9
  // complete become 9, 3, 7. The dictionary keeps the order of insertion, hence it is emptied and
  // filled again.
  std::ranges::sort(all, {}, [](auto& quest) { return std::pair(!quest->IsComplete, quest->ID); });
  campDailyDic = {};
  for (auto& quest : all) campDailyDic.Set(quest->ID, quest);
}

void QuestManager::RemoveQuest(int quest_id) {
  if (questDic.Remove(quest_id)) PLAYER::questRemoveFlag = true;
  campDailyDic.Remove(quest_id);
  ReflushQuestUI();
}
void QuestManager::RemoveCampBuildQuest() {
  if (campBuildQuest && questDic.Remove(campBuildQuest->ID)) {
    PLAYER::questRemoveFlag = true;
    campBuildQuest = nullptr;
  }
  ReflushQuestUI();
}

// --- questions

template <class Test>
static Shared<Quest> First(const Quests& quests, Test test) {
  for (auto& [id, quest] : quests)
    if (test(*quest)) return quest;
  return nullptr;
}
// Type 0 accepts every kind, as the tags begin at 1.
static Shared<Quest> ToHandIn(std::string_view npc, int type = 0) {
  return First(QuestManager::questDic, [&](auto& quest) {
    return quest.IsComplete && quest.data.Get("complete_trigger") == npc && (!type || quest.Type() == type);
  });
}
Shared<Quest> QuestManager::GetCompleteQuestByNPCName(std::string_view npc) { return ToHandIn(npc); }
Shared<Quest> QuestManager::GetCompleteBrunchQuestByNPCName(std::string_view npc) {
  return ToHandIn(npc, QuestTag::Branch);
}
Shared<Quest> QuestManager::GetCompleteTreasureQuestByNPCName(std::string_view npc) {
  return ToHandIn(npc, QuestTag::Treasure);
}

std::int64_t QuestManager::Progress() {
  constexpr std::int64_t MostOfOne = 1'000'000;
  std::int64_t sum = 0;
  // Doubling the count leaves the lowest bit for IsComplete: quest 12 with 3 done adds 12000006,
  // and 12000007 once complete. A count below 500,000 stays clear of the id's part. Only a change
  // in the sum means anything.
  for (auto& [id, quest] : questDic) sum += id * MostOfOne + std::int64_t{quest->CurCount} * 2 + quest->IsComplete;
  return sum;
}
bool QuestManager::RedDot() {
  return bool(First(campDailyDic, [](auto& quest) { return quest.IsComplete; }));
}
bool QuestManager::IsCampDailyQuestOpen() {
  Row config = DataListManager::inst.GetData("CampConfig", 1);
  auto player = PLAYER::CurrentActorInfo();
  // The comparison of ids takes a higher main quest id as further along in the story.
  return player && player->level >= config.GetInt("QuestOpenLevel") && curMainQuest &&
         curMainQuest->ID >= config.GetInt("QuestMainId");
}

// Of the NPC's quests, the last one that the player has decides.
bool QuestManager::IsContainsNPCQuest(const Actor_Info& info) {
  if (info.questList.empty()) return true;
  bool shown = false;
  for (int id : info.questList) {
    // An id the player lacks leaves the answer as it was. Goods vanish with a complete quest,
    // except for the camp's building: goods with quests 5 (open) and 8 (complete) end up false.
    if (auto held = questDic.Find(id)) shown = !(info.IsGoods && (*held)->IsComplete) || *held == campBuildQuest;
    else if (auto daily = campDailyDic.Find(id)) shown = !(info.IsGoods && (*daily)->IsComplete);
  }
  return shown;
}

Shared<Quest> QuestManager::FindCampCrystalTask() {
  return First(questDic, [](auto& quest) { return quest.Type() == QuestTag::CampBuild; });
}
Shared<Quest> QuestManager::FindCampFlagTask(bool& allDone) {
  auto open = First(campDailyDic, [](auto& quest) {
    const auto guide = SplitInts(quest.data.Get("Guide"), ":");
    if (!quest.IsCollectType() || quest.IsComplete || guide.size() < 2) return false;
    return DataListManager::inst.GetData("ZoneGoods", guide[1]).Name().find(DEF_PVP::XianFengQ) != std::string::npos;
  });
  // Also true when there is no flag quest at all.
  allDone = !open;
  return open;
}

std::string QuestManager::GetLevelLimitTips() {
  auto player = PLAYER::CurrentActorInfo();
  auto tips = DataListManager::inst.GetDataList("QuestLevelTip");
  if (!player || !curMainQuest || !tips) return "";
  // The first matching row wins. With levels 20 to 30 and task 1050, a player of level 25 fits up
  // to main quest 1050, but not at 1051. LimitIcon changes only on a match.
  for (Row tip : *tips)
    if (tip.GetInt("levelLimitMin") <= player->level && player->level <= tip.GetInt("levelLimitMax") &&
        tip.GetInt("task") >= curMainQuest->ID) {
      LimitIcon = tip.GetString("icon");
      return tip.GetString("text");
    }
  return "";
}

/*
 * Takes the server's messages about quests and spreads them to the managers and screens that keep
 * or show them. The raw records of main, fashion and branch quests have lists of their own in
 * PLAYER, apart from the Quest objects that QuestManager holds, so a quest that goes may have to
 * leave both. QuestInit sets things up on entering the world; the handlers for news change the
 * data first and refresh red dots and the HUD afterwards.
 */
#include "features/quests/quest_messages.h"

#include "actors/actor.h"
#include "actors/actor_queries.h"
#include "actors/character_manager.h"
#include "base/text.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/items/panel_package.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/quest_manager.h"
#include "features/quests/unlock_screens.h"
#include "features/welfare/activity_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "hud/widget_function.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

static Row QuestRow(int id) { return DataListManager::inst.GetData("Quest", id); }
// Without a HUD nothing happens. The plain function pointer takes only lambdas that capture
// nothing.
static void OnHud(void (*work)(Panel_PlayerInfoSimple&)) {
  if (auto hud = UI::Hud()) work(*hud);
}

namespace PLAYER {

List<PKS_ZC_QUEST> m_quest_list, b_quest_list, fashionQuestList;
int mainQuestCount = 0, m_oldQuestId = 0, b_oldQuestId = 0, secondQuestId = 0, secondQuestCount = 0;
bool is_invalidate_quest = false;

// Null for a quest of another kind; the callers then treat it as not held.
static List<PKS_ZC_QUEST>* ListOf(int quest_id) {
  switch (QuestRow(quest_id).GetInt("Tag")) {
    case QuestTag::Main: return &m_quest_list;
    case QuestTag::Fashion: return &fashionQuestList;
    case QuestTag::Branch: return &b_quest_list;
    default: return nullptr;
  }
}

void AddQuest(const PKS_ZC_QUEST& quest) {
  if (QuestRow(quest.quest_id).GetInt("Tag") == QuestTag::Main) {
    m_quest_list.push_back(quest);
    mainQuestCount = quest.complete_count;
  } else {
    secondQuestId = quest.quest_id;
    secondQuestCount = quest.complete_count;
  }
  QuestManager::ReflushQuestUI();
}
void RemoveQuest(int quest_id) {
  auto list = ListOf(quest_id);
  // The remembered ids below are reset only if a record was really removed.
  if (!list || !std::erase_if(*list, [&](auto& quest) { return quest.quest_id == quest_id; })) return;
  if (list == &m_quest_list) m_oldQuestId = 0;
  if (list == &b_quest_list) b_oldQuestId = 0;
}
// The pointer leads into the list itself, so it must not be kept across AddQuest, RemoveQuest or
// ClearQuestList.
Ptr<const PKS_ZC_QUEST> GetQuestById(int quest_id) {
  if (auto list = ListOf(quest_id))
    for (auto& quest : *list)
      if (quest.quest_id == quest_id) return &quest;
  return nullptr;
}
Ptr<const PKS_ZC_QUEST> GetQuest(int index) {
  return index >= 0 && index < m_quest_list.Count() ? &m_quest_list[index] : nullptr;
}
int GetQuestCount() { return m_quest_list.Count(); }
void ClearQuestList() { m_quest_list.clear(); }
bool NeedShowCompleteCnt(const Row& quest) { return quest.GetInt("ShowCompleteCnt") == 1; }

}  // namespace PLAYER

namespace NET::GAME_RES {

void ReflushQuestUI() { QuestManager::ReflushQuestUI(); }

void ReleaseFashionQuest(const Row& quest) {
  // A second call for the same quest does nothing, since its record is gone by then.
  if (quest.GetInt("Tag") != QuestTag::Fashion || !PLAYER::GetQuestById(quest.ID())) return;
  PLAYER::RemoveQuest(quest.ID());
  if (auto bag = UI::GetPanelExist<Panel_Package>(); bag && bag->IsVisible()) bag->Invalidate();
  if (PLAYER::CurrentActor()) OnHud([](auto& hud) { hud.action->CheckCharEvent(); });
}

void BindQuestTrigger(int quest_id, Ptr<const PKS_ZC_QUEST> quest) {
  using enum Actor_Info::MarkType;
  Row row = QuestRow(quest_id);
  auto npc = row.Get("complete_trigger").empty()
                 ? nullptr
                 : CharacterManager::GetTriggerInfoByKeyName(row.Get("complete_trigger"));
  if (!npc) return;
  // A held quest sets the mark by its state. Without one the mark is cleared only when the
  // character's level is below cond_level, and otherwise stays as it is.
  if (quest) npc->mark = quest->is_complete ? QUEST_COMPLETE : QUEST_PROGRESS;
  else if (PLAYER::CurrentActorInfo()->level < row.GetInt("cond_level")) npc->mark = NONE;
}

// --- all of them, when the player enters the world

void QuestInit(const PKS_ZC_QUEST_LIST& m) {
  if (m.ActicityValue) {
    ActivityManager::curActivityValue = m.ActicityValue->Num;
    ActivityManager::InitBoxList(m.ActicityValue->BoxState);
    if (auto screen = UI::FindPanel("Panel_Activity"); screen && screen->IsVisible()) screen->Invalidate();
  }
  for (auto& quest : m.ActicityList) ActivityManager::Invalidate(QuestRow(quest.quest_id), quest);

  // A copy, since the message is const. The order made here is the one questDic keeps: main,
  // treasure, acquisition, then branches by rising id.
  auto quests = m.MainList;
  if (m.Treasure) quests.push_back(*m.Treasure);
  if (m.AcquisitionTask) quests.push_back(*m.AcquisitionTask);
  auto branches = m.BranchList;
  std::ranges::stable_sort(branches, {}, &PKS_ZC_QUEST::quest_id);
  quests.insert(quests.end(), branches.begin(), branches.end());
  QuestManager::Init(quests, m.CampDailyList);

  if (m.AcquisitionManager) {
    CampManager::AcquisitionCount = m.AcquisitionManager->AcquisitionCount;
    CampManager::BlessingCount = m.AcquisitionManager->BlessingCount;
    CampManager::GemId = m.AcquisitionManager->GemId;
  }
  // Read after QuestManager::Init, which finds the building quest, and after GemId is taken over.
  // A complete quest that is not yet handed in makes the current gem the last one as well.
  auto build = QuestManager::campBuildQuest;
  if (build && build->IsComplete && !build->isCommit) CampManager::LastGemId = CampManager::GemId;
}

// --- news

static void CheckEntries(Panel_PlayerInfoSimple& hud) {
  hud.function->CheckStronger();
  hud.function->CheckDiscount();
  hud.function->UpdateLuckyDraw();
  hud.function->UpdateDiamondLuckyDraw();
}

void OnQuestInfoList(const PKS_ZC_UPDATE_QUESTS& m) {
  auto news = m.UpdateList;
  // Stable, so two reports about one quest are applied in the order they came.
  std::ranges::stable_sort(news, {}, &PKS_ZC_QUEST::quest_id);
  for (auto& quest : news) Guarded("news of a quest", [&] { QuestManager::UpdateQuest(quest); });
  // Removals follow the updates, so a quest named in both lists ends up gone, from PLAYER's lists
  // and QuestManager's dictionaries alike.
  for (auto& quest : m.RemoveList) {
    PLAYER::RemoveQuest(quest.quest_id);
    QuestManager::RemoveQuest(quest.quest_id);
  }
  RedEventManager::Raise(RedEvent::CampDaily);
  ReflushQuestUI();
  OnHud(CheckEntries);
}

void OnQuestInfo(const PKS_ZC_QUEST& m) {
  QuestManager::UpdateQuest(m);
  for (auto event : {RedEvent::Welfare7Day, RedEvent::WelfareSign, RedEvent::ActivityBox, RedEvent::CampDaily})
    RedEventManager::Raise(event);
  OnHud(CheckEntries);
  BattleAssistManager::DoNext();
}

void OnQuestNotify(const PKS_ZC_QUEST_NOTIFY& m) {
  Row row = QuestRow(m.quest_id);
  // Only main, fashion and branch quests can pass, as GetQuestById knows no others.
  if (row && PLAYER::GetQuestById(m.quest_id))
    UI::MessageLine("[FFDD00]\"" + row.GetString("caption_title") + "\"[-] " + TEXT::MESSAGE("QUEST_PROGRESS"), false);
}

void OnQuestRemove(const PKS_ZC_QUEST_REMOVE& m) {
  if (m.is_clearall) {
    PLAYER::ClearQuestList();
  } else {
    PLAYER::questRemoveFlag = true;
    PLAYER::RemoveQuest(m.quest_id);
  }
  RedEventManager::Raise(RedEvent::CampDaily);
  ReflushQuestUI();
}

void OnQuestPlayWrap(const PKS_ZC_PLAY_WRAP& m) {
  auto actor = CharacterManager::GetActor(m.instanceID);
  if (!actor || actor->Is(CharacterState::WRAP)) return;  // it may be on its way already
  const bool mine = actor->IsMyActor();
  // Only the player's own character is held back here; for it a quest must still be followed.
  // WrapInfo is Start before the state WRAP is entered.
  if (mine && (!PLAYER::curQuestInfo || PLAYER::curQuestInfo->isLeft)) return;  // it wants to go elsewhere by now
  actor->Info->WrapInfo = Actor_Info::QuestWrapStatus::Start;
  actor->ChangeState(CharacterState::WRAP, true);
}

// --- one was handed in

static void Celebrate() {
  // On false the effect is skipped along with the sound.
  if (!SOUND::CheckSoundName("Sound/system/char_levelup")) return;  // a new level is celebrated louder
  SOUND::PlaySound("Sound/system/quest_complete");
  UI::AddEffect(UI::GetRoot(), "Eff_UI_RenWuWanChen", "UI_Overstory");
}
static void ShowNewFeature(int quest) {
  // Only the first feature that matches is shown; later rows for the same quest are not reached.
  for (Row feature : *DataListManager::inst.Limit())
    if (feature.GetInt("AnimeTask") == quest && feature.GetInt("isAnime") == 1) {
      UI::GetPanel<Panel_MenuUnLock>()->Init(feature.ID());
      UI::SetVisiblePanel<Panel_MenuUnLock>(true);
      return;
    }
}

void OnInteractionOpenUI(const PKS_ZC_INTERACTION_UIOPEN& m) {
  // These two run before the row is looked up, so the wait ends even for a quest that the tables
  // don't know.
  QuestManager::OnComplete(m);
  UI::ReleaseWait();
  Row row = QuestRow(m.id);
  if (!row) return;
  ReleaseFashionQuest(row);
  Celebrate();
  ShowNewFeature(m.id);
}

}  // namespace NET::GAME_RES

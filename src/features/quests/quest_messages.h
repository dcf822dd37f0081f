#pragma once
#include "base/list.h"
#include "config/data_list.h"
#include "net/messages/quests.h"

// Quests by kind, from the messages sent on entering the world. What the player has to do is in QuestManager.
namespace PLAYER {

extern base::List<PKS_ZC_QUEST> m_quest_list, b_quest_list, fashionQuestList;  // main, branch, and those of an item
extern int mainQuestCount;
extern int m_oldQuestId, b_oldQuestId;
extern int secondQuestId, secondQuestCount;  // the last one that is no main quest; 0 for none
extern bool is_invalidate_quest;

void RemoveQuest(int quest_id);
base::Ptr<const PKS_ZC_QUEST> GetQuestById(int quest_id);  // these two: or null
void ClearQuestList();

// --- nothing in the game calls these
void AddQuest(const PKS_ZC_QUEST& quest);
base::Ptr<const PKS_ZC_QUEST> GetQuest(int index);  // of the main quests
int GetQuestCount();
bool NeedShowCompleteCnt(const Row& quest);

}  // namespace PLAYER

namespace NET::GAME_RES {
void ReleaseFashionQuest(const Row& quest);  // it was handed in, and its item is free
void ReflushQuestUI();

// --- nothing in the game calls this
// The mark over the NPC that takes the quest; without news of it, whether the player is far enough for one.
void BindQuestTrigger(int quest_id, base::Ptr<const PKS_ZC_QUEST> quest);
}  // namespace NET::GAME_RES

#pragma once
#include "features/quests/quest_messages.h"
#include "player/card_info.h"

// Some fashion is earned with a quest.
inline Ptr<const PKS_ZC_QUEST> QuestOf(const Share::CardInfo& card) {
  for (auto& quest : PLAYER::fashionQuestList)
    if (quest.quest_id == card.questID) return &quest;
  return nullptr;
}

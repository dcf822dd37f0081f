#pragma once

// Quests, the tutorial guide and treasure events.
namespace NET::GAME_REQ {

void QuestComplete(int quest_id);
void Request_QuestDailyRefreshStar(int taskId);
void Request_RefreshDailyQuestStars(int taskId);
void Request_SaveGuideStatus(int id, bool over);
void Request_GetActivityTreasureTask();
void Request_TreasureKillMonster(int eventID);
void Request_TreasureRandomEvent(int itemID);

}  // namespace NET::GAME_REQ

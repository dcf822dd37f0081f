#include "net/requests/quests.h"

#include "features/quests/guide_manager.h"
#include "net/messages/quests.h"
#include "net/net.h"

namespace NET::GAME_REQ {

void QuestComplete(int quest_id) { Send(PKS_CZ_QUEST_COMPLETE{.quest_id = quest_id}); }
void Request_QuestDailyRefreshStar(int taskId) { Send(PKS_CZ_REFRESH_DAILY_QUEST_STARS{.TaskId = taskId}); }
void Request_RefreshDailyQuestStars(int taskId) { Send(PKS_CZ_QUICK_REFRESH_DAILY_QUEST_STARS{.TaskId = taskId}); }
// The guide's id and, in the last digit, 1 for a guide that is over and 2 for the sweep step that is done.
void Request_SaveGuideStatus(int id, bool over) {
  Send(PKS_CZ_SAVE_GUIDE{.GuideId = id * 10 + (over ? 1 : 0) + (GuideManager::RaidsOver ? 2 : 0)});
}
void Request_GetActivityTreasureTask() { Send(PKS_CZ_GET_ACTIVITY_TREASURE_TASK{}); }
void Request_TreasureKillMonster(int eventID) { Send(PKS_CZ_TREASURE_KILL_MONSTER{.EventId = eventID}); }
void Request_TreasureRandomEvent(int itemID) { Send(PKS_CZ_TREASURE_RANDOM_EVENT{.ItemId = itemID}); }

}  // namespace NET::GAME_REQ

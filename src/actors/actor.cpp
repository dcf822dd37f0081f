#include "actors/actor.h"

#include "features/quests/quest_manager.h"
#include "features/recharge/vip_manager.h"
#include "player/actor_info.h"
#include "player/player.h"

int Actor::Level() const { return Info->level; }
int Actor::JobLevel() const { return jobData.GetInt("Level"); }
int Actor::Task() const { return QuestManager::curMainQuest ? QuestManager::curMainQuest->ID : 0; }
int Actor::VipLevel() const { return PLAYER::CurrentActor() == this ? VIPManager::VIPLevel : Info->stat["VIP"]; }

#include "player/own_job.h"

#include "actors/actor.h"
#include "config/data_list_manager.h"
#include "player/actor_info.h"
#include "player/player.h"

Row PLAYER::OwnJob() {
  if (auto actor = CurrentActor()) return actor->jobData;
  auto info = CurrentActorInfo();
  return info ? DataListManager::inst.GetData("Job", std::string_view(info->jobID)) : Row();
}

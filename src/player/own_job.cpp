/*
 * Takes the job row from the actor, failing that from its info, else returns an empty row.
 */
#include "player/own_job.h"

#include "actors/actor.h"
#include "config/rows.h"
#include "player/actor_info.h"
#include "player/player.h"

Row PLAYER::OwnJob() {
  if (auto actor = CurrentActor()) return actor->jobData;
  auto info = CurrentActorInfo();
  return info ? JobRow(std::string_view(info->jobID)) : Row();
}

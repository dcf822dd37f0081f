/*
 * Looks up an actor's temporary restrictions, what its job allows, and the row of the player's VIP
 * level.
 */
#include "player/actor_info.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "config/data_list_manager.h"
#include "config/item_kinds.h"
#include "config/rows.h"
#include "features/recharge/vip_manager.h"

Actor_Info::ControlInfo& Actor_Info::Control(ControlType type) {
  for (auto& control : ControlAction)
    if (control.Type == type) return control;
  // Reached for NONE too, since ControlAction has no entry of that type.
  ThrowMissing();
}
void Actor_Info::SetControlInfo(ControlType type, float duration, bool active) {
  // Replaces the whole entry, Type included, so Control keeps finding it under the same type.
  Control(type) = {type, duration, active};
}

std::string Actor_Info::GetSex(std::string_view jobID) { return jobID.ends_with('2') ? "W" : "M"; }
bool Actor_Info::CheckGender(std::string_view jobID, int sexLimit) {
  return sexLimit == Share::SexLimit::Both ||
         sexLimit == (jobID.ends_with('2') ? Share::SexLimit::Women : Share::SexLimit::Men);
}
std::string Actor_Info::GetJob(std::string_view jobID) { return JobRow(jobID).GetString("type"); }
std::string Actor_Info::GetJobItem(std::string_view jobID) { return JobRow(jobID).GetString("JobItemId"); }
bool Actor_Info::CheckJobLimit(std::string_view jobID) const {
  // "0" passes even while the actor is absent; a job item needs the actor to compare with.
  if (jobID == "0") return true;
  auto actor = CharacterManager::GetActor(id);
  return actor && actor->jobData.Get("JobItemId") == jobID;
}

Row Actor_Info::VIPData() {
  auto table = DataListManager::inst.GetDataList("VIP");
  if (!table) return {};
  Row row = table->Get(VIPManager::VIPLevel);
  // Get looks up by id here, so this is the last row only while ids run from 0 without gaps.
  return row ? row : table->Get(table->Count() - 1);
}

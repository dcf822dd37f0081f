/*
 * Declares the requests made in and around a fight. Callers pass ids, angles and positions, while
 * the skill ready and process requests take the player's data themselves.
 */
#pragma once
#include <cstdint>
#include <string>

#include "base/list.h"
#include "config/actor_type.h"

// Fighting, skills and interactions.
namespace NET::GAME_REQ {

void Request_Skill(int target_instance_id, ActorType target_type, int skill_id, float angleX, float angleY, float posX,
                   float posY, const base::List<std::int32_t>& panList);
// The bool is no answer from the server.
bool Request_EquipSkillSlot(int targetESlot, int targeESkillID);
void Request_PVPSaveSkill(int s1, int s2, int s3);
void Request_SkillUpgrade(int skillID);
void Request_SkillBreakThrough(int skillID);
void Requeset_PetDead(std::uint64_t uid);
void Interact(const std::string& message, const std::string& argString, int argInt, float argFloat);

// --- nothing in the game calls these
void Request_SkillReady();
// Reads the actor's position and the input point at the moment of the call.
void Request_SkillProcess();
// Does nothing while the current actor has no target.
void Request_SkillSyncForward();
void Request_SkillStart();
// The type comes before the id here, the reverse of Request_Skill.
void Request_Attack(ActorType type, int target_instance_id);
void Request_Hold(int target_instance_id);
void Request_Buff(int buff_id, const std::string& buff_name);
void Request_BindAPC(int instance_uid, bool isExist, int owner_instance_id);
void Request_RemoveAPC(int instance_id);

}  // namespace NET::GAME_REQ

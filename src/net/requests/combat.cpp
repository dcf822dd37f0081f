/*
 * Builds the messages for skills, attacks, buffs, pets and interactions and hands each to Send.
 * Most functions only copy their arguments, but the two skill process requests read the live
 * player state and share SendSkillProcess. Nothing is returned from the server here; answers
 * arrive elsewhere.
 */
#include "net/requests/combat.h"

#include "actors/actor.h"
#include "net/messages/actors.h"
#include "net/messages/combat.h"
#include "net/messages/skills.h"
#include "net/net.h"
#include "player/joystick.h"
#include "player/player.h"

namespace NET::GAME_REQ {

// Only the ground plane is sent: the height at.y is left out, and the y of the Vec2 fills
// input_posZ.
static void SendSkillProcess(Vector3 at, Vec2 towards) {
  Send(PKS_CZ_SKILL_SKILLPROCESS{.instance_id = PLAYER::current_character_Id,
                                 .posX = at.x,
                                 .posZ = at.z,
                                 .input_posX = towards.x,
                                 .input_posZ = towards.y});
}

void Request_Skill(int target_instance_id, ActorType target_type, int skill_id, float angleX, float angleY, float posX,
                   float posY, const List<std::int32_t>& panList) {
  // The enum is sent as its number, so renumbering ActorType would change what goes out, here and
  // in Request_Attack.
  Send(PKS_CZ_CHARACTER_SKILL{.target_instance_id = target_instance_id,
                              .target_type = static_cast<int>(target_type),
                              .skill_id = skill_id,
                              .angleX = angleX,
                              .angleY = angleY,
                              .posX = posX,
                              .posY = posY,
                              .panList = panList});
}
void Request_SkillReady() { Send(PKS_CZ_SKILL_SKILLREADY{.instance_id = PLAYER::current_character_Id}); }
void Request_SkillProcess() {
  const Vector3 at = PLAYER::CurrentActor()->View_Pos(), touched = PLAYER::input_point;
  // The touched z becomes the y of the Vec2 and leaves as input_posZ: a touch at (4, 0, 7) is sent
  // as 4 and 7.
  SendSkillProcess(at, {touched.x, touched.z});
}
void Request_SkillSyncForward() {
  // Without a target nothing is sent. The current actor itself has to exist, since it is asked for
  // the target.
  if (auto target = PLAYER::CurrentActor()->TargetActor())
    SendSkillProcess(PLAYER::CurrentActor()->View_Pos(), target->Pos());
}
void Request_SkillStart() { Send(PKS_CZ_SKILL_SKILLSTART{.skillstart = 1}); }
void Request_Attack(ActorType type, int target_instance_id) {
  Send(PKS_CZ_CHARACTER_ATTACK{.target_instance_id = target_instance_id, .target_type = static_cast<int>(type)});
}
void Request_Hold(int target_instance_id) { Send(PKS_CZ_HOLD{.target_instance_id = target_instance_id}); }
void Request_Buff(int buff_id, const std::string& buff_name) {
  Send(PKS_CZ_CHARACTER_BUFF{.buff_id = buff_id, .buff_name = buff_name});
}
void Request_BindAPC(int instance_uid, bool isExist, int owner_instance_id) {
  Send(PKS_CZ_CHARACTER_APC{.instance_uid = instance_uid, .isExist = isExist, .owner_instance_id = owner_instance_id});
}
void Request_RemoveAPC(int instance_id) { Send(PKS_ZC_APC_REMOVE{.instance_id = instance_id}); }
// The result is true in every case and says only that the message was handed to Send, not that the
// slot has changed. The slot comes first but fills activebtn: (3, 120) sends skillid_btn1 120 and
// activebtn 3.
bool Request_EquipSkillSlot(int targetESlot, int targeESkillID) {
  Send(PKS_CZ_SKILLBOTTON{.skillid_btn1 = targeESkillID, .activebtn = targetESlot});
  return true;
}
// The order of the arguments is the order in the list, so s1 becomes the first entry.
void Request_PVPSaveSkill(int s1, int s2, int s3) { Send(PKS_CZ_JJC_SAVE_SKILL{.Skills = {s1, s2, s3}}); }
void Request_SkillUpgrade(int skillID) { Send(PKS_CZ_SKILLUP{.skillid = skillID}); }
void Request_SkillBreakThrough(int skillID) { Send(PKS_CZ_SKILL_BREAKTHROUGH{.SkillId = skillID}); }
void Requeset_PetDead(std::uint64_t uid) { Send(PKS_CZ_PET_ON_DEAD{.Uid = uid}); }
void Interact(const std::string& message, const std::string& argString, int argInt, float argFloat) {
  Send(PKS_CZ_INTERACTION{.message = message, .argString = argString, .argInt = argInt, .argFloat = argFloat});
}

}  // namespace NET::GAME_REQ

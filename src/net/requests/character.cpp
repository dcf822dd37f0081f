/*
 * Sends the requests about the character's picture, name, title, job and codes, one message per
 * call. Texts and ids are passed on as given, and no result comes back to the caller.
 */
#include "net/requests/character.h"

#include "net/messages/character.h"
#include "net/net.h"

namespace NET::GAME_REQ {

void Request_GetActorEquip(int instance_id, bool isAPC) {
  Send(PKS_CZ_PC_EQUIP_INFO{.instance_id = instance_id, .is_apc = isAPC});
}
void SendFaceUrl() { Send(PKS_CZ_GEN_FACE_URL{}); }
void SendUpLoadFace() { Send(PKS_CZ_UPLOAD_FACE_URL{}); }
void SendUnuseFaceUrl() { Send(PKS_CZ_UNUSE_FACE_URL{}); }
void Request_ChangeName(const std::string& name) { Send(PKS_CZ_CHANGE_NAME{.name = name}); }
void Request_EquipTitle(int title_id) { Send(PKS_CZ_EQUIP_TITLE{.TitleId = title_id}); }
// The job travels as text, not as a numeric id, and gender fills the field sex.
void Request_ChangeJob(const std::string& target, int gender) { Send(PKS_CC_CHANGEJOB{.job = target, .sex = gender}); }
void Request_ActivationCode(const std::string& code) { Send(PKS_CZ_ACTIVATION_CODE{.CodeString = code}); }
void Request_BindQuibWeChat() { Send(PKS_CZ_BIND_QUIB_WECHAT{}); }

}  // namespace NET::GAME_REQ

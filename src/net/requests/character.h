#pragma once
#include <string>

// The character's name, title, job and picture.
namespace NET::GAME_REQ {

void SendFaceUrl();
void SendUpLoadFace();
void SendUnuseFaceUrl();
void Request_ChangeName(const std::string& name);
void Request_EquipTitle(int title_id);
void Request_ChangeJob(const std::string& target, int gender);
void Request_ActivationCode(const std::string& code);
void Request_BindQuibWeChat();

// --- nothing in the game calls this
void Request_GetActorEquip(int instance_id, bool isAPC);

}  // namespace NET::GAME_REQ

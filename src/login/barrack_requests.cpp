/*
 * Builds the messages to the barrack from the arguments and the shared PLAYER and CFG state and
 * sends them without waiting for a result. Login and the way to the zone also put up a wait sign,
 * which the handlers of the answers take down.
 */
#include "login/barrack_requests.h"

#include "app/phone_native_util.h"
#include "base/log.h"
#include "config/cfg.h"
#include "config/rows.h"
#include "login/barrack_responses.h"
#include "login/session.h"
#include "net/messages/barrack.h"
#include "net/net.h"
#include "player/player.h"
#include "ui/message_box.h"
#include "ui/wait.h"

namespace NET::BARRACK_REQ {

void Request_Login(const std::string& account_id, int token, const std::string& pwd) {
  PLAYER::IDFA = PhoneNativeUtil::GetDeviceId();
  LogInfo("device id " + PLAYER::IDFA);
  PKS_CB_USER_LOGIN request{.account_id = account_id, .device_id = PLAYER::IDFA, .version = CFG::Version};
  // Without a password the field keeps its default.
  if (!pwd.empty()) request.password = pwd;
  // The server must have been chosen by now, as for creating a character.
  request.mainId = PLAYER::GameServerID;
  request.token = token;
  UI::Wait(false);  // may last longer than 5 s: the connection may stall
  Send(request);
}

void Request_CreateCharacter(const std::string& character_name, const std::string& job_id, int hairId, int hairColorId,
                             int eyeId) {
  Send(PKS_CB_CREATE_CHARACTER{.jobID = job_id,
                               .charName = character_name,
                               .dummyHead = hairId,
                               .hairColor = hairColorId,
                               .dummyEye = eyeId,
                               .mainId = PLAYER::GameServerID});
}
void Request_DeleteCharacter(int character_uid) { Send(PKS_CB_DELETE_CHARACTER{.char_uid = character_uid}); }
void Request_CheckVersion(const std::string& version) { Send(PKS_CB_CHECK_VERSION{.Version = version}); }
void Request_ServerInfo(int page) { Send(PKS_CB_SERVER_LIST{.page = page}); }
void Request_LastLoginServer() { Send(PKS_CB_LAST_MAIN_IDS{}); }

void Request_ConnectToZone(int channel_id, int character_uid) {
  // Refused before anything is stored, so the last character played stays remembered.
  if (character_uid == -1) return void(UI::MessageBox("BARRACK_NO_SELECTED"));
  PLAYER::current_channel_Id = channel_id;
  // The copy in CFG is what OnLogin later looks for in order to choose this character again.
  PLAYER::current_character_uid = CFG::last_play_character_uid = character_uid;
  // A uid that isn't in the list leaves actorData as it was; a new character must therefore be
  // added before this call.
  for (auto& character : BARRACK_RES::GetCharacterArray())
    if (character.uid == character_uid) {
      PLAYER::actorData = JobRow(character.jobID);
      break;
    }
  // A refusal in OnConnectToZone removes the sign, while success leaves it up.
  UI::Wait("LOGIN_ENTER_WORLD");
  Send(PKS_CB_TO_ZONE{.character_uid = character_uid});
}

}  // namespace NET::BARRACK_REQ

#pragma once
#include <string>

// Requests to the barrack, the server of accounts and characters. Its answers reach NET::BARRACK_RES.
namespace NET::BARRACK_REQ {

// The token is the channel's, or that of a zone server which sends the player back.
void Request_Login(const std::string& account_id, int token, const std::string& pwd = {});
void Request_CreateCharacter(const std::string& character_name, const std::string& job_id, int hairId, int hairColorId,
                             int eyeId);
void Request_CheckVersion(const std::string& version);
void Request_ConnectToZone(int channel_id, int character_uid);  // a uid of -1: none is chosen
void Request_LastLoginServer();

// --- nothing in the game calls these
void Request_DeleteCharacter(int character_uid);
void Request_ServerInfo(int page);

}  // namespace NET::BARRACK_REQ

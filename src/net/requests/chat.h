#pragma once
#include <cstdint>
#include <string>

#include "net/net.h"

// Chat, emoticons and poses.
namespace NET::GAME_REQ {

void Emoticon(int id);
void Chat(const std::string& message, int channel, const std::string& hudFace, int uid);
void Requeset_Speaker(const std::string& content, std::uint64_t itemUid, const std::string& hud);

// --- nothing in the game calls these
void Pose(int id);
void Request_Command(const std::string& command, Callback_Request callback = {});
void Request_Operation(int operationNum, Callback_Request callback = {});

}  // namespace NET::GAME_REQ

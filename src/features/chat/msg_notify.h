#pragma once
#include <string>

#include "engine/platform/voice.h"
#include "features/chat/chat_message.h"

// Between the messages of the voice service and the lines of the chat. The service knows nothing of the game, so who
// speaks travels in a text beside the speech: "level:face:uid:camp", and in channels ":channel:photo" after that.
namespace MsgNotify {

struct ExtInformation {
  std::string level = "99", headUrl, uid = "0", camp, chatType = "5", faceUrl;
};
ExtInformation GetExtInformation(std::string_view input);
std::string PrivateExt(const ChatPlayer& sender);
std::string ChannelExt(const ChatPlayer& sender, DEF_CHAT::Type channel);

// None for a kind that the chat doesn't know, and for a message of a channel that names no channel.
base::Shared<MsgBase> GetMsgInfo(const engine::Voice::Message& message, bool channel);
engine::Voice::Speech SpeechOf(const VoiceMsgData& msg, std::string ext);

}  // namespace MsgNotify

#pragma once
#include <string>

#include "engine/platform/voice.h"
#include "features/chat/chat_message.h"

// Between the messages of the voice service and the lines of the chat. The service knows nothing of the game, so who
// speaks travels in a text beside the speech: "level:face:uid:camp", and in channels ":channel:photo" after that.

struct MsgSender {
  std::uint32_t UserId = 0;  // at the voice service
  std::string Name, Signature, FDegree, FDegreeForMe;
  std::string Level = "99", HeadUrl, GameUID = "0", Camp, ChatType = "5", FaceUrl;  // of that text
};

class MsgNotify {
 public:
  // --- what comes
  static MsgSender GetExtInformation(std::string_view input);
  // Null for a kind that the chat doesn't know, and for a message of a channel that names no channel.
  base::Shared<MsgBase> GetMsgInfo(bool channel) const;

  MsgSender Sender;
  std::uint32_t MsgIndex = 0;
  base::DateTime send_time;
  int messageType = 0;  // a MsgType, unless the service knows more kinds
  std::string messageBody, attachText, smallPicture;
  std::uint32_t voiceDuration = 0, cloudmsg_id = 0;
  std::string cloudmsg_souce, WildCard;

  // --- what goes
  static std::string PrivateExt(const ChatPlayer& sender);
  static std::string ChannelExt(const ChatPlayer& sender, DEF_CHAT::Type channel);
  static engine::Voice::Speech SpeechOf(const VoiceMsgData& msg, std::string ext);

 protected:
  explicit MsgNotify(const engine::Voice::Message& message);

 private:
  base::Shared<MsgBase> MakeRecord() const;
};

struct YunvaChatFriendNotify final : MsgNotify {
  static YunvaChatFriendNotify GetChatFriendNotify(const engine::Voice::Message& record);

 private:
  explicit YunvaChatFriendNotify(const engine::Voice::Message& record) : MsgNotify(record) {}
};

struct YunvaChannelMessageNotify final : MsgNotify {
  static YunvaChannelMessageNotify GetNotifyByMessage(const engine::Voice::Message& event);

  // --- nothing in the game calls this
  static YunvaChannelMessageNotify GetNotifyByHistory(const engine::Voice::Message& entry);

 private:
  explicit YunvaChannelMessageNotify(const engine::Voice::Message& event) : MsgNotify(event) {}
};

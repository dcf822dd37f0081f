#include "features/chat/msg_notify.h"

#include "base/number.h"
#include "base/text.h"
#include "features/camps/camp_manager.h"
#include "features/chat/login_data_manager.h"

namespace MsgNotify {

ExtInformation GetExtInformation(std::string_view input) {
  ExtInformation ext;
  std::string* const fields[] = {&ext.level, &ext.headUrl, &ext.uid, &ext.camp, &ext.chatType, &ext.faceUrl};
  const auto parts = Split(input, ":");
  if (parts.empty()) ext.level.clear();
  for (std::size_t i = 0; i < std::min(parts.size(), std::size(fields)); ++i) *fields[i] = parts[i];
  return ext;
}

std::string PrivateExt(const ChatPlayer& sender) {
  return Join({sender.Level, sender.HeadIcon, sender.GameUID, CampTag(static_cast<int>(PLAYER::campType))}, ":");
}
std::string ChannelExt(const ChatPlayer& sender, DEF_CHAT::Type channel) {
  return Join({PrivateExt(sender), ToText(static_cast<int>(channel)), sender.FaceUrl}, ":");
}

static Shared<MsgBase> RecordOf(const Voice::Message& message) {
  if (message.type == static_cast<int>(MsgType::Text)) {
    auto text = Make<TextMsgData>();
    text->text = message.body;
    return Shared<MsgBase>(text.Get());
  }
  if (message.type == static_cast<int>(MsgType::Image)) {
    auto picture = Make<PicMsgData>();
    picture->imageUrl = message.body;
    picture->thumbnailUrl = message.thumbnail;
    return Shared<MsgBase>(picture.Get());
  }
  if (message.type != static_cast<int>(MsgType::Voice)) return nullptr;
  auto speech = MakeVoiceMsg(!message.attach.empty(), message.body, message.seconds);
  if (auto withWords = dynamic_cast<VRMsgData*>(speech.Get())) withWords->recognizeText = message.attach;
  return Shared<MsgBase>(speech.Get());
}

Shared<MsgBase> GetMsgInfo(const Voice::Message& message, bool channel) {
  const ExtInformation ext = GetExtInformation(message.ext);
  const auto type = channel ? DEF_CHAT::Type{ToInt(ext.chatType)} : DEF_CHAT::Type::Personal;
  auto msg = RecordOf(message);
  if (!msg || !DEF_CHAT::IsChannel(type)) return nullptr;

  auto sender = Make<ChatPlayer>(message.userId);
  sender->IsMySelf = message.userId == static_cast<std::uint32_t>(LoginDataManager::userInfo.UserId);
  sender->NickName = message.name;
  sender->HeadIcon = ext.headUrl;
  sender->Level = ext.level;
  sender->GameUID = ext.uid;
  sender->Camp = ext.camp;
  sender->ChatType = ext.chatType;
  sender->FaceUrl = ext.faceUrl;

  msg->playerInfo = sender;
  msg->isLeft = !sender->IsMySelf;
  msg->ChatType = type;
  msg->RecTime = DateTime::Now();
  msg->SendTime = channel ? msg->RecTime : DateTime::FromUnix(message.sendTime);
  msg->ServerMsgIndex = message.index;
  msg->CloudMsgId = message.cloudId;
  msg->CloudMsgSouce = message.cloudSource;
  if (channel) msg->WildCard = message.wildCard;
  return msg;
}

Voice::Speech SpeechOf(const VoiceMsgData& msg, std::string ext) {
  return {.file = msg.voiceUrl, .seconds = msg.voiceDurationTime, .text = WordsOf(msg), .ext = std::move(ext)};
}

}  // namespace MsgNotify

/*
 * Turns messages of the voice service into chat records, and writes the text that travels beside
 * outgoing ones. The constructor copies the common fields and splits that text into Sender; the
 * factories of the derived types add what only channels or private talks have; GetMsgInfo then
 * builds the record. PrivateExt and ChannelExt write the same order of fields that
 * GetExtInformation reads, so a change to one needs the other.
 */
#include "features/chat/msg_notify.h"

#include "app/refresh_timer.h"
#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "features/camps/camp_manager.h"
#include "features/chat/login_data_manager.h"
#include "net/written.h"

// --- incoming

MsgSender MsgNotify::GetExtInformation(std::string_view input) {
  MsgSender ext;
  // The order is that of the text. "12:face:1001:camp1" fills the first four, so ChatType keeps
  // its default "5" and FaceUrl stays empty. Parts beyond the sixth are dropped.
  std::string* const fields[] = {&ext.Level, &ext.HeadUrl, &ext.GameUID, &ext.Camp, &ext.ChatType, &ext.FaceUrl};
  const auto parts = Split(input, ":");
  if (parts.empty()) ext.Level.clear();
  for (std::size_t i = 0; i < std::min(parts.size(), std::size(fields)); ++i) *fields[i] = parts[i];
  LogInfo("=====GetExtInformation:" + std::string(input));
  LogInfo("=====GetExtInformation faceUrl:" + ext.FaceUrl);
  return ext;
}

MsgNotify::MsgNotify(const Voice::Message& message)
    : Sender(GetExtInformation(message.ext)),
      messageType(message.type),
      messageBody(message.body),
      attachText(message.attach),
      voiceDuration(message.seconds) {
  // Id and name come from the service's own fields, not from the text beside the message.
  Sender.UserId = message.userId;
  Sender.Name = NET::AsShown(message.name);
}

YunvaChannelMessageNotify YunvaChannelMessageNotify::GetNotifyByMessage(const Voice::Message& event) {
  YunvaChannelMessageNotify notify(event);
  // A channel message is stamped with the synchronised time at which it is handled here.
  notify.send_time = RefreshTimer::GetSyncTime();
  notify.WildCard = event.wildCard;
  return notify;
}

YunvaChannelMessageNotify YunvaChannelMessageNotify::GetNotifyByHistory(const Voice::Message& entry) {
  auto notify = GetNotifyByMessage(entry);
  notify.MsgIndex = entry.index;
  return notify;
}

YunvaChatFriendNotify YunvaChatFriendNotify::GetChatFriendNotify(const Voice::Message& record) {
  YunvaChatFriendNotify notify(record);
  // A private message brings its own time, so one that waited at the service keeps the moment it
  // was sent.
  notify.send_time = DateTime::FromUnix(record.sendTime);
  notify.smallPicture = record.thumbnail;
  notify.cloudmsg_id = record.cloudId;
  notify.cloudmsg_souce = record.cloudSource;
  return notify;
}

// Makes only the part that differs by kind; GetMsgInfo fills in the rest. An unknown kind gives
// null.
Shared<MsgBase> MsgNotify::MakeRecord() const {
  if (messageType == static_cast<int>(MsgType::Text)) {
    auto text = Make<TextMsgData>();
    text->text = messageBody;
    return Shared<MsgBase>(text.Get());
  }
  if (messageType == static_cast<int>(MsgType::Image)) {
    auto picture = Make<PicMsgData>();
    picture->imageUrl = messageBody;
    picture->thumbnailUrl = smallPicture;
    return Shared<MsgBase>(picture.Get());
  }
  if (messageType != static_cast<int>(MsgType::Voice)) return nullptr;
  auto speech = MakeVoiceMsg(!attachText.empty(), messageBody, voiceDuration);
  // Recognised words have a place only in VRMsgData; for other speech the cast gives null and they
  // are left out.
  if (auto withWords = dynamic_cast<VRMsgData*>(speech.Get())) withWords->recognizeText = attachText;
  return Shared<MsgBase>(speech.Get());
}

Shared<MsgBase> MsgNotify::GetMsgInfo(bool channel) const {
  // Private talks ignore the channel named in the text.
  const auto type = channel ? DEF_CHAT::Type{ToInt(Sender.ChatType)} : DEF_CHAT::Type::Personal;
  auto msg = MakeRecord();
  if (!msg || !DEF_CHAT::IsChannel(type)) return nullptr;

  auto sender = Make<ChatPlayer>(Sender.UserId);
  // Compares ids of the voice service, not of the game, so it depends on userInfo being filled by
  // a login. It also decides the side on which the line stands.
  sender->IsMySelf = Sender.UserId == static_cast<std::uint32_t>(LoginDataManager::userInfo.UserId);
  sender->NickName = Sender.Name;
  sender->HeadIcon = Sender.HeadUrl;
  sender->Level = Sender.Level;
  sender->GameUID = Sender.GameUID;
  sender->FDegree = Sender.FDegree;
  sender->FDegreeForMe = Sender.FDegreeForMe;
  sender->Camp = Sender.Camp;
  sender->ChatType = Sender.ChatType;
  sender->FaceUrl = Sender.FaceUrl;

  msg->playerInfo = sender;
  msg->isLeft = !sender->IsMySelf;
  msg->ChatType = type;
  // RecTime is when the record is made here; SendTime is what the factory set.
  msg->RecTime = RefreshTimer::GetSyncTime();
  msg->SendTime = send_time;
  msg->ServerMsgIndex = MsgIndex;
  msg->CloudMsgId = cloudmsg_id;
  msg->CloudMsgSouce = cloudmsg_souce;
  msg->WildCard = WildCard;
  return msg;
}

// --- outgoing

std::string MsgNotify::PrivateExt(const ChatPlayer& sender) {
  return Join({sender.Level, sender.HeadIcon, sender.GameUID, CampTag(static_cast<int>(PLAYER::campType))}, ":");
}
// Adds the fifth and sixth field to the private form, for example ":2:photo" for channel 2.
std::string MsgNotify::ChannelExt(const ChatPlayer& sender, DEF_CHAT::Type channel) {
  return Join({PrivateExt(sender), ToText(static_cast<int>(channel)), sender.FaceUrl}, ":");
}

Voice::Speech MsgNotify::SpeechOf(const VoiceMsgData& msg, std::string ext) {
  return {.file = msg.voiceUrl, .seconds = msg.voiceDurationTime, .text = WordsOf(msg), .ext = std::move(ext)};
}

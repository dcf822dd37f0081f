/*
 * Builds the records for a chat line and for whoever says it. The Make functions pick the concrete
 * type, whose constructor fixes Type and draws a number; AsVoice and WordsOf find the way back
 * from the base by dynamic_cast. A text comes out with sender, side and times set, while speech
 * still needs its sender and channel from the caller.
 */
#include "features/chat/chat_message.h"

#include "app/refresh_timer.h"
#include "base/number.h"
#include "features/camps/camp_id.h"
#include "features/camps/camp_manager.h"
#include "features/chat/login_data_manager.h"
#include "player/actor_info.h"
#include "player/player.h"

const char* DEF_CHAT::NameOf(Type type) {
  // In the order of the enum, which starts at 1: Team is 4 and takes index 3.
  constexpr const char* Names[] = {"Camp", "System", "Notice", "Team", "Family", "Map", "All", "Personal"};
  return IsChannel(type) ? Names[static_cast<int>(type) - 1] : "";
}

std::string CampTag(int camp) { return CampId::IsCamp(camp) ? "camp" + ToText(camp) : ""; }

Shared<ChatPlayer> ChatPlayer::Myself() {
  auto me = Make<ChatPlayer>(static_cast<std::uint32_t>(LoginDataManager::userInfo.UserId));
  // Without a current actor the name, level, icon and uid stay empty; chat id, camp and photo are
  // filled all the same.
  if (auto info = PLAYER::CurrentActorInfo()) {
    me->NickName = info->name;
    me->Level = ToText(info->level);
    me->HeadIcon = info->hudIcon;
    me->GameUID = ToText(info->uid);
  }
  me->Camp = CampTag(static_cast<int>(PLAYER::campType));
  me->FaceUrl = PLAYER::faceUrl;
  return me;
}

void ChatPlayer::CopyInfo(const ChatPlayer& player) {
  NickName = player.NickName;
  HeadIcon = player.HeadIcon;
  Level = player.Level;
  GameUID = player.GameUID;
  FDegree = player.FDegree;
  FDegreeForMe = player.FDegreeForMe;
  Camp = player.Camp;
  ChatType = player.ChatType;
}

MsgBase::MsgBase(MsgType type) : Type(type) {
  static std::uint64_t idGen = 0;
  mId = ++idGen;
}
std::string MsgBase::Id() const { return "msg" + std::to_string(mId); }

Shared<MsgBase> MakeTextMsg(DEF_CHAT::Type channel, Shared<ChatPlayer> sender, std::string text, MsgSouce source) {
  auto msg = Make<TextMsgData>();
  msg->ChatType = channel;
  // Read before the next line moves the sender away.
  msg->isLeft = !sender->IsMySelf;
  msg->playerInfo = std::move(sender);
  msg->text = std::move(text);
  msg->Source = source;
  msg->SendTime = msg->RecTime = RefreshTimer::GetSyncTime();
  return Shared<MsgBase>(msg.Get());
}

Shared<VoiceMsgData> MakeVoiceMsg(bool withWords, std::string voiceUrl, std::uint32_t seconds) {
  auto msg = withWords ? Shared<VoiceMsgData>(Make<VRMsgData>().Get()) : Make<VoiceMsgData>();
  msg->voiceUrl = std::move(voiceUrl);
  msg->voiceDurationTime = seconds;
  return msg;
}

Shared<VoiceMsgData> AsVoice(const Shared<MsgBase>& msg) {
  return Shared<VoiceMsgData>(dynamic_cast<VoiceMsgData*>(msg.Get()));
}

const std::string& WordsOf(const MsgBase& msg) {
  // Static, because a reference to it is returned. The other two results live only as long as the
  // message.
  static const std::string none;
  if (auto text = dynamic_cast<const TextMsgData*>(&msg)) return text->text;
  if (auto speech = dynamic_cast<const VRMsgData*>(&msg)) return speech->recognizeText;
  return none;
}

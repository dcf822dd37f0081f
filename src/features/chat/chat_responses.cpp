// The zone server's messages about the chat.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "features/chat/channel_rules.h"
#include "features/chat/chat_manager.h"
#include "features/chat/tab_channel_data_manager.h"
#include "features/chat/tab_p2p_data_manager.h"
#include "net/messages/chat.h"
#include "ui/notices.h"

namespace NET::GAME_RES {

// Source is what OnTextChatMsg picks the queue by, and only the Personal channel gives P2P_Online.
// The sender's chat id stays 0, as only the game uid is taken from the server's record.
static Shared<MsgBase> ParseChatMsg(const PKS_ZC_CHAT_INFO& info) {
  auto sender = Make<ChatPlayer>();
  sender->IsMySelf = false;
  sender->NickName = info.name;
  sender->HeadIcon = info.hardFace;
  sender->Level = ToText(info.level);
  sender->GameUID = ToText(info.uid);
  sender->FaceUrl = info.faceUrl;
  sender->Camp = CampTag(info.camp);
  const DEF_CHAT::Type channel{info.chatChannel};
  const bool isPrivate = channel == DEF_CHAT::Type::Personal;
  return MakeTextMsg(channel, sender, info.content, isPrivate ? MsgSouce::P2P_Online : MsgSouce::Channel_Online);
}

void OnTextChatMsg(const PKS_ZC_CHAT_LIST& m) {
  for (auto& info : m.list) {
    // Applies to private and channel lines alike, and skips just this one; the rest of the list is
    // still delivered.
    if (BlockList::Has(info.uid)) continue;
    auto msg = ParseChatMsg(info);
    if (msg->Source == MsgSouce::P2P_Online) tabP2PDataManager::QueueNotify(msg, true);
    else TabChannelDataManager::QueueNotify(msg, true);
  }
}

void OnChat(const PKS_ZC_CHAT&) {}  // an older form of a line, which names no channel

void OnEmoticon(const PKS_ZC_EMOTICON& m) {
  // Without an actor for this id nothing is played.
  if (auto actor = CharacterManager::GetActor(m.character_instance_id)) actor->PlayEmoticon(m.emot_id);
}
void OnEmoticonList(const PKS_ZC_EMOTICONLIST& m) {
  for (auto& one : m.emoticonList) OnEmoticon(one);
}
void OnPose(const PKS_ZC_POSE& m) {
  if (auto actor = CharacterManager::GetActor(m.character_instance_id)) actor->PlayPose(m.pose_id);
}

void OnSpeaker(const PKS_ZC_USE_SPEAKER& m) {
  constexpr std::pair<int, const char*> Refusals[] = {
      {25, "Diamond not enough"}, {33, "Don't use speaker"}, {34, "No item"}, {35, "Speaker content too long"}};
  // A refusal is shown and ends here, so BroadcastIsOut isn't reached: 34 shows "No item". A
  // result outside the table counts as confirmation, also when the broadcast is somebody else's
  // and the server sends it to everybody.
  for (auto [result, text] : Refusals)
    if (m.result == result) return UI::FloatingBox(text);
  ChannelRules::BroadcastIsOut();
}

void OnForbitTalk(const PKS_ZC_SILENCE& m) { UI::FloatingBox(Format(TEXT::MESSAGE("ForbitTalk"), m.reason, m.time)); }

}  // namespace NET::GAME_RES

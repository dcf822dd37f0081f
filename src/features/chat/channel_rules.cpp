/*
 * Decides whether the player may speak in a channel now, and handles the paid broadcast of the
 * Notice channel. A text there is not sent as a chat line: OfferBroadcast asks the server and
 * keeps the text in channel.Broadcast, until BroadcastIsOut shows it or TakeUnsaid takes it back.
 * Other channels need only membership and the pause between messages.
 */
#include "features/chat/channel_rules.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/platform/voice.h"
#include "features/camps/camp_manager.h"
#include "features/chat/chat_manager.h"
#include "features/chat/input_module.h"
#include "features/chat/tab_channel_data_manager.h"
#include "features/family/family_manager.h"
#include "features/teams/team_manager.h"
#include "net/messages/chat.h"
#include "net/questions.h"
#include "net/requests/chat.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/inventory.h"
#include "ui/message_box.h"
#include "ui/notices.h"

namespace ChannelRules {
namespace {

// Returns false so that a condition can be followed by || Refuse(...), which shows the message
// only when the condition fails.
bool Refuse(std::string_view messageKey) {
  UI::FloatingMessage(messageKey);
  return false;
}

bool MaySpeakIn(DEF_CHAT::Type channel) {
  using enum DEF_CHAT::Type;
  switch (channel) {
    case Camp: return PLAYER::IsAlreadyJoin() || Refuse("NeedJoinCamp");
    case Team: return TeamManager::myTeam || Refuse("NeedJoinTeam");
    case Family: return FamilyManager::RealTimeFamilyId != -1 || Refuse("NeedJoinFamily");
    case System:
    case All: return Refuse("ChatForbidden");
    case Personal: return PLAYER::IsAlreadyJoin();  // no tab leads here
    default: return true;
  }
}

float PauseOf(const ChannelInfo& channel) {
  return DataListManager::inst.GetData("ChatConfig", DEF_CHAT::NameOf(channel.Type) + std::string("Delta"))
      .GetFloat("Delta");
}
bool IsPausing(const ChannelInfo& channel) {
  // A broadcast without its outcome blocks the channel however long ago it was sent.
  if (!channel.Broadcast.empty()) return true;
  const double passed = (RefreshTimer::GetSyncTime() - channel.mLastSend).TotalSeconds();
  // With a pause of 10 seconds, 4 passed seconds still block; −3 don't, so a clock put back can't
  // lock the channel.
  return passed >= 0 && passed < PauseOf(channel);  // the clock may have been put back
}

Shared<Share::CardInfo> FindHorn() {
  constexpr int Horn = 104;
  for (auto& [uid, card] : PLAYER::inven)
    if (card->Type == Share::Consumable && card->ItemType == Horn && card->pileNum >= 1) return card;
  return nullptr;
}

void OfferBroadcast(ChannelInfo& channel, const std::string& text) {
  constexpr int Longest = 25;
  if (TextLength(text) > Longest) return UI::FloatingMessage("SpeakerContentTooLong");
  // The text is copied because the message box may answer after this function has returned; the
  // channel is held by reference and must outlive the box.
  auto broadcast = [&channel, text](std::uint64_t hornUid) {
    NET::GAME_REQ::Requeset_Speaker(text, hornUid, ChatPlayer::Myself()->HeadIcon);
    channel.mLastSend = RefreshTimer::GetSyncTime();
    channel.Broadcast = text;
  };
  if (auto horn = FindHorn()) return broadcast(horn->uid);

  const int cost = ConstConfig().GetInt("SpeakerCost");
  // Checked before the question, so a player who can't pay isn't asked to.
  if ((*PLAYER::Currrencise())[CurrenciesType::Diamond] < cost) return UI::FloatingMessage("SpeakerNoDiamon");
  UI::MessageBoxInfo1(Format(TEXT::MESSAGE("SpeakerDiamon"), cost), "MESSAGE_YES", "MESSAGE_NO", false, "UI",
                      Bind(&ChatManager::Inst(), [broadcast](bool isYes) {
                        // No horn is used up here, so 0 goes in place of its uid.
                        if (isYes) broadcast(0);
                      }));
}

}  // namespace

bool VoiceCheck(const ChannelInfo& channel) {
  return channel.Type == DEF_CHAT::Type::Notice ? Refuse("ChatForbiddenVoice") : MaySpeakIn(channel.Type);
}

bool TextCheck(ChannelInfo& channel, const std::string& text) {
  if (channel.Type != DEF_CHAT::Type::Notice) return MaySpeakIn(channel.Type);
  // True passes the text on to the checks that follow, such as DeltaCheck, which tells the player
  // about the pause.
  if (text.empty() || IsPausing(channel)) return true;  // later checks refuse these
  OfferBroadcast(channel, text);
  // False even when the broadcast was sent, so the text doesn't also go out as an ordinary line.
  return false;
}

void BroadcastIsOut() {
  auto& chats = ChatManager::Inst();
  auto& channel = chats.Channel(DEF_CHAT::Type::Notice);
  // Taking the text out ends the block in IsPausing and keeps a second call from showing the line
  // twice.
  const std::string text = std::exchange(channel.Broadcast, {});
  if (text.empty()) return;
  if (chats.Input) chats.Input->SetRecent(text);
  const auto line = MakeTextMsg(channel.Type, ChatPlayer::Myself(), text);
  TabChannelDataManager::QueueNotify(line, true);
  TabChannelDataManager::SendChannelMessage(line, channel);
}

std::string TakeUnsaid(ChannelInfo& channel) {
  // While the request is still open the text may yet be broadcast, so it isn't given back.
  if (channel.Broadcast.empty() || NET::IsAsked(PKS_CZ_USE_SPEAKER::messageId)) return "";
  return std::exchange(channel.Broadcast, {});
}

bool DeltaCheck(ChannelInfo& channel) {
  if (IsPausing(channel)) {
    UI::FloatingBox(Format(TEXT::MESSAGE("InputDelta"), PauseOf(channel)));
    return false;
  }
  // Passing the check starts the next pause, so call it once for each message: a second call right
  // after it would be refused.
  channel.mLastSend = RefreshTimer::GetSyncTime();
  return true;
}

bool CanTravel(bool isText) {
  // Text doesn't go over the voice service, so only speech depends on its connection.
  if (isText || Voice::Current().connected) return true;
  UI::FloatingBox("当前没有网络; 发送失败");
  return false;
}

}  // namespace ChannelRules

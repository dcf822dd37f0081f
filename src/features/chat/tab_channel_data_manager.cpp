/*
 * Carries the messages of the channels in both directions. What comes in goes through QueueNotify,
 * which files it in the history and spreads it over the queues of its channel, of All and of the
 * HUD, where it waits until a reader takes it. What goes out is split by kind, voice to the voice
 * service and text to the game server, and its states are told through the callback. A message is
 * saved to the history once it has succeeded.
 */
#include "features/chat/tab_channel_data_manager.h"

#include "base/log.h"
#include "features/chat/chat_manager.h"
#include "features/chat/msg_notify.h"
#include "features/chat/resend_manager.h"
#include "features/family_war/family_battle_manager.h"
#include "features/family_war/panel_family_battle.h"
#include "net/requests/chat.h"
#include "ui/ui.h"

namespace TabChannelDataManager {

ChatRecord chatHistory;
static MsgQueue notifyQueue, fbQueue;

// --- receiving

static void OnChannelMessageNotify(const Voice::Message& message) {
  auto msg = YunvaChannelMessageNotify::GetNotifyByMessage(message).GetMsgInfo(true);
  if (!msg || msg->Type == MsgType::Text) return;  // texts come from the zone server alone
  msg->Source = MsgSouce::Channel_Online;
  QueueNotify(msg, true);
}
void Init() { Voice::On().channelMessage += OnChannelMessageNotify; }

static void CheckFamilyBattleVoice(const Shared<MsgBase>& msg) {
  if (!msg->IsVoice() || !FamilyBattleManager::isInFamilyWar() || FamilyBattleManager::IsAudience) return;
  auto war = UI::GetPanelExist<Panel_FamilyBattle>();
  if (!war || !war->IsVisible()) return;
  // Room is made even while listening is disabled; the message itself is then left out.
  fbQueue.MakeRoom(ChatShowCnt("FBShowCnt"));
  if (war->VBState != Panel_FamilyBattle::VoiceBtnState::ListenDisable) fbQueue.Add(msg);
}

void QueueNotify(Shared<MsgBase> notify, bool addLast) {
  // Anything that is not of a channel is dropped whole and does not reach the history either.
  if (!DEF_CHAT::IsChannel(notify->ChatType)) return;
  chatHistory.File(notify, addLast);
  for (auto type : {notify->ChatType, DEF_CHAT::Type::All}) {
    auto& channel = ChatManager::Inst().Channel(type);
    channel.Unread.Add(notify, channel.MaxShowCnt());
  }
  notifyQueue.MakeRoom(ChatShowCnt("Front"));
  // Daily_Normal messages are kept from the HUD, but they are in the history and the channels by
  // now.
  if (notify->Source != MsgSouce::Daily_Normal) notifyQueue.Add(notify);
  CheckFamilyBattleVoice(notify);
}

int UnReadCount() { return notifyQueue.Count(); }
MsgList NotifyList() { return notifyQueue.TakeAll(); }
MsgList FBVoiceList() { return fbQueue.TakeAll(); }

void SaveToHistory(Shared<MsgBase> msg) { chatHistory.SaveToHistory(std::move(msg), false, true); }
void ClearHistory() { chatHistory.History.clear(); }
void Clear() {
  ClearHistory();
  notifyQueue = fbQueue = {};
}

// --- sending

static int SendChannelTextMessage(const std::string& msg, const std::string& hudIcon, DEF_CHAT::Type channel,
                                  const Voice::OnAnswer& cb) {
  NET::GAME_REQ::Chat(msg, static_cast<int>(channel), hudIcon, 0);
  // Reports at once with an empty answer, without waiting for the server, so the completion runs
  // before this function returns.
  cb({});
  return 0;
}

static int sendChannelMessage(const Shared<MsgBase>& msg, const Voice::OnAnswer& completion, ChannelInfo& channel) {
  // The given channel overrules the type that the message had, and Resend later finds the channel
  // by this value.
  msg->ChatType = channel.Type;
  const std::string ext = MsgNotify::ChannelExt(*msg->playerInfo, channel.Type);
  LogInfo((completion ? "SendChannelMessage===2 extStr:" : "SendChannelMessage===1 extStr:") + ext);
  if (auto speech = AsVoice(msg))
    return Voice::Current().SendToChannel(channel.WildCard, MsgNotify::SpeechOf(*speech, ext), completion);
  // Neither voice nor text: nothing is sent, and the -1 becomes a NetError in the caller that has
  // a callback.
  if (msg->Type != MsgType::Text) return -1;
  return SendChannelTextMessage(WordsOf(*msg), msg->playerInfo->HeadIcon, channel.Type, completion);
}

static void OnSendResp(const Voice::Answer& answer, const Shared<MsgBase>& msg, bool needTimeOut,
                       const SendCallback& callback) {
  // Returns before the wait is stopped, so after an error the message stays queued and can be sent
  // again on a reconnect.
  if (answer.result != 0) return callback(SendState::NetError);
  // If the answer comes after the wait has timed out, the callback hears Resended and then
  // Success.
  if (needTimeOut && !ResendManager::StopChannelDelay(msg)) callback(SendState::Resended);
  callback(SendState::Success);
  SaveToHistory(msg);
}

void SendChannelMessage(Shared<MsgBase> msg, bool needTimeOut, SendCallback callback, ChannelInfo& channel) {
  LogInfo("==== SendWorldMessage ==== ");
  callback(SendState::Sending);
  // Has to come before the sending. A text is answered inside the call, and a wait begun after
  // that would find no answer to stop it and would time out.
  if (needTimeOut) ResendManager::QueueChannelDelay(msg);
  auto completion =
      Bind(msg.Get(), [=](const Voice::Answer& answer) { OnSendResp(answer, msg, needTimeOut, callback); });
  if (sendChannelMessage(msg, completion, channel) != 0) callback(SendState::NetError);
}

int SendChannelMessage(Shared<MsgBase> msg, ChannelInfo& channelInfo) {
  return sendChannelMessage(msg, nullptr, channelInfo);
}

}  // namespace TabChannelDataManager

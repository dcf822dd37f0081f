/*
 * Carries private chat between the voice service, the chatter list and the game server. An
 * incoming message that isn't text is filed in the history, added to its sender's unread ones and,
 * if spoken, queued for automatic playing. Outgoing speech goes to the voice service and text to
 * the game server, yet both end in the same answer callback, which moves the send state on and
 * saves the message after a success.
 */
#include "features/chat/tab_p2p_data_manager.h"

#include "base/format.h"
#include "base/log.h"
#include "base/number.h"
#include "features/chat/chat_manager.h"
#include "features/chat/msg_notify.h"
#include "features/chat/resend_manager.h"
#include "net/requests/chat.h"

namespace tabP2PDataManager {

ChatRecord chatHistory;
void SaveToHistory(Shared<MsgBase> msg) { chatHistory.SaveToHistory(std::move(msg), false, true); }

// --- receiving

static void OnP2PMessageNotify(const Voice::Message& message) {
  auto msg = YunvaChatFriendNotify::GetChatFriendNotify(message).GetMsgInfo(false);
  if (!msg || msg->Type == MsgType::Text) return;  // texts come from the zone server alone
  msg->Source = MsgSouce::P2P_Online;
  QueueNotify(msg, true);
  QueueToAutoPlay(msg);
}
void Init() { Voice::On().privateMessage += OnP2PMessageNotify; }

void QueueNotify(Shared<MsgBase> notify, bool addLast) {
  int uid;
  // Chatters are found by their numeric id, so a message whose GameUID isn't a number is dropped
  // before anything is filed.
  if (!TryParse(notify->playerInfo->GameUID, uid)) return;
  chatHistory.File(notify, addLast);
  auto& chats = ChatManager::Inst();
  // This goes before FindChatter, whose result is used without a check: a first message has to
  // create its chatter.
  chats.AddChatter(*notify);
  auto chat = chats.FindChatter(uid);
  chat->Unread.Add(notify, chats.Channel(DEF_CHAT::Type::Personal).MaxShowCnt());
  ++chat->EventNum;
  chat->TimeStamp = notify->RecTime;
  chat->IsOnline = true;
  chats.ChattersChanged();
}

void QueueToAutoPlay(const Shared<MsgBase>& target) {
  if (auto speech = AsVoice(target)) ChatManager::Inst().PersonAutoPlayQ.QueueToAutoPlay(speech);
}

// --- sending

static void SendP2PTextMessage(int uid, const std::string& text, const std::string& hudIcon,
                               const Voice::OnAnswer& cb) {
  LogInfo(Format("P2P SendMsg {0} text {1}", uid, text));
  NET::GAME_REQ::Chat(text, static_cast<int>(DEF_CHAT::Type::Personal), hudIcon, uid);
  cb({});
}

static void sendP2PMessage(const ChatPlayer& chatOp, const Shared<MsgBase>& msg, const Voice::OnAnswer& completion) {
  if (auto spoken = AsVoice(msg)) {
    auto speech = MsgNotify::SpeechOf(*spoken, MsgNotify::PrivateExt(*msg->playerInfo));
    speech.flag = msg->Id();
    Voice::Current().SendToUser(chatOp.YunvaId, speech, completion);
  } else if (int uid; msg->Type == MsgType::Text && TryParse(chatOp.GameUID, uid)) {
    SendP2PTextMessage(uid, WordsOf(*msg), ChatPlayer::Myself()->HeadIcon, completion);
  }
}

void SendP2PMessage(Shared<ChatPlayer> chatOp, Shared<MsgBase> msg, bool needTimeOut, SendCallback callback) {
  msg->ChatType = DEF_CHAT::Type::Personal;
  msg->chatOp = chatOp;
  callback(SendState::Sending);
  // The delay has to be queued before the message is sent, because a text is answered inside
  // sendP2PMessage and that answer already looks for the delay to stop.
  if (needTimeOut) ResendManager::QuequeP2PDelay(msg);
  sendP2PMessage(*chatOp, msg, Bind(msg.Get(), [=](const Voice::Answer& answer) {
    if (answer.result != 0) return callback(SendState::NetError);
    // If there is no delay left to stop, the callback hears Resended first and Success right after
    // it.
    if (needTimeOut && !ResendManager::StopP2PDelay(msg)) callback(SendState::Resended);
    callback(SendState::Success);
    SaveToHistory(msg);
  }));
}

}  // namespace tabP2PDataManager

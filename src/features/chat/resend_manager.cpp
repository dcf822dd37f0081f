/*
 * Keeps the messages that wait for an answer in two queues, one for channels and one for private
 * talks, with a countdown for each message. The sender begins a wait and stops it when the answer
 * comes; if the time runs out first, the message is marked as given up and its row is told. When
 * the voice service reconnects, the queues are emptied from the oldest on and their messages sent
 * again, up to the first that was given up.
 */
#include "features/chat/resend_manager.h"

#include "app/game_manager.h"
#include "engine/core/component.h"
#include "engine/core/frame.h"
#include "engine/platform/voice.h"
#include "features/chat/chat_manager.h"
#include "features/chat/tab_channel_data_manager.h"
#include "features/chat/tab_p2p_data_manager.h"

Routine MonoTimer::TimeOut(float timeOut, Callback<void()> onTimeOut, Callback<void(int)> onTiming) {
  // Holds the timer while the routine is suspended, even if its owner lets go of it meanwhile.
  const Shared<MonoTimer> alive(this);
  waitForTimeOut = true;
  // The start value is told as it is and later ones are rounded up: 60, then 60 for 59.98, and 1
  // for 0.4.
  for (int shown = static_cast<int>(timeOut); timeOut > 0; shown = static_cast<int>(timeOut) + 1) {
    if (!waitForTimeOut) co_return;
    onTiming(shown);
    co_await NextFrame();
    timeOut -= Time::Frame();
  }
  onTimeOut();
}

namespace ResendManager {
namespace {

struct DelayMsg : Tracked {
  Shared<MsgBase> msg;
  bool timeOut = false;
  Shared<MonoTimer> timer = Make<MonoTimer>();

  void OnTimeOut() {
    timeOut = true;
    msg->sendCallback(SendState::TimeOut);
  }
};

class SendWaits {
 public:
  void Begin(Shared<MsgBase> msg) {
    if (auto earlier = Find(msg)) End(earlier);  // the player has sent it again
    auto wait = Make<DelayMsg>();
    wait->msg = std::move(msg);
    GameManager::Host().Start(wait->timer->TimeOut(MAX_WAIT_TIME, Bind(wait.Get(), &DelayMsg::OnTimeOut)));
    m_waits.push_back(wait);
  }
  bool Stop(const Shared<MsgBase>& msg) {
    auto wait = Find(msg);
    // A wait that has timed out stays in the list, which is how a late answer is recognised. A
    // message without a wait counts as in time.
    if (wait && wait->timeOut) return false;
    if (wait) End(wait);
    return true;
  }
  bool ResendAll() {  // false: it stopped at a message that was given up
    while (!m_waits.empty()) {
      auto wait = m_waits.front();
      // Removed before the check, so a given-up message leaves the queue too. With A, B given up
      // and C waiting, A is sent, B is dropped and C stays. The resend asks for no new wait, so
      // the loop comes to an end.
      End(wait);
      if (wait->timeOut) return false;
      Resend(wait->msg, false, TellingRowOf(wait->msg));
    }
    return true;
  }
  void Clear() {
    while (!m_waits.empty()) End(m_waits.back());
  }

 private:
  Shared<DelayMsg> Find(const Shared<MsgBase>& msg) const {
    auto found = std::ranges::find_if(m_waits, [&](auto& wait) { return wait->msg == msg; });
    return found == m_waits.end() ? nullptr : *found;
  }
  // Taken by value, because Clear passes an element of the very list from which it is removed.
  void End(Shared<DelayMsg> wait) {
    wait->timer->StopTimer();
    m_waits.Remove(wait);
  }
  List<Shared<DelayMsg>> m_waits;  // the oldest first
};
SendWaits channelQ, p2pQ;

void OnReconnectNotify() {
  if (channelQ.ResendAll()) p2pQ.ResendAll();
}

}  // namespace

void Init() { Voice::On().reconnected += OnReconnectNotify; }
void QueueChannelDelay(Shared<MsgBase> msg) { channelQ.Begin(std::move(msg)); }
void QuequeP2PDelay(Shared<MsgBase> msg) { p2pQ.Begin(std::move(msg)); }
bool StopChannelDelay(const Shared<MsgBase>& msg) { return channelQ.Stop(msg); }
bool StopP2PDelay(const Shared<MsgBase>& msg) { return p2pQ.Stop(msg); }
void Clear() {
  channelQ.Clear();
  p2pQ.Clear();
}

void Resend(Shared<MsgBase> msg, bool needTimeOut, SendCallback callback) {
  if (msg->ChatType == DEF_CHAT::Type::Personal)
    tabP2PDataManager::SendP2PMessage(msg->chatOp, msg, needTimeOut, callback);
  else
    TabChannelDataManager::SendChannelMessage(msg, needTimeOut, callback, ChatManager::Inst().Channel(msg->ChatType));
}

SendCallback TellingRowOf(const Shared<MsgBase>& msg) {
  return Bind(msg.Get(), [line = msg.Get()](SendState state) { line->sendCallback(state); });
}

}  // namespace ResendManager

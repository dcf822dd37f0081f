#pragma once
#include "engine/core/routine.h"
#include "features/chat/chat_message.h"

// Watches over lines that are on their way: tells their rows when they take too long, and sends them once more when the
// voice service has its connection back.
namespace ResendManager {

inline constexpr float MAX_WAIT_TIME = 120;

void Init();  // listens to the voice service
void QueueChannelDelay(base::Shared<MsgBase> msg);
void QuequeP2PDelay(base::Shared<MsgBase> msg);
// The line arrived. False if it had been given up.
bool StopChannelDelay(const base::Shared<MsgBase>& msg);
bool StopP2PDelay(const base::Shared<MsgBase>& msg);
void Clear();  // nothing is watched or sent again any more

void Resend(base::Shared<MsgBase> msg, bool needTimeOut, SendCallback callback);  // the way that it took before
SendCallback TellingRowOf(const base::Shared<MsgBase>& msg);                      // whichever shows it by then

}  // namespace ResendManager

// A countdown, to be made with Make:   Start(timer->TimeOut(60, Bind(this, &Owner::OnTimeOut)));
class MonoTimer : public base::Tracked {
 public:
  // Tells onTiming the whole seconds that are left, every frame.
  engine::Routine TimeOut(float timeOut, base::Callback<void()> onTimeOut,
                          base::Callback<void(int)> onTiming = nullptr);
  void StopTimer() { waitForTimeOut = false; }  // too late in the frame in which the time runs out

 private:
  bool waitForTimeOut = false;
};

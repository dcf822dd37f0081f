/*
 * Sends chat lines, speaker messages, emoticons, poses and commands. Emoticons and poses each pass
 * a timer first, and a call that comes too soon is dropped, not queued. Commands and operations
 * also hand a callback on to Send.
 */
#include "net/requests/chat.h"

#include "base/clock.h"
#include "base/text.h"
#include "net/messages/chat.h"
#include "net/net.h"

namespace NET::GAME_REQ {
namespace {

// At most one emoticon and one pose every half second.
class Pause {
 public:
  // Only a pass moves m_last, so refused calls do not lengthen the wait. After a pass at 10.0,
  // calls at 10.3 and 10.5 are refused and one at 10.6 passes.
  bool Passed() {
    const double now = Clock::Current().Seconds();
    if (now - m_last <= 0.5) return false;
    m_last = now;
    return true;
  }

 private:
  // Starts at the creation time, so the first half second after that is refused too.
  double m_last = Clock::Current().Seconds();
};
// Two objects, so that an emoticon does not hold back a pose.
Pause lastEmoticon, lastPose;

}  // namespace

void Emoticon(int id) {
  if (lastEmoticon.Passed()) Send(PKS_CZ_EMOTICON{.emot_id = id});
}
void Pose(int id) {
  if (lastPose.Passed()) Send(PKS_CZ_POSE{.pose_id = id});
}
void Chat(const std::string& message, int channel, const std::string& hudFace, int uid) {
  Send(PKS_CZ_CHAT{.chatChannel = channel, .hardFace = hudFace, .content = message, .param = uid});
}
void Requeset_Speaker(const std::string& content, std::uint64_t itemUid, const std::string& hud) {
  Send(PKS_CZ_USE_SPEAKER{.itemUid = itemUid, .content = content, .hardFace = hud});
}
void Request_Command(const std::string& command, Callback_Request callback) {
  // Empty parts are dropped: "a~~b" gives function a with the single argument b, and "~" gives no
  // parts, so nothing is sent and the callback is not handed on.
  auto parts = Split(command, "~", EmptyParts::Drop);
  if (parts.empty()) return;
  PKS_CZ_Command message{.functionName = parts[0]};
  message.args.assign(parts.begin() + 1, parts.end());
  Send(message, std::move(callback));
}
void Request_Operation(int operationNum, Callback_Request callback) {
  Send(PKS_CZ_Operation{.operationNum = operationNum}, std::move(callback));
}

}  // namespace NET::GAME_REQ

#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "engine/core/object.h"
#include "net/subjects.h"
#include "net/wire.h"

struct SocketData;

// What the server has been asked and hasn't answered yet.
// - What costs isn't asked again before it is answered or lost, for 30 s at most; what a tap has asked for and is free,
//   for 10 s. That clock stands still while the line is lost or the server silent. What another player decides may be
//   asked again at any time.
// - Who taps again because nothing happens sees the wait sign. Another thing or another number is another request.
// - What is lost is forgotten, so that the player may ask anew. The protocol says what that is.
// - The answer to a later tap settles what was asked for before it, and an arrival in another zone what was asked for
//   in the last one: it isn't held any longer, and nobody waits for it.
// - A button whose tap has asked for something rests until the answer, for 3 s at most, and a moment after a late one.
//   What has opened the screen of a payment rests with it: many such screens go with the tap.
// - Who presses the back key, or closes a window, doesn't wait any more: what an answer would open for the player stays
//   closed.
namespace NET {

bool Ask(const wire::Schema& type, const SocketData& request);  // before it is sent; false: it must not be
std::vector<SocketData> Unanswered();                           // in this zone, of what is free
void EndSilence(double seconds);                                // the server has spoken again, after so long
void ForgetAllBut(std::span<const SocketData> requests);        // these go out now, once more or late. All else is lost

// Its answer may still come. Of a request that has no body, or whose kind can only be open once, the id is enough.
bool IsAsked(std::uint32_t request, std::optional<std::string_view> body = {});
template <class Request>
bool IsAsked(const Request& request) {
  return IsAsked(Request::messageId, wire::Encode(request));
}

// Many answers don't say which thing they are about. A request that is made while one of these exists is kept together
// with its `what`, and isn't made again before it is answered or lost.
class AskingAbout {
 public:
  explicit AskingAbout(int what);
  ~AskingAbout();
  AskingAbout(const AskingAbout&) = delete;
  static std::optional<int> Now();
};
std::optional<int> AnsweredAbout();  // for the handler of the answer; none when nobody has asked, or has said it

// What the answer that is being handled belongs to.
struct Answered {
  std::optional<int> about;
  bool isLeft = false, isOvertaken = false;
  Ref<Object> tapped;
};

// While an answer is being handled.
class Answering {
 public:
  explicit Answering(std::uint32_t message, std::string_view body = "");
  ~Answering();
  Answering(const Answering&) = delete;

 private:
  Answered m_outer;  // the client's own battles answer within a request
  std::vector<std::unique_ptr<Memory>> m_subjects;
};

bool LeaveQuestions();  // all but those of this tap; false when no button was resting
bool IsAnswerLeft();    // the one that is being handled. Screens ask UI::IsWanted
bool IsOvertaken();     // likewise: the player has asked for another one of its kind since, and wants to see that
Ptr<Object> AskedBy();  // likewise: the button, while it is there

}  // namespace NET

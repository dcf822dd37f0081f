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

// Requests that the server hasn't answered yet, and the buttons whose taps made them.
// - A request that costs something isn't repeated until it has been answered or lost, for 30 s at most. For a free one
//   made by a tap it is 10 s, unless another player decides about it. These times don't run while the connection is
//   lost or the server silent. A request with another item or number in it is a different one.
// - A player who taps again because nothing happens sees the wait sign.
// - A lost request is forgotten, so that the player may repeat it. The protocol decides which requests are lost.
// - The answer to a tap also settles earlier requests, and arriving in another zone those made in the last one: they
//   may be repeated, and nobody waits for their answers.
// - A button whose tap made a request ignores taps until the answer comes, for 3 s at most, and for a moment after a
//   late answer. So does the button that opened a payment's screen, as many such screens close with the tap.
// - After the back key, or closing a window, the player no longer waits: answers then open no screens.
namespace NET {

bool Ask(const wire::Schema& type, const SocketData& request);  // call this before sending; false: don't send it
std::vector<SocketData> Unanswered();                           // free ones made in this zone, without AskingAbout
void EndSilence(double seconds);                                // the server speaks again after so long
void ForgetAllBut(std::span<const SocketData> requests);        // sent now, again or late; all others are lost

// Whether the answer to this request may still come. Without a body, any request with that id counts.
bool IsAsked(std::uint32_t request, std::optional<std::string_view> body = {});
template <class Request>
bool IsAsked(const Request& request) {
  return IsAsked(Request::messageId, wire::Encode(request));
}

// Many answers don't say what they are about. A request made while an AskingAbout exists is stored with its `what`, and
// isn't repeated until it has been answered or lost.
class AskingAbout {
 public:
  explicit AskingAbout(int what);
  ~AskingAbout();
  AskingAbout(const AskingAbout&) = delete;
  static std::optional<int> Now();
};
std::optional<int> AnsweredAbout();  // for the answer's handler: the request's `what`; may be empty

// The request whose answer is being handled.
struct Answered {
  std::optional<int> about;
  bool isLeft = false, isOvertaken = false;
  Ref<Object> tapped;
};

// Exists while an answer is being handled.
class Answering {
 public:
  explicit Answering(std::uint32_t message, std::string_view body = "");
  ~Answering();
  Answering(const Answering&) = delete;

 private:
  Answered m_outer;  // the client's own battles answer within a request
  std::vector<std::unique_ptr<Memory>> m_subjects;
};

bool LeaveQuestions();  // the player stops waiting, except for requests of this tap; false if no button was waiting
bool IsAnswerLeft();    // the player no longer waits for the answer being handled; screens use UI::IsWanted instead
bool IsOvertaken();     // that answer is out of date: the player has made another request of its kind since
Ptr<Object> AskedBy();  // the button that was tapped for that answer, or null

}  // namespace NET

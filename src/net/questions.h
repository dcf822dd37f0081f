#pragma once
#include <cstdint>

namespace wire {
struct Schema;
}

// What the server has been asked and hasn't answered yet.
// - A button whose tap has asked for something rests until the answer, for 3 s at most. So nobody pays twice on a slow
//   line. A lost connection wakes none: what was asked is sent again, unless that might pay twice.
// - Who presses the back key doesn't wait any more: what an answer would open for the player stays closed.
namespace NET {

void NoteQuestion(const wire::Schema& request);  // it is being sent

// While an answer is being handled.
class Answering {
 public:
  explicit Answering(std::uint32_t message);
  ~Answering();
  Answering(const Answering&) = delete;

 private:
  bool m_outer;  // the client's own battles answer within a request
};

bool LeaveQuestions();  // the back key; false when no button was resting
bool IsAnswerLeft();    // the one that is being handled. Screens ask UI::IsWanted

}  // namespace NET

#pragma once
#include <cstdint>

namespace wire {
struct Schema;
}

// A button whose tap has asked the server for something rests until the answer, for 3 s at most. So nobody pays twice
// on a slow line. A lost connection wakes none: what was asked is sent again, unless that might pay twice.
namespace NET {

void RestUntilAnswered(const wire::Schema& request);  // the button that is being tapped, if this comes from one
void WakeForAnswer(std::uint32_t message);

// The back key: the player doesn't wait any more for what its taps have asked for. False when nothing was asked.
bool LeaveQuestions();
// The answer that is being handled is one of those. What it would open for the player stays closed.
bool IsAnswerLeft();

}  // namespace NET

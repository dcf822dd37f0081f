#pragma once
#include <cstdint>

namespace wire {
struct Schema;
}

// A button whose tap has asked the server for something rests until the answer, for 3 s at most. So nobody pays twice
// on a slow line. A lost connection wakes none: what was asked is sent again.
namespace NET {

void RestUntilAnswered(const wire::Schema& request);  // the button that is being tapped, if this comes from one
void WakeForAnswer(std::uint32_t message);

}  // namespace NET

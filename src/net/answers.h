#pragma once
#include <cstdint>
#include <vector>

namespace wire {
struct Schema;
}

namespace NET {

std::vector<std::uint32_t> AnswersTo(
    const wire::Schema& request);  // the messages that may answer it; none: nobody waits

}  // namespace NET

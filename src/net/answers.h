#pragma once
#include <cstdint>
#include <vector>

struct SocketData;
namespace wire {
struct Schema;
}

namespace NET {

// The messages that may answer it; none: nobody waits.
std::vector<std::uint32_t> AnswersTo(const wire::Schema& type, const SocketData& request);

}  // namespace NET

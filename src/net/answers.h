#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

struct SocketData;
namespace wire {
struct Schema;
}

namespace NET {

// The messages that may answer it; none: nobody waits.
std::vector<std::uint32_t> AnswersTo(const wire::Schema& type, const SocketData& request);

// One of these messages: it may be news of another player, or of another quest.
bool MayAnswer(const SocketData& request, std::uint32_t message, std::string_view body);

// Another player decides, and may think about it for long.
bool IsUpToAnother(std::uint32_t request);

}  // namespace NET

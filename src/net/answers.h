#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

struct SocketData;
namespace wire {
struct Schema;
}

namespace NET {

// The ids of the messages that may answer the request; empty if nobody waits for an answer.
std::vector<std::uint32_t> AnswersTo(const wire::Schema& type, const SocketData& request);

// Whether such a message answers this very request, and isn't about another player or quest.
bool MayAnswer(const SocketData& request, std::uint32_t message, std::string_view body);

// Whether another player decides about the request, and may take long.
bool IsUpToAnother(std::uint32_t request);

}  // namespace NET

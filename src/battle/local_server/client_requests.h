#pragma once
#include <cstdint>
#include <string_view>

namespace local_server {

class PlayerChar;

// The part of the zone server that a request needs, or null when the local battle doesn't handle it. A request that is
// refused gets no answer.
using Responser = void (*)(PlayerChar& pc, std::string_view body);
Responser FindResponser(std::uint32_t messageId);

}  // namespace local_server

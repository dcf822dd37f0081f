#pragma once
#include <cstdint>
#include <string_view>

namespace practice {

struct Guest;

// The program that hosts the server may look at each outgoing message. True: it takes the message, which isn't sent.
inline bool (*Intercept)(Guest& to, std::uint32_t id, std::string_view body) = nullptr;
// Called with each request that has taken something from a player.
inline void (*Charged)(std::string_view request, std::uint32_t id, std::string_view body) = nullptr;

// Nobody can connect.
inline bool IsOutOfReach = false;

}  // namespace practice

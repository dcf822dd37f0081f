#pragma once
#include <cstdint>
#include <string_view>

namespace practice {

struct Guest;

// Whoever runs the server inside itself may look at each message on its way out. True: it has taken the message, which
// is not sent.
inline bool (*Intercept)(Guest& to, std::uint32_t id, std::string_view body) = nullptr;
// … and hears which requests have taken something from a player.
inline void (*Charged)(std::string_view request, std::uint32_t id, std::string_view body) = nullptr;

// Nobody can connect.
inline bool IsOutOfReach = false;

}  // namespace practice

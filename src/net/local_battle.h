#pragma once
#include <cstdint>
#include <string_view>

namespace NET {

// While the client fights a dungeon itself, its own battle server answers some requests. Returns false when this one is
// for the zone server.
bool SendLocally(std::uint32_t id, std::string_view body);
void StopLocalBattle();

}  // namespace NET

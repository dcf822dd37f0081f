#pragma once
#include <string>
#include <string_view>

// Ways to earn experience or gold, by their names in the table "StrongerGoTo".
namespace StrongerRoute {

// Why it can't be gone now, as the player reads it; "" when it can.
std::string Closed(std::string_view name);
// Opens its screen; the advice comes back when that closes.
void Go(std::string_view name);

}  // namespace StrongerRoute

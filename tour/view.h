#pragma once
#include <set>
#include <string>
#include <string_view>

namespace tour {

// What is on the screen, to be compared with what is there later: every text, sprite and picture, each with its path.
// Left out is what changes by itself: clocks, passers-by, small talk, and the arena's ladder. Whatever contains `words`
// always counts.
using View = std::multiset<std::string>;
View Seen(std::string_view words = {});

void ExpectSameView(const std::string& sight, const View& before, const View& now);  // or names what differs

}  // namespace tour

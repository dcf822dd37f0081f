#pragma once
#include <string_view>

namespace UI {
// Opens the screen that says where a thing can be got. When the player comes back from there, that panel shows again.
void ShowWaysToGet(int itemType, std::string_view previousPanel);
}  // namespace UI

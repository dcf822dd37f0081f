#pragma once
#include <string_view>

#include "base/ref.h"

class DropInfoNew;
class IPanel;

namespace UI {
// Opens the screen that says where a thing can be got. When the player comes back from there, that panel shows again.
void ShowWaysToGet(int itemType, std::string_view previousPanel);
void ShowWaysToGet(base::Shared<DropInfoNew> ways, base::Ptr<IPanel> previousPanel);
}  // namespace UI

#pragma once
#include <string>

namespace Arena {

// Puts a message box in front of the arena screen when that is open.
void MatchMsgBoxTransform(const std::string& boxName);

}  // namespace Arena

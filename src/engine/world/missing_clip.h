#pragma once
#include <string_view>

namespace engine {
class Animator;

// Logs once that a figure lacks this clip. A figure without any clips is meant to stand still.
void TellOfMissingClip(const Animator& animator, std::string_view clip);

}  // namespace engine

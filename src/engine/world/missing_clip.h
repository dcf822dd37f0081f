#pragma once
#include <string_view>

namespace engine {
class Animator;

// The log names once what a figure was asked for and doesn't have. One without any clips is meant to stand still.
void TellOfMissingClip(const Animator& animator, std::string_view clip);

}  // namespace engine

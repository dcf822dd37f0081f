#pragma once
#include "engine/core/math.h"

namespace engine {

// Dark enough to be read on paper.
bool IsInk(const Color& colour);
// The same hue, deepened until it is. Texts are coloured for dark grounds, and the same texts also stand on light ones.
Color AsInk(const Color& colour);

}  // namespace engine

#pragma once
#include "engine/core/math.h"

namespace engine {

// Dark enough to be read on paper.
bool IsInk(const Color& colour);
// The same hue, darkened until it is ink. Texts are coloured for dark backgrounds, but some also stand on light ones.
Color AsInk(const Color& colour);

}  // namespace engine

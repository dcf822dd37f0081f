#pragma once
#include <functional>

#include "engine/core/math.h"

namespace engine {
struct DrawPass;
struct Look;

inline constexpr int kShadowUnit = 15;  // the texture unit that holds the map

// What the sun sees, over the part of the world that the camera looks at. `draw` gets a pass that writes depth only.
// Sets toSun and shadowMap of the pass.
void DrawShadowMap(DrawPass& pass, const std::function<void(const DrawPass&)>& draw);

}  // namespace engine

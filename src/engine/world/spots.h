#pragma once
#include <span>

#include "engine/core/math.h"

namespace engine {
class Renderer;
struct DrawPass;
struct Look;

// The place of the spot under something of that size.
Matrix SpotUnder(const Look& look, const Vector3& at, const Quaternion& turn, const Vector3& size);

// Soft round shadows under figures and still things. They darken what is there: drawn after everything solid.
void DrawSpots(const DrawPass& pass, std::span<const Renderer* const> figures);

}  // namespace engine

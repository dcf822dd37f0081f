#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/core/math.h"

namespace engine {

// Many full-screen pictures are empty in the middle. Drawn as a rim, they leave out an ellipse of width `hollow`: an
// invisible pixel costs as much as any other.
inline constexpr int kRimPieces = 16;  // so that the corners of the picture are corners of pieces, too

// The corners of one piece, in a picture of width and height 1.
inline std::array<Vector2, 4> RimPiece(int number, float hollow) {
  const auto at = [hollow](int ray, bool inside) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(ray % kRimPieces) / kRimPieces;
    const Vector2 way{std::cos(angle), std::sin(angle)};
    return way * (inside ? hollow / 2 : 0.5f / std::max(std::abs(way.x), std::abs(way.y))) + Vector2{0.5f, 0.5f};
  };
  return {at(number, true), at(number + 1, true), at(number + 1, false), at(number, false)};
}

}  // namespace engine

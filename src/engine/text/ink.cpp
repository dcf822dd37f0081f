#include "engine/text/ink.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {
constexpr float kLightestInk = 0.36f;  // a contrast of about 5 to 1 on cream

// As perceived: 0 for black, 1 for white.
float Lightness(const Color& c) { return std::sqrt(0.21f * c.r * c.r + 0.72f * c.g * c.g + 0.07f * c.b * c.b); }
}  // namespace

bool IsInk(const Color& colour) { return Lightness(colour) <= kLightestInk + 0.001f; }

Color AsInk(const Color& colour) {
  if (IsInk(colour)) return colour;
  const float white = std::min({colour.r, colour.g, colour.b}) / 2;  // taken out, or pale colours would turn grey
  const Color pure{colour.r - white, colour.g - white, colour.b - white};
  const float scale = std::min(1.0f, kLightestInk / Lightness(pure));
  return {pure.r * scale, pure.g * scale, pure.b * scale, colour.a};
}

}  // namespace engine

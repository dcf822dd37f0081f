/*
 * Implements the arithmetic of the 2D vector: length, distance, rotation and range tests. Squares
 * and products are computed in double and narrowed to float at the end where the result is one.
 */
#include "config/vec2.h"

#include <cmath>

#include "base/number.h"

namespace Util {

const Vec2 Vec2::zero{0, 0};
const Vec2 Vec2::up{0, 1};
const Vec2 Vec2::right{1, 0};
const Vec2 Vec2::one{1, 1};

namespace {
double Square(double value) { return value * value; }
}  // namespace

Vec2 Vec2::Change(double factor) const { return {static_cast<float>(x * factor), static_cast<float>(y * factor)}; }

float Vec2::magnitudePower() const { return static_cast<float>(Square(x) + Square(y)); }
float Vec2::magnitude() const { return std::sqrt(magnitudePower()); }

Vec2 Vec2::Rotate(double radian) const { return Rotate(std::sin(radian), std::cos(radian)); }
// Takes sine and cosine ready-made, so one pair can turn many vectors. With sin 1 and cos 0, (0,
// 1) becomes (1, 0).
Vec2 Vec2::Rotate(double sin, double cos) const {
  return {static_cast<float>(x * cos + y * sin), static_cast<float>(y * cos - x * sin)};
}

bool Vec2::IsIntersectSqure(float width, float top, float radius) const {
  return -radius <= y && y <= top + radius && std::abs(x) <= width * 0.5f + radius;
}

bool Vec2::IsInSquareRange(Vec2 b, double width, double high) const {
  const Vec2 d = *this - b;
  return std::abs(d.x) <= width && std::abs(d.y) <= high;
}

// Saves the root when only comparing; the limit must then be squared too.
double Vec2::GetRangePower(Vec2 from, Vec2 to) {
  const Vec2 d = to - from;
  return Square(d.x) + Square(d.y);
}
double Vec2::GetRange(Vec2 from, Vec2 to) { return std::sqrt(GetRangePower(from, to)); }

// The difference isn't wrapped: from (-1, -1) to (-1, 1) it is 3π/2, not -π/2. Positive means
// counter-clockwise, the opposite of Rotate.
double Vec2::GetRadian(Vec2 from, Vec2 to) {
  return std::atan2(double(to.y), double(to.x)) - std::atan2(double(from.y), double(from.x));
}

std::string Vec2::ToString() const { return "X:" + ToText(x) + "--Y:" + ToText(y) + ";"; }

}  // namespace Util

#pragma once
#include <string>

namespace Util {

// A point or direction of the map and of the battle rules: x and z of the world. A value that may be missing is a
// std::optional<Vec2>.
struct Vec2 {
  float x = 0, y = 0;

  static const Vec2 zero, up, right, one;

  Vec2() = default;
  constexpr Vec2(float px, float py) : x(px), y(py) {}

  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, float k) { return {a.x * k, a.y * k}; }
  friend bool operator==(const Vec2&, const Vec2&) = default;

  Vec2 Change(double factor) const;                                         // scaled in double precision
  Vec2 GetAngle(float tX, float tY) const { return Vec2(tX, tY) - *this; }  // the way from here to that point
  float magnitude() const;
  float magnitudePower() const;

  // Clockwise for a positive angle, with y pointing up.
  Vec2 Rotate(double radian) const;
  Vec2 Rotate(double sin, double cos) const;

  // Whether b lies at most that far away on each axis.
  bool IsInSquareRange(Vec2 b, double width, double high) const;

  static double GetRange(Vec2 from, Vec2 to);
  static double GetRangePower(Vec2 from, Vec2 to);  // squared
  // The turn from one direction to the other, between -2π and 2π.
  static double GetRadian(Vec2 from, Vec2 to);

  // --- nothing in the game calls these
  std::string ToString() const;
  // Whether a circle around this point touches the box from (-width / 2, 0) to (width / 2, top), with square corners.
  bool IsIntersectSqure(float width, float top, float radius) const;
};

}  // namespace Util

using Util::Vec2;

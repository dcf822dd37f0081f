// Small vectors, turns and the distance functions the models are described with.
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <map>
#include <string>
#include <vector>

// Provides the arithmetic for describing shapes: vectors, easing, repeatable noise, rotations and
// distance fields. A shape is a function from a point to a distance, so shapes are joined by
// combining numbers: blend for a soft union, max with a negated field for a cut. Everything here
// works on values and keeps no state.
struct Vec3 {
  float x = 0, y = 0, z = 0;
};
inline Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
inline Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
inline Vec3 operator-(Vec3 a) { return {-a.x, -a.y, -a.z}; }
inline Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
inline Vec3 operator*(Vec3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
inline Vec3& operator+=(Vec3& a, Vec3 b) { return a = a + b; }
inline float dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline float len(Vec3 a) { return std::sqrt(dot(a, a)); }
// A vector of almost no length gives straight up instead of a division by zero, so the result has
// unit length either way.
inline Vec3 norm(Vec3 a) {
  float l = len(a);
  return l > 1e-12f ? a * (1 / l) : Vec3{0, 1, 0};
}
inline Vec3 cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline Vec3 low(Vec3 a, Vec3 b) { return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)}; }
inline Vec3 high(Vec3 a, Vec3 b) { return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)}; }
inline float mix(float a, float b, float t) { return a + (b - a) * t; }
inline Vec3 mix(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
inline float clamp(float x, float a = 0, float b = 1) { return x < a ? a : x > b ? b : x; }
// Eases from 0 at a to 1 at b and stays flat outside. The two must differ; with a above b the
// curve falls instead of rising.
inline float smooth(float a, float b, float x) {
  x = clamp((x - a) / (b - a));
  return x * x * (3 - 2 * x);
}
inline Vec3 hex(int c) { return {(c >> 16 & 255) / 255.f, (c >> 8 & 255) / 255.f, (c & 255) / 255.f}; }
inline float rnd(float x, float y = 0) {
  float s = std::sin(x * 127.1f + y * 311.7f) * 43758.5453f;
  return s - std::floor(s);
}
// Mixes the random values of the four surrounding grid corners. Easing u and v flattens the slope
// at the grid lines, which hides the cells.
inline float noise(float x, float y) {
  float i = std::floor(x), j = std::floor(y), u = x - i, v = y - j;
  u = u * u * (3 - 2 * u);
  v = v * v * (3 - 2 * v);
  return mix(mix(rnd(i, j), rnd(i + 1, j), u), mix(rnd(i, j + 1), rnd(i + 1, j + 1), u), v);
}
constexpr float Pi = 3.14159265f, Deg = Pi / 180;

struct Quat {
  float x = 0, y = 0, z = 0, w = 1;
};
inline Quat operator*(Quat a, Quat b) {
  return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
          a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}
// The conjugate, which is the inverse only for unit quaternions; turning a vector below relies on
// unit length too.
inline Quat inverse(Quat q) { return {-q.x, -q.y, -q.z, q.w}; }
inline Vec3 operator*(Quat q, Vec3 v) {
  Vec3 u{q.x, q.y, q.z}, t = cross(u, v) * 2;
  return v + t * q.w + cross(u, t);
}
// The axis must have unit length, or the result is no pure rotation.
inline Quat about(Vec3 axis, float deg) {
  float h = deg * Deg / 2, s = std::sin(h);
  return {axis.x * s, axis.y * s, axis.z * s, std::cos(h)};
}
// Degrees: first tilt about z, then pitch about x, then turn about y.
inline Quat euler(Vec3 d) { return about({0, 1, 0}, d.y) * about({1, 0, 0}, d.x) * about({0, 0, 1}, d.z); }

// Distance functions; negative inside.
using Field = std::function<float(Vec3)>;
// b holds half sizes with the rounding included: the core shrinks by r and the last term grows it
// back. A half width of .16 with r = .06 still ends at .16. Keep r no larger than the smallest
// half size.
inline float dBox(Vec3 p, Vec3 b, float r = 0) {
  Vec3 q{std::fabs(p.x) - b.x + r, std::fabs(p.y) - b.y + r, std::fabs(p.z) - b.z + r};
  return len(high(q, {})) + std::min(std::max(q.x, std::max(q.y, q.z)), 0.f) - r;
}
inline float dBall(Vec3 p, Vec3 c, float r) { return len(p - c) - r; }
// An estimate rather than a true distance, best near the surface, where k is 1. At the very centre
// the formula would divide by zero, so the smallest radius stands in.
inline float dEgg(Vec3 p, Vec3 c, Vec3 r) {
  Vec3 q = p - c, a{q.x / r.x, q.y / r.y, q.z / r.z}, b{a.x / r.x, a.y / r.y, a.z / r.z};
  float k = len(a), l = len(b);
  return l < 1e-6f ? -std::min(r.x, std::min(r.y, r.z)) : k * (k - 1) / l;
}
inline float dRod(Vec3 p, Vec3 a, Vec3 b, float ra, float rb) {
  Vec3 pa = p - a, ba = b - a;
  // The fraction along the rod, held to its ends, which rounds them. If both ends coincide, the
  // floor on the divisor leaves a ball of radius ra.
  float h = clamp(dot(pa, ba) / std::max(dot(ba, ba), 1e-9f));
  return len(pa - ba * h) - mix(ra, rb, h);
}
// Joins two shapes with a fillet. Where they differ by k or more this is a plain minimum; where
// they are equal it goes k / 4 deeper, so two zeros with k = .1 give -.025. k must be above zero.
inline float blend(float a, float b, float k) {
  float h = std::max(k - std::fabs(a - b), 0.f) / k;
  return std::min(a, b) - h * h * k * .25f;
}
// Points the way the field grows fastest, which is outward, at the cost of six evaluations.
inline Vec3 slope(const Field& f, Vec3 p, float e = .002f) {
  return norm({f(p + Vec3{e, 0, 0}) - f(p - Vec3{e, 0, 0}), f(p + Vec3{0, e, 0}) - f(p - Vec3{0, e, 0}),
               f(p + Vec3{0, 0, e}) - f(p - Vec3{0, 0, e})});
}

#pragma once
#include <cmath>
#include <cstdint>

// Space: x right, y up, z forward, left-handed; angles in degrees.
namespace engine {

inline constexpr float kDegree = 0.017453292519943295f;

struct Vector2 {
  float x = 0, y = 0;
  Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
  Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
  Vector2 operator-() const { return {-x, -y}; }
  Vector2 operator*(float f) const { return {x * f, y * f}; }
  Vector2 operator/(float f) const { return {x / f, y / f}; }
  Vector2& operator+=(Vector2 o) { return *this = *this + o; }
  Vector2& operator-=(Vector2 o) { return *this = *this - o; }
  bool operator==(const Vector2&) const = default;
  float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vector3 {
  float x = 0, y = 0, z = 0;
  Vector3() = default;
  constexpr Vector3(float x_, float y_, float z_ = 0) : x(x_), y(y_), z(z_) {}
  Vector3(Vector2 v) : x(v.x), y(v.y) {}
  Vector3 operator+(const Vector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
  Vector3 operator-(const Vector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
  Vector3 operator-() const { return {-x, -y, -z}; }
  Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
  Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
  Vector3& operator+=(const Vector3& o) { return *this = *this + o; }
  Vector3& operator-=(const Vector3& o) { return *this = *this - o; }
  Vector3& operator*=(float f) { return *this = *this * f; }
  bool operator==(const Vector3&) const = default;
  float Length() const { return std::sqrt(x * x + y * y + z * z); }
  Vector3 Normalised() const;  // near zero: zero
  Vector2 XY() const { return {x, y}; }
};
inline Vector3 Scaled(const Vector3& a, const Vector3& b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
inline float Dot(const Vector3& a, const Vector3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
Vector3 Cross(const Vector3& a, const Vector3& b);
inline float Distance(const Vector3& a, const Vector3& b) { return (a - b).Length(); }
float Angle(const Vector3& a, const Vector3& b);  // unsigned degrees
// t is clamped to 0…1.
float Lerp(float a, float b, float t);
Vector2 Lerp(Vector2 a, Vector2 b, float t);
Vector3 Lerp(const Vector3& a, const Vector3& b, float t);
Vector3 Slerp(const Vector3& a, const Vector3& b, float t);  // interpolates the angle, and the length linearly

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;
  bool operator==(const Vector4&) const = default;
};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  static Color Hex(std::uint32_t rgb, float alpha = 1) {
    return {(rgb >> 16 & 255) / 255.0f, (rgb >> 8 & 255) / 255.0f, (rgb & 255) / 255.0f, alpha};
  }
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  bool operator==(const Color&) const = default;
};
Color Lerp(const Color& a, const Color& b, float t);

struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;
  static Quaternion Euler(const Vector3& degrees);  // turns by z, then x, then y
  static Quaternion Euler(float x, float y, float z) { return Euler({x, y, z}); }
  static Quaternion Axis(const Vector3& axis, float degrees);
  static Quaternion Look(const Vector3& forward, const Vector3& up = {0, 1, 0});
  Vector3 ToEuler() const;  // 0 to 360
  Quaternion operator*(const Quaternion& o) const;
  Vector3 operator*(const Vector3& v) const;
  Quaternion Inverse() const { return {-x, -y, -z, w}; }
  Quaternion Normalised() const;
  bool operator==(const Quaternion&) const = default;
};
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);

// Column-major, as the graphics card reads it: m[column * 4 + row].
struct Matrix {
  float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
  static Matrix Place(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
  // Equals above * Place(…), but is faster.
  static Matrix Place(const Matrix& above, const Vector3& position, const Quaternion& rotation, const Vector3& scale);
  static Matrix Orthographic(float halfWidth, float halfHeight, float near, float far);
  static Matrix Perspective(float fieldOfView, float aspect, float near, float far);
  Matrix operator*(const Matrix& o) const;
  Vector3 Point(const Vector3& p) const;      // includes the translation; no division by w
  Vector3 Direction(const Vector3& d) const;  // without the translation
  Vector4 operator*(const Vector4& v) const;
  Matrix Inverse() const;  // a scale of 0 gives 0, never not-a-number
  Vector3 Position() const { return {m[12], m[13], m[14]}; }
  bool operator==(const Matrix&) const = default;
};

struct Rect {  // corner and size
  float x = 0, y = 0, width = 0, height = 0;
  float Right() const { return x + width; }
  float Top() const { return y + height; }
  Vector2 Centre() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vector2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
  bool operator==(const Rect&) const = default;
};

struct Bounds {  // a box along the axes; empty until something is added
  Vector3 low{1e30f, 1e30f, 1e30f}, high{-1e30f, -1e30f, -1e30f};
  void Add(const Vector3& p);
  void Add(const Bounds& o);
  bool Empty() const { return low.x > high.x; }
  Vector3 Centre() const { return Empty() ? Vector3() : (low + high) * 0.5f; }
  Vector3 Size() const { return Empty() ? Vector3() : high - low; }
};

struct Ray {
  Vector3 origin, direction;
  Vector3 At(float distance) const { return origin + direction * distance; }
};

}  // namespace engine

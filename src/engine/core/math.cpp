#include "engine/core/math.h"

#include <algorithm>
#include <cstring>

namespace engine {
namespace {
float Unit(float t) { return std::clamp(t, 0.0f, 1.0f); }
float SafeInverse(float v) { return std::abs(v) < 1e-20f ? 0 : 1 / v; }
}  // namespace

Vector3 Vector3::Normalised() const {
  float length = Length();
  return length < 1e-5f ? Vector3() : *this / length;
}
Vector3 Cross(const Vector3& a, const Vector3& b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
float Angle(const Vector3& a, const Vector3& b) {
  float lengths = a.Length() * b.Length();
  return lengths < 1e-15f ? 0 : std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) / kDegree;
}
float Lerp(float a, float b, float t) { return a + (b - a) * Unit(t); }
Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * Unit(t); }
Vector3 Lerp(const Vector3& a, const Vector3& b, float t) { return a + (b - a) * Unit(t); }
Color Lerp(const Color& a, const Color& b, float t) {
  t = Unit(t);
  return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}
Vector3 Slerp(const Vector3& a, const Vector3& b, float t) {
  float from = a.Length(), to = b.Length();
  if (from < 1e-5f || to < 1e-5f) return Lerp(a, b, t);
  t = Unit(t);
  Vector3 u = a / from, v = b / to;
  float cosine = std::clamp(Dot(u, v), -1.0f, 1.0f);
  if (cosine > 0.9999f) return Lerp(a, b, t);
  Vector3 axis = Cross(u, v);
  if (axis.Length() < 1e-4f) axis = Cross(u, std::abs(u.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(1, 0, 0));
  return Quaternion::Axis(axis, std::acos(cosine) / kDegree * t) * u * Lerp(from, to, t);
}

Quaternion Quaternion::Axis(const Vector3& axis, float degrees) {
  Vector3 n = axis.Normalised() * std::sin(degrees * kDegree / 2);
  return {n.x, n.y, n.z, std::cos(degrees * kDegree / 2)};
}
Quaternion Quaternion::Euler(const Vector3& d) {
  float x = d.x * kDegree / 2, y = d.y * kDegree / 2, z = d.z * kDegree / 2;
  return Quaternion{0, std::sin(y), 0, std::cos(y)} * Quaternion{std::sin(x), 0, 0, std::cos(x)} *
         Quaternion{0, 0, std::sin(z), std::cos(z)};
}
Vector3 Quaternion::ToEuler() const {
  float sine = 2 * (w * x - y * z), pitch, yaw, roll;
  if (std::abs(sine) > 0.99999f) {  // straight up or down: all turning counts as yaw
    pitch = std::copysign(90.0f, sine);
    yaw = 2 * std::atan2(y, w) / kDegree;
    roll = 0;
  } else {
    pitch = std::asin(sine) / kDegree;
    yaw = std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) / kDegree;
    roll = std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) / kDegree;
  }
  auto positive = [](float a) {
    if (std::abs(a) < 1e-4f) return 0.0f;
    a = std::fmod(a, 360.0f);
    return a < 0 ? a + 360 : a;
  };
  return {positive(pitch), positive(yaw), positive(roll)};
}
Quaternion Quaternion::operator*(const Quaternion& o) const {
  return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y - x * o.z + y * o.w + z * o.x,
          w * o.z + x * o.y - y * o.x + z * o.w, w * o.w - x * o.x - y * o.y - z * o.z};
}
Vector3 Quaternion::operator*(const Vector3& v) const {
  Vector3 u(x, y, z), t = Cross(u, v) * 2;
  return v + t * w + Cross(u, t);
}
Quaternion Quaternion::Normalised() const {
  float length = std::sqrt(x * x + y * y + z * z + w * w);
  return length < 1e-10f ? Quaternion() : Quaternion{x / length, y / length, z / length, w / length};
}
Quaternion Quaternion::Look(const Vector3& forward, const Vector3& up) {
  Vector3 f = forward.Normalised();
  if (f == Vector3()) return {};
  float yaw = std::atan2(f.x, f.z) / kDegree, pitch = -std::asin(std::clamp(f.y, -1.0f, 1.0f)) / kDegree;
  Quaternion level = Euler(pitch, yaw, 0);
  Vector3 wanted = level.Inverse() * up;
  return level * Euler(0, 0, std::atan2(-wanted.x, wanted.y) / kDegree);
}
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t) {
  t = Unit(t);
  float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w, sign = cosine < 0 ? -1.0f : 1.0f;
  cosine *= sign;
  float from = 1 - t, to = t;
  if (cosine < 0.9995f) {
    float angle = std::acos(cosine), over = 1 / std::sin(angle);
    from = std::sin(from * angle) * over;
    to = std::sin(to * angle) * over;
  }
  to *= sign;
  return Quaternion{a.x * from + b.x * to, a.y * from + b.y * to, a.z * from + b.z * to, a.w * from + b.w * to}
      .Normalised();
}

Matrix Matrix::Place(const Vector3& p, const Quaternion& q, const Vector3& s) {
  float xx = q.x * q.x, yy = q.y * q.y, zz = q.z * q.z, xy = q.x * q.y, xz = q.x * q.z, yz = q.y * q.z;
  float wx = q.w * q.x, wy = q.w * q.y, wz = q.w * q.z;
  return {{(1 - 2 * (yy + zz)) * s.x, 2 * (xy + wz) * s.x, 2 * (xz - wy) * s.x, 0,  //
           2 * (xy - wz) * s.y, (1 - 2 * (xx + zz)) * s.y, 2 * (yz + wx) * s.y, 0,  //
           2 * (xz + wy) * s.z, 2 * (yz - wx) * s.z, (1 - 2 * (xx + yy)) * s.z, 0,  //
           p.x, p.y, p.z, 1}};
}
Matrix Matrix::Place(const Matrix& above, const Vector3& p, const Quaternion& q, const Vector3& s) {
  using Column = float __attribute__((vector_size(16)));
  Column x, y, z, w;
  std::memcpy(&x, above.m, 16);
  std::memcpy(&y, above.m + 4, 16);
  std::memcpy(&z, above.m + 8, 16);
  std::memcpy(&w, above.m + 12, 16);
  float xx = q.x * q.x, yy = q.y * q.y, zz = q.z * q.z, xy = q.x * q.y, xz = q.x * q.z, yz = q.y * q.z;
  float wx = q.w * q.x, wy = q.w * q.y, wz = q.w * q.z;
  Column columns[] = {(x * (1 - 2 * (yy + zz)) + y * (2 * (xy + wz)) + z * (2 * (xz - wy))) * s.x,
                      (x * (2 * (xy - wz)) + y * (1 - 2 * (xx + zz)) + z * (2 * (yz + wx))) * s.y,
                      (x * (2 * (xz + wy)) + y * (2 * (yz - wx)) + z * (1 - 2 * (xx + yy))) * s.z,
                      x * p.x + y * p.y + z * p.z + w};
  Matrix r;
  std::memcpy(r.m, columns, sizeof columns);
  return r;
}
// Camera space keeps z forward; depth runs from −1 at the near plane to 1 at the far one.
Matrix Matrix::Orthographic(float halfWidth, float halfHeight, float near, float far) {
  Matrix r;
  r.m[0] = SafeInverse(halfWidth);
  r.m[5] = SafeInverse(halfHeight);
  r.m[10] = 2 * SafeInverse(far - near);
  r.m[14] = -(far + near) * SafeInverse(far - near);
  return r;
}
Matrix Matrix::Perspective(float fieldOfView, float aspect, float near, float far) {
  float f = 1 / std::tan(fieldOfView * kDegree / 2);
  Matrix r;
  r.m[0] = f * SafeInverse(aspect);
  r.m[5] = f;
  r.m[10] = (far + near) * SafeInverse(far - near);
  r.m[11] = 1;
  r.m[14] = -2 * far * near * SafeInverse(far - near);
  r.m[15] = 0;
  return r;
}
Matrix Matrix::operator*(const Matrix& o) const {
  Matrix r;
  for (int c = 0; c < 4; ++c)
    for (int i = 0; i < 4; ++i)
      r.m[c * 4 + i] =
          m[i] * o.m[c * 4] + m[4 + i] * o.m[c * 4 + 1] + m[8 + i] * o.m[c * 4 + 2] + m[12 + i] * o.m[c * 4 + 3];
  return r;
}
Vector3 Matrix::Point(const Vector3& p) const { return Direction(p) + Position(); }
Vector3 Matrix::Direction(const Vector3& d) const {
  return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
          m[2] * d.x + m[6] * d.y + m[10] * d.z};
}
Vector4 Matrix::operator*(const Vector4& v) const {
  float r[4];
  for (int i = 0; i < 4; ++i) r[i] = m[i] * v.x + m[4 + i] * v.y + m[8 + i] * v.z + m[12 + i] * v.w;
  return {r[0], r[1], r[2], r[3]};
}
Matrix Matrix::Inverse() const {
  Matrix a = *this, r;
  for (int c = 0; c < 4; ++c) {
    int pivot = c;
    for (int i = c + 1; i < 4; ++i)
      if (std::abs(a.m[c * 4 + i]) > std::abs(a.m[c * 4 + pivot])) pivot = i;
    for (int k = 0; k < 4; ++k) {
      std::swap(a.m[k * 4 + c], a.m[k * 4 + pivot]);
      std::swap(r.m[k * 4 + c], r.m[k * 4 + pivot]);
    }
    float scale = SafeInverse(a.m[c * 4 + c]);
    for (int k = 0; k < 4; ++k) {
      a.m[k * 4 + c] *= scale;
      r.m[k * 4 + c] *= scale;
    }
    for (int i = 0; i < 4; ++i) {
      float f = a.m[c * 4 + i];
      if (i == c || f == 0) continue;
      for (int k = 0; k < 4; ++k) {
        a.m[k * 4 + i] -= f * a.m[k * 4 + c];
        r.m[k * 4 + i] -= f * r.m[k * 4 + c];
      }
    }
  }
  return r;
}

void Bounds::Add(const Vector3& p) {
  low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
  high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
}
void Bounds::Add(const Bounds& o) {
  if (o.Empty()) return;
  Add(o.low);
  Add(o.high);
}

}  // namespace engine

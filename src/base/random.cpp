/*
 * Draws repeatable random numbers: Next() steps the 64-bit m_state by a fixed amount and mixes it
 * into 32 bits, and the other draws scale its results, so the same seed and the same calls give
 * the same values.
 */
#include "base/random.h"

#include <cmath>
#include <random>
#include <utility>

namespace base {

void RandomSource::Seed(std::uint64_t seed) { m_state = seed * 0x9E3779B97F4A7C15u + 0x1234567; }

std::uint32_t RandomSource::Next() {
  m_state += 0x9E3779B97F4A7C15u;
  std::uint64_t z = m_state;
  z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
  z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
  return static_cast<std::uint32_t>((z ^ (z >> 31)) >> 32);
}
int RandomSource::Range(int a, int b) {
  if (a > b) std::swap(a, b);
  // In 64 bits, as the whole int range holds 2^32 values. For 1 to 6 the count is 6, and a draw of
  // 2^31 gives 1 + 3 = 4.
  std::uint64_t count = static_cast<std::uint64_t>(std::int64_t{b} - a + 1);
  return static_cast<int>(a + static_cast<std::int64_t>(Next() * count >> 32));
}
int RandomSource::Index(int a, int b) { return b <= a ? a : Range(a, b - 1); }
double RandomSource::Unit() { return Next() / 4294967296.0; }
float RandomSource::RangeFloat(float a, float b) {
  return a + (b - a) * static_cast<float>(Next() >> 8) * (1.0f / 16777216);
}
Point RandomSource::InCircle() {
  // The root spreads the points evenly; a plain Unit() would crowd them at the centre.
  double angle = Unit() * 6.283185307179586, radius = std::sqrt(Unit());
  return {static_cast<float>(radius * std::cos(angle)), static_cast<float>(radius * std::sin(angle))};
}

namespace RAND {
RandomSource& Source() {
  static RandomSource source(SecureSeed());
  return source;
}
std::uint64_t SecureSeed() {
  std::random_device device;
  return std::uint64_t{device()} << 32 | device();
}
}  // namespace RAND

}  // namespace base

#pragma once
#include <cstdint>

namespace base {

struct Point {
  float x = 0, y = 0;
};

// The one source of chance. Tests seed it; the battle rules take a source of their own.
class RandomSource {
 public:
  explicit RandomSource(std::uint64_t seed = 1) { Seed(seed); }
  void Seed(std::uint64_t seed);
  std::uint32_t Next();
  int Range(int a, int b);             // both ends included; swapped ends are put right
  int Index(int a, int b);             // without the upper end; a when the range is empty
  float RangeFloat(float a, float b);  // a + (b − a) × [0, 1)
  double Unit();                       // [0, 1)
  Point InCircle();                    // inside the unit circle

 private:
  std::uint64_t m_state = 0;
};

namespace RAND {
RandomSource& Source();
inline int Range(int a, int b) { return Source().Range(a, b); }
inline int Index(int a, int b) { return Source().Index(a, b); }
inline float RangeFloat(float a, float b) { return Source().RangeFloat(a, b); }
inline Point InCircle() { return Source().InCircle(); }
std::uint64_t SecureSeed();  // from the system
}  // namespace RAND

}  // namespace base

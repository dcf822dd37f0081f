/*
 * Evaluates a curve of time and value keys and reads one from text. At joins neighbouring keys
 * with a cubic Hermite piece that follows their slopes; Parse fills in slopes that make the pieces
 * straight if no part of the text gives its own.
 */
#include "engine/core/curve.h"

#include <algorithm>

#include "engine/core/describe.h"

namespace engine {

float Curve::At(float time) const {
  if (keys.empty()) return 0;
  if (time <= keys.front().time) return keys.front().value;
  if (time >= keys.back().time) return keys.back().value;
  auto next = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& k) { return t < k.time; });
  const Key &a = next[-1], &b = *next;
  // Slopes are per unit of time, hence the factor `length`. From (0, 0) to (0.5, 1) with both
  // slopes 2, time 0.25 gives t = 0.5 and 0.125 + 0.5 − 0.125 = 0.5.
  float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.out + (3 * t2 - 2 * t3) * b.value +
         (t3 - t2) * length * b.in;
}

bool Parse(std::string_view text, Curve& out) {
  out.keys.clear();
  bool straight = true;
  while (!text.empty()) {
    auto part = text.substr(0, text.find(';'));
    text.remove_prefix(std::min(text.size(), part.size() + 1));
    Vector4 full;
    Vector2 plain;
    if (Parse(part, full)) straight = false;
    else if (Parse(part, plain)) full = {plain.x, plain.y, 0, 0};
    else return false;
    // Times must rise: At searches by them and divides by their difference.
    if (!out.keys.empty() && full.x <= out.keys.back().time) return false;
    out.keys.push_back({full.x, full.y, full.z, full.w});
  }
  if (!straight) return true;
  for (std::size_t i = 1; i < out.keys.size(); ++i) {
    auto &a = out.keys[i - 1], &b = out.keys[i];
    a.out = b.in = (b.value - a.value) / (b.time - a.time);
  }
  return true;
}

}  // namespace engine

#pragma once
#include <string_view>
#include <vector>

namespace engine {

// A curve over time through given points; before the first and after the last it holds their value.
class Curve {
 public:
  struct Key {
    float time = 0, value = 0;
    float in = 0, out = 0;  // slopes
  };
  std::vector<Key> keys;

  Curve() = default;
  explicit Curve(std::vector<Key> k) : keys(std::move(k)) {}
  float At(float time) const;
  bool Empty() const { return keys.empty(); }
};

// "0,0; 0.5,1; 1,0": time and value, with straight lines between; "0,0,0,2; …" also gives the slopes in and out.
bool Parse(std::string_view text, Curve& out);

}  // namespace engine

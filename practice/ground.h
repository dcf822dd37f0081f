#pragma once
#include <filesystem>
#include <unordered_set>
#include <vector>

#include "base/random.h"

namespace practice {

using base::Point;

float Distance(Point a, Point b);

// Where one can stand in a scene.
class Ground {
 public:
  explicit Ground(const std::filesystem::path& file);  // "Grid/<scene>.bytes"; a missing one leaves everything free
  bool Free(Point at) const;
  bool Clear(Point from, Point to) const;  // the straight way
  // A place that can be reached from here in a straight line, at most so far away; here itself when none is found.
  Point Near(Point from, float range, base::RandomSource& chance) const;
  // The corners of the way around what is between, and at last `to`; only `to` if there is no way.
  std::vector<Point> Way(Point from, Point to) const;

 private:
  std::unordered_set<std::uint64_t> m_free;
};

}  // namespace practice

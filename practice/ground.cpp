/*
 * Holds the free cells of a scene, squares of one unit around whole coordinates, and finds ways
 * across them. Clear samples a straight line with Free; Way tries that line first, then searches
 * cell by cell and straightens what it finds with Clear. The set is filled once on construction,
 * and an empty one counts as free everywhere.
 */
#include "practice/ground.h"

#include "base/log.h"
#include "base/number.h"

namespace practice {

namespace {
// The casts to 32 bits keep a negative y from spreading its sign over x: (2, -1) becomes
// 0x00000002FFFFFFFF.
std::uint64_t Cell(int x, int y) { return std::uint64_t(std::uint32_t(x)) << 32 | std::uint32_t(y); }
}  // namespace

float Distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

// A 64-bit number, a count, and two 32-bit numbers for each free cell, all with the lowest byte first.
Ground::Ground(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  const std::string bytes((std::istreambuf_iterator<char>(in)), {});
  if (bytes.empty()) base::LogWarning("there is no grid " + file.string());
  auto number = [&](std::size_t at) {
    std::uint32_t value = 0;
    // Without the cast, a signed char above 127 would overwrite the higher bytes with ones.
    for (int i = 3; i >= 0; --i) value = value << 8 | static_cast<std::uint8_t>(bytes[at + i]);
    return static_cast<int>(value);
  };
  // The count is not read; the size decides. Of 30 bytes, the cells at 12 and 20 are taken and the
  // last two bytes ignored.
  for (std::size_t at = 12; at + 8 <= bytes.size(); at += 8) m_free.insert(Cell(number(at), number(at + 4)));
}

bool Ground::Free(Point at) const {
  return m_free.empty() || m_free.contains(Cell(base::Nearest(at.x), base::Nearest(at.y)));
}

bool Ground::Clear(Point from, Point to) const {
  const float length = Distance(from, to);
  // Written as a negation to refuse NaN too; the limit also bounds the steps.
  if (!(length < 1000)) return false;
  // Samples lie less than a third of a unit apart. The start isn't tested, so a unit on a blocked
  // cell can leave it; the end is, even at length 0.
  const int steps = static_cast<int>(length * 3) + 1;
  for (int i = 1; i <= steps; ++i) {
    const float part = static_cast<float>(i) / static_cast<float>(steps);
    if (!Free({from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part})) return false;
  }
  return true;
}

Point Ground::Near(Point from, float range, base::RandomSource& chance) const {
  for (int i = 0; i < 12; ++i) {
    const Point step = chance.InCircle();
    const Point to{from.x + step.x * range, from.y + step.y * range};
    if (Clear(from, to)) return to;
  }
  return from;
}

// For units slightly off the ground: games are less strict there.
static std::optional<Point> NearestOn(const Ground& ground, Point from) {
  constexpr int Reach = 2;
  std::optional<Point> best;
  for (int x = -Reach; x <= Reach; ++x)
    for (int y = -Reach; y <= Reach; ++y) {
      const Point at{static_cast<float>(base::Nearest(from.x) + x), static_cast<float>(base::Nearest(from.y) + y)};
      if (ground.Free(at) && (!best || Distance(from, at) < Distance(from, *best))) best = at;
    }
  return best;
}

std::vector<Point> Ground::Way(Point from, Point to) const {
  if (Clear(from, to)) return {to};
  struct Step {
    Point at;
    int before;
  };
  const auto cellOf = [](Point at) { return Cell(base::Nearest(at.x), base::Nearest(at.y)); };
  const auto middle = [](Point at) {
    return Point{static_cast<float>(base::Nearest(at.x)), static_cast<float>(base::Nearest(at.y))};
  };
  // The search begins at the end, so that each step knows the next one.
  std::vector<Step> steps{{middle(to), -1}};
  std::unordered_set<std::uint64_t> seen{cellOf(to)};
  const std::uint64_t start = cellOf(from);
  for (std::size_t i = 0; i < steps.size() && !seen.contains(start); ++i)
    for (const Point side : {Point{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
      const Point next{steps[i].at.x + side.x, steps[i].at.y + side.y};
      // Asks m_free rather than Free, since with an empty set Free would let the search spread
      // without end. The start counts even when it isn't free.
      if ((m_free.contains(cellOf(next)) || cellOf(next) == start) && seen.insert(cellOf(next)).second)
        steps.push_back({next, static_cast<int>(i)});
    }
  if (!seen.contains(start)) {
    const auto ground = Free(from) ? std::nullopt : NearestOn(*this, from);
    if (!ground) return {to};
    // Goes only one level deep, as the new start is free.
    auto way = Way(*ground, to);
    way.insert(way.begin(), *ground);
    return way;
  }

  std::vector<Point> all, corners;
  // The last step may be a neighbour added just after the start, but both share the same `before`.
  // Step 0 is left out for the exact `to`.
  for (int i = steps.back().before; i > 0; i = steps[i].before) all.push_back(steps[i].at);
  all.push_back(to);
  for (std::size_t next = 0; next < all.size(); ++next) {  // straight on, as far as it is free
    const Point at = corners.empty() ? from : corners.back();
    for (std::size_t far = all.size() - 1; far > next; --far)
      if (Clear(at, all[far])) next = far;
    corners.push_back(all[next]);
  }
  return corners;
}

}  // namespace practice

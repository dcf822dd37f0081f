// Finds a place for every sprite: the tallest first, each as low as the skyline of its page allows.
#include <algorithm>
#include <numeric>
#include <stdexcept>

#include "atlas.h"

namespace atlas {

namespace {

struct Skyline {
  std::vector<int> top;  // the height that is taken, for each column of four pixels
  explicit Skyline(int width) : top(width / 4) {}

  bool Place(Box& box, int tallest) {
    const int columns = (box.width + 3) / 4;
    int best = tallest - box.height + 1, at = -1;
    for (int x = 0; x + columns <= int(top.size()); ++x) {
      const int y = *std::max_element(top.begin() + x, top.begin() + x + columns);
      if (y < best) {
        best = y;
        at = x;
      }
    }
    if (at < 0) return false;
    std::fill_n(top.begin() + at, columns, (best + box.height + 3) / 4 * 4);
    box.x = at * 4;
    box.y = best;
    return true;
  }
};

}  // namespace

std::vector<Box> Pack(std::vector<Box> boxes) {
  std::vector<size_t> order(boxes.size());
  std::iota(order.begin(), order.end(), 0);
  std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
    return std::pair(boxes[a].height, boxes[a].width) > std::pair(boxes[b].height, boxes[b].width);
  });
  double area = 0;
  for (const Box& box : boxes) {
    if (box.width > kPage || box.height > kPage) throw std::runtime_error("a sprite is larger than a page");
    area += double(box.width) * box.height;
  }
  int width = 256;  // small atlases get small pages; large ones grow in height
  while (width < kPage / 2 && double(width) * width < area * 1.1) width *= 2;
  for (const Box& box : boxes) width = std::max(width, (box.width + 3) / 4 * 4);
  std::vector<Skyline> pages;
  for (const size_t i : order) {
    Box& box = boxes[i];
    for (box.page = 0;; ++box.page) {
      if (box.page == int(pages.size())) pages.emplace_back(width);
      if (pages[box.page].Place(box, kPage)) break;
    }
  }
  return boxes;
}

}  // namespace atlas

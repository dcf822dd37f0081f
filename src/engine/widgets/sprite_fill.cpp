#include "engine/widgets/sprite_fill.h"

namespace engine {
namespace {
// The part of the unit square that a hand at (0, 0) sweeps when it turns clockwise from the side x = 0.
std::array<Vector2, 4> Corner(float amount) {
  if (amount >= 1) return {{{0, 0}, {0, 1}, {1, 1}, {1, 0}}};
  float angle = amount * 90 * kDegree;
  if (amount <= 0.5f) {
    Vector2 end{std::tan(angle), 1};
    return {{{0, 0}, {0, 1}, end, end}};
  }
  return {{{0, 0}, {0, 1}, {1, 1}, {1, std::tan(90 * kDegree - angle)}}};
}
}  // namespace

std::vector<std::array<Vector2, 4>> FillPieces(Fill fill, float amount, bool inverted) {
  std::vector<std::array<Vector2, 4>> pieces;
  if (amount <= 0) return pieces;
  float from = inverted ? 1 - amount : 0, to = inverted ? 1 : amount;
  if (fill == Fill::Horizontal) return {{{{from, 0}, {from, 1}, {to, 1}, {to, 0}}}};
  if (fill == Fill::Vertical) return {{{{0, from}, {0, to}, {1, to}, {1, from}}}};

  // Each quarter is a corner square, placed and turned: around the bottom left corner, the middle of the bottom edge,
  // or the centre.
  int quarters = fill == Fill::Radial90 ? 1 : fill == Fill::Radial180 ? 2 : 4;
  for (int i = 0; i < quarters; ++i) {
    float part = amount * static_cast<float>(quarters) - static_cast<float>(i);
    if (part <= 0) break;
    auto piece = Corner(part);
    for (Vector2& p : piece) {
      if (quarters == 2) {  // from the left edge over the top to the right one
        if (i == 0) p = {-p.y, p.x};
        p = {0.5f + p.x / 2, p.y};
      }
      if (quarters == 4) {
        for (int turn = 0; turn < i; ++turn) p = {p.y, -p.x};
        p = {0.5f + p.x / 2, 0.5f + p.y / 2};
      }
      if (inverted) p = quarters == 1 ? Vector2{p.y, p.x} : Vector2{1 - p.x, p.y};
    }
    pieces.push_back(piece);
  }
  return pieces;
}

}  // namespace engine

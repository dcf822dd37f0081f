#pragma once
#include <array>
#include <vector>

#include "engine/widgets/sprite.h"

namespace engine {

// The parts of a unit square that a filled sprite shows, as figures with four corners. Radial ones turn clockwise from
// the top (around a corner: from its upright edge); inverted ones the other way round.
std::vector<std::array<Vector2, 4>> FillPieces(Fill fill, float amount, bool inverted);

}  // namespace engine

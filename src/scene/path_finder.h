#pragma once
#include <vector>

#include "config/walk_grid.h"

// The shortest way over the walkable cells, diagonal steps also between two blocked ones. Both ends are included;
// from one cell to the next it goes straight or diagonally. Empty without a way.
std::vector<Cell> FindPath(const WalkGrid& grid, Cell from, Cell to);

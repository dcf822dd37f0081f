#pragma once
#include "battle/rules/buff.h"

// The figures of a monster card lie in its row: one for each level, and after ten of them the cost of a conversion.
constexpr int CardCostEntry = 10;

float CardFigure(const IBuff& buff);
double CardCost(const IBuff& buff);  // negative

// Card levels come from the server. A card whose row has no figure for its level has no effect, which is logged once.
bool HasCardFigures(const IBuff& buff, bool withCost = false);

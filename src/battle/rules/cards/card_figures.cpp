/*
 * Reads a card's figure and cost from its parameter list, and checks that the entries exist.
 */
#include "battle/rules/cards/card_figures.h"

#include "base/log.h"

float CardFigure(const IBuff& buff) { return buff.ParamList[buff.LevelLast - 1]; }
// An entry of 5 at level 3 gives 5 * -100 * 3 / 10 = -150.
double CardCost(const IBuff& buff) { return double(buff.ParamList[CardCostEntry]) * -100 * buff.LevelLast / 10; }

bool HasCardFigures(const IBuff& buff, bool withCost) {
  const int count = buff.ParamList.Count();
  if (buff.LevelLast >= 1 && buff.LevelLast <= count && (!withCost || count > CardCostEntry)) return true;
  LogOnce(LogLevel::Warning,
          "Buff " + std::to_string(buff.Id) + ": the card has no figures for level " + std::to_string(buff.LevelLast));
  return false;
}

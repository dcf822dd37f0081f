/*
 * Turns experience and recharge totals into levels with their limits, from tables that hold
 * running totals. A level starts where the one before it ends, so reaching a limit exactly already
 * counts as the next level.
 */
#include "player/calc.h"

#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "ui/vek_util.h"

namespace Calc {

static std::string Column(int level) { return "level" + std::to_string(level); }
// Level 3 runs from the cell "level2" to the cell "level3"; level 1 starts at 0.
static Range RangeOf(const Row& curve, int level) {
  return {level > 1 ? curve.GetInt(Column(level - 1)) : 0, curve.GetInt(Column(level))};
}

Range GetExpRange(std::string_view jobID, int level) {
  Row job = JobRow(jobID);
  return RangeOf(DataListManager::inst.GetData("exp", job.Get("expType")), level);
}
Range GetPetExpRange(int level) { return RangeOf(DataListManager::inst.GetData("exp", 2), level); }

Level GetLevelByExp(std::string_view curve, int exp) {
  constexpr int last = 299;
  Row row = DataListManager::inst.GetData("exp", curve);
  Level found;
  // With cells 100 and 300, exp 100 gives level 2, min 100, max 300 and cur 0. Past the last
  // filled cell, level stays -1 and min is the last limit.
  for (int level = 1; level <= last && !row.Get(Column(level)).empty(); ++level) {
    int end = row.GetInt(Column(level));
    if (end > exp) {
      found.level = level;
      found.max = end;
      break;
    }
    found.min = end;
  }
  found.cur = exp - found.min;
  return found;
}

Level GetVIPLevelByExp(int recharged) {
  int diamonds = VekUtil::MoneyChangDiamond(recharged);
  Level found;
  for (int next = 1; next <= 100; ++next) {
    int begin = DataListManager::inst.GetData("VIP", next - 1).GetInt("AccumulateDiamond");
    if (diamonds >= begin) {
      found.level = next - 1;
      found.min = begin;
    }
    Row row = DataListManager::inst.GetData("VIP", next);
    // At the top level max keeps that level's own threshold, equal to min.
    if (!row) break;
    found.max = row.GetInt("AccumulateDiamond");
    if (diamonds < found.max) break;
  }
  found.cur = diamonds - found.min;
  return found;
}

int GetShortMoney(int recharged, int vipLevel) {
  // Negative once more than needed has been recharged.
  return Saturate(std::int64_t{DataListManager::inst.GetData("VIP", vipLevel).GetInt("AccumulateCount")} - recharged);
}

int GetWordLen(std::string_view word) {
  int length = 0;
  // Counts UTF-16 units: "aé" gives 1 + 2 = 3.
  for (char16_t unit : ToUtf16(word)) length += unit > 127 ? 2 : 1;
  return length;
}

}  // namespace Calc

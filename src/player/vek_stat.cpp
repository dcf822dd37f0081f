/*
 * Adds and subtracts sets of stats name by name.
 */
#include "player/vek_stat.h"

#include "base/number.h"

void VekStat::Add(const std::string& key, int value) {
  if (internalDict.Contains(key)) throw std::invalid_argument("the stat is already there: " + key);
  internalDict.Set(key, value);
}

bool VekStat::Remove(std::string_view key) { return internalDict.Remove(key); }

VekStat VekStat::Sum(const VekStat& c1, const VekStat& c2, int sign) {
  VekStat sum = c1;
  // Names missing from c1 start at 0, so subtracting them goes negative. In 64 bits the sum can't
  // overflow before Saturate.
  for (auto& [key, value] : c2) sum.Set(key, Saturate(std::int64_t{sum[key]} + std::int64_t{sign} * value));
  return sum;
}

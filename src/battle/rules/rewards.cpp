/*
 * Computes offline rewards, guild party experience and combat power from fixed tables.
 * Level-dependent figures are looked up in lists of steps, scaled, and brought back to int by
 * Saturate.
 */
#include "base/number.h"
#include "battle/rules/fighting.h"
#include "battle/rules/integration_manager.h"

namespace {

// A value that holds from a level on.
struct Step {
  int from;
  double value;
};

// The last step reached wins, so the steps must be in ascending order: level 65 in OFFLINE_EXP
// passes 60 but not 70 and gives 1902. A level below the first step gives 0.
double Find(std::span<const Step> steps, int level) {
  double value = 0;
  for (const Step& step : steps)
    if (level >= step.from) value = step.value;
  return value;
}

// The lowest int, so that a first step marked with it matches every level.
constexpr int Any = std::numeric_limits<int>::min();
constexpr Step OFFLINE_EXP[] = {{Any, 567}, {40, 792},  {50, 1227},   {60, 1902},  {70, 2948},
                                {80, 4570}, {90, 7083}, {100, 10978}, {110, 17016}};
constexpr Step OFFLINE_GOLD[] = {{Any, 833}, {40, 985}, {55, 1149}, {70, 1324}, {85, 1514}, {100, 1719}, {110, 1941}};
constexpr Step VIP_FACTOR[] = {{Any, 1}, {0, 0.7}, {4, 0.85}, {7, 0.95}, {9, 1.05}, {12, 1.1}, {15, 1.15}};
// Has no step for every level: below 1 the result is 0, and from 120 on it is 0 again.
constexpr Step FAMILY_BAR_EXP[] = {{1, 29760},   {50, 43440},   {60, 92280},   {70, 120000}, {80, 185880},
                                   {90, 250560}, {100, 388320}, {110, 601800}, {120, 0}};

// By attribute id: health, attack, defence, hit, dodge, critical, tenacity.
constexpr int POWER_WEIGHTS[] = {0, 1, 59, 49, 26, 24, 17, 20};

}  // namespace

namespace IntegrationManager {

int OfflineExp(int level) { return Saturate(Find(OFFLINE_EXP, level)); }
int OfflineGold(int level) { return Saturate(Find(OFFLINE_GOLD, level)); }

List<int> Offline(int Level, int Num, bool isDiamond, int vipLevel) {
  // Widened so that the products below are formed in 64 bits and reach Saturate before they could
  // overflow an int.
  const std::int64_t num = Num;
  List<int> rewards{Saturate(OfflineExp(Level) * num), Saturate(OfflineGold(Level) * num), Saturate(5 * num),
                    Saturate(Num * 2.778)};
  if (isDiamond) {
    for (int& reward : rewards) reward = Saturate(reward * Find(VIP_FACTOR, vipLevel));
  } else {
    // Without diamonds the rewards are halved and the last one is dropped: level 40 with Num 2
    // gives 1584 experience and 1970 gold, which become 792 and 985.
    for (int& reward : rewards) reward /= 2;
    rewards.back() = 0;
  }
  return rewards;
}

int SCP_FAMILY_BAR_EXP(int level, int period, int duration) {
  // Multiplied before dividing, to keep the fraction: level 50, period 1 of 10, gives 4344.
  return Div(Saturate(Find(FAMILY_BAR_EXP, level)) * period, duration);
}

}  // namespace IntegrationManager

namespace Fighting {

int SCP_PROPERTY_POWER(const List<std::pair<int, int>>& propertys) {
  double power = 0;
  // Ids outside 1 to 7 add nothing. An attack (id 2) of 100 adds 5900 here, which is 590 in the
  // result.
  for (auto [id, value] : propertys)
    if (id > 0 && id < static_cast<int>(std::size(POWER_WEIGHTS))) power += double(value) * POWER_WEIGHTS[id];
  return Saturate(power * 0.1);
}

int SCP_PET_POWER(const List<std::pair<int, int>>& propertys, const List<std::pair<int, int>>&) {
  return Saturate(SCP_PROPERTY_POWER(propertys) * 0.15);
}

}  // namespace Fighting

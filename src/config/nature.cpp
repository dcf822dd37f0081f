/*
 * Keeps derived stats in step with the base and the ratio they come from. A list of triples is
 * turned into a lookup by attribute id, which Set consults to store a value and recompute the
 * derived stat at once. Add and the two methods for plain numbers end in Set, so reading needs no
 * calculation.
 */
#include "config/nature.h"

#include "base/number.h"

namespace Util {
namespace {

using enum NatureType;

struct Triple {
  NatureType derived, base, ratio;
  // A negative unit makes a positive ratio shrink the stat: 200 with ratio 2500 is 200 * (1 -
  // 0.25) = 150.
  double unit = 10000.0;  // of the ratio
};

constexpr Triple TRIPLES[] = {
    {PRO_MAX_HP, EFF_MAX_HP_VALUE, EFF_MAX_HP_RATIO},
    {PRO_ATK, EFF_ATK_VALUE, EFF_ATK_RATIO},
    {PRO_DEF, EFF_DEF_VALUE, EFF_DEF_RATIO},
    {PRO_HIT, EFF_HIT_VALUE, EFF_HIT_RATIO},
    {PRO_DODGE, EFF_DODGE_VALUE, EFF_DODGE_RATIO},
    {PRO_CRIT, EFF_CRIT_VALUE, EFF_CRIT_RATIO},
    {PRO_TENACITY, EFF_TENACITY_VALUE, EFF_TENACITY_RATIO},
    {PRO_FERITY, EFF_FERITY_VALUE, EFF_FERITY_RATIO},
    {PRO_SURVIVAL, EFF_SURVIVAL_VALUE, EFF_SURVIVAL_RATIO},
    {PRO_AGILITY, EFF_AGILITY_VALUE, EFF_AGILITY_RATIO},
    {REG_CRIT_MULTIPLE, EFF_CRIT_MULTIPLE_VALUE, EFF_CRIT_MULTIPLE_RATIO},
    {speed, EFF_MOVING_SPEED_VALUE, EFF_MOVING_SPEED_RATIO, -10000.0},  // milliseconds per unit: faster is less
    {attackSpeed, EFF_ATK_FREQUENCY_VALUE, EFF_ATK_FREQUENCY_RATIO},
    {attackRange, EFF_ATK_RANGE_VALUE, EFF_ATK_RANGE_RATIO},
    {CAL_HIT_RESULT, EFF_HIT_RESULT_VALUE, EFF_HIT_RESULT_RATIO},
    {CAL_CRIT_RESULT, EFF_CRIT_RESULT_VALUE, EFF_CRIT_RESULT_RATIO},
};

// Holds null for an id outside all triples; Set stores such a value as it is.
constexpr auto TRIPLE_OF = [] {
  std::array<const Triple*, NATURE_TYPES + 1> of{};
  for (const Triple& t : TRIPLES)
    for (NatureType member : {t.derived, t.base, t.ratio}) of[static_cast<int>(member)] = &t;
  return of;
}();

}  // namespace

void Nature::Set(NatureType key, int value) {
  const Triple* triple = TRIPLE_OF[static_cast<int>(key)];
  if (!triple) {
    m_values[static_cast<int>(key)] = value;
    return;
  }
  if (key == triple->derived) key = triple->base;
  m_values[static_cast<int>(key)] = value;
  // In this order and in double precision: 25 with 16 % more is 28, not 29.
  const double factor = (*this)[triple->ratio] / triple->unit + 1.0;
  m_values[static_cast<int>(triple->derived)] = Saturate((*this)[triple->base] * factor);
}

void Nature::Add(NatureType key, int value) {
  const Triple* triple = TRIPLE_OF[static_cast<int>(key)];
  // Reading the derived stat would count the ratio twice: base 100 with ratio 2500 shows 125, and
  // adding 20 must make the base 120, not 145.
  if (triple && key == triple->derived) key = triple->base;
  Set(key, (*this)[key] + value);
}

void Nature::SetValue(int key, int value) {
  // Set and Add index their arrays unchecked, so a plain number has to pass IsKey first.
  if (IsKey(key)) Set(static_cast<NatureType>(key), value);
}

void Nature::SetNatureValue(int key, int value) {
  if (IsKey(key)) Add(static_cast<NatureType>(key), value);
}

}  // namespace Util

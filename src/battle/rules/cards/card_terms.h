#pragma once
#include "config/nature.h"

// Terms of the card formulas. They take the ratios as they stand, not as ten-thousandths: the figures of the cards are
// made for that.
inline double CardTerm(const Util::Nature& n, NatureType stat, NatureType ratio, NatureType value) {
  return n[stat] * (n[ratio] + 1.0) + n[value];
}
inline double AttackTerm(const Util::Nature& n) {
  return CardTerm(n, NatureType::PRO_ATK, NatureType::EFF_ATK_RATIO, NatureType::EFF_ATK_VALUE);
}
inline double CriticalTerm(const Util::Nature& n) {
  return CardTerm(n, NatureType::PRO_CRIT, NatureType::EFF_CRIT_RATIO, NatureType::EFF_CRIT_VALUE);
}
inline double DodgeTerm(const Util::Nature& n) {
  return CardTerm(n, NatureType::PRO_DODGE, NatureType::EFF_DODGE_RATIO, NatureType::EFF_DODGE_VALUE);
}
inline double DefenceTerm(const Util::Nature& n) {
  return CardTerm(n, NatureType::PRO_DEF, NatureType::EFF_DEF_RATIO, NatureType::EFF_DEF_VALUE);
}
// What the target's damage reduction leaves.
inline double Reduced(double damage, const Util::Nature& target) {
  return damage * (1.0 - target[NatureType::EFF_DDAMAGE_RATIO]) - target[NatureType::EFF_DDAMAGE_VALUE];
}

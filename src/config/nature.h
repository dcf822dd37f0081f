#pragma once
#include <array>

#include "config/nature_type.h"

namespace Util {

// The stat block of a battle unit: one whole number for each attribute id, all 0 at first.
//
// Sixteen stats (PRO_MAX_HP … PRO_AGILITY, REG_CRIT_MULTIPLE, speed, attackSpeed, attackRange, CAL_HIT_RESULT,
// CAL_CRIT_RESULT) are derived from a base and a ratio of their own and follow every write to these at once:
//   nature.Set(EFF_ATK_RATIO, 2500);   // +25 %
//   nature.Set(PRO_ATK, 100);          // a derived stat writes its base: EFF_ATK_VALUE is 100, PRO_ATK 125
//   nature.Add(EFF_ATK_VALUE, -20);    // PRO_ATK is 100
class Nature {
 public:
  int operator[](NatureType key) const { return m_values[static_cast<int>(key)]; }
  void Set(NatureType key, int value);
  void Add(NatureType key, int value);

  // The same by a number from a table or a message; one that is no id does nothing.
  void SetValue(int key, int value);
  void SetNatureValue(int key, int value);  // adds; give the negative value to take it back

  // --- nothing in the game calls this
  int GetValue(int key) const { return IsKey(key) ? m_values[key] : 0; }

 private:
  static bool IsKey(int key) { return key >= 1 && key <= NATURE_TYPES; }
  std::array<int, NATURE_TYPES + 1> m_values{};
};

}  // namespace Util

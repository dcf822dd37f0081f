#pragma once
#include <array>

#include "battle/rules/default_buff.h"

// Where the amount of a stat change comes from.
enum class Amount {
  Damage,       // the buff's damage
  Share,        // a share of the carrier's stat
  DamageShare,  // … of which the buff's damage names the ten-thousandths
  Level,        // Param1, and Param2 for each level above the first
  LevelShare,   // as many ten-thousandths of the carrier's stat
  Rewrite,      // the buff's damage, on top of what the stat shows now: its ratio is worked into the base
  Card,         // the card's figure for its level
  CardTenfold,
  CardShare,  // as many ten-thousandths of the carrier's stat
  CardCost,   // what a card takes for what it gives
};

struct StatChange {
  NatureType stat{};  // none: no change
  int times = 1;      // how often the amount is added; below 0 it is taken away
  Amount amount = Amount::Damage;
  NatureType of{};  // Share, DamageShare, LevelShare, CardShare; for Rewrite the base of the stat
  double share = 1;
};

// Changes stats of its carrier, or of the carrier's master, while it lasts, and gives back exactly what it changed.
class StatBuff : public DefaultBuff {
 public:
  using Changes = std::array<StatChange, 2>;
  StatBuff(const BuffRow& row, const Changes& changes, IBuff& b, IFieldObject& carrier, bool forMaster = false)
      : DefaultBuff(row, b, carrier), m_changes(changes), m_forMaster(forMaster) {}
  void onFirst() override;
  void onRemove() override;

 private:
  Util::Nature& Target() const { return m_forMaster ? owner.Owner->Nature : owner.Nature; }
  int Find(const StatChange& change) const;

  const Changes& m_changes;
  const bool m_forMaster;
  std::array<int, 2> m_given{};
};

/*
 * Applies stat changes when a buff starts and takes them back when it ends. onFirst finds each
 * amount, applies it and notes the result in m_given; onRemove subtracts those notes and works
 * nothing out anew, since the stats may have moved meanwhile.
 */
#include "battle/rules/buffs/stat_buff.h"

#include "base/number.h"
#include "battle/rules/cards/card_figures.h"

int StatBuff::Find(const StatChange& change) const {
  // Read from the carrier, even when the change goes to its master.
  const int of = change.of == NatureType{} ? 0 : owner.Nature[change.of];
  const int level = buff.Param1 + buff.Param2 * (buff.LevelLast - 1);
  switch (change.amount) {
    case Amount::Rewrite:
    case Amount::Damage: return Saturate(buff.Damage);
    case Amount::Share: return Saturate(of * change.share);
    case Amount::DamageShare: return Saturate(static_cast<float>(of) * buff.Damage / 10000);
    case Amount::Level: return level;
    // Widened to 64 bits, as the product can exceed an int. Param1 100, Param2 50 and level 3 give
    // 200; of a stat of 5000 that is 100.
    case Amount::LevelShare: return Saturate(std::int64_t{level} * of / 10000);
    case Amount::Card: return Saturate(CardFigure(buff));
    case Amount::CardTenfold: return Saturate(CardFigure(buff) * 10);
    case Amount::CardShare: return Saturate(of * (CardFigure(buff) / 10000.0));
    case Amount::CardCost: return Saturate(CardCost(buff));
  }
  return 0;
}

void StatBuff::onFirst() {
  Util::Nature& nature = Target();
  for (std::size_t i = 0; i < m_changes.size(); ++i) {
    const StatChange& change = m_changes[i];
    if (change.stat == NatureType{}) continue;
    const int amount = Find(change);
    if (change.amount == Amount::Rewrite) {
      const int before = nature[change.of];
      for (int n = std::abs(change.times); n > 0; --n)
        nature.Set(change.stat, nature[change.stat] + (change.times < 0 ? -amount : amount));
      // The base may move by another figure than the amount, so the difference is measured.
      m_given[i] = nature[change.of] - before;
    } else {
      m_given[i] = change.times * amount;
      nature.Add(change.stat, m_given[i]);
    }
  }
}

void StatBuff::onRemove() {
  for (std::size_t i = 0; i < m_changes.size(); ++i)
    if (m_changes[i].stat != NatureType{}) Target().Add(m_changes[i].stat, -m_given[i]);
}

/*
 * Builds two kinds of stat cards. Rows in CARDS become a StatCard, which hands its list of changes
 * to StatBuff; rows in LOW_HP_CARDS become a LowHpCard, which turns one bonus on and off as health
 * changes. For the second kind, onFirst fixes the bonus, onApply notes that health changed, and
 * the next onUpdate decides. Both need a figure for the card's level, or no buff is made.
 */
#include "base/number.h"
#include "battle/rules/buffs/makers.h"
#include "battle/rules/buffs/stat_buff.h"
#include "battle/rules/cards/card_figures.h"

// Monster cards that change the stats of their wearer.
namespace {

using enum NatureType;

struct CardRow : BuffRow {
  StatBuff::Changes changes{};
};

// A CardCost change has to be the first in its row, as HasCost looks no further.
constexpr CardRow CARDS[] = {
    {{9001, "MCHIT"}, {{{EFF_HIT_RATIO, +2, Amount::Card}}}},
    {{9002, "MCATK"}, {{{EFF_ATK_RATIO, +2, Amount::Card}}}},
    {{9003, "MCCRIT"}, {{{EFF_CRIT_RATIO, +1, Amount::Card}}}},
    {{9004, "MCPureATK"}},  // there is no such stat
    {{9005, "MCTENACITY"}, {{{EFF_TENACITY_RATIO, +1, Amount::Card}}}},
    {{9006, "MCHP"}, {{{EFF_MAX_HP_RATIO, +1, Amount::Card}}}},
    {{9007, "MCDODGE"}, {{{EFF_DODGE_RATIO, +1, Amount::Card}}}},
    {{9008, "MCDEF"}, {{{EFF_DEF_RATIO, +2, Amount::Card}}}},
    {{9009, "MCCritMULTIPLE"}, {{{EFF_CRIT_MULTIPLE_VALUE, +1, Amount::CardTenfold}}}},

    // One stat for another.
    {{9010, "MCHIT2ATK"}, {{{EFF_HIT_RATIO, +2, Amount::CardCost}, {EFF_ATK_RATIO, +2, Amount::Card}}}},
    {{9011, "MCHIT2CRIT"}, {{{EFF_HIT_RATIO, +2, Amount::CardCost}, {EFF_CRIT_RATIO, +1, Amount::Card}}}},
    {{9012, "MCPureATK2DEF"}, {{{EFF_DEF_RATIO, +2, Amount::Card}}}},
    {{9013, "MCTenacity2Dodge"}, {{{EFF_TENACITY_RATIO, +1, Amount::CardCost}, {EFF_DODGE_RATIO, +2, Amount::Card}}}},
    {{9014, "MCDODGE2CRIT"}, {{{EFF_DODGE_RATIO, +1, Amount::CardCost}, {EFF_CRIT_RATIO, +1, Amount::Card}}}},
    {{9015, "MCDEF2ATK"}, {{{EFF_DEF_RATIO, +2, Amount::CardCost}, {EFF_ATK_RATIO, +2, Amount::Card}}}},
    {{9016, "MCATK2DEF"}, {{{EFF_ATK_RATIO, +2, Amount::CardCost}, {EFF_DEF_RATIO, +2, Amount::Card}}}},
    {{9017, "MCATKbyHP"}, {{{EFF_ATK_VALUE, +2, Amount::CardShare, PRO_MAX_HP}}}},

    {{9028, "MCDDamage"}, {{{EFF_DDAMAGE_RATIO, +1, Amount::Card}}}},
    {{9029, "MCUCure"}, {{{EFF_CURING_RATIO, +1, Amount::Card}}}},
    {{9030, "MCUDamageOT"}, {{{EFF_DAMAGEOT_RATIO, +1, Amount::Card}}}},
    {{9033, "MCSuckByHit"}, {{{EFF_SUCK_RATIO, +1, Amount::Card}}}},
    {{9043, "MCSuckByCrit"}, {{{EFF_CRIT_SUCK_RATIO, +1, Amount::Card}}}},
    {{9054, "MCCureByKill"}, {{{EFF_CUREBK_RATIO, +1, Amount::Card}}}},
};

// It lasts as long as the card is worn, whatever its row says.
class StatCard : public StatBuff {
 public:
  using StatBuff::StatBuff;
  void onUpdate(float) override {}
};

// Cards that help while their wearer has at most 30 % of its health.
struct LowHpRow : BuffRow {
  NatureType stat;
  int times;
};
constexpr LowHpRow LOW_HP_CARDS[] = {
    {{9018, "MC30DEF"}, EFF_DEF_RATIO, 2},      {{9019, "MC30ATK"}, EFF_ATK_RATIO, 2},
    {{9020, "MC30DODGE"}, EFF_DODGE_RATIO, 2},  {{9021, "MC30CRIT"}, EFF_CRIT_RATIO, 1},
    {{9022, "MC30UCURE"}, EFF_CURING_RATIO, 1},
};

// It never ends by time.
class LowHpCard : public DefaultBuff {
 public:
  LowHpCard(const LowHpRow& row, IBuff& b, IFieldObject& carrier) : DefaultBuff(row, b, carrier), m_row(row) {}
  // With times 2 and a figure of 300 the bonus is 600. It is fixed here, so that Hold takes off
  // just what it put on.
  void onFirst() override { m_bonus = m_row.times * Saturate(CardFigure(buff)); }
  // The stat itself waits for the next update, so several changes of health in between lead to a
  // single check.
  void onApply(BattleEvent event) override { m_changed |= event == BattleEvent::onChangeHp; }
  void onUpdate(float) override {
    if (!std::exchange(m_changed, false)) return;
    // With 10000 maximum health the bonus holds at 3000 and ends at 3001.
    Hold(Saturate(owner.Nature[PRO_MAX_HP] * 0.3) >= owner.Nature[CAL_HP]);
  }
  void onRemove() override { Hold(false); }

 private:
  void Hold(bool hold) {
    // Without this test a repeated call in the same state would add or take off the bonus twice,
    // and onRemove would subtract one that was never given.
    if (hold == m_held) return;
    m_held = hold;
    owner.Nature.Add(m_row.stat, hold ? m_bonus : -m_bonus);
  }
  const LowHpRow& m_row;
  int m_bonus = 0;
  bool m_changed = false, m_held = false;
};

bool HasCost(const CardRow& row) { return row.changes[0].amount == Amount::CardCost; }

}  // namespace

MadeBuff MakeCardStatBuff(int buffId, IBuff& buff, IFieldObject& owner) {
  // A card that pays with another stat needs its cost entry too. The two tables share no id, so a
  // card that fails here finds nothing in the second one and ends in nullptr.
  if (const CardRow* row = FindBuffRow(CARDS, buffId); row && HasCardFigures(buff, HasCost(*row)))
    return std::make_unique<StatCard>(*row, row->changes, buff, owner);
  if (const LowHpRow* row = FindBuffRow(LOW_HP_CARDS, buffId); row && HasCardFigures(buff))
    return std::make_unique<LowHpCard>(*row, buff, owner);
  return nullptr;
}

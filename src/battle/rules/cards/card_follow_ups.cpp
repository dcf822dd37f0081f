/*
 * Builds the buffs that the skills in card_skills.cpp add under the same names. StackingBonus
 * fixes the worth of one stack in onFirst and raises the stat as StackCount grows. Wound takes its
 * base damage from buff.Damage, which WoundSkill::MakeBuff fills in, and strikes on each update
 * while it lasts. A known id without figures still gets a plain DefaultBuff, so nullptr means that
 * the id is in neither table.
 */
#include "base/number.h"
#include "battle/rules/buffs/makers.h"
#include "battle/rules/cards/card_figures.h"
#include "battle/rules/cards/card_terms.h"
#include "battle/rules/default_buff.h"

// What the skills of trigger cards leave behind: bonuses on the wearer and wounds on its enemies. Both stack.
namespace {

using enum NatureType;

struct FollowUpBonusRow : BuffRow {
  NatureType stat;
  int times;
  bool byDodge = false;  // the card's figure is a share of the carrier's dodge
};
constexpr FollowUpBonusRow FOLLOW_UP_BONUSES[] = {
    {{90230, "MCAbyC"}, EFF_ATK_RATIO, 2},       {{90240, "MCAbyR"}, EFF_ATK_RATIO, 2},
    {{90250, "MCCbyC"}, EFF_CRIT_RATIO, 1},      {{90260, "MCDbyD"}, EFF_DODGE_RATIO, 2},
    {{90270, "MCAbyD"}, EFF_ATK_VALUE, 2, true},
};

class StackingBonus : public DefaultBuff {
 public:
  StackingBonus(const FollowUpBonusRow& row, IBuff& b, IFieldObject& carrier)
      : DefaultBuff(row, b, carrier), m_row(row) {}
  void onFirst() override {
    const double figure = CardFigure(buff);
    // With byDodge, a figure of 500 and a dodge term of 2000 make 0.05 * 2 * 2000 = 200, and times
    // 2 gives 400 per stack.
    m_each = m_row.times * Saturate(m_row.byDodge ? figure / 10000 * 2 * DodgeTerm(owner.Nature) : figure);
  }
  void onUpdate(float deltaTime) override {
    // Lasts stands first so that it gets the time of each update, even when no stack was added.
    if (!Lasts(deltaTime) || m_stacks >= buff.StackCount) return;
    owner.Nature.Add(m_row.stat, m_each * (buff.StackCount - m_stacks));
    m_stacks = buff.StackCount;
  }
  // m_stacks holds what was really added, which can differ from the current StackCount, so just
  // that much is taken back.
  void onRemove() override { owner.Nature.Add(m_row.stat, -m_each * m_stacks); }

 private:
  const FollowUpBonusRow& m_row;
  int m_each = 0, m_stacks = 0;
};

struct FollowUpWoundRow : BuffRow {
  int shownSkill = 0;  // 0: the one that added the buff
};
constexpr FollowUpWoundRow FOLLOW_UP_WOUNDS[] = {
    {{90320, "MCFbyA"}}, {{90400, "MCBbySR"}, 1234}, {{90450, "MCBbyC"}, 1234}, {{90490, "MCPbyD"}}};

class Wound : public DefaultBuff {
 public:
  Wound(const FollowUpWoundRow& row, IBuff& b, IFieldObject& carrier) : DefaultBuff(row, b, carrier), m_row(row) {}
  void onFirst() override { m_damage = std::max(Saturate(CardFigure(buff) / 10000.0 * buff.Damage), 1); }
  void onUpdate(float deltaTime) override {
    if (!Lasts(deltaTime)) return;
    const IFieldObject& caster = *buff.Caster;
    // The product is made in 64 bits, since damage times stacks can exceed an int.
    owner.CreatPKS(m_row.shownSkill ? m_row.shownSkill : SkillId(), caster.type, caster.Instance_id, owner.type,
                   owner.Instance_id, Saturate(std::int64_t{m_damage} * buff.StackCount), buff.Id);
  }

 private:
  const FollowUpWoundRow& m_row;
  int m_damage = 0;
};

}  // namespace

MadeBuff MakeCardFollowUp(int buffId, IBuff& buff, IFieldObject& owner) {
  if (const FollowUpBonusRow* row = FindBuffRow(FOLLOW_UP_BONUSES, buffId)) {
    if (HasCardFigures(buff)) return std::make_unique<StackingBonus>(*row, buff, owner);
    return std::make_unique<DefaultBuff>(*row, buff, owner);
  }
  if (const FollowUpWoundRow* row = FindBuffRow(FOLLOW_UP_WOUNDS, buffId)) {
    if (HasCardFigures(buff)) return std::make_unique<Wound>(*row, buff, owner);
    return std::make_unique<DefaultBuff>(*row, buff, owner);
  }
  return nullptr;
}

/*
 * Ties battle events to skills: a row names the event, the chance and the id of a skill that
 * AddCardSkills puts in the table. TriggerCard gets the event in onApply, rolls if it must, and
 * casts at most once per event. It reads no card figures, so its maker does not check the level,
 * unlike those of the other cards.
 */
#include "battle/rules/buffs/makers.h"
#include "battle/rules/default_buff.h"

// Monster cards that wait for something to happen to their wearer and then make it cast a skill.
namespace {

using enum BattleEvent;

constexpr int Always = 100;  // of 0 to 100, both included

struct TriggerRow : BuffRow {
  BattleEvent event;
  int chance;
  int skill;
};
constexpr TriggerRow TRIGGERS[] = {
    {{9023, "MCATKbyCombo"}, onNormalHitting, Always, 9023},
    {{9024, "MCATKbyRand"}, onNormalHitting, 10, 9024},
    {{9025, "MCCRITbyCRIT"}, onCritical, Always, 9025},
    {{9026, "MCDODGEbyDODGE"}, onDodge, Always, 9026},
    {{9027, "MCATKbyDODGE"}, onDodge, Always, 9027},
    {{9032, "MCFrostbitebyATK"}, onNormalHitting, Always, 9032},
    {{9034, "MCSpurtbyATK"}, onNormalHitting, Always, 9034},
    {{9037, "MCRehitByDEF"}, onHitted, 30, 9037},
    {{9038, "MCRehitByHP"}, onHitted, 30, 9038},
    {{9039, "MCDerivebySkillRand"}, onSkillHitting, 30, 9039},
    {{9040, "MCBurnbySkillRand"}, onSkillHitting, 50, 9040},
    {{9042, "MCDerivebyCRIT"}, onCritical, 50, 9042},
    {{9044, "MCSilencebyCRIT"}, onCritical, 20, 9044},
    {{9045, "MCBleedbyCRIT"}, onCritical, Always, 9045},
    {{9046, "MCDerivebyHitted"}, onHitted, 20, 9046},
    {{9047, "MCDerivebyDodge"}, onDodge, 50, 9047},
    {{9049, "MCPoisonbyDodge"}, onDodge, Always, 9049},
};

class TriggerCard : public DefaultBuff {
 public:
  TriggerCard(const TriggerRow& row, IBuff& b, IFieldObject& carrier) : DefaultBuff(row, b, carrier), m_row(row) {}
  void onUpdate(float) override {}  // never ends by time
  void onApply(BattleEvent event) override {
    if (event != m_row.event) return;
    // Range gives 101 values, so a chance of 30 passes on 0 to 30, which is 31 of 101. Cards with
    // Always draw no random number.
    if (m_row.chance < Always && owner.Random->Range(0, 100) > m_row.chance) return;
    // The cast takes its skill from the buff's memory, so the id goes in first.
    buff.Memory.SkillId = m_row.skill;
    CastFromMemory(buff.Caster);
  }

 private:
  const TriggerRow& m_row;
};

}  // namespace

MadeBuff MakeCardTrigger(int buffId, IBuff& buff, IFieldObject& owner) {
  const TriggerRow* row = FindBuffRow(TRIGGERS, buffId);
  return row ? std::make_unique<TriggerCard>(*row, buff, owner) : nullptr;
}

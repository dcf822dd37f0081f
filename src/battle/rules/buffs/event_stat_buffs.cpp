#include "base/number.h"
#include "battle/rules/buffs/makers.h"
#include "battle/rules/buffs/stat_buff.h"

// Stat changes that also answer to what happens in the fight.
namespace {

using enum NatureType;

// More critical hits; each adds attack and critical damage, until one too many ends the buff.
class CriticalAddATK : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onFirst() override { owner.Nature.Add(EFF_CRIT_VALUE, buff.Parameter); }
  void onApply(BattleEvent event) override {
    if (event != BattleEvent::onCritical) return;
    if (counts < keepCounts) return Remove();
    ++keepCounts;
    AddStacks(1);
  }
  void onRemove() override {
    owner.Nature.Add(EFF_CRIT_VALUE, -buff.Parameter);
    AddStacks(-keepCounts);
  }

 private:
  void AddStacks(int count) {
    owner.Nature.Add(EFF_ATK_VALUE, 2 * buff.ATK * count);
    owner.Nature.Add(EFF_CRIT_MULTIPLE_VALUE, Saturate(buff.Damage) * count);
  }
};

// Heals on every dodge.
class FengBu : public StatBuff {
 public:
  using StatBuff::StatBuff;
  void onFirst() override {
    m_heal = Saturate(18.3 * std::pow(2.718, buff.LevelLast * 0.043));
    StatBuff::onFirst();
  }
  void onApply(BattleEvent event) override {
    if (event == BattleEvent::onDodge) Heal(owner, m_heal, SkillId(), buff.Id);
  }

 private:
  int m_heal = 0;
};

// The caster pays for the attack with a tenth of the carrier's health.
class ReXue : public StatBuff {
 public:
  using StatBuff::StatBuff;
  void onFirst() override {
    StatBuff::onFirst();
    const auto& nature = buff.Owner->Nature;
    const std::int64_t price = Saturate(owner.Nature[CAL_HP] * 0.1);
    const int taken = Saturate(price * (1 - nature[EFF_DDAMAGE_RATIO] / 100) - nature[EFF_DDAMAGE_VALUE]);
    const IFieldObject& caster = *buff.Caster;
    owner.CreatPKS(SkillId(), caster.type, caster.Instance_id, caster.type, caster.Instance_id, taken, buff.Id);
  }
};

// The same, but the hit counts as one by the caster's last attacker. After every attack a skill follows.
class DingShenReXue : public StatBuff {
 public:
  using StatBuff::StatBuff;
  void onFirst() override {
    StatBuff::onFirst();
    const IFieldObject& caster = *buff.Caster;
    owner.CreatPKS(SkillId(), caster.AttackerType, caster.Attacker_Id, caster.type, caster.Instance_id,
                   Saturate(owner.Nature[CAL_HP] * 0.1), buff.Id);
  }
  void onApply(BattleEvent event) override {
    if (event == BattleEvent::onAttack_After)
      Cast(buff.Caster, buff.BuffCastSkillNum, buff.BuffCastSkillInput, buff.Caster->TargetId);
  }
};

constexpr StatBuff::Changes TWICE_THE_DODGE{{{EFF_DODGE_VALUE, +2, Amount::Share, PRO_DODGE}}};
constexpr StatBuff::Changes TWICE_THE_DAMAGE{{{EFF_ATK_VALUE, +2}}};
constexpr StatBuff::Changes ATTACK_TWICE{{{PRO_ATK, +2, Amount::Rewrite, EFF_ATK_VALUE}}};

constexpr BuffMaker ON_EVENTS[] = {
    {{93, "CriticalAddATK"}, MadeAs<CriticalAddATK>},
    {{94, "ReXue"}, MadeAs<ReXue, TWICE_THE_DAMAGE>},
    {{218, "FengBu"}, MadeAs<FengBu, TWICE_THE_DODGE>},
    {{942, "DingShenReXue"}, MadeAs<DingShenReXue, ATTACK_TWICE>},
};

}  // namespace

MadeBuff MakeEventStatBuff(int buffId, IBuff& buff, IFieldObject& owner) {
  return MakeListed(ON_EVENTS, buffId, buff, owner);
}

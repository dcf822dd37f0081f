#include "base/number.h"
#include "battle/rules/buffs/makers.h"
#include "battle/rules/buffs/stat_buff.h"

namespace {

using enum NatureType;

bool AfterAnyHit(BattleEvent event) { return event == BattleEvent::onSkill_After || event == BattleEvent::onHit_After; }

class DamageOverTime : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onUpdate(float deltaTime) override {
    if (Lasts(deltaTime)) HurtOwner(Saturate(buff.Damage));
  }
};

// One kind of poison feeds its caster.
class ZhongDu : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onUpdate(float deltaTime) override {
    if (!Lasts(deltaTime)) return;
    const int damage = Saturate(buff.Damage);
    HurtOwner(damage);
    if (SkillId() == 21340) Heal(*buff.Caster, Saturate(damage * 0.2), 21340, 154);
  }
};

class HealOverTime : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onUpdate(float deltaTime) override {
    if (Lasts(deltaTime)) Heal(owner, Saturate(buff.Damage), SkillId(), buff.Id);
  }
};

class HuiFuTX : public DefaultBuff {  // heals the living only
 public:
  using DefaultBuff::DefaultBuff;
  void onUpdate(float deltaTime) override {
    if (Lasts(deltaTime) && owner.IsAlive()) Heal(owner, Saturate(buff.Damage), SkillId(), buff.Id);
  }
};

// Strikes back with its own damage, however hard the hit was.
class FanShang : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onApply(BattleEvent event) override {
    if ((event == BattleEvent::onSkill_After && owner.SKILL_DAMAGE >= 1) ||
        (event == BattleEvent::onHit_After && owner.HIT_DAMAGE >= 1))
      HurtAttacker(SkillId(), Saturate(buff.Damage));
  }
};

// Every hit makes the caster answer with a skill.
class DongShangAttacker : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onApply(BattleEvent event) override {
    if (AfterAnyHit(event)) Cast(buff.Caster, buff.BuffCastSkillNum, buff.BuffCastSkillInput, owner.Attacker_Id);
  }
};

// Protects and heals, throws normal attacks back, and hurts when it breaks.
class BingJingHuJia : public StatBuff {
 public:
  using StatBuff::StatBuff;
  void onUpdate(float deltaTime) override {
    if (keepTime >= durationTime) HurtOwner(Saturate(buff.Damage));
    if (Lasts(deltaTime)) Heal(owner, Saturate(buff.Damage), SkillId(), buff.Id);
  }
  void onApply(BattleEvent event) override {
    if (AfterAnyHit(event) && owner.HIT_DAMAGE >= 1) HurtAttacker(SkillId(), owner.HIT_DAMAGE);
  }
};

constexpr StatBuff::Changes ICE{{{EFF_DEF_VALUE, +2, Amount::Share, PRO_DEF, 0.2}}};

}  // namespace

MadeBuff MakeOverTimeBuff(int buffId, IBuff& buff, IFieldObject& owner) {
  switch (buffId) {
    case 49: return std::make_unique<DamageOverTime>(BuffRow{49, "LiuXue"}, buff, owner);
    case 60: return std::make_unique<FanShang>(BuffRow{60, "FanShang"}, buff, owner);
    case 63: return std::make_unique<ZhongDu>(BuffRow{63, "ZhongDu"}, buff, owner);
    case 79: return std::make_unique<DamageOverTime>(BuffRow{79, "ZhuoShao"}, buff, owner);
    case 151: return std::make_unique<DamageOverTime>(BuffRow{151, "DongShang"}, buff, owner);
    case 153: return std::make_unique<DongShangAttacker>(BuffRow{153, "DongShangAttacker"}, buff, owner);
    case 154: return std::make_unique<HealOverTime>(BuffRow{154, "HuiXue"}, buff, owner);
    case 160: return std::make_unique<HealOverTime>(BuffRow{160, "XuePing"}, buff, owner);
    case 162: return std::make_unique<BingJingHuJia>(BuffRow{162, "BingJingHuJia"}, ICE, buff, owner);
    case 5904: return std::make_unique<HuiFuTX>(BuffRow{5904, "HuiFuTX"}, buff, owner);
    default: return nullptr;
  }
}

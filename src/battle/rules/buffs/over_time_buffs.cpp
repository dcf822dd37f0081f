/*
 * Holds the buffs that hurt or heal as time passes and those that answer a hit. The first kind
 * acts in onUpdate when Lasts returns true; the second waits in onApply for the events after a hit
 * and strikes or casts at the attacker. BingJingHuJia does both and changes a stat as well. Most
 * figures come from buff.Damage.
 */
#include "base/number.h"
#include "battle/rules/buffs/makers.h"
#include "battle/rules/buffs/stat_buff.h"

namespace {

using enum NatureType;

// HealingBuff is an id in the table below and also the id under which ZhongDu reports its healing.
constexpr int BloodVineSkill = 21340, HealingBuff = 154;

bool AfterAnyHit(BattleEvent event) { return event == BattleEvent::onSkill_After || event == BattleEvent::onHit_After; }

class DamageOverTime : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onUpdate(float deltaTime) override {
    if (Lasts(deltaTime)) HurtOwner(Saturate(buff.Damage));
  }
};

// One kind of poison heals its caster.
class ZhongDu : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onUpdate(float deltaTime) override {
    if (!Lasts(deltaTime)) return;
    const int damage = Saturate(buff.Damage);
    HurtOwner(damage);
    // Reckoned from the buff's figure, not from health really lost: a tick of 50 heals the caster
    // by 10.
    if (SkillId() == BloodVineSkill) Heal(*buff.Caster, Saturate(damage * 0.2), BloodVineSkill, HealingBuff);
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
    // Skills and normal attacks leave their damage in different fields, so each event checks its
    // own. A hit that did no damage is not answered.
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
    // No damage is asked for here, so a hit of 0 is answered too.
    if (AfterAnyHit(event)) Cast(buff.Caster, buff.BuffCastSkillNum, buff.BuffCastSkillInput, owner.Attacker_Id);
  }
};

// Protects and heals, throws normal attacks back, and hurts when it breaks.
class BingJingHuJia : public StatBuff {
 public:
  using StatBuff::StatBuff;
  void onUpdate(float deltaTime) override {
    // Looks at the time kept before Lasts is called for this update. As the damage is dealt here
    // and not in onRemove, taking the buff away early does not cause it.
    if (keepTime >= durationTime) HurtOwner(Saturate(buff.Damage));
    if (Lasts(deltaTime)) Heal(owner, Saturate(buff.Damage), SkillId(), buff.Id);
  }
  void onApply(BattleEvent event) override {
    if (AfterAnyHit(event) && owner.HIT_DAMAGE >= 1) HurtAttacker(SkillId(), owner.HIT_DAMAGE);
  }
};

// With a defence of 100 the share is 20, added twice: +40. StatBuff keeps a reference to this, so
// it must outlive the buffs.
constexpr StatBuff::Changes ICE{{{EFF_DEF_VALUE, +2, Amount::Share, PRO_DEF, 0.2}}};

constexpr BuffMaker OVER_TIME[] = {
    {{49, "LiuXue"}, MadeAs<DamageOverTime>},
    {{60, "FanShang"}, MadeAs<FanShang>},
    {{63, "ZhongDu"}, MadeAs<ZhongDu>},
    {{79, "ZhuoShao"}, MadeAs<DamageOverTime>},
    {{151, "DongShang"}, MadeAs<DamageOverTime>},
    {{153, "DongShangAttacker"}, MadeAs<DongShangAttacker>},
    {{HealingBuff, "HuiXue"}, MadeAs<HealOverTime>},
    {{160, "XuePing"}, MadeAs<HealOverTime>},
    {{162, "BingJingHuJia"}, MadeAs<BingJingHuJia, ICE>},
    {{5904, "HuiFuTX"}, MadeAs<HuiFuTX>},
};

}  // namespace

MadeBuff MakeOverTimeBuff(int buffId, IBuff& buff, IFieldObject& owner) {
  return MakeListed(OVER_TIME, buffId, buff, owner);
}

#include "base/number.h"
#include "battle/rules/buffs/makers.h"
#include "battle/rules/default_buff.h"

// Buffs that make their caster cast a skill again and again. The step in which a channel breaks is still worked
// through.
namespace {

using enum NatureType;

constexpr int ShieldSkill = 3134, ShieldIcon = 31342;

class CastSkill : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onFirst() override {
    RememberPlace();
    ChangeCritical(+1);
  }
  void onUpdate(float deltaTime) override {
    if (IsBroken()) Remove();
    if (!TickIsDue(deltaTime)) return;
    const float waited = elaspedTime;
    elaspedTime = 0;
    Lasts(waited);
    if (keepCounts < counts) {
      ++keepCounts;
      CastOwnSkill();
    } else {
      Remove();
    }
  }
  void onRemove() override {
    if (SkillId() == ShieldSkill) buff.Caster->ChangeSkillIcon(ShieldIcon, buff.Caster->Uid);
    ChangeCritical(-1);
  }

 private:
  void ChangeCritical(int sign) {
    if (SkillId() != 1115) return;
    buff.Caster->Nature.Add(EFF_CRIT_VALUE, sign * Saturate(buff.Damage));
    buff.Caster->Nature.Add(EFF_CRIT_MULTIPLE_VALUE, sign * 500);
  }
};

// Counts first, then casts once.
class BOSS4SF : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onFirst() override { RememberPlace(); }
  void onUpdate(float deltaTime) override {
    if (IsBroken()) Remove();
    if (!TickIsDue(deltaTime)) return;
    const float waited = elaspedTime;
    elaspedTime = 0;
    Lasts(waited);
    if (keepCounts++ < counts) return;
    CastOwnSkill();
    Remove();
  }
};

class HuoYanHuTi : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onFirst() override { RememberPlace(); }
  void onUpdate(float deltaTime) override {
    if (IsBroken()) Remove();
    if (!TickIsDue(deltaTime)) return;
    elaspedTime = 0;
    if (keepCounts < counts) {
      ++keepCounts;
      CastOwnSkill();
    }
    if (keepCounts >= counts) Remove();
    Lasts(deltaTime);
  }
  void onRemove() override {
    if (SkillId() == ShieldSkill) buff.Caster->ChangeSkillIcon(ShieldIcon, buff.Caster->Uid);
  }
};

// Casts at once, and cannot be broken.
class LianYuZhiHuo : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onFirst() override {
    keepCounts = 1;
    CastOwnSkill();
  }
  void onUpdate(float deltaTime) override {
    if (!TickIsDue(deltaTime)) return;
    elaspedTime = 0;
    Lasts(deltaTime);
    if (keepCounts < counts) {
      ++keepCounts;
      CastOwnSkill();
    } else {
      Remove();
    }
  }
};

// Frees the carrier of debuffs and heals the caster.
class YanMoJiangLin : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onFirst() override {
    owner.Dissipate(999, true);
    owner.SetImmunityDebuff(buff.DurationTime);
    RememberPlace();
  }
  void onUpdate(float deltaTime) override {
    if (IsBroken()) Remove();
    if (!TickIsDue(deltaTime)) return;
    elaspedTime = 0;
    Lasts(deltaTime);
    if (keepCounts < counts) {
      ++keepCounts;
      Heal(*buff.Caster, Saturate(std::ceil(buff.Damage)), SkillId(), buff.Id);
    } else {
      Remove();
    }
  }
};

}  // namespace

MadeBuff MakeChannelBuff(int buffId, IBuff& buff, IFieldObject& owner) {
  switch (buffId) {
    case 61: return std::make_unique<CastSkill>(BuffRow{61, "CastSkill"}, buff, owner);
    case 311: return std::make_unique<YanMoJiangLin>(BuffRow{311, "YanMoJiangLin"}, buff, owner);
    case 314: return std::make_unique<HuoYanHuTi>(BuffRow{314, "HuoYanHuTi"}, buff, owner);
    case 318: return std::make_unique<LianYuZhiHuo>(BuffRow{318, "LianYuZhiHuo"}, buff, owner);
    case 4042: return std::make_unique<BOSS4SF>(BuffRow{4042, "BOSS4SF"}, buff, owner);
    default: return nullptr;
  }
}

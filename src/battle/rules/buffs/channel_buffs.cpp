/*
 * Drives buffs that work in ticks: an update waits until TickIsDue, resets elaspedTime, books time
 * through Lasts, then casts or heals. keepCounts counts up towards counts, and the classes differ
 * mainly in which tick is the last one. Those that call RememberPlace in onFirst ask IsBroken on
 * each update.
 */
#include "base/number.h"
#include "battle/rules/buffs/makers.h"
#include "battle/rules/default_buff.h"

// Buffs that make their caster cast a skill again and again. The step in which a channel breaks is still worked
// through.
namespace {

using enum NatureType;

constexpr int ShieldSkill = 3134, ShieldIcon = 31342;
constexpr int SharpeningSkill = 1115;  // its caster hits critically more often, and harder, while it lasts

class RepeatedCast : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;

 protected:
  // With counts 3 and keepCounts at 0, three calls cast and the fourth removes the buff, so the
  // end comes one tick after the last cast.
  void CastOrEnd() {
    if (keepCounts >= counts) return Remove();
    ++keepCounts;
    CastOwnSkill();
  }
};

class CastSkill : public RepeatedCast {
 public:
  using RepeatedCast::RepeatedCast;
  void onFirst() override {
    RememberPlace();
    ChangeCritical(+1);
  }
  void onUpdate(float deltaTime) override {
    if (IsBroken()) Remove();
    if (!TickIsDue(deltaTime)) return;
    // Kept before the reset, because Lasts is to be given the whole time since the last tick, not
    // just this update's.
    const float waited = elaspedTime;
    elaspedTime = 0;
    Lasts(waited);
    CastOrEnd();
  }
  void onRemove() override {
    if (SkillId() == ShieldSkill) buff.Caster->ChangeSkillIcon(ShieldIcon, buff.Caster->Uid);
    ChangeCritical(-1);
  }

 private:
  // Called with +1 at the start and -1 on removal. Damage is read both times, so it must not
  // change in between, or the critical value would not return to what it was.
  void ChangeCritical(int sign) {
    if (SkillId() != SharpeningSkill) return;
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
    // With counts 3, three ticks only count; the fourth casts and ends the buff.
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
    // Checked after the cast, so the last cast and the removal share a tick: with counts 3 the
    // third tick does both. With counts 0 nothing is cast.
    if (keepCounts >= counts) Remove();
    Lasts(deltaTime);
  }
  void onRemove() override {
    if (SkillId() == ShieldSkill) buff.Caster->ChangeSkillIcon(ShieldIcon, buff.Caster->Uid);
  }
};

// Casts at once, and cannot be broken.
class LianYuZhiHuo : public RepeatedCast {
 public:
  using RepeatedCast::RepeatedCast;
  void onFirst() override {
    // The cast at the start counts as the first: with counts 3, two ticks cast and the third ends
    // the buff.
    keepCounts = 1;
    CastOwnSkill();
  }
  void onUpdate(float deltaTime) override {
    if (!TickIsDue(deltaTime)) return;
    elaspedTime = 0;
    Lasts(deltaTime);
    CastOrEnd();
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
      // The healing goes to the caster, though the buff sits on the carrier.
      Heal(*buff.Caster, Saturate(std::ceil(buff.Damage)), SkillId(), buff.Id);
    } else {
      Remove();
    }
  }
};

constexpr BuffMaker CHANNELS[] = {
    {{61, "CastSkill"}, MadeAs<CastSkill>},    {{311, "YanMoJiangLin"}, MadeAs<YanMoJiangLin>},
    {{314, "HuoYanHuTi"}, MadeAs<HuoYanHuTi>}, {{318, "LianYuZhiHuo"}, MadeAs<LianYuZhiHuo>},
    {{4042, "BOSS4SF"}, MadeAs<BOSS4SF>},
};

}  // namespace

MadeBuff MakeChannelBuff(int buffId, IBuff& buff, IFieldObject& owner) {
  return MakeListed(CHANNELS, buffId, buff, owner);
}

#include "base/number.h"
#include "battle/rules/buffs/makers.h"
#include "battle/rules/buffs/stat_buff.h"

namespace {

using enum NatureType;
using enum Util::CharacterState;

// What the carrier may not do, or is spared, for the duration. The host's timers run these out, also when the buff is
// taken away early.
enum Lock { Attack = 1, Skill = 2, Move = 4, Item = 8, All = Attack | Skill | Move | Item, Harmless = 16, Free = 32 };
constexpr std::pair<Lock, void (IFieldObject::*)(float)> LOCKS[] = {
    {Attack, &IFieldObject::SetNotAttack},    {Skill, &IFieldObject::SetNotSkill},
    {Move, &IFieldObject::SetNotMove},        {Item, &IFieldObject::SetNotUseItem},
    {Harmless, &IFieldObject::SetInvincible}, {Free, &IFieldObject::SetImmuneControl},
};

enum Stop { GoesOn, Stops, StopsAndTells };
enum Tick { None, Hurts, HurtsAtTheEnd };
// Whom the carrier attacks when it is free again. A summoned caster can pass that on to its master.
enum Enemy { Nobody, Caster, CasterOrMaster };

struct ControlRow : BuffRow {
  int locks;    // at the start
  int renewed;  // when it is added again
  Stop stop = GoesOn;
  Enemy enemy = Nobody;
  Tick tick = None;
  bool onlyLiving = true;  // the dead are left alone
  StatBuff::Changes changes{};
};

constexpr int InvincibleId = 64, FrostBurstId = 155, CastingBarId = 1000;  // have classes of their own
constexpr ControlRow ROWS[] = {
    {{46, "ImmuneControl"}, Free, Free},
    {{47, "ChenMo"}, Skill, Skill, GoesOn, CasterOrMaster},
    {{48, "XuanYun"}, All, All, StopsAndTells, CasterOrMaster},
    {{InvincibleId, "Invincible"}, Harmless, Harmless, GoesOn, Nobody, None, false},
    {{98, "DingShen"}, All, All, StopsAndTells, Caster},
    {{152, "DongJie"},
     All,
     0,
     Stops,
     Caster,
     HurtsAtTheEnd,
     true,
     {{{EFF_DEF_VALUE, +2, Amount::Share, PRO_DEF, 0.2}}}},
    {{FrostBurstId, "DongShangBaoZha"}, All, All, Stops, Caster, Hurts},
    {{156, "KongJu"}, All, Attack | Skill | Item, StopsAndTells, CasterOrMaster, Hurts},
    {{213, "MaBi"}, All, 0, Stops, Caster, None, true, {{{EFF_DEF_VALUE, -2, Amount::Share, PRO_DEF}}}},
    {{214, "JianSu"}, Move, Move, StopsAndTells},
    {{320, "JiFei2"}, Attack, 0, GoesOn, Nobody, None, false},
};

class ControlBuff : public StatBuff {
 public:
  ControlBuff(const ControlRow& row, IBuff& b, IFieldObject& carrier)
      : StatBuff(row, row.changes, b, carrier), m_row(row) {}

  void onFirst() override {
    StatBuff::onFirst();
    if (m_row.onlyLiving && !owner.IsAlive()) return;
    if (m_row.stop != GoesOn) owner.ChangeState(IDLE, true);
    if (m_row.stop == StopsAndTells) owner.BroadCastStop();
    SetLocks(m_row.locks);
  }
  void ResetKeepTime() override {
    keepTime = 0;
    SetLocks(m_row.renewed);
  }
  void onUpdate(float deltaTime) override {
    if (m_row.tick == HurtsAtTheEnd && keepTime >= durationTime) HurtOwner(Saturate(buff.Damage));
    if (Lasts(deltaTime) && m_row.tick == Hurts) HurtOwner(Saturate(buff.Damage));
  }
  void onRemove() override {
    StatBuff::onRemove();
    if (m_row.enemy == Nobody || !owner.IsAlive()) return;
    Ptr<IFieldObject> enemy = buff.Caster;
    if (enemy && m_row.enemy == CasterOrMaster && enemy->type == Util::TYPE::DERIVE) enemy = enemy->Owner;
    if (enemy) owner.SetEnemy(enemy->type, enemy->Instance_id);
  }

 private:
  void SetLocks(int locks) {
    for (auto [lock, set] : LOCKS)
      if (locks & lock) (owner.*set)(buff.DurationTime);
  }
  const ControlRow& m_row;
};

// Dispels first: the more damage the buff names, the more.
class Invincible : public ControlBuff {
 public:
  using ControlBuff::ControlBuff;
  void onFirst() override {
    owner.Dissipate(Saturate(std::ceil(buff.Damage)), buff.Switches1);
    ControlBuff::onFirst();
  }
};

// Bursts when it ends, also when it is dispelled.
class DongShangBaoZha : public ControlBuff {
 public:
  using ControlBuff::ControlBuff;
  void onRemove() override {
    ControlBuff::onRemove();
    buff.BuffCastSkillNum = 3934;
    buff.BuffCastSkillInput = buff.Target->Position;
    Cast(buff.Caster, buff.BuffCastSkillNum, buff.BuffCastSkillInput, owner.Attacker_Id);
  }
};

// Waits for a bar to fill.
class DuTiao : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onFirst() override {
    if (owner.IsAlive()) owner.ChangeState(WAIT, true);
  }
  void onRemove() override {
    if (owner.IsAlive() && owner.State() == WAIT) owner.ChangeState(IDLE, true);
  }
};

}  // namespace

MadeBuff MakeControlBuff(int buffId, IBuff& buff, IFieldObject& owner) {
  if (buffId == CastingBarId) return std::make_unique<DuTiao>(BuffRow{CastingBarId, "DuTiao"}, buff, owner);
  const ControlRow* row = FindBuffRow(ROWS, buffId);
  if (!row) return nullptr;
  if (buffId == InvincibleId) return std::make_unique<Invincible>(*row, buff, owner);
  if (buffId == FrostBurstId) return std::make_unique<DongShangBaoZha>(*row, buff, owner);
  return std::make_unique<ControlBuff>(*row, buff, owner);
}

#include <algorithm>

#include "base/number.h"
#include "battle/rules/buffs/makers.h"
#include "battle/rules/default_buff.h"

// What summoned and placed units do. The buff sits on the unit; its summoner is the unit's owner.
namespace {

using enum NatureType;
using Unit = Ptr<IFieldObject>;

// A unit that fights on its own: it keeps to its target, and looks for one when it has none.
class Guard : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onUpdate(float deltaTime) override {
    if (!TickIsDue(deltaTime)) return;
    elaspedTime = 0;
    // Only this call's time counts, so slow ticks make the unit live longer.
    if (!Lasts(deltaTime)) return;
    if (Unit target = owner.GetTarget(); target && !target->IsState_Dead())
      owner.OnSetEnemy(target->type, target->Instance_id);
    else owner.isFollow = owner.isAutoAttack = true;
  }

 protected:
  void Strike(Unit striker, int skillId, Unit target) { Cast(striker, skillId, target->Position, target->Instance_id); }
};

class AutoAttack : public Guard {
 public:
  using Guard::Guard;
  void onApply(BattleEvent event) override {
    constexpr int HardensTarget = 2151, WithFollowUp[] = {2103, 3115}, FollowUp = 7835;  // skills
    const Unit target = owner.GetTarget();
    if (!target) return;
    if (event == BattleEvent::onAttack_Before && SkillId() == HardensTarget) target->DEF += buff.DEF;
    if (event == BattleEvent::onAttack_After && std::ranges::count(WithFollowUp, SkillId()))
      Strike(owner.Owner, FollowUp, target);
  }
};

// After each of its attacks a skill follows.
struct StrikeRow : BuffRow {
  int skill;
};

// A turret; another target will do when its own is dead.
constexpr StrikeRow TURRETS[] = {{{313, "HuoYanMoXiang"}, 31150}, {{331, "HuoPao"}, 2914}};
class Turret : public Guard {
 public:
  Turret(const StrikeRow& row, IBuff& b, IFieldObject& carrier) : Guard(row, b, carrier), m_skill(row.skill) {}
  void onApply(BattleEvent event) override {
    if (event != BattleEvent::onAttack_After) return;
    Unit aim = owner.GetTarget();
    if (!aim || aim->IsState_Dead()) aim = owner.TempTarget;
    if (aim) Strike(buff.Caster->Owner, m_skill, aim);
  }

 private:
  const int m_skill;
};

// A vine strikes once and is gone.
constexpr StrikeRow VINES[] = {
    {{215, "ZhiMingTengMan"}, 21350}, {{216, "ShiXueTengMan"}, 21340}, {{217, "JuDuTengMan"}, 21030}};
class Vine : public Guard {
 public:
  Vine(const StrikeRow& row, IBuff& b, IFieldObject& carrier) : Guard(row, b, carrier), m_skill(row.skill) {}
  void onApply(BattleEvent event) override {
    if (event != BattleEvent::onAttack_After) return;
    const Unit target = owner.GetTarget();
    if (!target) return;
    Strike(owner.Owner, m_skill, target);
    owner.Life = 0;
  }

 private:
  const int m_skill;
};

// A scarecrow: monsters turn on it, and on its summoner when it is gone.
class DaoCaoRen : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onUpdate(float deltaTime) override {
    if (!Lasts(deltaTime)) return;
    m_targets =
        owner.GetFieldObjectInRange(owner.Position, static_cast<float>(buff.Split_Tick), Util::TYPE::MONSTER, -1, 5);
    TurnOn(owner);
  }
  void onRemove() override {
    IFieldObject& summoner = *owner.Owner;
    Heal(summoner, Saturate(buff.Damage), SkillId(), buff.Id);
    TurnOn(summoner);
    owner.Life = 0;
  }

 private:
  void TurnOn(const IFieldObject& enemy) {
    for (Unit monster : m_targets)
      if (monster->IsAlive()) monster->SetEnemy(enemy.type, enemy.Instance_id);
  }
  List<Unit> m_targets;
};

// A mine: one cast for each tick and one more; its duration plays no part.
class DiLeiBaoZha : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onUpdate(float deltaTime) override {
    if (!TickIsDue(deltaTime)) return;
    elaspedTime = 0;
    const bool last = keepCounts++ >= counts;
    Cast(buff.Caster, buff.BuffCastSkillNum2, buff.BuffCastSkillInput, buff.BuffCastSkillTargetID);
    if (last) Remove();
  }
  void onRemove() override {
    constexpr struct {
      int skill, icon;  // the summoner's button shows that skill again
    } Mines[] = {{2904, 2204}, {2934, 2234}};
    for (auto [skill, icon] : Mines)
      if (buff.BuffCastSkillNum == skill) owner.ChangeSkillIcon(icon, owner.Owner->Uid);
    owner.Life = 0;
  }
};

// Waits for a monster to come near. When none comes, or the caster moves away, there is a puppet instead.
class ZhaoHuan : public DefaultBuff {
 public:
  using DefaultBuff::DefaultBuff;
  void onFirst() override {
    IFieldObject& caster = *buff.Caster;
    for (const Ambush& ambush : Ambushes)
      if (ambush.skill == buff.BuffCastSkillNum) m_ambush = ambush;
    RememberPlace();
    m_position = caster.GetNewInputPosition(caster.Position, buff.Caster, 1, true, false);
    if (Ptr<ISkill> skill = caster.GetSkillInfo(buff.BuffCastSkillNum)) m_range = skill->GetInt("CastRange");
  }
  void onUpdate(float deltaTime) override {
    if (HasMoved()) return GiveUp();
    if ((elaspedTime += deltaTime) < 1) return;
    elaspedTime = 0;
    if (keepTime >= durationTime) return GiveUp();
    keepTime += deltaTime;
    const IFieldObject& caster = *buff.Caster;
    const Unit monster = buff.BuffCastSkillInput ? caster.GetNearestFieldObjectInRange(*buff.BuffCastSkillInput,
                                                                                       m_range, Util::TYPE::MONSTER)
                                                 : nullptr;
    if (!monster) return;
    Cast(buff.Caster, buff.BuffCastSkillNum, caster.Position, monster->Instance_id);
    Remove();
    if (m_ambush.followUp) Cast(buff.Caster, m_ambush.followUp, caster.Position, monster->Instance_id);
  }

 private:
  struct Ambush {
    int skill, puppet, followUp;  // skills; 0: none
  };
  static constexpr Ambush Ambushes[] = {{31253, 31251, 31250}, {31050, 31051, 0}};

  void GiveUp() {
    if (m_ambush.puppet) Cast(buff.Caster, m_ambush.puppet, m_position, buff.BuffCastSkillTargetID);
    Remove();
  }
  Ambush m_ambush{};
  int m_range = 0;
  Vec2 m_position;
};

constexpr BuffMaker SUMMONS[] = {
    {{80, "AutoAttack"}, MadeAs<AutoAttack>},
    {{157, "DaoCaoRen"}, MadeAs<DaoCaoRen>},
    {{158, "DiLeiBaoZha"}, MadeAs<DiLeiBaoZha>},
    {{330, "ZhaoHuan"}, MadeAs<ZhaoHuan>},
};

}  // namespace

MadeBuff MakeSummonBuff(int buffId, IBuff& buff, IFieldObject& owner) {
  if (MadeBuff made = MakeListed(SUMMONS, buffId, buff, owner)) return made;
  if (const StrikeRow* row = FindBuffRow(TURRETS, buffId)) return std::make_unique<Turret>(*row, buff, owner);
  if (const StrikeRow* row = FindBuffRow(VINES, buffId)) return std::make_unique<Vine>(*row, buff, owner);
  return nullptr;
}

/*
 * Shared tools of the buff behaviours: counting down the duration, casting through the buff,
 * hurting or healing, and noticing that a channel was interrupted. A cast runs in two steps: the
 * skill, the aim point, the caster and the target are written into the buff's memory, then a unit
 * is told to cast what stands there. The caster is read without a check except in HurtOwner, so a
 * buff that casts or remembers a place must have one.
 */
#include "battle/rules/default_buff.h"

#include "base/number.h"

DefaultBuff::DefaultBuff(const BuffRow& row, IBuff& b, IFieldObject& carrier)
    : buff(b), owner(carrier), counts(b.Split_Count), tick(b.Split_Tick), durationTime(b.DurationTime) {
  Name = row.name;
}

bool DefaultBuff::Lasts(float deltaTime) {
  // The time is compared before it is raised, so the call that reaches the duration still returns
  // true and the next one removes the buff. With a duration of 1 and steps of 0.5, the third call
  // returns false; with a duration of 0, the first does.
  if (keepTime < durationTime) {
    keepTime += deltaTime;
    return true;
  }
  Remove();
  return false;
}

void DefaultBuff::SetMemoryInfo(int skillId, std::optional<Vec2> input, int targetId) {
  // Thrown before anything is written, so the memory keeps its former content.
  if (!input) throw MissingValue("a buff that casts a skill has no point to aim at");
  buff.Memory.SkillId = skillId;
  buff.Memory.InputX = input->x;
  buff.Memory.InputY = input->y;
  buff.Memory.CasterId = buff.Caster->Instance_id;
  buff.Memory.TargetId = targetId;
}

void DefaultBuff::Cast(Ptr<IFieldObject> who, int skillId, std::optional<Vec2> input, int targetId) {
  SetMemoryInfo(skillId, input, targetId);
  CastFromMemory(who);
}

void DefaultBuff::CastFromMemory(Ptr<IFieldObject> who) {
  // Shared by every buff and unit, because a circle of casts may run through several of them.
  // Depths 0 to 3 cast; a fifth nested cast is dropped silently.
  static int depth = 0;
  constexpr int DeepestCast = 4;
  if (depth >= DeepestCast) return;
  // The destructor lowers the depth even when the cast throws; otherwise the count would stay
  // raised and block later casts.
  struct Deeper {
    Deeper() { ++depth; }
    ~Deeper() { --depth; }
  } deeper;
  who->BuffCastSkill(buff);
}

void DefaultBuff::HurtOwner(int damage) {
  if (!buff.Caster) return;  // a unit may be born with a buff that nobody cast
  owner.CreatPKS(SkillId(), buff.Caster->type, buff.Caster->Instance_id, owner.type, owner.Instance_id, damage,
                 buff.Id);
}

void DefaultBuff::HurtAttacker(int skillId, int damage) {
  owner.CreatPKS(skillId, owner.type, owner.Instance_id, owner.AttackerType, owner.Attacker_Id, damage, buff.Id);
}

void DefaultBuff::Heal(IFieldObject& unit, int hp, int skillId, int buffId) {
  if (unit.Nature[NatureType::CAL_HP] >= unit.Nature[NatureType::PRO_MAX_HP]) return;
  unit.AddHP(hp);
  unit.CreatPKSAddHp(skillId, unit.Instance_id, unit.Instance_id, hp, buffId);
}

void DefaultBuff::RememberPlace() {
  // Must run before HasMoved is asked, or the position is compared with 0, 0.
  firstX = buff.Caster->Position.x;
  firstY = buff.Caster->Position.y;
}

bool DefaultBuff::HasMoved() const { return buff.Caster->Position.x != firstX && buff.Caster->Position.y != firstY; }

bool DefaultBuff::IsBroken() const {
  if (!buff.Skill) return false;
  return (buff.Skill->NotSkillBreakType == 1 && owner.isNotSkill) || (buff.Skill->KnockFlyBreakType == 1 && HasMoved());
}

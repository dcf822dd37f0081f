#pragma once
#include "battle/rules/buff.h"
#include "battle/rules/field_object.h"
#include "battle/rules/skill.h"

// The head of each row in the tables of buffs.
struct BuffRow {
  int id;  // the first of `ids` ids in a row that share the behaviour
  std::string_view name;
  int ids = 1;
};

// The row for a buff id, or null.
template <class Row, std::size_t N>
const Row* FindBuffRow(const Row (&rows)[N], int buffId) {
  for (const Row& row : rows)
    if (const BuffRow& head = row; buffId >= head.id && buffId < head.id + head.ids) return &row;
  return nullptr;
}

// Base of the buff behaviours: lasts for the buff's duration and does nothing else.
//
// The figures of time are copied when the behaviour is made; the skill that adds the buff sets them before. A behaviour
// may remove its own buff and go on: the host keeps both until the call returns, and a second removal does nothing.
class DefaultBuff : public IBuffWrapper {
 public:
  DefaultBuff(const BuffRow& row, IBuff& b, IFieldObject& carrier);
  void onFirst() override {}
  void onUpdate(float deltaTime) override { Lasts(deltaTime); }
  void onApply(BattleEvent) override {}
  void onRemove() override {}
  void ResetKeepTime() override { keepTime = 0; }

 protected:
  // Counts the time; false, and the buff is gone, once it has lasted long enough.
  bool Lasts(float deltaTime);
  void Remove() { owner.BuffRemove(buff); }
  // Whether the time between two ticks has passed. The caller sets elaspedTime back to 0 when it has done its step.
  bool TickIsDue(float deltaTime) { return (elaspedTime += deltaTime) >= tick; }

  void SetMemoryInfo(int skillId, std::optional<Vec2> input, int targetId);
  // Makes `who` cast what the buff's memory names. Its hits may set off other buffs that cast, and so on in a circle:
  // after a few levels nothing more is cast.
  void CastFromMemory(base::Ptr<IFieldObject> who);
  // Makes `who` cast a skill through this buff.
  void Cast(base::Ptr<IFieldObject> who, int skillId, std::optional<Vec2> input, int targetId);
  // The skill that the buff itself names, by its caster.
  void CastOwnSkill() { Cast(buff.Caster, buff.BuffCastSkillNum, buff.BuffCastSkillInput, buff.BuffCastSkillTargetID); }

  int SkillId() const { return buff.Skill ? buff.Skill->Id : 0; }
  // Damage from the buff's caster to its carrier.
  void HurtOwner(int damage);
  // … and back from the carrier to whoever attacked it last.
  void HurtAttacker(int skillId, int damage);
  // Adds health and shows it; nothing for a unit that is full.
  void Heal(IFieldObject& unit, int hp, int skillId, int buffId);

  // A channel breaks when its caster is silenced or moved, if the skill says so.
  void RememberPlace();
  bool IsBroken() const;
  bool HasMoved() const;  // on both axes

  IBuff& buff;
  IFieldObject& owner;
  const int counts;
  const double tick;
  const float durationTime;
  int keepCounts = 0;
  float keepTime = 0, elaspedTime = 0;
  float firstX = 0, firstY = 0;
};

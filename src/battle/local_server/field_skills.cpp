// How a unit of the local battle casts a skill: aiming, the units it reaches, one record for each hit.
#include "battle/local_server/field_object.h"

#include "base/callback.h"
#include "battle/local_server/field_states.h"
#include "battle/local_server/server_field_map.h"
#include "battle/local_server/skill_library.h"
#include "battle/rules/buff.h"

namespace local_server {

using Util::TYPE;
using SkillResult = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE;

// The checks come first, so a refused cast changes neither target, logs nor state and sends
// nothing. After them the cast is logged, its hits are dealt at once, and one message with all hit
// records goes out at the end.
void FieldObject::CastSkill(Ptr<Skill> skill, TYPE targetKind, std::optional<Vec2> direction, Vec2 input, int casterId,
                            int targetId, CastBy by) {
  if (IsState_Dead() || isNotSkill) return;
  switch (skill->Start) {
    case Skill::StartType::Target: {
      auto target = GetNearbyFieldObject(targetKind, targetId);
      if (!target) return;
      input = target->Position;
      break;
    }
    case Skill::StartType::Position: {
      // A CastRange of 5 gives a reach of 7, compared as 49 with the squared distance.
      const double reach = skill->CastRange + 2;  // the client may be a little ahead
      if (Vec2::GetRangePower(Position, input) > reach * reach) return;
      break;
    }
    case Skill::StartType::This: input = Position; break;
  }
  if (direction) ObjectAngle = *direction;
  // This is a request: the skill state starts at a later step and then reads SkillId and the
  // logged target, which are set below.
  if (by == CastBy::Unit) ChangeState(Util::CharacterState::SKILL, false);

  // A buff may make the unit cast another skill during this one: afterwards this one counts again.
  struct Cast {
    // Puts SkillId back when a cast within another ends, also when an exception leaves it. If
    // skill 10 is running and a buff casts 20, the inner cast keeps 10 as outer; at its end
    // m_casting falls from 2 to 1 and SkillId is 10 again. The outermost cast brings the count to
    // 0 and leaves its own id for the skill state.
    FieldObject& unit;
    const int outer;
    ~Cast() {
      if (--unit.m_casting > 0) unit.SkillId = outer;
    }
  } const cast{*this, std::exchange(SkillId, skill->Id)};
  ++m_casting;
  TargetId = targetId;
  TargetType = targetKind;
  // Both logs hold the last use of each skill, for GetSkillTargetId and GetInput.
  logTargetId[skill->Id] = {targetKind, targetId};
  logV2[skill->Id] = input;
  PKS_ZC_CHARACTER_SKILL message{
      .attacker_id = casterId,
      .skill_id = skill->Id,
      .type = SkillResult::SUCCESS,
      .PosX = input.x,
      .PosY = input.y,
      .HoldTime = skill->HoldTime,
      .angleX = ObjectAngle.x,
      .angleY = ObjectAngle.y,
  };
  // Has to run before Deal: for a charge it may release the target, and Deal then picks a new one.
  if (by == CastBy::Unit) BroadCastSkillAnimation(message, *skill, input, targetId);
  Deal(message, skill, input, targetKind, targetId);
  BroadCastNearby(message);
}

void FieldObject::CastSkill(int skillId, int level, TYPE targetKind, Vec2 input, int casterId, int targetId,
                            CastBy by) {
  auto skill = SkillLibrary::GetSkill(skillId);
  if (!skill) return;
  // Deal takes both levels of the cast from the skill, so the level must be set before.
  skill->Level = level;
  CastSkill(skill, targetKind, std::nullopt, input, casterId, targetId, by);
}

// Repeats the cast that the buff remembers, at the buff's first level. The caster told to the
// clients comes from its memory, while this unit does the casting.
void FieldObject::BuffCastSkill(IBuff& buff) {
  const IBuffMemory& memory = buff.Memory;
  CastSkill(memory.SkillId, buff.LevelFirst, memory.TargetType, Vec2(memory.InputX, memory.InputY), memory.CasterId,
            memory.TargetId, CastBy::Buff);
}

// For a charge, the message says where it will end.
void FieldObject::BroadCastSkillAnimation(PKS_ZC_CHARACTER_SKILL& message, const Skill& skill, Vec2 input,
                                          int targetId) {
  message.type = skill.IsCharge() ? SkillResult::NEEDCHARGE : SkillResult::COOLDOWN_SKILL;
  if (!skill.IsCharge()) return;
  Vec2 end;
  if (skill.GetInt("IsNeedTarget") >= 2) {
    auto target = GetNearbyFieldObject(TYPE::ALL, targetId);
    if (!target) return;
    end = EndOfCharge(*this, skill, *Of(target));
    // Kept for the skill state, so that the unit ends where the clients were told.
    ChargeDestination = end;
  } else {
    ReleaseTarget();
    end = skill.GetSkillDestination(*this, input);
  }
  message.PosX = end.x;
  message.PosY = end.y;
}

// Special runs once for a cast, before the hits. Without targets it still runs, after StillRun,
// unless the skill needs a target.
void FieldObject::Deal(PKS_ZC_CHARACTER_SKILL& message, Ptr<Skill> skill, Vec2 input, TYPE targetKind, int targetId) {
  const SkillCast cast{this, skill, input, skill->Level, skill->Level, 1.0};
  const ISkillWrapper& handler = SkillControl::Handler(skill->Id);
  const UnitList targets = skill->GetTargetList(*this, input, targetKind, targetId, skill->DamageLimitCnt);
  if (targets.empty()) {
    if (skill->IsNeedTarget) return;
    handler.StillRun(cast);
    handler.Special(cast);
    return;
  }
  handler.Special(cast);
  for (auto target : targets) {
    if (target->IsState_Dead()) {
      handler.StillRun(cast);
      continue;
    }
    // Without a target so far, the first living unit reached, other than the caster, becomes it.
    if (TargetId == 0 && target != this) {
      TargetId = target->Instance_id;
      TargetType = target->type;
    }
    if (auto hit = GetSkillDamagePacket(cast, Of(target))) message.damage_list.push_back(*hit);
  }
}

// One hit. What fails in it loses this hit alone.
std::optional<PKS_ZC_DAMAGE> FieldObject::GetSkillDamagePacket(const SkillCast& cast, Ptr<FieldObject> target) {
  // Filled in the last step, so a failure on the way leaves it empty and Deal adds no record.
  std::optional<PKS_ZC_DAMAGE> hit;
  Guarded("hit of a skill", [&] {
    const ISkillWrapper& handler = SkillControl::Handler(cast.skill->Id);
    handler.Before(cast, target);
    const DamageRecord roll = handler.Damage(cast, target);
    using Kind = PKS_ZC_DAMAGE::RESULT_TYPE;
    // A dodge goes before a block if the roll has both.
    const Kind kind = roll.is_dodge ? Kind::DODGE : roll.is_block ? Kind::BLOCKED : Kind::NONE;
    PKS_ZC_DAMAGE record = CalcDamage(target, kind, std::max(0, roll.damage), roll.is_critical);
    // SKILL_DAMAGE carries the damage into Hit and back out.
    target->SKILL_DAMAGE = record.damage;
    handler.Hit(cast, target, record.damage);
    record.damage = target->SKILL_DAMAGE;  // the skill may have changed it
    // Read after Hit, so that it includes what Hit did to the target's health.
    record.hp_result = target->Nature[NatureType::CAL_HP];
    handler.After(cast, target);
    if (target == this) record = {};  // a hit on oneself shows nothing
    hit = std::move(record);
  });
  return hit;
}

std::optional<Vec2> FieldObject::GetInput(Ptr<ISkill> skill) const {
  if (!skill) return std::nullopt;
  auto found = logV2.find(skill->Id);
  return found == logV2.end() ? std::nullopt : std::optional(found->second);
}

Ptr<ISkill> FieldObject::GetSkillInfo(int skillId) const { return SkillLibrary::GetSkill(skillId); }

// The pointer outlives the logging of other skills, as std::unordered_map doesn't move its
// elements, but the next cast of this skill changes what it points to.
Ptr<const SkillTargetInfo> FieldObject::GetSkillTargetId(int skillId) const {
  auto found = logTargetId.find(skillId);
  return found == logTargetId.end() ? nullptr : &found->second;
}

// Stricter than the check in CastSkill: no allowance, and a distance of exactly CastRange is out
// of range.
bool FieldObject::CheckRange(const Skill& skill, Vec2 input, Vec2 position) const {
  return skill.Start == Skill::StartType::This ||
         Vec2::GetRangePower(input, position) < double{skill.CastRange} * skill.CastRange;
}

void FieldObject::IteratorDeal() {
  for (auto& request : questSkillStreamList)
    if (auto skill = SkillLibrary::GetSkill(request.skill_id)) skillList.push_back({skill->HoldTime, request});
  questSkillStreamList.clear();
}

// A request with a time of 1 is dropped in the fourth tick of 0.25.
void FieldObject::OnUpdateSkill(float dt) {
  if (skillList.empty()) return;
  for (TimerSkill& timer : skillList) timer.Time -= dt;
  std::erase_if(skillList, [](const TimerSkill& timer) { return timer.Time <= 0; });
}

}  // namespace local_server

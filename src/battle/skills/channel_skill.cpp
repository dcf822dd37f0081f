/*
 * Turns one cast into a series. Special or Damage, whichever the row's start calls for, puts the
 * buffs on the caster, and MakeBuff fills them from the row. The hits belong to the skill that the
 * buffs cast, so Damage returns an empty record.
 */
#include "battle/skills/channel_skill.h"

namespace {
constexpr std::string_view CHANNEL = "CastSkill", DELAYED = "BOSS4SF";
}

void ChannelSkill::Start(const SkillCast& cast, Unit target) const {
  cast.attacker->AddBuff(CHANNEL, cast, target);
  if (m_row.delayed.skill) cast.attacker->AddBuff(DELAYED, cast, target);
}

void ChannelSkill::Special(const SkillCast& cast) const {
  if (m_row.start == ChannelRow::OncePerCast) Start(cast, nullptr);
}

DamageRecord ChannelSkill::Damage(const SkillCast& cast, Unit target) const {
  // Special has no target to hand on, so rows that need one start here. The two opposite tests
  // keep a cast from starting its buffs in both places.
  if (m_row.start != ChannelRow::OncePerCast) Start(cast, target);
  return {};
}

void ChannelSkill::MakeBuff(IBuff& buff) const {
  const SkillChannel& channel = buff.Key == DELAYED ? m_row.delayed : m_row.channel;
  buff.Split_Count = channel.count;
  buff.Split_Tick = channel.tick;
  buff.DurationTime = channel.duration == SkillChannel::BySkill ? buff.Skill->SkillParam1 : channel.duration;
  buff.BuffCastSkillNum = channel.skill;
  if (channel.aim == SkillChannel::AtCaster) buff.BuffCastSkillInput = buff.Caster->Position;
  else buff.BuffCastSkillInput = buff.Caster->GetInput(buff.Skill);
  // buff.Target is read only in this case, because a OncePerCast buff was started with nullptr.
  const bool follows = m_row.start == ChannelRow::FollowingTarget;
  buff.BuffCastSkillTargetID = follows ? buff.Target->Instance_id : 0;
  buff.Memory.TargetType = follows ? buff.Target->type : Util::TYPE::NONE;
}

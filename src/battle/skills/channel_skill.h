#pragma once
#include "battle/rules/buff.h"
#include "battle/skills/hit.h"

// A skill that does nothing itself: a buff on its caster casts another skill a number of times.
struct SkillChannel {
  enum Aim { AtInput, AtCaster };  // where the cast was aimed, or where the caster stood
  static constexpr float BySkill = -1;

  int skill = 0;       // the one that is cast
  int count = 0;       // how often; a delayed cast counts so many ticks first
  double tick = 0;     // seconds between casts
  float duration = 0;  // it ends then at the latest; BySkill: SkillParam1
  Aim aim = AtInput;
};

struct ChannelRow {
  enum Start { OncePerCast, PerTarget, FollowingTarget };

  int id;
  std::string_view name;
  Start start;
  SkillChannel channel;    // the buff "CastSkill"
  SkillChannel delayed{};  // the buff "BOSS4SF": casts once; none without a skill
};

class ChannelSkill : public DefaultSkill {
 public:
  explicit ChannelSkill(const ChannelRow& row) : DefaultSkill(row.name), m_row(row) {}
  void Special(const SkillCast& cast) const override;
  DamageRecord Damage(const SkillCast& cast, Unit target) const override;
  void MakeBuff(IBuff& buff) const override;

 private:
  void Start(const SkillCast& cast, Unit target) const;
  const ChannelRow& m_row;
};

/*
 * Skills of the bosses, as single hits and as channels. A channel row carries the timing and names
 * the hits by id; the damage comes from the row of that hit. Both kinds go into the same skill
 * table.
 */
#include "battle/skills/channel_skill.h"
#include "battle/skills/families.h"

namespace {

// A multiple of the attack. The roll may report a miss, but the hit lands all the same.
struct BossHitRow {
  int id;
  const char* name;
  double strength;
  double factor = 1;  // after the target's reductions
  bool charges = false;
};
constexpr BossHitRow BOSS_HITS[] = {
    {4011, "YaoTuS1SDc", 0.3, 5},  {4021, "ChaoLvS1SDc", 0.75},  {4031, "DanGaoZ1SDc", 1, 2},
    {4041, "LangWang1SDc", 0.75},  {4042, "LangWang1SF", 1.5},   {4050, "BeiCiX1S", 3, 1, true},
    {4061, "SiYeH1SDc", 1},        {4071, "DingCiF1SDc", 0.5},   {4080, "DaKeGL1S", 3},
    {4131, "TieChuiSW1SDc", 0.75}, {4132, "TieChuiSW1SF", 1.5},  {4141, "RongRanG1SDc", 0.3},
    {4150, "DiYuQ1S", 3},          {4161, "HuoYanLZ1SDc", 0.75}, {4162, "HuoYanLZ1SF", 1.5},
};

using enum ChannelRow::Start;
// The ids inside the braces are rows of BOSS_HITS, so an id changed there must be changed here
// too. 4050, 4080 and 4150 belong to no channel and stand alone.
constexpr ChannelRow BOSS_CHANNELS[] = {
    {4010, "YaoTuS1S", OncePerCast, {4011, 2, 0.2, 5, SkillChannel::AtCaster}},
    {4020, "ChaoLvS1S", OncePerCast, {4021, 4, 0.3, 5}},
    {4030, "DanGaoZ1S", OncePerCast, {4031, 2, 0.3, 5}},
    {4040, "LangWang1S", PerTarget, {4041, 2, 0.2, 5}, {4042, 3, 0.2, 1.2f}},
    {4060, "SiYeH1S", OncePerCast, {4061, 3, 0.4, 5}},
    {4070, "DingCiF1S", OncePerCast, {4071, 6, 0.1, 5}},
    // These two end before the count reaches 999: the last blow never comes.
    {4130, "TieChuiSW1S", PerTarget, {4131, 2, 0.4, 5}, {4132, 999, 0.4, 1.2f}},
    {4160, "HuoYanLZ1S", PerTarget, {4161, 2, 0.4, 5}, {4162, 999, 0.4, 3}},
    {4140, "RongRanG1S", OncePerCast, {4141, 10, 0.5, 5, SkillChannel::AtCaster}},
};

class BossHit : public DefaultSkill {
 public:
  explicit BossHit(const BossHitRow& row) : DefaultSkill(row.name), m_row(row) {}
  void Special(const SkillCast& cast) const override {
    // Only 4050 charges.
    if (m_row.charges) SpeedUpCharge(cast);
  }
  DamageRecord Damage(const SkillCast& cast, Unit target) const override {
    // Rolled as a normal attack, not as a skill, which is why it can report a miss; it may also be
    // critical.
    const DamageRecord roll = IntegrationManager::SCP_BATTLE_DAMAGE(cast.attacker, target, false, true);
    // The strength scales the pure part as well: 200 and 20 at a strength of 0.75 give 165.
    const double raw = roll.atkCAL_DAMAGE * m_row.strength + roll.pureCAL_DAMAGE * m_row.strength;
    // Strength works before the reductions and factor after them, so 0.3 with 5 is not the same as
    // 1.5: a target that subtracts a fixed amount takes it from the small figure.
    return FinishHit(roll, raw, cast, target, m_row.factor);
  }

 private:
  const BossHitRow& m_row;
};

}  // namespace

void AddBossSkills(SkillTable& table) {
  // By reference, since each BossHit keeps pointing to its row.
  for (const auto& row : BOSS_HITS) table[row.id] = std::make_unique<BossHit>(row);
  for (const auto& row : BOSS_CHANNELS) table[row.id] = std::make_unique<ChannelSkill>(row);
}

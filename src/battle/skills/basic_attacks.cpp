/*
 * Basic attacks of the characters, one table row per strike. Each hit is rolled and finished, then
 * the target is knocked back and kept from attacking for a while. The strikes differ only in the
 * figures of their rows, so a new one needs just a row.
 */
#include "battle/skills/families.h"
#include "battle/skills/hit.h"

// The attacks that a character strikes in turn, and the charge that two of the jobs begin with.
namespace {

constexpr Knock Light{0.1f, 0.15f}, Strong{0.15f, 0.3f}, Charge{0.05f, 0.15f};

struct AttackRow {
  int id;
  const char* name;
  Knock knock;
  float notAttack;  // how long the target can't strike back
  bool charges = false;
};
constexpr AttackRow ATTACKS[] = {
    {111, "QiShi1", Light, 0.63f},       {112, "QiShi2", Light, 0.4f},         {113, "QiShi3", Strong, 0.6f},
    {114, "QiShi4", Charge, 1.1f, true}, {121, "ShiZiJ1", Light, 0.43f},       {122, "ShiZiJ2", Light, 0.34f},
    {123, "ShiZiJ3", Strong, 0.48f},     {124, "ShiZiJ4", Charge, 1.1f, true}, {211, "YuanSu1", Light, 0.5f},
    {212, "YuanSu2", Light, 0.3f},       {213, "YuanSu3", Strong, 0.52f},      {221, "AnMu1", Light, 0.45f},
    {222, "AnMu2", Light, 0.2f},         {223, "AnMu3", Strong, 0.25f},        {311, "LieRen1", Light, 0.24f},
    {312, "LieRen2", Light, 0.4f},       {313, "LieRen3", Strong, 0.65f},      {321, "NuShou1", Light, 0.35f},
    {322, "NuShou2", Light, 0.4f},       {323, "NuShou3", Strong, 0.4f},
};

class BasicAttack : public DefaultSkill {
 public:
  // Keeps a reference to the row, which must therefore outlive the behaviour; the rows of ATTACKS
  // do.
  explicit BasicAttack(const AttackRow& row) : DefaultSkill(row.name), m_row(row) {}
  void Special(const SkillCast& cast) const override {
    // Runs once per cast, before any target is hit; only 114 and 124 charge.
    if (m_row.charges) SpeedUpCharge(cast);
  }
  DamageRecord Damage(const SkillCast& cast, Unit target) const override {
    const DamageRecord roll = RollSkill(cast, target);
    const DamageRecord record = FinishHit(roll, roll.atkCAL_DAMAGE, cast, target);
    KnockBack(m_row.knock, cast, target);
    // Never shortens a longer block: the 1.1 seconds of QiShi4 are not cut by the 0.6 of QiShi3.
    target->SetNotAttack(m_row.notAttack);
    return record;
  }

 private:
  const AttackRow& m_row;
};

}  // namespace

void AddBasicAttacks(SkillTable& table) {
  // Taken by reference on purpose: a copy would be gone after its turn of the loop, while the
  // behaviour still points to it.
  for (const auto& row : ATTACKS) table[row.id] = std::make_unique<BasicAttack>(row);
}

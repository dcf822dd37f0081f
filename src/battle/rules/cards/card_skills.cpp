/*
 * Fills the skill table with the skills that trigger cards cast. Bonus and summon skills act
 * through the caster in Special, while wound, silence and blow skills act on a target in Damage.
 * Where a buff is involved, MakeBuff sets its duration, and for wounds also the damage; the
 * running effect of bonuses and wounds is in card_follow_ups.cpp. Only BlowSkill returns a filled
 * damage record.
 */
#include "battle/rules/cards/card_skills.h"

#include <cmath>

#include "base/log.h"
#include "base/number.h"
#include "battle/rules/buff.h"
#include "battle/rules/cards/card_terms.h"
#include "battle/rules/default_skill.h"
#include "battle/rules/field_object.h"
#include "battle/rules/integration_manager.h"

namespace {

using enum NatureType;
using Unit = Ptr<IFieldObject>;

// A bonus for the caster, for a while.
struct BonusRow {
  int id;
  const char* name;  // and the key of the buff
  float duration;
};
constexpr BonusRow BONUSES[] = {
    {9023, "MCAbyC", 2}, {9024, "MCAbyR", 5}, {9025, "MCCbyC", 5}, {9026, "MCDbyD", 5}, {9027, "MCAbyD", 5}};

class BonusSkill : public DefaultSkill {
 public:
  explicit BonusSkill(const BonusRow& row) : DefaultSkill(row.name), m_row(row) {}
  void Special(const SkillCast& cast) const override { cast.attacker->AddBuff(m_row.name, cast, nullptr); }
  void MakeBuff(IBuff& buff) const override { buff.DurationTime = m_row.duration; }

 private:
  const BonusRow& m_row;
};

// Keeps hurting the target. `term` works out the damage from the caster's attributes; a roll, if any, only tells the
// buffs of both units about the hit.
enum Roll { NoRoll, NormalRoll, SkillRoll, SkillRollWithCritical };
struct WoundRow {
  int id;
  const char* name;  // and the key of the buff
  Roll roll;
  double (*term)(const Util::Nature&);
  int times = 1;
};
constexpr WoundRow WOUNDS[] = {
    {9032, "MCFbyA", NoRoll, AttackTerm},
    {9040, "MCBbySR", NormalRoll, AttackTerm},
    {9045, "MCBbyC", SkillRoll, CriticalTerm},
    {9049, "MCPbyD", SkillRollWithCritical, DodgeTerm, 2},
};

class WoundSkill : public DefaultSkill {
 public:
  explicit WoundSkill(const WoundRow& row) : DefaultSkill(row.name), m_row(row) {}
  DamageRecord Damage(const SkillCast& cast, Unit target) const override {
    target->AddBuff(m_row.name, cast, target);
    // The record is empty because the wound does its harm through the buff, not through this cast.
    return {};
  }
  void MakeBuff(IBuff& buff) const override {
    // Done before the attributes below are read, so stat changes made by buffs that answer the
    // roll count in the wound. A NormalRoll can miss, yet the wound stays.
    if (m_row.roll != NoRoll)
      IntegrationManager::SCP_BATTLE_DAMAGE(buff.Caster, buff.Owner, m_row.roll != NormalRoll,
                                            m_row.roll == SkillRollWithCritical);
    const auto& target = buff.Owner->Nature;
    const double term = m_row.times * m_row.term(buff.Caster->Nature);
    // Bonuses to lasting damage are read from the target, not from the caster. A term of 1000 with
    // ratio 0 and value 20 becomes 1020; a reduction of ratio 0 and value 100 then leaves 920.
    const double raised = term * (target[EFF_DAMAGEOT_RATIO] + 1.0) + target[EFF_DAMAGEOT_VALUE];
    buff.DurationTime = 5;
    buff.Damage = static_cast<float>(Saturate(Reduced(raised, target)));
  }

 private:
  const WoundRow& m_row;
};

class SilenceSkill : public DefaultSkill {
 public:
  using DefaultSkill::DefaultSkill;
  DamageRecord Damage(const SkillCast& cast, Unit target) const override {
    target->AddBuff("ChenMo", cast, target);
    return {};
  }
  void MakeBuff(IBuff& buff) const override { buff.DurationTime = 2; }
};

// A single blow that grows with the card's level.
struct BlowRow {
  int id;
  const char* name;
  double (*term)(const DamageRecord&, const Util::Nature& attacker);
  std::array<double, 10> levels;
};
constexpr BlowRow BLOWS[] = {
    {9034,
     "MCSbyA",
     [](const DamageRecord& roll, const Util::Nature&) { return double(roll.atkCAL_DAMAGE) + roll.pureCAL_DAMAGE; },
     {1, 2, 3, 5, 7, 9, 11, 13, 16, 20}},
    {9037,
     "MCRHbyD",
     [](const DamageRecord&, const Util::Nature& attacker) { return 2 * DefenceTerm(attacker); },
     {1.22, 2.44, 3.67, 6.11, 8.56, 11.0, 13.44, 15.89, 19.56, 24.44}},
    {9038,
     "MCRHbyH",
     [](const DamageRecord&, const Util::Nature& attacker) { return double(attacker[PRO_MAX_HP]); },
     {0.05, 0.1, 0.15, 0.25, 0.36, 0.46, 0.56, 0.66, 0.81, 1.02}},
};

class BlowSkill : public DefaultSkill {
 public:
  explicit BlowSkill(const BlowRow& row) : DefaultSkill(row.name), m_row(row) {}
  DamageRecord Damage(const SkillCast& cast, Unit target) const override {
    // Keeps levelLast - 1 within the ten entries of levels. A level outside 1 to 10 ends in an
    // empty record before any roll is made.
    if (cast.levelLast < 1 || cast.levelLast > static_cast<int>(m_row.levels.size())) {
      LogOnce(LogLevel::Warning, std::string(Name) + ": no such card level: " + std::to_string(cast.levelLast));
      return {};
    }
    // A roll for a skill cannot miss. Its events and flags are kept, and only the damage is
    // replaced below.
    DamageRecord record = IntegrationManager::SCP_BATTLE_DAMAGE(cast.attacker, target, true, true);
    const double blow = m_row.term(record, cast.attacker->Nature) * m_row.levels[cast.levelLast - 1];
    // For MCRHbyH at level 3, 10000 maximum health gives 10000 * 0.15 = 1500 before the reduction.
    // The blow does at least 1, even if the reduction takes it all.
    record.damage = std::max(Saturate(std::floor(Reduced(blow, target->Nature))), 1);
    return record;
  }

 private:
  const BlowRow& m_row;
};

constexpr std::pair<int, const char*> SUMMONS[] = {
    {9039, "MCDerivebySR"}, {9042, "MCDerivebyC"}, {9046, "MCDerivebyHed"}, {9047, "MCDerivebyD"}};

class SummonSkill : public DefaultSkill {
 public:
  using DefaultSkill::DefaultSkill;
  void Special(const SkillCast& cast) const override { cast.attacker->CreateDerive(Name, cast, nullptr, 2, true); }
  void MakeBuff(IBuff& buff) const override {
    buff.DurationTime = 999;
    // Here Damage carries the range of the skill.
    buff.Damage = buff.Skill->Range;
  }
};

}  // namespace

void AddCardSkills(SkillTable& table) {
  // The rows must be taken by reference here and in the next two loops: the skills keep a
  // reference to their row, and a copy would be gone after its turn of the loop.
  for (const auto& row : BONUSES) table[row.id] = std::make_unique<BonusSkill>(row);
  for (const auto& row : WOUNDS) table[row.id] = std::make_unique<WoundSkill>(row);
  for (const auto& row : BLOWS) table[row.id] = std::make_unique<BlowSkill>(row);
  for (auto [id, name] : SUMMONS) table[id] = std::make_unique<SummonSkill>(name);
  table[9044] = std::make_unique<SilenceSkill>("MCSilbyC");
}

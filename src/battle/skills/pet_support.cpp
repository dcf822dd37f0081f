/*
 * Plays the pets' supporting skills from two tables. ROWS says which buffs a skill hands out and
 * whether it also strikes; PLANS says how long each buff lasts and how its strength is worked out.
 * SupportSkill::Damage adds the buffs of its row, and MakeBuff looks a buff up in PLANS by key. A
 * key in ROWS therefore needs a plan, or MakeBuff leaves the buff as it came.
 */
#include "base/number.h"
#include "battle/rules/buff.h"
#include "battle/skills/families.h"
#include "battle/skills/hit.h"

// Taunts, boosts and heals: the work is done by the buffs that the pet and its target get.
namespace {

using enum NatureType;

// What the skill makes of each kind of buff.
enum Kind {
  Taunt,      // binds the enemies around to the pet
  Weakness,   // as many ten-thousandths as the skill says
  Boost,      // grows with the pet's critical
  Heal,       // … and with its healing
  Toughness,  // a tenth of its own defence
};
// Belongs to the key alone, so skills that add the same buff share its duration and kind. What
// differs between them comes from the skill's figures and from SupportRow.
struct BuffPlan {
  std::string_view key;
  Kind kind;
  float duration;
};
// Keys must be unique: MakeBuff does not stop at the first match, and a second row would overwrite
// what the first one set.
constexpr BuffPlan PLANS[] = {
    {"ChaoFeng", Taunt, 5},          {"ChaoFengDATK", Weakness, 5}, {"SChaoFengDATK", Weakness, 5},
    {"SRChaoFengDATK", Weakness, 5}, {"ChaoFengDDEF", Weakness, 5}, {"SChaoFengDDEF", Weakness, 5},
    {"FangYuZH", Boost, 5},          {"SFangYuZH", Boost, 5},       {"SRFangYuZH", Boost, 5},
    {"GongJiZH", Boost, 5},          {"SGongJiZH", Boost, 5},       {"HuiFuTX", Heal, 1},
    {"SHuiFuTX", Toughness, 4},
};

// The default is Nobody, so places of the array that a row leaves out are skipped.
struct Added {
  enum On { Nobody, Pet, Target } on = Nobody;
  const char* key = "";
};
using enum Added::On;

// No damage, a single point, or a real hit worked out from the pet's defence.
enum Blow { Harmless, Slight, ByDefence };
enum HealBase { BySkill, ByLevel };

// The last two fields affect only buffs of kind Heal.
struct SupportRow {
  int id;
  const char* name;
  Blow blow;
  std::array<Added, 4> added;  // in this order
  float healFactor = 1;
  HealBase healBase = BySkill;
};
// The rows 5998 to 6000 have no buffs of their own and reuse those of 5912, 5962 and 5992.
constexpr SupportRow ROWS[] = {
    {5912, "ChaoFengDATK", Slight, {{{Pet, "ChaoFeng"}, {Target, "ChaoFengDATK"}}}},
    {5962, "SChaoFengDATK", Slight, {{{Pet, "ChaoFeng"}, {Target, "SChaoFengDATK"}}}},
    {5992, "SRChaoFengDATK", ByDefence, {{{Pet, "ChaoFeng"}, {Target, "SRChaoFengDATK"}}}},
    {5913, "ChaoFengDDEF", Slight, {{{Pet, "ChaoFeng"}, {Target, "ChaoFengDDEF"}}}},
    {5963, "SChaoFengDDEF", Slight, {{{Pet, "ChaoFeng"}, {Target, "SChaoFengDDEF"}}}},
    {5998, "XHeixiong", Slight, {{{Pet, "ChaoFeng"}, {Target, "ChaoFengDATK"}}}},
    {5999, "SXHeixiong", Slight, {{{Pet, "ChaoFeng"}, {Target, "SChaoFengDATK"}}}},
    {6000, "SRXHeixiong", ByDefence, {{{Pet, "ChaoFeng"}, {Target, "SRChaoFengDATK"}}}},
    {5910, "FangYuZH", Harmless, {{{Target, "FangYuZH"}, {Pet, "FangYuZH"}}}},
    {5960, "SFangYuZH", Harmless, {{{Pet, "SFangYuZH"}, {Target, "SFangYuZH"}}}},
    {5990,
     "SRFangYuZH",
     Harmless,
     {{{Pet, "SRFangYuZH"}, {Target, "SRFangYuZH"}, {Pet, "HuiFuTX"}, {Target, "HuiFuTX"}}},
     1,
     ByLevel},
    {5911, "GongJiZH", Harmless, {{{Pet, "GongJiZH"}, {Target, "GongJiZH"}}}},
    {5961, "SGongJiZH", Harmless, {{{Pet, "SGongJiZH"}, {Target, "SGongJiZH"}}}},
    {5904, "HuiFuTX", Harmless, {{{Pet, "HuiFuTX"}, {Target, "HuiFuTX"}}}},
    {5954, "SHuiFuTX", Harmless, {{{Pet, "HuiFuTX"}, {Target, "HuiFuTX"}}}, 1.2f},
    {5984,
     "SRHuiFuTX",
     Harmless,
     {{{Pet, "HuiFuTX"}, {Pet, "SHuiFuTX"}, {Target, "HuiFuTX"}, {Target, "SHuiFuTX"}}},
     1.2f},
};

class SupportSkill : public DefaultSkill {
 public:
  explicit SupportSkill(const SupportRow& row) : DefaultSkill(row.name), m_row(row) {}

  DamageRecord Damage(const SkillCast& cast, Unit target) const override {
    // The pet is the attacker of the cast. Each call gives it its buffs again, and its buffs too
    // are added with the target as the last argument.
    for (const Added& added : m_row.added)
      if (added.on != Nobody) (added.on == Pet ? cast.attacker : target)->AddBuff(added.key, cast, target);
    // These two return without a roll, so the single point is neither reduced by resistance nor
    // multiplied.
    if (m_row.blow != ByDefence) return {.damage = m_row.blow == Slight ? 1 : 0};
    // In ten-thousandths of the defence: level 10 gives 22943, about 2.29 times. It has 64 bits
    // because with a defence of 100000 the product is already 2294300000, more than a 32-bit int
    // holds.
    const std::int64_t strength = 1027 * std::int64_t{cast.levelLast} + 12673;
    const DamageRecord roll = RollSkill(cast, target);
    // The roll's attack part is not used here; the roll decides whether the hit is critical.
    return FinishHit(roll, strength * cast.attacker->Nature[PRO_DEF] / 10000, cast, target);
  }

  void MakeBuff(IBuff& buff) const override {
    for (const BuffPlan& plan : PLANS) {
      if (buff.Key != plan.key) continue;
      buff.DurationTime = plan.duration;
      switch (plan.kind) {
        // The same 5 as the duration of this kind in PLANS.
        case Taunt: buff.Split_Tick = 5; break;
        // Not divided here, unlike the boost, so the buff carries the ten-thousandths themselves.
        case Weakness: buff.Damage = LevelFigure(*buff.Skill, buff.LevelFirst); break;
        case Boost: buff.Damage = ByCritical(buff); break;
        case Heal:
          buff.Split_Count = 9999;
          buff.Damage = Healed(buff);
          break;
        case Toughness: break;
      }
    }
  }

 private:
  static float ByCritical(const IBuff& buff) {
    // A figure of 2000 and a critical of 300 make 60.
    return LevelFigure(*buff.Skill, buff.LevelFirst) * buff.Caster->Nature[PRO_CRIT] / 10000;
  }
  float Healed(const IBuff& buff) const {
    const auto& pet = buff.Caster->Nature;
    const std::int64_t strength = 1080 * std::int64_t{buff.LevelFirst} + 13320;
    // ByLevel serves 5990, whose boost already uses the skill's own figure; its heal grows by a
    // fixed formula instead. Level 10 gives 24120, and with a critical of 500 a base of 1206.
    const float base =
        m_row.healBase == ByLevel ? static_cast<float>(strength * pet[PRO_CRIT] / 10000) : ByCritical(buff);
    const float healed = static_cast<float>(base * (1 + pet[EFF_CURING_RATIO] / 10000.0) + pet[EFF_CURING_VALUE]);
    // The factor comes last and so raises the flat value as well: base 60, ratio 5000 and value 10
    // make 100, and 1.2 turns that into 120.
    return healed * m_row.healFactor;
  }
  const SupportRow& m_row;
};

}  // namespace

void AddPetSupport(SkillTable& table) {
  // Each skill keeps a reference to its row in ROWS, so the loop must not copy it.
  for (const auto& row : ROWS) table[row.id] = std::make_unique<SupportSkill>(row);
}

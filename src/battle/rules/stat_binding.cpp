/*
 * Builds the stat blocks of monsters, players and pets from their table rows. Monsters and players
 * start from a cleared block: a monster's is copied from its row, while a player's grows in stages
 * from base, level and guild practices to worn items. Each stage reads what the one before has
 * left in the block, so their order matters. A pet's block is computed separately and returned by
 * value, without touching a unit.
 */
#include <cmath>

#include "base/number.h"
#include "battle/rules/field_object.h"
#include "battle/rules/integration_manager.h"
#include "battle/rules/unit_kinds.h"
#include "config/data_list.h"

namespace {

using enum NatureType;

// The stats that every unit has in its table row, and what makes them grow: the ids of the two guild practices, and for
// pets a coefficient and the kind of points.
enum Points { Survival, Ferity, Agility };
struct BasicStat {
  NatureType stat;
  const char* column;
  int ratioPractice, flatPractice;
  double growth;
  Points points;
};
// One list drives all three kinds of units, so a stat added here needs its column in the monster,
// player and pet tables.
constexpr BasicStat BASIC_STATS[] = {
    {PRO_MAX_HP, "PRO_MAX_HP", 1, 11, 100, Survival},    {PRO_ATK, "PRO_ATK", 2, 12, 3.54, Ferity},
    {PRO_DEF, "PRO_DEF", 3, 13, 3.37, Survival},         {PRO_HIT, "PRO_HIT", 4, 14, 2.1, Ferity},
    {PRO_DODGE, "PRO_DODGE", 5, 15, 5.86, Agility},      {PRO_CRIT, "PRO_CRIT", 6, 16, 3.84, Agility},
    {PRO_TENACITY, "PRO_TENACITY", 7, 17, 3.2, Agility},
};

constexpr std::pair<NatureType, const char*> OTHER_STATS[] = {
    {REG_CRIT_MULTIPLE, "REG_CRIT_MULTIPLE"},
    {hp_gen, "BasicRHP"},
    {speed, "BasicSPD"},
    {attackSpeed, "BasicASPD"},
    {attackRange, "BasicRANGE"},
};

}  // namespace

namespace IntegrationManager {

void SCP_INIT_BINDSTAT_BASE(IFieldObject& owner) {
  // Saved first, because clearing the block would also wipe the current health.
  const int hp = owner.Nature[CAL_HP];
  owner.Nature = {};
  owner.Nature.Set(CAL_HP, hp);
}

void SCP_MON_BIND_STAT(IMonster& mon) {
  IFieldObject& unit = mon.Unit();
  const Row row = mon.MonsterData();
  SCP_INIT_BINDSTAT_BASE(unit);
  for (const BasicStat& basic : BASIC_STATS) unit.Nature.Set(basic.stat, row.GetInt(basic.column));
  for (auto [stat, column] : OTHER_STATS) unit.Nature.Set(stat, row.GetInt(column));
  // A negative cell counts as 0.
  unit.Nature.Set(EFF_DDAMAGE_RATIO, std::max(row.GetInt("EFF_DDAMAGE_RATIO"), 0));
  // Replaces the health that the reset has kept, so a monster comes out full.
  unit.Nature.Set(CAL_HP, row.GetInt("PRO_MAX_HP"));
  unit.BuffApply(BattleEvent::onChangeStat);
}

void SCP_PC_BINDSTAT(IPlayerChar& pc, const FamilyPractices& family_practice_list) {
  // The level stage multiplies what the base stage has set, and the items come after it, so the
  // practices don't raise their stats. The buffs are told last, when the block is complete.
  SCP_PC_BINDSTAT_BASE(pc);
  SCP_PC_BINDSTAT_LEVEL(pc, family_practice_list);
  pc.BindPcItemNatures();
  pc.Unit().BuffApply(BattleEvent::onChangeStat);
}

void SCP_PC_BINDSTAT_BASE(IPlayerChar& pc) {
  IFieldObject& unit = pc.Unit();
  SCP_INIT_BINDSTAT_BASE(unit);
  // Each basic stat starts one above its table value; the other stats are taken as they are.
  for (const BasicStat& basic : BASIC_STATS) unit.Nature.Set(basic.stat, unit.GetDataInt(basic.column) + 1);
  for (auto [stat, column] : OTHER_STATS) unit.Nature.Set(stat, unit.GetDataInt(column));
}

void SCP_PC_BINDSTAT_LEVEL(IPlayerChar& pc, const FamilyPractices& family_practice_list) {
  auto practice = [&](int id) {
    auto found = family_practice_list.find(id);
    // A practice that was not learned counts as level 0 and changes nothing.
    return found == family_practice_list.end() ? 0 : found->second;
  };
  IFieldObject& unit = pc.Unit();
  const Row row = pc.PlayerProperty().Get(unit.GetLevel());
  const bool mage = pc.JobID().find("FaS") != std::string::npos;
  for (const BasicStat& basic : BASIC_STATS) {
    const double current = unit.Nature[basic.stat];
    // A level without a row adds nothing, but the practices still apply.
    const double level = row ? row.GetInt(basic.column) : 0;
    // Each practice level is worth 2%, or 3% for a mage's critical stat.
    const double step = mage && basic.stat == PRO_CRIT ? 0.03 : 0.02;
    // With practice level 10 the factor is 1.2: a base of 100 and 200 from the level give 360 for
    // a mage and 340 for others. The flat practice then adds one point per level.
    const double factor = 1 + step * practice(basic.ratioPractice);
    // For mages the practice also raises what the job gives.
    const double value = mage ? factor * (current + level) : current + factor * level;
    unit.Nature.Set(basic.stat, Saturate(value) + practice(basic.flatPractice));
  }
}

Util::Nature SCP_PET_BIND_STAT(Row petData, int level, int percentage) {
  Util::Nature nature;
  const int survival = petData.GetInt("PRO_SURVIVAL"), ferity = petData.GetInt("PRO_FERITY"),
            agility = petData.GetInt("PRO_AGILITY");
  nature.Set(PRO_SURVIVAL, survival);
  nature.Set(PRO_FERITY, ferity);
  nature.Set(PRO_AGILITY, agility);

  // Single and double precision as written: the figures must come out the same everywhere.
  const float talent = static_cast<float>(ferity + survival + agility) * 0.25f * 6 / 321;
  // The percentage is in ten-thousandths on top of the whole: 5000 gives 1.5.
  const float quality = static_cast<float>(percentage) / 10000 + 1;
  // Grows faster than the level: 3.513 at level 1, so that each survival point there is worth
  // 351.3 health before quality.
  const double growth = (10.0 * level + 3 * std::pow(level, 2.16) + 3500) * 0.001;
  // Indexed by Points, so the size must follow that enum. The three attributes are pooled into
  // talent: a sum of 214 gives 1, which adds 100 to survival.
  int points[3];
  points[Survival] = survival + Saturate(talent * 100);
  points[Ferity] = ferity + Saturate(talent * 158.5f);
  points[Agility] = agility + Saturate(talent * 62.5f);
  for (const BasicStat& basic : BASIC_STATS) {
    const double grown = petData.GetInt(basic.column) + points[basic.points] * (growth * basic.growth);
    nature.Set(basic.stat, Saturate(quality * grown));
  }
  for (auto [stat, column] : OTHER_STATS) nature.Set(stat, petData.GetInt(column));
  // Must come after the loop that sets PRO_MAX_HP; a pet starts with full health.
  nature.Set(CAL_HP, nature[PRO_MAX_HP]);
  return nature;
}

}  // namespace IntegrationManager

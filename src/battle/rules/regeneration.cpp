/*
 * Heals players and pets outside of fights, by 3% of full health per step once they have waited 3
 * seconds. Time counts on the home map, or elsewhere after 2 seconds of standing idle; the wait is
 * kept in the unit's Time_Token between calls.
 */
#include "base/number.h"
#include "battle/rules/field_object.h"
#include "battle/rules/integration_manager.h"
#include "battle/rules/unit_kinds.h"

namespace {

using enum NatureType;

constexpr int HomeMap = 1;  // here everybody regenerates, twice as fast

void Regenerate(IFieldObject& unit, bool resting, int mapId, float time) {
  unit.Time_Token1 = 0;
  const bool home = mapId == HomeMap;
  if (!home && !resting) {
    // Any interruption away from home starts the 3 seconds over.
    unit.Time_Token = 0;
    return;
  }
  const float waited = unit.Time_Token + time;
  const int hp = unit.Nature[CAL_HP], full = unit.Nature[PRO_MAX_HP];
  if (waited >= 3 && hp < full) {
    // With 1000 full health a step gives 30, or 60 at home; a unit at 980 gets just the missing
    // 20.
    const int gain = Saturate(full * 0.03 * (home ? 2 : 1));
    unit.SetHP(hp + std::min(gain, full - hp));
    unit.BroadCastHP();
  }
  unit.Time_Token = waited;  // not started anew: from now on every step heals
}

bool HasRested(const IFieldObject& unit) { return unit.IsState_Idle() && unit.StateElapsedTime() >= 2; }

}  // namespace

namespace IntegrationManager {

void SCP_PC_TICK(IPlayerChar& pc, float time) {
  IFieldObject& unit = pc.Unit();
  Regenerate(unit, HasRested(unit), unit.CurrentMapId(), time);
}

void SCP_PET_TICK(IPet& pet, float time) {
  IFieldObject& unit = pet.Unit();
  // The map is taken from the pet's owner, so Owner must be set.
  Regenerate(unit, HasRested(unit) && !pet.IsDead(), unit.Owner->CurrentMapId(), time);
}

}  // namespace IntegrationManager

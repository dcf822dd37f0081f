/*
 * Tests a character against a row of the table "Limit". The conditions are checked in a fixed
 * order up to the first that fails, and that one is reported.
 */
#include "player/verification.h"

#include "actors/actor.h"
#include "config/data_list_manager.h"
#include "player/player.h"

namespace Util::Verification {

static Row Limit(int id) {
  auto table = DataListManager::inst.Limit();
  return table ? table->Get(id) : Row();
}

bool Verify(int num, Ptr<const Conditions> character, Ptr<IReason> reason) {
  Row row = Limit(num);
  // A feature without a row is open to everyone, even when there is no character to test.
  if (!row) return true;
  if (!character) return false;
  auto failed = [&](PredicateType type, const char* column, int has, bool mustExceed = false) {
    int needed = row.GetInt(column);
    // The quest must be past the one named: if 120 is needed, 120 fails and 121 passes. Elsewhere
    // the exact value is enough.
    if (has > needed || (has == needed && !mustExceed)) return false;
    if (reason) *reason = {type, needed};
    return true;
  };
  return !failed(PredicateType::Level, "level", character->Level()) &&
         !failed(PredicateType::JobLevel, "joblevel", character->JobLevel()) &&
         !failed(PredicateType::Task, "task", character->Task(), true) &&
         !failed(PredicateType::VipLevel, "vip", character->VipLevel());
}
bool Verify(int num) { return Verify(num, PLAYER::CurrentActor()); }

int GetLimitLevel(int id) { return Limit(id).GetInt("level"); }
int GetLimitTask(int id) { return Limit(id).GetInt("task"); }

}  // namespace Util::Verification

/*
 * Decides when a spawn point releases monsters and where they stand. Construction samples the
 * walkable places once; after that Update passes a chain of gates (used up, full, cooling down,
 * not triggered) and ends in a boss warning or a wave. RemoveMonster must be told of each loss,
 * because the count of living monsters is kept here and decides whether there is room.
 */
#include "battle/local_server/monster_regen.h"

#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "battle/local_server/client.h"
#include "battle/local_server/monster.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/server_field_map.h"

namespace local_server {

using Util::TYPE;

MonsterRegen::MonsterRegen(Row row, Row monster, ServerFieldMap& map)
    : m_map(map), regenData(row), monsterData(monster) {
  MaxAtOnce = maxMonsterCount = row.GetInt("max");
  m_isRefilled = row.GetInt("regen") != 0;
  maxCooltime = cooltime = row.GetInt("genTime");
  regenRange = row.GetInt("genRange");
  RegenAngle = row.GetInt("genAngle");
  regenType = static_cast<MonsterRegenType>(row.GetInt("regenType"));
  trapsRange = row.GetFloat("TrapsRange");
  genPos = Vec2(row.GetFloat("genPosX"), row.GetFloat("genPosZ"));
  regenNum = std::max(1, row.GetInt("Members"));
  isBoss = monster.GetInt("IsBoss") == 1;
  ReadConditions(row.Get("NeedKill"));
  StartCreate = NeedKills.Empty();
  CreateRegenArea();
}

// "7:5|8:0": point 7 has lost 5 monsters, point 8 all of them.
void MonsterRegen::ReadConditions(std::string_view text) {
  for (const std::string& part : Split(text, "|", EmptyParts::Drop)) {
    const auto numbers = Split(part, ":");
    int id = 0, count = 0;
    if (numbers.size() >= 2 && TryParse(numbers[0], id) && TryParse(numbers[1], count))
      NeedKills.Set(id, {.NeedCount = count});
    else LogError("table ZoneMonster, id " + ToText(regenData.ID()) + ": NeedKill has no number in \"" + part + "\"");
  }
}

// Tries a square grid in steps of 0.1 around the centre: range 0 leaves only the centre, range 1
// gives about 21 by 21 places. CreateWave makes nothing while the list is empty.
void MonsterRegen::CreateRegenArea() {
  const auto range = static_cast<float>(regenRange);
  for (double u = genPos.x - range; u <= genPos.x + range; u += 0.1)
    for (double v = genPos.y - range; v <= genPos.y + range; v += 0.1) {
      const Vec2 place(static_cast<float>(u), static_cast<float>(v));
      // By the place as floats: at the edge of a cell a hair decides.
      const Cell cell = Cell::At(place);
      if (m_map.IsWalkableAt(cell.x, cell.y, false)) genPosList.push_back(place);
    }
  if (genPosList.empty()) LogError("怪物点不可用:" + ToText(genPos.x) + " " + ToText(genPos.y));
}

void MonsterRegen::Update(float dt) {
  // stopCreate is never cleared, so a point that doesn't refill ends for good once it has been
  // full.
  if (stopCreate && !m_isRefilled) {
    activateRegen = false;
    return;
  }
  if (currentCount >= MaxAtOnce) {
    stopCreate = true;
    activateRegen = false;
    return;
  }
  if (cooltime > 0) {
    // Until a boss is announced, each update takes off a flat 1500, so 30000 lasts 20 updates.
    // After the warning the elapsed time counts again.
    cooltime -= isBoss && !isWarningEnd ? 1500 : dt;
    return;
  }
  if (!IsTriggered()) return;
  cooltime = maxCooltime;
  if (needWorning && isBoss && !isWarningEnd) Warn();
  else CreateWave();
}

// Whether somebody has come near, for the points that wait for it.
bool MonsterRegen::IsTriggered() {
  const bool isNormal = regenType == MonsterRegenType::Normal, isEncounter = regenType == MonsterRegenType::Encounter;
  if ((isNormal && NeedKills.Empty()) || (isEncounter && activateRegen) || (!isNormal && !isEncounter)) return true;
  collectPcList = m_map.GetFieldObjectInRange(genPos, trapsRange, TYPE::PC, -1, isNormal ? 100 : 1);
  if (collectPcList.empty()) return false;
  activateRegen |= isEncounter;
  needWorning = true;
  return true;
}

// Relies on the list that IsTriggered filled just before; the cast holds because that search asks
// for TYPE::PC.
void MonsterRegen::Warn() {
  for (auto unit : collectPcList)
    if (auto client = static_cast<PlayerChar&>(*unit).Client)
      client->Write(PKS_ZC_BOSSWORNING{.bossId = monsterData.ID()});
  needWorning = false;
  isWarningEnd = true;
}

void MonsterRegen::IncreaseSummonCount(int inc) {
  // With a maximum of 5, 3 alive and 4 wanted, the next wave gets 2.
  summonCount = std::min(summonCount + inc, maxMonsterCount - currentCount);
}

// A place where nobody stands yet, if one is found soon.
Vec2 MonsterRegen::PlaceForOne() const {
  constexpr int Tries = 8;
  constexpr float Elbows = 0.2f;
  Vec2 place;
  for (int i = 0; i < Tries; ++i) {
    // The list must not be empty here. After eight occupied draws the last one is used anyway.
    place = genPosList[m_map.Random->Range(0, genPosList.Count() - 1)];
    if (m_map.GetFieldObjectInRange(place, Elbows, TYPE::ALL, -1, 1).empty()) break;
  }
  return place;
}

void MonsterRegen::CreateWave() {
  if (genPosList.empty()) return;
  IncreaseSummonCount(regenNum);
  const int count = std::exchange(summonCount, 0);
  for (int i = 0; i < count; ++i) m_map.CreateMonster(monsterData, PlaceForOne(), this);
  if (regenType == MonsterRegenType::Task) activateRegen = false;
  currentCount += std::max(0, count);
}

void MonsterRegen::RemoveMonster() {
  // At a maximum of 3, one loss lowers the limit to 2, so the lost monster isn't replaced.
  if (!m_isRefilled) --MaxAtOnce;
  currentCount = std::max(0, currentCount - 1);
  ++RemoveCount;
}

}  // namespace local_server

#pragma once
#include "base/list.h"
#include "base/ordered_map.h"
#include "battle/rules/battle_types.h"
#include "config/data_list.h"

namespace local_server {

class ServerFieldMap;

// How many monsters another spawn point must have lost before this one starts.
struct KillMonsterModel {
  int NeedCount = 0;  // 0: as many as this point has
  bool IsFinish = false;
};

// A spawn point: a row of the table "ZoneMonster". It makes its monsters in waves; times are in milliseconds.
class MonsterRegen {
 public:
  MonsterRegen(Row row, Row monster, ServerFieldMap& map);

  bool EnableUpdate = false;                    // the player is there
  bool StartCreate = true;                      // its conditions are met
  OrderedMap<int, KillMonsterModel> NeedKills;  // by the id of the other point
  int MaxAtOnce = 0;                            // alive at once; a point that never refills has that many in all
  int RemoveCount = 0;                          // monsters that have left the map
  int RegenAngle = 0;                           // where they look

  void Update(float dt);
  void RemoveMonster();
  void IncreaseSummonCount(int inc);  // the next wave has so many more, as far as there is room

  // --- nothing in the game calls these
  void ClearSummonCount() { summonCount = 0; }
  void ResetCooltime() { cooltime = maxCooltime; }

 private:
  enum class MonsterRegenType : int { Normal, Encounter, Task };

  void ReadConditions(std::string_view text);
  void CreateRegenArea();
  bool IsTriggered();
  void Warn();
  Vec2 PlaceForOne() const;
  void CreateWave();

  ServerFieldMap& m_map;
  Row regenData, monsterData;
  MonsterRegenType regenType;
  int maxMonsterCount, regenNum, regenRange;
  bool m_isRefilled, isBoss;
  float trapsRange;
  Vec2 genPos;
  List<Vec2> genPosList;  // where a monster may appear

  double maxCooltime, cooltime;  // until the next wave
  int currentCount = 0, summonCount = 0;
  bool stopCreate = false;                         // it was full
  bool activateRegen = false;                      // a player has come near
  bool needWorning = false, isWarningEnd = false;  // a boss is announced once, one wave ahead
  List<Ptr<IFieldObject>> collectPcList;
};

}  // namespace local_server

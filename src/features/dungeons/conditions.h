#pragma once
#include <string>

// What wins a run, and what earns its stars.
namespace PLAYER {

enum class VictoryConditionType { Damage = 1, Killl, Survival };
enum class ConditionRes { Passed, Open, Failed };
struct VictoryCondition {
  VictoryConditionType Type = VictoryConditionType::Damage;
  std::string Name;           // of the monster or NPC; "0": the player's own life
  float Param = 0, Time = 0;  // the life in percent or the number of the slain; seconds
  bool LimitTime = false;     // whether the time counts
  float CurParam = 0;         // as far as it has come
  ConditionRes Res = ConditionRes::Open;
};

enum class StarConditionType { Time = 1, RestBlood, CriticalTime, Dodge, HitRate, BeenCriticalTime };
struct StarCondition {
  StarConditionType Type = StarConditionType::Time;
  float Num = -1;
  std::string Icon;
  bool Passed = false;  // in an earlier run
  int IndexInXML = 0;
};

}  // namespace PLAYER

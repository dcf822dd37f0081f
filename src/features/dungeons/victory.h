#pragma once
#include <set>
#include <string>

#include "base/list.h"
#include "base/ref.h"

class Actor;
struct PKS_ZC_DAMAGE;

// What the player has to do in the present dungeon, and how far it is done.
namespace PLAYER {

enum class VictoryConditionType { Damage = 1, Killl, Survival };
struct VictoryCondition {
  VictoryConditionType Type = VictoryConditionType::Damage;
  std::string Name;  // of the monster or NPC; "0": the player's own life
  float Param = 0, Time = 0, LimitTime = 0;
  float CurParam = 0;  // as far as it has come: slain ones, or a life in percent
};
extern base::List<VictoryCondition> CurVictoryCondtion;
extern std::set<int> KilledMonsterInDungeon;  // objects of actors that have been counted
void CheckVictoryCondition();                 // every frame

// How the player fights there.
extern int HitCnt, TotalHitCnt, CritCnt, BeenCritCnt, DodgeCnt;
extern float HitRate;

void Dungeon_MoveNextPoint();  // on to the next monsters
void SendDungeonEnd();
void SetDungeonEnd();

extern bool InPVEDungeon;  // what is won there is counted
extern int PVEExp, PVEGolds;
void AddPVEReward(int id, int num);

void UpdateLimitAreaMonsterCnt(Actor& slain);  // areas that open once their monsters are dead

}  // namespace PLAYER

#pragma once
#include <set>

#include "base/date_time.h"
#include "base/list.h"
#include "features/dungeons/conditions.h"

class Actor;
class IPanel;

// What the player has to do in the present dungeon, and how far it is done.
namespace PLAYER {

extern base::List<VictoryCondition> CurVictoryCondtion;
extern std::set<int> KilledMonsterInDungeon;  // objects of actors that have been counted
void CheckVictoryCondition();                 // every frame
bool CheckDungeonFailed();                    // one of them can't be met any more

extern base::DateTime DungeonStartTime;
double DungeonSeconds();    // since then
extern int PVERestSeconds;  // how long the dungeon of experience may last today

// How the player fights there.
extern int HitCnt, TotalHitCnt, CritCnt, BeenCritCnt, DodgeCnt;
extern float HitRate;
// One bit for each star: that of the victory, and those of the first two conditions.
int CheckDungeonStar(const base::List<StarCondition>& conditions);

void Dungeon_MoveNextPoint();  // on to the next monsters
void SendDungeonEnd();         // won, or given up
void ReportEndAgain();         // after a lost connection, unless the verdict is there
bool AwaitsVerdict();          // the game has reported an end, and the server hasn't answered
void SetDungeonEnd();          // nothing is checked any more

// The run has its result. Questions of the fight close, and after a victory also the defeat screen, as the boss may
// have died of its wounds after the player. From then on the fight asks for nothing more.
void DecideRun(bool isWon);
bool IsRunDecided();
void LetBossFall();                            // after a victory, as the player may have missed the boss's death
void ShowDefeat();                             // it leads out after a moment
void EndsWithRun(base::Ptr<IPanel> question);  // closes this question once the run has its result

extern bool InPVEDungeon;  // what is won there is counted
extern int PVEExp, PVEGolds;
void AddPVEReward(int id, int num);

void UpdateLimitAreaMonsterCnt(Actor& slain);  // areas that open once their monsters are dead

}  // namespace PLAYER

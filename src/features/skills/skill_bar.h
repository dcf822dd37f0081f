#pragma once
#include <deque>

#include "features/skills/skill_info.h"

class Actor;
struct PKS_ZC_CHARACTER_SKILL;

// How the player attacks: what its character aims at, and what it asks the server for.
namespace PLAYER {

bool IsAttackID(int id);  // one of the ordinary attacks
bool MayStrike();         // not while a boss is rising

extern int selectSkill;  // the one that the player has chosen last
extern base::Ref<Actor> lastSelectedActor;
extern bool isPlayingSkill;  // nothing else can begin meanwhile
extern bool PlayingChargeAnim;
extern std::deque<double> LocalAtkQueue;  // when the attack button was pressed during an attack or a skill

// --- skills
void SendSkill(int skillID);
inline void Request_EmptySkill(int skillID) { SendSkill(skillID); }
base::Ref<Actor> SkillSearchEnemy(float pan, float range);  // in front of the player, else the nearest; or null
float ReachOf(const SkillInfo& skill);                      // units
bool IsInSkillRange(const SkillInfo& skill, const Actor& source, const Actor& target);
// Runs up before the blow: begins it after the delay.
void StartChargeSkill(float delay, base::Ptr<Actor> actor, const PKS_ZC_CHARACTER_SKILL& m);

// --- ordinary attacks
int GetAttackTargetID();                // 0 for none; may choose the charge attack
bool ReachesAnybody();                  // with the next one, or with the charge before it
void ChangeToAttackNext(int targetID);  // −1: looks for one
void AutoAttack(int targetID);          // begins, or goes on
bool TakeAttackTaps(double since);      // whether there were any since that time; then none is queued any more

// --- walking to an enemy to use the selected skill there
extern bool searchMonster;
void MoveToTarget(const SkillInfo& skill, const Actor& target);
void DisableSearchMonster(Actor& actor);

// --- nothing in the game calls these
void CheckSearchMonster(Actor& actor);
bool CheckSkillInterruption();  // a touch ends fighting by itself; always true

}  // namespace PLAYER

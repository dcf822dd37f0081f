#pragma once
#include <deque>

#include "player/skill_info.h"

class Actor;
struct PKS_ZC_CHARACTER_SKILL;

// How the player attacks.
namespace PLAYER {

bool IsEmptySkillID(int id);                                       // stands for no skill
bool IsAttackID(int id);                                           // one of the ordinary attacks

extern int selectSkill;
extern base::Ref<Actor> lastSelectedActor;
extern bool IsFindPathInClient;     // the character walks where the client leads it
extern bool isPlayingSkill;         // nothing else can begin meanwhile
extern bool PlayingChargeAnim;
extern std::deque<float> LocalAtkQueue;  // when the attack button was pressed during an attack
extern bool searchMonster;          // it walks to the selected enemy to use the selected skill
void DisableSearchMonster(Actor& actor);

base::Ref<Actor> SkillSearchEnemy(float pan, float range);  // in front of the player
bool IsInSkillRange(const SkillInfo& skill, const Actor& source, const Actor& target);
void MoveToTarget(const SkillInfo& skill, const Actor& target);
void SendSkill();
void AutoAttack(int targetID);
void ChangeToAttackNext(int targetID);  // −1: the same one
void StartChargeSkill(float delay, base::Ptr<Actor> actor, const PKS_ZC_CHARACTER_SKILL& m);

}  // namespace PLAYER

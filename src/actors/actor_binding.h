#pragma once
#include "base/list.h"
#include "base/ref.h"
#include "config/vec2.h"

class Actor;
struct Actor_Info;
struct PKS_ZC_APC_INFO;
struct PKS_ZC_CHARACTER_INFO;
struct PKS_ZC_DERIVE_INFO;
struct PKS_ZC_DERIVE_SIMPLE_INFO;
struct PKS_ZC_GOODS_INFO;
struct PKS_ZC_MONSTER_INFO;
struct PKS_ZC_MONSTER_SIMPLE_INFO;
struct PKS_ZC_NPC_INFO;
struct PKS_ZC_PET_INFO;
struct PKS_ZC_PET_SIMPLE_INFO;

// From the server's messages to the records of actors. A message about a known actor brings its record up to date, and
// the actor with it.
namespace CharacterManager {

void BindPC(const PKS_ZC_CHARACTER_INFO& msg, bool needDestory);  // true: builds it anew
void UpdatePC(const PKS_ZC_CHARACTER_INFO& msg);                  // with another job
void BindPVPPC(Shared<Actor_Info> info, Vec2 pos);                // a record that a feature made itself
void BindMonster(const PKS_ZC_MONSTER_INFO& msg);
void BindMonsterSimple(const PKS_ZC_MONSTER_SIMPLE_INFO& msg);
void BindPet(const PKS_ZC_PET_INFO& msg);
void BindPetSimple(const PKS_ZC_PET_SIMPLE_INFO& msg);
void BindAPC(const PKS_ZC_APC_INFO& msg);
void BindNPC(const PKS_ZC_NPC_INFO& msg);
void BindNPCItem(const PKS_ZC_GOODS_INFO& msg);
void BindDerive(const PKS_ZC_DERIVE_INFO& msg);
void BindSimpleDerive(const PKS_ZC_DERIVE_SIMPLE_INFO& msg);

void GiveUpFigure(Actor& actor);  // before AddActor makes another one, which goes on with what this one was about to do
Ref<Actor> UpdateActorByInfo(Shared<Actor_Info> info);  // builds it anew; it goes on looking the same way

extern base::List<PKS_ZC_DERIVE_INFO> tempderive;  // summoned units whose effect hasn't played yet
void RemoveFromTempDerive(int deriveID);

}  // namespace CharacterManager

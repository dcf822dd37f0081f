#pragma once
#include "engine/core/routine.h"
#include "player/actor_info.h"

// Changes of an actor that take several frames, as each builds it anew: off its mount before it is teleported, and back
// on it afterwards. These routines go on over a change of the zone.
namespace CharacterManager {

void StartJourney(Routine routine);
bool IsLeaving(const Actor& actor);  // on its way out, but may still stay: it hasn't asked for the other place yet

Routine GetOnMount(Ref<Actor> act);  // after a skill, a stun or a revival
Routine PlayUnmountWrap(Shared<Actor_Info> info, Actor_Info::QuestWrapStatus status);
Routine GetOnMountFromWrap(Shared<Actor_Info> info);
Routine PlayWrap(int id);                            // the arrival
void DelayPlayWrap(int id);                          // starts it
Routine UpdateTransformer(Shared<Actor_Info> info);  // into the shape that its quest gives it, or back

// --- nothing in the game calls this
Routine PlayUltimateSkill(Shared<Actor_Info> info);

}  // namespace CharacterManager

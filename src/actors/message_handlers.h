#pragma once
#include "base/list.h"
#include "base/ref.h"
#include "config/rows.h"

class Actor;
struct PKS_ZC_CHARACTER_SKILL;
struct PKS_ZC_DAMAGE;
struct PKS_ZC_FieldObject_MOVE;
class SkillInfo;

// Steps of the actors' message handlers that other code takes as well.
namespace NET::GAME_RES {

void OnMove(Actor& actor, const PKS_ZC_FieldObject_MOVE& m);  // as if the server had sent it
// How long the client's actor takes for its own way. With `snap` it first takes its place on the server.
struct MoveTiming {
  float duration;
  bool snap;
};
MoveTiming TimeMove(float serverDistance, float clientDistance, float duration);

void NormalCharacterSkillNew(const PKS_ZC_CHARACTER_SKILL& m);
void ChangeToPlaySkill(Actor& actor, const Row& row, const PKS_ZC_CHARACTER_SKILL& m);
// What the player knows of the skill of that message, and its row.
Shared<SkillInfo> GetSkillInfoAndData(const PKS_ZC_CHARACTER_SKILL& m, Row& row);

// --- nothing in the game calls this
inline Row GetSkillData(int skillID) { return SkillRow(skillID); }

}  // namespace NET::GAME_RES

#pragma once
#include "features/skills/skill_info.h"

struct Actor_Info;

// The skills that the player has learned. Slots 0 to 4 are the buttons around the attack button, slot 5 is the
// medicine. Requests count slots from 1.
namespace PLAYER {

using Skill = base::Shared<SkillInfo>;  // or null

void UpdateBasicSkillList(const base::List<Skill>& skills);  // by slot; null in an empty one
void ClearSkillList();
void SetSkillBySlot(int slot, Skill skill, int originID);  // in place of originID; −1: of none

Skill GetBasicSkillInfoBySlot(int slot);
inline Skill GetBasicSkillInfoBySkillID(int id) { return GetSkillInfoByID(id); }
int GetBasicSkillsCnt();
int GetBasicUnlockCnt(int playerLevel);  // how many this level opens

// --- on the skill bar
Skill GetEquippedSkill(int barSlot);
bool CheckSkillEquipped(int id);
int CheckCanUsedEvent();  // the first that is open and not on the bar; −1: none

// --- ids that stand for no skill
int GetEmptySkillID();
bool IsEmptySkillID(int id);

// --- nothing in the game calls these
inline bool IsMedicine(int id) { return id == 9999; }
int GetBasicSkillUnlockLevel(int slot);
// What a row of the table "Limit" asks of a character in that job.
bool CheckSkillUnlock(const Actor_Info& character, const Row& job, int limit);
void UpdateEmptySkillList(const Row& row);  // more ids of empty skills: its cells "EmptySkill1" …

}  // namespace PLAYER

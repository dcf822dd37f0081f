#pragma once
#include "features/skills/skill_slots.h"

// The skills that the player arranges: those of the zone, or those for the arena.
namespace PLAYER {

enum class InventoryMode { Normal, JJC };
extern InventoryMode SkillInventoryMode;  // what the skill screens show and change

Skill GetInventoryEquippedSkill(int barSlot);
bool CheckInventorySkillEquipped(int id);
int CheckCanUsedSkillID();  // the first that could go onto the bar now, or the id of none
bool CheckSubSkillIsOnCD(int comboID);
base::List<Skill> GetInventoryComboSkillsArray();  // of each two basic skills, in the order of their slots

inline constexpr int kNoSlot = -1;
void Request_SkillInventoryEquipSkill(int slot, int id, int slot2 = kNoSlot, int id2 = EmptySkill);  // slots from 1

// --- the arena's
extern base::List<Skill> mPVPSkills;
const base::List<Skill>& GetSkill(const base::List<int>& ids);  // made anew of the first three
Skill GetBasicSkillInfoBySlotPVP(int slot);
Skill GetBasicSkillInfoBySkillIDPVP(int id);
int GetBasicSkillsCntPVP();
Skill GetEquippedSkillPVP(int barSlot);
bool CheckSkillEquippedPVP(int id);
void SetBasicSkillEquippedSlotBySkillIDPVP(int id, int slot);
void SetSkillEquippedSlotBySkillIDPVP(int id, int barSlot);  // nothing for an id of none
bool IsEmptySkillIDPVP(int id);

// --- nothing in the game calls these
void ClearSkillListPVP();
void UpdateBasicSkillLockStatusPVP(int playerLevel);
int GetEmptySkillIDPVP();
void UpdateEmptySkillListPVP(const Row& row);

}  // namespace PLAYER

#pragma once
#include "features/skills/skill_slots.h"

// The skills that the player arranges: those of the zone, or those for the arena.
namespace PLAYER {

int PresentLevel(int skillID);  // of a combo the mean of its two; 1 for what isn't learned

enum class InventoryMode { Normal, JJC };
extern InventoryMode SkillInventoryMode;  // what the skill screens show and change

Skill GetInventoryEquippedSkill(int barSlot);
bool CheckInventorySkillEquipped(int id);
int CheckCanUsedSkillID();  // the first that could go onto the bar now, or the id of none
bool CheckSubSkillIsOnCD(int comboID);
bool MakeCombo(const SkillInfo& first, const SkillInfo& second);  // not every pair does
base::List<Skill> GetInventoryComboSkillsArray();  // of each two basic skills, in the order of their slots

inline constexpr int kNoSlot = -1;
void Request_SkillInventoryEquipSkill(int slot, int id, int slot2 = kNoSlot, int id2 = EmptySkill);  // slots from 1

// --- the arena's: three of the player's skills, by place
inline constexpr int kArenaPlaces = 3;
extern base::List<Skill> mPVPSkills;
const base::List<Skill>& GetSkill(const base::List<int>& ids);  // made anew of the server's

}  // namespace PLAYER

#pragma once
#include "base/list.h"

struct PKS_ZC_ITEM;
struct PKS_ZC_MOUNT_PET;
struct PKS_ZC_QUEST;
struct PKS_ZC_SKILL_EW;

// What a zone server tells of the entering player's belongings. Each list replaces what was known.
namespace NET::GAME_RES {

void BindCardList(const base::List<PKS_ZC_ITEM>& items);
void BindSkill(const base::List<PKS_ZC_SKILL_EW>& skills);
void BindPetList(const base::List<PKS_ZC_MOUNT_PET>& pets);
void BindQuestList(const base::List<PKS_ZC_QUEST>& quests);

}  // namespace NET::GAME_RES

#pragma once
#include <string_view>

#include "base/list.h"

struct PKS_ZC_ITEM;
struct PKS_ZC_MOUNT_PET;
struct PKS_ZC_QUEST;
struct PKS_ZC_SKILL_EW;

namespace NET::GAME_RES {

void RefuseWorld(std::string_view reason);  // the player must log in again: a box says why, and leads to the login
void AwaitZone();                           // the game has requested to enter the world; limits the wait for the answer

// What a zone server tells of the entering player's belongings. Each list replaces what was known.
void BindCardList(const base::List<PKS_ZC_ITEM>& items);
void BindSkill(const base::List<PKS_ZC_SKILL_EW>& skills);

// --- nothing in the game calls these
void BindPetList(const base::List<PKS_ZC_MOUNT_PET>& pets);
void BindQuestList(const base::List<PKS_ZC_QUEST>& quests);

}  // namespace NET::GAME_RES

#pragma once
#include "battle/rules/skill_table.h"

// Each family of skills adds the behaviours of its ids.
void AddBasicAttacks(SkillTable& table);
void AddJobSkills(SkillTable& table);
void AddBossSkills(SkillTable& table);
void AddDungeonSkills(SkillTable& table);
void AddPetAttacks(SkillTable& table);
void AddPetSupport(SkillTable& table);

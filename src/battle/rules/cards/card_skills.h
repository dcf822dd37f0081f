#pragma once
#include "battle/rules/skill_table.h"

// The skills that trigger cards make their wearer cast.
void AddCardSkills(SkillTable& table);

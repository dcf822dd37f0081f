#pragma once
#include <memory>
#include <unordered_map>

#include "battle/rules/skill.h"

// Skill id → behaviour. Each family of skills adds its own.
using SkillTable = std::unordered_map<int, std::unique_ptr<const ISkillWrapper>>;

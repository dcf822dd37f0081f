#pragma once
#include "practice/world.h"

namespace practice {

std::vector<int> SkillsOf(const Player& player);  // by their places in the bar
int SkillLevel(const Player& player, int skill);
// How hard a skill strikes. This grows with the power in the skill's text, which counts for less in a strong hand.
float PlainBlowsIn(const Player& who, const Row& skill);
void TellSkills(Player& player);         // which one is in which place
void TellSkillsOfArena(Player& player);  // in the arena: those that it has chosen for fights there
void LearnSkillsOfJob(Player& player);   // after a change of job: each new skill has the level of the one in its place

}  // namespace practice

#pragma once
#include "practice/world.h"

namespace practice {

std::vector<int> SkillsOf(const Player& player);  // by their places in the bar
int SkillLevel(const Player& player, int skill);
// How hard it strikes. It grows with the power that the skill's text tells, which counts for less in a strong hand.
float PlainBlowsIn(const Player& who, const Row& skill);
void TellSkills(Player& player);         // which one is in which place
void TellSkillsOfArena(Player& player);  // … while it fights there: with those that it has chosen for that
void LearnSkillsOfJob(Player& player);   // after a change of job: each new skill has the level of the one in its place

}  // namespace practice

#pragma once
#include "practice/world.h"

namespace practice {

void GiveQuest(Player& player, int quest);  // a side quest, unless it is held

void SkipTheStory(Player& player);  // to its last quest, and past the guide; the game gets it at the next login

bool HasQuestFor(Player& player, std::string_view person);  // one to hand in there, or one that only leads there

}  // namespace practice

#pragma once
#include "practice/world.h"

// Level, life, attack and power: a plain sum of the job, the level, and what each feature adds in its `numbers`.
namespace practice {

struct Numbers {
  std::map<std::string, int, std::less<>> attributes;  // by their names in the table NatureORM
  std::map<std::string, int, std::less<>> shares;      // ten-thousandths by which their sums grow or shrink
  int power = 0;                                       // in addition to what the attributes bring
  int haste = 0;                                       // in ten-thousandths of the time that a step takes

  void Add(std::string_view attribute, int value);
  void Add(const Row& row, double times = 1);  // each of its cells that is named "PRO_…"
  int operator[](std::string_view attribute) const;
  int Power() const;
};

Numbers BareNumbersOf(Player& player);  // of its job and level alone
Numbers NumbersOf(Player& player);
int LevelOf(World& world, const Character& character);  // by its experience
int ExperienceFor(World& world, int level);             // the least that gives this level
int MostExperience(World& world);                       // that of the last level: the game finds no level for more

void BindNumbers(Player& player);  // tells nobody
// The same, and sends what has changed: a new level, the attributes, the power. Runs after each request and each
// Player::After.
void Recount(Player& player);
PKS_ZC_NATURELIST DescribeNature(Player& player);

}  // namespace practice

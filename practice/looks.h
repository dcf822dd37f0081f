#pragma once
#include "net/messages/actors.h"
#include "practice/world.h"

// How the game is told about players.
namespace practice {

int LevelOf(World& world, const Character& character);  // by its experience
int WeaponOf(const Row& job);                           // the one it starts with

void BindNumbers(World& world, Player& player);          // level, life, strength and speed, from the tables
PKS_ZC_CHARACTER_ENTER DescribeFully(Player& player);    // to the player itself
PKS_ZC_CHAR_SIMPLE_INFO Describe(const Player& player);  // to others

}  // namespace practice

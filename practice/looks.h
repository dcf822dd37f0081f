#pragma once
#include "net/messages/actors.h"
#include "practice/world.h"

// How the game is told about players. A feature that has a part in it (a title, a photo) adds it to
// PKS_ZC_CHARACTER_INFO, see Additions in feature.h; the others' view follows from that.
namespace practice {

enum WornPlace { WeaponPlace = 0, HatPlace = 6, GlassesPlace = 7, CostumePlace = 9 };

int WeaponOf(const Row& job);                          // the one that the job is shown with
int WeaponOf(const Player& player);                    // the one in its hand, or 0
PKS_ZC_CHARACTER_ENTER DescribeFully(Player& player);  // to the player itself
PKS_ZC_CHAR_SIMPLE_INFO Describe(Player& player);      // to others
void TellLooks(Player& player);                        // after a change: to the player and to the others
// A game that already shows somebody takes over a mount, a costume and a title from that. A new name, face, camp or
// family comes with the message about a new job, and is drawn when the looks are told again.
void ShowAnew(Player& player);

}  // namespace practice

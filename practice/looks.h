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
// For a new name, face, camp or family. A game that already shows the player takes only a mount, a costume and a title
// from TellLooks. This also sends the message about a new job, which has the rest.
void ShowAnew(Player& player);

}  // namespace practice

#pragma once
// Friendships and duels, for other features.
#include "practice/world.h"

namespace practice {

void Befriend(Player& one, Player& other);
bool AreFriends(Player& player, int uid);
void TellWhoIsOnline(Player& me, const std::vector<int>& others);
int FriendshipPoints(Player& player, int uid);  // earned by the hearts between the two

// The feature that stages fights between players registers here, and is called when an invitation was accepted.
class Duels {
 public:
  explicit Duels(void (*begin)(Player& challenger, Player& challenged));
};

}  // namespace practice

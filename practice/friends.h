#pragma once
// Friendships and duels, for other features.
#include "practice/world.h"

namespace practice {

void Befriend(Player& one, Player& other);
bool AreFriends(Player& player, int uid);
void TellWhoIsOnline(Player& me, const std::vector<int>& others);
int FriendshipPoints(Player& player, int uid);  // that the hearts of the two have brought

// Whoever stages fights between players says so once; it is told when an invitation has been accepted.
class Duels {
 public:
  explicit Duels(void (*begin)(Player& challenger, Player& challenged));
};

}  // namespace practice

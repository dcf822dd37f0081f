#pragma once
#include "base/ordered_map.h"

// How close the player is to the friends that the server reported last.
namespace PLAYER {

struct ChatInfo {
  int Id = 0;  // the friend's uid
  int Points = 0, PointsForMe = 0;
};
extern base::OrderedMap<int, ChatInfo> ChatterList;
void UpdateChatter(int id, int points, int pointsToMe);
void AddChatter(const ChatInfo& chat);
void InitChatterList();

}  // namespace PLAYER

#pragma once
#include "engine/math.h"

// The map of the current zone.
class MapManager {
 public:
  static int zoneID;
  static bool StartToPVPEnd;  // the player is being led to the end of the map

  static bool IsTown();
  static bool IsInLimitArea(engine::Vector3 destination);
  static bool PointInTriangles(engine::Vector3 point);  // sets PLAYER::InTriangleIndex when it is walkable
  // A walkable point on the way from one to the other, or the zero point.
  static engine::Vector3 GetDirection(engine::Vector3 from, engine::Vector3 to);
};

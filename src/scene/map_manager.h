#pragma once
#include <deque>
#include <optional>

#include "base/ref.h"
#include "config/vec2.h"
#include "config/world_types.h"
#include "engine/math.h"

class Actor;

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

  static Util::PVPType PVPType;        // who may fight whom here
  static base::Ref<Actor> CurrentBoss;  // the boss that came last
  static bool clearPackTip;            // the player was told a moment ago that the bag is full
  static void StartTipTimer();

  static engine::Vector3 GetViewPosition(engine::Vector3 point);  // on the ground below it
  static engine::Vector3 GetRandomPosition(engine::Vector3 cPos, float range);
  // From one point to the other around what stands between; only the first without a way; nothing without a map.
  static std::optional<std::deque<Util::Vec2>> GetPath(Util::Vec2 from, Util::Vec2 to);
};

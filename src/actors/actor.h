#pragma once
#include <string>

#include "base/ref.h"
#include "config/vec2.h"
#include "engine/math.h"

struct Actor_Info;
struct PKS_ZC_FieldObject_MOVE;

// Somebody or something that stands in the zone.
class Actor : public base::Tracked {
 public:
  base::Ref<Actor_Info> Info() const;
  int VipLevel() const;
  float lookAngle = 0;

  engine::Vector3 View_Pos() const;  // as shown
  Util::Vec2 Pos() const;            // on the ground
  base::Ref<Actor> TargetActor() const;
  void ReleaseTarget();
  float PlayAnim(const std::string& id, bool forced);  // how long it takes

  int m_is_playingskill = 0;  // 1 any skill, 2 one that charges, 3 one that allows moving
};

namespace NET::GAME_RES {
void OnMove(Actor& actor, const PKS_ZC_FieldObject_MOVE& m);
}

#pragma once
#include <string>

#include "config/data_list.h"
#include "config/vec2.h"
#include "engine/component.h"
#include "player/verification.h"

struct Actor_Info;
struct PKS_ZC_FieldObject_MOVE;

enum class CharacterState { IDLE = 0, RUN = 1, DEAD = 7, REVIVE = 8 };

// Somebody or something that stands in the zone.
class Actor : public engine::Component, public Util::Conditions {
 public:
  base::Shared<Actor_Info> Info;
  Row jobData;          // of players: their row in "Job"
  float lookAngle = 0;  // degrees

  engine::Vector3 View_Pos() const;  // as shown
  Util::Vec2 Pos() const;            // on the ground
  base::Ref<Actor> TargetActor() const;
  void ReleaseTarget();
  void ChangeState(CharacterState state, bool forced);
  bool IsDead() const;
  float PlayAnim(const std::string& id, bool forced);     // how long it takes
  void ShowWeapon();
  void PreviewBindWeapon();  // as screens show it
  void GetEquip(int itemID, int slot, bool redoShaders);  // shows the item there, or nothing for 0

  int Level() const override;
  int JobLevel() const override;
  int Task() const override;
  int VipLevel() const override;

  bool IsMask = false;            // one of the few that are shown in a crowd
  bool isInvalidateBuff = false;  // what its buffs show is to be made anew
  int UsefulTouchIndex = -1;      // the touch that steers it
  int m_is_playingskill = 0;      // 1 any skill, 2 one that charges, 3 one that allows moving

  engine::Routine DelayAddBuff(float time);  // shows its buffs a little later
};

namespace NET::GAME_RES {
void OnMove(Actor& actor, const PKS_ZC_FieldObject_MOVE& m);
}

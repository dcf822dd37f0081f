#pragma once
#include "actors/actor_animation.h"
#include "actors/actor_display.h"
#include "actors/actor_fight.h"
#include "actors/actor_hits.h"
#include "actors/actor_life.h"
#include "actors/actor_model.h"
#include "actors/actor_movement.h"
#include "actors/actor_skills.h"
#include "actors/actor_states.h"
#include "actors/actor_visibility.h"
#include "actors/worn_parts.h"
#include "config/data_list.h"
#include "engine/core/component.h"
#include "player/verification.h"

class GestureInputOnPhone;
struct Actor_Info;

// Somebody or something that stands in the zone, or that a screen shows as a figure. CharacterManager makes them from
// what the server tells, and runs them.
class Actor final : public engine::Component,
                    public Util::Conditions,
                    public ActorModel,
                    public WornParts,
                    public ActorVisibility,
                    public ActorAnimation,
                    public ActorStates,
                    public ActorMovement,
                    public ActorHits,
                    public ActorSkills,
                    public ActorFight,
                    public ActorLife,
                    public ActorDisplay {
 public:
  Actor();
  ~Actor() override;

  Shared<Actor_Info> Info;      // the registry holds the same record; never null
  bool isPreviewModel = false;  // on a screen, not in the zone

  // Its rows in the tables; each kind of actor has one of them beside the first.
  Row data;  // "Action": how big it is and when its blows land
  Row jobData, monsterData, npcData, deriveData, petData, GoodsData;

  bool IsMyActor() const;
  bool IsGate() const;
  bool isTriggerDungeon() const;
  float radius() const;
  int Level() const override;
  int JobLevel() const override;
  int Task() const override;
  int VipLevel() const override;

  void SetActorInfo(Shared<Actor_Info> info);  // builds it
  void BindStat();
  void OnActivated();
  void OnDeactivate();
  void OnDestroyActor();
  void Process(float deltaTime);  // every frame, by the registry

  bool NPCFlag = false;  // this NPC was addressed: it turns to the player
  int hasPetNum = 0;
  Ref<GestureInputOnPhone> Input;  // touches that steer it; only the player's own actor has it

 protected:
  void Enabled() override;
  void Frame() override;
};

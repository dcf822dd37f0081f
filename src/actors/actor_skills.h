#pragma once
#include <memory>
#include <string>

#include "actors/actor_part.h"
#include "base/callback.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "config/world_types.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"

class Actor;
class Effect;
struct PKS_ZC_CHARACTER_SKILL;

// Skills, as everybody sees them: clips, effects, the shaking of the camera.
class ActorSkills : public ActorPart<ActorSkills> {
 public:
  void SetSkill(const PKS_ZC_CHARACTER_SKILL& msg);
  void SetSkill_Id(int id);
  void PlaySkill(int skillID);  // −1: that of the message
  void StopSkillAnimEffect();   // the skill is over
  bool IsPlayingSkill() const { return m_is_playingskill > SkillPlay::None; }
  void ProcessSkillTime(float deltaTime);  // every frame
  void CheckSendCollectDone();
  void GetCastingTime(int skillid);

  void CheckCameraShake(const Row& skillData);
  void CheckCameraShake_BossStart(const Row& skillData);
  void CheckCameraShake_BossAtk(const Row& skillData);
  void EnableCameraShake(const Row& skillData, int index);  // phase 1, 2 or 3 of the row in "SkillShake"

  Routine DoSkillEffect(float delayTime, Ref<Actor> actor, std::string fxName, Row skillInfo, int skilltype);
  Routine DoEffect4(Ref<Actor> actor, std::string fxName, int splitCount, float splitTick);
  void StartInterruptEffect(float lifeTime, Callback<void()> fun);  // every frame for so long
  Routine DoInterruptEffect(float lifeTime, Callback<void()> fun);

  std::shared_ptr<const PKS_ZC_CHARACTER_SKILL> m_skill;  // the last one
  int skill_id = 0;
  SkillPlay m_is_playingskill = SkillPlay::None;
  bool isSkillStand = false, isSkillStart = false;
  Row skill_info;  // of the skill that plays
  float casting_time = 0, lasting_time = 0, power_time = 0, scale = 1;
  double startSkillTime = 0;
  int skillType = 0;
  float SkillInputPosX = 0, SkillInputPosY = 0;  // the point on the ground that the skill is aimed at
  Ref<Effect> mSkillEffect;
  Ref<engine::Object> currentatkeffect;

  bool IsCollecting = false, IsCollectFlag = false;
  int CollectSkillID = -1, CollectTargetID = -1;

  // --- nothing in the game calls these
  Routine CastingTime(float totalTime, bool casting, bool lasting);
  int Skill_Id() const;  // of the last message
  void InterruptSkill();
  static int GetSkillEnergyPoint(int skillid);
  void PowerfulTime(float beginTime, float currentTime, float powerTime, float scale);

 private:
  Routine StartCameraShake(float delayTime, int mode, float delta, int shakeCnt, float offset);
  float deltaSkillTime = 0;
};

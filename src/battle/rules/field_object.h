#pragma once
#include <string_view>

#include "base/list.h"
#include "base/random.h"
#include "battle/rules/battle_types.h"
#include "config/nature.h"

struct IBuff;

// A battle unit (player character, monster, pet, summoned object) as the battle rules see and change it. The host of
// the rules derives its units from this.
//
// Ratios are in ten-thousandths, times in seconds.
class IFieldObject {
 public:
  virtual ~IFieldObject() = default;

  int Uid = 0;          // lasting: a player's uid
  int Instance_id = 0;  // on this map
  Util::TYPE type = Util::TYPE::NONE;
  Vec2 Position;
  Util::Nature Nature;
  base::Ptr<base::RandomSource> Random = &base::RAND::Source();  // for every roll that this unit makes

  base::Ptr<IFieldObject> Owner;       // of a pet or a summoned unit
  base::Ptr<IFieldObject> TempTarget;  // a second target
  int TargetId = 0;
  Util::TYPE TargetType = Util::TYPE::NONE;
  int Attacker_Id = 0;  // who attacked it last
  Util::TYPE AttackerType = Util::TYPE::NONE;

  bool isInvincible = false;
  bool isNotSkill = false;  // silenced
  bool isFollow = false;
  bool isAutoAttack = false;
  int PetState = 0;
  double Life = 0;  // time left to a summoned unit
  float ChargeSpeedScale = 3;
  float KnockFlyTime = 0.1f;  // how long its next flight takes
  float Time_Token = 0;       // towards the next regeneration
  float Time_Token1 = 0;

  // Left on the unit by the last hits, for its buffs and for the report of the hit.
  int HIT_DAMAGE = 0;    // taken from a normal attack
  int SKILL_DAMAGE = 0;  // taken from a skill
  int ATK_DAMAGE = 0;    // done by its own skill
  int DEF = 0;

  bool IsAlive() const { return Nature[NatureType::CAL_HP] > 0; }
  bool IsState_Idle() const { return State() == Util::CharacterState::IDLE; }
  bool IsState_Dead() const { return State() == Util::CharacterState::DEAD; }
  void SetAttackerId(Util::TYPE kind, int id) {
    AttackerType = kind;
    Attacker_Id = id;
  }

  virtual Util::CharacterState State() const = 0;
  virtual float StateElapsedTime() const = 0;
  virtual void ChangeState(Util::CharacterState newState, bool isForced) = 0;
  virtual int GetLevel() const = 0;
  virtual int GetDataInt(std::string_view column) const = 0;  // of its own table row; 0 when it has none
  virtual int CurrentMapId() const = 0;

  // Health. SetHP raises onChangeHp; AddHP stays between 0 and PRO_MAX_HP.
  virtual void SetHP(int hp) = 0;
  virtual void AddHP(int delta) = 0;
  virtual void OnHit(base::Ptr<IFieldObject> attacker, int final_damage, DamageType kind) = 0;

  // Buffs. AddBuff makes the row `key` of the table "Buff" on this unit.
  virtual void AddBuff(std::string_view key, const SkillCast& cast, base::Ptr<IFieldObject> target) = 0;
  virtual void BuffRemove(IBuff& buff) = 0;       // once; the buff itself lives until the calls into it have returned
  virtual void BuffApply(BattleEvent event) = 0;  // notifies the buffs; an exception of one ends only its own call
  virtual void Dissipate(int num, bool isDebuff) = 0;

  // For that long; a shorter time than the one running changes nothing.
  virtual void SetNotAttack(float time) = 0;
  virtual void SetNotSkill(float time) = 0;
  virtual void SetNotMove(float time) = 0;
  virtual void SetNotUseItem(float time) = 0;
  virtual void SetInvincible(float time) = 0;
  virtual void SetImmuneControl(float time) = 0;
  virtual void SetImmunityDebuff(float time) = 0;

  // Skills.
  virtual std::optional<Vec2> GetInput(base::Ptr<ISkill> skill) const = 0;  // the point its last cast aimed at
  virtual base::Ptr<ISkill> GetSkillInfo(int skillId) const = 0;
  virtual void BuffCastSkill(IBuff& buff) = 0;  // casts what the memory of the buff names, at the buff's LevelFirst
  virtual base::Ptr<IFieldObject> CreateDerive(std::string_view deriveName, const SkillCast& cast,
                                               base::Ptr<IFieldObject> target, int range, bool isPositiveDirection) = 0;
  virtual Vec2 GetNewInputPosition(Vec2 input, base::Ptr<IFieldObject> caster, float range, bool isPositiveDirection,
                                   bool isJjc) const = 0;
  virtual void KnockFly(base::Ptr<IFieldObject> target, double range) = 0;  // throws the target away from this unit

  // Targets and neighbours. An instance id of -1 leaves nobody out.
  virtual base::Ptr<IFieldObject> GetTarget() const = 0;
  virtual base::Ptr<IFieldObject> GetNearbyFieldObject(Util::TYPE kind, int instance_id) const = 0;
  virtual void SetEnemy(Util::TYPE kind, int instance_id) { OnSetEnemy(kind, instance_id); }
  virtual void OnSetEnemy(Util::TYPE kind, int instance_id) = 0;
  virtual void SetSarcasmTime(double time) = 0;  // how long a taunt binds it to that enemy
  virtual base::List<base::Ptr<IFieldObject>> GetFieldObjectInRange(Vec2 center, float range, Util::TYPE kind,
                                                                    int instance_id, int limit) const = 0;
  virtual base::List<base::Ptr<IFieldObject>> GetEnemyInRange(Vec2 center, float range, int instance_id, int limit,
                                                              bool alive) const = 0;
  virtual base::Ptr<IFieldObject> GetNearestFieldObjectInRange(Vec2 center, float range, Util::TYPE kind) const = 0;

  // Reports to the clients around.
  virtual void BroadCastHP() = 0;
  virtual void BroadCastStop() = 0;
  virtual void CreatPKSAddHp(int skillId, int attackerId, int instanceId, int addedHp, int buffId) = 0;
  // Does the damage of a buff to the target as well.
  virtual void CreatPKS(int skillId, Util::TYPE attackerType, int attackerId, Util::TYPE targetType, int targetId,
                        int damage, int buffId) = 0;
  virtual void ChangeSkillIcon(int skillId, int pc_uid) = 0;

  // Counts for the dungeon's statistics.
  virtual void CritCntInDungeon(base::Ptr<IFieldObject> attacker, base::Ptr<IFieldObject> target) = 0;
  virtual void DodgeCntInDungeon(base::Ptr<IFieldObject> attacker, base::Ptr<IFieldObject> target) = 0;
  virtual void DamageCntInDungeon() = 0;
};

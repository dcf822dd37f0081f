#pragma once
#include <array>
#include <memory>

#include "base/ordered_map.h"
#include "battle/local_server/skill_manager.h"
#include "battle/rules/field_object.h"
#include "config/data_object.h"
#include "net/messages/combat.h"
#include "net/messages/records.h"

namespace local_server {

class IServerFsm;
class ServerBuff;
class ServerFieldMap;

using UnitList = List<Ptr<IFieldObject>>;

// The target that a unit chose for its last use of a skill.
struct SkillTargetInfo {
  Util::TYPE targetType = Util::TYPE::NONE;
  int targetUid = 0;  // instance id
};

// A skill request held for the time of its animation.
struct TimerSkill {
  double Time = 0;
  PKS_CZ_CHARACTER_SKILL Pks;
};

// A battle unit of the local battle: the player's character, its pets and the monsters derive from it.
// The map owns all units until the battle ends, so that buffs, pets and charges may name those that have left.
//
// Its parts lie in files of their own: field_object.cpp (who it is, targets, the tick), field_states, field_movement,
// field_room, field_damage, field_buffs, field_skills.
class FieldObject : public IFieldObject {
 public:
  enum class MoveType : int { COMMON, KNOCK_FLY, CHARGE };
  static constexpr float Forever = 999;  // a lock on moving or attacking with this time never runs down
  static constexpr int AttackerIdMaxCount = 50;

  FieldObject();
  ~FieldObject() override;

  // All units of this host are field objects.
  static Ptr<FieldObject> Of(Ptr<IFieldObject> unit) { return static_cast<FieldObject*>(unit.Get()); }

  Ptr<ServerFieldMap> CurrentMap;
  Vec2 Destination, BeginPosition;  // a monster returns to where it began
  Vec2 ObjectAngle;                 // where it looks, as a direction
  int TriggerId = 0;
  int Killer_Id = 0;
  Util::TYPE KillerType = Util::TYPE::NONE;
  List<int> AttackerIds;         // players that attacked it, the latest last
  List<int> part_id;             // units whose hits it survived
  bool IsKnockFlyDeath = false;  // killed in flight: it dies when it lands
  bool Revive = false;           // still appearing: takes no part in the battle
  float HitDelayTime = -1;       // how long the last hit stuns it
  DataObject obj;                // named values of any kind

  virtual float radius() const { return 0.5f; }
  virtual float GetHitDelayTime() { return 0; }
  virtual bool IsNotKnockFly() const { return false; }
  int GetLevel() const override { return 1; }
  int GetDataInt(std::string_view) const override { return 0; }
  virtual std::string GetDataString(std::string_view) const { return {}; }
  int CurrentMapId() const override { return 0; }

  // One tick; dt in milliseconds.
  virtual void Update(double dt);

  // What the kinds of units add.
  virtual void OnUpdate(float) {}
  virtual void OnUpdateClientMsg() {}
  virtual void BindPacketInfo() {}  // called when it has moved or was hit
  virtual void OnAttack(Ptr<FieldObject>) {}
  virtual void OnDeadBegin() {}
  virtual void OnDead() {}
  virtual void OnBindBuff();  // the three buffs that its row names
  virtual void CheckVictCond() {}
  void OnSetEnemy(Util::TYPE kind, int instance_id) override;  // attacks it
  void OnHit(Ptr<IFieldObject>, int, DamageType) override {}
  void CritCntInDungeon(Ptr<IFieldObject>, Ptr<IFieldObject>) override {}
  void DodgeCntInDungeon(Ptr<IFieldObject>, Ptr<IFieldObject>) override {}
  void DamageCntInDungeon() override {}

  // Targets.
  void ReleaseTarget() {
    TargetId = 0;
    TargetType = Util::TYPE::NONE;
  }
  Ptr<IFieldObject> GetTarget() const override;
  Ptr<IFieldObject> GetNearbyFieldObject(Util::TYPE kind, int instance_id) const override;
  void SetKillerId(Util::TYPE kind, int id) {
    KillerType = kind;
    Killer_Id = id;
  }
  void SetAttackerIds(Util::TYPE kind, int id);
  bool IsInRange(Ptr<IFieldObject> target, float range) const;  // from edge to edge
  UnitList GetFieldObjectInRange(Vec2 center, float range, Util::TYPE kind, int instance_id, int limit) const override;
  UnitList GetEnemyInRange(Vec2 center, float range, int instance_id, int limit, bool alive) const override;
  Ptr<IFieldObject> GetNearestFieldObjectInRange(Vec2 center, float range, Util::TYPE kind) const override;
  void SetSarcasmTime(double time) override;
  bool CheckSarcasmTime(float dt);  // true once in each period of a taunt, and always without one

  // Attack rhythm, on the unit's own clock.
  float Time_Total = 0, Time_LastAttack = 0;
  float Time_ElapsedAttack() const { return Time_Total - Time_LastAttack; }
  float AttackInterval() const { return static_cast<float>(Nature[NatureType::attackSpeed]) * 0.001f; }
  bool IsPlayingAttack() const { return Time_ElapsedAttack() >= AttackInterval(); }  // the next attack may start

  // States. A change is a request: the last one of a tick is carried out at the next step.
  void ChangeState(Util::CharacterState newState, bool isForced) override;
  Util::CharacterState State() const override { return m_state; }
  Util::CharacterState CurrentState() const { return m_currentState; }  // the requested one
  float StateElapsedTime() const override;
  bool IsState_Move() const { return m_state == Util::CharacterState::RUN; }
  bool IsState_Attack() const { return m_state == Util::CharacterState::ATTACK; }
  bool IsState_Skill() const { return m_state == Util::CharacterState::SKILL; }
  virtual void InitFSM();
  void AddState(Util::CharacterState kind, std::unique_ptr<IServerFsm> state);
  void UpdateFSM(float dt);

  // Movement, along straight segments.
  MoveType movetype = MoveType::COMMON;
  bool IsMove = false;
  bool FindPathInClient = false;  // the client has found the way: go straight
  std::optional<Vec2> ChargeDestination;
  Vec2 KnockFlyDestination;
  float KnockFlyDelayTime = 0;
  void SetDestination(Vec2 point, MoveType type = MoveType::COMMON);
  bool CheckDestination() const { return requireInitPath; }  // a new one, without a path yet
  void OnMoveStart(float speedScale);
  bool OnMove(float dt);  // true when it has arrived or may not move
  void SetMoveDurationTime(float duration) { m_moveDuration = duration; }
  float TimeToArrive() const;  // at speed scale 1
  int Pursued() const;         // the unit it is after; clients end the way when it is gone
  // Adds its present way to the message that shows the unit.
  template <class Info>
  void DescribeMove(Info& info) const {
    if (!IsMove) return;
    info.moveInfo = typename Info::MOVE_INFO{
        .destX = m_move_to.x,
        .destY = m_move_to.y,
        .speedScale = m_speed_scale,
        .targetId = Pursued(),
        .duration = TimeToArrive(),
        .moveType = static_cast<int>(movetype),
    };
  }
  bool IsInSmallGrid() const;
  void BroadCastMove();
  void BroadCastStop() override;
  void KnockFly(Ptr<IFieldObject> target, double range) override;
  Vec2 GetKnockFlyPoint(Ptr<FieldObject> target, double range) const;

  // Room among the others before a blow.
  Vec2 PlaceAt(const FieldObject& target, float range) const;
  bool NeedsRoom(const FieldObject& target, float range) const;  // it shares its place, and a better one is free

  // Health and hits.
  void AttackTarget(Ptr<FieldObject> target);  // one normal attack, reported to the clients around
  PKS_ZC_DAMAGE CalcDamage(Ptr<IFieldObject> target, PKS_ZC_DAMAGE::RESULT_TYPE type, int damage, bool critical);
  void CalcHit(Util::TYPE attackerKind, int attackerId, int damage);
  // The time for which a hit stuns this unit; the attacker's animation counts too.
  float HitDelay(Ptr<FieldObject> attacker, DamageType kind);
  void SetHP(int hp) override;
  void AddHP(int delta) override;
  void BroadCastHP() override;
  void CreatPKS(int skillId, Util::TYPE attackerType, int attackerId, Util::TYPE targetType, int targetId, int damage,
                int buffId) override;
  void CreatPKSAddHp(int skillId, int attackerId, int instanceId, int addedHp, int buffId) override;

  // Buffs.
  bool isNotMove = false, isNotAttack = false, isNotUseItem = false, isImmuneControl = false, isImmunityDebuff = false;
  float timeNotMove = 0, timeNotAttack = 0, timeNotSkill = 0, timeNotUseItem = 0, timeInvincible = 0;
  float timeImmuneControl = 0, timeImmunityDebuff = 0;
  void SetNotAttack(float time) override;
  void SetNotSkill(float time) override;
  void SetNotMove(float time) override;
  void SetNotUseItem(float time) override;
  void SetInvincible(float time) override;
  void SetImmuneControl(float time) override;
  void SetImmunityDebuff(float time) override;
  void AddBuff(std::string_view key, const SkillCast& cast, Ptr<IFieldObject> target) override;
  // A buff that the unit has by nature, from the "Buff" row of that name.
  void AddBaseBuff(std::string_view key, int level);
  void BuffApply(BattleEvent event) override;
  void BuffRemove(IBuff& buff) override;
  void BuffRemove(unsigned uid);
  void Dissipate(int num, bool isDebuff) override;
  void BindBuff();

  // Skills.
  SkillManager SkillsManager;
  int SkillId = 0;  // of the last cast
  List<PKS_CZ_CHARACTER_SKILL> questSkillStreamList;
  // A unit that casts by itself goes into the skill state; a skill that a buff makes it cast comes on top of whatever
  // it does. The caster that the clients are told can be another one than this unit.
  enum class CastBy { Unit, Buff };
  void CastSkill(Ptr<Skill> skill, Util::TYPE targetKind, std::optional<Vec2> direction, Vec2 input, int casterId,
                 int targetId, CastBy by);
  void CastSkill(int skillId, int level, Util::TYPE targetKind, Vec2 input, int casterId, int targetId, CastBy by);
  void BuffCastSkill(IBuff& buff) override;
  std::optional<Vec2> GetInput(Ptr<ISkill> skill) const override;
  Ptr<ISkill> GetSkillInfo(int skillId) const override;
  Ptr<const SkillTargetInfo> GetSkillTargetId(int skillId) const;
  Ptr<Skill> GetPcSkill(int skillId) const { return SkillsManager.Get(skillId); }
  bool CheckRange(const Skill& skill, Vec2 input, Vec2 position) const;
  void IteratorDeal();
  Ptr<IFieldObject> CreateDerive(std::string_view, const SkillCast&, Ptr<IFieldObject>, int, bool) override {
    return nullptr;  // ordinary dungeons know no summoned units
  }
  Vec2 GetNewInputPosition(Vec2, Ptr<IFieldObject>, float, bool, bool) const override { return {}; }
  void ChangeSkillIcon(int, int) override {}

  // Tells the client of every player on the map, whatever the distance.
  void BroadCastNearby(const auto& message) const { BroadCast(message.schema, &message); }
  void BroadCast(const wire::Schema& schema, const void* message) const;

  virtual bool IsNotHit() const { return false; }  // no hit stuns it

  // --- nothing in the game calls these
  // Stores a whole number or a fraction as such, anything else as text.
  virtual void Set(const std::string& key, const std::string& value);
  virtual void OnSetTrigger(int) {}
  // Further ways to be moved: field_displacement.cpp.
  void KnockFly(FieldObject& caster, const ISkill& skill, FieldObject& target, double range);  // to a side of the aim
  static Vec2 KnockBack(Vec2 pivot, Vec2 position, double range);
  static Vec2 KnockBack2(Vec2 origin, Vec2 aim, Vec2 position, double range);
  bool CheckDestination(const IFieldObject& target) const { return Destination != target.Position; }
  void OnChaseStart(float speedScale) { InitMoveValue(speedScale); }
  void BuffRemove(std::string_view name, Ptr<IFieldObject> caster);
  List<Ptr<ServerBuff>> GetBuffs(std::string_view key) const;
  Ptr<ServerBuff> GetBuff(unsigned uid) const;
  int BuffCount() const { return m_buff_list.Count() + m_special_buff_list.Count() + cardBuffList.Count(); }
  virtual bool InDungeonMap() const { return false; }
  virtual int AttackType() const { return 1; }
  virtual float GetDataFloat(std::string_view) const { return 0; }
  virtual std::string GetInformation() const;
  virtual void OnSetCollect(int) {}
  virtual void SyncStat() {}
  void SetTrigger(int instance_id) { OnSetTrigger(instance_id); }
  float GetMoveDistance() const { return m_move_distance; }
  Vec2 RandomDes() const;  // somewhere near that can be reached
  void Chaos();            // one staggering step
  bool CheckRun() const { return Position != Destination; }
  static bool CheckChaseStop(float elapsed) { return elapsed > 10; }
  bool OnChase(float dt);
  void OnChaseEnd() { Destination = Position; }
  float GetHPRatio() const;
  PKS_ZC_NATURELIST Packet_Nature() const;
  void UpdateMaxHP();
  void AddCardBuff(std::unique_ptr<ServerBuff> buff);
  void BuffStop(ServerBuff& buff);  // ends all of that name and caster, and tells the clients
  void RemoveAllBuffs();            // drops those that others cast, without calling OnRemove
  void RemoveCardBuff(unsigned uid);
  void RemoveAllCardBuff();
  void BuffActivate(unsigned uid);
  PKS_ZC_BUFFS Packet_Buff() const;

 protected:
  // The steps of a tick.
  void StartTick(float dt);
  void OnUpdateSkill(float dt);
  void OnUpdateBuff(float dt);

 private:
  using BuffMap = OrderedMap<unsigned, std::unique_ptr<ServerBuff>>;

  PKS_ZC_DAMAGE GetFinalDamagePacket(Ptr<FieldObject> target);
  void CreateBuffDamage(int attackerId, int targetId, int damage, PKS_ZC_CHARACTER_BUFFDAMAGE& message);

  void CheckChangeState();
  void InitPath(Vec2 from, Vec2 to);
  bool NeedFindPath() const;
  void InitMoveValue(float speedScale);
  void Move(float dt);
  void Interpolate();
  bool CheckMoveEnd();
  float MillisecondsPerUnit() const;
  float RoomAt(Vec2 place, float least = -1000) const;

  Ptr<ServerBuff> CheckAdd(ServerBuff& buff);
  bool CheckCardBuffAdd(const ServerBuff& buff) const;
  void Drop(BuffMap& list, unsigned uid, bool lastWords);
  void DropWhere(BuffMap& list, auto&& which, bool lastWords);
  void Tell(BuffMap& list, BattleEvent event);
  void UpdateBuffs(BuffMap& list, float dt);
  void SpecialStatusTime(float dt);

  void BroadCastSkillAnimation(PKS_ZC_CHARACTER_SKILL& message, const Skill& skill, Vec2 input, int targetId);
  void Deal(PKS_ZC_CHARACTER_SKILL& message, Ptr<Skill> skill, Vec2 input, Util::TYPE targetKind, int targetId);
  std::optional<PKS_ZC_DAMAGE> GetSkillDamagePacket(const SkillCast& cast, Ptr<FieldObject> target);

  std::array<std::unique_ptr<IServerFsm>, 10> m_states;
  Ptr<IServerFsm> m_fsm;
  Util::CharacterState m_state = Util::CharacterState::IDLE, m_currentState = Util::CharacterState::IDLE;
  bool m_isForced_ChangeState = false;

  bool requireInitPath = false;
  List<Vec2> m_move_path;
  int m_move_path_index = 0;
  Vec2 m_move_from, m_move_to;
  float m_move_factor = 0, m_move_factorSpeed = 0, m_speed_scale = 1;
  float m_moveDuration = 0;   // of the segment, at speed scale 1
  float m_move_distance = 0;  // since the last tick of the buffs

  BuffMap m_buff_list, m_special_buff_list;          // the special ones are updated in every tick
  BuffMap cardBuffList;                              // never shown to the client
  std::vector<std::unique_ptr<ServerBuff>> m_ended;  // kept until nobody can be inside them any more
  std::vector<ServerBuff*> m_walk;
  unsigned buffuid = 0;
  float m_buff_elasped_tick_time = 0;
  double sarcasmTckTime = 0, sarcasmUpdatedTime = 0;

  int m_casting = 0;  // casts that run within one another
  std::unordered_map<int, Vec2> logV2;
  std::unordered_map<int, SkillTargetInfo> logTargetId;
  List<TimerSkill> skillList;
};

}  // namespace local_server

#pragma once
#include "battle/local_server/field_object.h"
#include "battle/rules/unit_kinds.h"
#include "config/data_list.h"

struct PKS_ZC_MONSTER_SIMPLE_INFO;

namespace local_server {

class MonsterRegen;
class PlayerChar;
struct Reward;

// A monster of the local battle: a row of the table "Monster".
class Monster : public FieldObject, public IMonster {
 public:
  // Only one idle monster decides what to do in each tick of the map. PROCESS: this one has decided.
  enum class AI : int { IDLE, WAIT, PROCESS, DONE };

  Monster() { type = Util::TYPE::MONSTER; }
  void Init(int instanceId, ServerFieldMap& map, Row row, Ptr<MonsterRegen> generator);

  AI AIState = AI::WAIT;
  Ptr<MonsterRegen> Generator;  // the spawn point that it comes from
  float PatrolRange = 4;
  bool NeedReturn = true;  // it goes home when it was led too far
  bool IsBoss = false;
  List<std::pair<int, int>> RewardList;  // item id, count

  void DropRewards(PlayerChar& player);
  PKS_ZC_MONSTER_SIMPLE_INFO GetSimpleInfo(bool isBorn) const;

  IFieldObject& Unit() override { return *this; }
  Row MonsterData() const override { return m_row; }
  float radius() const override { return m_radius; }
  float GetHitDelayTime() override { return HitDelayTime = m_hitTime; }
  bool IsNotHit() const override { return m_isNotHit; }
  bool IsNotKnockFly() const override { return m_isNotKnockFly; }
  int GetLevel() const override { return m_level; }
  int GetDataInt(std::string_view column) const override { return m_row.GetInt(column); }
  std::string GetDataString(std::string_view column) const override { return m_row.GetString(column); }

  void InitFSM() override;
  void Update(double dt) override;
  void OnUpdate(float dt) override;
  void BindPacketInfo() override;
  void OnAttack(Ptr<FieldObject> target) override;
  void OnHit(Ptr<IFieldObject> attacker, int damage, DamageType kind) override;
  void OnDeadBegin() override;
  void OnDead() override;

  // --- nothing in the game calls these
  int AttackType() const override { return m_row.GetInt("Tag"); }
  float GetDataFloat(std::string_view column) const override { return m_row.GetFloat(column); }
  void SyncStat() override { BroadCastHP(); }

 private:
  void Appear(float dt);
  void Fight(Ptr<FieldObject> target, bool mayDecide);
  bool CheckNeedAttack(float dt);
  bool CanPlaySkill(const FieldObject& target) const;
  void PlaySkill(Ptr<FieldObject> target);
  void CheckEncounter(Ptr<FieldObject> attacker);
  bool IsPlayingSkill() const { return PlayingSkillAnimTime > 0; }

  Row m_row;
  int m_level = 1;
  float m_radius = 0.5f, m_hitTime = 0;
  bool m_isNotHit = false, m_isNotKnockFly = false;
  bool m_hasPlace = false;  // it stands where it will return to

  Ptr<Skill> skill;
  double skillTotalCoolTime = 0;
  bool NeedPlaySkill = false;      // the skill is ready
  float PlayingSkillAnimTime = 0;  // what is left of its cast

  float mReviveTime = 0;
  double borntime = 0;

  float m_searchRange = 0, m_elapsedSearchTickTime = 0;
  float mAttackFrequence = 0;  // the shortest time between two decisions to attack
  double mLastAtkTime, mLastUpdateTime;
};

// How a monster or a pet aims a skill at its target.
struct KillParam {
  int targetId = 0;
  Vec2 angle, input;
};
KillParam GetMonsterKillParam(const FieldObject& caster, const Skill& skill, const FieldObject& target);

}  // namespace local_server

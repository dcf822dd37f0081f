// Hits, damage and health of the units of the local battle, and the messages to the clients about them.
#include "battle/local_server/field_object.h"

#include "base/callback.h"
#include "base/number.h"
#include "battle/local_server/skill_library.h"
#include "battle/rules/integration_manager.h"
#include "config/data_list_manager.h"
#include "net/messages/records.h"

namespace local_server {

using Util::CharacterState;
using Util::TYPE;
using RESULT = PKS_ZC_DAMAGE::RESULT_TYPE;

namespace {
RESULT ResultOf(const DamageRecord& roll) {
  // A dodge goes before a block if the roll has both.
  return roll.is_dodge ? RESULT::DODGE : roll.is_block ? RESULT::BLOCKED : RESULT::NONE;
}
}  // namespace

void FieldObject::AttackTarget(Ptr<FieldObject> target) {
  PKS_ZC_CHARACTER_ATTACK message{.attacker_id = Instance_id, .attack_speed = Nature[NatureType::attackSpeed]};
  ObjectAngle = target->Position - Position;
  message.damage_list.push_back(GetFinalDamagePacket(target));
  BroadCastNearby(message);
}

// The order matters: the roll comes after the BEFORE call, and the hit and crit calls need the
// damage that CalcDamage settled. AttackTarget sends the record that comes out.
PKS_ZC_DAMAGE FieldObject::GetFinalDamagePacket(Ptr<FieldObject> target) {
  IntegrationManager::SCP_BATTLE_ATTACK_BEFORE(this, target);
  const DamageRecord roll = IntegrationManager::SCP_BATTLE_DAMAGE(this, target, false, true);
  PKS_ZC_DAMAGE record = CalcDamage(target, ResultOf(roll), roll.damage, roll.is_critical);
  target->HIT_DAMAGE = record.damage;
  IntegrationManager::SCP_BATTLE_HIT(this, target, record.damage);
  IntegrationManager::SCP_BATTLE_CRIT(this, target, record.damage, record.is_critical);
  // CalcDamage only worked out the health in advance. This replaces its figure with what the
  // target has after the hit and crit calls.
  record.hp_result = target->Nature[NatureType::CAL_HP];
  IntegrationManager::SCP_BATTLE_ATTACK_AFTER(this, target);
  return record;
}

// Works out the result of a blow without changing the target's health. A blocked or dodged blow
// leaves the health figure as it is and can't become DEAD.
PKS_ZC_DAMAGE FieldObject::CalcDamage(Ptr<IFieldObject> target, RESULT kind, int damage, bool critical) {
  int hp = target->Nature[NatureType::CAL_HP];
  if (kind != RESULT::BLOCKED && kind != RESULT::DODGE) {
    // The subtraction is done in 64 bits so that it can't overflow. With 100 health and 150 damage
    // it gives -50, which is raised to 0 and makes the result DEAD.
    hp = Saturate(std::max<std::int64_t>(0, std::int64_t{hp} - damage));
    if (hp == 0) kind = RESULT::DEAD;
  }
  // After a deadly blow the attacker lets go of its target if that is the unit that dies, or if it
  // has no target that can be found. A target that still exists elsewhere is kept.
  if (kind == RESULT::DEAD && (!GetTarget() || TargetId == target->Instance_id)) ReleaseTarget();
  return {.target_id = target->Instance_id, .type = kind, .is_critical = critical, .damage = damage, .hp_result = hp};
}

void FieldObject::CalcHit(TYPE attackerKind, int attackerId, int damage) {
  if (IsState_Dead() || m_currentState == CharacterState::DEAD || isInvincible) return;  // one dies only once
  // Negative damage counts as 0, so a hit can't heal.
  AddHP(-std::max(0, damage));
  BindPacketInfo();
  SetAttackerIds(attackerKind, attackerId);
  if (IsAlive()) {
    // Each attacker is noted once, and only for a blow that the unit survives. The one who kills
    // it goes to SetKillerId instead.
    if (!part_id.Contains(attackerId)) part_id.push_back(attackerId);
    return;
  }
  SetKillerId(attackerKind, attackerId);
  // A unit that dies in flight isn't put into the DEAD state here. It only gets the mark, and
  // CheckVictCond is called at once.
  if (m_currentState == CharacterState::KNOCKFLY || m_state == CharacterState::KNOCKFLY) {
    IsKnockFlyDeath = true;
    CheckVictCond();
  } else {
    ChangeState(CharacterState::DEAD, false);
    OnDeadBegin();
  }
}

// The unit's own delay is the base. A buff adds nothing, a plain attack adds "hitDelay" from the
// attacker's row in the table "Action", and a skill adds its impact time, or nothing if the skill
// isn't found.
float FieldObject::HitDelay(Ptr<FieldObject> attacker, DamageType kind) {
  const float own = GetHitDelayTime();
  if (kind == DamageType::Buff) return own;
  if (kind == DamageType::Attack)
    return own + DataListManager::inst.GetData("Action", attacker->GetDataString("type")).GetFloat("hitDelay");
  auto skill = SkillLibrary::GetSkill(attacker->SkillId);
  return skill ? own + skill->ImpactTime() : own;
}

// Tells the buffs after each call, even if the value is the same. A handler that changes health
// comes back through here, so it needs a condition that ends the chain.
void FieldObject::SetHP(int hp) {
  Nature.Set(NatureType::CAL_HP, hp);
  BuffApply(BattleEvent::onChangeHp);
}

void FieldObject::AddHP(int delta) {
  // Adds in 64 bits and keeps the result between 0 and the maximum. With a maximum of 100, 90 plus
  // 20 gives 100, and 30 minus 50 gives 0.
  const std::int64_t hp = std::int64_t{Nature[NatureType::CAL_HP]} + delta;
  SetHP(Saturate(std::min<std::int64_t>(Nature[NatureType::PRO_MAX_HP], std::max<std::int64_t>(0, hp))));
}

float FieldObject::GetHPRatio() const {
  return Div(static_cast<float>(Nature[NatureType::CAL_HP]), static_cast<float>(Nature[NatureType::PRO_MAX_HP]));
}

void FieldObject::BroadCastHP() {
  BroadCastNearby(PKS_ZC_CHARACTER_HP{
      .instance_id = Instance_id, .max_hp = Nature[NatureType::PRO_MAX_HP], .hp = Nature[NatureType::CAL_HP]});
}

void FieldObject::CreatPKS(int skillId, TYPE, int attackerId, TYPE, int targetId, int damage, int buffId) {
  Guarded("damage of a buff", [&] {
    PKS_ZC_CHARACTER_BUFFDAMAGE message{.skill_id = skillId, .buff_id = buffId};
    CreateBuffDamage(attackerId, targetId, damage, message);
  });
}

void FieldObject::CreateBuffDamage(int attackerId, int targetId, int damage, PKS_ZC_CHARACTER_BUFFDAMAGE& message) {
  auto attacker = GetNearbyFieldObject(TYPE::ALL, attackerId), target = GetNearbyFieldObject(TYPE::ALL, targetId);
  // If either unit can no longer be found nearby, there is neither damage nor a message.
  if (!attacker || !target) return;
  message.attacker_id = attackerId;
  // Read before the hit, so the message tells whether the target was invincible when it was
  // struck. Death, checked afterwards, overrides it.
  RESULT kind = target->isInvincible ? RESULT::BLOCKED : RESULT::NONE;
  target->OnHit(attacker, damage, DamageType::Buff);
  target->BroadCastHP();
  if (!target->IsAlive()) kind = RESULT::DEAD;
  message.damage_list.push_back(
      {.target_id = targetId, .type = kind, .damage = damage, .hp_result = target->Nature[NatureType::CAL_HP]});
  BroadCastNearby(message);
}

// Only reports healing, so the health must have been raised before. The health sent is that of
// this unit, so call it on the one that was healed.
void FieldObject::CreatPKSAddHp(int skillId, int attackerId, int instanceId, int addedHp, int buffId) {
  PKS_ZC_CHARACTER_BUFFDAMAGE message{.attacker_id = attackerId, .skill_id = skillId, .buff_id = buffId};
  message.damage_list.push_back(
      {.target_id = instanceId, .type = RESULT::ADDHP, .damage = addedHp, .hp_result = Nature[NatureType::CAL_HP]});
  BroadCastNearby(message);
}

PKS_ZC_NATURELIST FieldObject::Packet_Nature() const {
  PKS_ZC_NATURELIST message{.InstanceId = Instance_id};
  for (int key = 1; key <= NATURE_TYPES; ++key) message.list.push_back({.key = key, .value = Nature.GetValue(key)});
  return message;
}

void FieldObject::UpdateMaxHP() {
  constexpr int MaxHp = static_cast<int>(NatureType::PRO_MAX_HP), Hp = static_cast<int>(NatureType::CAL_HP);
  const int most = Nature.GetValue(MaxHp);
  PKS_ZC_NATURELIST message{.InstanceId = Instance_id};
  message.list.push_back({.key = MaxHp, .value = most});
  // Lowers health to a reduced maximum but never raises it. With 120 health and a maximum of 100,
  // both values are sent as 100; with 80 health only the maximum is sent. The value is written
  // directly, so onChangeHp isn't raised.
  if (Nature.GetValue(Hp) > most) {
    Nature.SetValue(Hp, most);
    message.list.push_back({.key = Hp, .value = most});
  }
  BroadCastNearby(message);
}

}  // namespace local_server

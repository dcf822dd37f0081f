/*
 * Runs one monster, from its table row to its removal from the map. Init must come first, as it
 * supplies the map, the states, the skill and the limits that the tick works with. Update then
 * advances skill, buffs and the current state before OnUpdate chooses between waiting, casting,
 * attacking and searching. These choices share mLastAtkTime, which spaces them out, and AIState,
 * which keeps a target from being set again while one is being dealt with. Hits arrive through
 * OnHit and can turn the monster to the attacker, and at death the rewards go to the player behind
 * the killer.
 */
#include "battle/local_server/monster.h"

#include "base/clock.h"
#include "battle/local_server/field_states.h"
#include "battle/local_server/monster_regen.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/server_entry.h"
#include "battle/local_server/server_field_map.h"
#include "battle/local_server/skill_library.h"
#include "battle/rules/integration_manager.h"
#include "config/data_list_manager.h"

namespace local_server {

using Util::CharacterState;
using Util::TYPE;

void Monster::Init(int instanceId, ServerFieldMap& map, Row row, Ptr<MonsterRegen> generator) {
  Uid = Instance_id = instanceId;
  CurrentMap = &map;
  Random = map.Random;
  m_row = row;
  Generator = generator;
  m_level = row.GetInt("level");
  m_radius = row.GetFloat("Radius");
  IsBoss = row.GetInt("IsBoss") == 1;
  // Anything but the exact text TRUE, an empty cell included, switches the ability off. NeedReturn
  // below works the other way round: only FALSE switches it off.
  m_isNotHit = row.Get("CanHit") != "TRUE";
  m_isNotKnockFly = row.Get("CanKnockFly") != "TRUE";
  m_hitTime = DataListManager::inst.GetData("Action", row.Get("type")).GetFloat("onHitAnimTime");
  InitFSM();

  SkillId = row.GetInt("Skill");
  skill = SkillLibrary::GetSkill(SkillId);
  BindBuff();
  IntegrationManager::SCP_MON_BIND_STAT(*this);

  m_searchRange = row.GetFloat("SearchRange");
  // A patrol range under 1 is replaced: 0.5 becomes 4, while 6 stays 6.
  PatrolRange = row.GetFloat("Patrol") < 1 ? 4 : row.GetFloat("Patrol");
  mReviveTime = row.GetFloat("ReviviTime");
  // With a positive time the monster starts out appearing, and OnUpdate makes no decisions until
  // Appear clears the flag.
  Revive = mReviveTime > 0;
  mAttackFrequence = row.GetFloat("AtkFrequence");
  NeedReturn = row.Get("NeedReturn") != "FALSE";
  // Minus infinity makes any elapsed time infinitely long, so the first tick is neither skipped as
  // too early nor held back by the attack frequency.
  mLastAtkTime = mLastUpdateTime = -std::numeric_limits<double>::infinity();

  const bool isBox = row.Get("Race") == "Box";
  const auto isNothing = [&](const char* column) { return row.GetInt(column) == 0 || row.GetInt(column) == -7; };
  if (isBox || isNothing("BasicSPD")) SetNotMove(Forever);
  if (isBox || isNothing("PRO_ATK")) SetNotAttack(Forever);
  RewardList = ServerEntry::inst().TakeRewards(row.ID());
}

void Monster::InitFSM() {
  for (auto kind : {CharacterState::IDLE, CharacterState::RUN, CharacterState::CHASE, CharacterState::ATTACK,
                    CharacterState::RETURN, CharacterState::DEAD, CharacterState::SKILL, CharacterState::KNOCKFLY,
                    CharacterState::HIT})
    AddState(kind, MakeState(kind));
  // Comes after the loop, so that the state to enter has already been added.
  ChangeState(CharacterState::IDLE, false);
}

void Monster::Update(double dt) {
  // The caller counts in milliseconds, the rest in seconds: 50 becomes 0.05.
  const float seconds = static_cast<float>(dt * 0.001);
  StartTick(seconds);
  OnUpdateSkill(seconds);
  OnUpdateBuff(seconds);
  UpdateFSM(seconds);
  OnUpdate(seconds);
}

void Monster::OnUpdate(float dt) {
  // Stands before the early returns, so the taunt's time also runs while no player is on the map.
  CheckSarcasmTime(dt);
  if (CurrentMap->PcList.Empty()) return;
  const double now = Clock::Current().Seconds();
  // A call within 0.01 seconds of the last one is dropped, and its dt doesn't count towards the
  // skill's cooldown.
  if (now - mLastUpdateTime <= 0.01) return;
  mLastUpdateTime = now;

  if (skill) {
    // The flag is raised in the tick after the total has passed CoolTime, and stays up until
    // PlaySkill lowers it. Counting stops meanwhile.
    if (skillTotalCoolTime > skill->CoolTime) NeedPlaySkill = true;
    else skillTotalCoolTime += dt;
    PlayingSkillAnimTime = IsPlayingSkill() ? PlayingSkillAnimTime - dt : 0;
  }
  if (Revive) Appear(dt);
  // Revive is asked again because Appear may just have cleared it; the monster then acts within
  // this same tick.
  if (Revive || IsState_Dead()) return;

  // Measured from the last blow, cast or newly found target. With a frequency of 2, more than two
  // seconds must have passed.
  const bool mayDecide = now - mLastAtkTime > mAttackFrequence;
  auto target = Of(GetTarget());
  if (target && !target->IsState_Dead()) Fight(target, mayDecide);
  else if (mayDecide) CheckNeedAttack(dt);
}

void Monster::Appear(float dt) {
  // The flag falls one tick after the time is full: from 0, with a time of 1 and ticks of 0.5,
  // that is the third call.
  if (borntime < mReviveTime) borntime += dt;
  else Revive = false;
}

void Monster::Fight(Ptr<FieldObject> target, bool mayDecide) {
  const bool isBusy = State() == CharacterState::ATTACK || State() == CharacterState::KNOCKFLY ||
                      State() == CharacterState::HIT || IsPlayingSkill();
  if (!mayDecide) {
    // It doesn't stand ready for a blow that isn't due yet.
    if (!isBusy && !IsState_Idle() && !IsPlayingAttack()) ChangeState(CharacterState::IDLE, false);
  } else if (CanPlaySkill(*target)) {
    // A skill that is ready takes precedence over starting a normal attack.
    PlaySkill(target);
  } else if (!isBusy && AIState == AI::IDLE) {
    OnSetEnemy(target->type, target->Instance_id);
    AIState = AI::PROCESS;
  }
}

// Looks for a target: after the first second, in every tick until it finds one.
bool Monster::CheckNeedAttack(float dt) {
  constexpr float m_searchTickTime = 1;
  if ((!IsState_Idle() && State() != CharacterState::RUN) || IsPlayingSkill()) return false;
  if (m_searchRange <= 0) {
    // A monster without a search range never looks for a target itself, and lets go of the one it
    // has.
    ReleaseTarget();
    return false;
  }
  m_elapsedSearchTickTime += dt;
  if (m_elapsedSearchTickTime < m_searchTickTime) return false;
  auto found = CurrentMap->GetMonsterTarget(Position, m_searchRange, 5);
  if (!found) return false;
  // A target is already being dealt with, so the new one is reported but not set, and the timers
  // keep running.
  if (AIState != AI::IDLE) return true;
  OnSetEnemy(found->type, found->Instance_id);
  // Makes the monster wait a full attack interval before Fight may decide anything about the new
  // target.
  mLastAtkTime = Clock::Current().Seconds();
  m_elapsedSearchTickTime = 0;
  AIState = AI::PROCESS;
  return true;
}

bool Monster::CanPlaySkill(const FieldObject& target) const {
  if (!skill || !NeedPlaySkill || !CheckRange(*skill, Position, target.Position)) return false;
  if (IsState_Idle()) return true;
  const float reach = static_cast<float>(Nature[NatureType::attackRange]) * 0.1f;
  // While attacking, it casts only at a target beyond its normal reach. The attribute is in
  // tenths: 25 gives a reach of 2.5.
  return IsState_Attack() && !IsInRange(const_cast<FieldObject*>(&target), reach);
}

void Monster::PlaySkill(Ptr<FieldObject> target) {
  const KillParam aim = GetMonsterKillParam(*this, *skill, *target);
  skill->Level = 1;
  CastSkill(skill, target->type, aim.angle, aim.input, Instance_id, aim.targetId, CastBy::Unit);
  // Both this and the flag below need resetting: with the flag still up, CanPlaySkill would allow
  // another cast without any cooldown.
  skillTotalCoolTime = 0;
  PlayingSkillAnimTime = skill->CastingTime;
  NeedPlaySkill = false;
  mLastAtkTime = Clock::Current().Seconds();
}

KillParam GetMonsterKillParam(const FieldObject& caster, const Skill& skill, const FieldObject& target) {
  const bool isOnItself = skill.Start == Skill::StartType::This ||
                          (skill.Start == Skill::StartType::Position && skill.SkillData.Get("Buff1") == "This");
  if (isOnItself) return {0, caster.ObjectAngle, caster.Position};
  // The second value is the way from caster to target in full length: from (2, 1) to (5, 1) it is
  // (3, 0). A skill on the caster itself has target id 0 and keeps the caster's own angle.
  return {target.Instance_id, target.Position - caster.Position, target.Position};
}

void Monster::BindPacketInfo() {
  // Only the first call records the place, so later calls can't shift BeginPosition.
  if (m_hasPlace) return;
  BeginPosition = Position;
  m_hasPlace = true;
}

void Monster::OnAttack(Ptr<FieldObject> target) {
  if (!target || target->IsState_Dead()) return;
  // Set only for a living target; a blow that finds none doesn't start the interval anew.
  mLastAtkTime = Clock::Current().Seconds();
  ChangeState(CharacterState::IDLE, false);
  AttackTarget(target);
}

void Monster::OnHit(Ptr<IFieldObject> unit, int damage, DamageType kind) {
  if (damage == 0 || IsState_Dead()) return;
  auto attacker = Of(unit);
  const bool isReady = !IsPlayingSkill() && !Revive;
  // Only an idle monster that can be hit flinches, and it takes the attacker as its target.
  // Otherwise CheckEncounter decides whether to turn.
  if (isReady && IsState_Idle() && !IsNotHit()) {
    HitDelayTime = HitDelay(attacker, kind);
    TargetId = attacker->Instance_id;
    TargetType = attacker->type;
    if (damage > 0) ChangeState(CharacterState::HIT, false);
  } else if (isReady) {
    CheckEncounter(attacker);
  }
  // Reached also during a skill or while appearing: these hold back the reaction, not the damage.
  CalcHit(attacker->type, attacker->Instance_id, damage);
}

// It turns to another attacker who is near enough, unless a taunt binds it.
void Monster::CheckEncounter(Ptr<FieldObject> attacker) {
  // Passing 0 asks about the taunt without letting any of its time go by.
  if (!IsAlive() || IsKnockFlyDeath || !CheckSarcasmTime(0)) return;
  if (State() == CharacterState::ATTACK || State() == CharacterState::RETURN) {
    auto target = GetTarget();
    if (!target || target == attacker) return;
    // If the current target's value is 9, an attacker with 36 or more is too far away to be worth
    // turning to. Outside ATTACK and RETURN this comparison isn't made.
    if (Vec2::GetRangePower(Position, attacker->Position) >= 4 * Vec2::GetRangePower(Position, target->Position))
      return;
  }
  SetEnemy(attacker->type, attacker->Instance_id);
}

void Monster::OnDeadBegin() {
  auto killer = GetNearbyFieldObject(KillerType, Killer_Id);
  if (!killer) return;
  const bool isServant = KillerType == TYPE::DERIVE || KillerType == TYPE::PET || KillerType == TYPE::APC;
  // A servant's kill counts for its owner, who may be missing or no player; then nothing is
  // dropped.
  if (isServant) killer = killer->Owner;
  if (killer && killer->type == TYPE::PC) DropRewards(static_cast<PlayerChar&>(*killer));
}

void Monster::DropRewards(PlayerChar& player) {
  PKS_ZC_REWARD message{.OwnerId = player.Instance_id, .TargetId = Instance_id};
  for (auto [id, count] : RewardList) {
    // The two lists run in parallel: an id and its count share the same index.
    message.RewardId.push_back(id);
    message.RewardNum.push_back(count);
  }
  player.BroadCastNearby(message);
}

void Monster::OnDead() {
  if (CurrentMap) CurrentMap->RemoveMonster(Instance_id);
}

PKS_ZC_MONSTER_SIMPLE_INFO Monster::GetSimpleInfo(bool isBorn) const {
  PKS_ZC_MONSTER_SIMPLE_INFO info{.isBorn = isBorn};
  info.monsterInfo = PKS_ZC_MONSTER_INFO{
      .instance_id = Instance_id,
      .type_id = m_row.ID(),
      .hp = Nature[NatureType::CAL_HP],
      .hp_max = Nature[NatureType::PRO_MAX_HP],
      .angle = Generator ? Generator->RegenAngle : 0,
      .pos = PKS_ZC_VEC2{.x = Position.x, .y = Position.y},
  };
  // Must follow the assignment above, which replaces monsterInfo as a whole and would wipe out
  // anything written into it earlier.
  DescribeMove(info);
  return info;
}

}  // namespace local_server

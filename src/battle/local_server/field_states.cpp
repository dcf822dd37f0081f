/*
 * Drives a unit through its states, from idling and running to attacking, casting, flying and
 * dying. ChangeState merely notes a request; the next UpdateFSM ends the old state, starts the new
 * one and updates it in the same tick. The states work on the unit they belong to and share its
 * target, destination, movetype and IsMove, so each has to leave these fit for the one that
 * follows. State objects are used again and again, which is why Start sets their timers and flags
 * anew. InitFSM gives a unit its common states; the way home must be added with AddState.
 */
#include "battle/local_server/field_states.h"

#include "base/number.h"
#include "battle/local_server/monster.h"
#include "battle/local_server/skill_library.h"
#include "config/data_list_manager.h"

namespace local_server {

using Util::CharacterState;
using Util::TYPE;

namespace {

// The kind is checked first because static_cast checks nothing. The unit itself must not be null.
Ptr<Monster> AsMonster(Ptr<FieldObject> unit) {
  return unit->type == TYPE::MONSTER ? static_cast<Monster*>(unit.Get()) : nullptr;
}

// Idle and wait: nothing happens until another state is requested.
class State_Idle : public IServerFsm {};

// Goes to the destination, as a walk or a charge. A new destination during the run is taken up in
// the next update, but a move message follows only if the last is at least 0.2 seconds old.
class State_Run : public IServerFsm {
  float m_syncElapsedTime = 0;
  static constexpr float m_tick = 0.2f;  // between two move messages

  bool IsCharge() const { return character->movetype == FieldObject::MoveType::CHARGE; }
  float Scale() const { return IsCharge() ? character->ChargeSpeedScale : 1; }

  void Start(CharacterState) override {
    character->OnMoveStart(Scale());
    // A charge heads for a point, so the target is dropped before the clients are told.
    if (IsCharge()) character->ReleaseTarget();
    character->BroadCastMove();
    m_syncElapsedTime = 0;
  }
  void Update(float dt) override {
    m_syncElapsedTime += dt;
    if (character->CheckDestination()) {
      character->OnMoveStart(Scale());
      if (m_syncElapsedTime >= m_tick) {
        m_syncElapsedTime = 0;
        character->BroadCastMove();
      }
    }
    if (character->OnMove(dt)) character->ChangeState(CharacterState::IDLE, false);
  }
  // From here on RoomAt counts the unit where it stands and no longer where it was heading.
  void End(CharacterState) override { character->IsMove = false; }
};

// Walks up to the target until the gap between their edges is at most 1.3, then idles. The way
// leads to where the target stood when it was set; it doesn't follow each step of the target.
class State_Chase : public IServerFsm {
  float m_syncElapsedTime = 0;
  static constexpr float m_tick = 0.2f, m_range = 1.3f, m_switchSmallPathTime = 1;
  bool m_useSmallPath = false;
  float m_totalDuringTime = 0;

  void Start(CharacterState) override {
    auto target = character->GetTarget();
    if (target && !character->IsInRange(target, m_range)) {
      character->SetDestination(target->Position);
      character->OnMoveStart(1);
      character->BroadCastMove();
    }
    m_useSmallPath = character->IsInSmallGrid();
    m_totalDuringTime = 0;
  }
  void Update(float dt) override {
    auto target = character->GetTarget();
    if (!target || character->IsInRange(target, m_range)) {
      character->ChangeState(CharacterState::IDLE, false);
      return;
    }
    m_syncElapsedTime += dt;
    m_totalDuringTime += dt;
    if (character->CheckDestination()) {
      character->SetDestination(target->Position);
      character->OnMoveStart(1);
      if (m_syncElapsedTime >= m_tick) {
        m_syncElapsedTime = 0;
        character->BroadCastMove();
      }
    }
    // Once in a chase, after a second at the earliest, the way is aimed anew at the target's
    // present place. A chase that began in the small grid skips this.
    if (!m_useSmallPath && m_totalDuringTime >= m_switchSmallPathTime && character->IsInSmallGrid()) {
      character->SetDestination(target->Position);  // the new way is taken in the next tick
      m_useSmallPath = true;
    }
    if (character->OnMove(dt)) character->ChangeState(CharacterState::IDLE, false);
  }
  void End(CharacterState next) override {
    // An attack or a skill goes on with the same target, so it is kept for them.
    if (next != CharacterState::ATTACK && next != CharacterState::SKILL) character->ReleaseTarget();
    character->IsMove = false;
  }
};

// Each update does one of four things: wait for the next blow, give up a lost target, strike, or
// move closer. A unit within range still moves if it stands in another and a better place is free.
class State_Attack : public IServerFsm {
  float m_syncElapsedTime = 0;
  static constexpr float m_tick = 0.3f;  // between two new ways
  float m_range = 1;
  bool m_isMoving = false;

  // The attribute counts in tenths: 15 means a range of 1.5.
  float Range() const { return static_cast<float>(character->Nature[NatureType::attackRange]) * 0.1f; }
  void HeadFor(const FieldObject& target) { character->SetDestination(character->PlaceAt(target, m_range)); }

  void Start(CharacterState) override {
    // Counts as moving even when already in range, so the first blow too is preceded by a stop
    // message.
    m_isMoving = true;
    // A full counter lets the first new way start without waiting.
    m_syncElapsedTime = m_tick;
    m_range = Range();
    auto target = FieldObject::Of(character->GetTarget());
    if (!target || character->IsInRange(target, m_range) || character->movetype != FieldObject::MoveType::COMMON)
      return;
    HeadFor(*target);
    character->OnMoveStart(1);
    character->BroadCastMove();
    // Marks the way as taken: Follow gives a monster a new one only when AIState is IDLE again.
    if (auto monster = AsMonster(character)) monster->AIState = Monster::AI::PROCESS;
  }

  void Update(float dt) override {
    // Between two blows the unit neither moves nor checks its target. With an interval of 2 and a
    // blow at 9, updates before 11 end here. The second condition keeps the gate open while the
    // unit's clock is younger than one interval.
    if (!character->IsPlayingAttack() && character->Time_Total >= character->AttackInterval()) return;
    auto target = FieldObject::Of(character->GetTarget());
    if (!target || target->IsState_Dead()) LoseTarget(target);
    else if (character->IsInRange(target, m_range) && !character->NeedsRoom(*target, m_range)) Strike(target);
    else Follow(target, dt);
  }

  void Strike(Ptr<FieldObject> target) {
    if (m_isMoving) {  // it stops first, and strikes in the next tick
      m_isMoving = character->IsMove = false;
      character->BroadCastStop();
      return;
    }
    character->ObjectAngle = character->Position.GetAngle(target->Position.x, target->Position.y);
    // The interval to the next blow counts from here, whatever OnAttack does.
    character->Time_LastAttack = character->Time_Total;
    character->OnAttack(target);
    // The range may have changed with the unit's attributes, so it is read again after each blow.
    m_range = Range();
  }

  // Heading home goes before following. A charge or a flight isn't given a new way, it just moves
  // on.
  void Follow(Ptr<FieldObject> target, float dt) {
    auto monster = AsMonster(character);
    if (monster && CheckReturn(*monster)) {
      character->ChangeState(CharacterState::RETURN, false);
      return;
    }
    if (character->movetype == FieldObject::MoveType::COMMON) {
      m_isMoving = true;
      if (!monster) {
        // The destination is renewed in each update, but MoveToRange starts a way at most every
        // 0.3 seconds.
        HeadFor(*target);
        MoveToRange(dt, false);
      } else if (monster->AIState == Monster::AI::IDLE) {
        HeadFor(*target);
        MoveToRange(dt, true);
        monster->AIState = Monster::AI::PROCESS;
      }
    }
    character->OnMove(dt);
  }

  // A monster that has to return turns on the owner if it lost a servant, and otherwise goes home.
  // Any other unit idles and tells the clients that it stopped.
  void LoseTarget(Ptr<FieldObject> target) {
    if (auto monster = AsMonster(character); monster && monster->NeedReturn) {
      const bool isServant =
          target && (target->type == TYPE::DERIVE || target->type == TYPE::PET || target->type == TYPE::APC);
      if (isServant && target->Owner) character->SetEnemy(TYPE::PC, target->Owner->Instance_id);
      else character->ChangeState(CharacterState::RETURN, false);
      return;
    }
    character->ChangeState(CharacterState::IDLE, false);
    character->BroadCastStop();
  }

  void MoveToRange(float dt, bool now) {
    m_syncElapsedTime += dt;
    if (m_syncElapsedTime < m_tick && !now) return;
    // Starts again even when there is no new destination, so the next look is a full period away.
    m_syncElapsedTime = 0;
    if (!character->CheckDestination()) return;
    character->OnMoveStart(1);
    character->BroadCastMove();
  }

  // Distance against square: a leash of 4 lets the monster go 16 units far.
  static bool CheckReturn(const Monster& monster) {
    return monster.NeedReturn &&
           Vec2::GetRange(monster.Position, monster.BeginPosition) >= monster.PatrolRange * monster.PatrolRange;
  }

  void End(CharacterState next) override {
    if (next == CharacterState::SKILL) return;
    // A pet forgets its target here, a player does so unless it goes on to chase. Other units keep
    // theirs.
    if (character->type == TYPE::PET || (character->type == TYPE::PC && next != CharacterState::CHASE))
      character->ReleaseTarget();
  }
};

// Keeps the unit busy for the time of its animation. CastSkill has dealt the hits itself; what is
// left for this state is the waiting and, for a charge, the move.
class State_Skill : public IServerFsm {
  bool m_isCharge = false, mHasSendCharge = false;
  Vec2 mChargeDestPos;
  float mSpeedScale = 0;
  Ptr<IFieldObject> target;
  float charge_wait_time = 0.5f, playSkillTime = 0;

  void Start(CharacterState) override {
    character->IteratorDeal();
    auto skill = SkillLibrary::GetSkill(character->SkillId);
    m_isCharge = skill && skill->IsCharge();
    // Without a known skill the time is 0, and the first update asks for idle.
    playSkillTime = skill ? skill->HoldTime : 0;
    if (!m_isCharge) return;

    mHasSendCharge = false;
    const Row special = DataListManager::inst.GetData("SkillSpecial", skill->Id);
    charge_wait_time = special ? special.GetFloat("PreAnimTime") : 0.5f;
    if (auto logged = character->GetSkillTargetId(skill->Id); logged && logged->targetUid != 0)
      target = character->GetNearbyFieldObject(logged->targetType, logged->targetUid);
    if (!target) {  // no target now, nor in the last charge
      character->ChangeState(CharacterState::IDLE, false);
      return;
    }
    // A charge lasts longer by its wait: a HoldTime of 1 and a wait of 0.5 make 1.5 seconds.
    playSkillTime += charge_wait_time;
    // The end already told to the clients goes first; otherwise it is worked out from where the
    // two stand now.
    mChargeDestPos = character->ChargeDestination.value_or(EndOfCharge(*character, *skill, *FieldObject::Of(target)));
    mSpeedScale = character->ChargeSpeedScale;
  }

  void Update(float dt) override {
    // The times are checked before they are reduced. With a wait of 0.5 and ticks of 0.25 the
    // charge is sent in the fourth update, the first to find the wait below 0.
    if (playSkillTime <= 0) character->ChangeState(CharacterState::IDLE, false);
    else if (m_isCharge && !mHasSendCharge && charge_wait_time < 0) SendCharge();
    playSkillTime -= dt;
    charge_wait_time -= dt;
  }

  void SendCharge() {
    mHasSendCharge = true;
    character->SetDestination(mChargeDestPos, FieldObject::MoveType::CHARGE);
    // For the battle the unit is at the end at once; the way there is for the clients to show.
    character->Position = mChargeDestPos;
    character->OnMoveStart(mSpeedScale);
    character->BroadCastMove();
  }

  void End(CharacterState next) override {
    // A charge cut short during its wait is still carried out, as the clients already know its
    // end.
    if (m_isCharge && !mHasSendCharge && target) SendCharge();
    if (character->type == TYPE::PC && (next == CharacterState::IDLE || next == CharacterState::RUN))
      character->ReleaseTarget();
    charge_wait_time = 0;
    // Left in place, it would become the end of the next charge.
    character->ChargeDestination.reset();
    // With another movetype the attack state would set out on no new way.
    character->movetype = FieldObject::MoveType::COMMON;
  }
};

// The delay is read once, at the start. A further hit restarts it only through a forced change,
// since ChangeState ignores a plain request for the running state.
class State_OnHit : public IServerFsm {
  float mWaitTime = 0;
  void Start(CharacterState) override { mWaitTime = character->GetHitDelayTime(); }
  void Update(float dt) override {
    if (mWaitTime > 0) mWaitTime -= dt;
    if (mWaitTime <= 0) character->ChangeState(CharacterState::IDLE, false);
  }
};

// Waits for the delay, puts the unit at its landing place and then lets the flight time pass. The
// place is taken in Start, so a destination ordered later doesn't bend the flight.
class State_KnockFly : public IServerFsm {
  float mKeepTime = 0, mWaitTime = 0, mDuration = 0;
  Vec2 mDest;
  bool mHasSent = false;

  void Start(CharacterState) override {
    if (character->KnockFlyDelayTime > 0) mWaitTime = character->KnockFlyDelayTime;
    mKeepTime = 0;
    mDest = character->KnockFlyDestination;
    mDuration = character->KnockFlyTime;
    mHasSent = false;
  }
  void Update(float dt) override {
    if (mWaitTime > 0) {
      mWaitTime -= dt;
      return;
    }
    // Sent once, in the first update after the delay.
    if (mKeepTime == 0 && !mHasSent) SendFlight();
    if (mKeepTime >= character->KnockFlyTime) character->ChangeState(CharacterState::IDLE, false);
    else mKeepTime += dt;
  }
  void SendFlight() {
    mHasSent = true;
    character->SetDestination(mDest, FieldObject::MoveType::KNOCK_FLY);
    // The unit counts as landed from the moment it is sent flying.
    character->Position = mDest;
    character->OnMoveStart(1);
    character->SetMoveDurationTime(mDuration);
    character->BroadCastMove();
  }
  void End(CharacterState next) override {
    // SendFlight below sets a destination of its own, so a run ordered meanwhile has to be saved
    // before it.
    const Vec2 ordered = character->Destination;
    const bool isWayOfClient = character->FindPathInClient;
    // A flight ended during its delay still takes place.
    if (!mHasSent) SendFlight();
    character->movetype = FieldObject::MoveType::COMMON;
    if (next == CharacterState::RUN) {  // its way begins where it has landed
      character->SetDestination(ordered);
      character->FindPathInClient = isWayOfClient;
    }
    if (!character->IsKnockFlyDeath) return;
    // CheckChangeState reads the request after End, so the unit passes from flight to death within
    // the same step.
    character->ChangeState(CharacterState::DEAD, false);  // whatever was requested
    character->OnDeadBegin();
  }
};

// Calls OnDead once, two seconds after the death began. The flag prevents repeats in later
// updates.
class State_Dead : public IServerFsm {
  static constexpr float m_delay_time = 2;
  bool m_is_process_dead = false;

  void Start(CharacterState) override { m_is_process_dead = false; }
  void Update(float) override {
    if (m_is_process_dead || ElapsedTime < m_delay_time) return;
    m_is_process_dead = true;
    character->OnDead();
  }
};

// A monster walks home and heals on the way.
class State_Return_Monster : public IServerFsm {
  float m_elapsed_recovery_time = 0;
  static constexpr float m_recovery_tick = 2, m_recovery_rate = 0.3f, m_speed_scale = 3;

  void Start(CharacterState) override {
    // Starts half full: the first healing comes after 1 second, the following ones every 2
    // seconds.
    m_elapsed_recovery_time = m_recovery_tick * 0.5f;
    character->SetDestination(character->BeginPosition);
    character->OnMoveStart(m_speed_scale);
    character->BroadCastMove();
    if (auto monster = AsMonster(character)) monster->AIState = Monster::AI::PROCESS;
  }
  void Update(float dt) override {
    m_elapsed_recovery_time += dt;
    // Read before the healing, so health that becomes full in this update is noticed in the next.
    const int most = character->Nature[NatureType::PRO_MAX_HP], hp = character->Nature[NatureType::CAL_HP];
    if (m_elapsed_recovery_time >= m_recovery_tick) {
      m_elapsed_recovery_time = 0;
      if (hp < most) {
        // Of 1000 at most, each step gives 300: 500 becomes 800, then 1000 and not 1100.
        character->SetHP(Saturate(std::min<double>(most, hp + std::floor(most * double(m_recovery_rate)))));
        character->BroadCastHP();
      }
    }
    // OnMove must stay on the left, or a wounded monster would not walk until healed. It idles
    // once it is both home and at full health.
    if (character->OnMove(dt) && hp == most) character->ChangeState(CharacterState::IDLE, false);
  }
  void End(CharacterState) override {
    character->ReleaseTarget();
    // With its attackers forgotten, the monster begins its next fight afresh.
    character->AttackerIds.clear();
  }
};

}  // namespace

// A charge ends in front of the target's body, wide for a boss, but near enough for the next blow to reach.
Vec2 EndOfCharge(const FieldObject& caster, const Skill& skill, const FieldObject& target) {
  constexpr float Room = 1, Reach = 1.6f;
  const Row special = DataListManager::inst.GetData("SkillSpecial", skill.Id);
  const float least = special ? special.GetFloat("DisToTarget") : 1.5f;
  // Without a row, a radius of 0.5 gives 1.5 and a radius of 2 gives 1.6, where Reach cuts off 3.
  // A larger DisToTarget goes before both.
  const float apart = std::max(least, std::min(target.radius() + Room, Reach));
  const Vec2 from = caster.Position, to = target.Position;
  const double distance = Vec2::GetRange(from, to), way = distance - apart;
  // From a distance of 5 with 1.5 to keep, the way is 3.5, or 0.7 of the line. A caster already
  // nearer stays where it is, which also keeps a distance of 0 out of the division.
  return way > 0 ? from + (to - from).Change(way / distance) : from;
}

std::unique_ptr<IServerFsm> MakeState(CharacterState kind) {
  switch (kind) {
    case CharacterState::IDLE:
    case CharacterState::WAIT: return std::make_unique<State_Idle>();
    case CharacterState::RUN: return std::make_unique<State_Run>();
    case CharacterState::CHASE: return std::make_unique<State_Chase>();
    case CharacterState::ATTACK: return std::make_unique<State_Attack>();
    case CharacterState::SKILL: return std::make_unique<State_Skill>();
    case CharacterState::HIT: return std::make_unique<State_OnHit>();
    case CharacterState::KNOCKFLY: return std::make_unique<State_KnockFly>();
    case CharacterState::DEAD: return std::make_unique<State_Dead>();
    case CharacterState::RETURN: return std::make_unique<State_Return_Monster>();
  }
  // Kinds without a state here yield null.
  return nullptr;
}

// The machine that runs the states.

void FieldObject::AddState(CharacterState kind, std::unique_ptr<IServerFsm> state) {
  // The unit owns the state, so the pointer back stays good. A state must not be replaced while it
  // runs, as m_fsm points to it.
  state->character = this;
  state->state = kind;
  m_states.at(static_cast<int>(kind)) = std::move(state);
}

void FieldObject::InitFSM() {
  for (auto kind :
       {CharacterState::IDLE, CharacterState::RUN, CharacterState::CHASE, CharacterState::ATTACK, CharacterState::DEAD,
        CharacterState::SKILL, CharacterState::KNOCKFLY, CharacterState::WAIT, CharacterState::HIT})
    AddState(kind, MakeState(kind));
  // Carried out by the first UpdateFSM; until then no state runs.
  ChangeState(CharacterState::IDLE, false);
}

float FieldObject::StateElapsedTime() const { return m_fsm ? m_fsm->ElapsedTime : 0; }

void FieldObject::ChangeState(CharacterState newState, bool isForced) {
  if (newState == CharacterState::RUN && isNotMove) return;
  if (newState == CharacterState::SKILL && isNotSkill) return;
  if (newState == CharacterState::ATTACK && isNotAttack) return;
  // A unit ignores requests for states it was never given, such as RETURN where nobody added it.
  if (!m_states.at(static_cast<int>(newState))) return;
  if (m_currentState == CharacterState::DEAD && !IsAlive()) return;  // nothing calls the dead back
  // A unit killed while being knocked dies at the end of its flight, so nothing may replace the flight.
  if (IsKnockFlyDeath && m_state != CharacterState::KNOCKFLY && m_currentState == CharacterState::KNOCKFLY &&
      newState != CharacterState::DEAD)
    return;
  // An earlier request of the same tick stands when this one is ignored. Force is needed to start
  // the running state over.
  if (m_fsm && newState == m_state && !isForced) return;
  m_isForced_ChangeState = isForced;
  m_currentState = newState;
}

void FieldObject::CheckChangeState() {
  // On the very first step there is no state to end, and IDLE is passed as the previous one.
  const CharacterState previous = m_state;
  if (m_fsm) {
    if (m_currentState == previous && !m_isForced_ChangeState) return;
    m_fsm->OnEnd(m_currentState);  // may request another state, which then comes next
  }
  m_fsm = m_states.at(static_cast<int>(m_currentState)).get();
  if (!m_fsm) return;  // the unit was never given its states
  // Set before OnStart, which may itself make a request: a charge without a target asks for idle
  // there, and that is compared with the new state. The force flag is cleared first for the same
  // reason.
  m_state = m_currentState;
  m_isForced_ChangeState = false;
  m_fsm->OnStart(previous);
}

// A request made during the update waits for the next tick, so at most one change happens in each.
void FieldObject::UpdateFSM(float dt) {
  CheckChangeState();
  if (m_fsm) m_fsm->OnUpdate(dt);
}

}  // namespace local_server

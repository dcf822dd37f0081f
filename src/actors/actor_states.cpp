/*
 * Runs the actor's states, one at a time. ChangeState only notes a wish in m_currentState; the
 * next UpdateFSM ends the state in m_fsm, starts the wished one and updates it. InitFSM must come
 * first, since wishes for states not in m_states are ignored.
 */
#include "actors/actor_states.h"

#include "actors/actor.h"
#include "actors/journeys.h"
#include "actors/states/states.h"
#include "player/actor_info.h"
#include "player/neighborhood.h"

void ActorStates::AddState(CharacterState state, std::shared_ptr<IFsm> fsm) {
  fsm->actor = &me();
  fsm->state = state;
  m_states[state] = std::move(fsm);
}

void ActorStates::InitFSM() {
  Actor_Info& info = *me().Info;
  using enum CharacterState;
  for (auto state : {IDLE, RUN, CHASE, ATTACK, DEAD, SKILL, WRAP, CHARGE, KNOCKFLY, POSE})
    AddState(state, NewState(state));
  if (info.IsMonster() || info.isPc || info.isDerive) {
    AddState(REVIVE, NewState(REVIVE));
    if (info.isPc && info.WrapInfo == Actor_Info::QuestWrapStatus::Process) {
      if (info.mountId == 0 || PLAYER::IsMaskAll) ChangeState(WRAP, true);
      else CharacterManager::StartJourney(CharacterManager::PlayUnmountWrap(me().Info, info.WrapInfo));
      return;
    }
    if (info.IsBorn) return ChangeState(REVIVE, true);
  }
  ChangeState(IDLE, false);
}

void ActorStates::ChangeState(CharacterState newState, bool isForced) {
  // A forced wish holds off unforced ones until it has been carried out; among equals the last
  // wins. Only force can restart the state that already runs.
  if (!m_states.count(newState) || (m_isForced_ChangeState && !isForced)) return;
  if (m_fsm && m_fsm->state == newState && !isForced) return;
  m_isForced_ChangeState = isForced;
  m_currentState = newState;
}

void ActorStates::UpdateFSM(float deltaTime) {
  CheckChangeState();
  if (auto running = m_fsm) running->OnUpdate(deltaTime);  // which may replace m_states
}

void ActorStates::CheckChangeState() {
  CharacterState prevState = State();
  if (auto running = m_fsm) {
    if (running->state == m_currentState && !m_isForced_ChangeState) return;
    Guarded("the end of a state", [&] { running->OnEnd(m_currentState); });  // which may request another one
  }
  // Looked up after OnEnd, so a wish made there is followed at once. m_fsm is set before OnStart,
  // so wishes made there are compared with the new state and wait for the next call.
  auto next = m_states.find(m_currentState);
  if (next == m_states.end()) return;
  auto running = m_fsm = next->second;
  Guarded("the start of a state", [&] { running->OnStart(prevState); });
  m_isForced_ChangeState = false;  // until here a new model's request to stand is ignored
}

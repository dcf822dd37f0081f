/*
 * Plays a gesture from the "Pose" table, chosen by the actor's pose_id. Start looks up the row and
 * SetPhase finds the first phase that has a clip; Update then moves on from the beginning or
 * repeats the middle. The state ends in IDLE when the duration is over or there is nothing to
 * play.
 */
#include "actors/actor.h"
#include "actors/states/states.h"
#include "config/data_list_manager.h"
#include "player/actor_info.h"

namespace {

// A gesture with a beginning, a middle that repeats and an end, each of which may be missing.
class State_Pose final : public IFsm {
  enum PHASE { BEGIN, LOOP, END_ };
  static constexpr const char* Columns[] = {"anim_begin", "anim_loop", "anim_end"};

  void Start(CharacterState) override {
    m_pose_info = DataListManager::inst.GetData("Pose", actor->Info->pose_id);
    if (!m_pose_info) return;
    m_duration = m_pose_info.GetFloat("duration");
    // Dropping the row lets the first Update leave for IDLE, just as when no row was found.
    if (!SetPhase(BEGIN)) m_pose_info = nullptr;
  }
  bool SetPhase(int phase) {
    // Empty columns are passed over: without "anim_begin", a call for BEGIN lands in LOOP.
    for (; phase <= END_; ++phase) {
      std::string clip = m_pose_info.GetString(Columns[phase]);
      if (clip.empty()) continue;
      m_phase = phase;
      m_anim_id = clip;
      m_anim_length = actor->PlayAnim(clip, true);
      m_elapsed_anim = 0;
      return true;
    }
    return false;
  }
  void Update(float deltaTime) override {
    // A duration of 0 switches the time limit off.
    if (!m_pose_info || (m_duration > 0 && m_elapsedTime >= m_duration))
      return actor->ChangeState(CharacterState::IDLE, false);
    m_elapsed_anim += deltaTime;
    if (m_elapsed_anim < m_anim_length) return;
    m_elapsed_anim = 0;
    if (m_phase == BEGIN) SetPhase(LOOP);
    else if (m_phase == LOOP) actor->PlayAnim(m_anim_id, true);
  }
  void End(CharacterState) override { actor->Info->pose_id = 0; }

  Row m_pose_info;
  float m_duration = 1;  // seconds; 0: until something else is wanted
  float m_anim_length = 0, m_elapsed_anim = 0;
  int m_phase = BEGIN;
  std::string m_anim_id;
};

}  // namespace

std::shared_ptr<IFsm> NewPose() { return std::make_shared<State_Pose>(); }

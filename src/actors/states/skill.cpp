/*
 * Carries an actor through one skill. Start reads the skill's row, plays its clip and notes
 * whether the actor may move meanwhile, which the running state reads from m_is_playingskill. The
 * first Update sets off the effects; later ones wait for the clip to end or for the player to
 * strike. Afterwards the actor goes to IDLE and gets back on a mount it had left for the skill.
 */
#include "actors/actor.h"
#include "actors/journeys.h"
#include "actors/states/states.h"
#include "config/rows.h"
#include "engine/core/frame.h"
#include "features/skills/skill_bar.h"
#include "player/actor_info.h"

namespace {

// Some skills look another way on a mount.
constexpr struct {
  int skill, mounted;
} MountVariants[] = {{1103, 11035}, {1113, 11135}, {1123, 11235}, {1133, 11335}};

class State_Skill final : public IFsm {
  void Start(CharacterState) override {
    if (actor->currentatkeffect) engine::Destroy(actor->currentatkeffect);
    m_is_Shot = false;
    // Taps on the attack button are measured against this moment in Update.
    m_began = Time::Now();
    actor->skill_info = SkillRow(actor->skill_id);
    Row row = actor->skill_info;
    animName = row.GetString("AnimationName");
    if (!row) return;
    actor->skillType = row.GetInt("SkillType");
    actor->GetCastingTime(row.ID());
    actor->PlaySkillAnim(row.ID(), true);
    if (actor->IsMyActor()) {
      actor->IsPlayingSkillAnim = true;
      actor->DeltaAnimTime = 0;
      actor->BreakAnimTime = row.GetFloat("BreakAnimTime");
    }
    // "charge" is tested first and wins over CanMove.
    if (row.Get("MoveType") == "charge") actor->m_is_playingskill = SkillPlay::Charging;
    else actor->m_is_playingskill = row.GetInt("CanMove") == 1 ? SkillPlay::Moving : SkillPlay::Holding;
    actor->SetBodySpeed(1);
    // If the flag is already set, the time that is running isn't started anew. End clears the flag
    // only when that time is used up.
    if (actor->isNotSkill) return;
    actor->isNotSkill = true;
    actor->tiemNotSkill = row.GetFloat("CastingTime");
  }

  void Update(float) override {
    // Another clip in its place counts as finished too, or the state would wait for an end that
    // can't come.
    bool finished = actor->BodyTime(animName.c_str()) >= 1 || actor->m_current_animID != animName;
    // The first Update returns after the effects, so the state lasts at least until the second.
    if (!std::exchange(m_is_Shot, true)) {
      if (!PlayEffectOnPet()) actor->PlaySkill(-1);
      return;
    }
    if (actor->IsMyActor() && !actor->IsPlayingSkill() && PLAYER::TakeAttackTaps(m_began)) return Strike();
    if (!finished) return;
    actor->ChangeState(CharacterState::IDLE, false);
    if (actor->Info->SavedMountID == -1) return;
    actor->Info->mountId = actor->Info->SavedMountID;
    CharacterManager::StartJourney(CharacterManager::GetOnMount(actor));
  }
  // Only the skill's clip still runs: a tap on the attack button doesn't wait for its end.
  void Strike() {
    actor->Info->AttackInfo.BackToFirID();
    PLAYER::ChangeToAttackNext(-1);
  }
  bool PlayEffectOnPet() {
    if (!actor->mountAnimator) return false;
    // On a mount, 1103 plays 11035 instead. A skill without a pair returns false, and Update plays
    // the normal effects.
    for (auto& variant : MountVariants)
      if (variant.skill == actor->skill_id) {
        actor->PlaySkill(variant.mounted);
        return true;
      }
    return false;
  }

  void End(CharacterState) override {
    actor->SetBodySpeed(1);
    if (actor->tiemNotSkill <= 0) actor->isNotSkill = false;
  }

  bool m_is_Shot = true;  // its effects are under way
  double m_began = 0;
  std::string animName;
};

}  // namespace

std::shared_ptr<IFsm> NewSkill() { return std::make_shared<State_Skill>(); }

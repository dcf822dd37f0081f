#include "actors/actor.h"
#include "actors/states/states.h"
#include "config/data_list_manager.h"
#include "engine/core/frame.h"
#include "features/quests/quest_manager.h"
#include "features/skills/skill_bar.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "player/player.h"

namespace {

// A blow that has ended no longer holds the player, even if a knock or a stun ended it, or the button was pressed again
// just then.
void LetGo(Actor& actor, CharacterState next) {
  if (next != CharacterState::ATTACK && next != CharacterState::CHARGE && next != CharacterState::SKILL)
    actor.isSkillStand = false;
}

class State_Attack final : public IFsm {
  void Start(CharacterState) override {
    AttackList& attacks = actor->Info->AttackInfo;
    auto target = actor->TargetActor();
    if (actor->Info->isBoss && target && target->IsMyActor())
      actor->CheckCameraShake_BossAtk(DataListManager::inst.GetData("Monster", actor->Info->jobID));
    std::string clip = actor->isATK_2 ? "atk2" : "atk1";
    if (actor->Info->isPc) {
      clip = attacks.CurData.GetString("AnimationName");
      m_interrupt = attacks.CurData.GetFloat("BreakAnimTime");
    }
    actor->SetBodySpeed(1);
    m_animLength = actor->PlayAnim(clip, true);
    if (attacks.CurData) actor->PlaySkill(attacks.CurID());
    if (actor->IsMyActor()) m_interrupTimeStamp = 0;
    if (target && (actor->Info->IsMonster() || actor->Info->isPet)) actor->SetForward(actor->Pos(), target->Pos());
  }

  void Update(float) override {
    bool mine = actor->IsMyActor();
    if (actor->Info->isPc && m_elapsedTime < m_interrupt) {
      if (mine && m_interrupTimeStamp == 0) m_interrupTimeStamp = Time::Now();
    } else if (m_elapsedTime < m_animLength) {
      if (mine) CheckContinueAttack();
    } else {
      if (mine) {
        if (PLAYER::curQuestInfo && PLAYER::curQuestInfo->Pressed()) return;
        if (PLAYER::TakeAttackTaps(m_interrupTimeStamp)) return ChangeToNextAttack();  // a last-frame tap
        actor->Info->AttackInfo.BackToFirID();
      }
      actor->ChangeState(CharacterState::IDLE, false);
    }
  }

  static bool WantsToWalk() {
    const auto &steps = PLAYER::LocalMoveQueue, &taps = PLAYER::LocalAtkQueue;
    return !steps.empty() && (taps.empty() || taps.back() < steps.back());
  }
  // Near the end of a blow the player may walk away or go on with the next one: the last input counts.
  void CheckContinueAttack() {
    AttackList& attacks = actor->Info->AttackInfo;
    if (WantsToWalk()) {
      actor->isSkillStand = false;
      PLAYER::LocalMoveQueue.clear();
      attacks.SetCurID(attacks.GetNextID());
      return actor->ChangeState(CharacterState::IDLE, false);
    }
    if (attacks.IsLongPressed) return ChangeToNextAttack();
    if (PLAYER::TakeAttackTaps(m_interrupTimeStamp)) return ChangeToNextAttack();
    actor->isSkillStand = false;
    attacks.BackToFirID();
  }
  void ChangeToNextAttack() {
    AttackList& attacks = actor->Info->AttackInfo;
    attacks.SetCurID(attacks.GetNextID());
    PLAYER::ChangeToAttackNext(-1);
  }

  void End(CharacterState next) override {
    actor->SetBodySpeed(1);
    LetGo(*actor, next);
  }

  float m_animLength = 0;
  float m_interrupt = 0;           // from then on a player's blow can be cut short
  double m_interrupTimeStamp = 0;  // game time when the player's own blow began; only later presses go on with it
};

// Runs up before the blow.
class State_Charge final : public IFsm {
  void Start(CharacterState) override {
    int attack = actor->Info->AttackInfo.CurID();
    Row special = DataListManager::inst.GetData("SkillSpecial", attack);
    if (!special) return actor->ChangeState(CharacterState::ATTACK, true);
    mChargeTime = special.GetFloat("PreAnimTime");
    if (auto target = actor->TargetActor()) actor->SetForward(*target);
    actor->PlayAnim(special.GetString("PreAnimSkillID"), true);
    actor->PlaySkill(attack);
  }
  void Update(float deltaTime) override {
    if (mChargeTime < 0) {
      actor->Info->AttackInfo.BackToFirID();
      actor->ChangeState(CharacterState::ATTACK, false);
    }
    mChargeTime -= deltaTime;
  }
  void End(CharacterState next) override { LetGo(*actor, next); }
  float mChargeTime = 0;  // seconds left
};

}  // namespace

std::shared_ptr<IFsm> NewAttack() { return std::make_shared<State_Attack>(); }
std::shared_ptr<IFsm> NewCharge() { return std::make_shared<State_Charge>(); }

/*
 * Plays clips on an actor's body, mount and head, and works out the timing of its attacks.
 * m_current_animID is the shared memory of what plays: PlayAnim and PlaySkillAnim refuse a clip
 * that it already names unless they are forced, and whoever starts a clip has to write it. The
 * delayed variants are routines started on the actor, which go through PlayAnim or cross-fade by
 * themselves. GetAttackTime gives the seconds between attacks, and CheckhHitDelay sets the shares
 * of that time at which blows land.
 */
#include "actors/actor_animation.h"

#include "actors/actor.h"
#include "config/rows.h"
#include "engine/core/frame.h"
#include "engine/world/animator.h"
#include "engine/world/missing_clip.h"
#include "features/skills/skill_bar.h"
#include "features/skills/skill_slots.h"
#include "player/actor_info.h"
#include "scene/map_manager.h"

namespace {
constexpr float Fade = 0.03f;  // of the new clip

void Restart(Animator& animator, int layer) { animator.Play(animator.Current(layer).hash, layer, 0); }

// Pets are always ready, and only people have a run of their own for towns.
const std::string& ClipFor(const Actor& actor, const std::string& animID) {
  // Static, because the function returns a reference that has to outlive the call.
  static const std::string Run = "run", Ready = "astd";
  if (actor.Info->isPet && animID == "std") return Ready;
  return animID == "run_std" && (actor.Info->isPet || !actor.overrideController->GetClip(animID)) ? Run : animID;
}

// The mount's clip while its rider plays that one.
std::string MountClip(const std::string& animID) {
  // For example, a rider's "atk2" leaves the mount at "astd" and "run_std" makes it "run"; an id
  // not named here, such as "astd", passes unchanged.
  for (auto still : {"atk1", "atk2", "atk3", "swim", "hit", "chongfeng", "std"})
    if (animID == still) return "astd";
  return animID == "run_std" ? "run" : animID;
}

// Weapons by the first of their 9,900 ids, with the moments of their two blows as shares of the attack time.
struct WeaponKind {
  int first, count;
  const char* name;
  float hitDelay, hitDelay2;
};
// The ranges don't overlap, so their order doesn't matter, except that CheckhHitDelay falls back
// on the first row.
constexpr WeaponKind WeaponKinds[] = {
    {20000101, 1, "Dagger", 0.37f, 0.4f},       {20200101, 9900, "Sword", 0.37f, 0.4f},
    {20400101, 9900, "Rod", 0.5f, 0.5f},        {20300101, 9900, "ThRod", 0.61f, 0.63f},
    {20100101, 9900, "Polearm", 0.64f, 0.49f},  {20600101, 9900, "Bow", 0.41f, 0.41f},
    {20500101, 9900, "Crossbow", 0.51f, 0.65f},
};
// The end of a range is exclusive: swords run from 20200101 to 20210000, since 20200101 + 9900 =
// 20210001 is already outside.
const WeaponKind* FindWeaponKind(int id) {
  for (auto& kind : WeaponKinds)
    if (id >= kind.first && id < kind.first + kind.count) return &kind;
  return nullptr;
}
}  // namespace

float ActorAnimation::PlayAnim(const std::string& animID, bool isForced) {
  Actor& actor = me();
  // Until a hit is finished, idle and hit clips are refused, even forced ones.
  bool flinches = !actor.IsHitFinish && (animID == "astd" || animID == "std" || animID == "hit");
  bool same = animID == m_current_animID;
  if (flinches || (same && !isForced) || !overrideController || !actor.object->ActiveInScene()) return 0;

  // While "buff" is current, body and mount are left alone; only the id below moves on, so the
  // next call can start a clip again.
  if (m_current_animID != "buff" && mAnimator) {
    if (!same && actor.Info->isPc && !overrideController->GetClip(animID)) {
      TellOfMissingClip(*mAnimator, animID);
      return 0;
    }
    // The same clip gets here only when forced, and then starts again from its beginning. A pet
    // fades into it instead.
    if (same && !actor.Info->isPet) Restart(*mAnimator, 0);
    else mAnimator->CrossFade(ClipFor(actor, animID), Fade);
    if (actor.Info->isPc && actor.mountAnimator) actor.mountAnimator->CrossFade(MountClip(animID), Fade);
  }
  m_current_animID = animID;
  actor.BindWeapon();
  if (actor.mHeadAnimtor && actor.mHeadController && actor.mHeadController->GetClip(animID))
    actor.mHeadAnimtor->CrossFade(animID, Fade);
  return overrideController->ClipLength(animID);
}

bool ActorAnimation::AvoidPlayAnim(const std::string& animID) { return animID == "buff" || animID == "Buff"; }

float ActorAnimation::PlaySkillAnim(int skillid, bool isForced) {
  Actor& actor = me();
  if (!actor.object->ActiveInScene() || PLAYER::IsEmptySkillID(actor.skill_id)) return 0;
  std::string animID = SkillRow(skillid).GetString("AnimationName");
  bool same = animID == m_current_animID;
  if (animID.empty() || AvoidPlayAnim(animID) || (same && !isForced)) return 0;

  float length = 0;
  if (!m_is_legacy) {
    if (!mAnimator) return 0;
    if (!mAnimator->HasState(animID)) {  // code that waits for its end would wait for ever
      // A row that says "None" is not reported, but still gives 0.
      if (animID != "None") TellOfMissingClip(*mAnimator, animID);
      return 0;
    }
    length = GetAnimLen(animID);
    if (actor.Info->isPc && !same && animID == "caiji") actor.HideWeapon();  // both hands are needed
    // Monsters fade even into the same clip. Others restart what plays now, people on layer 0 and
    // the rest on layer 1.
    if (!same || actor.Info->IsMonster()) mAnimator->CrossFade(animID, Fade);
    else Restart(*mAnimator, actor.Info->isPc ? 0 : 1);
    if (actor.Info->isPc && actor.mountAnimator) actor.mountAnimator->CrossFade("astd", Fade);
  } else if (mAnimation) {
    mAnimation->Play();
    mAnimation->CrossFade(animID, 0.03f);
    length = mAnimation->Length(animID);
  }
  m_current_animID = animID;
  return length;
}

float ActorAnimation::GetAnimLen(const std::string& anim) const {
  return overrideController ? overrideController->ClipLength(anim) : 0;
}
float ActorAnimation::BodyTime(const char* state) const {
  if (m_is_legacy || !mAnimator) return -1;
  StateInfo current = mAnimator->Current();
  return current.IsName(state) ? current.normalisedTime : -1;
}
void ActorAnimation::SetBodySpeed(float speed) {
  if (!m_is_legacy && mAnimator) mAnimator->speed = speed;
}

// --- a little later

void ActorAnimation::PlayWrapAnim(const std::string& name, float delay) { me().Start(PlayR(name, delay)); }
void ActorAnimation::PlayRevive() {
  bool isPc = me().Info->isPc;
  me().Start(PlayR(!isPc ? "born" : MapManager::IsTown() ? "std" : "astd", 0.1f));
}
// The name is taken by value, since the routine goes on after the caller's string may be gone.
Routine ActorAnimation::PlayR(std::string animStateName, float delayTime) {
  auto doing = me().State();
  co_await Seconds(delayTime);
  if (me().State() == doing) PlayAnim(animStateName, false);  // else it plays something better already
}

void ActorAnimation::Astd() { me().Start(AstdNextStep()); }
Routine ActorAnimation::AstdNextStep() {
  co_await NextPhysicsStep();
  PlayAnim("astd", false);
}

void ActorAnimation::DoAnim(const std::string& animStateName) { me().Start(AfterCurrentClip(animStateName)); }
Routine ActorAnimation::AfterCurrentClip(std::string animStateName) {
  // The length is read once, before the wait, so a clip that starts meanwhile doesn't prolong it.
  double began = Time::Now(), length = GetAnimLen(m_current_animID == "NONE" ? "std" : m_current_animID);
  while (Time::Now() - began <= length) co_await NextFrame();
  // This bypasses PlayAnim and its refusals, so the id has to be written here too.
  if (mAnimator) mAnimator->CrossFade(animStateName, 0.01f);
  m_current_animID = animStateName;
}

void ActorAnimation::SendAgain() { me().Start(HoldOff()); }
Routine ActorAnimation::HoldOff() {
  SendTarget = true;
  co_await Seconds(0.3);
  SendTarget = false;
}

// --- attacks

float ActorAnimation::GetAttackTime() {
  Actor& actor = me();
  // 0 means not yet known. The speed is then read from the row of the actor's kind and kept here
  // and in the record, so later calls skip the table. A BasicASPD of 1500 gives 1.5 seconds;
  // without a row the result is 0 and the next call tries again.
  if (m_attack_speed == 0) {
    Actor_Info& info = *actor.Info;
    Row row = info.IsMonster() ? actor.monsterData
              : info.isPet     ? actor.petData
              : info.isPc      ? actor.jobData
              : info.isDerive  ? actor.deriveData
              : info.IsTrigger ? actor.npcData
                               : Row();
    if (!row) return 0;
    m_attack_speed = row.GetInt("BasicASPD");
    info.nature.Set(NatureType::attackSpeed, m_attack_speed);
  }
  return static_cast<float>(m_attack_speed) * 0.001f;
}

std::string ActorAnimation::CheckWeaponType(int weaponID) {
  auto kind = FindWeaponKind(weaponID);
  return kind ? kind->name : "";
}
// Unknown weapons get the dagger's moments. With 0.37 and an attack time of 2 seconds, the first
// blow lands after 0.74 seconds.
void ActorAnimation::CheckhHitDelay(int weaponID) {
  auto kind = FindWeaponKind(weaponID);
  if (!kind) kind = &WeaponKinds[0];
  hitDelay = kind->hitDelay;
  hitDelay2 = kind->hitDelay2;
}

int ActorAnimation::GetPlayerSex() const { return me().Info->sex == "W" ? PlayerSex::Woman : PlayerSex::Man; }

/*
 * Chooses whom the player's character strikes and sends the request to the server. An ordinary
 * attack goes through ChangeToAttackNext, which picks a target and a state and then calls
 * SendSkill with the current attack; SendSkill turns the character, stops it and sends. The steps
 * share isSkillStand, without which SkillSearchEnemy finds nobody, and PanTargetList, which a
 * search fills and the next request may carry. A search must therefore come after the flag is set
 * and before the request.
 */
#include "features/skills/skill_bar.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/message_handlers.h"
#include "actors/own_way.h"
#include "config/rows.h"
#include "engine/core/frame.h"
#include "engine/platform/input_device.h"
#include "features/camps/panel_flag_grab.h"
#include "features/quests/battle_assist_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_attack.h"
#include "net/messages/combat.h"
#include "net/requests/combat.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

namespace PLAYER {

int selectSkill = 0;
Ref<Actor> lastSelectedActor;
bool isPlayingSkill = false, PlayingChargeAnim = false, searchMonster = false;
std::deque<double> LocalAtkQueue;
// Each search starts it anew, and StandAndRequest empties it after its request, so enemies of one
// blow don't leak into the next.
static List<int> PanTargetList;  // enemies that the last search found in front of the player

// The sign is ignored: 999 and -999 count as attacks, 1000 and -1000 don't.
bool IsAttackID(int id) { return std::abs(id) < 1000; }
bool MayStrike() { return !CharacterManager::HasBossRevive(); }

// --- skills

static void FaceTarget(Actor& actor) {
  auto target = actor.TargetActor();
  // A target on the very same spot gives no direction to turn to.
  if (!target || target->Pos() == actor.Pos()) return;
  actor.SetForward(*target);
  actor.forward.y = actor.lookAngle;  // at once: the request says where it looks
  actor.object->SetEuler(actor.forward);
}
static void StopCollecting(Actor& actor) {
  auto grab = UI::FindPanel("Panel_FlagGrab");
  if (!grab || !grab->IsVisible()) return;
  grab->SetVisible(false);
  actor.m_is_playingskill = SkillPlay::None;
  actor.IsCollectFlag = false;
}

static bool Request(Actor& actor, const SkillInfo& skill) {  // false: the skill needs a target, and there is none
  const Vector3 forward = actor.object->Forward(), at = actor.View_Pos();
  auto target = actor.TargetActor();
  auto send = [&](int id, ActorType type, Vec2 place, const List<int>& pan) {
    NET::GAME_REQ::Request_Skill(id, type, skill.skillID, forward.x, forward.z, place.x, place.y, pan);
    return true;
  };
  if (skill.Start == "This") return send(0, ActorType::NONE, {}, PanTargetList);
  // Without a target the && stops before send, so nothing goes out and the caller learns of it
  // through false.
  if (skill.Start == "Target") return target && send(target->Info->id, target->Info->type, {}, {});
  if (skill.Start != "Position") return false;
  // Starts at the character's own place, and stays there if Buff1 is "This". Otherwise it becomes
  // the target's place if that is within CastRange, else the point CastRange ahead: from (10, 5)
  // looking along (0, 1) with a range of 6, that is (10, 11).
  Vec2 place{at.x, at.z};
  const bool reaches = target && Vec2::GetRange(actor.Pos(), target->Pos()) <= skill.CastRange;
  if (skill.Info.Get("Buff1") != "This")
    place = reaches ? target->Pos() : place + Vec2{forward.x, forward.z} * skill.CastRange;
  return send(0, ActorType::NONE, place, {});
}
static bool StandAndRequest(Actor& actor, int skillID) {
  if (actor.Info->IsDizzy() || !MayStrike()) return false;
  // Must come before Request, which reads the direction from the object.
  FaceTarget(actor);
  StopCollecting(actor);
  NET::GAME_REQ::StandStill();
  const bool asked = Request(actor, SkillInfo(skillID));
  PanTargetList.clear();
  return asked;
}
void SendSkill(int skillID) {
  BattleAssistManager::SetCurState(BattleAssistManager::State::None);
  BattleAssistManager::NormalSetState(BattleAssistManager::State::None);
  auto actor = CurrentActor();
  // On failure no request was sent, so the stand taken for the skill has to be given up here.
  if (!actor || StandAndRequest(*actor, skillID)) return;
  actor->isSkillStand = false;  // it waits for no answer …
  actor->EndBlow();             // … and may run on
}

Ref<Actor> SkillSearchEnemy(float pan, float range) {
  auto actor = CurrentActor();
  if (!actor || !actor->isSkillStand) return nullptr;
  // Searches half a unit short of the full range, as ReachOf does: a range of 6 looks 5.5 far.
  const float reach = range - 0.5f;
  const Vector3 forward = actor->object->Forward();
  const Vec2 ahead = actor->Pos() + Vec2{forward.x, forward.z} * reach;
  PanTargetList.clear();
  auto enemy = CharacterManager::GetNearestEnemyInRangeInPan(actor->Pos(), ahead, reach, pan, PanTargetList);
  // Nobody within the angle: the nearest enemy on any side will do. PanTargetList isn't filled by
  // this second search.
  if (!enemy) enemy = CharacterManager::GetNearestEnemyInRange(actor->Pos(), reach);
  // Also forgets the earlier selection when nobody was found. The early return above leaves it as
  // it was.
  return lastSelectedActor = enemy;
}
float ReachOf(const SkillInfo& skill) { return skill.CastRange - 0.5f; }
bool IsInSkillRange(const SkillInfo& skill, const Actor& source, const Actor& target) {
  return Vec2::GetRange(source.Pos(), target.Pos()) <= ReachOf(skill);
}

// Takes the actor and the message by value, because the body goes on after the delay, when the
// caller's own message may be gone.
static Routine BeginCharge(float delay, Ref<Actor> actor, PKS_ZC_CHARACTER_SKILL m) {
  co_await Seconds(delay);
  actor->skill_id = m.skill_id;
  if (actor->IsMyActor()) {
    Row row;
    auto skill = NET::GAME_RES::GetSkillInfoAndData(m, row);
    actor->isSkillStart = false;
    if (auto panel = UI::GetPanelExist<Panel_Attack>(); panel && skill)
      panel->SetEquipSlotSkillIsCooltime(skill->skillID);
  }
  NET::GAME_RES::ChangeToPlaySkill(*actor, SkillRow(m.skill_id), m);
}
void StartChargeSkill(float delay, Ptr<Actor> actor, const PKS_ZC_CHARACTER_SKILL& m) {
  actor->Start(BeginCharge(delay, actor, m));
}

// --- ordinary attacks

int GetAttackTargetID() {
  // Tries the reach of the current attack first, and that of the charge only if nobody is there.
  // IsNeedCharge tells ChangeToAttackNext which of the two found the target.
  AttackList& attacks = CurrentActorInfo()->AttackInfo;
  attacks.IsNeedCharge = false;
  if (auto near = SkillSearchEnemy(attacks.CurData.GetFloat("Pan"), attacks.CurData.GetFloat("SplashRange")))
    return near->Info->id;
  if (attacks.ChargeAttackID == 0) return 0;
  Row charge = SkillRow(attacks.ChargeAttackID);
  auto far = SkillSearchEnemy(charge.GetFloat("Pan"), charge.GetFloat("CastRange"));
  if (!far) return 0;
  attacks.IsNeedCharge = true;
  // The charge replaces only the first attack; a later one keeps its ID.
  if (attacks.IsFirAttackID()) attacks.SetCurID(attacks.ChargeAttackID);
  return far->Info->id;
}
bool ReachesAnybody() {
  const AttackList& attacks = CurrentActorInfo()->AttackInfo;
  float range = attacks.CurData.GetFloat("SplashRange");
  // The longer of the two reaches counts: 3 for the attack and 8 for the charge look 7.5 far.
  // Unlike GetAttackTargetID this changes neither the selection nor the attack.
  if (attacks.ChargeAttackID != 0) range = std::max(range, SkillRow(attacks.ChargeAttackID).GetFloat("CastRange"));
  return CharacterManager::GetNearestEnemyInRange(CurrentActor()->Pos(), range - 0.5f) != nullptr;
}
void ChangeToAttackNext(int targetID) {
  auto actor = CurrentActor();
  if (!MayStrike()) {
    actor->isSkillStand = false;
    return;
  }
  AttackList& attacks = actor->Info->AttackInfo;
  // Has to be set before GetAttackTargetID, whose searches return nothing while isSkillStand is
  // false.
  actor->isSkillStand = actor->IsPlayingSkillAnim = true;
  actor->DeltaAnimTime = 0;
  actor->BreakAnimTime = attacks.CurData.GetFloat("BreakAnimTime");
  if (targetID == -1) targetID = GetAttackTargetID();
  const bool charges = attacks.IsNeedCharge && attacks.IsFirAttackID();
  // A charge ID left from before is put back to the first attack when no charge is due.
  if (!charges && attacks.CurID() == attacks.ChargeAttackID) attacks.BackToFirID();
  actor->ChangeState(charges ? CharacterState::CHARGE : CharacterState::ATTACK, true);
  actor->SetChaseTarget(targetID);
  // The ID is read again here because the choice of a target may have changed it.
  SendSkill(attacks.CurID());
}
void AutoAttack(int targetID) {
  auto actor = CurrentActor();
  auto target = CharacterManager::GetActor(targetID);
  const float reach = actor->Info->AttackInfo.CurData.GetFloat("SplashRange");
  // A target that is gone or out of reach is replaced by a search.
  if (!target || Vec2::GetRange(actor->Pos(), target->Pos()) >= reach) targetID = -1;
  // During an attack the call counts as a tap of the button, and the target is not used.
  if (actor->Is(CharacterState::ATTACK)) LocalAtkQueue.push_back(Time::Now());
  else ChangeToAttackNext(targetID);
}
bool TakeAttackTaps(double since) {
  // Taps at exactly that time don't count. With 4.8 and 5.3 queued and since = 5.0 the answer is
  // true, and both are dropped.
  const bool any = std::ranges::any_of(LocalAtkQueue, [&](double time) { return time > since; });
  LocalAtkQueue.clear();
  return any;
}

// --- walking to an enemy to use the selected skill there

// An enemy may have stopped a step beside the ground, where no way leads.
static Vector3 GroundAt(Vector3 place) {
  // Without any ground nearby the place itself is returned, so the walk is still asked for.
  return MapManager::IsWalkable(place) ? place : MapManager::NearestGround(place).value_or(place);
}
static void WalkTo(const Actor& target) { NET::GAME_REQ::WalkTo(GroundAt(target.View_Pos())); }
void MoveToTarget(const SkillInfo& /*skill*/, const Actor& target) {
  searchMonster = true;
  WalkTo(target);
  NET::GAME_REQ::ForceSendMove();
}
void DisableSearchMonster(Actor& actor) {
  if (actor.IsMyActor()) searchMonster = false;
}
void CheckSearchMonster(Actor& actor) {
  if (!actor.IsMyActor() || !searchMonster || !actor.isSkillStand) return;
  Row skill = SkillRow(selectSkill);
  Ptr<Actor> target = actor.TargetActor();
  if (!target || target->IsDead() || target->Info->IsTrigger) {
    target = SkillSearchEnemy(skill.GetFloat("Pan"), 10);
    // searchMonster stays true, so the next call searches again.
    if (!target) return;
    actor.SetTarget(target->Info);
    WalkTo(*target);
  }
  if (!CharacterManager::IsDistanceInRange(&actor, target, skill.GetFloat("CastRange"))) return;
  lastSelectedActor = target;
  // Cleared before sending, so that one arrival uses the skill once.
  searchMonster = false;
  SendSkill(selectSkill);
}

bool CheckSkillInterruption() {
  if (InputDevice::NewTouch()) SwitchOffAutoHuntOnHud();
  return true;
}

}  // namespace PLAYER

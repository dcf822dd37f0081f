/*
 * Holds an actor's target and runs the fighting of the player's character. UpdatePlayersFight is
 * the frame's entry: it ends a blow whose time is up, lets a pressed quest take over, gives up on
 * skills that don't start, then runs the automatic attack, and last releases targets that are too
 * far away. The automatic attack finds an enemy, and DoAttack either strikes it or runs up to it.
 * Targets are kept as records and looked up as actors when needed, so a record can outlast its
 * actor.
 */
#include "actors/actor_fight.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/scene.h"
#include "engine/draw/debug_lines.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/victory.h"
#include "features/family_war/family_battle_manager.h"
#include "features/quests/quest_manager.h"
#include "features/skills/skill_bar.h"
#include "features/skills/skill_info.h"
#include "features/skills/skill_slots.h"
#include "hud/auto_hunt.h"
#include "hud/panel_attack.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/combat.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/ui.h"

// --- targets

Ref<Actor> ActorFight::TargetActor() const { return TargetInfo ? CharacterManager::GetActor(TargetInfo->id) : nullptr; }
bool ActorFight::IsMyTarget() const {
  auto player = PLAYER::CurrentActor();
  return player && player->TargetInfo && player->TargetActor() == &me();
}

void ActorFight::SetTarget(Shared<Actor_Info> info) {
  // The comparison has to come before the assignment. The target display is refreshed on every
  // call for the player's character, the buffs only when the record differs.
  bool changed = TargetInfo != info;
  TargetInfo = info;
  auto hud = me().IsMyActor() ? UI::Hud() : nullptr;
  if (!hud) return;
  hud->Invalidate_TargetHud();
  if (changed) hud->Invalidate_Buff();
}
void ActorFight::SetChaseTarget(int id) {
  const bool isTarget = TargetInfo && TargetInfo->id == id && TargetActor();  // the player may have tapped another
  // The same id is ignored only while it is still the target and its actor exists. If 7 is chased
  // and the player taps 9, asking for 7 again sets it anew.
  if (id == m_chaseTargetID && (id == 0 || isTarget)) return;
  m_chaseTargetID = id;
  SetTarget(CharacterManager::GetActorInfo(id));
}
void ActorFight::ReleaseTarget() {
  // This works on the player's character, whichever actor it is called on.
  auto player = PLAYER::CurrentActor();
  if (!player || !player->TargetActor()) return;
  player->SetTarget(nullptr);
  PLAYER::lastSelectedActor = nullptr;
}
void ActorFight::ProcessCheckTarget() {
  // Meant for a record whose actor has left the scene.
  if (!TargetInfo || TargetActor() || !me().IsMyActor()) return;
  if (auto hud = UI::Hud(); hud && hud->IsVisible_TargetHud()) SetTarget(nullptr);
}
void ActorFight::SetTargetList(int /*skillID*/, const base::List<PKS_ZC_DAMAGE>& damageList) {
  // Entries are added to those already there; only ResetTargetList empties the list.
  for (auto& entry : damageList) TargetList.push_back(CharacterManager::GetActorInfo(entry.target_id));
}

// --- every frame

void ActorFight::UpdateControlStatus(float deltaTime) {
  for (auto& control : me().Info->ControlAction) {
    if (!control.Active) continue;
    // A control ends one call after its time has run out. With 0.05 left and frames of 0.03 it
    // goes to 0.02, then to -0.01, and the third call switches it off.
    if (control.Duration > 0) control.Duration -= deltaTime;
    else control.Active = false;
  }
}

void ActorFight::UpdateSkillLock() {
  if (tiemNotSkill >= 0) {
    // The lock is therefore counted in calls: 0.05 becomes 0.02, then -0.01, and the third call
    // lifts it.
    tiemNotSkill -= 0.03f;  // a frame, however long
  } else {
    isNotSkill = false;
    tiemNotSkill = 0;
  }
}

void ActorFight::UpdatePlayersFight(float deltaTime) {
  if (IsPlayingAttackAnim || IsPlayingSkillAnim) {
    PLAYER::isPlayingSkill = true;
    DeltaAnimTime += deltaTime;
    // A plain attack's limit is scaled by the attack time, a skill's is not. With BreakAnimTime at
    // 2 and an attack time of 0.5, an attack ends after 1 second and a skill after 2.
    if ((IsPlayingAttackAnim && DeltaAnimTime >= BreakAnimTime * me().GetAttackTime()) ||
        (IsPlayingSkillAnim && DeltaAnimTime >= BreakAnimTime))
      EndBlow();
  }
  // This is no else branch: a blow that has just ended frees the character in the same frame. A
  // pressed quest waits for that moment, so it doesn't cut a blow short.
  if (!IsPlayingAttackAnim && !IsPlayingSkillAnim) {
    PLAYER::isPlayingSkill = false;
    if (PLAYER::curQuestInfo && PLAYER::curQuestInfo->Pressed()) {
      ReleaseTarget();
      PLAYER::OnPressQuest();
    }
  }
  LosePatience(deltaTime);
  if (PLAYER::MayStrike() && !FamilyBattleManager::isInFamilyWar()) UpdateAutoAttack();
  UpdateAutoReleaseTarget();
  CharacterManager::CheckAutoPath_Eff();
}

// A server may refuse a skill without an answer: a character ready for one stops waiting after a while.
void ActorFight::LosePatience(float deltaTime) {
  constexpr float Longest = 1;
  Actor& actor = me();
  const bool waits = actor.isSkillStand && !PLAYER::isPlayingSkill && !PLAYER::auto_hunt;
  // One frame in which a condition fails sets the time back to zero, so only an unbroken wait
  // counts.
  m_waited = waits && actor.CurState() == CharacterState::IDLE ? m_waited + deltaTime : 0;
  if (m_waited > Longest) actor.isSkillStand = false;
}

void ActorFight::UpdateAutoReleaseTarget() {
  auto player = PLAYER::CurrentActor();
  if (!player) return;
  auto target = player->TargetActor();
  if (target && Vec2::GetRange(player->Pos(), target->Pos()) <= 5) return;
  // The record is tested, not the actor, so a target that has vanished is cleared as well as one
  // more than 5 units away.
  if (player->TargetInfo) player->SetTarget(nullptr);
  PLAYER::lastSelectedActor = nullptr;
  if (auto hud = UI::Hud(); hud && hud->IsVisible_TargetHud()) hud->notInvalidate_TargetHud();
}

// --- the player's character fights by itself

Ref<Object> ActorFight::Eff_AutoHunt;
void ActorFight::DestroyAutoHunt() {
  if (!Eff_AutoHunt) Eff_AutoHunt = Scene::Find("UI Root/UI_effect_autoacctck(Clone)");
  if (Eff_AutoHunt) Destroy(Eff_AutoHunt);
}

// The skills on the bar that can be used now, in its order.
static std::vector<Ref<SkillInfo>> UsableSkills() {
  std::vector<Ref<SkillInfo>> usable;
  // The range includes the medicine slot, but medicine itself is filtered out, so automatic
  // fighting doesn't drink potions.
  for (int slot = 0; slot <= PLAYER::MedicineSlot; ++slot) {
    auto skill = PLAYER::GetBasicSkillInfoBySlot(slot);
    if (skill && !skill->IsOnCD() && !skill->IsLocked && !skill->IsMedicine) usable.push_back(skill);
  }
  return usable;
}

void ActorFight::UpdateAutoAttack() {
  Actor& actor = me();
  // The sign is brought in line with auto_hunt before the early returns below, so it also
  // disappears when the character is dead or busy.
  if (PLAYER::auto_hunt && !Eff_AutoHunt) {
    Eff_AutoHunt =
        OBJ::CreateObject("Effect/Eff_Prefab/Eff_UI/Eff_UI_Common/Eff_UI_zhandouzhong", UI::GetRoot(), false);
    if (Eff_AutoHunt) Eff_AutoHunt->SetLocalScale(100);
  } else if (!PLAYER::auto_hunt && Eff_AutoHunt) {
    Destroy(Eff_AutoHunt);
  }
  if (!PLAYER::auto_hunt || PLAYER::CurrentActor() != &actor || actor.IsDead() || IsPlayingSkillAnim) return;
  // An attack already sent blocks the next one, unless the character has just come within reach.
  // HasRunUp forgets the run when it says yes, so it must be asked only when the answer is used;
  // the order of the two tests sees to that.
  const bool holdsOff = actor.SendTarget && !HasRunUp();
  if (actor.Is(CharacterState::SKILL) || actor.Is(CharacterState::WRAP) || holdsOff ||
      actor.m_is_playingskill == SkillPlay::Moving || actor.Info->AttackInfo.IsLongPressed)
    return;
  actor.SendAgain();

  Ptr<Actor> target = TargetActor();
  // A living target is kept, and a new one is sought only if there is none, it is dead or it is a
  // trigger.
  if (!target || target->Info->IsTrigger || target->IsDead()) target = SearchTarget();
  if (target) DoAttack(*target);
  else if (PLAYER::IsInDungeonMode()) PLAYER::Dungeon_MoveNextPoint();
  else UI::MessageLine(TEXT::LABEL("SearchEnemy"));
}

// The skills are tried in the order of the bar, each with its own angle and range, then the plain
// attack. Only if none of them finds anybody does the nearest enemy within 8 units count, wherever
// it stands.
Ptr<Actor> ActorFight::SearchTarget() {
  for (auto& skill : UsableSkills())
    if (auto enemy = PLAYER::SkillSearchEnemy(static_cast<float>(skill->Pan), skill->CastRange)) return enemy;
  Row attack = me().Info->AttackInfo.CurData;
  if (auto enemy = PLAYER::SkillSearchEnemy(attack.GetFloat("Pan"), attack.GetFloat("CastRange"))) return enemy;
  return CharacterManager::GetNearestEnemyInRange(me().Pos(), 8);
}

void ActorFight::RunUpTo(const Actor& target, const SkillInfo& skill) {
  // The id is kept instead of the actor, so an enemy that vanishes on the way is noticed at the
  // next lookup. Zero means that no run is under way.
  m_runsUpTo = target.Info->id;
  m_reach = PLAYER::ReachOf(skill);
  PLAYER::MoveToTarget(skill, target);
}
// The way leads to the enemy's middle. If the next attack waited, the player would run on and fight from inside a boss.
bool ActorFight::HasRunUp() {
  auto target = m_runsUpTo && me().Is(CharacterState::RUN) ? CharacterManager::GetActor(m_runsUpTo) : nullptr;
  if (!target || target->IsDead() || Vec2::GetRange(me().Pos(), target->Pos()) > m_reach) return false;
  // Arrival is reported once per run. With a reach of 3, a distance of 4 gives false, 2.9 gives
  // true, and the next call gives false again.
  m_runsUpTo = 0;
  return true;
}

void ActorFight::DoAttack(Actor& target) {
  Actor& actor = me();
  AttackList& attacks = actor.Info->AttackInfo;
  // Only the first usable skill is considered; if it is out of range, the character runs up for it
  // and doesn't try another. Both skill branches return before SetTarget below.
  if (auto skills = UsableSkills(); !skills.empty()) {
    auto& skill = *skills.front();
    if (!PLAYER::IsInSkillRange(skill, actor, target)) return RunUpTo(target, skill);
    if (auto panel = UI::GetPanelExist<Panel_Attack>()) panel->SetAutoSkill(skill.Slot, false);
    attacks.BackToFirID();
    return;
  }
  // A character kept from attacking, or one without a current attack, still takes the enemy as its
  // target.
  if (!actor.Info->Control(Actor_Info::ControlType::NOTATTACK).Active && attacks.CurData) {
    SkillInfo attack(attacks.CurID());
    if (PLAYER::IsInSkillRange(attack, actor, target)) {
      // This mark is what makes UpdateAutoAttack hold off in the following frames.
      actor.SendTarget = true;
      PLAYER::AutoAttack(target.Info->id);
    } else {
      RunUpTo(target, attack);
    }
  }
  SetTarget(target.Info);
}

void ActorFight::UpdateAutoHpMedicine() {
  auto panel = UI::GetPanelExist<Panel_Attack>();
  auto medicine = PLAYER::GetBasicSkillInfoBySlot(PLAYER::MedicineSlot);
  if (!panel || !panel->IsVisible() || !medicine || medicine->IsLocked || medicine->IsOnCD()) return;
  Actor_Info& info = *me().Info;
  int most = info.nature[NatureType::PRO_MAX_HP];
  // The division needs floats, since whole numbers would give 0 for all but full health. 290 of
  // 1000 is 0.29 and takes the medicine, 310 doesn't.
  if (most > 0 && static_cast<float>(info.hp) / static_cast<float>(most) < 0.3f)
    panel->SetAutoSkill(PLAYER::MedicineSlot, true);
}

double ActorFight::AngleBetween(const Vector3& vector1, const Vector3& vector2) {
  return CharacterManager::AngleBetween({vector1.x, vector1.z}, {vector2.x, vector2.z});
}

void ActorFight::TestPan() {
  const Row skill = SkillRow(PLAYER::selectSkill);
  auto player = PLAYER::CurrentActor();
  if (!skill || !player) return;
  const Vector3 at = player->View_Pos(), facing = player->object->Forward();
  // The height is dropped before normalising, so the line has the full cast range on the ground
  // even if the character looks up or down.
  const Vector3 ahead = Vector3(facing.x, 0, facing.z).Normalised() * skill.GetFloat("CastRange");
  DrawDebugLine(at, at + ahead);
  for (float side : {-0.5f, 0.5f}) {
    // Half the angle goes to each side: a Pan of 90 puts the corners at -45 and 45 degrees.
    const Vector3 corner = at + Quaternion::Euler(0, side * skill.GetFloat("Pan"), 0) * ahead;
    for (const Vector3& from : {at, at + ahead}) DrawDebugLine(from, corner, {0, 1, 0, 1});
  }
}

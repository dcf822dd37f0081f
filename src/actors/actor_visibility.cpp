/*
 * Decides each frame what of an actor is drawn. CheckVisible() measures the distance to the player
 * and switches the whole object; for players and pets it first updates the neighbours and then
 * lets Mask() switch only the model, mObject. Two means of hiding are combined: deactivating
 * objects, and a cut-off value on the materials that leaves the objects alone. A spectating
 * player's own actor takes a separate path, in which renderers are disabled.
 */
#include "actors/actor_visibility.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "config/cfg.h"
#include "config/game_constants.h"
#include "engine/draw/renderer.h"
#include "engine/world/animator.h"
#include "features/arena/jjc_manager.h"
#include "features/quests/quest_manager.h"
#include "features/teams/team_manager.h"
#include "hud/vek_gauage_bar.h"
#include "player/actor_info.h"
#include "player/neighborhood.h"
#include "player/player.h"
#include "scene/effect.h"

namespace {
// Materials that can be made invisible.
constexpr std::string_view CutOffShaders[] = {
    "VekCharacterShader",
    "VekCharacterShader_Preview",
    "VekCharacterShader_alpha",
};
bool CanBeHidden(std::string_view shader) {
  return std::ranges::count(CutOffShaders, shader) || shader.starts_with("Adaptation/VekHead");
}
// An alpha lies between 0 and 1, so a cut-off of 0.5 keeps the solid pixels and 1.5 discards all
// of them.
constexpr float Shown = 0.5f, Hidden = 1.5f;

void Show(Ptr<Object> thing, bool visible) {
  if (thing) thing->SetActive(visible);
}
}  // namespace

void ActorVisibility::CheckVisible() {
  Actor& actor = me();
  IsVisible = actor.IsMyActor();
  auto player = PLAYER::CurrentActor();
  if (!player) return;
  if (IsVisible) {
    if (actor.Info->IsObserver) HideObserver();
    return;
  }
  IsVisible = GetVisible(player->View_Pos() - actor.View_Pos());
  if (actor.Info->isPc || actor.Info->isPet) {
    // This goes before Mask(), because AddNeighbor() decides IsMask and the call below reads it.
    if (IsVisible) PLAYER::AddNeighbor(actor);
    else PLAYER::RemoveNeighbor(actor);
    Mask(JJCManager::IsReplay() || (!PLAYER::HidesOthers() && IsMask));  // a replay shows everybody
  }
  actor.object->SetActive(IsVisible);
  const bool followsObserver =
      actor.Info->isPet && player->Info->IsObserver && actor.Info->owner_instance_id == player->Info->id;
  if (actor.m_gaugeBar) actor.m_gaugeBar->object->SetActive(IsVisible && !followsObserver);
  if (!IsVisible) actor.m_current_animID = "NONE";  // its clip restarts when seen
}

bool ActorVisibility::GetVisible(const Vector3& delta) const {
  // A distance equal to the limit is already too far. Triggers and goods must also pass the quest
  // check; for others the distance decides alone.
  if (delta.Length() >= DEF::visible_check_distance) return false;
  Actor_Info& info = *me().Info;
  return !(info.IsTrigger || info.IsGoods) || QuestManager::IsContainsNPCQuest(info);
}

// A mere spectator isn't seen, nor are its pets, nor what glows on them.
void ActorVisibility::HideObserver() {
  // Repeated every frame while the player is an observer, so a pet that comes later is hidden too.
  auto hide = [](Actor& actor) {
    for (auto& renderer : actor.object->AllBelow<Renderer>(true)) renderer->SetEnabled(false);
  };
  IsVisible = false;
  hide(me());
  if (me().m_gaugeBar) me().m_gaugeBar->object->SetActive(false);
  for (auto& [id, actor] : CharacterManager::m_actor_list)
    if (actor && actor->Info->isPet && actor->Info->owner_instance_id == me().Info->id) hide(*actor);
}

void ActorVisibility::Mask(bool d) {
  Actor& actor = me();
  // Team members keep their models even in a crowd if the setting says so.
  d = d || (CFG::isEnableDisPlayTeam && TeamManager::IsContainsMember(actor.Info->uid));
  if (!actor.mObject || actor.mObject->Active() == d) return;
  if (actor.Info->isPet && actor.Info->owner_instance_id == PLAYER::current_character_Id) return;
  if (!d) {
    actor.DestroyShadow();
    // The materials are set to hidden before the model goes, so that it comes back unseen and
    // stays so until the half second below is over.
    SetRenderVisible(false);
    actor.mObject->SetActive(false);
    return;
  }
  if (actor.Info->isPet) SetPetEffVisible(true);
  else SetWeaponEffVisible(true, false);
  actor.BindShadow();
  // A returning model starts over in IDLE, unless the actor is running or already lies dead.
  const bool goesOn = actor.IsMove() || actor.AlreadyOnDead;
  if (!goesOn) actor.ChangeState(CharacterState::IDLE, true);
  actor.mObject->SetActive(true);
  if (actor.AlreadyOnDead && actor.mAnimator) actor.mAnimator->Play("dead", 0, 1);  // it fell long ago
  actor.After(0.5, Bind(&actor, [&actor] { actor.SetRenderVisible(true); }));
}

void ActorVisibility::SetRenderVisible(bool visible) {
  static const InputName cutOff("_Cutoff");
  for (auto& renderer : me().object->AllBelow<Renderer>(true))
    for (auto& material : renderer->Materials())
      if (CanBeHidden(material->ShaderName())) material->Set(cutOff, visible ? Shown : Hidden);
}

void ActorVisibility::SetWeaponEffVisible(bool isVisible, bool holdShield) {
  Show(me().m_weapon_eff, isVisible);
  if (!holdShield) Show(me().m_shield_eff, isVisible);
}
void ActorVisibility::SetPetEffVisible(bool isVisible) {
  for (auto& effect : m_pet_eff)
    if (effect) Show(effect->object, isVisible);
}

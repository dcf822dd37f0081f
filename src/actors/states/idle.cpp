/*
 * Decides, frame by frame, what an actor does while it stands. Update tries the cases in order:
 * getting on a mount, being stunned, standing in town or transformed, being an NPC, and standing
 * ready to fight. A stun either brings back a saved mount or plays the stun clip and closes panels
 * the player had open. NPCs may greet first and turn to a player who comes near; m_deltaTime is
 * the clock for that greeting.
 */
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/journeys.h"
#include "actors/npc/panel_collection.h"
#include "actors/states/states.h"
#include "app/popups.h"
#include "engine/controls/joystick.h"
#include "engine/world/animator.h"
#include "features/camps/panel_flag_grab.h"
#include "features/family_war/family_battle_manager.h"
#include "hud/auto_hunt.h"
#include "player/joystick.h"
#include "player/player.h"
#include "scene/eff.h"
#include "scene/map_manager.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

namespace {

// Between two steps of the stick the player runs on, unless the thumb only rests there.
bool IsPushed(const Actor& actor) {
  // The pointer is followed only after the other two tests have passed, so their order matters.
  const auto stick = PLAYER::Joystick();
  return actor.IsMyActor() && PLAYER::IsUsingJoystick() && !(stick->axis == Vector2());
}

class State_Idle final : public IFsm {
  void Start(CharacterState) override {
    isSetForward = false;
    m_deltaTime = 0;
    // Asked once on entry; Update relies on this answer for as long as the state lasts.
    isTown = MapManager::IsTown();
    if (actor->IsMyActor() && PLAYER::auto_hunt_mode && !PLAYER::auto_hunt) GameManager::AutoHuntTimer();
  }

  void Update(float deltaTime) override {
    Actor_Info& info = *actor->Info;
    m_deltaTime += deltaTime;
    // Remount sets this flag, which keeps the journey from being started again in the next frame.
    if (info.IsMounting) return;
    // A SavedMountID of -1 means that no mount is waiting.
    if (info.IsDizzy()) return info.SavedMountID == -1 ? Stun() : Remount();
    if ((isTown && !info.IsTrigger) || actor->isTransformer) {
      // While the stick is pushed no clip is requested, so the running clip isn't cut off between
      // two steps.
      if (!IsPushed(*actor)) actor->PlayAnim(actor->isTransformer ? "astd" : "std", false);
    } else if (info.IsTrigger) {
      UpdateNPC();
    } else if (actor->m_is_playingskill == SkillPlay::None || info.isPet) {
      // Others wait until no skill is playing; a pet takes this clip regardless.
      actor->PlayAnim("astd", false);
    }
  }

  // The stun leaves time to get back on the mount left for a skill.
  void Remount() {
    Actor_Info& info = *actor->Info;
    info.mountId = info.SavedMountID;
    info.IsMounting = true;
    CharacterManager::StartJourney(CharacterManager::GetOnMount(actor));
  }

  // Runs in every frame of the stun. Hiding the panels makes their branches pass over the next
  // time.
  void Stun() {
    auto flagGrab = actor->IsMyActor() ? UI::GetPanelExist<Panel_FlagGrab>() : nullptr;
    if (flagGrab && flagGrab->IsVisible()) {
      flagGrab->SetVisible(false);
      actor->m_is_playingskill = SkillPlay::None;
      actor->IsCollectFlag = false;
    }
    // Effects are interrupted while another clip is still current, thus at the start of the stun
    // and not in each frame of it.
    if (actor->m_current_animID != "swim") EFF::InterruptEffectFromActor(actor, EFF::Interrupt::Stun);
    actor->PlayAnim("swim", false);
    if (!FamilyBattleManager::isInFamilyWar() || !actor->IsMyActor() || !UI::IsPanelVisible<Panel_Collection>()) return;
    actor->m_is_playingskill = SkillPlay::None;
    FamilyBattleManager::isScoreLoading = false;
    UI::SetVisiblePanel<Panel_Collection>(false);
  }

  // --- NPCs
  void UpdateNPC() {
    bool greets = actor->isSTD_1 && !actor->isTriggerWarp && !actor->isTriggerBoss && actor->GetAnimLen("std_1") > 0;
    if (greets) Greet();
    else Stand();
    if (actor->NPCFlag) TurnToPlayer();
  }
  void Stand() {
    bool hasStd = actor->overrideController && actor->overrideController->GetClip("std");
    if (!actor->isTriggerBoss && hasStd) {
      actor->PlayAnim("std", false);
    } else {
      // Needed just for the change to "astd"; once that is the current clip, the animator is left
      // alone.
      if (actor->m_current_animID != "astd" && actor->mAnimator) actor->mAnimator->Evaluate();
      actor->PlayAnim("astd", false);
    }
  }
  void Greet() {
    // A length of 0 means the greeting hasn't begun. With a clip of 3 seconds, "std_1" runs up to
    // 3, the standing clip follows until 10, and then isSTD_1 falls and Stand takes over. A
    // greeting longer than 10 seconds is still played out, because its length is tested first.
    if (m_npc_animLength <= 0) {
      m_npc_animLength = actor->PlayAnim("std_1", true);
      m_deltaTime = 0;
    }
    if (m_deltaTime <= m_npc_animLength) return;
    actor->PlayAnim(actor->GetAnimLen("std") > 0 ? "std" : "astd", false);
    if (m_deltaTime <= 10) return;
    m_deltaTime = m_npc_animLength = 0;
    actor->isSTD_1 = false;
  }
  void TurnToPlayer() {
    auto player = PLAYER::CurrentActor();
    if (player && VekUtil::GetDistancePower(actor->Pos(), player->Pos()) <= 9) {
      actor->SetForward(*player);
      isSetForward = true;
      return;
    }
    actor->lookAngle = static_cast<float>(actor->Info->lookAngle);
    // The flag falls only if the NPC had turned to the player before. One that is still waiting
    // for the player to come near keeps it.
    if (std::exchange(isSetForward, false)) actor->NPCFlag = false;
  }

  bool isTown = false, isSetForward = false;
  float m_deltaTime = 0;       // seconds since it stands, or since the greeting began
  float m_npc_animLength = 0;  // of the greeting; 0: none
};

}  // namespace

std::shared_ptr<IFsm> NewIdle() { return std::make_shared<State_Idle>(); }

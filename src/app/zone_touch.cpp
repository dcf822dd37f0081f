/*
 * Turns the touch state that PLAYER holds into walking, targets, gate requests and collecting.
 * ProcessInput clears the dirty mark once a touch is dealt with; an early return leaves it set, so
 * the touch is tried again. A finger still down leads to Hold, which may bring up the joystick,
 * and a lifted one to Touch or ReleaseOnGround. Touched gates and gates walked into share one
 * waiting time through LastSendTrigger.
 */
#include "app/zone_touch.h"

#include "actors/actor.h"
#include "actors/own_way.h"
#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/frame.h"
#include "engine/templates/template.h"
#include "features/camps/camp_manager.h"
#include "features/jobs/job_changing.h"
#include "features/quests/quest_manager.h"
#include "features/skills/skill_bar.h"
#include "hud/panel_player_info_simple.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "player/player.h"
#include "player/zone_visit.h"
#include "scene/effect_parts.h"
#include "scene/map_manager.h"
#include "scene/player_joystick.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace {
Ref<Object> indicator;  // shows where the player walks to

float Setting(const char* name) { return DataListManager::inst.GetData("GameConfig", name).GetFloat("time"); }
// With a delta of 2, a warning at second 10 makes gates wait until second 12.
bool TriggerWaits() { return Time::Now() - PLAYER::LastSendTrigger < PLAYER::SendTriggerDelta; }
void WarnOfLevel(const Actor& gate) {
  UI::FloatingBox(Format(TEXT::MESSAGE("MapLevelLimit1"), gate.Info->level));
  PLAYER::LastSendTrigger = Time::Now();
}

// Returns false if the touch must be handled again in the next frame.
bool Touch(const Ref<Actor>& target, Actor& player) {
  const Actor_Info& info = *target->Info;
  // During a skill of the kind Moving nothing is requested, but the target is still selected
  // below.
  if (player.m_is_playingskill != SkillPlay::Moving) {
    if (info.IsTrigger) {
      // For a warp above the player's level the touch stays pending while the wait lasts, then
      // ends with the warning and without a new target.
      if (!info.IsWorldBoss && target->isTriggerWarp && info.level > player.Info->level) {
        if (TriggerWaits()) return false;
        WarnOfLevel(*target);
        return true;
      }
      NET::GAME_REQ::Request_Trigger(info.id);
    } else if (info.IsGoods) {
      if (PLAYER::CurrentActorInfo()->IsObserver) PLAYER::DisableJoystick(true);
      else CollectGoods(*target);
    }
  }
  // The player now has a target, so the mark for a point on the ground goes.
  if (indicator) indicator->SetActive(false);
  PLAYER::lastSelectedActor = target;
  player.SetTarget(target->Info);
  PLAYER::DisableJoystick(true);
  PLAYER::RestThumb();
  return true;
}

Routine DisableJoystickDelay() {
  co_await Seconds(Setting("DelayDisappear"));
  PLAYER::DisableJoystick(true);
}

void Hold() {
  // The gate is checked only after the hold has lasted long enough, because that check can itself
  // send a request.
  if (PLAYER::TouchHoldTime > Setting("ShowJoystick") && !CheckEnterTriggerWrap()) PLAYER::EnableJoystick();
}

void ReleaseOnGround(const Vector3& point) {
  if (PLAYER::SendTriggerWrap) return PLAYER::DisableJoystick(true);
  // Lifting the thumb after steering is not a tap, so no walk to that point follows.
  if (PLAYER::input_hasSteered)
    return PLAYER::UsingJoystick() ? PLAYER::DisableJoystickFadeOut() : PLAYER::DisableJoystick(true);
  if (!MapManager::IsWalkable(point)) {
    if (PLAYER::JoystickTouchMoved) PLAYER::DisableJoystickFadeOut();
    else if (auto joystick = PLAYER::PlayersJoystick()) joystick->Start(DisableJoystickDelay());
    return;
  }
  PLAYER::DisableJoystick(true);
  // The joystick is already off here; only the walk is refused.
  if (MapManager::IsInLimitArea(point) || JobChangingManager::isViewCameraEnabled) return;
  PLAYER::RestThumb();
  NormalTouchEvent(point);
}
}  // namespace

void ProcessInput() {
  if (!PLAYER::isDirtyInput) return;
  auto player = PLAYER::CurrentActor();
  if (!player || player->Info->PlaySkillStatus != SkillPlay::Unset) return;  // later, when the player is there and free
  Vector3 point = PLAYER::input_point;
  auto target = PLAYER::input_target_actor;
  if (PLAYER::input_hasSteered) target = nullptr;  // the steering thumb lies on an actor only by chance
  if (target) {
    // A touch on the player's own actor matches neither line and is simply cleared.
    if (target != player && !PLAYER::input_isUp) Hold();
    if (target != player && PLAYER::input_isUp && !player->isSkillStand && !Touch(target, *player)) return;
  } else {
    if (PLAYER::input_isUp) ReleaseOnGround(point);
    else Hold();
  }
  PLAYER::isDirtyInput = false;
}

// While the player's camp builds, some goods can only be collected at certain stages.
void CollectGoods(const Actor& goods) {
  auto quest = QuestManager::campBuildQuest;
  std::string name = goods.GoodsData.Name();
  bool blessing = name.find(DEF_PVP::JiaChi) != name.npos, brick = name.find(DEF_PVP::BanZhuan) != name.npos;
  const char* refusal = nullptr;
  // Without the quest nothing is refused. Blessing goods need a complete quest and at least one
  // blessing left, while brick goods are refused once it is complete: complete with a count of 0
  // gives "CampBuildBlessCntNotEnough".
  if (quest && !quest->IsComplete && blessing) refusal = "CampBuildOrderError";
  if (quest && quest->IsComplete && brick) refusal = "CampBuildNotCommit";
  if (quest && quest->IsComplete && blessing && CampManager::BlessingCount < 1) refusal = "CampBuildBlessCntNotEnough";
  if (refusal) UI::FloatingMessage(refusal);
  else NET::GAME_REQ::Request_Collect(goods.Info->id);
}

void NormalTouchEvent(const Vector3& point) {
  auto player = PLAYER::CurrentActor();
  // Created when there is none; later taps reuse it and initialise its timer again.
  if (!indicator) {
    indicator = OBJ::CreateObject("Effect/indication", nullptr, false);
  } else {
    indicator->SetActive(true);
    if (auto timer = indicator->Get<VekTimeEvent>()) timer->Init();
    if (player->TargetInfo) {
      player->SetTarget(nullptr);
      PLAYER::lastSelectedActor = nullptr;
    }
    if (auto hud = UI::Hud()) hud->notInvalidate_TargetHud();
  }
  NET::GAME_REQ::GoTo(point);
  // The walk is requested even if there is no indicator to place.
  if (indicator) indicator->SetPosition(point);
}

bool CheckEnterTriggerWrap() {
  static Ref<Actor> entered;  // not entered again: after closing a dungeon's list the player still stands in its gate
  if (PLAYER::SendTriggerWrap) return true;
  auto gate = PLAYER::CheckOnTriggerWarp();
  // Leaving the gate forgets it, so that stepping in again counts as a new entry.
  if (!gate) entered = nullptr;
  if (!gate || gate == entered) return false;
  // An inactive gate keeps the joystick away but sends nothing.
  if (!gate->object->Active()) return true;
  auto player = PLAYER::CurrentActor();
  // A dungeon's gate is never locked here: a level 50 warp stops a level 40 player, a level 50
  // dungeon gate doesn't.
  bool dungeon = gate->isTriggerDungeon(), locked = !dungeon && gate->Info->level > player->Info->level;
  if (TriggerWaits()) return false;
  if (locked) {
    WarnOfLevel(*gate);
    return false;
  }
  // The player stops and the joystick goes before the request is sent.
  player->ChangeToIdle();
  PLAYER::DisableJoystick(true);
  NET::GAME_REQ::Request_Trigger(gate->Info->id);
  PLAYER::AwaitGate();
  // Only dungeon gates are remembered.
  if (dungeon) entered = gate;
  return true;
}

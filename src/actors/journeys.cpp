/*
 * Takes actors through changes that need several frames, such as getting off a mount, arriving in
 * a zone or changing shape. Each routine first writes the new facts into the Actor_Info, then has
 * the actor made anew from it. Since the actor may be replaced or gone after each wait, the
 * routines keep the info and look the actor up again by id. SavedMountID links them:
 * PlayUnmountWrap stores the mount there, GetOnMountFromWrap puts it back and resets it to -1, and
 * PlayWrap waits for that -1.
 */
#include "actors/journeys.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/message_handlers.h"
#include "app/game_manager.h"
#include "app/loading.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/combat.h"
#include "player/player.h"
#include "scene/map_manager.h"

namespace CharacterManager {

using Status = Actor_Info::QuestWrapStatus;

// The host is the game manager and not the actor, so a routine can go on after the actor that it
// began with is replaced.
void StartJourney(Routine routine) { GameManager::Host().Start(std::move(routine)); }
void DelayPlayWrap(int id) { StartJourney(PlayWrap(id)); }

static void SwitchAutoHunt(bool on) {
  if (auto hud = UI::Hud()) hud->SetAutoHuntWork(on);
}
// A place on the ground is the world's x and z; the height is dropped.
static Vec2 GroundPoint(const Actor& actor) {
  Vector3 place = actor.object->Position();
  return {place.x, place.z};
}
static Routine WaitUntilMade(int id) {
  while (!GetActor(id)) co_await EndOfFrame();
}
// The running clip may have the same name, but the new model has to begin it anyway.
static void Stand(Actor& actor) {
  bool town = MapManager::IsTown();
  // Noting the opposite clip makes the name differ from the one asked for: in town "astd" is noted
  // and "std" is played.
  actor.m_current_animID = town ? "astd" : "std";
  actor.PlayAnim(town ? "std" : "astd", true);
}
// The state alone isn't enough: PlayWrap uses WRAP for arrivals too, but with the status Process.
bool IsLeaving(const Actor& actor) { return actor.Is(CharacterState::WRAP) && actor.Info->WrapInfo == Status::Start; }

// The caller has to store the old actor's angle in OringinLookAngle first, as the new actor gets
// it from there.
static void UpdateKeepingAngle(const Shared<Actor_Info>& info) {
  if (auto actor = UpdateActorByInfo(info)) actor->lookAngle = info->OringinLookAngle;
}

Routine GetOnMount(Ref<Actor> act) {
  if (!act) co_return;
  auto info = act->Info;
  info->cPos = GroundPoint(*act);
  UpdateActorByInfo(info);
  co_await Seconds(0.1);
  info->IsMounting = false;
  info->SavedMountID = -1;
  info->PlaySkillStatus = SkillPlay::Unset;
  auto actor = GetActor(info->id);
  if (!actor) co_return;
  actor->m_current_animID = "std";
  actor->PlayAnim("astd", true);
  // The flag is cleared as it is read, so hunting resumes only once.
  if (actor->IsMyActor() && std::exchange(info->IsAutoHunt, false)) SwitchAutoHunt(true);
  if (info->IsDizzy()) actor->isInvalidateBuff = true;
  actor->ChangeState(CharacterState::IDLE, false);
}

Routine PlayUnmountWrap(Shared<Actor_Info> info, Status status) {
  co_await WaitUntilMade(info->id);
  auto actor = GetActor(info->id);
  // With mount 7, SavedMountID becomes 7 and mountId 0, so the next figure is made without a
  // mount.
  info->SavedMountID = std::exchange(info->mountId, 0);
  if (actor->IsMyActor()) {
    // Has to come before the switch, or it would remember that hunting is off.
    info->IsAutoHunt = PLAYER::auto_hunt;
    SwitchAutoHunt(false);
    info->cPos = actor->Pos();
  }
  actor->ChangeState(CharacterState::IDLE, true);
  co_await NextFrame();
  actor = GetActor(info->id);
  if (!actor) co_return;
  info->OringinLookAngle = actor->lookAngle;
  info->IsBorn = false;
  info->WrapInfo = status;
  UpdateKeepingAngle(info);
  if (status == Status::Start) actor->ChangeState(CharacterState::WRAP, true);
}

Routine GetOnMountFromWrap(Shared<Actor_Info> info) {
  auto actor = GetActor(info->id);
  if (!actor) co_return;
  info->OringinLookAngle = actor->lookAngle;
  info->WrapInfo = Status::None;
  // Set before the update, so that the new figure is made with its mount.
  info->mountId = info->SavedMountID;
  actor->m_current_animID = MapManager::IsTown() ? "std" : "astd";
  UpdateKeepingAngle(info);
  co_await Seconds(0.1);
  // Comes before the check for the actor, so that PlayWrap is released even if the actor has gone
  // meanwhile.
  info->SavedMountID = -1;
  actor = GetActor(info->id);
  if (!actor) co_return;
  Stand(*actor);
  actor->CheckNextAfterWrap();
}

Routine PlayWrap(int id) {
  auto info = GetActorInfo(id);
  if (!info) co_return;
  if (info->mountId != 0) {
    StartJourney(PlayUnmountWrap(info, Status::Process));
  } else if (auto actor = GetActor(id)) {
    info->WrapInfo = Status::Process;
    actor->ChangeState(CharacterState::WRAP, true);
  }
  // Gives the unmounting a frame to fill SavedMountID. An actor that had no mount has -1 there and
  // passes straight through.
  co_await NextFrame();
  while (info->SavedMountID != -1) co_await NextFrame();
  // An actor that has gone counts as arrived, so the wait can't hang on it.
  auto arriving = [id] {
    auto actor = GetActor(id);
    return actor && (actor->State() == CharacterState::REVIVE || actor->Is(CharacterState::WRAP));
  };
  while (arriving()) co_await NextFrame();
  GameManager::OnLoadingFinish(PLAYER::current_character_Id);
}

Routine UpdateTransformer(Shared<Actor_Info> info) {
  co_await Seconds(0.1);
  if (auto actor = GetActor(info->id)) {
    // The new figure is made where the old one stands now, so the place is taken before the old
    // one is given up.
    info->cPos = actor->Pos();
    GiveUpFigure(*actor);
    AddActor(info);
    MakeAtOnce(info->id);
  }
  co_await WaitUntilMade(info->id);
  co_await Seconds(0.1);
  // One that walks already keeps its walking clip.
  if (auto actor = GetActor(info->id); actor && !actor->IsMove()) Stand(*actor);
}

Routine PlayUltimateSkill(Shared<Actor_Info> info) {
  auto actor = GetActor(info->id);
  if (!actor) co_return;
  if (actor->IsMyActor()) {
    info->IsAutoHunt = PLAYER::auto_hunt;
    SwitchAutoHunt(false);
  }
  info->cPos = GroundPoint(*actor);
  co_await NextFrame();
  actor = UpdateActorByInfo(info);
  if (!actor) co_return;
  actor->isSkillStand = true;
  actor->m_is_playingskill = info->PlaySkillStatus;
  if (info->SavedSkillMsg) NET::GAME_RES::NormalCharacterSkillNew(*info->SavedSkillMsg);
}

}  // namespace CharacterManager

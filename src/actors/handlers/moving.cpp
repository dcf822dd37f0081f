// How actors walk. The client doesn't show an actor quite where the server has it.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/journeys.h"
#include "actors/message_handlers.h"
#include "actors/own_way.h"
#include "features/camps/panel_flag_grab.h"
#include "net/messages/actors.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "player/player.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

namespace NET::GAME_RES {

using Move = PKS_ZC_FieldObject_MOVE::MoveType;

MoveTiming TimeMove(float serverDistance, float clientDistance, float duration) {
  constexpr float SameWay = 1, SameTime = 0.5f, Tolerance = 0.1f;  // units, seconds, a share
  if (serverDistance <= 0) return {duration, false};
  float ratio = clientDistance / serverDistance, rescaled = ratio * duration;
  bool lost = std::abs(clientDistance - serverDistance) > SameWay && std::abs(rescaled - duration) > SameTime &&
              std::abs(ratio - 1) > Tolerance;
  return lost ? MoveTiming{duration, true} : MoveTiming{rescaled, false};
}

static void BreakFlagGrab(Actor& player) {
  if (!UI::IsPanelVisible<Panel_FlagGrab>()) return;
  UI::HidePanel<Panel_FlagGrab>();
  player.m_is_playingskill = SkillPlay::None;
  player.IsCollectFlag = false;
}

// Actors out of sight begin where the server has them. The player runs from where it stands, unless the server has it
// far away.
static MoveTiming TimeWay(const Actor& actor, Vec2 from, Vec2 to, float duration) {
  constexpr float FarOff = 10;  // units
  const float serverDistance = VekUtil::GetDistance(from, to);
  const float clientDistance = NAVMESHUTIL::LengthOf(actor.Pos(), NAVMESHUTIL::GetPath(actor.Pos(), to));
  if (actor.IsMyActor()) return {duration, std::abs(clientDistance - serverDistance) > FarOff};
  return actor.IsVisible ? TimeMove(serverDistance, clientDistance, duration) : MoveTiming{duration, true};
}

void OnMove(Actor& actor, const PKS_ZC_FieldObject_MOVE& m) {
  constexpr float Arrived = 0.3f;
  const Vec2 from{m.position->x, m.position->y}, to{m.destination->x, m.destination->y};
  if (actor.IsDead() || !std::isfinite(from.x + from.y + to.x + to.y + m.duration)) return;
  const bool mine = actor.IsMyActor(), isThrown = m.movetype == Move::KnockFly;
  if (mine) {
    if (CharacterManager::IsLeaving(actor) && !isThrown) return;  // the next corner of the way that it has left
    BreakFlagGrab(actor);
  }
  actor.Info->dPos = to;
  if (!isThrown) actor.Info->cPos = from;
  const auto [duration, leaps] = m.movetype == Move::COMMON ? TimeWay(actor, from, to, m.duration)
                                                            : MoveTiming{m.duration, m.movetype == Move::Charge};
  if (leaps) actor.BindPosition(true);
  if (!actor.IsMove() && VekUtil::GetDistance(actor.Pos(), to) < Arrived) {  // a blow that has begun goes on
    if (mine) actor.StopAutoPath();
    return;
  }
  actor.SetChaseTarget(m.target_id);
  actor.SetDuration(duration);
  actor.SetSpeedScale(m.speed_scale > 0 && std::isfinite(m.speed_scale) ? m.speed_scale : 1);
  switch (m.movetype) {
    case Move::COMMON:
      actor.movetype = "common";
      actor.ChangeState(CharacterState::RUN, true);
      break;
    case Move::KnockFly:
      actor.movetype = "knockfly";
      actor.ChangeState(CharacterState::KNOCKFLY, true);
      break;
    case Move::Charge: actor.movetype = "charge"; break;
  }
}

// While a zone loads, its people walk on: each is made where it has got to.
static void MoveWhenMade(Actor_Info& info, const PKS_ZC_FieldObject_MOVE& m) {
  info.cPos = {m.position->x, m.position->y};
  CharacterManager::Start(CharacterManager::ActorMove(info.id, m.destination->x, m.destination->y, m.duration,
                                                      m.speed_scale, m.target_id, static_cast<int>(m.movetype)));
}

static bool Counts(const Actor& actor, const PKS_ZC_FieldObject_MOVE& m) {
  if (!actor.IsMyActor() || m.movetype == Move::Charge) return true;
  return !PLAYER::IsUsingJoystick() && (m.movetype == Move::KnockFly || GAME_REQ::FollowsServer(actor));
}
void OnCharacterMove(const PKS_ZC_FieldObject_MOVE& m) {
  auto actor = CharacterManager::GetActor(m.instance_id);
  auto info = CharacterManager::GetActorInfo(m.instance_id);
  if (!actor && info && info->id != PLAYER::current_character_Id) return MoveWhenMade(*info, m);
  if (actor && Counts(*actor, m)) OnMove(*actor, m);
}
void OnFieldObjectPosition(const PKS_ZC_FieldObject_Position& m) {
  for (auto& move : m.moveList) {
    auto actor = CharacterManager::GetActor(move.instance_id);
    if (!actor) continue;
    if (actor->IsMyActor() && PLAYER::IsUsingJoystick()) break;
    if (Counts(*actor, move)) OnMove(*actor, move);
  }
}

// The player stops when led, or when it has vanished for a journey but stays after all. On a slow line the message may
// come early: if still heading for that place, it runs on.
static bool IsToStop(const Actor& player, Vec2 place) {
  const bool isGone = player.Is(CharacterState::WRAP) && !CharacterManager::IsLeaving(player);
  return isGone || (player.IsMove() && player.Info->dPos != place && GAME_REQ::FollowsServer(player));
}
void OnCharacterStop(const PKS_ZC_CHARACTER_STOP& m) {
  auto actor = CharacterManager::GetActor(m.instance_id);
  auto info = CharacterManager::GetActorInfo(m.instance_id);
  if (!info || (actor && actor->IsDead())) return;
  const Vec2 place{m.position->x, m.position->y};
  if (actor && actor->IsMyActor() && !IsToStop(*actor, place)) return;
  info->cPos = info->dPos = place;
  if (!actor) return;  // it is made there
  // A running player doesn't leap: it tells the server where it stands.
  if (!actor->IsMyActor() || !actor->IsMove()) actor->BindPosition(true);
  auto player = PLAYER::CurrentActor();
  if (actor->Info->type == ActorType::TRIGGER && player) actor->SetForward(actor->Pos(), player->Pos());
  actor->ChangeState(CharacterState::IDLE, true);
}

}  // namespace NET::GAME_RES

// Who walks where. The server's actor isn't quite where the client shows it.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/journeys.h"
#include "actors/message_handlers.h"
#include "features/camps/panel_flag_grab.h"
#include "net/messages/actors.h"
#include "net/requests/movement.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "player/player.h"
#include "scene/map_manager.h"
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

static bool IsClear(Vec2 from, Vec2 to) {
  return MapManager::IsDirect(NAVMESHUTIL::Vec2ToVector3(from), NAVMESHUTIL::Vec2ToVector3(to));
}
static void SetOff(Actor& actor, const PKS_ZC_FieldObject_MOVE& m) {
  constexpr float Arrived = 0.3f;
  Vec2 from{m.position->x, m.position->y}, to{m.destination->x, m.destination->y};
  if (actor.IsDead() || !std::isfinite(from.x + from.y + to.x + to.y + m.duration)) return;
  bool mine = actor.IsMyActor(), knocked = m.movetype == Move::KnockFly;
  if (mine) {
    if (CharacterManager::IsLeaving(actor) && !knocked) return;  // the next corner of the way that it was being led
    bool ownWay = PLAYER::IsFindPathInClient || PLAYER::IsFindPathByJoystick;
    if (ownWay && std::ranges::count(actor.StorePath, to)) return;  // it is going there already
    BreakFlagGrab(actor);
  }
  Actor_Info& info = *actor.Info;
  Vec2 before = info.cPos;
  info.dPos = to;
  info.cPos = from;
  float serverDistance = VekUtil::GetDistance(from, to), clientDistance = VekUtil::GetDistance(actor.Pos(), to);
  if (m.movetype == Move::Charge) actor.m_position = from;

  // Of a way that comes all at once only the last leg counts. Who is out of sight may begin it in the right place, and
  // who is still behind a house has to.
  const bool leaps = (!mine && !actor.IsVisible) || !IsClear(actor.Pos(), from);
  auto [duration, snap] = leaps ? MoveTiming{m.duration, true} : TimeMove(serverDistance, clientDistance, m.duration);
  if (snap && !knocked) actor.BindPosition(true);
  if (clientDistance < Arrived && (mine || serverDistance < Arrived)) return;  // a blow that has begun goes on
  if (mine) PLAYER::IsFindPathInClient = false;  // who finds its own way says so afterwards
  if (knocked) {
    info.cPos = before;
    duration = m.duration;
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

static float SecondsToCorner(const Actor& actor, const PKS_ZC_FieldObject_MOVE& m) {
  constexpr float There = 0.3f, Longest = 2;
  const Vec2 corner{m.position->x, m.position->y}, to{m.destination->x, m.destination->y};
  const float away = VekUtil::GetDistance(actor.Pos(), corner);
  if (!actor.IsVisible || m.movetype != Move::COMMON || !(away > There)) return 0;
  if (IsClear(actor.Pos(), to) || !IsClear(actor.Pos(), corner)) return 0;
  const float seconds = m.duration * away / VekUtil::GetDistance(corner, to);
  return seconds < Longest ? seconds : 0;
}
static Routine GoAroundCorner(Ref<Actor> actor, PKS_ZC_FieldObject_MOVE leg, float seconds) {
  constexpr float BeforeItStops = 0.05f;
  PKS_ZC_FieldObject_MOVE before = leg;
  before.position = PKS_ZC_VEC2{.x = actor->Pos().x, .y = actor->Pos().y};
  before.destination = leg.position;
  before.duration = seconds;
  SetOff(*actor, before);
  const Vec2 corner = actor->Info->dPos;
  co_await Seconds(seconds - BeforeItStops);
  if (actor->Info->dPos != corner) co_return;  // the server has stopped it
  if (actor->IsMove() || (actor->Is(CharacterState::IDLE) && actor->Pos() == corner)) SetOff(*actor, leg);
  else actor->Info->dPos = {leg.destination->x, leg.destination->y};  // something has kept it, but only here
}

// On a line that comes in fits and starts, the next leg is told before this one ends. Straight from here it may lead
// through the house whose corner that is.
void OnMove(Actor& actor, const PKS_ZC_FieldObject_MOVE& m) {
  constexpr const char* NextLeg = "next leg";
  actor.Stop(NextLeg);
  const float seconds = SecondsToCorner(actor, m);
  if (seconds > 0) actor.Start(NextLeg, GoAroundCorner(&actor, m, seconds));
  else SetOff(actor, m);
}

// While a zone loads, its people walk on: each is made where it has got to.
static void MoveWhenMade(Actor_Info& info, const PKS_ZC_FieldObject_MOVE& m) {
  info.cPos = {m.position->x, m.position->y};
  CharacterManager::Start(CharacterManager::ActorMove(info.id, m.destination->x, m.destination->y, m.duration,
                                                      m.speed_scale, m.target_id, static_cast<int>(m.movetype)));
}

static bool Counts(const Actor& actor, const PKS_ZC_FieldObject_MOVE& m) {
  if (!actor.IsMyActor() || m.movetype == Move::Charge) return true;
  return !PLAYER::UsingJoystick() && (m.movetype == Move::KnockFly || GAME_REQ::FollowsServer(actor));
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
    if (actor->IsMyActor() && PLAYER::UsingJoystick()) break;
    if (Counts(*actor, move)) OnMove(*actor, move);
  }
}

// The player's own one stops when it is led, or has vanished for a journey and stays after all. Who heads for that
// place runs on: on a late line the word may come before it is there.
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
  if (!actor->IsVisible) actor->BindPosition(true);
  auto player = PLAYER::CurrentActor();
  if (actor->Info->type == ActorType::TRIGGER && player) actor->SetForward(actor->Pos(), player->Pos());
  actor->ChangeState(CharacterState::IDLE, true);
}

}  // namespace NET::GAME_RES

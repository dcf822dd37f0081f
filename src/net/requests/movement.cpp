#include "net/requests/movement.h"

#include "actors/actor.h"
#include "actors/message_handlers.h"
#include "net/messages/actors.h"
#include "net/net.h"
#include "player/joystick.h"
#include "player/player.h"
#include "scene/map_manager.h"

namespace NET::GAME_REQ {

bool ForceSendMove = false;
Vector3 LastMovePoint;

namespace {

constexpr float kMoveTick = 0.2f;  // seconds between two reports
constexpr float kSame = 0.0001f;   // nearer points are the same

float sinceReport = 0;
Vector3 reported;

bool Changed() {
  return std::abs(LastMovePoint.x - reported.x) > kSame || std::abs(LastMovePoint.z - reported.z) > kSame;
}

void WalkTo(Actor& actor, Vector3 point) {
  LastMovePoint = point;
  const Vec2 from = actor.Pos(), to{point.x, point.z};
  GAME_RES::OnMove(actor, {.instance_id = PLAYER::current_character_Id,
                           .destination = {{.x = to.x, .y = to.y}},
                           .position = {{.x = from.x, .y = from.y}},
                           .speed_scale = 1,
                           .duration = PLAYER::CurrentSpeed() * 0.001f * (to - from).magnitude()});
}

}  // namespace

void Process(float deltaTime) {
  if (PLAYER::MapTransforming) return;
  sinceReport += deltaTime;
  if (!ForceSendMove && !(Changed() && sinceReport >= kMoveTick)) return;
  sinceReport = 0;
  reported = LastMovePoint;
  Send(PKS_CZ_CHARACTER_MOVE{.x = LastMovePoint.x, .y = LastMovePoint.z});
  PLAYER::isAutoPathfinding = false;
  ForceSendMove = false;
}

void Move(Vector3 hitPoint) {
  Actor& actor = *PLAYER::CurrentActor();
  actor.ReleaseTarget();
  if (PLAYER::UsingJoystick()) {
    if (PLAYER::IsFindPathByJoystick || MapManager::IsInLimitArea(hitPoint)) return;
    if (!MapManager::PointInTriangles(hitPoint)) {  // along the edge of the walkable ground
      if (actor.m_is_playingskill != SkillPlay::Moving) actor.PlayAnim(MapManager::IsTown() ? "run_std" : "run", false);
      if (PLAYER::InTriangleIndex < 0) return;
      hitPoint = MapManager::GetDirection(actor.View_Pos(), hitPoint);
      if (hitPoint == Vector3()) return;
    }
  }
  WalkTo(actor, hitPoint);
}

void ResetMovePoint() {
  LastMovePoint = reported = PLAYER::CurrentActor()->View_Pos();
  sinceReport = 0;
}

void StopSendMoveMsg() {
  reported.x = LastMovePoint.x;
  reported.z = LastMovePoint.z;
}

}  // namespace NET::GAME_REQ

#include "net/requests/movement.h"

#include "actors/actor.h"
#include "actors/message_handlers.h"
#include "battle/local_server/server_entry.h"
#include "net/messages/actors.h"
#include "net/net.h"
#include "net/requests/place.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "player/player.h"
#include "scene/map_manager.h"

namespace NET::GAME_REQ {

bool ForceSendMove = false;
Vector3 LastMovePoint;

namespace {

constexpr float kMoveTick = 0.2f;  // seconds between two reports
constexpr float kSame = 0.0001f;   // nearer points are the same
constexpr float kArrived = 0.3f;   // nobody sets out for what is nearer

float sinceReport = 0;
Vector3 reported;
Vec2 heard;             // by the server: the latest of these
bool isBehind = false;  // the server, see IsServerBehind

bool Changed() {
  return std::abs(LastMovePoint.x - reported.x) > kSame || std::abs(LastMovePoint.z - reported.z) > kSame;
}

void Report() {
  sinceReport = 0;
  reported = LastMovePoint;
  heard = {LastMovePoint.x, LastMovePoint.z};
  Send(PKS_CZ_CHARACTER_MOVE{.x = LastMovePoint.x, .y = LastMovePoint.z});
  PLAYER::isAutoPathfinding = false;
  ForceSendMove = false;
}

void BeginHere() {
  LastMovePoint = reported = PLAYER::CurrentActor()->View_Pos();
  sinceReport = 0;
  isBehind = false;
}

void WalkTo(Actor& actor, Vector3 point) {
  const Vec2 from = actor.Pos(), to{point.x, point.z};
  if (PLAYER::IsFindPathInClient && actor.IsMove() && actor.Info->dPos == to) return;  // it is on its way there
  LastMovePoint = point;
  isBehind = true;
  actor.StorePath.clear();
  const bool isThere = (to - from).magnitude() < kArrived && !PLAYER::UsingJoystick();
  if (isThere && actor.IsMove()) return actor.ChangeState(CharacterState::IDLE, true);  // it would run on elsewhere
  GAME_RES::OnMove(actor, {.instance_id = PLAYER::current_character_Id,
                           .destination = {{.x = to.x, .y = to.y}},
                           .position = {{.x = from.x, .y = from.y}},
                           .speed_scale = 1,
                           .duration = PLAYER::CurrentSpeed() * 0.001f * (to - from).magnitude()});
}

// Where the stick leads: straight ahead, else along the edge of the walkable ground. Who has got off the ground, after
// somebody whom nothing stops, comes back to it. None: the player stays.
std::optional<Vector3> Steered(Actor& actor, Vector3 ahead) {
  const Vector3 at = actor.View_Pos();
  const auto isRefused = [&](Vector3 point) { return !MapManager::IsClosed(at) && MapManager::IsInLimitArea(point); };
  if (isRefused(ahead)) return {};
  if (MapManager::PointInTriangles(ahead)) return ahead;
  if (actor.m_is_playingskill != SkillPlay::Moving) actor.PlayAnim(MapManager::IsTown() ? "run_std" : "run", false);
  if (!MapManager::PointInTriangles(at)) return MapManager::NearestGround(at);
  const Vector3 beside = MapManager::GetDirection(at, ahead);
  if (beside == Vector3() || isRefused(beside)) return {};
  return beside;
}

// Until the player is back a step would be lost, and pass for reported.
bool IsHeard() {
  const bool isReturning = m_protocol && m_protocol->Phase() == Protocol::RETURNING;
  return ServerEntry::inst().IsStart || (!isReturning && IsPlaceAgreed());
}

}  // namespace

void Process(float deltaTime) {
  if (PLAYER::MapTransforming) return;
  sinceReport += deltaTime;
  if (IsHeard() && (ForceSendMove || (Changed() && sinceReport >= kMoveTick))) Report();
}

void Move(Vector3 hitPoint) {
  Actor& actor = *PLAYER::CurrentActor();
  actor.ReleaseTarget();
  if (PLAYER::UsingJoystick()) {
    if (PLAYER::IsFindPathByJoystick) return;
    if (const auto step = Steered(actor, hitPoint)) WalkTo(actor, *step);
  } else {
    LeavePlaceInDoubt();
    WalkTo(actor, hitPoint);
  }
}

void ResetMovePoint() {
  AgreeOnPlace();
  BeginHere();
}

void StopSendMoveMsg() {
  reported.x = LastMovePoint.x;
  reported.z = LastMovePoint.z;
}

void StandStill() {
  const Vec2 place = PLAYER::CurrentActor()->Pos();
  LastMovePoint = {place.x, 0, place.y};
  isBehind = true;
  if (IsHeard() && place != heard) Report();
}

void ReportPlace() {
  const Actor& player = *PLAYER::CurrentActor();
  heard = player.Pos();
  if (!player.IsMove()) LastMovePoint = reported = {heard.x, 0, heard.y};
  else if (!PLAYER::IsFindPathInClient) LastMovePoint = {player.Info->dPos.x, 0, player.Info->dPos.y};  // it may be led
  Send(PKS_CZ_CHARACTER_MOVE{.x = heard.x, .y = heard.y});
}

bool IsServerBehind() { return isBehind; }
void HearFromServer(Vec2 place) { isBehind &= !IsLatestStep(place); }
bool IsLatestStep(Vec2 place) { return !Changed() && place == heard; }
void FollowServer() {
  auto actor = PLAYER::CurrentActor();
  if (!actor) return;
  LeavePlaceInDoubt();
  if (IsHeard() && Changed()) Report();  // or it would hear of that step afterwards, and go there
  BeginHere();                           // from wherever this ends, the way may lead to the same corner again …
  actor->EndWayAtCorner();               // … and the next step of its own would end the server's way
}

}  // namespace NET::GAME_REQ

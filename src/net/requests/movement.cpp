#include "net/requests/movement.h"

#include "actors/actor.h"
#include "actors/message_handlers.h"
#include "battle/local_server/server_entry.h"
#include "engine/core/frame.h"
#include "features/arena/jjc_manager.h"
#include "features/skills/skill_bar.h"
#include "hud/auto_hunt.h"
#include "net/messages/actors.h"
#include "net/net.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "player/player.h"
#include "scene/map_manager.h"

namespace NET::GAME_REQ {

bool ForceSendMove = false;
Vector3 LastMovePoint;

namespace {

constexpr float kMoveTick = 0.2f;  // seconds between two reports
constexpr float kArrived = 0.3f;   // nobody sets out for what is nearer

// The server walks the player straight to what it has last heard, unless it has overruled that: by a blow, a knock or a
// spell, which end this walk wherever it is, or by a way on which it leads.
Vec2 told, onServer;
bool isOverruled = false;
bool isLed = false;  // by the server, or has asked for it
float sinceReport = 0;

bool Changed() { return told != Vec2(LastMovePoint.x, LastMovePoint.z); }

void Report() {
  sinceReport = 0;
  told = {LastMovePoint.x, LastMovePoint.z};
  Send(PKS_CZ_CHARACTER_MOVE{.x = told.x, .y = told.y});
  isOverruled = isLed = PLAYER::isAutoPathfinding = ForceSendMove = false;
}

// Until the player is back a step would be lost, and pass for told.
bool IsHeard() { return ServerEntry::inst().IsStart || !m_protocol || m_protocol->Phase() != Protocol::RETURNING; }

bool Rests(const Actor& player) {
  constexpr float AWhile = 1;  // second
  return player.State() == CharacterState::IDLE && player.StateTime() > AWhile;
}
double Silence() { return ServerEntry::inst().IsStart || !m_protocol ? 0 : m_protocol->Silence(); }
bool IsSilent() { return Silence() > 1; }
// While the line stands still, the next leg of the way is only late.
bool IsLed(const Actor& player) { return PLAYER::isAutoPathfinding || (isLed && (!Rests(player) || IsSilent())); }

// Whom a knock throws, or a charge takes to an enemy, the server has where that ends.
bool IsThrown(const Actor& player) {
  const CharacterState state = player.State();
  return state == CharacterState::KNOCKFLY || state == CharacterState::CHARGE || state == CharacterState::ATTACK;
}

Vec2 Walked(Vec2 from, Vec2 to, float seconds) {
  const Vec2 way = to - from;
  const float step = seconds * 1000 / static_cast<float>(PLAYER::CurrentSpeed());
  return way.magnitude() > step ? from + way * (step / way.magnitude()) : to;
}

// Where the line stands still, the server hears only afterwards what was said since its last word, and goes on to where
// the player headed then.
void FollowOnServer(float seconds) {
  static Vec2 atLastWord, goalThen;
  if (!PLAYER::CurrentActor()) return;
  const Vec2 goal = isOverruled ? onServer : told;
  if (Silence() <= seconds) std::tie(atLastWord, goalThen) = std::pair(onServer, goal);
  onServer = IsSilent() ? Walked(atLastWord, goalThen, static_cast<float>(Silence())) : Walked(onServer, goal, seconds);
}

// To say so in the middle of a blow cuts that short for others: only who may be too far off to hit anybody does.
bool IsElsewhereOnServer(const Actor& player) {
  constexpr float Far = 2;
  return isOverruled && player.Info->IsCanMove() && (Rests(player) || (told - onServer).magnitude() > Far);
}

bool HasNews() {
  const auto player = PLAYER::CurrentActor();
  if (!player || player->State() != player->CurState() || IsLed(*player)) return false;
  if (!IsThrown(*player)) LastMovePoint = NAVMESHUTIL::Vec2ToVector3(player->Heading());
  return ForceSendMove || Changed() || IsElsewhereOnServer(*player);
}

void WalkTo(Actor& actor, Vector3 point) {
  const Vec2 from = actor.Pos(), to{point.x, point.z};
  ForceSendMove |= isLed || PLAYER::isAutoPathfinding;  // the server leads it elsewhere
  isLed = PLAYER::isAutoPathfinding = false;
  if (PLAYER::IsFindPathInClient && actor.IsMove() && actor.Info->dPos == to) return;  // it is on its way there
  LastMovePoint = point;
  actor.StorePath.clear();
  const bool isPushed = PLAYER::UsingJoystick() && (to - from).magnitude() < kArrived;
  if (isPushed) return;  // into a corner: it would tremble there
  GAME_RES::OnMove(actor, {.instance_id = PLAYER::current_character_Id,
                           .destination = {{.x = to.x, .y = to.y}},
                           .position = {{.x = from.x, .y = from.y}},
                           .speed_scale = 1,
                           .duration = PLAYER::CurrentSpeed() * 0.001f * (to - from).magnitude()});
}

void FindWayTo(Actor& player, Vec2 goal) {
  WalkTo(player, NAVMESHUTIL::Vec2ToVector3(goal));
  PLAYER::IsFindPathInClient = true;
  if ((goal - player.Pos()).magnitude() > kArrived) player.StorePath.push_back(goal);  // it may not get off at once
}
// Whatever has held it up on the way to where the player has tapped the ground: it goes on.
void GoOn(Actor& player) {
  if (player.StorePath.empty() || PLAYER::auto_hunt || player.IsMove() || !MayWalk(player)) return;
  FindWayTo(player, player.StorePath.back());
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

}  // namespace

void Process(float deltaTime) {
  if (PLAYER::MapTransforming || JJCManager::IsReplay()) return;
  sinceReport += deltaTime;
  if (const auto player = PLAYER::CurrentActor()) {
    GoOn(*player);
    isOverruled |= !player->Info->IsCanMove() || player->State() == CharacterState::KNOCKFLY;
  }
  if (!IsHeard()) return;
  FollowOnServer(deltaTime);
  if (HasNews() && (ForceSendMove || sinceReport >= kMoveTick)) Report();
}

void Move(Vector3 hitPoint) {
  Actor& actor = *PLAYER::CurrentActor();
  actor.ReleaseTarget();
  if (!PLAYER::UsingJoystick()) return WalkTo(actor, hitPoint);
  if (PLAYER::IsFindPathByJoystick) return;
  if (const auto step = Steered(actor, hitPoint)) WalkTo(actor, *step);
}

void GoTo(Vector3 ground) {
  Actor& player = *PLAYER::CurrentActor();
  const Vec2 goal = NAVMESHUTIL::Vector3ToVec2(ground);
  player.ReleaseTarget();
  if (MayWalk(player)) return FindWayTo(player, goal);
  player.StorePath = {goal};
  PLAYER::LocalMoveQueue.push_back(Time::Now());  // a blow ends a little earlier for it
}
bool MayWalk(const Actor& player) {
  const bool isBusy = PLAYER::isPlayingSkill || player.Info->PlaySkillStatus != SkillPlay::Unset ||
                      (player.isSkillStand && player.m_is_playingskill != SkillPlay::Moving);
  const bool isAway = player.Is(CharacterState::KNOCKFLY) || player.Is(CharacterState::WRAP) || player.IsDead();
  return !isBusy && !isAway && player.Info->IsCanMove();
}

void ResetMovePoint() {
  PLAYER::CurrentActor()->StorePath.clear();
  told = onServer = PLAYER::CurrentActor()->Pos();
  LastMovePoint = NAVMESHUTIL::Vec2ToVector3(told);
  sinceReport = 0;
  isOverruled = isLed = false;
}

void StopSendMoveMsg() { LastMovePoint = NAVMESHUTIL::Vec2ToVector3(told); }

void StandStill() {
  Actor& player = *PLAYER::CurrentActor();
  if (player.CurState() == CharacterState::RUN) player.ChangeState(CharacterState::IDLE, true);
  player.StorePath.clear();  // or the server couldn't lead it along the same way
  LastMovePoint = NAVMESHUTIL::Vec2ToVector3(player.Pos());
  if (IsHeard() && (Changed() || IsLed(player))) Report();
  isLed = PLAYER::isAutoPathfinding = false;
  isOverruled = true;
}
void FollowServer() {
  if (!IsLed(*PLAYER::CurrentActor())) StandStill();
  isOverruled = PLAYER::isAutoPathfinding = false;
  isLed = true;
}
bool FollowsServer(const Actor& player) {
  isLed |= PLAYER::isAutoPathfinding || Rests(player) || player.Is(CharacterState::WRAP);
  isOverruled |= isLed;
  return isLed;
}

}  // namespace NET::GAME_REQ

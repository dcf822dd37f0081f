#include "actors/own_way.h"

#include "actors/actor.h"
#include "actors/message_handlers.h"
#include "battle/local_server/server_entry.h"
#include "config/data_list_manager.h"
#include "config/world_types.h"
#include "engine/core/frame.h"
#include "features/arena/jjc_manager.h"
#include "features/quests/quest_manager.h"
#include "features/skills/skill_bar.h"
#include "hud/auto_hunt.h"
#include "net/messages/actors.h"
#include "net/net.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "player/player.h"
#include "scene/map_manager.h"

namespace NET::GAME_REQ {
namespace {

constexpr float kMoveTick = 0.2f;  // seconds between two reports
constexpr float kArrived = 0.3f;   // shorter ways aren't worth it

// Where the server leads the player, or will lead it once the next zone is there.
struct {
  bool isSet = false;
  std::string name;
  int type = PathTarget::None;
  Vec2 place;
} destination;
bool isLed = false;  // the server leads, or was asked to

// The server walks the player straight to the last reported place, unless it has overruled that: by a blow, a knock or
// a spell, which end this walk wherever it is, or by leading it elsewhere.
Vec2 told, onServer;
bool isOverruled = false;
bool isToHear = false;  // a report is due soon, even without news
float sinceReport = 0;

void Report(Vec2 place) {
  sinceReport = 0;
  told = place;
  Send(PKS_CZ_CHARACTER_MOVE{.x = place.x, .y = place.y});
  isOverruled = isLed = isToHear = false;
}

// While the connection is being restored, a report would be lost, but count as made.
bool IsHeard() { return ServerEntry::inst().IsStart || !m_protocol || m_protocol->Phase() != Protocol::RETURNING; }

bool Rests(const Actor& player) {
  constexpr float AWhile = 1;  // second
  return player.State() == CharacterState::IDLE && player.StateTime() > AWhile;
}
double Silence() { return ServerEntry::inst().IsStart || !m_protocol ? 0 : m_protocol->Silence(); }
bool IsSilent() { return Silence() > 1; }
// While the connection stalls, the next leg of the way is only late.
bool IsLed(const Actor& player) { return destination.isSet || (isLed && (!Rests(player) || IsSilent())); }

// For the server, a knock or a charge takes the player to its end in one leap.
bool IsThrown(const Actor& player) {
  const CharacterState state = player.State();
  return state == CharacterState::KNOCKFLY || state == CharacterState::CHARGE || state == CharacterState::ATTACK;
}

Vec2 Walked(Vec2 from, Vec2 to, float seconds) {
  const Vec2 way = to - from;
  const float step = seconds * 1000 / static_cast<float>(PLAYER::CurrentSpeed());
  return way.magnitude() > step ? from + way * (step / way.magnitude()) : to;
}

// While the connection stalls, the server gets no reports, and moves the player on to the goal that it knew at its last
// message.
void FollowOnServer(float seconds) {
  static Vec2 atLastWord, goalThen;
  const Vec2 goal = isOverruled ? onServer : told;
  if (Silence() <= seconds) std::tie(atLastWord, goalThen) = std::pair(onServer, goal);
  onServer = IsSilent() ? Walked(atLastWord, goalThen, static_cast<float>(Silence())) : Walked(onServer, goal, seconds);
}

// A report during a blow cuts it short for others, so it waits unless the player may be too far off to hit.
bool IsElsewhereOnServer(const Actor& player) {
  constexpr float Far = 2;
  return isOverruled && player.Info->IsCanMove() && (Rests(player) || (told - onServer).magnitude() > Far);
}

bool HasNews(const Actor& player) {
  if (player.State() != player.CurState() || IsLed(player)) return false;
  return isToHear || (!IsThrown(player) && player.Heading() != told) || IsElsewhereOnServer(player);
}

void SetOut(Actor& player, Vec2 to) {
  const Vec2 from = player.Pos();
  if (isLed || destination.isSet) ForceSendMove();  // the server leads it elsewhere
  isLed = false;
  HeadNowhere();
  if (PLAYER::IsFindPathInClient() && player.Info->dPos == to) return;  // it is on its way there
  player.StorePath.clear();
  const bool isPushed = PLAYER::UsingJoystick() && (to - from).magnitude() < kArrived;
  if (isPushed) return;  // into a corner, where it would tremble
  GAME_RES::OnMove(player, {.instance_id = PLAYER::current_character_Id,
                            .destination = {{.x = to.x, .y = to.y}},
                            .position = {{.x = from.x, .y = from.y}},
                            .speed_scale = 1,
                            .duration = PLAYER::CurrentSpeed() * 0.001f * (to - from).magnitude()});
}

void FindWayTo(Actor& player, Vec2 goal) {
  SetOut(player, goal);
  const bool isNear = (goal - player.Pos()).magnitude() <= kArrived;
  if (player.StorePath.empty() && !isNear) player.StorePath = {goal};  // if it can't set out yet
}
// Takes up its own way again after an interruption.
void GoOn(Actor& player) {
  if (player.StorePath.empty() || PLAYER::auto_hunt || player.IsMove() || !MayWalk(player)) return;
  FindWayTo(player, player.StorePath.back());
}

// Where the stick leads: straight ahead, else along the edge of the walkable ground. A player who has followed
// somebody off that ground comes back to it. Empty: the player stays.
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
  const auto player = PLAYER::CurrentActor();
  if (!player) return;
  GoOn(*player);
  isOverruled |= !player->Info->IsCanMove() || player->State() == CharacterState::KNOCKFLY;
  if (!IsHeard()) return;
  FollowOnServer(deltaTime);
  if (HasNews(*player) && (isToHear || sinceReport >= kMoveTick)) Report(player->Heading());
}

// --- ways of its own

void Move(Vector3 hitPoint) {
  PLAYER::GoOwnWay();
  Actor& player = *PLAYER::CurrentActor();
  player.ReleaseTarget();
  const auto step = PLAYER::UsingJoystick() ? Steered(player, hitPoint) : hitPoint;
  if (step) SetOut(player, NAVMESHUTIL::Vector3ToVec2(*step));
}
void WalkTo(Vector3 place) {
  Actor& player = *PLAYER::CurrentActor();
  player.ReleaseTarget();
  FindWayTo(player, NAVMESHUTIL::Vector3ToVec2(place));
}
void GoTo(Vector3 ground) {
  PLAYER::GoOwnWay();
  Actor& player = *PLAYER::CurrentActor();
  if (MayWalk(player)) return WalkTo(ground);
  player.ReleaseTarget();
  player.StorePath = {NAVMESHUTIL::Vector3ToVec2(ground)};
  PLAYER::LocalMoveQueue.push_back(Time::Now());  // a blow ends a little earlier for it
}
bool MayWalk(const Actor& player) {
  const bool isBusy = PLAYER::isPlayingSkill || player.Info->PlaySkillStatus != SkillPlay::Unset ||
                      (player.isSkillStand && player.m_is_playingskill != SkillPlay::Moving);
  const bool isAway = player.Is(CharacterState::KNOCKFLY) || player.Is(CharacterState::WRAP) || player.IsDead();
  return !isBusy && !isAway && player.Info->IsCanMove();
}
void StandStill() {
  Actor& player = *PLAYER::CurrentActor();
  if (player.CurState() == CharacterState::RUN) player.ChangeState(CharacterState::IDLE, true);
  player.StorePath.clear();  // or the server couldn't lead it along the same way
  if (IsHeard() && (player.Pos() != told || IsLed(player))) Report(player.Pos());
  isLed = false;
  HeadNowhere();
  isOverruled = true;
}

// --- ways on which the server leads

void FollowServer() {
  Actor& player = *PLAYER::CurrentActor();
  if (!IsLed(player)) StandStill();
  player.StorePath.clear();  // a tap while it was held back counts no more
  HeadNowhere();
  isOverruled = false;
  isLed = true;
}
void HeadFor(std::string name, int type) {
  constexpr const char* Tables[] = {"ZoneNPC", "ZoneMonster", "ZoneGoods"};
  const bool isPlaced = type >= PathTarget::Npc && type <= PathTarget::Goods;
  const Row row = isPlaced ? DataListManager::inst.GetData(Tables[type - PathTarget::Npc], name) : Row();
  destination = {true, std::move(name), type, {row.GetFloat("genPosX"), row.GetFloat("genPosZ")}};
}
void HeadNowhere() { destination = {}; }
bool FollowsServer(const Actor& player) {
  isLed |= destination.isSet || Rests(player) || player.Is(CharacterState::WRAP);
  isOverruled |= isLed;
  return isLed;
}

// --- what the server knows

void ForceSendMove() { isToHear = true; }
void ResetMovePoint() {
  PLAYER::CurrentActor()->StorePath.clear();
  told = onServer = PLAYER::CurrentActor()->Pos();
  sinceReport = 0;
  isOverruled = isLed = false;
}
Vector3 LastMovePoint() { return NAVMESHUTIL::Vec2ToVector3(PLAYER::CurrentActor()->Heading()); }

}  // namespace NET::GAME_REQ

// --- as others read it

const bool& PLAYER::isAutoPathfinding = NET::GAME_REQ::destination.isSet;
const std::string& PLAYER::autoPFTarget = NET::GAME_REQ::destination.name;
const int& PLAYER::autoPFType = NET::GAME_REQ::destination.type;
const Vec2& PLAYER::autoDestination = NET::GAME_REQ::destination.place;
bool PLAYER::IsFindPathInClient() {
  const auto player = CurrentActor();
  return player && player->IsMove() && !player->StorePath.empty() && player->StorePath.back() == player->Info->dPos;
}

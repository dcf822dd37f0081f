/*
 * Moves an actor along a path of corners and turns it to where it looks. BeginWay must come first:
 * it gets the path and prepares the first leg. Then Move advances the position on each step, and
 * CheckMoveEnd passes on to the next corner until none is left. BindPosition carries the result
 * over to the object in the world. The direction is kept apart from this: SetForward only sets the
 * wanted angle, and TurnToLookAngle brings the object there bit by bit.
 */
#include "actors/actor_movement.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/npc/interaction.h"
#include "actors/own_way.h"
#include "config/data_list_manager.h"
#include "config/world_types.h"
#include "engine/world/animator.h"
#include "features/arena/jjc_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/quest_manager.h"
#include "features/skills/skill_bar.h"
#include "hud/panel_player_info_simple.h"
#include "hud/vek_gauage_bar.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "player/speed.h"
#include "scene/map_manager.h"
#include "ui/vek_util.h"

namespace NAVMESHUTIL {
std::deque<Vec2> GetPath(Vec2 from, Vec2 to) {
  if (JJCManager::isJJC) return {to};  // the arena has its own ground
  return MapManager::GetWayAround(from, to);
}
float LengthOf(Vec2 from, const std::deque<Vec2>& path) {
  float length = 0;
  // The exchange hands out the previous corner and stores this one as the next start. From (0,0)
  // over (3,0) to (3,4) the sum is 3 + 4 = 7.
  for (const Vec2 corner : path) length += VekUtil::GetDistance(std::exchange(from, corner), corner);
  return length;
}
Vector3 GetNavMeshPosition(const Vector3& vec3) { return MapManager::GetRandomPosition(vec3, 0); }
Vector3 GetNavMeshPosition(Vec2 vec2) { return GetNavMeshPosition(Vec2ToVector3(vec2)); }
}  // namespace NAVMESHUTIL

void ActorMovement::BindPosition(bool isUpdateInfo) {
  if (isUpdateInfo) {
    Vec2& place = me().Info->cPos;
    // The sum is not finite as soon as either part is infinite or not a number. The last good
    // position is then written back into the info as well.
    if (!std::isfinite(place.x + place.y)) place = m_position;  // whatever the server said
    m_position = place;
  }
  constexpr Vec2 Nowhere{-1, -1};  // for actors without a place; others may stand there
  // Both positions must be Nowhere: an actor that walks onto that spot from elsewhere is still
  // placed.
  if (m_position == Nowhere && m_last_position == Nowhere) return;
  if (isUpdateInfo || m_position != m_last_position) {  // looking for the ground is expensive
    m_last_position = m_position;
    // The previous height goes along with the new place; only x and z come from the position.
    view_position = MapManager::GetViewPosition({m_position.x, view_position.y, m_position.y});
    me().object->SetPosition(view_position);
  }
  if (me().m_gaugeBar) me().m_gaugeBar->BindPosition(view_position);
}

// --- the way

Vec2 ActorMovement::Heading() const { return me().State() == CharacterState::RUN ? m_move_corner : m_position; }

void ActorMovement::InitPath(Vec2 from, Vec2 to) {
  m_move_from = from;
  if (me().IsMyActor() && PLAYER::IsFindPathInClient()) {
    m_path = MapManager::GetPath(from, to).value_or(std::deque<Vec2>());
    // Keeps the path from being empty, as front() is called on it below. Without a way the actor
    // then moves to where it stands and arrives at once.
    if (m_path.empty()) m_path = {from};
    // Stored whole, before the first corner is taken off.
    StorePath.insert(StorePath.end(), m_path.begin(), m_path.end());
    if (m_path.size() > 1) m_path.pop_front();
  } else {
    const bool isThrown = movetype == "knockfly";
    m_path = isThrown ? std::deque<Vec2>{to} : NAVMESHUTIL::GetPath(from, to);
  }
  // Spreads the given duration over the whole path: 2 seconds for a length of 8 are 0.25 per unit.
  // The lower bound avoids a division by zero when start and goal are the same.
  m_secondsPerUnit = m_duration / std::max(NAVMESHUTIL::LengthOf(from, m_path), 0.001f);
  m_move_corner = m_path.front();
  m_path.pop_front();
}

void ActorMovement::InitMoveValue() {
  m_move_factor = 0;
  // The player's own actor goes by its own speed, not by the given duration: a value of 150 means
  // 0.15 seconds per unit.
  if (me().IsMyActor()) m_secondsPerUnit = static_cast<float>(SpeedOf(me().Info->nature)) * 0.001f;
  // A leg of 4 units at 0.15 takes 0.6 seconds, so the factor grows by about 1.67 per second. A
  // leg without length starts out finished, which also avoids dividing by zero.
  const float duration = m_secondsPerUnit * VekUtil::GetDistance(m_move_corner, m_move_from);
  if (duration > 0) m_move_factorSpeed = 1 / duration;
  else m_move_factor = 1;
}

void ActorMovement::Move(float deltaTime) {
  m_move_factor += m_speed_scale * deltaTime * m_move_factorSpeed;
  float t = std::clamp(m_move_factor, 0.0f, 1.0f);
  // At the end the corner itself is taken, not the blend: CheckMoveEnd compares for equality, and
  // rounding could otherwise miss it.
  m_position = t == 1 ? m_move_corner : m_move_from * (1 - t) + m_move_corner * t;
}

bool ActorMovement::CheckMoveEnd() {
  // True only at the last corner. At the others it sets up the next leg and returns false; two
  // equal corners in a row leave the direction as it is.
  if (m_position != m_move_corner) return false;
  if (m_path.empty()) return true;
  m_move_from = m_move_corner;
  m_move_corner = m_path.front();
  m_path.pop_front();
  InitMoveValue();
  if (m_move_corner == m_move_from) return false;
  SetForward(m_move_from, m_move_corner);
  return false;
}
// Says nothing about distance: it ends a chase whose target is gone.
bool ActorMovement::CheckArriveRange() const { return !me().TargetActor(); }

void ActorMovement::BeginWay(Vec2 from, Vec2 to) {
  // InitMoveValue measures the leg that InitPath has just set, so the order is fixed.
  InitPath(from, to);
  InitMoveValue();
}

void ActorMovement::OnMoveStart() {
  BeginWay(m_position, me().Info->dPos);
  SetForward(m_move_from, m_move_corner);
  PlayRunAnim();
}
void ActorMovement::OnSkillMoveStart() {
  BeginWay(m_position, me().Info->dPos);
  // During a skill the actor faces its target even when the way leads elsewhere.
  if (auto target = me().TargetActor()) SetForward(*target);
  else SetForward(m_move_from, m_move_corner);
}

void ActorMovement::PlayRunAnim() {
  Actor& actor = me();
  if (MapManager::IsTown() && !actor.isTransformer && !actor.Info->isPet) {
    actor.PlayAnim("run_std", false);
  } else if (actor.m_is_playingskill == SkillPlay::Moving) {
    // Started once per ride: without the flag each call would begin the cross-fade again. In this
    // state only the mount gets a clip here, and the rider is left to its skill.
    if (!actor.mountAnimator || Mount_isMove) return;
    actor.mountAnimator->CrossFade("run", 0.03f);
    Mount_isMove = true;
    Mount_isStd = false;
  } else {
    Mount_isMove = false;
    actor.PlayAnim("run", false);
  }
}

void ActorMovement::OnChaseStart() {
  CheckChase();
  SetForward(m_move_from, m_move_corner);
  PlayRunAnim();
}
void ActorMovement::CheckChase() {
  auto target = me().TargetActor();
  // Aims at where the target stands now; if the target moves on, the path has to be made again.
  BeginWay(m_position, target ? target->Pos() : m_position);  // a chase without a target ends at once
}
bool ActorMovement::OnChase(float deltaTime) {
  Move(deltaTime);
  return CheckArriveRange() || CheckMoveEnd();
}

// --- what a stop leads to

void ActorMovement::OnMoveEnd() {
  Actor& actor = me();
  bool mine = actor.IsMyActor();
  if (mine) GreetNearestNPC();
  if (actor.Info->type == ActorType::TRIGGER) {
    auto player = PLAYER::CurrentActor();
    // A trigger that has stopped turns to a player nearby, otherwise back to its initial angle.
    // IsInRange also covers having no player.
    if (IsInRange(player, 1.3f)) SetForward(m_position, player->Pos());
    else lookAngle = static_cast<float>(actor.Info->initAngle);
  }
  if (PLAYER::CurrentActor() == &actor) StopAutoPath();
  if (mine) DigTreasure();
}
void ActorMovement::GreetNearestNPC() {
  if (auto npc = CharacterManager::GetNearestNPCInRange(m_position, 3)) npc->isSTD_1 = true;
}
void ActorMovement::StopAutoPath() {
  // Passing a corner or stopping early isn't an arrival, so the automatic path goes on unless the
  // goal is near. Ways to an NPC are left alone here.
  if (!PLAYER::isAutoPathfinding || PLAYER::autoPFType == PathTarget::Npc ||
      !m_position.IsInSquareRange(PLAYER::autoDestination, 2, 2))
    return;
  NET::GAME_REQ::HeadNowhere();
  auto hud = UI::Hud();
  if (hud && PLAYER::curQuestInfo && PLAYER::curQuestInfo->IsKillType()) hud->SetAutoHuntWork(true);
}
void ActorMovement::DigTreasure() {
  if (!QuestManager::SearchesHere() || PLAYER::IsInDungeon || JJCManager::isJJC ||
      !m_position.IsInSquareRange(NAVMESHUTIL::Vector3ToVec2(QuestManager::treasurePos), 10, 10))
    return;
  // The search is closed before the collecting starts, so another stop here doesn't begin it
  // again.
  QuestManager::FindTreasureState = false;
  QuestManager::IsTreasuring = true;
  INTERACTION::OnNPCCollect(nullptr, DataListManager::inst.GetData("ActivityConfig", 1).GetInt("SkillID"));
}

bool ActorMovement::IsInRange(Ptr<Actor> target, float range) const {
  // Measured from edge to edge. With two radii of 0.5 and a range of 1.3, a distance of 2.2 is in
  // range, as 1.7 is at most 1.8; a distance of 3 is not.
  return target && VekUtil::GetDistance(target->Pos(), m_position) - target->radius() <= me().radius() + range;
}

// --- looking

float ActorMovement::BearingOf(Vec2 direction) {
  // Degrees from the positive y axis towards positive x: (1,0) gives 90, (0,-1) gives 180 and
  // (-1,0) gives 270. Straight ahead gives 360, which is the same direction as 0.
  float angle = std::atan2(std::abs(direction.x), direction.y) * 180 / std::numbers::pi_v<float>;
  return direction.x > 0 ? angle : 360 - angle;
}
void ActorMovement::SetForward(const Actor& target) {
  if (target.Pos() != m_position) lookAngle = BearingOf(target.Pos() - m_position);
}
void ActorMovement::SetForward(Vec2 start, Vec2 end) {
  // A thrown actor keeps its facing while it flies backwards or sideways.
  if (movetype != "knockfly" && start != end) lookAngle = BearingOf(end - start);
}
void ActorMovement::SetLookAngle() {
  lookAngle = static_cast<float>(me().Info->lookAngle);
  // Sets the turned angle along with the wanted one, so the actor faces there at once instead of
  // easing into it.
  forward = {0, lookAngle, 0};
  me().object->SetEuler(forward);
}
void ActorMovement::TurnToLookAngle(float seconds) {
  // Gives the shorter way round, between -180 and 180: from 10 to 350 it is -20, not 340.
  float turn = std::remainder(lookAngle - forward.y, 360.0f);
  if (turn == 0) return;
  // Otherwise a share of the gap is closed: 0.02 seconds close 0.4 of it, so -20 becomes a turn of
  // -8. The share stops at 1, so a step longer than 0.05 seconds doesn't overshoot. Since the
  // share alone would only creep closer, the last bit is set exactly.
  if (std::abs(turn) < 0.01f) forward.y = lookAngle;  // close enough: the model can rest
  else forward.y += turn * std::min(1.0f, 20 * seconds);
  me().object->SetEuler(forward);
}

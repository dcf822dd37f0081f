// How the units of the local battle move: along straight segments, each sent to the clients in one message.
#include "battle/local_server/field_object.h"
#include "battle/local_server/server_field_map.h"
#include "battle/local_server/skill_library.h"
#include "config/data_list_manager.h"
#include "config/geometry.h"
#include "net/messages/actors.h"

namespace local_server {

using Util::CharacterState;
using Util::TYPE;

void FieldObject::SetDestination(Vec2 point, MoveType type) {
  const bool isFlying = m_currentState == CharacterState::KNOCKFLY || m_state == CharacterState::KNOCKFLY;
  // A hold that runs out refuses new goals, while one that lasts Forever still lets them be
  // recorded. A thrown unit accepts them in either case.
  if (isNotMove && timeNotMove != Forever && !isFlying) return;
  movetype = type;
  Destination = point;
  requireInitPath = true;
}

void FieldObject::OnMoveStart(float speedScale) {
  IsMove = true;
  // The path comes first, because InitMoveValue measures the segment that InitPath chooses.
  InitPath(Position, Destination);
  InitMoveValue(speedScale);
}

void FieldObject::InitPath(Vec2 from, Vec2 to) {
  // Without a map, or when the client has found the way itself, the path is one straight segment.
  // The flag is cleared below, so it counts for one path only.
  if (!CurrentMap || FindPathInClient) {
    m_move_path = {from, to};
  } else {
    m_move_path = CurrentMap->GetPath(from, to, false);
    if (NeedFindPath()) m_move_path = CurrentMap->GetPath(from, to, true);
  }
  FindPathInClient = false;
  // A path needs at least two points, even when the unit doesn't move.
  m_move_from = m_move_path[0];
  m_move_to = m_move_path[1];
  m_move_path_index = 1;
  // The path may end somewhere other than the point asked for, so its real end becomes the goal.
  Destination = m_move_path.back();
  requireInitPath = false;
}

// If no way was found, units that must move look for one on the larger grid.
bool FieldObject::NeedFindPath() const {
  // A search that failed shows as a path of two equal points.
  if (m_move_path.Count() != 2 || m_move_path[0] != m_move_path[1]) return false;
  if (type == TYPE::MONSTER) return TargetId != 0 || m_state == CharacterState::RETURN;
  return type == TYPE::PET || (type == TYPE::PC && TargetId != 0);
}

// The time to cross one unit of the map.
float FieldObject::MillisecondsPerUnit() const {
  if (type == TYPE::JPC) return 320;
  // The speed is a time in milliseconds, so a higher value means a slower unit. At 320, five units
  // take 1.6 seconds.
  return static_cast<float>(type == TYPE::TRIGGER ? obj.GetInt("SPD") : Nature[NatureType::speed]);
}

// Covers only the rest of the current segment, not the corners after it, and leaves out the speed
// scale.
float FieldObject::TimeToArrive() const {
  return static_cast<float>(Vec2::GetRange(m_move_to, Position)) * (MillisecondsPerUnit() * 0.001f);
}

void FieldObject::InitMoveValue(float speedScale) {
  m_speed_scale = speedScale;
  m_move_factor = 0;
  // At 500 milliseconds per unit, a segment of 4 units takes 2 seconds and the factor grows by 0.5
  // a second. The speed scale isn't in the duration; Move applies it.
  m_moveDuration = MillisecondsPerUnit() * 0.001f * static_cast<float>(Vec2::GetRange(m_move_from, m_move_to));
  if (m_moveDuration > 0) m_move_factorSpeed = 1 / m_moveDuration;
  else m_move_factor = 1;  // there already
}

void FieldObject::Move(float dt) {
  IsMove = true;
  m_move_factor += m_speed_scale * dt * m_move_factorSpeed;
  Interpolate();
}

void FieldObject::Interpolate() {
  // The factor may run past 1. Clamping it puts the unit exactly on the end point, which
  // CheckMoveEnd relies on when it compares positions for equality.
  const float t = MATH::Clamp01(m_move_factor);
  const Vec2 before = Position;
  Position = m_move_from * (1 - t) + m_move_to * t;
  m_move_distance += static_cast<float>(Vec2::GetRange(before, Position));
}

bool FieldObject::OnMove(float dt) {
  if (isNotMove || !IsMove) return true;  // without a way of its own it would jump to the end of an old one
  Move(dt);
  BindPacketInfo();
  return CheckMoveEnd();
}

bool FieldObject::CheckMoveEnd() {
  if (Position != m_move_to) return false;
  // In a path of three points the index starts at 1, so the first end leads on to point 2 and the
  // second one finishes the move.
  if (m_move_path_index + 1 >= m_move_path.Count()) {
    Destination = Position;
    IsMove = false;
    return true;
  }
  m_move_from = m_move_to;
  m_move_to = m_move_path[++m_move_path_index];
  // The next segment starts with a factor of 0, so time left over at the corner is lost. The
  // clients get a new message for each segment.
  InitMoveValue(m_speed_scale);
  BroadCastMove();
  return false;
}

bool FieldObject::IsInSmallGrid() const {
  const Cell cell = Cell::At(Position);
  return CurrentMap && CurrentMap->IsWalkableAt(cell.x, cell.y, false);
}

// Gives 0 for a target that is dead or can't be found, so the clients aren't told to follow it.
int FieldObject::Pursued() const {
  const auto target = Of(GetTarget());
  return target && !target->IsState_Dead() ? TargetId : 0;
}

void FieldObject::BroadCastMove() {
  // A held unit sends no movement, but one that is thrown moves in spite of the hold and must be
  // shown.
  if (isNotMove && m_currentState != CharacterState::KNOCKFLY && m_state != CharacterState::KNOCKFLY) return;
  BroadCastNearby(PKS_ZC_FieldObject_MOVE{
      .instance_id = Instance_id,
      .target_id = Pursued(),
      .destination = PKS_ZC_VEC2{.x = m_move_to.x, .y = m_move_to.y},
      .position = PKS_ZC_VEC2{.x = Position.x, .y = Position.y},
      .speed_scale = m_speed_scale,
      .duration = m_moveDuration,
      .movetype = static_cast<PKS_ZC_FieldObject_MOVE::MoveType>(movetype),
  });
}

void FieldObject::BroadCastStop() {
  BroadCastNearby(PKS_ZC_CHARACTER_STOP{
      .instance_id = Instance_id,
      .position = PKS_ZC_VEC2{.x = Position.x, .y = Position.y},
  });
}

void FieldObject::KnockFly(Ptr<IFieldObject> unit, double range) {
  auto target = Of(unit);
  if (target->timeNotMove == Forever || target->IsNotKnockFly()) return;
  if (range < 0.4 && target->IsState_Idle()) return;  // a light knock throws only those who are busy
  // The landing point and the delay are set before the state changes, so they are ready when the
  // flight begins. Without a known skill the delay is 0.
  target->KnockFlyDestination = GetKnockFlyPoint(target, range);
  target->KnockFlyDelayTime = 0;
  if (auto skill = SkillLibrary::GetSkill(SkillId)) target->KnockFlyDelayTime = skill->ImpactTime();
  target->ChangeState(CharacterState::KNOCKFLY, true);
}

Vec2 FieldObject::GetKnockFlyPoint(Ptr<FieldObject> target, double range) const {
  // Two units on the same spot have no direction between them and a distance of 0 to divide by, so
  // the target is first shifted a little.
  if (target->Position == Position) target->Position = target->Position + Vec2(0.1f, 0.1f);
  const Vec2 way = target->Position - Position;
  const Vec2 point = target->Position + way.Change(range / Vec2::GetRange(Position, target->Position));
  const Cell cell = Cell::At(point);
  // A target at (3, 4), thrown 5 units from (0, 0), lands on (6, 8). If that cell can't be walked
  // on, or there is no map, the result is this unit's own position.
  return CurrentMap && CurrentMap->IsWalkableAt(cell.x, cell.y, false) ? point : Position;
}

}  // namespace local_server

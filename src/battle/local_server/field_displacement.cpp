/*
 * Works out where a unit goes when it is thrown, pushed or sent to a random point, and moves units
 * that chase. The knock-back methods only calculate a point, which KnockFly passes to
 * SetDestination before it starts the run. Chaos and OnChase work on the current segment and share
 * its fields with the ordinary movement.
 */
#include "battle/local_server/field_object.h"
#include "battle/local_server/server_field_map.h"

namespace local_server {

using Util::CharacterState;

void FieldObject::KnockFly(FieldObject& caster, const ISkill& skill, FieldObject& target, double range) {
  auto aim = caster.GetInput(const_cast<ISkill*>(&skill));
  if (!aim) return;
  target.SetDestination(KnockBack2(caster.Position, *aim, target.Position, range), MoveType::KNOCK_FLY);
  target.ChangeState(CharacterState::RUN, true);
  // Set once more because SetDestination returns without setting it while the target is held in
  // place for a time.
  target.movetype = MoveType::KNOCK_FLY;
}

Vec2 FieldObject::KnockBack(Vec2 pivot, Vec2 position, double range) {
  const double distance = Vec2::GetRange(pivot, position);
  // From a pivot at (0, 0), a unit at (3, 4) with a range of 10 lands on (9, 12). At distance 0
  // there is no direction, so it stays.
  return distance > 0 ? position + (position - pivot).Change(range / distance) : position;
}

Vec2 FieldObject::KnockBack2(Vec2 origin, Vec2 aim, Vec2 position, double range) {
  const Vec2 a = aim - origin, b = position - origin;
  // The sign of the cross product tells on which side of the aim the target stands, which decides
  // the direction of the 60 degree turn. The range counts from the origin, not from the target.
  const bool isRight = a.x * b.y - a.y * b.x < 0 || a.y == 0;
  const Vec2 way = a.Rotate(isRight ? std::numbers::pi / 3 : -std::numbers::pi / 3);
  const float length = way.magnitude();
  return length > 0 ? origin + way.Change(range / length) : origin;
}

Vec2 FieldObject::RandomDes() const {
  const int x = Random->Range(-10, 10), y = Random->Range(-10, 10);
  Vec2 point = Position + Vec2(x, y);
  const auto closer = [](float from, float to) { return from > to ? from - 1 : from + 1; };
  for (int steps = 0; steps < 10; ++steps) {
    if (CurrentMap && CurrentMap->CheckPath(Position, point, false)) return point;
    // A point that can't be reached moves one unit nearer on both axes: an offset of (10, 4)
    // becomes (9, 3). After ten failures the unit stays.
    point = {closer(point.x, Position.x), closer(point.y, Position.y)};
  }
  return Position;
}

void FieldObject::Chaos() {
  m_move_factor += m_move_factorSpeed * m_speed_scale;
  m_move_to.x = Position.x + static_cast<float>(Random->Index(0, static_cast<int>(m_move_factor)));
  Interpolate();
}

bool FieldObject::OnChase(float dt) {
  // A held unit reports its move as finished, unless it is being thrown.
  if (isNotMove && m_currentState != CharacterState::KNOCKFLY && m_state != CharacterState::KNOCKFLY) return true;
  Move(dt);
  return CheckMoveEnd();
}

}  // namespace local_server

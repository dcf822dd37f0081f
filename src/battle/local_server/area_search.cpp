// Which units a skill reaches, a monster notices or a buff finds: by the shape of an area and by their side.
#include "battle/local_server/monster.h"
#include "battle/local_server/pet.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/server_field_map.h"
#include "config/geometry.h"

namespace local_server {

using Util::PVPType;
using Util::TYPE;

namespace {

// The side decides which lists of the map are looked through; a caster without one finds nobody in
// the searches that depend on it.
enum class Side { None, Players, Monsters };

Side SideOf(const FieldObject& caster) {
  switch (caster.type) {
    case TYPE::PC:
    case TYPE::DERIVE:
    case TYPE::PET:
    case TYPE::APC:
    case TYPE::JPCDERIVE: return Side::Players;
    case TYPE::MONSTER: return Side::Monsters;
    default: return Side::None;
  }
}

// Compares squares, which saves the root: range 3 and radius 0.5 reach up to 12.25. The unit's own
// radius counts, and one that just touches is out.
bool IsWithin(Vec2 center, float range, const FieldObject& unit) {
  const double reach = range + unit.radius();
  return Vec2::GetRangePower(center, unit.Position) < reach * reach;
}

bool IsDead(const FieldObject& unit) { return unit.CurrentState() == Util::CharacterState::DEAD; }

// Walks the units until `visit` is true; returns whether it was.
bool Walk(const auto& units, const auto& visit) {
  for (auto& [id, unit] : units)
    if (visit(*unit)) return true;
  return false;
}

// Everybody whom the caster may hurt, or help, in the order in which they are looked at. On ordinary maps players hurt
// monsters alone.
void WalkSide(const ServerFieldMap& map, const FieldObject& caster, bool enemies, const auto& visit) {
  // Used below for the players and pets that the players' side seeks. Monsters as targets, and
  // whatever monsters seek, go straight to `visit`.
  const auto allowed = [&](FieldObject& unit) {
    return (enemies ? Skill::CanHit(caster, unit, map) : Skill::CanHelp(caster, unit, map)) && visit(unit);
  };
  switch (SideOf(caster)) {
    case Side::None: return;
    case Side::Players:
      // Help reaches players and pets whatever the map's PVPType, harm only where it is not None.
      // A `visit` that has had enough ends the search before the monsters.
      if (!enemies || map.PVPType != PVPType::None)
        if (Walk(map.PcList, allowed) || Walk(map.PetList, allowed)) return;
      if (enemies) Walk(map.MonsterList, visit);
      return;
    case Side::Monsters:
      if (!enemies) Walk(map.MonsterList, visit);
      else if (!Walk(map.PcList, visit)) Walk(map.PetList, visit);
      return;
  }
}

// The common rules of the shapes: the units within reach of the pivot whose place fits.
UnitList InShape(const ServerFieldMap& map, const FieldObject& caster, bool enemies, Vec2 pivot, float range,
                 int leftOut, int limit, const auto& fits) {
  // The circle test comes before `fits`, so the reach bounds every shape: a unit in the far corner
  // of a box can fit the box and still be left out.
  UnitList found;
  WalkSide(map, caster, enemies, [&](FieldObject& unit) {
    if (unit.Instance_id == leftOut || !IsWithin(pivot, range, unit)) return false;
    if (!fits(unit.Position - pivot, unit.radius())) return false;
    found.push_back(&unit);
    return found.Count() >= limit;
  });
  return found;
}

UnitList InCircle(const ServerFieldMap& map, const FieldObject& caster, bool enemies, Vec2 center, float range,
                  int leftOut, int limit, bool alive) {
  // The limit is compared after a unit was added, so zero must be turned away here.
  if (limit <= 0) return {};
  UnitList found;
  WalkSide(map, caster, enemies, [&](FieldObject& unit) {
    // With `alive` false this picks the dead alone.
    if (unit.Instance_id != leftOut && IsDead(unit) != alive && IsWithin(center, range, unit)) found.push_back(&unit);
    return found.Count() >= limit;
  });
  return found;
}

// A box that begins at the pivot and goes up. The half of its width that counts is a quarter of the width given.
bool IsInBox(double sideways, double forward, float range, float width, float radius) {
  // For range 4, width 2 and radius 0.5, forward may run from -0.5 to 4.5 and sideways up to 1
  // each way.
  return forward >= -radius && forward <= range + radius && std::abs(sideways) <= width / 4 + radius;
}

struct Turned {
  double u, v;
};
// Turns the offset back by the angle, so that a direction lying that far anticlockwise from up
// becomes up; u is then sideways and v forward. The offset (-2, 0) with a quarter turn gives u = 0
// and v = 2.
Turned Turn(Vec2 d, double angle) {
  const double s = std::sin(angle), c = std::cos(angle);
  return {d.x * c + d.y * s, d.y * c - d.x * s};
}

// Works out the angle once per search; the returned test keeps copies, since it outlives this
// call.
auto Square(Vec2 lookDir, float range, float width) {
  const double angle = Vec2::GetRadian(Vec2::up, lookDir);
  return [=](Vec2 d, float radius) {
    const auto [u, v] = Turn(d, angle);
    return IsInBox(u, v, range, width, radius);
  };
}

// Three arms along the axes of the world: left, down and right.
auto Cross(float range, float width) {
  return [=](Vec2 d, float radius) {
    for (int arm = 1; arm <= 3; ++arm) {
      const auto [u, v] = Turn(d, arm * std::numbers::pi / 2);
      if (IsInBox(u, v, range, width, radius)) return true;
    }
    return false;
  };
}

}  // namespace

// Asks for kind, life and reach, not for sides or the rules of Skill. ALL means players and
// monsters; pets are found only when PET is asked for.
UnitList ServerFieldMap::GetFieldObjectInRange(Vec2 center, float range, TYPE kind, int leftOut, int limit) const {
  UnitList found;
  const auto visit = [&](FieldObject& unit) {
    // The second walk runs even if the first one was stopped, so a full list must end it before a
    // unit is added.
    if (found.Count() >= limit) return true;
    if (unit.Instance_id != leftOut && !IsDead(unit) && IsWithin(center, range, unit)) found.push_back(&unit);
    return found.Count() >= limit;
  };
  if (kind == TYPE::PC || kind == TYPE::ALL) Walk(PcList, visit);
  if (kind == TYPE::MONSTER || kind == TYPE::ALL) Walk(MonsterList, visit);
  if (kind == TYPE::PET) Walk(PetList, visit);
  return found;
}

Ptr<IFieldObject> ServerFieldMap::GetNearestFieldObjectInRange(Vec2 center, float range, TYPE kind) const {
  if (range == 0 || kind == TYPE::ALL) return nullptr;
  Ptr<IFieldObject> nearest;
  // Chooses among the first five living units in reach, in the order of the list, so a nearer
  // sixth is not seen. Of equal distances the first one stays.
  for (auto unit : GetFieldObjectInRange(center, range, kind, -1, 5))
    if (!nearest || Vec2::GetRangePower(center, unit->Position) < Vec2::GetRangePower(center, nearest->Position))
      nearest = unit;
  return nearest;
}

// Every monster without a target calls this in every tick, so it makes no lists.
Ptr<IFieldObject> ServerFieldMap::GetMonsterTarget(Vec2 center, float range, int limit) const {
  Ptr<IFieldObject> nearest;
  double shortest = 0;
  const auto visit = [&](FieldObject& unit) {
    if (limit <= 0) return true;
    if (IsDead(unit) || !IsWithin(center, range, unit)) return false;
    const double distance = Vec2::GetRangePower(center, unit.Position);
    if (!nearest || distance < shortest) {
      nearest = &unit;
      shortest = distance;
    }
    // Counts the living units in reach, nearer or not: with limit 3 the nearest of the first three
    // is taken, and pets are looked at only if fewer than three players were in reach.
    return --limit <= 0;
  };
  if (!Walk(PcList, visit)) Walk(PetList, visit);
  return nearest;
}

UnitList ServerFieldMap::GetEnemyInRange(const FieldObject& caster, Vec2 center, float range, int leftOut, int limit,
                                         bool alive) const {
  return InCircle(*this, caster, true, center, range, leftOut, limit, alive);
}
UnitList ServerFieldMap::GetAllyInRange(const FieldObject& caster, Vec2 center, float range, int leftOut, int limit,
                                        bool alive) const {
  return InCircle(*this, caster, false, center, range, leftOut, limit, alive);
}

UnitList ServerFieldMap::GetEnemyInSqure(const FieldObject& caster, Vec2 pivot, Vec2 lookDir, float range, float width,
                                         int leftOut, int limit) const {
  return InShape(*this, caster, true, pivot, range, leftOut, limit, Square(lookDir, range, width));
}
UnitList ServerFieldMap::GetAllyInSqure(const FieldObject& caster, Vec2 pivot, Vec2 lookDir, float range, float width,
                                        int leftOut, int limit) const {
  return InShape(*this, caster, false, pivot, range, leftOut, limit, Square(lookDir, range, width));
}
// The look direction is not used, as the arms follow the axes of the world.
UnitList ServerFieldMap::GetEnemyInCross(const FieldObject& caster, Vec2 pivot, Vec2, float range, float width,
                                         int leftOut, int limit) const {
  return InShape(*this, caster, true, pivot, range, leftOut, limit, Cross(range, width));
}
UnitList ServerFieldMap::GetAllyInCross(const FieldObject& caster, Vec2 pivot, Vec2, float range, float width,
                                        int leftOut, int limit) const {
  return InShape(*this, caster, false, pivot, range, leftOut, limit, Cross(range, width));
}

// Units very close to the pivot are always hit, and first. Each kind of units has its own `limit`.
UnitList ServerFieldMap::GetEnemyInPan(const FieldObject& caster, Vec2 pivot, Vec2 lookDir, float range, float pan,
                                       int leftOut, int limit) const {
  const Vec2 direction = lookDir * range;
  // Here `pan` is the whole angle in degrees: 90 allows 45 to each side.
  const double halfPan = pan / 2;
  UnitList found;
  const auto add = [&](const auto& units) {
    // Kept apart so that the cut to `limit` below drops units of the sector before those close by.
    UnitList near, sector;
    for (auto& [id, unit] : units) {
      if (id == leftOut || IsDead(*unit) || !Skill::CanHit(caster, *unit, *this)) continue;
      const Vec2 d = unit->Position - pivot;
      const double distance = Vec2::GetRangePower(pivot, unit->Position);
      // The signed angle from the look direction to the unit, from cross and dot product. It stays
      // within half a turn each way, so it needs no wrapping.
      const double angle = std::atan2(double{direction.x} * d.y - double{d.x} * direction.y,
                                      double{direction.x} * d.x + double{direction.y} * d.y);
      // A squared distance: 0.5 or less from the pivot, whatever the angle. In the sector the
      // unit's centre must be in range; its radius does not count.
      if (distance <= 0.25) near.push_back(unit);
      else if (std::abs(angle) * 57.29577951308232 <= halfPan && distance <= double{range} * range)
        sector.push_back(unit);
    }
    near.insert(near.end(), sector.begin(), sector.end());
    // A negative limit would turn into a huge size.
    if (near.Count() > limit) near.resize(std::max(0, limit));
    found.insert(found.end(), near.begin(), near.end());
  };
  switch (SideOf(caster)) {
    case Side::None: break;
    case Side::Players:
      if (PVPType != PVPType::None) {
        add(PcList);
        if (found.Count() <= limit) add(PetList);
        // With limit 3, three players and one pet make 4, so monsters are skipped; two players and
        // one pet make 3, so up to three monsters join them.
        if (found.Count() > limit) break;
      }
      add(MonsterList);
      break;
    case Side::Monsters:
      add(PcList);
      if (found.Count() <= limit) add(PetList);
      break;
  }
  return found;
}

// Here the angle counts to each side, and units that only touch a border are in as well.
UnitList ServerFieldMap::GetAllyInPan(const FieldObject& caster, Vec2 pivot, Vec2 lookDir, float range, float pan,
                                      int leftOut, int limit) const {
  const double panAngle = pan * std::numbers::pi / 180, look = std::atan2(lookDir.y, lookDir.x);
  const float length = lookDir.magnitude();
  // Scaled to the length `range`, as lookDir may have another: (3, 4) with range 10 becomes (6,
  // 8). Without a direction the border shrinks to the pivot, which avoids a division by zero.
  const Vec2 border = length > 0 ? lookDir * (range / length) : Vec2();
  // The far edge needs no test here, since InShape() has already checked the reach.
  return InShape(*this, caster, false, pivot, range, leftOut, limit, [&](Vec2 d, float radius) {
    return std::abs(std::atan2(d.y, d.x) - look) < panAngle ||
           MATH::IntersectSegment(d, radius, Vec2::zero, border.Rotate(-panAngle)) ||
           MATH::IntersectSegment(d, radius, Vec2::zero, border.Rotate(panAngle));
  });
}

}  // namespace local_server

// Units don't strike from inside each other: each stops beside all others when it reaches its foe, and moves out of
// them before its next blow.
#include "battle/local_server/monster.h"
#include "battle/local_server/pet.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/server_field_map.h"

namespace local_server {

using Util::TYPE;

namespace {

constexpr float Brush = -0.2f;  // below this, two stand in each other

// Its visible size; a pet's radius only says how far it reaches.
float BodyOf(const FieldObject& unit) { return unit.type == TYPE::PET ? 0.4f : unit.radius(); }

}  // namespace

// The space around this unit if it stood at `place`. Others count where they are heading. Pets make way for everybody,
// but only pets make way for pets. The search ends as soon as there is no more than `least`.
float FieldObject::RoomAt(Vec2 place, float least) const {
  constexpr float Wide = 5;
  float room = Wide;
  const auto look = [&](const auto& units) {
    for (auto& [id, unit] : units) {
      if (room <= least) return;
      if (unit.Get() == this || !unit->IsAlive()) continue;
      const Vec2 there = unit->IsMove ? unit->Destination : unit->Position;
      room = std::min(room, static_cast<float>(Vec2::GetRange(there, place)) - BodyOf(*unit) - BodyOf(*this));
    }
  };
  look(CurrentMap->PcList);
  look(CurrentMap->MonsterList);
  if (type == TYPE::PET) look(CurrentMap->PetList);
  return room;
}

// A place around the target, within reach: the nearest to its own side with elbow room, or else the one with the most
// room. The target's own place if walls are all around.
Vec2 FieldObject::PlaceAt(const FieldObject& target, float range) const {
  constexpr int Places = 16;
  constexpr float Elbows = 0.15f, Apart = 0.3f, Turn = 2 * std::numbers::pi_v<float> / Places;
  const Vec2 middle = target.Position, way = Position - middle;
  const float far = BodyOf(*this) + BodyOf(target) + std::min(range, Apart), side = std::atan2(way.y, way.x);
  Vec2 best = middle;
  float mostRoom = -1000;
  for (int i = 0; i < Places && mostRoom < Elbows; ++i) {
    const float angle = side + Turn * static_cast<float>(i % 2 ? (i + 1) / 2 : -i / 2);
    const Vec2 place = middle + Vec2(far * std::cos(angle), far * std::sin(angle));
    const Cell cell = Cell::At(place);
    if (!CurrentMap->IsWalkableAt(cell.x, cell.y, false) || !CurrentMap->IsDirect(Cell::At(middle), cell, false))
      continue;
    if (const float room = RoomAt(place, mostRoom); room > mostRoom) {
      best = place;
      mostRoom = room;
    }
  }
  return best;
}

bool FieldObject::NeedsRoom(const FieldObject& target, float range) const {
  constexpr float WorthTheWay = 0.3f;
  if (type == TYPE::PC || isNotMove) return false;  // a player stands where it likes
  const float room = RoomAt(Position);
  return room < Brush && RoomAt(PlaceAt(target, range)) > room + WorthTheWay;
}

}  // namespace local_server

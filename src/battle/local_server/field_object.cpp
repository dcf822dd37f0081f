/*
 * Runs the tick of a battle unit and finds the units around it. Update turns milliseconds into
 * seconds and calls the steps in a fixed order: a state requested while client messages are
 * handled starts in the same tick, one requested by a buff's update waits for the next. The target
 * is kept as an id and a kind and looked up on the map at each use, so it can turn out to be gone.
 */
#include "battle/local_server/field_object.h"

#include "base/number.h"
#include "battle/local_server/client.h"
#include "battle/local_server/field_states.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/server_buff.h"
#include "battle/local_server/server_field_map.h"

namespace local_server {

FieldObject::FieldObject() = default;
FieldObject::~FieldObject() = default;

std::string FieldObject::GetInformation() const { return "\nUid: " + ToText(Uid) + "\nNoFound more information!"; }

void FieldObject::Set(const std::string& key, const std::string& value) {
  if (int number = 0; TryParse(value, number)) obj.Set(key, number);
  else if (float fraction = 0; TryParse(value, fraction)) obj.Set(key, fraction);
  else obj.Set(key, value);
}

void FieldObject::StartTick(float dt) {
  m_ended.clear();  // nobody is inside a buff between two ticks
  Time_Total += dt;
}

void FieldObject::Update(double dt) {
  const float seconds = static_cast<float>(dt * 0.001);
  StartTick(seconds);
  OnUpdateClientMsg();
  UpdateFSM(seconds);
  OnUpdateSkill(seconds);
  OnUpdateBuff(seconds);
  OnUpdate(seconds);
}

Ptr<IFieldObject> FieldObject::GetTarget() const { return GetNearbyFieldObject(TargetType, TargetId); }

// The id alone decides, the kind isn't looked at. Null without a map.
Ptr<IFieldObject> FieldObject::GetNearbyFieldObject(Util::TYPE, int instance_id) const {
  return CurrentMap ? CurrentMap->GetFieldObject(instance_id) : nullptr;
}

// The target stays noted even when ChangeState refuses the attack.
void FieldObject::OnSetEnemy(Util::TYPE kind, int instance_id) {
  TargetId = instance_id;
  TargetType = kind;
  ChangeState(Util::CharacterState::ATTACK, false);
}

// An id already listed keeps its place. With 50 listed, the first makes way for the new one.
void FieldObject::SetAttackerIds(Util::TYPE kind, int id) {
  if (kind != Util::TYPE::PC || AttackerIds.Contains(id)) return;
  if (AttackerIds.Count() >= AttackerIdMaxCount) AttackerIds.erase(AttackerIds.begin());
  AttackerIds.push_back(id);
}

// Compares squares, which saves the root: two radii of 0.5 and a range of 1.3 give 2.3, so the
// squared distance may be up to 5.29.
bool FieldObject::IsInRange(Ptr<IFieldObject> target, float range) const {
  if (!target) return false;
  const double reach = radius() + range + Of(target)->radius();
  return Vec2::GetRangePower(Position, target->Position) <= reach * reach;
}

UnitList FieldObject::GetFieldObjectInRange(Vec2 center, float range, Util::TYPE kind, int instance_id,
                                            int limit) const {
  return CurrentMap->GetFieldObjectInRange(center, range, kind, instance_id, limit);
}

UnitList FieldObject::GetEnemyInRange(Vec2 center, float range, int instance_id, int limit, bool alive) const {
  return CurrentMap ? CurrentMap->GetEnemyInRange(*this, center, range, instance_id, limit, alive) : UnitList();
}

Ptr<IFieldObject> FieldObject::GetNearestFieldObjectInRange(Vec2 center, float range, Util::TYPE kind) const {
  return CurrentMap->GetNearestFieldObjectInRange(center, range, kind);
}

void FieldObject::SetSarcasmTime(double time) {
  sarcasmTckTime = time;
  sarcasmUpdatedTime = 0;
}

// With a period of 2 and steps of 0.5, the fourth call returns true. Time beyond the period isn't
// carried over.
bool FieldObject::CheckSarcasmTime(float dt) {
  if (sarcasmTckTime <= 0) return true;
  const double passed = dt + sarcasmUpdatedTime;
  const bool isOver = passed >= sarcasmTckTime;
  sarcasmUpdatedTime = isOver ? 0 : passed;
  return isOver;
}

// The message must be of the type that the schema describes: behind a void pointer the compiler
// can't check it.
void FieldObject::BroadCast(const wire::Schema& schema, const void* message) const {
  if (!CurrentMap) return;
  for (auto& [id, player] : CurrentMap->PcList)
    if (player->Client) player->Client->Write(schema, message);
}

}  // namespace local_server

/*
 * Builds the player's character from its records and lets it act on the map. Loading goes from
 * identity and job through skills and pets to the stats, and EnterZone then puts the character and
 * its equipped pets on a map. From there the character reacts to targets, hits and ticks. The
 * named values live in obj, with a whole-number copy in Packet_Stat for the clients that has to be
 * kept in step.
 */
#include "battle/local_server/player_char.h"

#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "battle/local_server/client.h"
#include "battle/local_server/pet.h"
#include "battle/local_server/server_buff.h"
#include "battle/local_server/server_field_map.h"
#include "battle/rules/integration_manager.h"
#include "config/data_list_manager.h"
#include "config/rows.h"

namespace local_server {

using Util::CharacterState;
using Util::TYPE;

PlayerChar::PlayerChar() {
  type = TYPE::PC;
  InitFSM();
}
PlayerChar::~PlayerChar() = default;

void PlayerChar::Init(const PKS_ZC_CHARACTER_INFO& info) {
  if (const Row row = DataListManager::inst.GetData("PCProperty", 1)) obj.Init(row);
  Info = info;
  Uid = info.uid;
  Camp = static_cast<Util::CampType>(info.camp);
  JobData = JobRow(info.jobID);
  m_playerProperty = DataListManager::inst.GetDataList("PlayerProperty");
  m_radius = JobData.GetFloat("Radius");
}

std::string PlayerChar::JobItemId() const {
  const int id = JobData.GetInt("JobItemId");
  // Job item 7 gives "07", 12 gives "12".
  return (id < 10 ? "0" : "") + ToText(id);
}

void PlayerChar::BindPacketStat() {
  Packet_Stat = {.instance_id = Info.id};
  obj.Foreach([this](Property& property) {
    Packet_Stat.property_list.push_back({.key = property.key, .value = property.GetInt()});
  });
}

void PlayerChar::Set(const std::string& key, const std::string& value) {
  FieldObject::Set(key, value);
  // Read back after the base class has stored the text, so that the packet carries the same value
  // as a whole number. A key that is already in the packet is changed in place and not listed
  // twice.
  const int number = obj.GetInt(key);
  for (auto& property : Packet_Stat.property_list)
    if (property.key == key) {
      property.value = number;
      return;
    }
  Packet_Stat.property_list.push_back({.key = key, .value = number});
}

void PlayerChar::SyncStat() {
  BindPacketStat();
  BroadCastNearby(Packet_Stat);
}

// Learned skills bring their level and last cast, so a cool-down can carry on. The basic attacks
// are a list such as "101-102", each bound at level 1 with no earlier cast.
void PlayerChar::BindSkill(const List<PKS_ZC_SKILL_EW>& skills) {
  const auto bind = [this](int id, int level, DateTime lastCast) {
    Guarded("skill of the player", [&] { SkillsManager.BingSkillList(id, level, lastCast); });
  };
  for (auto& skill : skills) bind(skill.Id, skill.Level, DateTime::Parse(skill.Cd));
  for (int id : SplitInts(JobData.Get("ATTACK"), "-")) bind(id, 1, {});
}

// m_pets owns the pets and the inventory only points to them; through unique_ptr their addresses
// survive the growth of the vector. Pets count as equipped from index 1, but the mount in use is
// the one with index 0, and only that one becomes a Pet.
void PlayerChar::BindPet(const PKS_ZC_PET_LIST& list) {
  const auto make = [this](const auto& record) {
    auto& pet = m_pets.emplace_back(std::make_unique<Pet>(*this));
    pet->Init(record);
    return Ptr(pet.get());
  };
  for (auto& record : list.Pets) {
    Inven.PetList.Set(record.Uid, make(record));
    if (record.EquipIndex >= 1) Inven.EquipPetList.Set(record.EquipIndex, record.Uid);
  }
  for (auto& record : list.Mounts) {
    Inven.MountsList.Set(record.TypeId, record);
    if (record.EquipIndex == 0) Inven.CurrentMounts = make(record);
  }
}

void PlayerChar::BindStat() {
  IntegrationManager::SCP_PC_BINDSTAT(*this, {});
  BindPacketStat();
  // The new maximum can be lower than the current HP: 900 of 800 becomes 800.
  if (Nature[NatureType::CAL_HP] > Nature[NatureType::PRO_MAX_HP]) SetHP(Nature[NatureType::PRO_MAX_HP]);
}

void PlayerChar::EnterZone(ServerFieldMap& map) {
  CurrentMap = &map;
  Random = map.Random;
  const int token = map.Token();
  map.AddPc(*this);
  SetInstanceId(token);
  obj.Set("ZONE", Info.zoneID);
  // The pets come last, because they need the owner's map and instance id.
  LoadingPets();
}

void PlayerChar::LoadingPets() {
  if (Inven.EquipPetList.Empty()) return;
  // Clears the pets that are still on the map first, so that loading again doesn't put them there
  // twice.
  CurrentMap->RemovePcPet(Uid);
  for (auto& [slot, uid] : Inven.EquipPetList)
    if (slot >= 1 && slot <= 3)
      if (auto pet = GetPetByUid(uid); pet && pet->CanFight) CurrentMap->CreatePet(*pet);
}

void PlayerChar::LeaveZone() {
  if (!CurrentMap) return;
  // The map must still be set for the removal. A second call finds no map and does nothing.
  CurrentMap->RemovePc(Instance_id);
  CurrentMap = nullptr;
}

float PlayerChar::GetHitDelayTime() {
  return HitDelayTime = DataListManager::inst.GetData("Action", JobData.Get("type")).GetFloat("onHitAnimTime");
}

void PlayerChar::BindPacketInfo() {
  Info.posX = Position.x;
  Info.posY = Position.y;
}

void PlayerChar::OnSetEnemy(TYPE kind, int instanceId) {
  if (IsState_Dead() || isNotAttack) return;
  TriggerId = instanceId;
  FieldObject::OnSetEnemy(kind, instanceId);
}

void PlayerChar::WalkTo(TYPE kind, int instanceId) {
  if (IsState_Dead()) return;
  // GetTarget looks up what these fields name, so they are set first. If the target is gone they
  // stay set, but the character doesn't move.
  TargetId = TriggerId = instanceId;
  TargetType = kind;
  auto target = GetTarget();
  if (!target) return;
  SetDestination(target->Position);
  ChangeState(CharacterState::CHASE, false);
}

void PlayerChar::OnAttack(Ptr<FieldObject> target) {
  if (target && !target->IsState_Dead()) AttackTarget(target);
}

void PlayerChar::OnHit(Ptr<IFieldObject> attacker, int damage, DamageType kind) {
  SetAttackerId(attacker->type, attacker->Instance_id);
  if (IsState_Idle()) {
    HitDelayTime = HitDelay(Of(attacker), kind);
    // Only an idle character flinches, and only from real damage; a hit while it walks or attacks
    // doesn't interrupt it.
    if (damage > 0) ChangeState(CharacterState::HIT, false);
  }
  CalcHit(attacker->type, Attacker_Id, damage);
}

void PlayerChar::OnUpdateClientMsg() {
  if (Client) Client->OnProcessProtocol();
}

void PlayerChar::OnUpdate(float dt) {
  constexpr float m_tick = 3;
  m_elasped_tick_time += dt;
  if (m_elasped_tick_time < m_tick) return;
  IntegrationManager::SCP_PC_TICK(*this, m_elasped_tick_time);
  m_elasped_tick_time = 0;
}

Ptr<Pet> PlayerChar::GetPetByUid(std::uint64_t uid) const {
  auto found = Inven.PetList.Find(uid);
  return found ? *found : nullptr;
}

Ptr<Pet> PlayerChar::GetPetByTypeId(int typeId) const {
  for (auto& [uid, pet] : Inven.PetList)
    if (pet->PetInfo.TypeId == typeId && pet->PetInfo.EquipIndex < 0) return pet;
  return nullptr;
}

int PlayerChar::GetPetTagByTypeId(int typeId) { return DataListManager::inst.GetData("Pet", typeId).GetInt("TypeID"); }

void PlayerChar::RemovePets(const List<Ptr<Pet>>& pets) {
  for (auto pet : pets) Inven.RemovePet(*pet);
}

void PlayerChar::AddBuff(std::string_view key, int level) {
  auto buffs = GetBuffs(key);
  // Only the first buff with the key is raised: level 2 plus 1 gives 3.
  if (buffs.empty()) AddBaseBuff(key, level);
  else buffs.front()->level += level;
}

void PlayerChar::BindBaseBuff() { AddBaseBuff(JobData.Get("Buff"), 1); }

// A hit that the player deals counts as its own even if it is also the target; one between two
// others isn't counted.
void PlayerChar::CritCntInDungeon(Ptr<IFieldObject> attacker, Ptr<IFieldObject> target) {
  if (!IsInDungeon) return;
  if (attacker->Instance_id == Instance_id) ++CritCnt;
  else if (target->Instance_id == Instance_id) ++BeenCritCnt;
}

void PlayerChar::DodgeCntInDungeon(Ptr<IFieldObject> attacker, Ptr<IFieldObject> target) {
  if (!IsInDungeon) return;
  if (attacker->Instance_id == Instance_id) ++MissCnt;
  else if (target->Instance_id == Instance_id) ++DodgeCnt;
}

// With offset 3 each axis moves by -3 to 3. One draw is made; if nobody can stand there, or there
// is no map, the input comes back unchecked. Random must have been set by EnterZone.
Vec2 PlayerChar::GetRandFlyPos(Vec2 input, int offset) const {
  const Vec2 point = input + Vec2(Random->Range(-offset, offset), Random->Range(-offset, offset));
  const Cell cell = Cell::At(point);
  if (CurrentMap && CurrentMap->IsWalkableAt(cell.x, cell.y, false)) return point;
  LogWarning("rand fly position can't move");
  return input;
}

}  // namespace local_server

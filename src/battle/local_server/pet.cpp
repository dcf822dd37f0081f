/*
 * Runs a pet as a companion steered by its owner's position and state. Init loads its table row
 * and stats, InitMapPet ties it to a map, and from then on OnUpdate drives it: leave when the
 * owner is elsewhere, wait out a cast, then let Act choose between following, hunting and casting.
 * The pets of one owner coordinate through TargetId and DestPos, which each reads from the others
 * to spread over monsters and places.
 */
#include "battle/local_server/pet.h"

#include "base/callback.h"
#include "battle/local_server/field_states.h"
#include "battle/local_server/monster.h"
#include "battle/local_server/pet_library.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/server_field_map.h"
#include "battle/rules/integration_manager.h"
#include "config/data_list_manager.h"

namespace local_server {

using Util::CharacterState;
using Util::TYPE;

Pet::Pet(PlayerChar& owner) : m_owner(owner) {
  type = TYPE::PET;
  Owner = &owner;
}

bool Pet::Bind(const char* table, int typeId) {
  PetData = DataListManager::inst.GetData(table, typeId);
  if (PetData) InitFSM();
  return static_cast<bool>(PetData);
}

// PetInfo is stored first because UpdatePetNature reads the level and stars from it. A Fragment
// gets its skills but no stats, and CanFight stays false, which keeps it off the map when the
// owner's pets are loaded.
bool Pet::Init(const PKS_ZC_PET& record) {
  PetInfo = record;
  const auto kind = static_cast<PetType>(record.Type);
  if (kind == PetType::Mounts) {
    if (!Bind("PetMounts", record.TypeId)) return false;
    BindMountsData();
  } else if (kind == PetType::Fighting || kind == PetType::Fragment) {
    if (!Bind("Pet", record.TypeId)) return false;
    Guarded("skill of a pet", [&] { SkillsManager.BingSkillList(PetData.GetInt("Skill"), 1, {}); });
    if (kind == PetType::Fighting) UpdatePetNature();
    CanFight = kind == PetType::Fighting;
  }
  return true;
}

bool Pet::Init(const PKS_ZC_MOUNT_PET& record) {
  if (!Bind("PetMounts", record.TypeId)) return false;
  BindMountsData();
  return true;
}

void Pet::BindMountsData() {
  constexpr auto Speed = NatureType::EFF_MOVING_SPEED_RATIO;
  Nature.Set(Speed, PetData.GetInt("EFF_MOVING_SPEED_RATIO"));
}

// Replaces the whole of Nature, so values set on it before are lost. Below two stars, or when the
// table has no such star level, the ratio is 0.
void Pet::UpdatePetNature() {
  const int stars = PetInfo.Strengthen ? PetInfo.Strengthen->StarLevel : 0;
  auto raised = stars >= 2 ? PetLibrary::GetRaiseStar(stars) : nullptr;
  Nature = IntegrationManager::SCP_PET_BIND_STAT(PetData, PetInfo.Level, raised ? raised->Ratio : 0);
}

// Without the states of hits and flights: nothing stuns or throws a pet.
void Pet::InitFSM() {
  for (auto kind : {CharacterState::IDLE, CharacterState::RUN, CharacterState::CHASE, CharacterState::ATTACK,
                    CharacterState::SKILL, CharacterState::DEAD})
    AddState(kind, MakeState(kind));
  ChangeState(CharacterState::IDLE, false);
}

// The map and Random must be set before BindPacketInfo, since choosing a place beside the owner
// uses both.
void Pet::InitMapPet(int instanceId, ServerFieldMap& map) {
  Instance_id = instanceId;
  CurrentMap = &map;
  Random = map.Random;
  Position = m_owner.Position;
}

void Pet::OnUpdate(float dt) {
  if (!IsWithOwner()) {
    CurrentMap->RemovePet(Instance_id);
    return;
  }
  // A dead or casting pet stops here, so neither the regeneration time nor the owner's last
  // position moves on.
  if (IsState_Dead() || !SkillsManager.CheckPlayAnimTime()) return;
  if (!Act(dt)) return;
  constexpr float m_tick = 3;
  m_elasped_tick_time += dt;
  if (m_elasped_tick_time >= m_tick) {
    // Gets the time that really built up, say 3.1 rather than 3, so nothing is lost by the reset.
    IntegrationManager::SCP_PET_TICK(*this, m_elasped_tick_time);
    m_elasped_tick_time = 0;
  }
  // Stored after Act, because CheckOwnerMoved compares the owner's place with the one from the
  // previous update.
  m_ownerLastPos = m_owner.Position;
}

bool Pet::IsWithOwner() const {
  auto map = m_owner.CurrentMap;
  return map && map->MapID == CurrentMap->MapID && map->Channel == CurrentMap->Channel;
}

// False while the pet waits to think of its skills again.
bool Pet::Act(float dt) {
  constexpr double castSkillTickTime = 0.5;
  const double distance = Vec2::GetRange(m_owner.Position, Position);
  const bool isFar = distance > 1.5, isInOwner = distance < 0.75;
  if (distance > 8) {
    FlyToOwner();
  } else if (IsState_Idle()) {
    const bool isHunting = CurrentMap->IsDungeon || m_owner.IsState_Attack() || m_owner.IsState_Skill();
    const bool hasFound = isHunting && SearchMonster();
    if (isInOwner && !hasFound && !m_owner.IsMove) RunBesideOwner();  // it may pass through, but not stay there
    else if (isFar && !hasFound && (CurrentMap->IsDungeon || !isHunting)) MoveToOwner(dt);
  } else if (IsState_Move()) {
    if (CurrentMap->IsDungeon) SearchMonster();
    else if (isFar) MoveToOwner(dt);
  } else if (IsState_Attack() && !isNotAttack) {
    castSkillUpdatedTime += dt;
    if (castSkillUpdatedTime < castSkillTickTime) return false;
    castSkillUpdatedTime = 0;
    if (CanPlaySkill()) PlaySkill();
  }
  return true;
}

// A pet counts only while it is equipped, has an instance id and lives, so a dead one blocks
// neither a monster nor a place.
void Pet::ForOthers(const auto& action) const {
  for (auto& [uid, pet] : m_owner.Inven.PetList)
    if (pet.Get() != this && pet->PetInfo.EquipIndex >= 1 && pet->Instance_id != 0 && !pet->isDead) action(*pet);
}

// Each pet takes a monster of its own as long as there are enough.
bool Pet::SearchMonster() {
  const UnitList enemies = CurrentMap->GetEnemyInRange(*this, Position, 10, -1, 5, true);
  if (enemies.empty()) return false;
  List<int> taken;
  ForOthers([&](const Pet& pet) { taken.push_back(pet.TargetId); });
  for (auto enemy : enemies) {
    if (taken.Contains(enemy->Instance_id) || Of(enemy)->Revive) continue;
    OnSetEnemy(enemy->type, enemy->Instance_id);
    return true;
  }
  // Every candidate was taken or has Revive set, so the first one is shared, unless it has Revive
  // itself. If another pet is on A, this one takes B; with A alone, both fight A.
  if (Of(enemies[0])->Revive) return false;
  OnSetEnemy(enemies[0]->type, enemies[0]->Instance_id);
  return true;
}

void Pet::FlyToOwner() {
  Position = DestPos = GetWalkablePoint();
  IsMove = false;
  ChangeState(CharacterState::IDLE, false);
}

void Pet::MoveToOwner(float dt) {
  constexpr float m_moveTick = 0.3f;
  m_moveElapsedTime += dt;
  // The timer is reset only when a run starts, so a refused attempt is tried again in the next
  // update.
  if (m_moveElapsedTime < m_moveTick || !CheckOwnerMoved()) return;
  RunBesideOwner();
  m_moveElapsedTime = 0;
}

void Pet::RunBesideOwner() {
  DestPos = GetWalkablePoint();
  SetDestination(DestPos);
  ChangeState(CharacterState::RUN, true);
}

bool Pet::CheckOwnerMoved() const {
  const Vec2 way = m_owner.Position - m_ownerLastPos;
  // 2.25 is 1.5 squared, the same limit that makes Act call the pet far.
  return std::abs(way.x) >= 0.001f || std::abs(way.y) >= 0.001f ||
         Vec2::GetRangePower(m_owner.Position, Position) > 2.25;
}

// A place beside the owner that no other pet has taken, if one is found soon; the owner's own place between walls.
Vec2 Pet::GetWalkablePoint() const {
  constexpr int Tries = 12;
  constexpr float FullTurn = 6.283f;
  Vec2 best = m_owner.Position;
  for (int i = 0; i < Tries; ++i) {
    // The ring from 1 to 1.4 lies between the limits 0.75 and 1.5 in Act, so a pet that arrives
    // there comes to rest.
    const float angle = Random->RangeFloat(0, FullTurn), far = Random->RangeFloat(1, 1.4f);
    const Vec2 point = m_owner.Position + Vec2(far * std::cos(angle), far * std::sin(angle));
    if (const Cell cell = Cell::At(point); !CurrentMap->IsWalkableAt(cell.x, cell.y, false)) continue;
    best = point;
    bool isFree = true;
    // The 1.2 is a squared distance, so places are kept about 1.1 apart. It is measured to where
    // the others are heading, not to where they are now.
    ForOthers([&](const Pet& pet) { isFree &= Vec2::GetRangePower(point, pet.DestPos) >= 1.2; });
    if (isFree) break;
  }
  return best;
}

// Calling this starts the cool-down, even if the skill then finds nobody.
bool Pet::CanPlaySkill() {
  for (auto& [id, skill] : SkillsManager.SkillList()) {
    if (!skill->CheckCD()) continue;
    tempTargets = CurrentMap->GetEnemyInRange(*this, Position, skill->CastRange, -1, 5, true);
    if (tempTargets.empty()) continue;
    tempSkill = skill.get();
    return true;
  }
  return false;
}

// Call it only right after CanPlaySkill returned true: tempSkill and tempTargets come from there,
// and the list is then not empty. The current target goes before those found in range.
void Pet::PlaySkill() {
  auto target = Of(GetTarget());
  if (!target) target = Of(tempTargets[0]);
  const KillParam aim = GetMonsterKillParam(*this, *tempSkill, *target);
  CastSkill(tempSkill, target->type, aim.angle, aim.input, Instance_id, aim.targetId, CastBy::Unit);
  // OnUpdate holds the pet until this time is over. With 0.4 for the break and 1.2 for the cast it
  // waits 1.2.
  SkillsManager.SetLastAnimTime(std::max(tempSkill->AnimBreakTime, tempSkill->CastingTime));
  SkillsManager.SetLastCastTime(tempSkill->Id);
}

void Pet::OnAttack(Ptr<FieldObject> target) {
  if (target && !target->IsState_Dead()) AttackTarget(target);
}

// The attacker is recorded first, since CalcHit is given Attacker_Id. No HIT state follows,
// because InitFSM adds none for pets.
void Pet::OnHit(Ptr<IFieldObject> attacker, int damage, DamageType kind) {
  SetAttackerId(attacker->type, attacker->Instance_id);
  if (IsState_Idle()) HitDelayTime = HitDelay(Of(attacker), kind);
  CalcHit(attacker->type, Attacker_Id, damage);
}

void Pet::OnDead() {
  isDead = true;
  // The lookup keeps a pet that has already left the map from being removed again.
  if (CurrentMap && CurrentMap->GetPet(Instance_id)) CurrentMap->RemovePet(Instance_id);
}

PKS_ZC_PET_SIMPLE_INFO Pet::GetSimpleInfo() const {
  PKS_ZC_PET_SIMPLE_INFO info;
  info.petInfo = PKS_ZC_PET_INFO{
      .instance_id = Instance_id,
      .pet_uid = PetInfo.Uid,
      .type_id = PetData.ID(),
      .hp = Nature[NatureType::CAL_HP],
      .hp_max = Nature[NatureType::PRO_MAX_HP],
      .pos = PKS_ZC_VEC2{.x = DestPos.x, .y = DestPos.y},
      .owner_instance_id = m_owner.Instance_id,
  };
  DescribeMove(info);
  return info;
}

}  // namespace local_server

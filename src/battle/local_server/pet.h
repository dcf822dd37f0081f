#pragma once
#include "battle/local_server/field_object.h"
#include "battle/rules/unit_kinds.h"
#include "config/data_list.h"
#include "net/messages/actors.h"
#include "net/messages/records.h"

namespace local_server {

class PlayerChar;

// A pet of the player: it stays near, hunts monsters and casts its skills. The mount that the player rides is one too,
// but never walks on the map.
class Pet : public FieldObject, public IPet {
 public:
  explicit Pet(PlayerChar& owner);
  // False when the tables have no such pet.
  bool Init(const PKS_ZC_PET& record);
  bool Init(const PKS_ZC_MOUNT_PET& record);
  void UpdatePetNature();  // its stats, by its level and stars

  PKS_ZC_PET PetInfo;  // as the player has it
  Row PetData;         // of the table "Pet" or "PetMounts"; any other cell of it is read here
  bool CanFight = false;
  bool isDead = false;
  Vec2 DestPos;  // its place beside its owner

  void InitMapPet(int instanceId, ServerFieldMap& map);
  PKS_ZC_PET_SIMPLE_INFO GetSimpleInfo() const;

  IFieldObject& Unit() override { return *this; }
  bool IsDead() const override { return isDead; }
  float radius() const override { return 0.9f; }
  int GetLevel() const override { return PetInfo.Level; }
  int GetDataInt(std::string_view column) const override { return PetData.GetInt(column); }
  std::string GetDataString(std::string_view column) const override { return PetData.GetString(column); }

  void InitFSM() override;
  void OnUpdate(float dt) override;
  void BindPacketInfo() override { DestPos = GetWalkablePoint(); }
  void OnAttack(Ptr<FieldObject> target) override;
  void OnHit(Ptr<IFieldObject> attacker, int damage, DamageType kind) override;
  void OnDead() override;
  void SetHP(int hp) override { Nature.Set(NatureType::CAL_HP, hp); }  // doesn't notify its buffs

  // --- nothing in the game calls these
  float GetDataFloat(std::string_view column) const override { return PetData.GetFloat(column); }
  void SyncStat() override { BroadCastHP(); }

 private:
  bool Bind(const char* table, int typeId);
  void BindMountsData();
  bool IsWithOwner() const;
  bool Act(float dt);
  bool SearchMonster();
  void FlyToOwner();
  void MoveToOwner(float dt);
  void RunBesideOwner();
  bool CheckOwnerMoved() const;
  Vec2 GetWalkablePoint() const;
  bool CanPlaySkill();
  void PlaySkill();
  // The other pets that the player has with it.
  void ForOthers(const auto& action) const;

  PlayerChar& m_owner;
  float m_elasped_tick_time = 0;    // towards the next regeneration
  float m_moveElapsedTime = 0;      // since it last followed its owner
  double castSkillUpdatedTime = 0;  // since it last thought of its skills
  Vec2 m_ownerLastPos;
  Ptr<Skill> tempSkill;
  UnitList tempTargets;
};

}  // namespace local_server

#pragma once
#include "battle/local_server/field_object.h"
#include "battle/local_server/inventory.h"
#include "battle/rules/unit_kinds.h"
#include "config/world_types.h"
#include "net/messages/actors.h"

namespace local_server {

class Client;
struct StrengthenExtModel;

// The player's character in the local battle.
class PlayerChar : public FieldObject, public IPlayerChar {
 public:
  PlayerChar();
  ~PlayerChar() override;

  Ptr<local_server::Client> Client;
  PKS_ZC_CHARACTER_INFO Info;  // who it is, as the client knows it; its id and position follow the unit
  Row JobData;
  Util::CampType Camp = Util::CampType::None;
  int VipLevel = 0;  // decides how many jewel sockets are open
  Inventory Inven;
  DateTime LastLoginTime;
  bool IsInDungeon = false;

  // Making it, in this order.
  void Init(const PKS_ZC_CHARACTER_INFO& info);
  void BindItemList(const List<PKS_ZC_ITEM>& items);
  void BindSkill(const List<PKS_ZC_SKILL_EW>& skills);  // and the basic attacks of its job
  void SetInstanceId(int id) { Instance_id = Info.id = Packet_Stat.instance_id = id; }
  void BindPet(const PKS_ZC_PET_LIST& list);
  void BindStat();
  void EnterZone(ServerFieldMap& map);  // with its pets

  float radius() const override { return m_radius; }
  float GetHitDelayTime() override;
  int GetLevel() const override { return Info.level; }
  int GetDataInt(std::string_view column) const override { return JobData.GetInt(column); }
  std::string GetDataString(std::string_view column) const override { return JobData.GetString(column); }
  void BindPacketInfo() override;
  void OnSetEnemy(Util::TYPE kind, int instanceId) override;
  void OnSetTrigger(int instanceId) override { WalkTo(Util::TYPE::TRIGGER, instanceId); }
  void OnAttack(Ptr<FieldObject> target) override;
  void OnHit(Ptr<IFieldObject> attacker, int damage, DamageType kind) override;
  void OnUpdateClientMsg() override;
  void OnUpdate(float dt) override;

  IFieldObject& Unit() override { return *this; }
  std::string JobID() const override { return JobData.Name(); }
  const DataList& PlayerProperty() const override { return *m_playerProperty; }
  void BindPcItemNatures() override;

  // The named values as the clients see them: whole numbers.
  PKS_ZC_CHARACTER_STAT Packet_Stat;
  void BindPacketStat();
  void Set(const std::string& key, const std::string& value) override;

  // Pets.
  Ptr<Pet> GetPetByUid(std::uint64_t uid) const;

  // Counts for the dungeon.
  int CritCnt = 0, BeenCritCnt = 0, DodgeCnt = 0, MissCnt = 0, TotalDamageCnt = 0;
  void CritCntInDungeon(Ptr<IFieldObject> attacker, Ptr<IFieldObject> target) override;
  void DodgeCntInDungeon(Ptr<IFieldObject> attacker, Ptr<IFieldObject> target) override;
  void DamageCntInDungeon() override { TotalDamageCnt += IsInDungeon; }

  // What the player wears: player_stats.cpp.
  static int GetVipJewelNum(int vipLevel);

  // --- nothing in the game calls these
  // Buffs that the player has by its job or by an item.
  void AddBuff(std::string_view key, int level);  // raises the level of one that is there
  using FieldObject::AddBuff;
  void LeaveZone();
  bool InDungeonMap() const override { return IsInDungeon; }
  int AttackType() const override { return JobData.GetInt("Tag"); }
  float GetDataFloat(std::string_view column) const override { return JobData.GetFloat(column); }
  std::string JobItemId() const;  // two digits at least
  void OnSetCollect(int instanceId) override { WalkTo(Util::TYPE::GOODS, instanceId); }
  void SyncStat() override;
  Ptr<Pet> GetPetByTypeId(int typeId) const;  // one that isn't equipped
  static int GetPetTagByTypeId(int typeId);
  void RemovePets(const List<Ptr<Pet>>& pets);
  void BindBaseBuff();
  void ResetDungeonData() { CritCnt = BeenCritCnt = DodgeCnt = MissCnt = TotalDamageCnt = 0; }
  Vec2 GetRandFlyPos(Vec2 input, int offset) const;  // a place near the input where one can stand
  Shared<Items> GetEquipItem(int equipIndex) const { return Inven.GetItemEquip(equipIndex); }
  void MosaicJewelNature(Items& item, int socket, int jewelId, bool isVip);  // puts a jewel in
  void ExciseJewelNature(Items& item, int socket, int jewelId, bool isVip);  // takes it out
  void AddStarPercentage(Items& item, int starLevel);
  void AddStrengthenLevel(Items& item, int level);
  void UnequipItem(const Shared<Items>& item);
  void BindItemStat(std::uint64_t itemUid, int slot);  // slots of the table "CardReinforce"
  void SetItemReinforceState(std::uint64_t itemUid);   // takes all six away

 private:
  void WalkTo(Util::TYPE kind, int instanceId);
  void LoadingPets();

  List<Shared<Items>> GetAllEquipItems(ItemsType type) const;
  void ChangeNatures(const auto& natures, int sign);
  void ChangeItem(Items& item, const std::function<void()>& change);
  void ChangeJewel(Items& item, int socket, int jewelId, bool isVip, int sign);
  void BindSetBonus(SetBonus& bonus, const OrderedMap<int, StrengthenExtModel>& tiers,
                    bool (*reaches)(const Items&, int level));
  void BindTotemNature();
  void BindMounts();

  float m_radius = 0.5f;
  Ptr<const DataList> m_playerProperty;
  std::vector<std::unique_ptr<Pet>> m_pets;
  float m_elasped_tick_time = 0;
};

}  // namespace local_server

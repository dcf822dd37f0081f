#pragma once
#include <memory>

#include "base/list.h"
#include "base/ordered_map.h"
#include "base/random.h"
#include "battle/rules/field_object.h"
#include "config/data_list.h"
#include "config/walk_grid.h"
#include "config/world_types.h"
#include "net/wire.h"

namespace local_server {

class FieldObject;
class Monster;
class MonsterRegen;
class Pet;
class PlayerChar;

// The map of a local battle: its units, spawn points and ground. Units are walked in the order in which they came; a
// new one takes the place of one that has gone. Instance ids count up and are never given twice.
class ServerFieldMap {
 public:
  using UnitList = List<Ptr<IFieldObject>>;

  ServerFieldMap();
  ~ServerFieldMap();

  void Init(Row zone);  // throws when a grid file is missing or damaged
  void Destroy();

  Row Data;  // of the table "Zone"
  int MapID = 0;
  int Channel = 0;
  Util::PVPType PVPType = Util::PVPType::None;
  Vec2 Begin_Position;
  bool IsDungeon = false;
  bool IsEnd = false;           // nothing moves any more
  bool MapLoadingDone = false;  // the client shows the map: pets may move
  Ptr<RandomSource> Random = &RAND::Source();

  OrderedMap<int, Ptr<PlayerChar>> PcList;
  OrderedMap<int, Ptr<Monster>> MonsterList;
  OrderedMap<int, Ptr<Pet>> PetList;
  OrderedMap<int, std::unique_ptr<MonsterRegen>> monsterRegenList;  // by the id of their row in "ZoneMonster"

  // Coming and going. A unit that leaves is off the lists from the next tick on, but lives as long as the map.
  int Token() const { return token_id; }  // the next instance id
  void SetToken(int id) { token_id = id; }
  template <class T>
  T& Keep(std::unique_ptr<T> unit) {
    T& kept = *unit;
    m_units.push_back(std::move(unit));
    return kept;
  }
  void AddPc(PlayerChar& player);
  Ptr<Monster> CreateMonster(Row monster, Vec2 position, Ptr<MonsterRegen> generator);
  void CreatePet(Pet& pet);
  void RemoveMonster(int instanceId) { monster_remove_List.push_back(instanceId); }
  void RemovePet(int instanceId) { pet_remove_list.push_back(instanceId); }
  void RemovePcPet(int playerUid);
  void RemoveGameObject(Util::TYPE kind, int instanceId);  // tells the clients that it is gone
  void SetCreateMonster(bool enable);

  void Update(float dt);  // one tick, in milliseconds

  // Finding units.
  Ptr<IFieldObject> GetFieldObject(int instanceId) const;
  Ptr<Pet> GetPet(int instanceId) const;

  // Searches: area_search.cpp. -1 leaves nobody out. Ranges reach to the edge of a unit, not to its middle.
  UnitList GetFieldObjectInRange(Vec2 center, float range, Util::TYPE kind, int leftOut, int limit) const;
  Ptr<IFieldObject> GetNearestFieldObjectInRange(Vec2 center, float range, Util::TYPE kind) const;
  Ptr<IFieldObject> GetMonsterTarget(Vec2 center, float range, int limit) const;  // the unit that a monster attacks
  UnitList GetEnemyInRange(const FieldObject& caster, Vec2 center, float range, int leftOut, int limit,
                           bool alive) const;
  UnitList GetAllyInRange(const FieldObject& caster, Vec2 center, float range, int leftOut, int limit,
                          bool alive) const;
  UnitList GetEnemyInSqure(const FieldObject& caster, Vec2 pivot, Vec2 lookDir, float range, float width, int leftOut,
                           int limit) const;
  UnitList GetAllyInSqure(const FieldObject& caster, Vec2 pivot, Vec2 lookDir, float range, float width, int leftOut,
                          int limit) const;
  UnitList GetEnemyInCross(const FieldObject& caster, Vec2 pivot, Vec2 lookDir, float range, float width, int leftOut,
                           int limit) const;
  UnitList GetAllyInCross(const FieldObject& caster, Vec2 pivot, Vec2 lookDir, float range, float width, int leftOut,
                          int limit) const;
  UnitList GetEnemyInPan(const FieldObject& caster, Vec2 pivot, Vec2 lookDir, float range, float pan, int leftOut,
                         int limit) const;
  UnitList GetAllyInPan(const FieldObject& caster, Vec2 pivot, Vec2 lookDir, float range, float pan, int leftOut,
                        int limit) const;

  // The ground. The larger grid is for the ways of players, who may also walk along its edges.
  bool IsWalkableAt(int x, int y, bool useBig) const;
  List<Vec2> GetPath(Vec2 from, Vec2 to, bool useBig) const;  // around what stands between, if there is such a way
  bool IsDirect(Cell start, Cell end, bool useBig) const;     // whether the straight line is free
  List<int> CheckDirect(int startIndex, const List<Cell>& path) const;  // the cells that straight lines skip

  // --- nothing in the game calls these
  bool IsTown() const { return Data.Get("isTown") == "true"; }
  Ptr<Monster> CreateMonster(std::string_view name, Vec2 position);
  void RemovePc(int instanceId);
  Ptr<Pet> GetPet(std::uint64_t petUid, int ownerId) const;
  List<Ptr<Pet>> GetPetsByOwnerId(int ownerId) const;
  bool CheckPath(Vec2 from, Vec2 to, bool useBig) const;  // whether there is any way
  int UniformNum() const { return Data ? Data.GetInt("UniformNum") : 60; }
  int MaxPC() const { return Data.GetInt("MaxPC"); }
  List<Ptr<Monster>> GetMonsterByName(std::string_view name) const;

 private:
  void InitMonsterRegen();
  void UpdateRemove();
  void UpdateMonsters(float dt);
  void CheckStartCreateMonster(MonsterRegen& point);
  void Notify(const auto& message) const;

  int token_id = 1;
  std::vector<std::unique_ptr<FieldObject>> m_units;
  List<int> pc_remove_List, monster_remove_List, pet_remove_list;
  std::unique_ptr<WalkGrid> grid, gridBig;
};

}  // namespace local_server

/*
 * Runs the map of a local battle one tick at a time and answers questions about its units and
 * ground. Init loads two walk grids and builds the spawn points of the zone; players, monsters and
 * pets then join lists keyed by ids from one shared counter, token_id. Leaving is a request: the
 * Remove methods queue an id, and the next Update carries it out before anything moves. Update
 * then gives turns to players, monsters, spawn points and pets, in that order. Comings are
 * announced to the connected players, and so are the goings of monsters and pets.
 */
#include "battle/local_server/server_field_map.h"

#include "base/callback.h"
#include "battle/local_server/client.h"
#include "battle/local_server/monster.h"
#include "battle/local_server/monster_regen.h"
#include "battle/local_server/pet.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/server_entry.h"
#include "config/data_list_manager.h"
#include "engine/platform/resource.h"
#include "net/messages/actors.h"
#include "scene/path_finder.h"

namespace local_server {

using Util::CharacterState;
using Util::TYPE;

namespace {

// A missing file throws, while a file of another version gives a null grid. With a null grid no
// cell is walkable, and GetPath returns just its two end points.
std::unique_ptr<WalkGrid> LoadGrid(const std::string& name) {
  std::string bytes;
  if (!Resource::Read("Grid/" + name + ".bytes", bytes)) throw std::runtime_error("there is no grid \"" + name + "\"");
  const WalkGridFile file = WalkGridFile::Read(bytes);
  return file.version == 0.1 ? std::make_unique<WalkGrid>(file.cells) : nullptr;
}

}  // namespace

// Constructor and destructor stand here because the header only forward-declares FieldObject and
// MonsterRegen, and unique_ptr needs the complete types to delete them.
ServerFieldMap::ServerFieldMap() = default;
ServerFieldMap::~ServerFieldMap() = default;

void ServerFieldMap::Init(Row zone) {
  // Spawn points of an earlier zone must go first, or they would run on beside the new ones.
  Destroy();
  Data = zone;
  MapID = zone.ID();
  PVPType = static_cast<Util::PVPType>(zone.GetInt("PVPType"));
  const std::string file = zone.GetString("fileName");
  grid = LoadGrid(file);
  gridBig = LoadGrid(file + "Big");
  Begin_Position = Vec2(zone.GetFloat("begin_pos_x"), zone.GetFloat("begin_pos_y"));
  InitMonsterRegen();
  IsEnd = false;
}

// The lists do not own the monsters. Those stay in m_units, so clearing MonsterList ends their
// turns but frees nothing.
void ServerFieldMap::Destroy() {
  MapLoadingDone = false;
  pc_remove_List.clear();
  monster_remove_List.clear();
  MonsterList.Clear();
  monsterRegenList.Clear();
}

void ServerFieldMap::InitMonsterRegen() {
  auto table = DataListManager::inst.GetDataList("ZoneMonster");
  if (!table) return;
  for (Row row : *table) {
    // Rows of other zones are passed over, and so is a row whose monster is not in the table. The
    // row id becomes the key by which NeedKills finds a spawn point later.
    if (row.Get("zoneName") != Data.Name()) continue;
    const Row monster = DataListManager::inst.GetData("Monster", row.Get("monsterName"));
    if (monster) monsterRegenList.Set(row.ID(), std::make_unique<MonsterRegen>(row, monster, *this));
  }
}

void ServerFieldMap::SetCreateMonster(bool enable) {
  for (auto& [id, point] : monsterRegenList) point->EnableUpdate = enable;
}

void ServerFieldMap::AddPc(PlayerChar& player) {
  // SetToken can put the counter back onto an id in use; this check keeps such a player from
  // replacing another.
  if (PcList.Contains(token_id)) throw std::logic_error("there is a player with that instance id");
  PcList.Set(token_id++, &player);
  player.LastLoginTime = DateTime::Now();
}

Ptr<Monster> ServerFieldMap::CreateMonster(Row row, Vec2 position, Ptr<MonsterRegen> generator) {
  if (!row) return nullptr;
  Monster& monster = Keep(std::make_unique<Monster>());
  // The counter moves on only when the monster enters the list, so unit and key share one number:
  // with token_id at 7, Init gets 7, the key is 7 and the next unit gets 8. A null row returns
  // earlier and uses up no id.
  monster.Init(token_id, *this, row, generator);
  monster.Position = position;
  monster.BindPacketInfo();
  MonsterList.Set(token_id++, &monster);
  Notify(monster.GetSimpleInfo(true));
  return &monster;
}

Ptr<Monster> ServerFieldMap::CreateMonster(std::string_view name, Vec2 position) {
  // Without a generator, no spawn point counts the removal of this monster.
  return CreateMonster(DataListManager::inst.GetData("Monster", name), position, nullptr);
}

void ServerFieldMap::CreatePet(Pet& pet) {
  pet.InitMapPet(token_id, *this);
  pet.BindPacketInfo();
  // The owner is dereferenced here, so it must be set by now. Unlike a monster, the pet is not
  // handed to Keep here.
  pet.PetState = pet.Owner->PetState;
  PetList.Set(token_id++, &pet);
  Notify(pet.GetSimpleInfo());
}

// Every player gets it, whatever the distance.
void ServerFieldMap::Notify(const auto& message) const {
  for (auto& [id, player] : PcList)
    if (player->Client) player->Client->Write(message);
}

// Sends the message only and touches no list. NONE selects the derive message; kinds not named
// here send nothing.
void ServerFieldMap::RemoveGameObject(TYPE kind, int instanceId) {
  if (kind == TYPE::PET) Notify(PKS_ZC_PET_REMOVE{.instance_id = instanceId});
  if (kind == TYPE::MONSTER) Notify(PKS_ZC_MONSTER_REMOVE{.instance_id = instanceId});
  if (kind == TYPE::NONE) Notify(PKS_ZC_DERIVE_REMOVE{.instance_id = instanceId});
}

void ServerFieldMap::RemovePc(int instanceId) {
  if (PcList.Contains(instanceId)) pc_remove_List.push_back(instanceId);
}

// Matches the owner's Uid, not its instance id. RemovePet merely queues, so PetList does not
// change while it is walked.
void ServerFieldMap::RemovePcPet(int playerUid) {
  for (auto& [id, pet] : PetList)
    if (pet->Owner && pet->Owner->Uid == playerUid) RemovePet(id);
}

// Runs before the lists are walked, so no loop of the tick loses an entry under its feet.
void ServerFieldMap::UpdateRemove() {
  for (int id : pc_remove_List) PcList.Remove(id);
  pc_remove_List.clear();
  for (int id : monster_remove_List) {
    auto found = MonsterList.Find(id);
    // An id queued twice is found once, so the spawn point counts one loss and the players get one
    // message.
    if (!found) continue;
    // The entry is still needed to reach its generator, so it is taken off the list last.
    if (auto point = (*found)->Generator) point->RemoveMonster();
    RemoveGameObject(TYPE::MONSTER, id);
    MonsterList.Remove(id);
  }
  monster_remove_List.clear();
  for (int id : pet_remove_list)
    if (PetList.Remove(id)) RemoveGameObject(TYPE::PET, id);
  pet_remove_list.clear();
}

void ServerFieldMap::Update(float dt) {
  // Comes before the check of IsEnd, so queued units still leave a battle that has ended.
  UpdateRemove();
  if (IsEnd) return;
  // A failing unit only loses its own turn.
  for (auto& [id, player] : PcList) Guarded("player of the local battle", [&, p = player] { p->Update(dt); });
  if (IsEnd) return;  // the player has just ended it: all monsters have paid
  UpdateMonsters(dt);
  if (ServerEntry::inst().RecReward)
    for (auto& [id, point] : monsterRegenList) {
      // A point whose condition is met in this tick spawns from the next one on, as each point
      // either updates or checks.
      if (!point->EnableUpdate) continue;
      if (point->StartCreate) Guarded("spawn point", [&, p = point.get()] { p->Update(dt); });
      else CheckStartCreateMonster(*point);
    }
  if (!MapLoadingDone) return;
  for (auto& [id, pet] : PetList)
    if (!pet->Owner->IsState_Dead()) Guarded("pet of the local battle", [&, p = pet] { p->Update(dt); });
}

// One monster decides in each tick; the others wait. It decides again when all others have had a turn.
void ServerFieldMap::UpdateMonsters(float dt) {
  using AI = Monster::AI;
  // Those that waited may decide now; those that are DONE stay so until the round is over. If A, B
  // and C each decide when idle, A does so in the first tick, B in the second and C in the third,
  // after which all are IDLE again.
  for (auto& [id, monster] : MonsterList)
    if (monster->AIState == AI::WAIT) monster->AIState = AI::IDLE;
  bool hasDecided = false, isWaiting = false;
  for (auto& [id, entry] : MonsterList) {
    const Ptr<Monster> monster = entry;
    if (hasDecided) monster->AIState = AI::WAIT;
    Guarded("monster of the local battle", [&] { monster->Update(dt); });
    if (monster->AIState == AI::PROCESS) {
      monster->AIState = AI::DONE;
      hasDecided = true;
    }
    isWaiting |= monster->AIState == AI::WAIT;
  }
  if (isWaiting) return;
  for (auto& [id, monster] : MonsterList) monster->AIState = AI::IDLE;
}

// A spawn point may wait until others have lost enough monsters.
void ServerFieldMap::CheckStartCreateMonster(MonsterRegen& point) {
  // A point without conditions starts at once. A condition once met stays met, and one that names
  // an absent point stays open.
  bool isMet = true;
  for (auto& [id, condition] : point.NeedKills) {
    if (condition.IsFinish) continue;
    auto other = monsterRegenList.Find(id);
    // With NeedCount 0 and MaxAtOnce 5, the other point must have lost 5 monsters; with NeedCount
    // 3 it is 3.
    const int needed = condition.NeedCount > 0 ? condition.NeedCount : point.MaxAtOnce;
    condition.IsFinish = other && (*other)->RemoveCount >= needed;
    isMet &= condition.IsFinish;
  }
  point.StartCreate = isMet;
}

// Id 0 stands for no unit. As one counter feeds the three lists, their order matters only if
// SetToken has turned it back.
Ptr<IFieldObject> ServerFieldMap::GetFieldObject(int instanceId) const {
  if (instanceId == 0) return nullptr;
  if (auto player = PcList.Find(instanceId)) return *player;
  if (auto monster = MonsterList.Find(instanceId)) return *monster;
  if (auto pet = PetList.Find(instanceId)) return *pet;
  return nullptr;
}

Ptr<Pet> ServerFieldMap::GetPet(int instanceId) const {
  auto found = PetList.Find(instanceId);
  return found ? *found : nullptr;
}

// Compares the owner's instance id, whereas RemovePcPet goes by Uid.
List<Ptr<Pet>> ServerFieldMap::GetPetsByOwnerId(int ownerId) const {
  List<Ptr<Pet>> found;
  for (auto& [id, pet] : PetList)
    if (pet->Owner && pet->Owner->Instance_id == ownerId) found.push_back(pet);
  return found;
}

Ptr<Pet> ServerFieldMap::GetPet(std::uint64_t petUid, int ownerId) const {
  for (auto pet : GetPetsByOwnerId(ownerId))
    if (pet->PetInfo.Uid == petUid) return pet;
  return nullptr;
}

List<Ptr<Monster>> ServerFieldMap::GetMonsterByName(std::string_view name) const {
  List<Ptr<Monster>> found;
  for (auto& [id, monster] : MonsterList)
    if (monster->MonsterData().Name() == name) found.push_back(monster);
  return found;
}

bool ServerFieldMap::IsWalkableAt(int x, int y, bool useBig) const {
  auto& used = useBig ? gridBig : grid;
  return used && used->IsWalkable(x, y);
}

bool ServerFieldMap::CheckPath(Vec2 from, Vec2 to, bool useBig) const {
  auto& used = useBig ? gridBig : grid;
  return used && used->HasPath(Cell::At(from), Cell::At(to));
}

List<Vec2> ServerFieldMap::GetPath(Vec2 from, Vec2 to, bool useBig) const {
  // The exact end points stay first and last; corners go in between them.
  List<Vec2> path{from, to};
  const Cell start = Cell::At(from), end = Cell::At(to);
  auto& used = useBig ? gridBig : grid;
  if (!used || IsDirect(start, end, useBig)) return path;
  const Cell goal = used->IsWalkable(end.x, end.y) ? end : used->Nearest(to).value_or(end);  // a step off the ground
  const List<Cell> cells = FindPath(*used, start, goal);
  const List<int> saved = CheckDirect(0, cells);
  // The first and last cells are left out because from and to stand for them. If five cells come
  // back and 1 and 3 are saved, the path is from, cell 2, to. An empty result leaves the straight
  // pair.
  for (int i = 1; i + 1 < cells.Count(); ++i)
    if (!saved.Contains(i))
      path.insert(path.end() - 1, Vec2(static_cast<float>(cells[i].x), static_cast<float>(cells[i].y)));
  return path;
}

bool ServerFieldMap::IsDirect(Cell start, Cell end, bool useBig) const {
  auto& used = useBig ? gridBig : grid;
  return start == end || (used && used->IsDirect(start, end));
}

// Tries to reach two cells ahead from the anchor. For cells 0 to 4: 0 to 2 is free, so 1 is
// skipped; 0 to 3 is blocked, so 2 becomes the anchor; 2 to 4 is free, so 3 is skipped. The result
// is {1, 3}. Fewer than three cells give an empty list.
List<int> ServerFieldMap::CheckDirect(int startIndex, const List<Cell>& path) const {
  List<int> saved;
  int anchor = startIndex;
  for (int i = startIndex; i + 2 < path.Count(); ++i) {
    if (IsDirect(path[anchor], path[i + 2], false)) saved.push_back(i + 1);
    else anchor = i + 1;
  }
  return saved;
}

}  // namespace local_server

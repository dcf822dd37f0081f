/*
 * Runs the local battle from start to release and brings the player into it. Start loads the
 * tables, builds the map and creates a new client, and AddActor or AddPlayer must follow it, as
 * they use both. Each frame, Update lets the client handle its messages and then advances the map.
 * A handler may end or replace the battle in the middle of that, so the objects in use are parked
 * in m_ended until the frame is over.
 */
#include "battle/local_server/server_entry.h"

#include "actors/character_manager.h"
#include "base/callback.h"
#include "battle/local_server/client.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/player_entry.h"
#include "battle/local_server/server_data.h"
#include "battle/local_server/server_field_map.h"
#include "net/messages/dungeons.h"

namespace local_server {

// Members are destroyed in reverse order, so the client goes before the map that holds its player.
struct ServerEntry::Ended {
  std::unique_ptr<ServerFieldMap> map;
  std::unique_ptr<local_server::Client> client;
};

// Defined here and not in the header, where the types behind the unique pointers are merely
// declared.
ServerEntry::ServerEntry() = default;
ServerEntry::~ServerEntry() = default;

ServerEntry& ServerEntry::inst() {
  static ServerEntry entry;
  return entry;
}

void ServerEntry::Start(Row zone) {
  ServerDataManager::inst().Init();
  // The new map is finished in a local variable first, so that if Init throws, the current battle
  // stays as it is.
  auto map = std::make_unique<ServerFieldMap>();
  map->IsDungeon = true;
  map->Init(zone);
  Retire();
  mMap = std::move(map);
  Client = std::make_unique<local_server::Client>();
  IsStart = true;
}

void ServerEntry::Update(float delta) {
  if (!IsStart || !mMap) return;
  m_isUpdating = true;
  Guarded("local battle", [&] {
    Client->OnClientProtocol();
    // The map counts in milliseconds: a delta of 0.016 becomes 16. Release clears mMap, which is
    // why IsStart is tested again.
    if (IsStart) mMap->Update(delta * 1000);  // a handler may have left the dungeon
  });
  m_isUpdating = false;
  m_ended.clear();
}

void ServerEntry::Release() {
  if (!IsStart) return;
  IsStart = false;
  Client->DropAnswers();
  // The client outlives the release, but its player belongs to the map that goes next.
  Client->Pc = nullptr;
  RewardQueue.clear();
  RecReward = false;
  // The client slot is null because Release keeps the client in place; the map alone has to last
  // until the frame ends.
  if (m_isUpdating) m_ended.push_back({std::move(mMap), nullptr});
  else mMap = nullptr;
}

void ServerEntry::Retire() {
  if (Client) Client->DropAnswers();
  // Outside a frame nothing is parked, and the assignments in Start destroy the old objects.
  if (m_isUpdating) m_ended.push_back({std::move(mMap), std::move(Client)});
}

void ServerEntry::SetRewards(const PKS_ZC_DUNGEON_MONSTER_REWARDS& message) {
  RewardQueue.clear();
  for (auto& monster : message.monsterRewardList) {
    // Monsters of the same kind stay separate entries, one reward list for each.
    Rewards rewards{.MonsterID = monster.monsterTypeId};
    for (auto& item : monster.itemList) rewards.List.push_back({item.RewardId, item.Number});
    RewardQueue.push_back(std::move(rewards));
  }
  RecReward = true;
}

List<std::pair<int, int>> ServerEntry::TakeRewards(int monsterId) {
  auto found = std::find_if(RewardQueue.begin(), RewardQueue.end(),
                            [&](const Rewards& rewards) { return rewards.MonsterID == monsterId; });
  if (found == RewardQueue.end()) return {};
  // The list is moved out before erase destroys its entry. From a queue of kinds 5, 7, 5, a call
  // for 5 leaves 7, 5; a kind that is not queued gives an empty list.
  auto rewards = std::move(found->List);
  RewardQueue.erase(found);
  return rewards;
}

PlayerChar& ServerEntry::AddActor(const Actor& actor) {
  const PlayerEntry entry = PlayerEntry::Of(actor);
  CharacterManager::RemoveAllPet();  // the battle announces its own
  return AddPlayer(entry);
}

PlayerChar& ServerEntry::AddPlayer(const PlayerEntry& entry) {
  PlayerChar& player = mMap->Keep(std::make_unique<PlayerChar>());
  player.Client = Client.get();
  // Has to precede BindItemList, which derives the number of VIP sockets from it.
  player.VipLevel = entry.vipLevel;
  player.Init(entry.info);
  player.Nature.Set(NatureType::CAL_HP, std::numeric_limits<int>::max());  // BindStat brings it down to full health
  player.BindItemList(entry.items);
  player.BindSkill(entry.skills);
  player.ChangeState(Util::CharacterState::IDLE, true);
  player.Position = entry.position;
  player.BindPet(entry.pets);
  player.BindPacketInfo();
  player.BindStat();
  if (entry.info.id > 0) mMap->SetToken(entry.info.id);      // the client knows its player by that id
  player.Nature.Set(NatureType::EFF_MOVING_SPEED_RATIO, 0);  // the client's speed already includes the mount
  // Written after BindStat so that the client's values win, even over the zero speed ratio just
  // set.
  for (auto [key, value] : entry.natures) player.Nature.SetValue(key, value);
  player.EnterZone(*mMap);
  player.IsInDungeon = true;
  Client->Pc = &player;
  // Monster creation is switched on last, when the player is in the zone and the client knows it.
  mMap->SetCreateMonster(true);
  return player;
}

}  // namespace local_server

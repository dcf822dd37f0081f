#pragma once
#include <cstdint>
#include <memory>

#include "base/list.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "config/vec2.h"

class Actor;
struct PKS_ZC_DUNGEON_MONSTER_REWARDS;

namespace local_server {

class Client;
class PlayerChar;
class ServerFieldMap;

// What the zone server will pay for one monster of a kind.
struct Rewards {
  int MonsterID = 0;                     // the row of the table "Monster"
  base::List<std::pair<int, int>> List;  // item id, count
};

struct PlayerEntry;

// The local battle: ordinary dungeons are fought against the client's own copy of the zone server's rules. Requests go
// in through the Client, and its answers come back as ordinary zone messages.
class ServerEntry {
 public:
  static ServerEntry& inst();

  bool IsStart = false;
  std::unique_ptr<local_server::Client> Client;  // of the battle that runs or ran last

  // The first battle of a run loads the tables. Throws when the map has no ground.
  void Start(Row zone);
  PlayerChar& AddActor(const Actor& actor);  // the player's own, with all that it brings
  PlayerChar& AddPlayer(const PlayerEntry& entry);
  void Update(float delta);  // one frame, in seconds: first the answers, then the map
  void Release();

  // The rewards of this dungeon's monsters. No monster appears before they are known; each takes the first of its kind.
  bool RecReward = false;
  void SetRewards(const PKS_ZC_DUNGEON_MONSTER_REWARDS& message);
  base::List<std::pair<int, int>> TakeRewards(int monsterId);

  // --- nothing in the game calls this
  Ptr<ServerFieldMap> Map() const { return mMap.get(); }

 private:
  // What a handler stops or replaces during a frame is in use until that ends.
  struct Ended;
  ServerEntry();
  ~ServerEntry();
  void Retire();

  std::unique_ptr<ServerFieldMap> mMap;
  std::vector<Ended> m_ended;
  bool m_isUpdating = false;
  base::List<Rewards> RewardQueue;
};

}  // namespace local_server

using local_server::ServerEntry;

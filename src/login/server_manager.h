#pragma once
#include <deque>
#include <string>

#include "base/ordered_map.h"
#include "base/ref.h"

// A game server that the player can choose.
struct ServerItem : base::Tracked {
  enum class State { Lock, Normal, Crowed, Busy };
  State StateInfo = State::Lock;
  int ID = 0;
  int RealID = 0;  // on the web services
  std::string Name;
  bool Hide = true;
  std::string OpenTime;
  bool Recommand = false;
  std::string IP;  // a numeric address
};

class ServerManager {
 public:
  static ServerManager& Instance();

  base::OrderedMap<int, base::Shared<ServerItem>> Items;  // by id
  base::Shared<ServerItem> CurServer;                     // the chosen one, or none
  std::deque<int> RecentList;                             // ids; the last one was used last
};

#pragma once
#include <string>

#include "base/ref.h"

// A game server that the player can choose.
struct ServerItem : base::Tracked {
  int ID = 0;
  std::string IP;  // a numeric address
};

class ServerManager {
 public:
  static ServerManager& Instance();
  base::Shared<ServerItem> CurServer;  // the chosen one, or none
};

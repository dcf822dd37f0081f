/*
 * Hands requests to the local battle server while it is started, except those its client marks for
 * the zone server.
 */
#include "net/local_battle.h"

#include "battle/local_server/client.h"
#include "battle/local_server/server_entry.h"

namespace NET {

bool SendLocally(std::uint32_t id, std::string_view body) {
  auto& server = ServerEntry::inst();
  if (!server.IsStart || local_server::Client::NeedSendServer(id)) return false;
  server.Client->Read(id, body);
  return true;
}

void StopLocalBattle() { ServerEntry::inst().Release(); }

}  // namespace NET

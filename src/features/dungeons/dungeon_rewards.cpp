#include "battle/local_server/server_entry.h"
#include "net/handlers.h"

// Known beforehand, so that a dungeon fought by the client pays what the server says.
bool NET::GAME_RES::OnDungeonRewards(const PKS_ZC_DUNGEON_MONSTER_REWARDS& m) {
  ServerEntry::inst().SetRewards(m);
  return true;
}

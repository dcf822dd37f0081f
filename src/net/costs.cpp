#include "net/costs.h"

#include "config/world_types.h"
#include "net/frame.h"
#include "net/messages/combat.h"
#include "net/messages/quests.h"
#include "net/messages/shop.h"
#include "net/requests/world.h"

namespace NET {

// Three requests ask for what is free, too: to see a shop's goods, to be brought to a person or monster, and to get up
// elsewhere. Other goods cost diamonds, some maps a ticket, and getting up on the spot diamonds.
bool Costs(const SocketData& request) {
  static constexpr std::uint32_t kTypes[] = {
#include "net/messages/costly.inc"
  };
  const std::uint32_t id = request.header.msg;
  if (id == PKS_CZ_OPEN_SHOP::messageId) return wire::Decode<PKS_CZ_OPEN_SHOP>(request.data).shoudongRefresh;
  if (id == PKS_CZ_QUEST_WRAP::messageId)
    return wire::Decode<PKS_CZ_QUEST_WRAP>(request.data).targetType == PathTarget::WorldMap;
  if (id == PKS_CZ_REVIVE::messageId)
    return wire::Decode<PKS_CZ_REVIVE>(request.data).type == static_cast<int>(GAME_REQ::ReviveType::Immediately);
  return std::ranges::count(kTypes, id) > 0;
}

}  // namespace NET

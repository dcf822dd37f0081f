#include "net/costs.h"

#include "config/world_types.h"
#include "net/frame.h"
#include "net/messages/combat.h"
#include "net/messages/quests.h"
#include "net/messages/shop.h"
#include "net/requests/world.h"

namespace NET {

// Three requests cost only at times: opening a shop is free, but refreshing its goods isn't; a teleport to a person or
// monster is free, but some maps take a ticket; and reviving costs diamonds only on the spot.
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

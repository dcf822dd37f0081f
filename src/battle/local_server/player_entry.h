#pragma once
#include "battle/local_server/natures.h"
#include "config/vec2.h"
#include "net/messages/actors.h"
#include "net/messages/records.h"

class Actor;
namespace Share {
class CardInfo;
}

namespace local_server {

// The player as the client knows it when a battle begins.
struct PlayerEntry {
  PKS_ZC_CHARACTER_INFO info;  // with its camp and totems
  int vipLevel = 0;
  Vec2 position;
  NatureList natures;  // these override whatever the battle works out
  List<PKS_ZC_ITEM> items;
  List<PKS_ZC_SKILL_EW> skills;
  PKS_ZC_PET_LIST pets;

  static PlayerEntry Of(const Actor& actor);
};

// An item that the player wears, in the server's form.
PKS_ZC_ITEM ToItem(const Share::CardInfo& card, int ownerUid, int vipSockets);

}  // namespace local_server

#pragma once
#include "net/messages/actors.h"
#include "net/messages/records.h"

namespace local_server {

// The player as the client knows it when a battle begins.
struct PlayerEntry {
  PKS_ZC_CHARACTER_INFO info;  // with its camp and totems
  int vipLevel = 0;
  Vec2 position;
  Util::Nature nature;  // these figures hold, whatever the battle would work out
  List<PKS_ZC_ITEM> items;
  List<PKS_ZC_SKILL_EW> skills;
  PKS_ZC_PET_LIST pets;
};

}  // namespace local_server

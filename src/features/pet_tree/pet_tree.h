#pragma once
#include "base/ordered_map.h"

namespace Share {
class PetInfo;
}

// All mounts of the game, by their id in the table "PetMounts".
class PetTree {
 public:
  static base::OrderedMap<int, base::Shared<Share::PetInfo>> Pets;
};

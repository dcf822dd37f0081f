#pragma once
#include "base/callback.h"
#include "base/ordered_map.h"

struct PKS_ZC_PetResourcesList;
namespace Share {
class PetInfo;
}

// All mounts of the game, by their id in the table "PetMounts".
class PetTree {
 public:
  static base::OrderedMap<int, base::Shared<Share::PetInfo>> Pets;
  static bool IsGetEveryday();  // what the pets bring was already taken today
  static void GetSomethingEveryDay(base::Callback<void(const PKS_ZC_PetResourcesList&)> done);
};

#pragma once
#include "base/list.h"
#include "base/ref.h"
#include "config/data_list.h"

// A mount of the player.
class PetInfo : public base::Tracked {
 public:
  int Level = 0;
  Row PetData;
  bool IsEquip() const;
};

namespace PLAYER {
extern base::List<base::Shared<PetInfo>> m_petInfo_list;
}

#pragma once
#include "base/list.h"
#include "base/ref.h"
#include "net/messages/records.h"

// A battle pet of the player.
class PetInfoNew : public base::Tracked {
 public:
  PKS_ZC_PET Msg;  // as the server sent it last
  bool IsAlive() const;
  bool IsEquip() const;
};

namespace PLAYER {
extern base::List<base::Shared<PetInfoNew>> m_pet_list;
}

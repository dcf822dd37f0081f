#pragma once
#include "base/list.h"
#include "base/ref.h"
#include "config/world_types.h"

struct CampTotem : base::Tracked {
  int EnergyCnt = 0;  // how often it was charged
};

struct Camp : base::Tracked {
  base::List<base::Shared<CampTotem>> totemList;
};

class CampManager {
 public:
  static base::Ref<Camp> CurCamp();  // of the player; none until it has joined one
};

namespace PLAYER {
extern Util::CampType campType;
}

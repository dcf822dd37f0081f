#pragma once
#include "base/ref.h"

namespace Share {
class CardInfo;
}

// So many of an item are needed for something.
class NeedMaterial : public base::Tracked {
 public:
  NeedMaterial(int needCount, base::Shared<Share::CardInfo> material)
      : NeedCount(needCount), Material(std::move(material)) {}
  int NeedCount;
  base::Shared<Share::CardInfo> Material;  // may be one that the player doesn't have
};

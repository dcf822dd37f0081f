#pragma once
#include "player/bag.h"
#include "ui/panel.h"

// Offers to wear or use an item at once.
class Panel_EquipFast : public IPanel {
 public:
  void Init(base::Shared<Share::CardInfo> card, int index);  // its place in PLAYER::fastList, which it works through
};

// Offers to forge what the bag has everything for.
class Panel_ForgeFast : public IPanel {
 public:
  void Init(const PLAYER::CardList& forgeList);
};

#pragma once
#include "player/bag.h"
#include "ui/panel.h"

// Forges one thing: the list begins with it, its materials follow.
class Panel_EquipForge : public IPanel {
 public:
  void Init(const PLAYER::CardList& forgeList);
};

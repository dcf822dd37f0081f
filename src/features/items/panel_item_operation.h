#pragma once
#include "player/bag.h"
#include "ui/panel.h"

// Combines, takes apart, sells or forges items.
class Panel_ItemOperation : public IPanel {
 public:
  enum class OptType { Combine, Decompose, Sell, Forge };
  void Init(OptType type, const PLAYER::CardList& cards);
};

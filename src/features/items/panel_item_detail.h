#pragma once
#include "engine/math.h"
#include "ui/panel.h"

namespace Share {
class CardInfo;
}

// What an item is, in a small box.
class Panel_ItemDetail : public IPanel {
 public:
  void Init(Shared<Share::CardInfo> card, Vector3 direction, Ptr<IPanel> prePanel);
};

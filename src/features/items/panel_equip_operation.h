#pragma once
#include "ui/panel.h"

namespace Share {
class CardInfo;
}

// Everything that makes a piece of equipment better.
class Panel_EquipOperation : public IPanel {
 public:
  void Init(Shared<Share::CardInfo> card);
  void EnterFromEquipUI();
};

#pragma once
#include "ui/panel.h"

namespace Share {
class CardInfo;
}

// What is in a festive gift.
class Panel_ChrismasGift : public IPanel {
 public:
  void Init(Shared<Share::CardInfo> gift);
};

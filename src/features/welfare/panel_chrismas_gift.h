#pragma once
#include "ui/panel.h"

namespace Share {
class CardInfo;
}

// What is in a gift box.
class Panel_ChrismasGift final : public IPanel {
 public:
  void Init(Shared<Share::CardInfo> gift);  // the caller shows the screen

  void OnAwake() override;
  void OnOpen() override;
};

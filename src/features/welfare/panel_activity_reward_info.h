#pragma once
#include "ui/panel.h"

namespace Share {
class CardInfo;
}

// What one reward of a chest is.
class Panel_ActivityRewardInfo final : public IPanel {
 public:
  static void Show(Shared<Share::CardInfo> reward, Ptr<Object> slot);  // beside that

  void OnAwake() override;
  void OnOpen() override;

 private:
  Shared<Share::CardInfo> cardInfo;
};

#pragma once
#include "ui/panel.h"

namespace Share {
class CardInfo;
}

// What one reward of an activity is.
class Panel_ActivityRewardInfo : public IPanel {
 public:
  Shared<Share::CardInfo> cardInfo;  // set before it is shown
};

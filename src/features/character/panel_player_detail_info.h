#pragma once
#include "ui/panel.h"

class Friend;

// What another player wears.
class Panel_PlayerDetailInfo : public IPanel {
 public:
  static Shared<Friend> player;  // set before it opens
};

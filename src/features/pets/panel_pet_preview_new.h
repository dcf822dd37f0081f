#pragma once
#include "ui/panel.h"

namespace Share {
class PetInfo;
}

// Shows a mount or pet large.
class Panel_PetPreviewNew : public IPanel {
 public:
  void Init(Shared<Share::PetInfo> pet, bool isGet, bool isChest, bool isGuide);
  int GiftMountMode = 0;  // 1: it tells how the gift is earned
};

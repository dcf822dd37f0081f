#pragma once
#include "ui/panel.h"

class PetInfoNew;

// Shows a mount or pet large.
class Panel_PetPreviewNew : public IPanel {
 public:
  void Init(Shared<PetInfoNew> pet, bool isGet, bool isChest, bool isGuide);
  int GiftMountMode = 0;  // 1: it tells how the gift is earned; 2: the gift has just come
};

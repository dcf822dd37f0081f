#pragma once
#include "ui/panel.h"

struct PKS_ZC_PetResource;

// What the pets have brought today.
class Panel_PetRewards : public IPanel {
 public:
  void Init(const List<PKS_ZC_PetResource>& resources);
};

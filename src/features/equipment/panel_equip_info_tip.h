#pragma once
#include "player/equip_checks.h"
#include "ui/panel.h"

// What whole suits give: for stars, or for jewels.
class Panel_EquipInfoTip : public IPanel {
 public:
  enum class Mode { RaiseStar, Inlay };
  void Init(Mode mode, base::Ptr<const PLAYER::EquipList> equipList);  // none: the player's own
};

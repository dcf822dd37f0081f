#pragma once
#include "ui/panel.h"

class ListItem_ItemNew;

// What a piece of equipment is, beside the one that the player wears.
class Panel_EquipDetail : public IPanel {
 public:
  void Init(Ptr<ListItem_ItemNew> item, Vector2 direction, bool showBtns, bool isOthers);
};

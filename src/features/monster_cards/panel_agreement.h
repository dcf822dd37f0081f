#pragma once
#include <vector>

#include "ui/panel.h"

class ListItem_OgreCard;

// The monster cards that the player has equipped: they fall into their places when it opens.
class Panel_Agreement final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClickBack() { SetVisible(false); }

 private:
  std::vector<Ref<Object>> mSlotAnchors;
  std::vector<Ref<ListItem_OgreCard>> mItem;
};

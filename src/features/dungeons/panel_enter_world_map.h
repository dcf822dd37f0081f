#pragma once
#include <vector>

#include "ui/panel.h"

// One activity: bright once the player's level opens it.
class ListItem_WorldMapEntry final : public View {
 public:
  void Init(int index);
  void OnClick();

 private:
  int m_index = 0;
};

// Where everything that one can take part in begins.
class Panel_EnterWorldMap final : public IPanel {
 public:
  void OnAwake() override;
  void OnInvalidate() override;
  void OnOpen() override { Invalidate(); }
};

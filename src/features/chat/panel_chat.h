#pragma once
#include "ui/panel.h"

// Keeps the latest lines of the chat on the screen while the player is in a zone.
class Panel_Chat final : public IPanel {
 public:
  void OnAwake() override;
};

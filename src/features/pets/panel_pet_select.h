#pragma once
#include "ui/panel.h"

// Sends pets to fight and calls them back, with the three places above the whole roster.
class Panel_PetSelect final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override { OnInvalidate(); }
  void OnInvalidate() override;

 private:
  void OnClickIcon(int slot);
};

#pragma once
#include <string>

#include "ui/panel.h"

// How far the player has come with taking a flag.
class Panel_FlagGrab final : public IPanel {
 public:
  std::string text;

  void OnAwake() override;
  void OnOpen() override;

 private:
  Routine Do();
};

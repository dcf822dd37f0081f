#pragma once
#include "ui/panel.h"

namespace engine {
class Widget;
}

// Keeps touches from everything but what the guide shows.
class Panel_GuideMask final : public IPanel {
 public:
  void OnAwake() override;
  void OnClose() override;
  enum Mode { Faint = 1, Dark, DarkLater, DarkSoon, Unseen };
  void SetMode(int mode, bool isGuide);  // only the guide can be skipped

 private:
  void OnSkip();
  Routine Darken(float delay, float seconds);
  Ref<Widget> sprite, skip;
};

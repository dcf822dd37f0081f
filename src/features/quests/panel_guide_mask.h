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
  // 1: hardly visible; 2: dark; 3 and 4: dark after a while, or soon; 5: not seen at all. Only the guide can be
  // skipped.
  void SetMode(int mode, bool isGuide);

 private:
  void OnSkip();
  Routine Darken(float delay, float seconds);
  Ref<Widget> sprite, skip;
};

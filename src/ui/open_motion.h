#pragma once
#include "engine/core/component.h"

// A window or box grows a little when it is shown.
class OpenMotion final : public Component {
 public:
  float from = 0.96f, seconds = 0.18f;
  void Play();

 protected:
  void Enabled() override { Play(); }
};

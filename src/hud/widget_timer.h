#pragma once
#include "engine/core/component.h"

// On a label: the time until the next reward for being online. Begins whenever it is enabled.
class Widget_Timer final : public Component {
 protected:
  void Enabled() override;

 private:
  void OnFinish();
};

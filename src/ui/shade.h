#pragma once
#include "engine/core/component.h"

// A sprite that darkens what is behind a window. Of several that lie above each other the darkest counts, or a question
// about a box over a window would stand in the night.
class Shade final : public Component {
 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void LateFrame() override;

 private:
  bool IsBelow(const Shade& other) const;
  float m_darkness = 0;
};

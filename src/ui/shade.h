#pragma once
#include "engine/core/component.h"

// A sprite that darkens what is behind a window. Of several above each other only the darkest counts: a window's, a
// box's and a question's would add up to black.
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

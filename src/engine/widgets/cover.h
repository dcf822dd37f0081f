#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {

// Tells that the widget on its object hides all that is behind it, so that no world need be drawn there.
class Cover final : public Component {
 public:
  float inset = 0;  // of its edges, which one may see through

  // What covers hide of the screen, in pixels.
  static const std::vector<Rect>& Hidden();

 private:
  void Enabled() override;
  void Disabled() override;
  std::optional<Rect> Pixels() const;
};

}  // namespace engine

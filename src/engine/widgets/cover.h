#pragma once
#include <optional>

#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
class Camera;
class Widget;

// Tells that the widget on its object hides all that is behind it, so that nothing need be drawn there.
class Cover final : public Component {
 public:
  float inset = 0;  // width of its edges that may be see-through

  struct Hidden {
    Rect pixels;  // whole ones, of the screen
    base::Ptr<const Widget> by;
    const Camera* camera;  // shows it
  };
  static std::optional<Hidden> Largest();  // of equal ones, the one on top

 private:
  void Enabled() override;
  void Disabled() override;
  std::optional<Hidden> Now() const;
};

}  // namespace engine

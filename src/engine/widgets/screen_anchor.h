#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
class Camera;

enum class Side : std::uint8_t { BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Centre };

// Keeps its object at an edge or corner of what a camera shows, also when the screen changes its shape.
class ScreenAnchor final : public Component {
 public:
  base::Ref<engine::Camera> camera;  // null: the whole screen
  Side side = Side::Centre;
  Vector2 relativeOffset;  // as a part of the screen
  Vector2 offset;          // in UI units

  void Follow();  // at once; otherwise every frame

 private:
  void Enabled() override;
  void Frame() override;
};

}  // namespace engine

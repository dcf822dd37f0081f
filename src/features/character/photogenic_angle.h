#pragma once
#include <vector>

#include "engine/core/object.h"

// On the bone of a head: turns and shifts it a little after the animation, so that it looks its best from where the
// camera stands. The bone must be posed anew every frame.
class photogenicAngle final : public Component {
 public:
  // Eight poses: from the front, in steps of 45° round one side to the back, then the three of the other side.
  std::vector<Vector3> rotate, position;
  bool debugMode = false;  // draws the bone's axes: pale as the animation has left it, bright as it is now

  struct Blend {
    std::size_t from = 0, to = 0;
    float t = 0;
  };
  static Blend PosesAt(float angle);  // in half turns, −1…1

 private:
  void Created() override;
  void LateFrame() override;
  void DrawAxes(float strength) const;
};

#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/math.h"

// For building maps: how far the models below reach on the ground.
class calculatebbox : public Component {
 public:
  std::string sp;                               // Left="…" Right="…" Top="…" Bottom="…"
  Vector4 CalculateBbox(const Object& object);  // left, top, right, bottom
  static Vector3 VectorMultiply(const Vector3& a, const Vector3& b) { return Scaled(a, b); }

 protected:
  void Frame() override { CalculateBbox(*object); }
};

// A cloud that drifts to the left and is gone at the end.
class CloudAni : public Component {
 public:
  float moveSpeedMin = 10, moveSpeedMax = 60;  // units a second
  float maxX = -1270;                          // before scaling

 protected:
  void Started() override;
  void Frame() override;

 private:
  float speed = 0, totalTime = 0, curPosX = 0;
};

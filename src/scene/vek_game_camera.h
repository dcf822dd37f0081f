#pragma once
#include "app/singleton.h"

namespace engine {
class Camera;
}

// The camera that follows the player.
class VekGameCamera : public Singleton<VekGameCamera> {
 public:
  enum class CameraMode { Default, Sub, Zoom, Fixed };
  void Init(Ptr<Object> target, CameraMode mode);
  Ref<engine::Camera> mainCamera;  // draws the world
};

// Beside it.
class ShakeCamera : public engine::Component {
 public:
  enum class Mode { DIS, VER, HOR, ANGLE };
  Mode ShakeMode = Mode::DIS;
  float ShakeRange = 0, ShakeDelta = 0;
  int ShakeCnt = 0;
  bool Enable = false;
  void SaveCameraInfo();  // to return to
};

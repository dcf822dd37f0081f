#pragma once
#include "engine/core/component.h"

struct VekCamerInfo {
  float distance = 0, angleX = 0, heightOffset = 0, widthOffset = 0;
};

// On the game camera: shakes the view for a moment. To start it, set the fields, then save the view.
class ShakeCamera : public Component {
 public:
  enum class Mode { DIS, VER, HOR, ANGLE };  // distance, height, sideways, pitch
  Mode ShakeMode = Mode::DIS;
  float ShakeRange = 0.003f;
  int ShakeCnt = 3;          // there and back
  float ShakeDelta = 0.03f;  // seconds from one end to the other
  bool Enable = false;
  void SaveCameraInfo();
  void RecoverCameraInfo();

 protected:
  void PhysicsStep() override;

 private:
  void Step();
  float mDuringTime = 0, mLastShakeTime = 0;
  int mCurShakeIndex = 0;
  VekCamerInfo mJ5CameraInfo;
};

/*
 * Shakes the game camera by moving the goals that it glides towards, not the camera itself.
 * SaveCameraInfo must come first, because Step adds its offset to the saved view. PhysicsStep then
 * counts time and steps while Enable is set, and at the end clears the counters and hands the view
 * back through RecoverCameraInfo.
 */
#include "scene/shake_camera.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/draw/camera.h"
#include "scene/vek_game_camera.h"

COMPONENT(ShakeCamera);

void ShakeCamera::SaveCameraInfo() {
  auto& camera = VekGameCamera::inst();
  mJ5CameraInfo = {camera.distance, camera.angle_x, camera.heightOffset, camera.widthOffset};
}

void ShakeCamera::RecoverCameraInfo() {
  auto& camera = VekGameCamera::inst();
  camera.angle_x = mJ5CameraInfo.angleX;
  camera.distance = VekGameCamera::Item(camera.cameraMode());
  camera.heightOffset = 0.5f;
  camera.widthOffset = 0;
  camera.MoveMainCamera(false);
}

void ShakeCamera::PhysicsStep() {
  if (!Enable) return;
  if (mDuringTime - mLastShakeTime >= ShakeDelta) {
    mLastShakeTime = mDuringTime;
    Step();
    ++mCurShakeIndex;
  }
  // Two steps make one there and back: with ShakeCnt 3, indices 0, 2 and 4 go out and 1, 3 and 5
  // come back. The step that raises the index to 6 also ends the shake.
  if (mCurShakeIndex < 2 * ShakeCnt) {
    mDuringTime += Time::PhysicsStep();
    return;
  }
  Enable = false;
  mDuringTime = mLastShakeTime = 0;
  mCurShakeIndex = 0;
  RecoverCameraInfo();
}

void ShakeCamera::Step() {  // out and back again; the camera's own glide makes it soft
  auto& camera = VekGameCamera::inst();
  const float offset = mCurShakeIndex % 2 == 0 ? ShakeRange : 0;
  switch (ShakeMode) {
    case Mode::DIS: camera.distance = mJ5CameraInfo.distance + offset; break;
    case Mode::VER: camera.heightOffset = mJ5CameraInfo.heightOffset + offset; break;
    case Mode::HOR: camera.widthOffset = mJ5CameraInfo.widthOffset + offset; break;
    case Mode::ANGLE: camera.angle_x = mJ5CameraInfo.angleX + offset; break;
  }
}

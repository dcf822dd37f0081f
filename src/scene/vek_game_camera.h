#pragma once
#include <string_view>

#include "app/singleton.h"
#include "engine/core/math.h"

namespace engine {
class Bloom;
class Camera;
}  // namespace engine

// The camera that follows the player, or somebody the player talks to. Its object stands at a point above its target,
// is turned by the pitch, and scaled by the distance: so the cameras below it move away.
class VekGameCamera : public Singleton<VekGameCamera> {
 public:
  enum class CameraMode { Default, Sub, Zoom, Fixed };
  static constexpr float Yaw = 135;  // in every zone

  void Init(Ptr<Object> target, CameraMode mode);  // follows it, and stands there at once
  CameraMode cameraMode() const { return mCurCameraMode; }
  void SetCameraMode(CameraMode mode) { InitValue(mode); }  // the view glides there
  void InitValue(CameraMode mode);
  static float Item(CameraMode mode);  // the distance of that mode; of Fixed that of Default
  void Apply();                        // a step of the glide

  void SetActiveCamaras(bool active);  // off while a scene loads
  bool cameraAcive = true;             // touches on the world count only then
  void MoveMainCamera(bool move);      // away from the world, while a screen covers it
  void RefreshBloomFilter(std::string_view sceneName);
  void UpdateOpaSize();

  // What the view glides to …
  float distance = 7, angle_x = 3, heightOffset = 0.5f, widthOffset = 0;
  float smooth = 3;  // how fast
  // … and where it is.
  float mDistance = 7, mAngle_x = 3, mHeightOffset = 0.5f, mWidthOffset = 0;
  Vector3 targetPosition;
  Ref<Object> mTargetTransform;

  Ref<Camera> mainCamera;    // draws the world
  Ref<Camera> effectCamera;  // draws effects before the screen
  Ref<Object> opaEffect;     // a picture along the edges of the view; each zone has its own
  Ref<Bloom> bloomFilter;

  static constexpr Vector3 MainCameraPlace{0, 0, -0.5f};

 protected:
  void InitAwake() override;
  void Frame() override;
  void LateFrame() override;

 private:
  void MakeCameras();
  bool Follows();  // switches itself off when the target is gone
  bool hasInit = false;
  CameraMode mCurCameraMode = CameraMode::Default;
};

namespace CameraRules {
// The shorter way round, in degrees; also used for lengths, which never differ that much.
float Glide(float from, float to, float t);
// The zoom that two fingers ask for by their positions and movements: 1 nearer, -1 farther, 0 none.
int Pinch(Vector2 first, Vector2 firstWay, Vector2 second, Vector2 secondWay);
int Pinch();      // for the two fingers now on the world, since they came down, unless one steers
bool MayPinch();  // two fingers pinch, or have just come down together
}  // namespace CameraRules

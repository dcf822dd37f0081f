/*
 * Keeps a rig on its target and looks at it through two cameras, one for the world and one for
 * effects. InitValue and other code set goals for distance, pitch and offsets; LateFrame calls
 * Apply, which glides the current values towards them and places the rig. Init must supply a
 * target first, as without one Follows switches the component off. Frame changes the mode by wheel
 * or pinch, and UpdateOpaSize fits the field of view and the overlay to the shape of the screen.
 */
#include "scene/vek_game_camera.h"

#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/draw/mesh.h"
#include "engine/draw/renderer.h"
#include "engine/platform/input_device.h"
#include "engine/world/look.h"
#include "features/dungeons/dungeon_info.h"
#include "player/joystick.h"
#include "scene/shake_camera.h"

COMPONENT(VekGameCamera);

namespace {
constexpr float FieldOfView = 42;
constexpr float OverlayDistance = 0.05f;  // in front of the camera, in the rig's own units
constexpr float WatchedHeight = 0.8f;     // the middle of a figure, which trees and roofs must not hide
constexpr float Widescreen = 1.7777778f;

// The layers of the world. Screens, stages and their figures have cameras of their own.
int WorldLayers() {
  // Begins with every bit set and takes away the listed layers, so the main camera draws any new
  // layer unless it is added here.
  int all = -1;
  for (int layer : {Layer::UI, Layer::Guide, Layer::UI_Overstory, Layer::CustomClip, Layer::CustomClipPopup,
                    Layer::Effect, 9, 11, 15, 16})
    all &= ~(1 << layer);
  return all;
}

Ptr<Camera> NewCamera(const char* name, Ptr<Object> rig) {
  auto camera = Object::Make(name, rig)->Add<Camera>();
  // The place is in the rig's units. When Apply scales the rig by the distance, the cameras move
  // away along the same line.
  camera->object->SetLocal(VekGameCamera::MainCameraPlace, {}, {1, 1, 1});
  camera->fieldOfView = FieldOfView;
  return camera;
}
// A thumb on a button and one on the stick are no pinch.
bool IsOnWorld(const DeviceTouch& touch) {
  const auto* finger = Pointer::Find(touch.id);
  return finger && finger->onWorld;
}
}  // namespace

namespace CameraRules {
// Takes the shorter way round a circle: from 350 to 10 it goes 20 up, not 340 down. Distances and
// offsets can use it too, as long as they change by less than 180. The limit on t keeps a long
// frame from overshooting.
float Glide(float from, float to, float t) {
  float way = std::fmod(to - from, 360.0f);
  if (way < 0) way += 360;
  if (way > 180) way -= 360;
  return from + way * std::clamp(t, 0.0f, 1.0f);
}

int Pinch(Vector2 first, Vector2 firstWay, Vector2 second, Vector2 secondWay) {
  // Squares save the roots, so 5 percent here is about 2.5 percent of the distance. Fingers that
  // began 100 apart count as spread at 103 (10609 against 10500), but not yet at 102 (10404).
  auto squared = [](Vector2 v) { return v.x * v.x + v.y * v.y; };
  const float now = squared(first - second), before = squared((first - firstWay) - (second - secondWay));
  if (now > before * 1.05f) return 1;
  return now < before * 0.95f ? -1 : 0;
}

// The two fingers on the world; empty if there are other touches, or if one steers.
static std::optional<std::pair<const Touch*, const Touch*>> TwoFingers() {
  const auto& touches = InputDevice::Touches();
  if (touches.size() != 2 || PLAYER::IsSteering() || !std::ranges::all_of(touches, IsOnWorld)) return {};
  // IsOnWorld has found a pointer for both touches, so neither is null.
  return std::pair(Pointer::Find(touches[0].id), Pointer::Find(touches[1].id));
}
int Pinch() {
  const auto fingers = TwoFingers();
  if (!fingers) return 0;
  const auto& [first, second] = *fingers;
  return Pinch(first->position, first->total, second->position, second->total);
}
bool MayPinch() {
  constexpr float Together = 0.2f, Slow = 0.6f;  // seconds
  const auto fingers = TwoFingers();
  if (!fingers) return false;
  const double earlier = fingers->first->pressTime, later = fingers->second->pressTime;
  // Two fingers may still become a pinch if they came down almost together and not long ago:
  // pressed at 1.0 and 1.15 seconds, they may until 1.75, even without moving.
  return Pinch() || (std::abs(later - earlier) < Together && Time::Real() - std::max(earlier, later) < Slow);
}
}  // namespace CameraRules

void VekGameCamera::InitAwake() {
  Scene::Keep(object);
  // Cameras that the object already has are kept. The steps below need this one done, since they
  // use the cameras and the bloom.
  if (!object->GetBelow<Camera>()) MakeCameras();
  UpdateOpaSize();
  bloomFilter = mainCamera ? mainCamera->object->Get<Bloom>() : nullptr;
  object->GetOrAdd<ShakeCamera>();
}

void VekGameCamera::MakeCameras() {
  mainCamera = NewCamera("MainCamera", object);
  mainCamera->object->tag = "MainCamera";
  mainCamera->clear = Clear::Sky;
  mainCamera->mask = WorldLayers();
  mainCamera->object->Add<Bloom>();

  effectCamera = NewCamera("EffectCamera", object);
  // Clearing only the depth keeps the picture of the world and draws the effects over it, so that
  // walls don't hide them.
  effectCamera->clear = Clear::Depth;
  effectCamera->mask = 1 << Layer::Effect;
  effectCamera->depth = 1;

  // The frame has the size of a wide screen, so that the picture in it only needs the shape of this one.
  auto frame = Object::Make("Overlay", mainCamera->object);
  // The height of the view at that distance: 2 * 0.05 * tan(21°) is about 0.038, and the width
  // about 0.068.
  const float height = 2 * OverlayDistance * std::tan(FieldOfView * kDegree / 2);
  frame->SetLocal({0, 0, OverlayDistance}, {}, {height * Widescreen, height, 1});
  opaEffect = Object::Make("opaEffect", frame);
  opaEffect->ResetLocal();
  opaEffect->Add<MeshRenderer>()->SetMesh(Mesh::Find("Rim"));
}

// Sets only the goals; the view glides there over the next frames, unless Init copies them at
// once.
void VekGameCamera::InitValue(CameraMode mode) {
  mCurCameraMode = mode;
  auto aim = [this](float away, float pitch, float height) {
    distance = away;
    angle_x = pitch;
    heightOffset = height;
  };
  switch (mode) {
    case CameraMode::Default: return aim(CFG::CameraDistance, 36, 0.5f);
    case CameraMode::Sub: return aim(8.82f, 10, 0.5f);
    case CameraMode::Zoom: return aim(18, 25, 0.5f);
    case CameraMode::Fixed: aim(23.6f, 15.79f, -1.5f); widthOffset = -0.3f;
  }
}

float VekGameCamera::Item(CameraMode mode) {
  switch (mode) {
    case CameraMode::Default:
    case CameraMode::Fixed: return CFG::CameraDistance;
    case CameraMode::Sub: return 8.82f;
    case CameraMode::Zoom: return 18;
  }
  return 0;
}

void VekGameCamera::Init(Ptr<Object> target, CameraMode mode) {
  InitValue(mode);
  // The current values start at their goals, so a new scene doesn't open with a glide.
  mDistance = distance;
  mAngle_x = angle_x;
  mHeightOffset = heightOffset;
  mTargetTransform = target;
  // Without a target only the mode and the values are taken over. Apply reads the target unasked,
  // so it must not be reached then.
  if (!target) return;
  targetPosition = target->Position() + Vector3(0, heightOffset, 0);
  object->SetPosition(targetPosition);
  object->SetEuler({mAngle_x, Yaw, 0});
  Apply();
  hasInit = true;
  // Follows may have switched the component off when an earlier target was lost.
  SetEnabled(true);
}

void VekGameCamera::Apply() {
  // Each frame covers a share of the way that is left, so the movement is quick at first and slows
  // down near its goal.
  const float t = Time::Frame() * smooth;
  mDistance = CameraRules::Glide(mDistance, distance, t);
  mAngle_x = CameraRules::Glide(mAngle_x, angle_x, t);
  mHeightOffset = CameraRules::Glide(mHeightOffset, heightOffset, t);
  mWidthOffset = CameraRules::Glide(mWidthOffset, widthOffset, t);
  object->SetLocalScale(mDistance);
  const Vector3 turn = object->LocalEuler();
  // Only the pitch is set; the turn that Init gave the rig stays.
  object->SetLocalEuler({mAngle_x, turn.y, turn.z});
  targetPosition = mTargetTransform->Position() + Vector3(mWidthOffset, mHeightOffset, mWidthOffset);
  object->SetPosition(targetPosition);
  Look::World().watched = mTargetTransform->Position() + Vector3(0, WatchedHeight, 0);
}

bool VekGameCamera::Follows() {
  // A lost target ends the following for good: a later one needs a new Init, which also switches
  // the component on again.
  hasInit = hasInit && mTargetTransform;
  if (hasInit) return true;
  Look::World().watched.reset();
  SetEnabled(false);
  return false;
}

void VekGameCamera::Frame() {
  if (mCurCameraMode == CameraMode::Fixed || !Follows()) return;
  // Over an object that takes the pointer, the wheel doesn't zoom.
  if (const float wheel = InputDevice::Wheel(); wheel != 0 && !Pointer::ObjectAt(InputDevice::MousePosition()))
    InitValue(wheel > 0 ? CameraMode::Default : CameraMode::Zoom);
  if (const int pinch = CameraRules::Pinch()) InitValue(pinch > 0 ? CameraMode::Zoom : CameraMode::Default);
}

void VekGameCamera::LateFrame() {
  UpdateOpaSize();  // a window may change its shape at any time
  if (!Follows()) return;
  Apply();
  Material::Global().Set("_CameraDistance", mDistance);
}

void VekGameCamera::SetActiveCamaras(bool active) {
  cameraAcive = active;
  if (mainCamera) mainCamera->SetEnabled(active);
  if (effectCamera) effectCamera->SetEnabled(active);
  if (opaEffect) opaEffect->SetActive(active);
}

void VekGameCamera::MoveMainCamera(bool move) {
  // Lifts only the main camera, in the rig's scaled units; the effect camera stays where it is.
  // The main camera must exist.
  mainCamera->object->SetLocalPosition(move ? Vector3(0, 1000, MainCameraPlace.z) : MainCameraPlace);
}

void VekGameCamera::RefreshBloomFilter(std::string_view sceneName) {
  Row row = DataListManager::inst.GetData("SceneBloomFilterCfg", sceneName);
  if (!row) row = DataListManager::inst.GetData("SceneBloomFilterCfg", "default");
  // With no row for the scene and no default, the bloom keeps its last values.
  if (!row || !bloomFilter) return;
  bloomFilter->threshhold = row.GetFloat("Threshhold");
  bloomFilter->intensity = row.GetFloat("Intensity");
  bloomFilter->blurSize = row.GetFloat("BlurSize");
  bloomFilter->blurIterations = row.GetInt("BlurIterations");
}

// Duellists who begin far apart are both in the picture: for that, a narrow screen shows more above and below.
void VekGameCamera::UpdateOpaSize() {
  constexpr float Duel = 2.65f;  // a screen of this shape shows both corners anyway, clear of the buttons
  if (!opaEffect || !mainCamera) return;
  const float shape = mainCamera->PixelWidth() / mainCamera->PixelHeight();
  // 0 asks for nothing, so outside duels and the fixed view the angle stays at FieldOfView.
  const float needed = mCurCameraMode == CameraMode::Fixed ? Widescreen : PLAYER::IsInDuel() ? Duel : 0;
  // A 4:3 screen in the fixed view needs 1.78 / 1.33 = 1.33 times the height, which widens the
  // angle from 42 to about 54 degrees. A screen that is wide enough gives 1 and is never narrowed.
  const float higher = std::max(1.0f, needed / shape);
  const float angle = 2 * std::atan(higher * std::tan(FieldOfView * kDegree / 2)) / kDegree;
  // Both cameras need the same angle, or effects would slip away from the figures they belong to.
  for (auto& camera : {mainCamera, effectCamera}) camera->fieldOfView = angle;
  // The overlay grows with the view to cover it exactly: in the 4:3 case 1.33 in height and 1 in
  // width.
  opaEffect->SetLocalScale({higher * shape / Widescreen, higher, 1});
}

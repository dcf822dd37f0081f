/*
 * Corrects a bone's pose late in the frame, depending on the side from which the main camera sees
 * the figure. LateFrame measures that side as an angle, PosesAt turns it into two neighbouring
 * poses and a weight, and the blend is added to what the animation has set.
 */
#include "features/character/photogenic_angle.h"

#include <numbers>

#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/draw/debug_lines.h"
#include "scene/vek_game_camera.h"

COMPONENT(photogenicAngle, rotate, position, debugMode)

void photogenicAngle::Created() {
  constexpr std::size_t kPoses = 8;
  // PosesAt hands out indices up to 7 that LateFrame uses unchecked, so a list of any other length
  // is replaced as a whole.
  if (rotate.size() != kPoses)
    rotate = {{-7.3f, -1.47f, 13.1f}, {-2.6f, -0.12f, 8.9f}, {-17.98f, 1.97f, 6.16f}, {13.2f, -1.61f, 15},
              {-1.5f, 0, 3.5f},       {-3.1f, -0.66f, 9.2f}, {0.6f, -9.29f, 4.12f},   {6, -12.7f, 2.83f}};
  if (position.size() != kPoses) {
    position.clear();
    for (float x : {0.0f, -0.05f, -0.035f, -0.02f, -0.04f, -0.015f, 0.0f, -0.017f}) position.push_back({x, 0, 0});
  }
}

photogenicAngle::Blend photogenicAngle::PosesAt(float angle) {
  constexpr std::size_t kRound[2][5] = {{0, 1, 2, 3, 4}, {0, 5, 6, 7, 4}};
  // An angle of 0.3 gives 1.2 steps, thus poses 1 and 2 with t = 0.2; −0.3 gives poses 5 and 6
  // with the same t.
  float steps = std::min(std::abs(angle), 1.0f) * 4;
  // At a full half turn steps is 4; the limit of 3 keeps step + 1 inside the row and yields t = 1,
  // which is pose 4.
  auto step = std::min<std::size_t>(static_cast<std::size_t>(steps), 3);
  auto& poses = kRound[angle < 0];
  return {poses[step], poses[step + 1], steps - static_cast<float>(step)};
}

void photogenicAngle::LateFrame() {
  if (!VekGameCamera::Exists() || !VekGameCamera::inst().mainCamera) return;
  if (Scene::Current().find("Character") != std::string::npos) return;
  // Climbs to the topmost object below the scene's root, so the angle follows the whole figure and
  // not the animated bone.
  Ptr<Object> root = object;
  while (root->Parent() && root->Parent().Get() != &Scene::Root()) root = root->Parent();

  Matrix seen = root->World() * VekGameCamera::inst().mainCamera->object->World().Inverse();
  // Subtracting the position leaves pure directions. A figure facing the camera has its own right
  // at the camera's left, so along is negative, across is 0 and the angle becomes 0, the front
  // pose.
  float across = (seen.Point({0, 0, 1}) - seen.Position()).x, along = (seen.Point({1, 0, 0}) - seen.Position()).x;
  auto [from, to, t] = PosesAt(std::atan2(across, -along) / std::numbers::pi_v<float>);
  if (debugMode) DrawAxes(0.5f);
  object->SetRotation(object->Rotation() * Slerp(Quaternion::Euler(rotate[from]), Quaternion::Euler(rotate[to]), t));
  object->SetLocalPosition(object->LocalPosition() + Slerp(position[from], position[to], t));
  if (debugMode) DrawAxes(1);
}

void photogenicAngle::DrawAxes(float strength) const {
  constexpr float kLength = 0.1f;
  const Vector3 at = object->Position(), up = object->Rotation() * Vector3(0, 1, 0), forward = object->Forward();
  DrawDebugLine(at, at + up * kLength, {strength, 0, 0, strength});
  DrawDebugLine(at, at + forward * kLength, {strength, strength, 0, strength});
  DrawDebugLine(at, at - Cross(up, forward) * kLength, {0, strength, 0, strength});
}

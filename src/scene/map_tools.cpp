/*
 * Holds two separate components. One measures how far the meshes below an object reach in x and z,
 * and keeps the result as text in sp as well. The other moves a cloud left from its starting point
 * at a random speed and destroys it past a limit.
 */
#include "scene/map_tools.h"

#include "base/number.h"
#include "base/random.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/draw/mesh.h"
#include "engine/draw/renderer.h"

COMPONENT(calculatebbox);
COMPONENT(CloudAni, moveSpeedMin, moveSpeedMax, maxX);

Vector4 calculatebbox::CalculateBbox(const Object& below) {
  // The limits start reversed, so the first mesh replaces them all; without a mesh they come back
  // as they are.
  constexpr float Far = 10000;
  float left = Far, right = -Far, top = -Far, bottom = Far;
  for (auto& renderer : below.AllBelow<MeshRenderer>()) {
    if (!renderer->GetMesh()) continue;
    const Object& one = *renderer->object;
    auto corner = [&](const Vector3& c) {
      return one.Position() + one.World().Direction(VectorMultiply(c, below.LocalScale()));
    };
    const Vector3 low = corner(renderer->GetMesh()->Box().low), high = corner(renderer->GetMesh()->Box().high);
    left = std::min(left, low.x);
    right = std::max(right, high.x);
    top = std::max(top, high.z);
    bottom = std::min(bottom, low.z);
  }
  auto attribute = [](const char* name, float value) { return std::string(name) + "=\"" + ToText(value) + "\""; };
  sp = attribute("Left", left) + " " + attribute("Right", right) + " " + attribute("Top", top) + " " +
       attribute("Bottom", bottom);
  return {left, top, right, bottom};
}

void CloudAni::Started() {
  speed = RAND::RangeFloat(moveSpeedMin, moveSpeedMax);
  curPosX = object->LocalPosition().x;
  const float scale = object->LocalScale().x;
  // At a scale of 2, a cloud starting at x up to 1 goes to -1270 * 2 = -2540, one further right to
  // -1270 * 1.25 = -1587.5.
  maxX *= curPosX <= 1 ? scale : scale * 0.125f + 1;
}

void CloudAni::Frame() {
  if (object->LocalPosition().x < maxX) return Destroy(object);
  totalTime += Time::Frame();
  object->SetLocalPosition({curPosX - totalTime * speed, object->LocalPosition().y, 0});
}

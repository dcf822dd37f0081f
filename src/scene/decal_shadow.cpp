/*
 * Keeps flat patches under models and tells their shader how large they are. For the footprints,
 * Follow fits place and size to the model's skinned renderers, and Lay then turns the patch and
 * writes the size; it has to come second to use the new scale. setscreenspacedecalinfo shares only
 * the writing of the size and moves by its own rule.
 */
#include "scene/decal_shadow.h"

#include "app/convert_util.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/draw/renderer.h"
#include "engine/draw/texture.h"
#include "engine/world/collider.h"

COMPONENT(work, tex, mulScale, depth);
COMPONENT(work_eff, tex, mulScale, depth);
COMPONENT(setscreenspacedecalinfo, t, n);

namespace {
// The shader needs 1 / size to find a place in the picture.
void WriteSize(Material& material, const Vector3& scale) {
  material.Set("objsize", Vector4{Div(1.0f, scale.x), 1, Div(1.0f, scale.z), 0});
}
}  // namespace

Ptr<Material> DecalFootprint::DecalMaterial() const {
  auto renderer = object->Get<Renderer>();
  return renderer ? renderer->OwnMaterial() : nullptr;
}

void DecalFootprint::Created() {
  m_inity = object->LocalPosition().y;
  m_pelvis = ConvertUtil::GetChildContanisName("Pelvis", object);
  // The patch hangs below the model, so the renderers are searched from the parent.
  if (auto parent = object->Parent())
    for (auto& renderer : parent->AllBelow<Renderer>())
      if (renderer->IsSkinned()) m_list_skinnedMeshRenderer.push_back(renderer);
  if (!m_list_skinnedMeshRenderer.empty()) Follow(Proportions());
  if (auto collider = object->Get<Collider>()) collider->SetEnabled(false);
  auto material = DecalMaterial();
  if (!material) return;
  material->renderQueue = depth;
  if (tex) material->SetMainTexture(tex);
}

void DecalFootprint::Enabled() { object->SetLocalScale(1); }

bool DecalFootprint::Follow(const Vector3& proportions) {
  if (m_list_skinnedMeshRenderer.empty()) return false;
  auto parent = object->Parent();
  // There is a model but no way to place the patch, so this still counts as following.
  if (!m_pelvis || !parent) return true;
  // The box starts inside out, so that the first renderer's bounds replace both corners.
  Vector3 low(10000, 1, 10000), high(-10000, 1, -10000);
  for (auto& renderer : m_list_skinnedMeshRenderer) {
    if (!renderer) continue;
    const Bounds box = renderer->WorldBounds();
    low = {std::min(low.x, box.low.x), 1, std::min(low.z, box.low.z)};
    high = {std::max(high.x, box.high.x), 1, std::max(high.z, box.high.z)};
  }
  Vector3 size(high.x - low.x, 1, high.z - low.z);
  // The diagonal, taken before the depth is cut to 0.7; the cut therefore affects only the middle.
  // The constant height of 1 is part of it: 2 by 2 gives 3.
  float reach = size.Length();
  size.z *= 0.7f;
  const Vector3 stand = parent->Position(), middle = size * 0.5f + low;
  const float height = m_pelvis->Position().y - stand.y - 0.5f;  // jumping shrinks the shadow
  // A pelvis 1.3 above the parent gives a height of 0.8 and a factor of 0.6. Below 0.5 the patch
  // keeps its full size, and it never shrinks under half.
  reach *= height > 1 ? 0.5f : 1 - std::max(height, 0.0f) * 0.5f;

  // The goal lies 30% of the way from the parent's position to the middle of the box. The step
  // grows with the frame's time, while the scale covers half of its remaining way on each call.
  object->SetPosition(Lerp(object->Position(), Lerp(stand, middle, 0.3f), 4 * Time::Frame()));
  object->SetLocalScale(Lerp(object->LocalScale(), proportions * reach, 0.5f));
  // Undoes the change of height from the line for the position, so the patch stays at the level it
  // was created on.
  object->SetLocalPosition({object->LocalPosition().x, m_inity, object->LocalPosition().z});
  return true;
}

void DecalFootprint::Lay() {
  object->SetEuler({90, 135, 0});
  if (auto material = DecalMaterial()) WriteSize(*material, object->LocalScale() * mulScale);
}

void work::LateFrame() {
  // One call that finds no renderers ends the following until EnableShadow is called again.
  if (m_isShadow) m_isShadow = Follow(Proportions());
  Lay();
}

void work::fadeout(float seconds) {
  auto material = Material::Make("cameraEffect/screenspacedecalfade");
  // The texture has to be taken over before SetMaterials replaces the old material.
  if (auto before = DecalMaterial()) material->SetMainTexture(before->MainTexture());
  material->Set("ts", static_cast<float>(Time::Now()));
  if (auto renderer = object->Get<Renderer>()) renderer->SetMaterials({material});
  Destroy(object, seconds);
}

void work_eff::LateFrame() {
  Follow(Proportions());
  Lay();
}

void setscreenspacedecalinfo::Created() { initpos = object->LocalPosition(); }

void setscreenspacedecalinfo::LateFrame() {
  auto renderer = object->Get<Renderer>();
  if (auto material = renderer ? renderer->OwnMaterial() : nullptr) WriteSize(*material, object->LocalScale());
  if (!t) return;
  // Starts from the first local position each frame, so the drift doesn't add up: from x = 2
  // towards 6 with n = 0.5 it stays at 4.
  const Vector3 home = object->Parent() ? object->Parent()->ToWorld(initpos) : initpos, there = t->Position();
  object->SetPosition(Lerp(home, {there.x, object->Position().y, there.z}, n));
}

/*
 * Keeps the list of active renderers, gives each its own materials when asked, and draws single
 * meshes. Enabled and Disabled maintain the list that All hands out. Materials start out shared
 * and are copied at the first call of Materials; drawing goes through SharedMaterial, which makes
 * no copies.
 */
#include "engine/draw/renderer.h"

#include "engine/core/describe.h"
#include "engine/core/object.h"
#include "engine/draw/draw_pass.h"
#include "engine/draw/gpu.h"
#include "engine/draw/mesh.h"
#include "engine/draw/shader.h"

namespace engine {
namespace {
std::vector<Renderer*>& ActiveRenderers() {
  static auto* all = new std::vector<Renderer*>;
  return *all;
}
}  // namespace

const std::vector<Renderer*>& Renderer::All() { return ActiveRenderers(); }
void Renderer::Enabled() { ActiveRenderers().push_back(this); }
void Renderer::Disabled() { std::erase(ActiveRenderers(), this); }

const std::vector<base::Shared<Material>>& Renderer::Materials() {
  // The flag is set before copying, so later calls return the same copies. SetMaterials clears it,
  // and the next call copies the new ones.
  if (!std::exchange(m_ownsMaterial, true))
    for (auto& m : m_materials)
      if (m) m = m->Copy();
  return m_materials;
}
void Renderer::SetMaterials(std::vector<base::Shared<Material>> materials) {
  m_materials = std::move(materials);
  m_ownsMaterial = false;
}
const base::Shared<Material>& Renderer::SharedMaterial() const {
  static auto* none = new base::Shared<Material>;
  return m_materials.empty() ? *none : m_materials.front();
}
void Renderer::SetSharedMaterial(base::Shared<Material> material) { SetMaterials({std::move(material)}); }

// The box around the turned box. Absolute values add up what each axis contributes: half sides of
// 1, turned by 45° about the vertical, reach 0.71 + 0.71 = 1.41 sideways. An empty box stays empty
// instead of becoming a point or worse.
Bounds Renderer::ToWorld(const Bounds& box, const Matrix& place) {
  if (box.Empty()) return {};
  Vector3 middle = place.Point(box.Centre()), half = box.Size() * 0.5f;
  auto reach = [&](int row) {
    return std::abs(place.m[row]) * half.x + std::abs(place.m[4 + row]) * half.y + std::abs(place.m[8 + row]) * half.z;
  };
  Vector3 size(reach(0), reach(1), reach(2));
  return {middle - size, middle + size};
}

Bounds MeshRenderer::WorldBounds() const { return m_mesh ? ToWorld(m_mesh->Box(), object->World()) : Bounds(); }
void MeshRenderer::Draw(const DrawPass& pass) const {
  auto& material = SharedMaterial();
  if (!m_mesh || !material) return;
  auto& shader = pass.replacement ? *pass.replacement : material->UsedShader();
  if (pass.onlyDepth) return;  // flat pictures throw no shadow
  // Begin puts the program in use, so it has to come before Set and the mesh's Draw.
  auto& program = shader.Begin(pass, Vertices::Mesh, *material);
  program.Set("toWorld", object->World());
  m_mesh->Geometry().Draw();
}

DESCRIBE(MeshRenderer) {
  type.Property("mesh", &T::GetMesh, &T::SetMesh);
  type.Property("material", &T::SharedMaterial, &T::SetSharedMaterial);
}

}  // namespace engine

#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/draw/material.h"

namespace engine {
class Mesh;
struct DrawPass;

// Base of everything that a camera draws, except widgets.
class Renderer : public Component {
 public:
  virtual Bounds WorldBounds() const = 0;
  virtual bool IsSkinned() const { return false; }

  // Copies of its own: changes to them affect this object only.
  const std::vector<base::Shared<Material>>& Materials();
  base::Ptr<Material> OwnMaterial() { return Materials().empty() ? nullptr : Materials().front().Get(); }
  void SetMaterials(std::vector<base::Shared<Material>> materials);
  const base::Shared<Material>& SharedMaterial() const;
  void SetSharedMaterial(base::Shared<Material> material);

  virtual void Draw(const DrawPass& pass) const = 0;
  virtual const Object& Root() const { return *object; }  // what it is a part of, whose z counts among widgets
  static const std::vector<Renderer*>& All();             // active ones

 protected:
  void Enabled() override;
  void Disabled() override;
  static Bounds ToWorld(const Bounds& box, const Matrix& place);
  std::vector<base::Shared<Material>> m_materials;  // shared until Materials() is called

 private:
  bool m_ownsMaterial = false;
};

// Draws one mesh where its object is.
class MeshRenderer final : public Renderer {
 public:
  const base::Shared<Mesh>& GetMesh() const { return m_mesh; }
  void SetMesh(base::Shared<Mesh> mesh) { m_mesh = std::move(mesh); }
  Bounds WorldBounds() const override;
  void Draw(const DrawPass& pass) const override;

 private:
  base::Shared<Mesh> m_mesh;
};

}  // namespace engine

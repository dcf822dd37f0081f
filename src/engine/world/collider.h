#pragma once
#include <optional>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
class Mesh;

// A box that takes touches and is hit by rays. On a widget it follows the widget's size unless one has been set.
class Collider : public Component {
 public:
  Vector3 Centre() const { return Box().Centre(); }
  void SetCentre(const Vector3& centre);
  Vector3 Size() const { return Box().Size(); }
  void SetSize(const Vector3& size);
  Bounds FixedBox() const { return m_hasFixedBox ? Collider::Box() : Bounds(); }  // empty while it follows
  void SetFixedBox(const Bounds& box);
  virtual Bounds Box() const;  // in the object's own coordinates
  // The distance along the ray, at most `longest`; empty when it misses.
  virtual std::optional<float> Hit(const Ray& ray, float longest) const;

  static const std::vector<Collider*>& All();  // active ones
  // Registered by the widgets: the box of the widget on an object, empty when there is none.
  static void FollowWidgets(Bounds (*box)(const Object&));

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  bool m_hasFixedBox = false;
  Vector3 m_centre, m_size;
};

// Hit on the triangles of a mesh: the one set, or that of the renderer on its object.
class MeshCollider final : public Collider {
 public:
  base::Shared<Mesh> mesh;
  Bounds Box() const override;
  std::optional<float> Hit(const Ray& ray, float longest) const override;

 private:
  base::Shared<Mesh> UsedMesh() const;
};

// A flat shape in its object's x and y.
class PolygonCollider final : public Collider {
 public:
  std::vector<Vector2> points;
  bool Contains(Vector2 point) const;  // in world coordinates
  Bounds Box() const override;
  std::optional<float> Hit(const Ray& ray, float longest) const override;
};

}  // namespace engine

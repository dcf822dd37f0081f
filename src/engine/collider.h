#pragma once
#include <optional>
#include <vector>

#include "engine/component.h"
#include "engine/math.h"

namespace engine {
class Mesh;

// A box that touches and rays can hit. On a widget it follows the widget's size unless a size is set.
class Collider : public Component {
 public:
  Vector3 Centre() const { return OwnBox().Centre(); }
  Vector3 Size() const { return OwnBox().Size(); }
  void SetCentre(const Vector3& centre);
  void SetSize(const Vector3& size);
  // The distance along the ray, at most `longest`; none when it misses.
  virtual std::optional<float> Hit(const Ray& ray, float longest) const;
  virtual Bounds OwnBox() const;  // in its object's space

  static const std::vector<Collider*>& All();  // active ones
  // Registered by the widgets: the box of the widget on an object, empty when there is none.
  static void FollowWidgets(Bounds (*box)(const Object&));

 protected:
  void Enabled() override;
  void Disabled() override;
  std::optional<Vector3> m_centre, m_size;
};

// Hit on the triangles of a mesh: the one set, or that of the renderer on its object.
class MeshCollider final : public Collider {
 public:
  base::Shared<Mesh> mesh;
  std::optional<float> Hit(const Ray& ray, float longest) const override;
  Bounds OwnBox() const override;

 private:
  base::Shared<Mesh> UsedMesh() const;
};

// A flat shape in its object's x and y.
class PolygonCollider final : public Collider {
 public:
  std::vector<Vector2> points;
  bool Contains(Vector2 point) const;  // in world coordinates
  std::optional<float> Hit(const Ray& ray, float longest) const override;
  Bounds OwnBox() const override;
};

}  // namespace engine

#pragma once
#include "engine/component.h"
#include "engine/math.h"

namespace engine {

// A box that takes touches and is hit by rays. On a widget it follows the widget's size unless one has been set.
class Collider : public Component {
 public:
  Vector3 Centre() const { return Box().Centre(); }
  void SetCentre(const Vector3& centre);
  Vector3 Size() const { return Box().Size(); }
  void SetSize(const Vector3& size);
  bool FollowsWidget() const { return !m_set; }
  Bounds Box() const;  // in the object's own coordinates

 private:
  bool m_set = false;
  Vector3 m_centre, m_size;
};

}  // namespace engine

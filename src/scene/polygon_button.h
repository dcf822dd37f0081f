#pragma once
#include "engine/core/component.h"
#include "engine/core/math.h"

// A region of a picture that can be touched: the polygon on its object.
class PolygonButton : public Component {
 public:
  bool CheckClick(const Ray& ray) const;

 protected:
  void Created() override;

 private:
  Vector3 m_normal;
  float m_distance = 0;
};

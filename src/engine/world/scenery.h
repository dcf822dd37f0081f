#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {

// Everything in a place that never moves: Zone/<name>.scene, joined into one buffer for each 10 x 10 cells. Also brings
// the light of the place, and the ground that rays hit (layer Ground).
class Scenery final : public Component {
 public:
  const std::string& Zone() const { return m_zone; }
  void SetZone(const std::string& name);
  Vector3 start;  // where players arrive

 protected:
  void Created() override;

 private:
  void Build();
  std::string m_zone;
  bool m_created = false;
};

}  // namespace engine

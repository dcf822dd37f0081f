#pragma once
#include <string>

#include "app/singleton.h"
#include "engine/core/math.h"
#include "engine/platform/resource.h"

namespace engine {
class RenderTexture;
}

// On the root of the map: its corners, and its picture from above.
class SetTopCamera : public Singleton<SetTopCamera> {
 public:
  Vector2 mapstart;  // smallest x, largest z
  Vector2 mapend;    // largest x, smallest z
  void OnEnterZone();
  bool SetBound();  // false: there is no map
  void Render();

  // --- nothing in the game calls this
  const Shared<RenderTexture>& LightMapTexture() const { return m_rt; }

 private:
  Bounds m_bounds;
  Shared<RenderTexture> m_rt;
};

namespace Adaptation {
std::string GetAdaptionShader();  // the end of the names of shaders that this device needs
}

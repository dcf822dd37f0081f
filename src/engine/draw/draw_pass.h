#pragma once
#include <cstdint>

#include "engine/core/math.h"

namespace engine {
class Camera;
class Shader;
struct Look;

// One pass over what a camera sees; renderers draw themselves with it.
struct DrawPass {
  const Camera* camera = nullptr;
  const Look* look = nullptr;
  const Shader* replacement = nullptr;  // for everything, when there is one
  Matrix toClip;                        // from the world to the picture
  Matrix toSun;                         // to the shadow map
  Vector3 eye, right, up, forward;      // of the camera
  int mask = -1;                        // layers to draw
  double time = 0;                      // game time
  bool parallel = false;                // an orthographic camera
  bool shadowMap = false;               // the map holds the shadows of this picture
  bool onlyDepth = false;               // the shadow map itself is being drawn
  bool flat = false;                    // drawn among widgets
  long number = 0;                      // tells passes apart
};
long NextPassNumber();

}  // namespace engine

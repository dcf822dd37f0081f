#pragma once
#include "engine/core/component.h"

// On templates of effects: how large their particles are.
class ParticleScaler : public Component {
 public:
  float particleScale = 1;
  bool alsoScaleGameobject = true;
};

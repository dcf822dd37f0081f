#pragma once
#include "engine/component.h"

// On templates of effects: how large their particles are.
class ParticleScaler : public Component {
 public:
  float particleScale = 1;
  bool alsoScaleGameobject = true;
};

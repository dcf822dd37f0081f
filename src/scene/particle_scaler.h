#pragma once
#include "engine/component.h"

// On templates of effects: how large their particles are.
class ParticleScaler : public engine::Component {
 public:
  float particleScale = 1;
  bool alsoScaleGameobject = true;
};

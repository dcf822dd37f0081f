#pragma once
#include "engine/component.h"

// On every effect object: how long it lives.
class Effect : public engine::Component {
 public:
  bool IsAlived = true;
  void Play();
  void SetLifeTime(float lifeTime);  // seconds; 0: as long as its particles
  void Process(float deltaTime);     // brings IsAlived up to date
  void Destroy();                    // with its object
};

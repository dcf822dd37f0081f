#pragma once
#include "engine/component.h"

class Actor;

// On a model: hears the events in its clips.
class VekAnimationEvent : public engine::Component {
 public:
  void Init(base::Ptr<Actor> actor);
};

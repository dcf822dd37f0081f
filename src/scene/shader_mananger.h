#pragma once
#include <vector>

#include "engine/component.h"

namespace engine {
class Renderer;
}

// Beside an actor: how its model is drawn, and its shadow.
class shader_mananger : public engine::Component {
 public:
  void Init(base::Ptr<engine::Object> model, base::Ptr<engine::Object> skeleton);
  void BindRenderer();  // after things were put on or taken off
  void BindShadow();
  void DestroyShadow();
  std::vector<base::Ref<engine::Renderer>> Renderers;
};

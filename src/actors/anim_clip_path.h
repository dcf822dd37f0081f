#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/component.h"
#include "engine/world/clip.h"
#include "engine/world/model.h"

// The clips of one family of models, on a template of its own.
class AnimClipPath final : public engine::Component {
 public:
  struct Named {
    std::string name;
    Shared<engine::Clip> clip;
  };
  std::vector<Named> anims;     // in a template: anims="run=Models/knight_m#ride;std=…"
  Shared<engine::Model> model;  // all of its clips that are not among them
  bool is_legacy = false;       // for models that play clips without states

  std::vector<Named> All() const;

  // --- nothing in the game calls this
  Shared<engine::Clip> GetAnimClip(std::string_view name) const;  // or null
};

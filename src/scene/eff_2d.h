#pragma once
#include <vector>

#include "engine/core/component.h"

class shader_mananger;
namespace engine {
class Material;
}

// Effects inside an actor's model are drawn with the cameras around it.
class Eff2D : public Component {
 protected:
  void Enabled() override;
  void LateFrame() override;

 private:
  Ref<shader_mananger> shaderManager;
  std::vector<Ref<Material>> mats;
};

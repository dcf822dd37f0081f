/*
 * Collects the 2D effect materials below its object when enabled and passes them to the
 * shader_mananger above it in every late frame. Without such a manager both steps do nothing.
 */
#include "scene/eff_2d.h"

#include "engine/core/describe.h"
#include "engine/draw/renderer.h"
#include "scene/shader_mananger.h"

COMPONENT(Eff2D);

void Eff2D::Enabled() {
  mats.clear();
  shaderManager = object->GetAbove<shader_mananger>();
  if (!shaderManager) return;
  for (auto& renderer : object->AllBelow<Renderer>(true))
    for (auto& material : renderer->Materials()) {
      if (material->ShaderName().starts_with("VekEffect/2D/")) mats.push_back(material);
      // Applies to every material found, not just the collected ones.
      material->Set("_outlinesize", 0);
    }
}

void Eff2D::LateFrame() {
  if (!shaderManager) return;
  for (auto& material : mats)
    if (material) shaderManager->TellViews(*material);
}

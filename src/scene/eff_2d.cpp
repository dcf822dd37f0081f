#include "scene/eff_2d.h"

#include "engine/core/describe.h"
#include "engine/draw/camera.h"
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
      material->Set("_outlinesize", 0);
    }
}

void Eff2D::LateFrame() {
  if (!shaderManager || !shaderManager->Cam()) return;
  const Matrix view = shaderManager->Cam()->Projection() * shaderManager->Cam()->View();
  const Matrix place = shaderManager->Axis()->World(), distance = shaderManager->DistCamera()->View();
  for (auto& material : mats) {
    if (!material) continue;
    material->Set("_2DCamVP", view);
    material->Set("_PosM", place);
    material->Set("_2D_V", distance);
  }
}

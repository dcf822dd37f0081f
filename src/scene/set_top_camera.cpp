/*
 * On entering a zone, measures the map and draws it once from above into a texture. The corners
 * are kept in mapstart and mapend, which shader_mananger copies for its materials, so they have to
 * be measured before it binds.
 */
#include "scene/set_top_camera.h"

#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/draw/renderer.h"
#include "engine/draw/texture.h"
#include "engine/platform/window.h"

COMPONENT(SetTopCamera);

void SetTopCamera::OnEnterZone() {
  if (SetBound()) Render();
}

// Starts from empty bounds so that the previous measurement doesn't count. Layer Tok adds to the
// size, although Render() draws only layer Map.
bool SetTopCamera::SetBound() {
  m_bounds = {};
  const auto renderers = object->AllBelow<Renderer>();
  for (auto& renderer : renderers)
    if (int layer = renderer->object->Layer(); layer == Layer::Map || layer == Layer::Tok)
      m_bounds.Add(renderer->WorldBounds());
  return !renderers.empty() && !m_bounds.Empty();
}

void SetTopCamera::Render() {
  constexpr int Width = 128;
  const Vector3 half = m_bounds.Size() * 0.5f, centre = m_bounds.Centre();
  mapstart = {m_bounds.low.x, m_bounds.high.z};
  mapend = {m_bounds.high.x, m_bounds.low.z};
  // The corners are already set and the old picture is given up before the early return, so
  // without drawing the corners are still right.
  if (m_rt) m_rt->Release();
  if (Headless || half.x <= 0 || half.z <= 0) return;

  auto camera = Object::Make("TopCamera")->Add<Camera>();
  camera->SetEnabled(false);
  camera->mask = 1 << Layer::Map;
  camera->object->SetPosition(centre + Vector3(0, 30, 0));
  camera->object->SetRotation(Quaternion::Look({0, -1, 0}, {0, 0, 1}));  // north is up
  camera->orthographic = true;
  camera->near = 0.01f;
  camera->background = {0, 0, 0, 1};
  camera->size = half.z;
  // The height follows the map's shape: 200 by 100 units give 128 by 64 pixels, and a very flat
  // map still gets one row.
  m_rt = RenderTexture::Make(Width, std::max(1, Saturate(half.z / half.x * Width)), 16);
  camera->target = m_rt;
  camera->Draw("renderlightmap");
  // The camera serves for this one picture; the texture lives on in m_rt.
  Destroy(camera->object);
}

std::string Adaptation::GetAdaptionShader() { return Screen::DeviceName() == "Apple A8 GPU" ? "_A8" : "_Default"; }

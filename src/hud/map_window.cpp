/*
 * Draws part of a texture as a round window made of upright strips. The setters store what to show
 * and call Changed. Draw lays parchment over the whole circle first and the texture on top of it,
 * cut to the picture's edges, so the parchment remains visible beyond them.
 */
#include "hud/map_window.h"

#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/widgets/ui_mesh.h"

COMPONENT(MapWindow)

MapWindow::~MapWindow() = default;
void MapWindow::SetTexture(Shared<Texture> texture) {
  m_texture = texture;
  Changed();
}
void MapWindow::SetPart(const Rect& part) {
  if (part == m_part) return;
  m_part = part;
  Changed();
}

// Upright strips, each as long as the circle is high there. A frame covers their steps.
void MapWindow::Draw(UiMesh& mesh) const {
  constexpr int Strips = 48;
  const Color parchment = Color::Hex(0xD9C59A).WithAlpha(Alpha());
  const Rect area = Area();
  const float radius = area.width / 2, width = area.width / Strips;
  const Vector2 middle{area.x + radius, area.y + area.height / 2};
  const auto strips = [&](auto&& add) {
    for (int i = 0; i < Strips; ++i) {
      const float x = static_cast<float>(i) * width - radius;
      // The strip's edge nearest the middle, where the circle is highest. With radius 48 the first
      // strip runs from -48 to -46 and takes its height from -46, so strips reach past the circle
      // and never fall short of it.
      const float inner = x + width <= 0 ? x + width : std::max(x, 0.0f);
      const float half = std::sqrt(std::max(0.0f, radius * radius - inner * inner));
      add(Rect{middle.x + x, middle.y - half, width, 2 * half});
    }
  };
  mesh.Use(nullptr);
  strips([&](const Rect& strip) { mesh.Add(strip, {}, parchment); });
  if (!m_texture) return;
  mesh.Use(m_texture);
  const Vector2 scale{m_part.width / area.width, m_part.height / area.height};
  strips([&](const Rect& strip) {
    const float left = m_part.x + (strip.x - area.x) * scale.x, bottom = m_part.y + (strip.y - area.y) * scale.y;
    const float right = left + strip.width * scale.x, top = bottom + strip.height * scale.y;
    const float l = std::max(left, 0.0f), r = std::min(right, 1.0f), b = std::max(bottom, 0.0f),
                t = std::min(top, 1.0f);
    // This strip lies wholly beyond the picture.
    if (l >= r || b >= t) return;
    // Converts the cut back to screen units: if left is -0.1, the strip's quad starts 0.1 /
    // scale.x further right.
    const Rect place{strip.x + (l - left) / scale.x, strip.y + (b - bottom) / scale.y, (r - l) / scale.x,
                     (t - b) / scale.y};
    mesh.Add(place, {l, b, r - l, t - b}, Colour());
  });
}

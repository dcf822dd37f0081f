/*
 * Turns rectangles in a widget's own coordinates into vertices in the panel's space. Begin() sets
 * the matrix, alpha and pixel grid for one widget and goes back to plain colour; Use() then
 * chooses the texture and look that later Add() calls write into their vertices. The lists of
 * vertices and textures are not cleared here, so they go on growing from one Begin() to the next.
 */
#include "engine/widgets/ui_mesh.h"

#include "engine/draw/texture.h"

namespace engine {

void UiMesh::Begin(const Matrix& toPanel, float panelScale, float alpha) {
  m_toPanel = toPanel;
  m_alpha = alpha;
  m_look = Plain;
  const float* m = toPanel.m;
  // Not turned, x not mirrored, and both axes scaled alike; otherwise the origin stays at zero and
  // the grid is the widget's own.
  bool upright = std::abs(m[1]) + std::abs(m[4]) < 1e-4f && m[0] > 0 && std::abs(m[0] - m[5]) < 1e-3f * m[0];
  float own = std::max(std::sqrt(m[0] * m[0] + m[1] * m[1]), std::sqrt(m[4] * m[4] + m[5] * m[5]));
  m_scale = std::max(0.01f, own * panelScale);
  m_origin = upright ? Vector2{m[12] * panelScale, m[13] * panelScale} : Vector2();
}

void UiMesh::Use(const base::Shared<Texture>& texture, bool round) {
  if (!texture) {
    m_look = Plain;
    return;
  }
  m_look = static_cast<std::uint8_t>((texture->premultiplied ? 0 : Straight) | (round ? Round : 0));
  auto it = std::find(textures.begin(), textures.end(), texture);
  // For a new texture this is the old size of the list, which is the index push_back() gives it.
  m_texture = static_cast<std::uint8_t>(it - textures.begin());
  if (it == textures.end()) textures.push_back(texture);
}

void UiMesh::Add(const Vector2 (&corners)[4], const Vector2 (&picture)[4], const Color& colour) {
  auto byte = [](float v) { return static_cast<std::uint8_t>(std::clamp(v, 0.0f, 1.0f) * 255 + 0.5f); };
  const float* m = m_toPanel.m;
  UiVertex v{};
  v.colour[0] = byte(colour.r);
  v.colour[1] = byte(colour.g);
  v.colour[2] = byte(colour.b);
  v.colour[3] = byte(colour.a * m_alpha);
  v.texture = m_texture;
  v.look = m_look;
  for (int i = 0; i < 4; ++i) {
    Vector2 p = corners[i];
    v.x = m[0] * p.x + m[4] * p.y + m[12];
    v.y = m[1] * p.x + m[5] * p.y + m[13];
    v.z = m[2] * p.x + m[6] * p.y + m[14];
    v.u = picture[i].x;
    v.v = picture[i].y;
    vertices.push_back(v);
  }
}
void UiMesh::Add(const Rect& p, const Rect& t, const Color& colour) {
  Add({{p.x, p.y}, {p.Right(), p.y}, {p.Right(), p.Top()}, {p.x, p.Top()}},
      {{t.x, t.y}, {t.Right(), t.y}, {t.Right(), t.Top()}, {t.x, t.Top()}}, colour);
}

}  // namespace engine

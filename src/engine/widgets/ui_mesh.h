#pragma once
#include <vector>

#include "base/ref.h"
#include "engine/core/math.h"

namespace engine {
class Texture;

struct UiVertex {
  float x, y, z, u, v;
  std::uint8_t colour[4];
  std::uint8_t texture, look, unused[2];
};

// Records what widgets look like, as rectangles in their own coordinates, y up.
class UiMesh {
 public:
  enum Look : std::uint8_t {
    Straight = 1,
    Round = 2,
    Plain = 4
  };  // bits: colours without their alpha; a circle; no picture

  // What follows shows parts of that texture; null = plain colour. Round cuts out a circle.
  void Use(const base::Shared<Texture>& texture, bool round = false);
  void Add(const Rect& place, const Rect& picture, const Color& colour);
  void Add(const Vector2 (&corners)[4], const Vector2 (&picture)[4], const Color& colour);  // in any order around

  // The grid of the screen's pixels, for what must be sharp. On turned widgets it is a grid of their own.
  float PixelScale() const { return m_scale; }  // pixels for each of the widget's units
  Vector2 ToPixels(Vector2 own) const { return own * m_scale + m_origin; }
  Vector2 FromPixels(Vector2 pixels) const { return (pixels - m_origin) / m_scale; }

  // --- the painter's side
  void Begin(const Matrix& toPanel, float panelScale, float alpha);
  std::vector<UiVertex> vertices;               // four for each rectangle
  std::vector<base::Shared<Texture>> textures;  // of the widgets in one draw call
  static constexpr std::size_t kTextures = 8;

 private:
  Matrix m_toPanel;
  float m_scale = 1, m_alpha = 1;
  Vector2 m_origin;
  std::uint8_t m_texture = 0, m_look = Plain;
};

}  // namespace engine

/*
 * Draws a texture, or the main texture of a material, as one rectangle or as a ring of pieces
 * around an empty middle. The setters compare first and call Changed only for a new value, so
 * setting the same value again costs no redraw. Draw then reads all the fields afresh and fills
 * the mesh.
 */
#include "engine/widgets/picture.h"

#include "engine/core/describe.h"
#include "engine/draw/material.h"
#include "engine/draw/rim.h"
#include "engine/draw/texture.h"
#include "engine/widgets/ui_mesh.h"

namespace engine {

DESCRIBE(Picture) {
  type.Property("texture", &T::Texture, &T::SetTexture);
  type.Property("material", &T::Material, &T::SetMaterial);
  type.Property("part", &T::Part, &T::SetPart);
  type.Property("round", &T::Round, &T::SetRound);
  type.Property("hollow", &T::Hollow, &T::SetHollow);
}

// Defaulted here because the header only declares Texture and Material.
Picture::~Picture() = default;
void Picture::SetTexture(base::Shared<engine::Texture> texture) {
  if (m_texture == texture) return;
  m_texture = std::move(texture);
  Changed();
}
void Picture::SetMaterial(base::Shared<engine::Material> material) {
  if (m_material == material) return;
  m_material = std::move(material);
  Changed();
}
void Picture::SetPart(const Rect& part) {
  if (m_part == part) return;
  m_part = part;
  Changed();
}
void Picture::SetRound(bool round) {
  if (m_round == round) return;
  m_round = round;
  Changed();
}
void Picture::SetHollow(float hollow) {
  if (m_hollow == hollow) return;
  m_hollow = hollow;
  Changed();
}

static Vector2 Within(const Rect& area, const Vector2& at) {
  return {area.x + area.width * at.x, area.y + area.height * at.y};
}
void Picture::Draw(UiMesh& mesh) const {
  auto texture = m_texture;
  // The material's picture wins; without one the widget's own texture stays.
  if (m_material)
    if (auto own = m_material->MainTexture()) texture = own;
  if (!texture) return;
  mesh.Use(texture, m_round || (m_material && m_material->ShaderName() == "RoundMask"));
  if (m_hollow <= 0) return mesh.Add(Area(), m_part, Colour());
  // The same points serve for place and picture, so nothing is distorted: x = 0.25 is a quarter of
  // the way across both.
  for (int i = 0; i < kRimPieces; ++i) {
    const auto piece = RimPiece(i, m_hollow);
    Vector2 corners[4], picture[4];
    std::ranges::transform(piece, corners, [area = Area()](auto& at) { return Within(area, at); });
    std::ranges::transform(piece, picture, [this](auto& at) { return Within(m_part, at); });
    mesh.Add(corners, picture, Colour());
  }
}

}  // namespace engine

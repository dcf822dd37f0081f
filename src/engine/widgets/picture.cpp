#include "engine/widgets/picture.h"

#include <numbers>

#include "engine/core/describe.h"
#include "engine/draw/material.h"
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

// Sixteen pieces between the ellipse and the border; their corners are those of the picture, too.
static void DrawAround(UiMesh& mesh, const Rect& place, const Rect& part, float hollow, const Color& colour) {
  constexpr int kPieces = 16;
  const auto corner = [&](const Rect& in, int i, bool inside) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i % kPieces) / kPieces;
    const Vector2 way{std::cos(angle), std::sin(angle)};
    const Vector2 at = way * (inside ? hollow / 2 : 0.5f / std::max(std::abs(way.x), std::abs(way.y)));
    return Vector2{in.x + in.width * (0.5f + at.x), in.y + in.height * (0.5f + at.y)};
  };
  for (int i = 0; i < kPieces; ++i) {
    const auto piece = [&](const Rect& in, Vector2(&out)[4]) {
      out[0] = corner(in, i, true);
      out[1] = corner(in, i, false);
      out[2] = corner(in, i + 1, false);
      out[3] = corner(in, i + 1, true);
    };
    Vector2 at[4], of[4];
    piece(place, at);
    piece(part, of);
    mesh.Add(at, of, colour);
  }
}

void Picture::Draw(UiMesh& mesh) const {
  auto texture = m_texture;
  if (m_material)
    if (auto own = m_material->MainTexture()) texture = own;
  if (!texture) return;
  mesh.Use(texture, m_round || (m_material && m_material->ShaderName() == "RoundMask"));
  if (m_hollow > 0) DrawAround(mesh, Area(), m_part, m_hollow, Colour());
  else mesh.Add(Area(), m_part, Colour());
}

}  // namespace engine

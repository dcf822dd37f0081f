#pragma once
#include "engine/widgets/widget.h"

namespace engine {
class Material;
class Texture;

// Draws a whole texture, or a material with its own picture. The size stays as it is set.
class Picture : public Widget {
 public:
  ~Picture() override;
  const base::Shared<engine::Texture>& Texture() const { return m_texture; }
  void SetTexture(base::Shared<engine::Texture> texture);
  const base::Shared<engine::Material>& Material() const { return m_material; }
  void SetMaterial(base::Shared<engine::Material> material);
  const Rect& Part() const { return m_part; }  // of the texture, 0…1
  void SetPart(const Rect& part);
  bool Round() const { return m_round; }  // cut out as a circle
  void SetRound(bool round);
  float Hollow() const { return m_hollow; }  // the width of an ellipse in the middle that is empty, and isn't drawn
  void SetHollow(float hollow);

 protected:
  void Draw(UiMesh& mesh) const override;

 private:
  base::Shared<engine::Texture> m_texture;
  base::Shared<engine::Material> m_material;
  Rect m_part{0, 0, 1, 1};
  bool m_round = false;
  float m_hollow = 0;
};

}  // namespace engine

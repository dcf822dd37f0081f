#pragma once
#include "engine/widgets/widget.h"

namespace engine {
class Texture;
}

// A round window onto a part of a picture. What lies beyond the picture is bare parchment.
class MapWindow final : public engine::Widget {
 public:
  ~MapWindow() override;
  void SetTexture(Shared<engine::Texture> texture);
  void SetPart(const Rect& part);  // 0…1 from the bottom left; may reach beyond

  // --- nothing in the game calls this
  const Rect& Part() const { return m_part; }

 protected:
  void Draw(engine::UiMesh& mesh) const override;

 private:
  Shared<engine::Texture> m_texture;
  Rect m_part{0, 0, 1, 1};
};

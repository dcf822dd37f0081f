#pragma once
#include <optional>
#include <string>

#include "engine/draw/atlas.h"
#include "engine/widgets/widget.h"

namespace engine {

// Sliced: the edges keep their size and only the middle stretches; without borders the same as simple.
enum class SpriteKind : std::uint8_t { Simple, Sliced, Tiled, Filled };
enum class Fill : std::uint8_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };
enum class Flip : std::uint8_t { None, Horizontally, Vertically, Both };

// A picture out of an atlas. The names "" and "none" draw nothing; an unknown name draws a plain tile.
class Sprite : public Widget {
 public:
  const base::Shared<engine::Atlas>& Atlas() const { return m_atlas ? m_atlas : engine::Atlas::Common(); }
  void SetAtlas(base::Shared<engine::Atlas> atlas);               // null changes nothing
  const std::string& SpriteName() const { return m_spriteName; }  // as it was set, known or not
  void SetSpriteName(std::string_view name);
  void SetSprite(base::Shared<engine::Atlas> atlas, std::string_view name);  // without an atlas nothing changes
  const AtlasSprite* Picture() const;                                        // null for an unknown name

  SpriteKind Kind() const { return m_kind; }
  void SetKind(SpriteKind kind);
  engine::Border Border() const;            // of sliced ones; the atlas's until it is set
  bool Centre() const { return m_centre; }  // sliced ones may leave out their middle …
  void SetCentre(bool shown);
  bool Ends() const { return m_ends; }  // … or the pieces at both ends
  void SetEnds(bool shown);
  Flip Flipped() const { return m_flip; }
  void SetFlip(Flip flip);

  float FillAmount() const { return m_fillAmount; }  // 0…1
  void SetFillAmount(float amount);
  Fill FillDirection() const { return m_fill; }
  void SetFillDirection(Fill fill);
  bool FillInverted() const { return m_fillInverted; }
  void SetFillInverted(bool inverted);

  void SizeToPicture();

  // As set, for templates and copies.
  const base::Shared<engine::Atlas>& OwnAtlas() const { return m_atlas; }
  const std::optional<engine::Border>& OwnBorder() const { return m_border; }
  void SetOwnBorder(const std::optional<engine::Border>& border);

 protected:
  void Draw(UiMesh& mesh) const override;

 private:
  void DrawSliced(UiMesh& mesh, const Rect& picture) const;
  void DrawTiled(UiMesh& mesh, const Rect& picture) const;
  void DrawFilled(UiMesh& mesh, const Rect& picture) const;
  template <class V>
  void Set(V& field, const V& value);

  base::Shared<engine::Atlas> m_atlas;
  std::string m_spriteName;
  std::optional<engine::Border> m_border;
  float m_fillAmount = 1;
  SpriteKind m_kind = SpriteKind::Sliced;
  Fill m_fill = Fill::Radial360;
  Flip m_flip = Flip::None;
  bool m_centre = true, m_ends = true, m_fillInverted = false;
};

}  // namespace engine

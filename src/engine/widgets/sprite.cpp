/*
 * Draws one named picture of an atlas in four ways: stretched, in nine slices, tiled or partly
 * filled. Setters store a value and call Changed only if it differs. Draw finds the picture by
 * name, turns the flip into a mirrored rectangle of the texture, and passes that to the method for
 * the kind. Those methods rely on Draw having found the picture and don't check it again.
 */
#include "engine/widgets/sprite.h"

#include <array>

#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/widgets/sprite_fill.h"
#include "engine/widgets/ui_mesh.h"

namespace engine {

// Fractions are cut off, so 3.9 becomes 3. If the text can't be read, out stays as it was.
static bool Parse(std::string_view text, std::optional<Border>& out) {  // left, top, right, bottom
  Vector4 v;
  if (!Parse(text, v)) return false;
  out = Border{static_cast<int>(v.x), static_cast<int>(v.y), static_cast<int>(v.z), static_cast<int>(v.w)};
  return true;
}
DESCRIBE(Sprite) {
  type.Property("atlas", &T::OwnAtlas, &T::SetAtlas);
  type.Property("sprite", &T::SpriteName, &T::SetSpriteName);
  type.Property("kind", &T::Kind, &T::SetKind);
  type.Property("border", &T::OwnBorder, &T::SetOwnBorder);
  type.Property("centre", &T::Centre, &T::SetCentre);
  type.Property("ends", &T::Ends, &T::SetEnds);
  type.Property("flip", &T::Flipped, &T::SetFlip);
  type.Property("fill", &T::FillDirection, &T::SetFillDirection);
  type.Property("fillAmount", &T::FillAmount, &T::SetFillAmount);
  type.Property("fillInverted", &T::FillInverted, &T::SetFillInverted);
}

template <class V>
void Sprite::Set(V& field, const V& value) {
  if (field == value) return;
  field = value;
  Changed();
}
void Sprite::SetAtlas(base::Shared<engine::Atlas> atlas) {
  // Once an atlas is set, null doesn't bring back the common one.
  if (atlas) Set(m_atlas, atlas);
}
void Sprite::SetSpriteName(std::string_view name) {
  if (m_spriteName == name) return;
  m_spriteName = name;
  Changed();
}
void Sprite::SetSprite(base::Shared<engine::Atlas> atlas, std::string_view name) {
  if (!atlas) return;
  SetAtlas(std::move(atlas));
  SetSpriteName(name);
}
const AtlasSprite* Sprite::Picture() const { return Atlas() ? Atlas()->Find(m_spriteName) : nullptr; }

void Sprite::SetKind(SpriteKind kind) { Set(m_kind, kind); }
engine::Border Sprite::Border() const {
  // An own border counts even if it is all zeros; the sliced sprite is then drawn like a simple
  // one.
  if (m_border) return *m_border;
  auto* picture = Picture();
  return picture ? picture->border : engine::Border();
}
void Sprite::SetOwnBorder(const std::optional<engine::Border>& border) { Set(m_border, border); }
void Sprite::SetCentre(bool shown) { Set(m_centre, shown); }
void Sprite::SetEnds(bool shown) { Set(m_ends, shown); }
void Sprite::SetFlip(Flip flip) { Set(m_flip, flip); }
void Sprite::SetFillAmount(float amount) { Set(m_fillAmount, std::clamp(amount, 0.0f, 1.0f)); }
void Sprite::SetFillDirection(Fill fill) { Set(m_fill, fill); }
void Sprite::SetFillInverted(bool inverted) { Set(m_fillInverted, inverted); }

void Sprite::SizeToPicture() {
  if (auto* picture = Picture()) SetSize(picture->width, picture->height);
}

// --- drawing

static Color ColourOfName(std::string_view name) {
  // The colour comes from a hash of the name, so the same missing sprite has the same colour every
  // time. Each part lies between 0.35 and about 0.75, neither very dark nor glaring.
  std::uint32_t hash = 2166136261u;
  for (char c : name) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619u;
  auto part = [&](int shift) { return 0.35f + static_cast<float>(hash >> shift & 255) / 640; };
  return {part(0), part(8), part(16), 1};
}

void Sprite::Draw(UiMesh& mesh) const {
  if (m_spriteName.empty() || m_spriteName == "none") return;
  auto* sprite = Picture();
  if (!sprite) {  // missing art: a plain tile shows where it will be
    mesh.Use(nullptr);
    mesh.Add(Area(), {}, ColourOfName(m_spriteName) * Colour());
    return;
  }
  mesh.Use(Atlas()->Page(sprite->page));
  Rect picture = sprite->place;
  // Mirrored by starting at the far edge with a negative width: x 0.2 and width 0.1 become 0.3 and
  // -0.1. The drawing methods only add and scale, so they need no case for it.
  if (m_flip == Flip::Horizontally || m_flip == Flip::Both) {
    picture.x += picture.width;
    picture.width = -picture.width;
  }
  if (m_flip == Flip::Vertically || m_flip == Flip::Both) {
    picture.y += picture.height;
    picture.height = -picture.height;
  }
  switch (m_kind) {
    case SpriteKind::Simple: return mesh.Add(Area(), picture, Colour());
    case SpriteKind::Sliced: return DrawSliced(mesh, picture);
    case SpriteKind::Tiled: return DrawTiled(mesh, picture);
    case SpriteKind::Filled: return DrawFilled(mesh, picture);
  }
}

// Three columns and three rows. Borders that don't fit shrink together. The part between them is stretched, but not
// squeezed, which would blur it: if it is too long, only its middle shows.
void Sprite::DrawSliced(UiMesh& mesh, const Rect& t) const {
  auto border = Border();
  Rect a = Area();
  if (border == engine::Border() || a.width <= 0 || a.height <= 0) return mesh.Add(a, t, Colour());
  auto* sprite = Picture();
  // The picture is already mirrored, so the border that appears on the left is the one from its
  // right side.
  if (m_flip == Flip::Horizontally || m_flip == Flip::Both) std::swap(border.left, border.right);
  if (m_flip == Flip::Vertically || m_flip == Flip::Both) std::swap(border.top, border.bottom);
  struct Slice {
    float start, size, from, length;  // its place, and what it shows of the picture
  };
  // Cuts one axis into low border, middle and high border. For a picture of 40 units with borders
  // of 10, a size of 100 stretches the whole middle of 20 over 80. A size of 30 leaves 10, which
  // shows the central 10 of those 20. A size of 10 shrinks both borders to 5 and leaves no middle.
  auto cut = [](float start, float size, int low, int high, float picture, int units) {
    auto l = static_cast<float>(low), h = static_cast<float>(high), all = static_cast<float>(std::max(1, units));
    const float shrink = std::min(1.0f, size / std::max(1.0f, l + h)), part = picture / all;
    const float middle = size - (l + h) * shrink, between = all - l - h;
    // Without borders on this axis there is nothing to protect, and the whole picture is fitted
    // in.
    const float shown = l + h > 0 ? std::min(middle, between) : between;
    return std::array<Slice, 3>{{{start, l * shrink, 0, l * part},
                                 {start + l * shrink, middle, (l + (between - shown) / 2) * part, shown * part},
                                 {start + size - h * shrink, h * shrink, picture - h * part, h * part}}};
  };
  const auto columns = cut(a.x, a.width, border.left, border.right, t.width, sprite->width);
  // Rows count from the bottom, so the bottom border is the low one.
  const auto rows = cut(a.y, a.height, border.bottom, border.top, t.height, sprite->height);
  bool wide = a.width >= a.height;
  for (std::size_t row = 0; row < 3; ++row) {
    for (std::size_t column = 0; column < 3; ++column) {
      if (!m_centre && row == 1 && column == 1) continue;
      // The ends lie along the longer side: left and right columns if it is wide, otherwise the
      // top and bottom rows.
      if (!m_ends && (wide ? column : row) != 1) continue;
      const Slice &x = columns[column], &y = rows[row];
      if (x.size <= 0 || y.size <= 0) continue;
      mesh.Add({x.start, y.start, x.size, y.size}, {t.x + x.from, t.y + y.from, x.length, y.length}, Colour());
    }
  }
}

// Tiles from the top left; the last ones in a row or column are cut.
void Sprite::DrawTiled(UiMesh& mesh, const Rect& t) const {
  auto* sprite = Picture();
  Rect a = Area();
  auto w = static_cast<float>(std::max(1, sprite->width)), h = static_cast<float>(std::max(1, sprite->height));
  // Too many tiles would flood the mesh, so one stretched picture stands in. An area of 2000 by
  // 1000 with tiles of 8 by 8 would need 31,250.
  if (a.width / w * (a.height / h) > 20'000) return mesh.Add(a, t, Colour());
  for (float y = a.Top(); y > a.y; y -= h) {
    float high = std::min(h, y - a.y), part = high / h;
    for (float x = a.x; x < a.Right(); x += w) {
      float wide = std::min(w, a.Right() - x);
      // A cut tile keeps its upper part: with 8 of 32 units left, part is 0.25 and the picture
      // starts at 0.75 of its height.
      mesh.Add({x, y - high, wide, high}, {t.x, t.y + t.height * (1 - part), t.width * wide / w, t.height * part},
               Colour());
    }
  }
}

void Sprite::DrawFilled(UiMesh& mesh, const Rect& t) const {
  Rect a = Area();
  for (auto& piece : FillPieces(m_fill, m_fillAmount, m_fillInverted)) {
    Vector2 places[4], parts[4];
    for (std::size_t i = 0; i < 4; ++i) {
      // Place and picture use the same points, so filling uncovers the picture instead of
      // squeezing it. A horizontal fill of 0.25 on a width of 200 shows the first quarter of the
      // picture on 50 units.
      places[i] = {a.x + piece[i].x * a.width, a.y + piece[i].y * a.height};
      parts[i] = {t.x + piece[i].x * t.width, t.y + piece[i].y * t.height};
    }
    mesh.Add(places, parts, Colour());
  }
}

}  // namespace engine

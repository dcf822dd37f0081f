/*
 * Shows a text whose size depends on its layout. Setters either unsettle the label, when the
 * layout depends on the value, or only mark the picture as changed. Settle makes the layout and
 * takes the size from it; asking for Height() brings both up to date, so the methods that read
 * m_layout do that first. Draw then goes over the letters once or twice, with the effect
 * underneath.
 */
#include "engine/widgets/label.h"

#include "engine/core/describe.h"
#include "engine/draw/atlas.h"
#include "engine/text/glyph_cache.h"
#include "engine/text/ink.h"
#include "engine/text/text_layout.h"
#include "engine/widgets/ui_mesh.h"

namespace engine {

DESCRIBE(Label) {
  type.Property("text", &T::Text, &T::SetText);
  type.Property("font", &T::Font, &T::SetFont);
  type.Property("fontSize", &T::FontSize, &T::SetFontSize);
  type.Property("fontStyle", &T::FontStyle, &T::SetFontStyle);
  type.Property("spacing", &T::Spacing, &T::SetSpacing);
  type.Property("lineHeight", &T::LineHeight, &T::SetLineHeight);
  type.Property("maxLines", &T::MaxLines, &T::SetMaxLines);
  type.Property("fit", &T::Fit, &T::SetFit);
  type.Property("textAlign", &T::Align, &T::SetAlign);
  type.Property("markup", &T::Markup, &T::SetMarkup);
  type.Property("effect", &T::Effect, &T::SetEffect);
  type.Property("effectColor", &T::EffectColour, &T::SetEffectColour);
  type.Property("effectDistance", &T::EffectDistance, &T::SetEffectDistance);
}

Label::Label() { Unsettle(); }
Label::~Label() = default;

// For values that the layout depends on. Setting the same value again costs no new layout.
template <class V>
void Label::Set(V& field, const V& value) {
  if (field == value) return;
  field = value;
  Unsettle();
}
// For values that only DrawLetters and Draw read; the letters keep their places in the layout, so
// it stays valid.
template <class V>
void Label::SetLook(V& field, const V& value) {
  if (field == value) return;
  field = value;
  Changed();
}
void Label::SetText(std::string_view text) {
  // Compared as a view, so that an unchanged text doesn't allocate a string.
  if (m_text == text) return;
  m_text = text;
  Unsettle();
}
void Label::SetFont(base::Shared<engine::Font> font) { Set(m_font, font); }
void Label::SetFontSize(int size) { Set(m_fontSize, std::clamp(size, 1, 500)); }
void Label::SetFontStyle(engine::FontStyle style) { Set(m_fontStyle, style); }
void Label::SetSpacing(int units) { Set(m_spacing, units); }
void Label::SetLineHeight(int units) { Set(m_lineHeight, std::max(0, units)); }
void Label::SetMaxLines(int lines) { Set(m_maxLines, std::max(0, lines)); }
void Label::SetFit(TextFit fit) { Set(m_fit, fit); }
void Label::SetAlign(TextAlign align) { SetLook(m_align, align); }
void Label::SetMarkup(bool on) { Set(m_markup, on); }
void Label::SetEffect(TextEffect effect) { SetLook(m_effect, effect); }
void Label::SetEffectColour(const Color& colour) { SetLook(m_effectColour, colour); }
void Label::SetEffectDistance(float units) { SetLook(m_effectDistance, units); }

void Label::SetSize(int width, int) {
  // At least 1, because Settle passes a wrap width of 0 for a text that doesn't wrap.
  width = std::max(1, width);
  if (m_fit == TextFit::Wrap) Set(m_wrapWidth, width);
  else if (width != Width()) m_wrapWidth = width;  // kept for when it wraps, unless it is just the present width
}

// --- layout

void Label::Settle() const {
  if (!m_layout) m_layout = std::make_unique<TextLayout>();
  static const base::Shared<engine::Font> standard = engine::Font::Default();
  bool wraps = m_fit == TextFit::Wrap;
  m_layout->LayOut(m_text, {.font = m_font ? *m_font : *standard,
                            .size = m_fontSize,
                            .spacing = static_cast<float>(m_spacing),
                            .maxLines = m_maxLines,
                            .wrapWidth = wraps ? static_cast<float>(m_wrapWidth) : 0,
                            .markup = m_markup});
  // The small deduction keeps rounding errors from adding a unit: 80.005 gives 80, but 80.2 gives
  // 81.
  int width = wraps ? m_wrapWidth : static_cast<int>(std::ceil(m_layout->width - 0.01f));
  // A text without lines still keeps the height of one.
  TakeSize(width, std::max(1, m_layout->Lines()) * LineStep());
}
int Label::LineStep() const { return m_lineHeight ? m_lineHeight : engine::Font::LineHeight(m_fontSize); }
int Label::LineCount() const {
  Height();  // updates the layout
  return m_layout->Lines();
}
bool Label::IsCut() const {
  Height();
  return m_layout->isCut;
}

// --- drawing

void Label::Draw(UiMesh& mesh) const {
  // Makes sure that the layout exists and is current, since DrawLetters reads it directly.
  Height();
  if (m_layout->letters.empty()) return;
  // The effect fades with the label: 0.5 of its own at a label alpha of 0.5 gives 0.25.
  Color under = m_effectColour.WithAlpha(m_effectColour.a * Alpha());
  if (m_effect == TextEffect::Outline) DrawLetters(mesh, m_effectDistance, 0, &under);
  if (m_effect == TextEffect::Shadow) DrawLetters(mesh, 0, m_effectDistance, &under);
  DrawLetters(mesh, 0, 0, nullptr);
}

// One pass over all letters. With a colour in "one" it draws the effect: every letter in that
// colour, and no symbols. With null it draws the text itself.
void Label::DrawLetters(UiMesh& mesh, float outline, float down, const Color* one) const {
  auto& layout = *m_layout;
  static const base::Shared<engine::Font> standard = engine::Font::Default();
  const engine::Font& font = m_font ? *m_font : *standard;
  const FontFace* face = font.Face();
  Rect area = Area();
  float scale = mesh.PixelScale(), size = static_cast<float>(m_fontSize);
  // Gives 0, 1 or 2 for left, centre or right, of which the line start takes half the free room
  // each: 60 units free and centred start at 30. ByPivot relies on the pivots being numbered in
  // threes from left to right.
  auto align = m_align == TextAlign::ByPivot ? static_cast<int>(PivotPoint()) % 3 : static_cast<int>(m_align) - 1;
  // Glyphs are made in the size they have on the screen, so size 20 at scale 1.5 asks for 30
  // pixels. The quads below are divided by the scale again.
  GlyphShape shape{.pixels = size * scale, .outline = outline * scale};
  shape.italic = m_fontStyle == FontStyle::Italic || m_fontStyle == FontStyle::BoldItalic;
  bool bold = m_fontStyle == FontStyle::Bold || m_fontStyle == FontStyle::BoldItalic;
  // A dark text stands on a light ground, where the colours of its markup have to be dark, too.
  const bool inked = layout.colours.size() > 1 && m_effect == TextEffect::None && IsInk(Colour());
  int line = -1, page = -1;
  Vector2 start;  // of the line, in pixels
  for (auto& l : layout.letters) {
    if (l.line != line) {
      line = l.line;
      float room = area.width - layout.lineWidths[static_cast<std::size_t>(line)];
      // Letters are centred on the middle of their line, which Chinese letters and capitals share.
      float middle = area.Top() - static_cast<float>(LineStep()) * (static_cast<float>(line) + 0.5f);
      start = mesh.ToPixels({area.x + room * static_cast<float>(align) / 2, middle - size * 0.375f - down});
      // One whole pixel for the entire line, so that its letters don't stand at different heights.
      start.y = std::round(start.y);
    }
    // Index 0 means the label's own colour, so only a list of more than one entry has markup
    // colours.
    Color own = l.colour ? layout.colours[l.colour] : Colour();
    if (inked) own = AsInk(own);
    if (l.symbol) {
      if (one) continue;
      auto* sprite = font.atlas->Find(l.symbol->spriteName);
      mesh.Use(font.atlas->Page(sprite->page));
      // The atlas page is in use now, so the next letter has to choose its glyph page again.
      page = -1;
      auto w = static_cast<float>(l.symbol->advance), h = static_cast<float>(l.symbol->height);
      // Goes back up from the baseline to the middle of the line, on which the symbol is centred.
      Vector2 at = mesh.FromPixels({start.x + l.x * scale, start.y + size * 0.375f * scale});
      mesh.Add({at.x, at.y - h / 2, w, h}, sprite->place, Color(1, 1, 1, Alpha()));
      continue;
    }
    if (l.character == ' ') continue;
    // Latin letters keep quarters of a pixel, so that their gaps are even; Chinese ones stand on whole pixels.
    float x = start.x + l.x * scale;
    float grid = l.character >= 0x2E80 ? 1 : 4;
    // For a Latin letter 10.3 becomes 10.25: its quad goes to pixel 10, and the glyph itself is
    // drawn with a shift of 0.25. So a shape has at most four shifts.
    x = std::round(x * grid) / grid;
    float whole = std::floor(x);
    shape.character = l.character;
    shape.shift = x - whole;
    shape.bold = bold || l.bold;
    const Glyph& glyph = GlyphCache::Find(*face, shape);
    if (glyph.page < 0) continue;
    if (page != glyph.page) mesh.Use(GlyphCache::Page(page = glyph.page));
    Vector2 low = mesh.FromPixels({whole + glyph.place.x, start.y + glyph.place.y});
    // Only markup colours take Alpha() here; the label's own is used as Colour() gives it, and
    // Draw has already faded the effect's.
    mesh.Add({low.x, low.y, glyph.place.width / scale, glyph.place.height / scale}, glyph.picture,
             one ? *one : own.WithAlpha(own.a * (l.colour ? Alpha() : 1)));
  }
}

}  // namespace engine

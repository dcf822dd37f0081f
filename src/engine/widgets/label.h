#pragma once
#include <string>

#include "engine/text/font.h"
#include "engine/widgets/widget.h"

namespace engine {
struct TextLayout;

enum class TextEffect : std::uint8_t { None, Outline, Shadow };
enum class TextFit : std::uint8_t { Free, Wrap };  // the size follows the text; or fixed width, the height follows
enum class TextAlign : std::uint8_t { ByPivot, Left, Centre, Right };

// Text with markup: [RRGGBB] … [-] colours, [b] … [/b] bold, and the characters \n break the line, as a line feed
// always does. Width, height and bounds are right in the statement after a change.
class Label : public Widget {
 public:
  Label();
  ~Label() override;

  const std::string& Text() const { return m_text; }
  void SetText(std::string_view text);
  const base::Shared<engine::Font>& Font() const { return m_font; }  // null: the default one
  void SetFont(base::Shared<engine::Font> font);
  int FontSize() const { return m_fontSize; }
  void SetFontSize(int size);
  engine::FontStyle FontStyle() const { return m_fontStyle; }
  void SetFontStyle(engine::FontStyle style);

  int Spacing() const { return m_spacing; }  // between letters
  void SetSpacing(int units);
  int LineHeight() const { return m_lineHeight; }  // 0: the font's own
  void SetLineHeight(int units);
  int MaxLines() const { return m_maxLines; }  // 0: no limit
  void SetMaxLines(int lines);
  TextFit Fit() const { return m_fit; }
  void SetFit(TextFit fit);
  TextAlign Align() const { return m_align; }
  void SetAlign(TextAlign align);
  bool Markup() const { return m_markup; }
  void SetMarkup(bool on);

  TextEffect Effect() const { return m_effect; }
  void SetEffect(TextEffect effect);
  const Color& EffectColour() const { return m_effectColour; }
  void SetEffectColour(const Color& colour);
  float EffectDistance() const { return m_effectDistance; }  // how thick, or how far down
  void SetEffectDistance(float units);

  int LineCount() const;
  bool IsCut() const;                            // it has more lines than it may show
  void SetSize(int width, int height) override;  // only the width counts, while it wraps

 protected:
  void Draw(UiMesh& mesh) const override;
  void Settle() const override;

 private:
  template <class V>
  void Set(V& field, const V& value);
  template <class V>
  void SetLook(V& field, const V& value);
  int LineStep() const;
  void DrawLetters(UiMesh& mesh, float outline, float down, const Color* colour) const;

  std::string m_text;
  base::Shared<engine::Font> m_font;
  mutable std::unique_ptr<TextLayout> m_layout;
  Color m_effectColour{0, 0, 0, 1};
  float m_effectDistance = 1.5f;
  int m_wrapWidth = 100, m_fontSize = 20, m_spacing = 0, m_lineHeight = 0, m_maxLines = 0;
  engine::FontStyle m_fontStyle = FontStyle::Normal;
  TextEffect m_effect = TextEffect::None;
  TextFit m_fit = TextFit::Free;
  TextAlign m_align = TextAlign::ByPivot;
  bool m_markup = true;
};

}  // namespace engine

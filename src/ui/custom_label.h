#pragma once
#include <string>
#include <vector>

#include "engine/text/font.h"
#include "engine/widgets/label.h"

namespace engine {
class Sprite;
}

// Text with faces in it, in lines of its own width, with a block around it. Each run of text is a label and each face a
// sprite, copied from two templates and reused. Faces are the symbols of a font.
class RichText : public Widget {
 public:
  RichText() : RichText(Bubble) {}
  const std::string& Text() const { return mText; }
  void SetText(std::string_view text);  // "" changes nothing
  Callback<void()> onArchor;            // after each layout

  Shared<engine::Font> symbolFont;
  Ref<Widget> block;  // follows the size of the text
  Ref<Object> textTemplate, faceTemplate;
  TextAlign alignment = TextAlign::Left;  // or right
  int minWidth = 0, heightAdjust = 0, lineSpace = 0;
  int paddingLeft = 8, paddingTop = 8, paddingRight = 8, paddingBottom = 6;
  float finalSpacingX = 0;     // after every character and face
  bool useSpriteWidth = true;  // faces count as large as their template, not as their symbol

 protected:
  struct Style {
    bool carriesColour;   // goes on in the last colour of the text, else always in the colour of parchment
    bool spaceAfterLast;  // the block counts the space between lines after the last one too
    Pivot facePivot;
    float faceLift;
  };
  explicit RichText(const Style& style) : m_style(style) {}
  static const Style Bubble, Strip;
  void Created() override;

 private:
  struct Run {
    std::u16string text;
    const Symbol* face = nullptr;  // null: text
  };
  struct Line {
    std::vector<Run> runs;
    int room = 0;          // left on it
    int faceHeight = 0;    // 0 without a face
    std::size_t next = 0;  // where the next line begins
  };
  Line FitLine(std::u16string_view text, bool isFirst);
  float GlyphWidth(char32_t character) const;
  void LayOut();
  void Place(const Run& run, int& x, int y, std::vector<Ref<Object>>& placed);
  Ptr<Object> Spare(std::vector<Ref<Object>>& all, std::size_t& used, const Ref<Object>& original);

  const Style& m_style;
  std::string mText;
  std::u16string lastColor;
  int maxLineWidth = 0;
  bool m_created = false;
  std::vector<Ref<Object>> m_labels, m_faces;  // the first ones are in use
  std::size_t m_labelsUsed = 0, m_facesUsed = 0;
};

// In chat bubbles.
class CustomLabel final : public RichText {
 public:
  CustomLabel() { lineSpace = 6; }
};

// On the chat strip and the announcement bar.
class FrontCustomLabel final : public RichText {
 public:
  FrontCustomLabel() : RichText(Strip) {}
};

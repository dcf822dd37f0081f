#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

// One font file: its measures, and pictures of its letters. Only the font code includes this.
struct FT_FaceRec_;

namespace engine {

struct GlyphShape {
  char32_t character = 0;
  float pixels = 0;   // the letter size, in pixels of the screen
  float shift = 0;    // part of a pixel to the right
  float outline = 0;  // how much thicker on each side
  bool bold = false, italic = false;
};
struct GlyphPixels {
  int left = 0, top = 0;  // from the pen: to the right, and up to the upper edge
  int width = 0, height = 0;
  std::vector<std::uint8_t> coverage;  // rows from the top
};

class FontFace {
 public:
  // The system's font of that family; for a missing one the closest that has Chinese. Null without any font: the log
  // says what to install.
  static const FontFace* System(const std::string& family);

  // Measures in parts of the letter size; negative for a character that is never seen. A box stands for one that the
  // font doesn't have.
  float Advance(char32_t character) const {
    auto& block = m_advances[character >> 8 & 0x1FFF];
    return block ? (*block)[character & 255] : LoadBlock(character);
  }
  float Kerning(char32_t before, char32_t character) const;
  GlyphPixels Draw(const GlyphShape& shape) const;
  int Number() const { return m_number; }

 private:
  using Block = std::array<float, 256>;
  explicit FontFace(FT_FaceRec_* face, int number) : m_face(face), m_number(number) {}
  float LoadBlock(char32_t character) const;
  FT_FaceRec_* m_face;
  int m_number;
  mutable std::array<std::unique_ptr<Block>, 0x2000> m_advances;
};

}  // namespace engine

#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/platform/resource.h"

namespace engine {
class Atlas;
class FontFace;

enum class FontStyle : std::uint8_t { Normal, Bold, Italic, BoldItalic };

struct Symbol {  // a sequence of characters that stands for a picture
  std::string sequence;
  int length = 0;  // of the sequence, in UTF-16 units
  std::string spriteName;
  int advance = 0, height = 0;
};

// Letters at any size. Without a path: the system's font for Chinese.
class Font final : public Asset {
 public:
  static base::Shared<Font> Default();

  std::string family = "WenQuanYi Micro Hei";
  std::vector<Symbol> symbols;  // in order
  base::Shared<Atlas> atlas;    // of the symbols' pictures

  // Empty for a character that is never seen, like a joiner: it prints nothing and takes no room.
  std::optional<float> Advance(char32_t character, int size, FontStyle style = FontStyle::Normal) const;
  static int LineHeight(int size) { return size + size / 4; }  // from line to line
  const FontFace* Face() const;                                // null without any font on the system

  static base::Shared<Asset> Read(const std::string& bytes, const std::string& file);

 private:
  mutable const FontFace* m_face = nullptr;
  mutable bool m_sought = false;
};

}  // namespace engine

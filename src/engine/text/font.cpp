/*
 * Reads a font description with its picture symbols, and measures characters with a system font.
 * The face is sought at the first measurement and kept, so the family must be set before that.
 */
#include "engine/text/font.h"

#include "base/text.h"
#include "engine/draw/atlas.h"
#include "engine/platform/xml.h"
#include "engine/text/font_face.h"

namespace engine {
static const AssetLoader g_loader(typeid(Font), {".font"}, Font::Read);

base::Shared<Font> Font::Default() {
  // Never deleted, so the font stays usable while other static objects are destroyed at exit.
  static auto* font = new base::Shared<Font>(base::Make<Font>());
  return *font;
}

const FontFace* Font::Face() const {
  // A separate flag, because null is also a result: without it a failed search would run again for
  // each character.
  if (!m_sought) {
    m_sought = true;
    m_face = FontFace::System(family);
  }
  return m_face;
}
std::optional<float> Font::Advance(char32_t character, int size, FontStyle) const {
  float advance = Face() ? Face()->Advance(character) : -1;
  if (advance < 0) return std::nullopt;
  // The face measures in parts of the letter size: 0.5 at size 20 gives 10.
  return advance * static_cast<float>(size);
}

// <font family="WenQuanYi Micro Hei" atlas="UI/Emoticon/Atlas/emotion">
//   <symbol sequence="(smile)" sprite="smile" advance="32" height="32"/> …
base::Shared<Asset> Font::Read(const std::string& bytes, const std::string&) {
  auto document = ReadXml(bytes);
  auto node = document.child("font");
  auto font = base::Make<Font>();
  if (auto family = node.attribute("family")) font->family = family.value();
  if (auto atlas = node.attribute("atlas")) font->atlas = Resource::Load<Atlas>(atlas.value());
  for (auto child : node.children("symbol")) {
    Symbol s;
    s.sequence = child.attribute("sequence").value();
    s.length = base::TextLength(s.sequence);
    s.spriteName = child.attribute("sprite").value();
    s.advance = child.attribute("advance").as_int();
    // Without a height the symbol is square, so the advance must be read first.
    s.height = child.attribute("height").as_int(s.advance);
    if (s.length == 0) throw std::runtime_error("a symbol needs a sequence of characters");
    font->symbols.push_back(std::move(s));
  }
  return base::Shared<Asset>(font.Get());
}

}  // namespace engine

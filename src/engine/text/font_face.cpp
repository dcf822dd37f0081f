/*
 * Finds a system font with fontconfig, opens it with FreeType, and measures and draws its letters.
 * System keeps one face per font file for the whole run. Advance reads widths from blocks of 256
 * characters, which LoadBlock fills on first use. Measures are taken in the font's own units, so
 * the size that Draw sets on the face doesn't disturb them. The caches and the face are changed
 * without a lock, so calls must come from one thread at a time.
 */
#include "engine/text/font_face.h"

#include <fontconfig/fontconfig.h>
#include <freetype/ftadvanc.h>
#include <freetype/ftoutln.h>
#include <freetype/ftsynth.h>
#include <ft2build.h>
#include FT_FREETYPE_H

#include "base/log.h"

namespace engine {
namespace {

// Characters that are never seen, and only affect others: controls, joiners, directions, variant selectors.
bool IsSilent(char32_t c) {
  // Both ends belong to the range: the joiner 0x200D lies in 0x200B to 0x200F. The space, 0x20, is
  // in none and keeps its width.
  struct Range {
    char32_t first, last;
  };
  static constexpr Range kSilent[] = {{0, 0x1F},         {0x7F, 0x9F},     {0xAD, 0xAD},     {0x34F, 0x34F},
                                      {0x61C, 0x61C},    {0x180B, 0x180F}, {0x200B, 0x200F}, {0x2028, 0x202E},
                                      {0x2060, 0x206F},  {0xFE00, 0xFE0F}, {0xFEFF, 0xFEFF}, {0xFFF0, 0xFFFB},
                                      {0xE0000, 0xE0FFF}};
  return std::ranges::any_of(kSilent, [c](const Range& range) { return c >= range.first && c <= range.last; });
}

struct Found {
  std::string file;
  int index = 0;
};
// The font in which the system would show Chinese text of that family. These font lists are large, so they are freed;
// the program's shared lists stay, as window frames are drawn with them.
Found FindFont(const std::string& family) {
  Found found;
  const std::unique_ptr<FcConfig, void (*)(FcConfig*)> lists(FcInitLoadConfigAndFonts(), FcConfigDestroy);
  FcPattern* wanted = FcPatternCreate();
  FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>(family.c_str()));
  FcPatternAddString(wanted, FC_LANG, reinterpret_cast<const FcChar8*>("zh-cn"));
  // LoadBlock divides by units_per_EM, which only scalable fonts have.
  FcPatternAddBool(wanted, FC_SCALABLE, FcTrue);
  // Both substitutions must come before FcFontMatch, which expects a completed pattern.
  FcConfigSubstitute(lists.get(), wanted, FcMatchPattern);
  FcDefaultSubstitute(wanted);
  FcResult result = FcResultNoMatch;
  if (FcPattern* match = FcFontMatch(lists.get(), wanted, &result)) {
    FcChar8* file = nullptr;
    // The name belongs to the match, so it is copied before the match is destroyed.
    if (FcPatternGetString(match, FC_FILE, 0, &file) == FcResultMatch) found.file = reinterpret_cast<const char*>(file);
    FcPatternGetInteger(match, FC_INDEX, 0, &found.index);
    FcPatternDestroy(match);
  }
  FcPatternDestroy(wanted);
  return found;
}

// Adds every pixel within that distance of the letter. A partly covered pixel moves the edge by its covered part.
void Thicken(GlyphPixels& glyph, float distance) {
  // This is the distance rounded up: 1.5 gives 2, as pixels 2 away are still partly covered.
  int reach = static_cast<int>(std::ceil(distance + 1)) - 1;
  // The picture grows on each side: with a reach of 2, 10 by 12 pixels become 14 by 16, and the
  // upper left corner moves 2 to the left and 2 up.
  GlyphPixels thick{glyph.left - reach, glyph.top + reach, glyph.width + 2 * reach, glyph.height + 2 * reach, {}};
  thick.coverage.resize(static_cast<std::size_t>(thick.width) * static_cast<std::size_t>(thick.height));
  for (int dy = -reach; dy <= reach; ++dy) {
    for (int dx = -reach; dx <= reach; ++dx) {
      float far = std::sqrt(static_cast<float>(dx * dx + dy * dy));
      // What a pixel gains or loses on its way to this offset. For distance 1.5 and an offset of 2
      // it is -127, so a full pixel of 255 arrives as 128. At -255 or less nothing would arrive.
      int more = static_cast<int>((distance - far) * 255);
      if (more <= -255) continue;
      for (int y = 0; y < glyph.height; ++y) {
        const std::uint8_t* from = &glyph.coverage[static_cast<std::size_t>(y * glyph.width)];
        std::uint8_t* to = &thick.coverage[static_cast<std::size_t>((y + reach + dy) * thick.width + reach + dx)];
        for (int x = 0, width = glyph.width; x < width; ++x) {  // without a branch, many pixels go at once
          // Very faint pixels don't spread, since with a distance of 2 even they would gain 510
          // and become solid. A negative result loses against to[x], which is at least 0, so the
          // value fits a byte.
          const int moved = from[x] > 16 ? std::min(from[x] + more, 255) : 0;
          to[x] = static_cast<std::uint8_t>(std::max<int>(moved, to[x]));
        }
      }
    }
  }
  glyph = std::move(thick);
}
}  // namespace

const FontFace* FontFace::System(const std::string& family) {
  static std::map<std::string, const FontFace*> families;
  // A null result is kept too, so the messages below appear once for each family.
  if (auto it = families.find(family); it != families.end()) return it->second;
  static FT_Library library = [] {
    FT_Library l = nullptr;
    FT_Init_FreeType(&l);
    return l;
  }();
  // Several families can lead to the same file and index. They then share one face, and with it
  // one number and one set of widths.
  static std::map<std::pair<std::string, int>, const FontFace*> files;
  const FontFace*& face = families[family];
  Found found = FindFont(family);
  auto [it, isNew] = files.try_emplace({found.file, found.index});
  FT_Face opened = nullptr;
  if (isNew && !found.file.empty() && FT_New_Face(library, found.file.c_str(), found.index, &opened) == 0)
    it->second = new FontFace(opened, static_cast<int>(files.size()));
  face = it->second;
  if (!face)
    base::LogError(
        "There is no font, so texts stay empty. Install one with Chinese letters, such as the package "
        "fonts-wqy-microhei.");
  else if (!FT_Get_Char_Index(face->m_face, U'中'))
    base::LogWarning(
        "No font has Chinese letters, so boxes stand for them. Install one, such as the package "
        "fonts-wqy-microhei.");
  return face;
}

float FontFace::LoadBlock(char32_t character) const {
  // Must come before the block is stored, as larger characters could point past the end of
  // m_advances.
  if (character > 0x10FFFF) return -1;
  auto block = std::make_unique<Block>();
  // For 0x4E2D the block starts at 0x4E00, is stored at index 0x4E, and the answer is its entry
  // 0x2D.
  char32_t first = character & ~255u;
  for (char32_t i = 0; i < 256; ++i) {
    unsigned glyph = FT_Get_Char_Index(m_face, first + i);  // 0: the font's box for missing characters
    FT_Fixed advance = 0;
    bool seen = !IsSilent(first + i) && FT_Get_Advance(m_face, glyph, FT_LOAD_NO_SCALE, &advance) == 0;
    (*block)[i] = seen ? static_cast<float>(advance) / static_cast<float>(m_face->units_per_EM) : -1;
  }
  return (*(m_advances[character >> 8] = std::move(block)))[character & 255];
}

float FontFace::Kerning(char32_t before, char32_t character) const {
  // Zero stands for the start of a line, where there is nothing to kern with.
  if (!FT_HAS_KERNING(m_face) || !before) return 0;
  FT_Vector move{};
  FT_Get_Kerning(m_face, FT_Get_Char_Index(m_face, before), FT_Get_Char_Index(m_face, character), FT_KERNING_UNSCALED,
                 &move);
  return static_cast<float>(move.x) / static_cast<float>(m_face->units_per_EM);
}

GlyphPixels FontFace::Draw(const GlyphShape& shape) const {
  GlyphPixels out;
  // Sizes are in 64ths of a point, and at 72 dpi a point is a pixel: 20 pixels become 1280. The
  // width of 0 means the same as the height.
  FT_Set_Char_Size(m_face, 0, std::max(1L, std::lround(shape.pixels * 64)), 72, 72);
  // Light hinting puts the horizontal strokes of Chinese letters on whole pixels and leaves the widths alone.
  int how = FT_LOAD_TARGET_LIGHT | FT_LOAD_FORCE_AUTOHINT | FT_LOAD_NO_BITMAP;
  if (FT_Load_Char(m_face, shape.character, how) != 0) return out;
  FT_GlyphSlot slot = m_face->glyph;
  if (slot->format == FT_GLYPH_FORMAT_OUTLINE) {
    if (shape.bold) {
      // One pixel thicker for each 24 pixels of size. Emboldening grows the outline to the right
      // and up, so moving it back by half keeps the letter centred.
      long strength = std::lround(shape.pixels * 64 / 24);
      FT_Outline_Embolden(&slot->outline, strength);
      FT_Outline_Translate(&slot->outline, -strength / 2, -strength / 2);
    }
    if (shape.italic) FT_GlyphSlot_Oblique(slot);
    // Done on the outline, before rendering, so that a part of a pixel shows in the coverage of
    // the edges.
    FT_Outline_Translate(&slot->outline, std::lround(shape.shift * 64), 0);
  }
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return out;
  const FT_Bitmap& bitmap = slot->bitmap;
  out = {slot->bitmap_left, slot->bitmap_top, static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), {}};
  for (int y = 0; y < out.height; ++y) {
    // Rows can be padded, so the pitch leads to the next one and only the width is copied. The
    // slot's bitmap is reused by the next letter.
    const std::uint8_t* row = bitmap.buffer + y * bitmap.pitch;
    out.coverage.insert(out.coverage.end(), row, row + out.width);
  }
  if (shape.outline > 0 && out.width > 0) Thicken(out, shape.outline);
  return out;
}

}  // namespace engine

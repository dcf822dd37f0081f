/*
 * Draws each letter once per font, size and style, and packs the pictures into pages of 1024 by
 * 1024 pixels. Find writes into a page's pixels in memory, and Upload sends the changed rows to
 * its texture, so it must run between Find and drawing. When there are too many pages, Upload
 * drops them together with the glyphs and raises Age. Glyphs found earlier are then no longer
 * valid.
 */
#include "engine/text/glyph_cache.h"

#include <unordered_map>

#include "engine/draw/texture.h"

namespace engine::GlyphCache {
namespace {
constexpr int kSize = 1024, kMostPages = 12;

struct Page {
  base::Shared<Texture> texture;
  std::vector<std::uint8_t> pixels;
  int x = 1, y = 1, row = 0;                // where the next letter goes: rows from the bottom up
  int changedLow = kSize, changedHigh = 0;  // rows that are still to go to the card
};
struct Cache {
  std::unordered_map<std::uint64_t, Glyph> glyphs;
  std::vector<Page> pages;
  int age = 0;
};
Cache& cache() {
  static Cache c;
  return c;
}

std::uint64_t Key(const FontFace& face, const GlyphShape& s) {
  auto quarter = [](float v) { return static_cast<std::uint64_t>(std::lround(v * 4)); };
  // Find's limits keep the size within 2000 quarters and the outline within 48, which fit their 13
  // and 8 bits. The shift has 3 bits, enough for a part of a pixel. A wider range would run into
  // the next field.
  return std::uint64_t(s.character) | quarter(s.pixels) << 21 | quarter(s.shift) << 34 | quarter(s.outline) << 37 |
         std::uint64_t(s.bold) << 45 | std::uint64_t(s.italic) << 46 | static_cast<std::uint64_t>(face.Number()) << 47;
}

void AddPage(Cache& c) {
  Page page;
  page.pixels.resize(kSize * kSize * 4);
  page.texture = Texture::Make(kSize, kSize, page.pixels);
  page.texture->premultiplied = true;
  c.pages.push_back(std::move(page));
}

Glyph Place(Cache& c, const GlyphPixels& glyph) {
  Glyph out;
  if (glyph.width <= 0 || glyph.height <= 0 || glyph.width > kSize - 2 || glyph.height > kSize - 2) return out;
  // Also moves on to a new row: at x = 1000 a letter 30 wide would need 1031, so it starts at x =
  // 1, above the tallest letter of the row.
  auto fits = [&](Page& p) {
    if (p.x + glyph.width + 1 > kSize) {
      p.x = 1;
      p.y += p.row;
      p.row = 0;
    }
    return p.y + glyph.height + 1 <= kSize;
  };
  if (c.pages.empty() || !fits(c.pages.back())) AddPage(c);
  Page& page = c.pages.back();
  fits(page);
  for (int y = 0; y < glyph.height; ++y) {
    // Glyph rows run from the top and page rows from the bottom, so they are copied in reverse.
    auto* from = &glyph.coverage[static_cast<std::size_t>((glyph.height - 1 - y) * glyph.width)];
    auto* to = &page.pixels[static_cast<std::size_t>(((page.y + y) * kSize + page.x) * 4)];
    // The same value in the four bytes is white, premultiplied by the coverage.
    for (int x = 0; x < glyph.width; ++x) std::memset(to + x * 4, from[x], 4);
  }
  page.changedLow = std::min(page.changedLow, page.y);
  page.changedHigh = std::max(page.changedHigh, page.y + glyph.height);
  auto f = [](int v) { return static_cast<float>(v); };
  out.page = static_cast<int>(c.pages.size()) - 1;
  out.picture = {f(page.x) / kSize, f(page.y) / kSize, f(glyph.width) / kSize, f(glyph.height) / kSize};
  // The lower edge: a letter with top 15 and height 18 reaches 3 below the pen.
  out.place = {f(glyph.left), f(glyph.top - glyph.height), f(glyph.width), f(glyph.height)};
  page.x += glyph.width + 1;
  page.row = std::max(page.row, glyph.height + 1);
  return out;
}
}  // namespace

const Glyph& Find(const FontFace& face, GlyphShape shape) {
  Cache& c = cache();
  shape.pixels = std::clamp(std::round(shape.pixels * 4) / 4, 1.0f, 500.0f);
  shape.outline = std::clamp(std::round(shape.outline * 4) / 4, 0.0f, 12.0f);  // its cost grows with its square
  auto [it, isNew] = c.glyphs.try_emplace(Key(face, shape));
  // Letters with nothing to see are kept as well, with page -1, and aren't drawn again.
  if (isNew) it->second = Place(c, face.Draw(shape));
  return it->second;
}
const base::Shared<Texture>& Page(int page) { return cache().pages[static_cast<std::size_t>(page)].texture; }

void Upload() {
  Cache& c = cache();
  for (auto& page : c.pages) {
    // Leaves an empty range behind, so an unchanged page is skipped next time.
    int low = std::exchange(page.changedLow, kSize), high = std::exchange(page.changedHigh, 0);
    if (low < high) page.texture->SetRows(low, high - low, &page.pixels[static_cast<std::size_t>(low * kSize * 4)]);
  }
  if (c.pages.size() <= kMostPages) return;
  c.pages.clear();  // visible texts keep their pages until they are redrawn
  c.glyphs.clear();
  ++c.age;
}
int Age() { return cache().age; }

}  // namespace engine::GlyphCache

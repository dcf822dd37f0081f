#pragma once
#include "base/ref.h"
#include "engine/core/math.h"
#include "engine/text/font_face.h"

namespace engine {
class Texture;

// Letters that have been drawn, on a few textures.
struct Glyph {
  int page = -1;  // −1: nothing to see
  Rect picture;   // 0…1 on the page
  Rect place;     // in pixels around the pen, y up
};

namespace GlyphCache {
const Glyph& Find(const FontFace& face, GlyphShape shape);  // sizes are rounded to a quarter of a pixel
const base::Shared<Texture>& Page(int page);
void Upload();  // before drawing: what is new goes to the card
int Age();      // grows when all pages were thrown away because they were full: texts must be redrawn
}  // namespace GlyphCache

}  // namespace engine

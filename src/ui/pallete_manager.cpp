/*
 * Holds a palette as a list of colours, turns it into a small texture for the renderer's material,
 * and can draw a preview of an indexed picture with it. Init() fills colorlist from the material's
 * palette, or with greys if there is none, and SetPallete() builds the texture from it. Frame()
 * notices a new texture and has drawtex() make the preview while viewtexmode is on. List and
 * texture run in opposite directions: row 0 of colorlist is the top row, while pixels are stored
 * from the bottom.
 */
#include "ui/pallete_manager.h"

#include "engine/core/describe.h"
#include "engine/draw/material.h"
#include "engine/draw/renderer.h"
#include "engine/draw/texture.h"

DESCRIBE(PalleteManager) {
  type.Member("texpath", &T::texpath).Member("gradientcount", &T::gradientcount);
  type.Member("palletecontains", &T::palletecontains).Member("viewtexmode", &T::viewtexmode);
  type.Member("viewmodeshadertype", &T::viewmodeshadertype);
}

namespace {
std::uint8_t Byte(float value) { return static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255)); }
void Append(std::vector<std::uint8_t>& pixels, const Color& c) {
  for (float part : {c.r, c.g, c.b, c.a}) pixels.push_back(Byte(part));
}
}  // namespace

PalleteManager::~PalleteManager() = default;

Ptr<Material> PalleteManager::RendererMaterial() const {
  auto renderer = object->Get<Renderer>();
  // Null without a renderer, so callers test the result.
  return renderer ? Ptr<Material>(renderer->SharedMaterial()) : nullptr;
}
void PalleteManager::Init() {
  if (auto own = RendererMaterial(); own && own->TextureValue("_palleteTex"))
    setcolorlist(own->TextureValue("_palleteTex"));
  else setcolorlist();
  SetPallete();
}

void PalleteManager::setcolorlist() {
  colorlist.clear();
  for (int row = 0; row < palletecontains; ++row)
    for (int column = 0; column < gradientcount; ++column) {
      // With 4 columns the greys are 1, 0.75, 0.5 and 0.25; black is never reached.
      float grey = 1 - static_cast<float>(column) / static_cast<float>(gradientcount);
      colorlist.push_back({grey, grey, grey, 1});
    }
}
// The sizes follow the texture within fixed limits: a width of 2 counts as 4 and one of 16 as 8,
// while a height of 20 goes up to 32 rows.
void PalleteManager::setcolorlist(const Shared<Texture>& t) {
  int width = t->Width(), height = t->Height();
  gradientcount = std::clamp(width, 4, 8);
  palletecontains = height <= 8 ? 8 : height <= 32 ? 32 : 256;
  colorlist.clear();
  for (int i = 0; i < gradientcount * palletecontains; ++i)
    colorlist.push_back(i < width * height ? t->Pixel(i % gradientcount, height - 1 - i / gradientcount) : Color());
}

// colorlist must hold gradientcount * palletecontains entries, or at() throws. Whoever changes one
// of the sizes has to refill the list first.
void PalleteManager::SetPallete() {
  std::vector<std::uint8_t> pixels;  // the lowest row first
  for (int row = palletecontains - 1; row >= 0; --row)
    for (int column = 0; column < gradientcount; ++column)
      Append(pixels, colorlist.at(static_cast<std::size_t>(row * gradientcount + column)));
  palleteTexture = Texture::Make(gradientcount, palletecontains, std::move(pixels));
  auto own = RendererMaterial();
  // The texture is kept even without a material, so drawtex() can still use it.
  if (!own) return;
  own->Set("_palleteTex", palleteTexture);
  // The material needs both sizes to match the texture, so all three values are set together.
  own->Set("palletexscale", gradientcount);
  own->Set("palleteyscale", palletecontains);
}

const Shared<Material>& PalleteManager::mat() {
  // Made on first use. Disabled() lets go of it, so the next call after that makes a new one.
  if (!material) material = Material::Make("testshader");
  return material;
}

// Each pixel names an entry of the palette: green its row, red its shade.
void PalleteManager::drawtex(const Shared<Texture>& source) {
  // Cleared first, so that a missing source leaves no old preview behind.
  previewtex = nullptr;
  if (!source || !palleteTexture) return;
  std::vector<std::uint8_t> pixels;
  for (int y = 0; y < source->Height(); ++y)
    for (int x = 0; x < source->Width(); ++x) {
      Color name = source->Pixel(x, y);
      auto part = [](float value, int count) {
        // A value of 1 would land one past the end: 1 * 8 = 8 becomes 7.
        return std::min(static_cast<int>(value * static_cast<float>(count)), count - 1);
      };
      // Full red is column 0 and no red the last one. With 4 columns a red of 0.6 gives 0.4 * 4 =
      // 1.6, so column 1. In other modes column 0 is used throughout.
      int row = part(name.g, palletecontains), shade = viewmodeshadertype == 0 ? part(1 - name.r, gradientcount) : 0;
      // The row is counted from the top and has to be turned over for Pixel(): row 0 of 8 is read
      // at height 7. Transparency comes from the source, not from the palette.
      Append(pixels, palleteTexture->Pixel(shade, palletecontains - 1 - row).WithAlpha(name.a));
    }
  previewtex = Texture::Make(source->Width(), source->Height(), std::move(pixels));
}

void PalleteManager::Frame() {
  // SetPallete() makes a new texture object each time, so comparing the pointers is enough to
  // notice a new palette.
  if (palleteTexture != prvtex) {
    prvtex = palleteTexture;
    updatetexture = true;
  }
  // Without a preview, for instance because the material had no picture yet, it is tried again on
  // the next frame.
  if (!viewtexmode || (previewtex && !updatetexture)) return;
  auto own = RendererMaterial();
  drawtex(own ? own->MainTexture() : nullptr);
}
void PalleteManager::Disabled() { material = nullptr; }

#pragma once
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
class Material;
class Texture;
}  // namespace engine

// The palette of a model's material: rows of colours, each in shades from light to dark. On the renderer's object.
class PalleteManager final : public Component {
 public:
  ~PalleteManager() override;

  Shared<Texture> palleteTexture;
  std::string texpath;  // for tools, as the next four are
  bool changed = true, eyedroppermode = false;
  int selection = 0;
  bool updatetexture = false;    // another palette texture has come
  int gradientcount = 8;         // columns
  int palletecontains = 8;       // rows
  std::vector<Color> colorlist;  // row by row
  bool viewtexmode = false;      // keeps a preview of the model's own picture …
  int viewmodeshadertype = 0;    // … in its shades, or else in flat colours
  Shared<Texture> previewtex;

  void drawtex(const Shared<Texture>& source);  // a new preview; without a source the old one only goes

  // --- nothing in the game calls these
  void Init();                                  // from the renderer's material
  void setcolorlist();                          // greys
  void setcolorlist(const Shared<Texture>& t);  // from a picture, whose top row is the first one
  void SetPallete();                            // gives the colours to the renderer's material
  const Shared<Material>& mat();                // for previews

 protected:
  void Frame() override;
  void Disabled() override;

 private:
  Ptr<Material> RendererMaterial() const;
  Shared<Texture> prvtex;
  Shared<Material> material;
};

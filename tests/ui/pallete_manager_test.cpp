/*
 * Reads palette textures into a list of colours and checks the grid chosen for each size.
 */
#include "ui/pallete_manager.h"

#include "engine/draw/texture.h"
#include "world.h"

TEST(PalleteManager, ReadsPalettesOfManySizes) {
  World world;
  auto pallete = world.Make<PalleteManager>("model");
  pallete->setcolorlist();
  EXPECT_EQ(pallete->colorlist.size(), 64u);
  EXPECT_EQ(pallete->colorlist[9].r, 0.875f);

  // What is read is the smaller of the pixels and the grid: 4 x 20 has 80 pixels for 4 x 32 = 128
  // places, 16 x 20 has 320 for 8 x 32 = 256.
  struct {
    int width, height, columns, rows, read;
  } sizes[] = {{16, 20, 8, 32, 256}, {4, 20, 4, 32, 80}, {2, 8, 4, 8, 16}};
  for (auto& s : sizes) {
    auto red = Texture::Make(s.width, s.height,
                             std::vector<std::uint8_t>(static_cast<std::size_t>(s.width * s.height * 4), 7));
    pallete->setcolorlist(red);
    EXPECT_EQ(pallete->gradientcount, s.columns);
    EXPECT_EQ(pallete->palletecontains, s.rows);
    auto white = std::find(pallete->colorlist.begin(), pallete->colorlist.end(), Color());
    EXPECT_EQ(white - pallete->colorlist.begin(), s.read) << s.width << " x " << s.height;
  }
  pallete->SetPallete();
  EXPECT_EQ(pallete->palleteTexture->Width(), 4);
  pallete->drawtex(Texture::White());
  EXPECT_EQ(pallete->previewtex->Width(), 1);
}

#include "engine/platform/window.h"

#include <gtest/gtest.h>

// Screens fill shapes from 5:4 to 32:9; in other windows the picture stands in the middle.
TEST(Window, ItsPictureKeepsAShapeThatScreensFill) {
  struct Case {
    int width, height;
    engine::Rect picture;
  };
  for (const auto& [width, height, picture] : {Case{1280, 720, {0, 0, 1280, 720}},
                                               {1024, 768, {0, 0, 1024, 768}},
                                               {1280, 1024, {0, 0, 1280, 1024}},
                                               {960, 1080, {0, 156, 960, 768}},
                                               {480, 2000, {0, 808, 480, 384}},
                                               {3840, 270, {1440, 0, 960, 270}}})
    EXPECT_EQ(engine::Window::PictureIn(width, height), picture) << width << " x " << height;
}

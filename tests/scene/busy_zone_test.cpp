#include "engine/draw/gpu.h"
#include "engine/widgets/cover.h"
#include "features/items/panel_package_new.h"
#include "picture_file.h"
#include "scene/drawn_zone.h"

// 200 actors in view, half of them fighting, with bars, effects and numbers: a phone can draw so much in so many calls.
TEST(Pictures, BusyZone) {
  Resource::AddShippedContent();
  if (!Window::Open({.offScreen = true})) GTEST_SKIP() << "nothing can be drawn here";
  gpu::ByProcessor() = false;  // a processor would be given more calls
  DrawnZone zone(2);
  zone.Crowd(200);
  Window::drawing = true;
  Window::Frame(1.0 / 30);
  SavePicture("busy_zone");
  EXPECT_LE(gpu::Drawn().calls, 150);
}

TEST(Pictures, AWindowCoversTheWorldOnlyWhileItIsWhole) {
  Resource::AddShippedContent();
  if (!Window::Open({.offScreen = true})) GTEST_SKIP() << "nothing can be drawn here";
  DrawnZone zone(1);
  EXPECT_FALSE(Cover::Largest());
  UI::SetVisiblePanel<Panel_PackageNew>(true);
  zone.Frame(30);
  const auto cover = Cover::Largest();
  ASSERT_TRUE(cover);
  EXPECT_GT(cover->pixels.width, 1100);
  EXPECT_GT(cover->pixels.x, 0);
  Window::drawing = true;
  int drawn = 0;  // of the border that is left of it, a few pictures a second are enough
  for (int i = 0; i < 30; ++i) {
    Window::Frame(1.0 / 30);
    drawn += gpu::Drawn().triangles > 20'000;
  }
  EXPECT_EQ(drawn, 5);
  UI::GetPanel<Panel_PackageNew>()->object->Get<DrawPanel>()->SetAlpha(0.5f);
  EXPECT_FALSE(Cover::Largest());
}

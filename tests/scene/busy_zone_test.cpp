#include "engine/draw/gpu.h"
#include "engine/widgets/cover.h"
#include "features/items/panel_package_new.h"
#include "picture_file.h"
#include "scene/drawn_zone.h"

// 200 actors in view, half of them fighting, with bars, effects and numbers: a phone can draw so much in so many calls.
TEST(Pictures, BusyZone) {
  Resource::AddShippedContent();
  if (!Window::Open({.offScreen = true})) GTEST_SKIP() << "nothing can be drawn here";
  gpu::ByProcessor() = false;  // which is given more calls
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
  EXPECT_TRUE(Cover::Hidden().empty());
  UI::SetVisiblePanel<Panel_PackageNew>(true);
  zone.Frame(30);
  ASSERT_EQ(Cover::Hidden().size(), 1u);
  const Rect hidden = Cover::Hidden()[0];
  EXPECT_GT(hidden.width, 1100);
  EXPECT_GT(hidden.x, 0);
  UI::GetPanel<Panel_PackageNew>()->object->Get<DrawPanel>()->SetAlpha(0.5f);
  EXPECT_TRUE(Cover::Hidden().empty());
}

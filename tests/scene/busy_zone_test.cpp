#include "engine/draw/gpu.h"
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

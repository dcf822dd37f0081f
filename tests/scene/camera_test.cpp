/*
 * Checks the game camera: where it stands, how it moves between modes, which gestures change the
 * mode, and how a shake ends. Most cases put a hero into a World, call Init on the one shared
 * VekGameCamera and step frames; the pure rules in CameraRules are called directly. Init comes
 * first in each of them, because it sets target and mode anew. Input is fed before the frame that
 * is to react to it.
 */
#include <gtest/gtest.h>

#include "config/cfg.h"
#include "engine/draw/camera.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/widget.h"
#include "engine/world/collider.h"
#include "scene/shake_camera.h"
#include "scene/vek_game_camera.h"
#include "world.h"

namespace {

using Mode = VekGameCamera::CameraMode;

TEST(GameCamera, StandsAtItsTargetAtOnceAndGlidesBetweenModes) {
  World world;
  auto hero = Object::Make("hero");
  hero->SetPosition({10, 0, 5});
  auto& view = VekGameCamera::inst();
  view.Init(hero, Mode::Default);
  EXPECT_EQ(view.mDistance, CFG::CameraDistance);
  // The view stands half a unit above the hero's feet, and at once, without a glide.
  EXPECT_NEAR(Distance(view.object->Position(), {10, 0.5f, 5}), 0, 1e-3f);
  EXPECT_NEAR(view.object->Euler().y, 135, 0.01f);
  // The camera itself is half of CameraDistance away from the point it looks at, which must appear
  // in the middle of the picture.
  EXPECT_NEAR(Distance(view.mainCamera->object->Position(), view.object->Position()), CFG::CameraDistance / 2, 0.01f);
  auto middle = view.mainCamera->WorldToViewport({10, 0.5f, 5});
  EXPECT_NEAR(middle.x, 0.5f, 1e-3f);
  EXPECT_NEAR(middle.y, 0.5f, 1e-3f);

  view.SetCameraMode(Mode::Zoom);
  world.Frame();
  // After one frame the distance lies between both modes: it has begun to glide and has not jumped
  // to 18.
  EXPECT_LT(view.mDistance, CFG::CameraDistance);
  EXPECT_GT(view.mDistance, 18);
  world.Run(5);
  EXPECT_NEAR(view.mDistance, 18, 0.01f);
  EXPECT_NEAR(view.object->Euler().x, 25, 0.1f);

  hero->SetPosition({0, 0, 0});
  world.Frame();
  // Only changes of mode glide; a hero who is moved is followed within a frame.
  EXPECT_NEAR(Distance(view.object->Position(), {0, 0.5f, 0}), 0, 0.01f);
  Destroy(hero);
  world.Frame();
  // Without its target the view switches itself off.
  EXPECT_FALSE(view.IsEnabled());
}

TEST(GameCamera, OnlyAClearPinchOfTwoFingersChangesTheView) {
  // Each finger has its position and its last movement. In the second case b came from 100 to 110
  // while a stood still, so the gap grew by 10; in the last both moved by 50 and it stayed 100.
  struct {
    Vector2 a, da, b, db;
    int wanted;
  } cases[] = {
      {{0, 0}, {0, 0}, {100, 0}, {0, 0}, 0},    {{0, 0}, {0, 0}, {110, 0}, {10, 0}, 1},  // apart: nearer
      {{0, 0}, {0, 0}, {90, 0}, {-10, 0}, -1},                                           // together: farther
      {{0, 0}, {0, 0}, {101, 0}, {1, 0}, 0},                                             // hardly
      {{50, 0}, {50, 0}, {150, 0}, {50, 0}, 0},                                          // side by side
  };
  for (auto& c : cases) EXPECT_EQ(CameraRules::Pinch(c.a, c.da, c.b, c.db), c.wanted) << c.a.x << " " << c.b.x;

  World world;
  auto& view = VekGameCamera::inst();
  auto hero = Object::Make("hero");
  view.Init(hero, Mode::Default);
  InputDevice::FeedWheel(-1);
  world.Frame();
  EXPECT_EQ(view.cameraMode(), Mode::Zoom);
  // In Fixed mode the wheel must change nothing.
  view.Init(hero, Mode::Fixed);
  InputDevice::FeedWheel(1);
  world.Frame();
  EXPECT_EQ(view.cameraMode(), Mode::Fixed);
  view.Init(hero, Mode::Default);
  EXPECT_NEAR(view.widthOffset, -0.3f, 1e-6f);
}

TEST(GameCamera, AThumbOnAButtonAndOneOnTheWorldAreNoPinch) {
  World world;
  auto& view = VekGameCamera::inst();
  view.Init(Object::Make("hero"), Mode::Default);
  // Finger 1 moves 90 to the left while finger 2 rests, so the gap grows from about 345 to 434.
  // Both are lifted afterwards, so that the next call starts a new gesture.
  const auto spread = [&] {
    for (const auto& [phase, way] : {std::pair(TouchPhase::Began, 0.0f), {TouchPhase::Moved, 90.0f}}) {
      InputDevice::FeedTouch(1, phase, {300 - way, 300});
      InputDevice::FeedTouch(2, phase, {640, 360});
      world.Frame();
    }
    for (const int finger : {1, 2}) InputDevice::FeedTouch(finger, TouchPhase::Ended, {640, 360});
    world.Run(1);
    return view.cameraMode();
  };
  auto button = world.Make<Widget>("button", world.Make<DrawPanel>("screen")->object);
  button->object->Add<Collider>();
  EXPECT_EQ(spread(), Mode::Default);
  // The same gesture counts once the button is gone, so it was the button that prevented it.
  button->object->SetActive(false);
  EXPECT_EQ(spread(), Mode::Zoom);
}

TEST(GameCamera, ASlowPinchIsHeard) {
  World world;
  auto& view = VekGameCamera::inst();
  view.Init(Object::Make("hero"), Mode::Default);
  // One pixel a frame is too little for a pinch by itself, as the cases above show, so the
  // movement has to add up over frames.
  for (int way = 0; way <= 60; ++way) {
    const TouchPhase phase = way ? TouchPhase::Moved : TouchPhase::Began;
    InputDevice::FeedTouch(1, phase, {400 - static_cast<float>(way), 300});
    InputDevice::FeedTouch(2, phase, {800, 360});
    world.Frame();
    // Checked for the first 16 frames only; after that the pinch may have been recognised.
    EXPECT_TRUE(way > 15 || CameraRules::MayPinch()) << "nobody steers meanwhile";
  }
  EXPECT_EQ(view.cameraMode(), Mode::Zoom);
}

TEST(GameCamera, GlidesTheShorterWayRound) {
  // From 350 to 10 it is 20 forwards, so half way is 360, not wrapped to 0. A fraction above 1
  // stops at the target.
  EXPECT_FLOAT_EQ(CameraRules::Glide(350, 10, 0.5f), 360);
  EXPECT_FLOAT_EQ(CameraRules::Glide(10, 350, 0.5f), 0);
  EXPECT_FLOAT_EQ(CameraRules::Glide(7, 23, 2), 23);
}

TEST(GameCamera, AShakeSwingsBackAndForthAndEndsInPlace) {
  World world;
  auto& view = VekGameCamera::inst();
  view.Init(Object::Make("hero"), Mode::Default);
  auto shake = view.object->Get<ShakeCamera>();
  shake->ShakeMode = ShakeCamera::Mode::VER;
  shake->ShakeRange = 0.25f;
  shake->ShakeCnt = 3;
  shake->ShakeDelta = 0.1f;
  // The offsets have to be saved before the shake starts, as it must end exactly where it began.
  shake->SaveCameraInfo();
  shake->Enable = true;
  int turns = 0, frames = 0;
  for (float last = view.heightOffset; shake->Enable;) {
    world.Frame();
    if (view.heightOffset != last) ++turns;
    last = view.heightOffset;
    ASSERT_LT(++frames, 300);
  }
  // Three shakes change the height twice each, out and back.
  EXPECT_EQ(turns, 6);
  EXPECT_EQ(view.heightOffset, 0.5f);
  EXPECT_EQ(view.distance, CFG::CameraDistance);
}

}  // namespace

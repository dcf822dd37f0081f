// A frame with a finger on a long list: 500 rows that take touches, most of them out of sight.
#include <benchmark/benchmark.h>

#include "engine/controls/scroll_view.h"
#include "engine/core/frame.h"
#include "engine/core/object.h"
#include "engine/draw/camera.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/ui_root.h"
#include "engine/widgets/widget.h"
#include "engine/world/collider.h"

static void UiTouch(benchmark::State& state) {
  auto root = Object::Make("UI Root")->Add<UiRoot>();
  auto camera = Object::Make("Camera", root->object);
  auto lens = camera->Add<Camera>();
  lens->orthographic = true;
  // Lets the camera see what lies at its own depth, as the rows do.
  lens->near = -10;
  camera->Add<EventCamera>();
  auto panel = Object::Make("view", root->object)->Add<DrawPanel>();
  panel->SetClip({0, 0, 600, 600});
  panel->SetClipping(true);
  panel->object->Add<ScrollView>();
  for (int i = 0; i < 500; ++i) {
    auto row = Object::Make("row", panel->object);
    // The first six rows, from 250 down to -250, cover the 600 units of the view; the last lies at
    // -49,650.
    row->SetLocalPosition({0, 250.0f - 100 * static_cast<float>(i)});
    row->Add<Widget>()->SetSize(600, 100);
    row->Add<Collider>();
    row->Add<DragScroll>();
  }
  // The finger goes down once, before the loop, so each measured frame is part of one long drag.
  InputDevice::FeedTouch(0, TouchPhase::Began, {640, 360});
  float y = 360;
  for (auto _ : state) {
    // Moves in every frame: up by 1 to 700, then back to 20 in one jump.
    y = y < 700 ? y + 1 : 20;
    InputDevice::FeedTouch(0, TouchPhase::Moved, {640, y});
    RunFrame(1.0 / 30);
  }
  // Lifted before the rows go, so that no touch is left over for what runs next.
  InputDevice::FeedTouch(0, TouchPhase::Ended, {640, y});
  RunFrame(0);
  Destroy(root->object);
  RunFrame(0);
}
BENCHMARK(UiTouch)->Name("ui-touch")->Unit(benchmark::kMillisecond);

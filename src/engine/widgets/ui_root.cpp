/*
 * Ties UI units to the screen's height and keeps the cameras that serve widgets. Roots and event
 * cameras enter a static list when created and leave it when destroyed, so Current() gives the
 * newest root still there and All() the cameras by depth. A ViewportCamera works out its view anew
 * on each Follow() from its source and two corners.
 */
#include "engine/widgets/ui_root.h"

#include <algorithm>

#include "engine/core/describe.h"
#include "engine/draw/camera.h"
#include "engine/platform/window.h"

namespace engine {

DESCRIBE(UiRoot) { type.Property("manualHeight", &T::ManualHeight, &T::SetManualHeight); }
COMPONENT(EventCamera, eventMask, useMouse, useTouch)
COMPONENT(ViewportCamera, source, topLeft, bottomRight, fullSize)

// --- the root

static auto& Roots() {
  static std::vector<UiRoot*> roots;
  return roots;
}
base::Ptr<UiRoot> UiRoot::Current() { return Roots().empty() ? nullptr : Roots().back(); }
void UiRoot::Created() {
  Roots().push_back(this);
  Fit();
}
void UiRoot::Destroyed() { std::erase(Roots(), this); }
void UiRoot::SetManualHeight(int height) {
  m_manualHeight = std::max(1, height);
  Fit();
}
void UiRoot::Fit() {
  // With a manual height of 720 the scale is 2 / 720, so 720 units make 2 world units.
  if (object) object->SetLocalScale(2.0f / static_cast<float>(m_manualHeight));
}
Vector2 UiRoot::ScreenSize() const {
  auto height = static_cast<float>(m_manualHeight);
  return {height * static_cast<float>(Screen::Width()) / static_cast<float>(std::max(1, Screen::Height())), height};
}

Rect UiRoot::FreeArea() const {
  const Vector2 size = ScreenSize();
  return {notchLeft - size.x / 2, -size.y / 2, size.x - notchLeft - notchRight, size.y};
}

// --- its cameras

static auto& EventCameras() {
  static std::vector<EventCamera*> cameras;
  return cameras;
}
const std::vector<EventCamera*>& EventCamera::All() {
  auto& all = EventCameras();
  auto below = [](EventCamera* a, EventCamera* b) {
    auto x = a->Camera(), y = b->Camera();
    return (x ? x->depth : 0) < (y ? y->depth : 0);
  };
  // Depths can change without notice, so the order is checked on each call. The stable sort leaves
  // cameras of equal depth as they were; one without a camera counts as depth 0.
  if (!std::is_sorted(all.begin(), all.end(), below)) std::stable_sort(all.begin(), all.end(), below);
  return all;
}
void EventCamera::Created() { EventCameras().push_back(this); }
void EventCamera::Destroyed() { std::erase(EventCameras(), this); }
base::Ptr<engine::Camera> EventCamera::Camera() const { return object->Get<engine::Camera>(); }

void ViewportCamera::Created() { Follow(); }
void ViewportCamera::LateFrame() { Follow(); }
void ViewportCamera::Follow() {
  auto own = object->Get<Camera>();
  if (!own || !source || !topLeft || !bottomRight) return;
  Vector3 from = source->WorldToViewport(topLeft->Position()), to = source->WorldToViewport(bottomRight->Position());
  const Rect& all = source->area;
  own->area = {all.x + std::min(from.x, to.x) * all.width, all.y + std::min(from.y, to.y) * all.height,
               std::abs(to.x - from.x) * all.width, std::abs(to.y - from.y) * all.height};
  own->orthographic = source->orthographic;
  // With fullSize 1, a rectangle half as high as the source's view gets half its size, so things
  // look equally large in both; fullSize 2 shows them half as large.
  own->size = source->size * std::abs(to.y - from.y) * fullSize;
  own->target = source->target;
}

}  // namespace engine

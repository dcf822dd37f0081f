/*
 * Finds the object under a pixel that takes a touch. FindTouchTarget goes through the event
 * cameras from the last to the first, sends a ray from those that cover the pixel and keeps the
 * best collider hit, compared by IsAbove. A hit with a widget depth ends the search; one without
 * is held in reserve while the remaining cameras are tried. At program start a callback is
 * registered that gives colliders the size of their widget.
 */
#include "engine/controls/touch_target.h"

#include <algorithm>
#include <climits>

#include "engine/draw/camera.h"
#include "engine/platform/window.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/ui_root.h"
#include "engine/widgets/widget.h"
#include "engine/world/collider.h"

namespace engine {
namespace {
constexpr int kNoDepth = INT_MIN;

struct Candidate {
  Object* object = nullptr;
  DrawPanel* panel = nullptr;
  int depth = kNoDepth;  // of the widget
  float z = 0;
};

// A disabled panel still stands between its widgets and the world.
template <class T>
T* OnOrAbove(const Object& object) {
  return object.GetAbove<T>().Get();
}

// Depth-first order: −1 when a comes before b.
int TreeOrder(const Object& a, const Object& b) {
  // The paths run from the object up to its root, so their common part is at the back. Once it is
  // removed, the index of the two backs decides. A path that has become empty belongs to an
  // ancestor of the other object, and the ancestor comes first.
  std::vector<const Object*> pathA, pathB;
  for (const Object* o = &a; o; o = o->Parent().Get()) pathA.push_back(o);
  for (const Object* o = &b; o; o = o->Parent().Get()) pathB.push_back(o);
  while (!pathA.empty() && !pathB.empty() && pathA.back() == pathB.back()) {
    pathA.pop_back();
    pathB.pop_back();
  }
  if (pathA.empty() || pathB.empty()) return pathA.empty() ? -1 : 1;
  return pathA.back()->Index() < pathB.back()->Index() ? -1 : 1;
}

bool IsAbove(const Candidate& a, const Candidate& b) {
  constexpr float kSame = 1e-5f;  // far less than a UI unit
  // Something with a widget depth beats something without, before panels are compared.
  if ((a.depth == kNoDepth) != (b.depth == kNoDepth)) return b.depth == kNoDepth;
  // Between different panels the widgets' depths don't count: depth 5 in the lower panel loses to
  // depth 1 in the higher. Having no panel loses to having one.
  if (a.panel != b.panel) return !b.panel || (a.panel && b.panel->IsBelow(*a.panel));
  if (a.depth != b.depth) return a.depth > b.depth;
  if (std::abs(a.z - b.z) > kSame) return a.z < b.z;
  return TreeOrder(*a.object, *b.object) > 0;
}

// Whether something above it in the tree is fully transparent: then it takes no touches. Its own alpha doesn't matter.
bool HiddenFromAbove(const Object& object) {
  for (auto o = object.Parent(); o; o = o->Parent()) {
    // The nearest widget or panel decides; those further up aren't asked.
    if (auto widget = o->Get<Widget>()) return widget->FinalAlpha() == 0;
    if (auto panel = o->Get<DrawPanel>()) return panel->FinalAlpha() == 0;
  }
  return false;
}

int DepthOf(const Object& object) {
  if (auto widget = object.Get<Widget>()) return widget->Depth();
  int lowest = kNoDepth;
  // An object without a widget of its own ranks by the lowest enabled widget below it: with depths
  // 7 and 3 it counts as 3. If there is none, it stays at kNoDepth and ranks behind whatever has a
  // depth.
  for (auto& widget : object.AllBelow<Widget>())
    if (widget->IsEnabled()) lowest = lowest == kNoDepth ? widget->Depth() : std::min(lowest, widget->Depth());
  return lowest;
}

bool Covers(const Camera& camera, Vector2 pixel) {
  float width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
  // The camera's area is in fractions of the screen: 0.5 of a width of 800 becomes 400 pixels.
  Rect area{camera.area.x * width, camera.area.y * height, camera.area.width * width, camera.area.height * height};
  return area.Contains(pixel);
}
}  // namespace

// A collider on a widget is as large as the widget.
[[maybe_unused]] static const bool follow = [] {
  Collider::FollowWidgets([](const Object& object) {
    Bounds box;
    if (auto widget = object.Get<Widget>()) {
      Rect area = widget->Area();
      box.Add({area.x, area.y});
      box.Add({area.Right(), area.Top()});
    }
    return box;
  });
  return true;
}();

TouchTarget FindTouchTarget(Vector2 pixel, int layerMask, TouchKind kind, const Object* through) {
  TouchTarget last;  // gets a touch only when nothing else does
  const auto& cameras = EventCamera::All();
  for (std::size_t i = cameras.size(); i-- > 0;) {
    EventCamera& events = *cameras[i];
    auto camera = events.Camera();
    if (!camera || !events.IsActive() || !camera->IsActive() || !Covers(*camera, pixel)) continue;
    // TouchKind::Any passes whatever the two switches say.
    if (kind == TouchKind::Mouse ? !events.useMouse : kind == TouchKind::Finger && !events.useTouch) continue;
    int layers = layerMask ? layerMask : events.eventMask;
    if (layers == -1) layers = camera->mask;  // every layer that can be seen there

    Ray ray = camera->ScreenRay(pixel);
    Candidate best;
    for (Collider* collider : Collider::All()) {
      Object& object = *collider->object;
      // The shift binds tighter than &, so this tests the bit of the object's layer: layer 3
      // passes with a mask of 8.
      if (&object == through || !(layers >> object.Layer() & 1)) continue;
      auto distance = collider->Hit(ray, 1e30f);
      if (!distance) continue;
      if (auto widget = object.Get<Widget>(); widget && !widget->IsEnabled()) continue;
      Candidate one{&object, OnOrAbove<DrawPanel>(object), kNoDepth, object.Position().z};
      // Asked for the point that was hit, not for the whole object, so a collider that reaches
      // beyond what its panel shows takes no touch out there.
      if (one.panel && !one.panel->Shows(ray.At(*distance))) continue;
      if (HiddenFromAbove(object)) continue;
      one.depth = DepthOf(object);
      if (!best.object || IsAbove(one, best)) best = one;
    }
    if (!best.object) continue;
    if (best.depth != kNoDepth) return {best.object, camera};
    // The first such hit comes from the latest camera, so hits of earlier cameras don't replace
    // it.
    if (!last.object) last = {best.object, camera};
  }
  return last;
}

}  // namespace engine

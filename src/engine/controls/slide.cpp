#include "engine/controls/slide.h"

#include <algorithm>

#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/controls/touch_target.h"
#include "engine/core/frame.h"
#include "engine/draw/camera.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/widget.h"
#include "engine/world/collider.h"

namespace engine {
namespace {

// Seconds until one can have seen that it has slid, and between two taps without a look.
constexpr float kToLook = 0.6f, kQuick = 0.5f;

struct Slide {
  base::Ref<DrawPanel> list;
  Slides::Rows before, now;  // before: as it was seen last
  double began = 0;
  bool IsOver() const { return !list || (Time::Real() - began > kToLook && Taps::Pause() > kQuick); }
} g_slide;

Rect PixelsOf(const Object& row) {
  const auto camera = Pointer::Camera();
  const Rect area = row.Get<Widget>()->Area();
  const Vector2 low = camera->WorldToScreen(row.ToWorld({area.x, area.y, 0})).XY();
  const Vector2 high = camera->WorldToScreen(row.ToWorld({area.Right(), area.Top(), 0})).XY();
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

Slides::Row::Row(std::uint64_t shown, Object& itsObject) : what(shown), object(&itsObject), area(PixelsOf(itsObject)) {}

void Slides::Begin(Rows before, Rows now) {
  constexpr float Glance = 0.25f;
  const auto list = now.empty() ? nullptr : now[0].object->GetAbove<DrawPanel>();
  const auto screen = list ? list->object->GetAbove<NewOnScreen>() : nullptr;
  if (!screen || screen->PageSeen() < Glance || before == now) return;
  const bool goesOn = !g_slide.IsOver() && g_slide.list == list;  // by what was seen first
  g_slide = {list, goesOn ? std::move(g_slide.before) : std::move(before), std::move(now), Time::Real()};
}

base::Ptr<Object> Slides::MeantAt(Vector2 position, base::Ptr<Object> there) {
  if (!there || g_slide.IsOver()) return there;
  const Object& list = *g_slide.list->object;
  const bool isCovered = there->GetAbove<NewOnScreen>() != list.GetAbove<NewOnScreen>();
  if (isCovered || !g_slide.list->Shows(list.ToWorld(Pointer::LocalPoint(list, position)))) return there;
  const auto lay = std::ranges::find_if(g_slide.before, [&](auto& row) { return row.area.Contains(position); });
  if (lay == g_slide.before.end()) return there;
  const auto meant = std::ranges::find(g_slide.now, lay->what, &Row::what);
  if (meant == g_slide.now.end() || !meant->object) {
    g_slide = {};  // who taps where something has gone goes by what there is
    return there;
  }
  const Rect area = PixelsOf(*meant->object);
  const Vector2 way{area.x - lay->area.x, area.y - lay->area.y};
  const auto part = FindTouchTarget(position + way, 0, TouchKind::Any).object;
  return part && part->IsBelow(*meant->object) ? part : meant->object.Get();  // it may lie out of sight
}

}  // namespace engine

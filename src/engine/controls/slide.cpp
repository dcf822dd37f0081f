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

constexpr double kToLook = 0.6;  // seconds. Who taps on sooner goes by what it saw first

struct Slide {
  base::Ref<DrawPanel> list;
  Slides::Rows before, now;  // before: as it was seen last
  double end = 0, page = 0;
  bool IsOver() const { return Time::Real() > end || !list || list->object->GetAbove<NewOnScreen>()->Page() != page; }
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
  if (!g_slide.IsOver() && g_slide.list == list) before = std::move(g_slide.before);
  g_slide = {list, std::move(before), std::move(now), Time::Real() + kToLook, screen->Page()};
}

base::Ptr<Object> Slides::MeantAt(Vector2 position, base::Ptr<Object> there) {
  if (!there || g_slide.IsOver()) return there;
  const Object& list = *g_slide.list->object;
  const bool isCovered = there->GetAbove<NewOnScreen>() != list.GetAbove<NewOnScreen>();
  if (isCovered || !g_slide.list->Shows(list.ToWorld(Pointer::LocalPoint(list, position)))) return there;
  g_slide.end = std::max(g_slide.end, Time::Real() + kToLook);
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
  if (part && part->IsBelow(*meant->object)) return part;
  return meant->object->Get<Collider>() ? meant->object.Get() : there;  // it lies out of sight
}

}  // namespace engine

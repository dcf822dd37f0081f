/*
 * Redirects a press to the row that lay under the finger before its list changed. Rows taken with
 * RowsOf before the change go to Begin after it, which keeps them for 0.3 seconds if the list now
 * shows something else. Within that time MeantAt finds the old row at the pressed position, picks
 * its like among the present rows and returns what lies at the same spot of that one.
 */
#include "engine/controls/slide.h"

#include <algorithm>

#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/controls/touch_target.h"
#include "engine/core/frame.h"
#include "engine/draw/camera.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/collider.h"

namespace engine::Slide {
namespace {

struct {
  base::Ref<Object> list;
  std::vector<Row> before;
  double end = 0;
  // Also true without a list, so MeantAt may dereference `list` once this is false.
  bool IsOver() const { return !list || Time::Real() > end; }
} g_latest;

Rect PixelsOf(const Object& row) {
  const auto camera = Pointer::Camera();
  const Rect area = row.Get<Widget>()->Area();
  const Vector2 low = camera->WorldToScreen(row.ToWorld({area.x, area.y, 0})).XY();
  const Vector2 high = camera->WorldToScreen(row.ToWorld({area.Right(), area.Top(), 0})).XY();
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

std::vector<Row> RowsOf(const Object& list) {
  constexpr float Glance = 0.25f;
  const auto screen = list.ActiveInScene() ? list.GetAbove<NewOnScreen>() : nullptr;
  std::vector<Row> rows;
  if (!screen || screen->PageSeen() < Glance) return rows;
  for (Object* row : list.Children()) {
    if (!row->Active() || !row->Get<Widget>()) continue;
    std::string look;
    for (auto& label : row->AllBelow<Label>()) look += label->Text() + '\n';
    for (auto& sprite : row->AllBelow<Sprite>()) look += sprite->SpriteName() + '\n';
    rows.push_back({row, std::move(look), PixelsOf(*row)});
  }
  return rows;
}

void Begin(Object& list, std::vector<Row> before) {
  constexpr double ToSeeIt = 0.3;  // seconds
  if (before.empty() || before == RowsOf(list)) return;
  // A second change within the time keeps the rows from before the first one, and the time starts
  // anew.
  if (g_latest.list == &list && !g_latest.IsOver()) before = std::move(g_latest.before);
  g_latest = {&list, std::move(before), Time::Real() + ToSeeIt};
}

base::Ptr<Object> MeantAt(Vector2 position, base::Ptr<Object> there) {
  if (!there || g_latest.IsOver() || !there->IsBelow(*g_latest.list)) return there;
  const auto lay = std::ranges::find_if(g_latest.before, [&](auto& row) { return row.area.Contains(position); });
  if (lay == g_latest.before.end()) return there;
  auto rows = RowsOf(*g_latest.list);
  std::erase_if(rows, [&](auto& row) { return row.look != lay->look; });
  const auto wayTo = [&](const Row& row) { return Vector2(row.area.x - lay->area.x, row.area.y - lay->area.y); };
  // Several rows may look alike: the one nearest to the old place counts.
  const auto meant = std::ranges::min_element(rows, {}, [&](auto& row) { return wayTo(row).Length(); });
  if (meant == rows.end()) return there;
  // The press moves along with its row: if that went from y = 100 to 180, a press at 110 looks for
  // a part at 190.
  const auto part = FindTouchTarget(position + wayTo(*meant), 0, TouchKind::Any).object;
  if (part && part->IsBelow(*meant->object)) return part;
  return meant->object->Get<Collider>() ? meant->object.Get() : there;  // the row lies out of sight
}

}  // namespace engine::Slide

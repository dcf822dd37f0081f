/*
 * Finds out which places on the screen lie under parts of the HUD. Parts enter and leave a shared
 * list as they are enabled and disabled, and AreaOver turns that list into rectangles that all
 * queries of a frame share.
 */
#include "hud/hides_names.h"

#include <algorithm>
#include <vector>

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/widget.h"

COMPONENT(HidesNames, room)

static std::vector<const HidesNames*> shownHiders;

void HidesNames::Enabled() { shownHiders.push_back(this); }
void HidesNames::Disabled() { std::erase(shownHiders, this); }

namespace {
struct HiddenArea {
  Vector2 from, to;
};

bool IsScrolledAway(const Object& part) {
  const auto widget = part.Get<Widget>();
  const auto panel = widget ? widget->Panel() : nullptr;
  return panel && !panel->Shows(part.Position());
}

Rect Covered(const HidesNames& hider) {
  // Without a given width the widget's own area counts.
  const auto [width, height] = hider.room;
  return width > 0 ? Rect{-width / 2, -height / 2, width, height} : hider.object->Get<Widget>()->Area();
}

const HiddenArea* AreaOver(Vector2 place) {
  static std::vector<HiddenArea> areas;  // measured once a frame, for all names
  static auto frame = Time::FrameCount() - 1;
  // The counter starts one frame behind, so the very first query measures too.
  if (std::exchange(frame, Time::FrameCount()) != Time::FrameCount()) {
    // Areas grow by half a name on each side, so testing a name's middle is enough.
    constexpr Vector2 HalfAName{32, 8};
    areas.clear();
    for (auto* hider : shownHiders) {
      if (IsScrolledAway(*hider->object)) continue;
      const Rect covered = Covered(*hider);
      const Vector3 from{covered.x - HalfAName.x, covered.y - HalfAName.y, 0};
      const Vector3 to{covered.Right() + HalfAName.x, covered.Top() + HalfAName.y, 0};
      areas.push_back({hider->object->ToWorld(from).XY(), hider->object->ToWorld(to).XY()});
    }
  }
  const auto found = std::ranges::find_if(areas, [&](const HiddenArea& area) {
    return place.x > area.from.x && place.x < area.to.x && place.y > area.from.y && place.y < area.to.y;
  });
  return found == areas.end() ? nullptr : &*found;
}
}  // namespace

bool HidesNames::Covers(Vector2 place) { return AreaOver(place) != nullptr; }

// The lower edge itself counts as free, so each step leaves the area it was in, and the loop goes
// on only if another lies there.
Vector2 HidesNames::FreeBelow(Vector2 place) {
  while (auto* area = AreaOver(place)) place.y = area->from.y;
  return place;
}

void HidesNames::BringOut(Object& thing, float height) {
  const Vector3 top = thing.ToWorld({0, height, 0}), foot = thing.Position();
  // With the top at 100 and the free place at 80, the thing moves down by 20.
  const float down = top.y - FreeBelow((Covers(foot.XY()) ? foot : top).XY()).y;  // or it would cross a part on its way
  thing.SetPosition(thing.Position() - Vector3{0, down, 0});
}

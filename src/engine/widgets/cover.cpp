/*
 * Finds the biggest rectangle of the screen that one opaque widget hides. Covers stand in a shared
 * list while they are enabled; Largest asks each of them for its present rectangle through Now and
 * compares the areas. Nothing is kept between calls, so moves and fades count at once.
 */
#include "engine/widgets/cover.h"

#include "engine/core/describe.h"
#include "engine/core/object.h"
#include "engine/draw/camera.h"
#include "engine/draw/canvas.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/widget.h"

namespace engine {
namespace {
std::vector<const Cover*>& Active() {
  static auto* all = new std::vector<const Cover*>;
  return *all;
}
// The camera that draws the widgets of a layer on the screen.
const Camera* CameraOf(int layer) {
  for (const Camera* c : Camera::InOrder())
    if (c->orthographic && !c->target && c->IsActive() && c->mask >> layer & 1) return c;
  return nullptr;
}
}  // namespace

void Cover::Enabled() { Active().push_back(this); }
void Cover::Disabled() { std::erase(Active(), this); }

// Empty while the cover fades or is turned.
std::optional<Cover::Hidden> Cover::Now() const {
  auto widget = object->Get<Widget>();
  auto* camera = CameraOf(object->Layer());
  if (!widget || !widget->IsActive() || !widget->Panel() || !camera || widget->FinalAlpha() < 0.999f)
    return std::nullopt;
  const Rect area = widget->Area();
  const Matrix& place = object->World();
  const auto pixel = [&](float x, float y) { return camera->WorldToScreen(place.Point({x, y, 0})); };
  const Vector3 low = pixel(area.x + inset, area.y + inset), high = pixel(area.Right() - inset, area.Top() - inset);
  const Vector3 corner = pixel(area.Right() - inset, area.y + inset);
  // On an upright widget the lower right corner shares its x with the upper right and its y with
  // the lower left. More than half a pixel off means it is turned, and a rectangle would claim too
  // much.
  if (std::abs(corner.x - high.x) > 0.5f || std::abs(corner.y - low.y) > 0.5f) return std::nullopt;
  // Rounded inwards, so that pixels covered only in part don't count: 10.3 to 50.7 becomes 11 to
  // 50, a width of 39.
  const float x = std::ceil(low.x), y = std::ceil(low.y);
  const Rect pixels{x, y, std::floor(high.x) - x, std::floor(high.y) - y};
  if (pixels.width <= 0 || pixels.height <= 0) return std::nullopt;
  return Hidden{pixels, widget, camera};
}
std::optional<Cover::Hidden> Cover::Largest() {
  std::optional<Hidden> largest;
  for (auto* cover : Active()) {
    auto hidden = cover->Now();
    if (!hidden) continue;
    // The first one found always wins, by the 1. The panels are compared only at equal areas, when
    // there is a largest to read.
    const float more = largest ? AreaOf(hidden->pixels) - AreaOf(largest->pixels) : 1;
    if (more > 0 || (more == 0 && largest->by->Panel()->IsBelow(*hidden->by->Panel()))) largest = hidden;
  }
  return largest;
}

COMPONENT(Cover, inset)

}  // namespace engine

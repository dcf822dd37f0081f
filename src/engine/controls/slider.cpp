/*
 * Turns touches into a value from 0 to 1 and shows it as a bar or as the place of a handle. Each
 * change goes through SetValue, which rounds, redraws with the virtual Show, calls ValueChanged
 * and runs the change event last. A scroll bar passes its value on to the view in ValueChanged,
 * and SetPart gives its handle a length. Nothing is drawn while `full` is empty.
 */
#include "engine/controls/slider.h"

#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/sprite.h"

namespace engine {

// The widget stays where it is; its object goes to the new pivot.
static void ChangePivot(Widget& widget, Pivot pivot) {
  Object& o = *widget.object;
  Vector3 middle = o.ToWorld(widget.Area().Centre());
  widget.SetPivot(pivot);
  // A new pivot shifts the area relative to the object, so the object moves back by as much as the
  // centre went, in world coordinates.
  o.SetPosition(o.Position() + middle - o.ToWorld(widget.Area().Centre()));
}

void Slider::Created() {
  if (!change) change.BindOperation(*this, changeOperation);
  if (!foreground) return;
  auto* sprite = dynamic_cast<Sprite*>(foreground.Get());
  if (!sprite || sprite->Kind() != SpriteKind::Filled) {
    // The foreground grows away from the side where the bar begins.
    constexpr Pivot kBegin[] = {Pivot::Left, Pivot::Right, Pivot::Bottom, Pivot::Top};
    ChangePivot(*foreground, kBegin[static_cast<std::size_t>(direction)]);
  }
  if (full == Rect()) full = foreground->Area();  // a copy has the original's value
  Show();
}
void Slider::SetValue(float value) {
  value = value > 0 ? std::min(value, 1.0f) : 0;  // not-a-number becomes 0
  // With 5 steps, 0.6 * 4 = 2.4 rounds to 2, which gives 0.5.
  if (steps > 1) value = std::round(value * static_cast<float>(steps - 1)) / static_cast<float>(steps - 1);
  // A drag within one step ends here, without an event.
  if (m_value == value) return;
  m_value = value;
  Show();
  ValueChanged();
  // The event may set another slider; putting `before` back keeps `current` right for the outer
  // event.
  auto before = std::exchange(current, this);
  change(object);
  current = before;
}

void Slider::Show() {
  if (!foreground || full == Rect()) return;
  auto* sprite = dynamic_cast<Sprite*>(foreground.Get());
  if (sprite && sprite->Kind() == SpriteKind::Filled) {
    sprite->SetFillAmount(m_value);
  } else {
    int length = static_cast<int>(std::lround((Vertical() ? full.height : full.width) * m_value));
    if (Vertical()) foreground->SetHeight(length);
    else foreground->SetWidth(length);
  }
  if (!thumb) return;
  float along = Backwards() ? 1 - m_value : m_value;
  Vector2 centre = full.Centre();
  Vector3 place =
      Vertical() ? Vector3(centre.x, full.y + full.height * along) : Vector3(full.x + full.width * along, centre.y);
  Vector3 now = thumb->LocalPosition(), local = thumb->Parent()->ToLocal(foreground->object->ToWorld(place));
  thumb->SetLocalPosition({local.x, local.y, now.z});
}

float Slider::PlaceUnderTouch() const {
  if (!foreground || full == Rect()) return m_value;
  Vector3 point = Pointer::LocalPoint(*foreground->object, Pointer::Touch().position);
  float along = Vertical() ? (point.y - full.y) / full.height : (point.x - full.x) / full.width;
  return Backwards() ? 1 - along : along;
}
void Slider::FollowTouch() { SetValue(PlaceUnderTouch()); }
void Slider::Pressed(bool down) {
  if (down) FollowTouch();
}
void Slider::Dragged(Vector2) { FollowTouch(); }

// --- scroll bar

void ScrollBar::Created() {
  // This may move the handle's object to another pivot, so m_place is read after it. Until m_made
  // is set, Show doesn't move the handle and the view hears nothing.
  Slider::Created();
  if (foreground) m_place = foreground->object->LocalPosition();
  m_made = true;
  if (!view) return;
  (Vertical() ? view->verticalBar : view->horizontalBar) = this;
}
void ScrollBar::SetPart(float part) {
  part = std::clamp(part, 0.05f, 1.0f);
  if (m_part == part) return;
  m_part = part;
  Show();
}
void ScrollBar::Show() {
  if (!foreground || full == Rect()) return;
  float track = Vertical() ? full.height : full.width, length = track * m_part;
  int size = static_cast<int>(std::lround(length));
  if (Vertical()) foreground->SetHeight(size);
  else foreground->SetWidth(size);
  // The handle travels only over the rest of the track: on 200 units with a part of 0.25 it is 50
  // long, and lies 75 from its start at 0.5.
  float way = (track - length) * Value() * (Backwards() ? -1.0f : 1.0f);
  if (!m_made) return;
  foreground->object->SetLocalPosition(m_place + (Vertical() ? Vector3(0, way) : Vector3(way, 0)));
}
void ScrollBar::Pressed(bool down) {
  if (!down) return;
  float place = PlaceUnderTouch(), begin = Value() * (1 - m_part);
  // Where the finger holds the handle, as a part of the track. With a part of 0.2 at value 0.5 the
  // handle begins at 0.4, so a press at 0.45 grips it at 0.05 and moves nothing. A press beside it
  // grips the middle.
  m_grip = place >= begin && place <= begin + m_part ? place - begin : m_part / 2;
  FollowGrip();
}
void ScrollBar::Dragged(Vector2) { FollowGrip(); }
void ScrollBar::FollowGrip() {
  // A handle as long as the track has no way to go, and would divide by zero.
  if (m_part < 1) SetValue((PlaceUnderTouch() - m_grip) / (1 - m_part));
}
void ScrollBar::ValueChanged() {
  if (view && m_made) view->SetPart(Vertical(), Value());
}

DESCRIBE(Slider) {
  type.Member("direction", &T::direction).Member("foreground", &T::foreground).Member("thumb", &T::thumb);
  type.Member("steps", &T::steps).Member("change", &T::changeOperation);
  type.Member("full", &T::full);
  type.Property("value", &T::Value, &T::SetValue);
}
COMPONENT(ScrollBar, view)

}  // namespace engine

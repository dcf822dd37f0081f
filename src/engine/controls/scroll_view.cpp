/*
 * Scrolls contents behind a clipped panel by finger, wheel, bar or spring. MoveBy shifts the
 * object and takes the same amount off the clip offset, so the window stays put while the contents
 * travel. Overshoot tells how far the contents are from a proper resting place, and dragging,
 * gliding and the wheel use it to stop or to return. DragScroll passes the touches of a cell to
 * the nearest enabled view above it, and CentreOnChild answers the end of a drag by gliding to the
 * nearest child.
 */
#include "engine/controls/scroll_view.h"

#include "engine/controls/drag_item.h"
#include "engine/controls/events.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/spring.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/widget.h"

namespace engine {
namespace {
constexpr float kNothing = 0.01f;  // UI units

// How far contents from low to high must move so that they fill the view, or stand at its start when they are shorter.
// The start is at the high end for rows from top to bottom.
float Correction(float low, float high, float viewLow, float viewHigh, bool startsHigh) {
  if (high - low <= viewHigh - viewLow + kNothing) return startsHigh ? viewHigh - high : viewLow - low;
  // Contents from -300 to 90 in a view from -100 to 100 leave a gap of 10 at the high end, so the
  // result is 10. Contents that reach over both ends need 0.
  if (low > viewLow) return viewLow - low;
  return high < viewHigh ? viewHigh - high : 0;
}
}  // namespace

DrawPanel& ScrollView::Panel() const {
  if (!m_panel) m_panel = object->GetOrAdd<DrawPanel>();
  return *m_panel;
}
void ScrollView::Created() {
  if (verticalBar) verticalBar->view = this;
  if (horizontalBar) horizontalBar->view = this;
  object->GetOrAdd<ListGround>();
}
void ScrollView::Disabled() {
  m_speed = {};
  // A drag cut off here raises no dragFinished, as EndDrag then finds nothing to end.
  m_dragging = false;
}

Bounds ScrollView::Contents() const { return Widget::Bounds(object); }

Vector2 ScrollView::Overshoot(Vector2 moved) const {
  Bounds box = Contents();
  if (box.Empty()) {  // no contents: back to the template's position
    // MoveBy subtracts each move from the offset, so the offset is itself the way back: after a
    // move of 30 it is -30.
    Vector2 offset = Panel().ClipOffset();
    return offset - moved;
  }
  // x and y are the middle of the clip, z and w its full width and height.
  Vector4 clip = Panel().FinalClip();
  Vector2 correction;
  if (movement != ScrollMovement::Vertical)
    correction.x =
        Correction(box.low.x + moved.x, box.high.x + moved.x, clip.x - clip.z / 2, clip.x + clip.z / 2, false);
  if (movement != ScrollMovement::Horizontal)
    correction.y =
        Correction(box.low.y + moved.y, box.high.y + moved.y, clip.y - clip.w / 2, clip.y + clip.w / 2, true);
  return correction;
}

bool ScrollView::CanScroll() const {
  const Vector4 clip = Panel().FinalClip();
  const Vector3 size = Contents().Size();
  return (movement != ScrollMovement::Horizontal && size.y > clip.w + kNothing) ||
         (movement != ScrollMovement::Vertical && size.x > clip.z + kNothing);
}

void ScrollView::MoveBy(Vector2 delta) {
  if (delta == Vector2()) return;
  object->SetLocalPosition(object->LocalPosition() + Vector3(delta));
  Panel().SetClipOffset(Panel().ClipOffset() - delta);
  UpdateBars();
}
// Clears the offset instead of shifting it, so place must be the position that belongs to an
// unscrolled view.
void ScrollView::PutBack(Vector3 place) {
  object->SetLocalPosition(place);
  Panel().SetClipOffset({});
}

void ScrollView::Reset() {
  StopGliding();
  Bounds box = Contents();
  if (box.Empty()) return MoveBy(Overshoot());
  Vector4 clip = Panel().FinalClip();
  // Left edge to left edge and top to top, for long contents too; Overshoot would leave those
  // alone anywhere between their ends.
  Vector2 way{clip.x - clip.z / 2 - box.low.x, clip.y + clip.w / 2 - box.high.y};
  if (movement == ScrollMovement::Vertical) way.x = 0;
  if (movement == ScrollMovement::Horizontal) way.y = 0;
  MoveBy(way);
  // MoveBy returns early when there is no way to go, but the contents may have another size now,
  // so the bars are told in any case.
  UpdateBars();
}
void ScrollView::Scroll(float amount) {
  StopGliding();
  float way = amount * wheelStep;
  Vector2 delta = movement == ScrollMovement::Horizontal ? Vector2{way, 0} : Vector2{0, -way};
  // Overshoot takes back what goes too far: with 30 left and a step of 50 it gives -20, and the
  // contents move 30.
  MoveBy(delta + Overshoot(delta));
}

// --- bars

void ScrollView::UpdateBars() {
  if (m_tellingBars || (!verticalBar && !horizontalBar)) return;
  // While this is set SetPart does nothing, so a bar that answers its new value with SetPart can't
  // move the contents.
  m_tellingBars = true;
  Bounds box = Contents();
  Vector4 clip = Panel().FinalClip();
  auto tell = [](ScrollBar& bar, float low, float high, float viewLow, float viewHigh, bool startsHigh) {
    // Rows 500 long in a view of 200 give a part of 0.4 and a way of 300; with their top 75 above
    // the view's, the value is 0.25.
    float length = high - low, view = viewHigh - viewLow, way = length - view;
    bar.SetPart(length > 0 ? view / length : 1);
    bar.SetValue(way <= kNothing ? 0 : startsHigh ? (high - viewHigh) / way : (viewLow - low) / way);
  };
  if (verticalBar) tell(*verticalBar, box.low.y, box.high.y, clip.y - clip.w / 2, clip.y + clip.w / 2, true);
  if (horizontalBar) tell(*horizontalBar, box.low.x, box.high.x, clip.x - clip.z / 2, clip.x + clip.z / 2, false);
  m_tellingBars = false;
}
void ScrollView::SetPart(bool vertical, float part) {
  if (m_tellingBars) return;
  m_speed = {};
  Bounds box = Contents();
  Vector4 clip = Panel().FinalClip();
  // Keeps MoveBy from writing a value back to the bar that is setting the position.
  m_tellingBars = true;
  if (vertical) {
    float way = std::max(0.0f, box.Size().y - clip.w);
    // The reverse of the value in UpdateBars: 0 puts top to top, and 0.5 of a hidden 300 puts the
    // contents' top 150 above the view's.
    MoveBy({0, clip.y + clip.w / 2 - box.high.y + way * part});
  } else {
    float way = std::max(0.0f, box.Size().x - clip.z);
    MoveBy({clip.x - clip.z / 2 - box.low.x - way * part, 0});
  }
  m_tellingBars = false;
}

// --- touches

bool ScrollView::Gliding() const {
  // Counts only a running spring; the free run after a drag lives in m_speed.
  auto spring = object->Get<Spring>();
  return spring && spring->IsActive();
}
void ScrollView::StopGliding() {
  m_speed = {};
  if (auto spring = object->Get<Spring>()) spring->SetEnabled(false);
}
void ScrollView::Hold() {
  // A finger that comes down stops a spring, and m_held remembers it so that LetGo can start it
  // again. If a drag follows, StartDrag drops that memory. A free run is not resumed.
  m_held = Gliding();
  StopGliding();
}
void ScrollView::LetGo() {
  if (!std::exchange(m_held, false) || m_dragging) return;
  if (auto spring = object->Get<Spring>()) spring->SetEnabled(true);
}
void ScrollView::StartDrag() {
  if (!IsActive()) return;
  StopGliding();
  m_held = false;
  m_dragging = true;
  dragStarted();
}
void ScrollView::Drag(Vector2 pixels) {
  if (!IsActive()) return;
  if (!m_dragging) StartDrag();
  auto parent = object->Parent();
  Vector2 position = Pointer::Touch().position;
  // Two screen points are compared in the parent's coordinates, since the parent stays still while
  // MoveBy shifts the object.
  Vector2 delta = (Pointer::LocalPoint(*parent, position) - Pointer::LocalPoint(*parent, position - pixels)).XY();
  if (movement == ScrollMovement::Vertical) delta.x = 0;
  if (movement == ScrollMovement::Horizontal) delta.y = 0;
  // The lower bound keeps a frame of no length from dividing by zero.
  float seconds = std::max(0.001f, Time::RealFrame());
  // Smooths the speed, so one jerky frame counts less: from rest, a steady 1000 gives 600 and then
  // 840.
  m_speed = Lerp(m_speed, delta / seconds, 0.6f);
  m_lastDrag = Time::FrameCount();

  Vector2 before = Overshoot(), after = Overshoot(delta);
  if (!elastic) {
    // Stops the contents exactly at the end.
    delta += after;
  } else {  // past an end the contents follow at half the speed
    // Only a move that leads further out is slowed; the way back keeps its full speed.
    if (std::abs(after.x) > kNothing && std::abs(after.x) > std::abs(before.x)) delta.x /= 2;
    if (std::abs(after.y) > kNothing && std::abs(after.y) > std::abs(before.y)) delta.y /= 2;
  }
  MoveBy(delta);
}
void ScrollView::EndDrag() {
  if (!std::exchange(m_dragging, false)) return;
  // Comes before the test of the speed: a spring started here makes Gliding true, and the leftover
  // speed is dropped instead of working against it.
  SpringBack();
  bool rested = Time::FrameCount() > m_lastDrag + 1;  // the finger lay still before it left
  if (momentum && !rested && m_speed.Length() > 100 && !Gliding()) Wake();
  else m_speed = {};
  dragFinished();
}
void ScrollView::SpringBack() {
  Vector2 back = Overshoot();
  if (back.Length() > kNothing) Spring::Begin(object, object->LocalPosition() + Vector3(back), 13);
}
void ScrollView::TurnWheel(float notches) {
  if (m_dragging) return;
  auto spring = object->Get<Spring>();
  // What a running spring still has to go is added, so quick notches add up: 40 left and a step of
  // 50 aim 90 further, cut at the ends by Overshoot.
  Vector2 going = Gliding() ? (spring->target - object->LocalPosition()).XY() : Vector2();
  float way = notches * wheelStep;
  going += movement == ScrollMovement::Horizontal ? Vector2{way, 0} : Vector2{0, -way};
  m_speed = {};
  Spring::Begin(object, object->LocalPosition() + Vector3(going + Overshoot(going)), 16);
}

// Glides on after a quick drag, ever slower.
bool ScrollView::Step() {
  // True means that the glide goes on. It gives way to a drag or a spring, and ends below 20 units
  // a second.
  if (m_dragging || m_speed.Length() < 20 || Gliding()) return false;
  float seconds = Time::RealFrame();
  MoveBy(m_speed * seconds);
  // Based on the frame's time, so long and short frames brake alike; after a second about 2% of
  // the speed is left.
  m_speed = m_speed * std::exp(-4 * seconds);
  if (Overshoot().Length() <= kNothing) return true;
  m_speed = {};
  SpringBack();
  return false;
}

// --- between the cells

Bounds ListGround::Box() const {
  // Covers the window of the panel, not the contents, so the gaps between cells and the room below
  // short lists belong to it.
  const auto panel = object->Get<DrawPanel>();
  if (!panel) return {};
  const Vector4 clip = panel->FinalClip();
  const Vector3 middle{clip.x, clip.y, 0}, half{clip.z / 2, clip.w / 2, 0};
  return {middle - half, middle + half};
}
std::optional<float> ListGround::Hit(const Ray& ray, float longest) const {
  const auto distance = Collider::Hit(ray, longest);
  const auto view = distance ? object->Get<ScrollView>() : nullptr;
  // No hit when the view is off or its contents fit, even if the ray meets the box.
  return view && view->IsActive() && view->CanScroll() ? distance : std::nullopt;
}

// --- cells

base::Ptr<ScrollView> DragScroll::View() const {
  // A view that can't be dragged leaves the drag to the one around it.
  for (auto above = object->Parent(); above; above = above->Parent())
    if (auto view = above->Get<ScrollView>(); view && view->IsEnabled()) return view;
  return nullptr;
}
void DragScroll::Pressed(bool down) {
  auto view = View();
  if (!view || !view->IsActive()) return;
  if (down) view->Hold();
  else view->LetGo();
}
void DragScroll::DragStarted() { m_dragged = nullptr; }
void DragScroll::Dragged(Vector2 pixels) {
  if (!m_dragged) {
    auto item = object->Get<DragItem>();
    auto view = View();
    // A DragItem that already has a touch keeps the view from scrolling; the drag then goes the
    // component's usual way.
    if (!view || !view->IsActive() || (item && item->touchId != kNoTouch)) return Component::Dragged(pixels);
    // Kept until the end of the drag, so the view that got StartDrag also gets EndDrag, even if
    // the object is moved to another parent meanwhile.
    m_dragged = view;
    view->StartDrag();
  }
  m_dragged->Drag(pixels);
}
void DragScroll::DragEnded() {
  if (m_dragged) std::exchange(m_dragged, nullptr)->EndDrag();
}

// --- centring

void CentreOnChild::Created() {
  m_view = object->GetAbove<ScrollView>();
  if (m_view) m_view->dragFinished += base::Bind(this, &CentreOnChild::OnDragFinished);
}
void CentreOnChild::OnDragFinished() {
  if (IsActive()) Recentre();
}
static Vector2 Middle(const ScrollView& view) {
  Vector4 clip = view.object->Get<DrawPanel>()->FinalClip();
  return {clip.x, clip.y};
}
void CentreOnChild::Recentre() {
  if (!m_view) return;
  Vector2 middle = Middle(*m_view);
  base::Ptr<Object> nearest;
  float best = 1e30f;
  for (Object* child : object->Children()) {
    if (!child->Active()) continue;
    // The child is brought into the view's coordinates, in which the clip's middle is given;
    // comparing its local position would mix two systems.
    float distance = (m_view->object->ToLocal(child->Position()).XY() - middle).Length();
    if (distance < best) {
      best = distance;
      nearest = child;
    }
  }
  Glide(nearest);
}
void CentreOnChild::Centre(base::Ptr<Object> child) {
  // Asking again for the same child starts no new glide. Recentre does not check this, as a drag
  // may have moved that child off the middle.
  if (child && !(m_centred == child)) Glide(child);
}
void CentreOnChild::Glide(base::Ptr<Object> child) {
  m_centred = child;
  if (!child || !m_view) return;
  // The way the contents must go to bring the child to the middle. It is added to the view's own
  // position, and the locked axis is left out.
  Vector2 way = Middle(*m_view) - m_view->object->ToLocal(child->Position()).XY();
  if (m_view->movement == ScrollMovement::Vertical) way.x = 0;
  if (m_view->movement == ScrollMovement::Horizontal) way.y = 0;
  auto spring = Spring::Begin(m_view->object, m_view->object->LocalPosition() + Vector3(way), 8);
  spring->finished += base::Bind(this, &CentreOnChild::Settled);
}

COMPONENT(ScrollView, movement, elastic, momentum, wheelStep, horizontalBar, verticalBar)
COMPONENT(ListGround)
COMPONENT(DragScroll)
COMPONENT(CentreOnChild)

}  // namespace engine

/*
 * Moves an item with the one touch that owns it, whose id is in touchId. Own takes the touch when
 * a drag starts or is handed over, and Free gives it up at the end or when the item is disabled.
 * In between, the item's colliders are off and the virtual hooks decide what the drag does.
 */
#include "engine/controls/drag_item.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/world/collider.h"

namespace engine {

bool DragItem::Allowed() const {
  if (!IsActive() || touchId != kNoTouch) return false;
  const Touch& touch = Pointer::Touch();
  Vector2 way{std::abs(touch.total.x), std::abs(touch.total.y)};
  switch (restriction) {
    case DragRestriction::None: return true;
    case DragRestriction::Horizontal: return way.x >= way.y;
    case DragRestriction::Vertical: return way.y >= way.x;
    // Checked once, when the touch has moved far enough to drag: moving off after 0.5 seconds is
    // refused, however long the touch lasts then.
    case DragRestriction::PressAndHold: return Time::Real() - touch.pressTime > 0.999f;
  }
  return true;
}
void DragItem::Prepare() {
  if (!std::exchange(m_setUp, true)) SetUp();
}

void DragItem::Own() {
  touchId = Pointer::Touch().id;
  for (auto& collider : object->AllBelow<Collider>()) {
    // One that was off already isn't recorded, or Free would switch it on.
    if (!collider->IsEnabled()) continue;
    collider->SetEnabled(false);
    m_silenced.push_back(collider);
  }
}
void DragItem::Free() {
  touchId = kNoTouch;
  for (auto& collider : std::exchange(m_silenced, {}))
    if (collider) collider->SetEnabled(true);
}

void DragItem::Disabled() {
  // Read first, as Free clears touchId.
  const bool isDragged = touchId != kNoTouch;
  Free();
  if (isDragged) OnDragDropCancel();
}

void DragItem::OnDragStart() {
  if (!Allowed()) return;
  Own();
  OnDragDropStart();
}
void DragItem::DragStarted() {
  OnDragStart();
  m_refused = touchId == kNoTouch;
}
void DragItem::Dragged(Vector2 pixels) {
  if (touchId == kNoTouch && m_refused) return Component::Dragged(pixels);
  const Touch& touch = Pointer::Touch();
  if (touchId == kNoTouch) Own();  // another object has handed its drag over
  if (touchId != touch.id) return;
  auto parent = object->Parent();
  Vector3 delta = Pointer::LocalPoint(*parent, touch.position) - Pointer::LocalPoint(*parent, touch.position - pixels);
  OnDragDropMove({delta.x, delta.y, 0});
}
void DragItem::OnDragDropMove(Vector3 delta) { object->SetLocalPosition(object->LocalPosition() + delta); }
void DragItem::DragEnded() {
  if (touchId != Pointer::Touch().id) return;
  base::Ptr<Object> surface = Pointer::Touch().under;
  // When a touch moves and ends in one step, the object under it was looked up before Own turned
  // the colliders off, so it can be the item itself.
  if (surface && surface->IsBelow(*object)) surface = nullptr;
  Free();
  OnDragDropRelease(surface);
}

COMPONENT(DragItem, restriction)

}  // namespace engine

#pragma once
#include <vector>

#include "engine/controls/events.h"
#include "engine/core/component.h"

namespace engine {

enum class DragRestriction { None, Horizontal, Vertical, PressAndHold };

// Something that can be dragged and dropped. Without overrides the item itself follows the touch.
//
// An override of OnDragStart may leave the item in its place and have a copy dragged:
//   if (!Allowed()) return;
//   auto copy = engine::Copy(object, object->Parent())->Get<MyItem>();
//   Pointer::Touch().pressed = Pointer::Touch().dragged = copy->object;
//   copy->Prepare();
//   copy->OnDragDropStart();
// The copy ends with OnDragDropRelease or OnDragDropCancel.
class DragItem : public Component {
 public:
  DragRestriction restriction = DragRestriction::None;
  int touchId = kNoTouch;  // the touch that drags it

  bool Allowed() const;  // enabled, owned by no touch, and the restriction lets the current touch begin
  void Prepare();        // runs SetUp if that hasn't run yet

  virtual void SetUp() {}      // once, before the item's first frame
  virtual void OnDragStart();  // a drag begins on it
  virtual void OnDragDropStart() {}
  virtual void OnDragDropMove(Vector3 delta);  // in the parent's coordinates
  // `surface` is the object that would get a touch at the release point, never the dragged one; may be null.
  virtual void OnDragDropRelease(base::Ptr<Object> /*surface*/) {}
  virtual void OnDragDropCancel() {}  // instead of the release, if the item is hidden during the drag

 protected:
  void Started() override { Prepare(); }
  void Disabled() override;
  void DragStarted() override;
  void Dragged(Vector2 pixels) override;
  void DragEnded() override;

 private:
  void Own();
  void Free();
  std::vector<base::Ref<Component>> m_silenced;  // its colliders, off during a drag: touches reach what lies below
  bool m_setUp = false, m_refused = false;
};

}  // namespace engine

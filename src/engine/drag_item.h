#pragma once
#include "engine/component.h"
#include "engine/events.h"

namespace engine {

enum class DragRestriction { None, Horizontal, Vertical, PressAndHold };

// Something that can be dragged and dropped. Without overrides the item itself follows the touch.
class DragItem : public Component {
 public:
  DragRestriction restriction = DragRestriction::None;
  int touchId = kNoTouch;  // of the touch that owns it

  // Once, in Started; code that copies an item calls it for the copy before it starts the copy's drag.
  virtual void SetUp() {}
  // A drag begins on the item. By default it checks the restriction and starts its own drag. An override may copy the
  // object and hand the drag over: Pointer::Touch().pressed = .dragged = copy; copy's SetUp() and OnDragDropStart().
  virtual void OnDragStart();
  virtual void OnDragDropStart();
  virtual void OnDragDropMove(Vector3 delta);  // in the parent's coordinates
  // The object that would get a touch at the release point, never the dragged one; may be none.
  virtual void OnDragDropRelease(base::Ptr<Object> surface);

  bool Allowed() const;  // enabled, owned by no touch, and the restriction lets the current touch begin

 protected:
  void Started() override;
  void Disabled() override;
  void DragStarted() override { OnDragStart(); }
  void Dragged(Vector2 delta) override;
  void DragEnded() override;
  void Frame() override;

 private:
  bool m_setUp = false;
  std::vector<base::Ref<Component>> m_silenced;  // colliders switched off while it is dragged
};

}  // namespace engine

#pragma once
#include "base/callback.h"
#include "engine/core/math.h"
#include "engine/core/moving.h"
#include "engine/world/collider.h"

namespace engine {
class DrawPanel;
class ScrollBar;

enum class ScrollMovement { Horizontal, Vertical, Free };

// Scrolls the contents of its object's clipping DrawPanel: the panel's local position moves by d and its clipOffset by
// −d. Code may also set both; nothing corrects them until the view next scrolls. Disabled, it can't be dragged.
class ScrollView : public Moving {
 public:
  ScrollMovement movement = ScrollMovement::Vertical;
  bool elastic = true;   // can be pulled past its ends
  bool momentum = true;  // goes on a little after a quick drag
  float wheelStep = 80;  // UI units for a notch
  base::Ref<ScrollBar> horizontalBar, verticalBar;
  base::Signal<> dragStarted;
  base::Signal<> dragFinished;  // once per drag, after the spring has started

  void Reset();                 // shows the start
  void PutBack(Vector3 place);  // back to `place`, where it was before any scrolling
  void Scroll(float amount);    // in notches of a wheel; brings the contents inside their bounds at once
  void MoveBy(Vector2 delta);   // ignores the bounds
  bool Dragging() const { return m_dragging; }

  Bounds Contents() const;                      // in the panel's own coordinates
  Vector2 Overshoot(Vector2 moved = {}) const;  // the way back into the bounds, after a move by `moved`
  void SetPart(bool vertical, float part);      // 0 shows the start, 1 the end; called by the scroll bars
  bool CanScroll() const;                       // it holds more than it shows

  // What a touch on the view or on one of its cells does.
  void Hold();   // a finger stops the glide …
  void LetGo();  // … which goes on if no drag follows
  void StartDrag();
  void Drag(Vector2 pixels);
  void EndDrag();
  void TurnWheel(float notches);

 protected:
  void Created() override;
  void Disabled() override;
  void Pressed(bool down) override {
    if (down) Hold();
    else LetGo();
  }
  void PressLost() override { LetGo(); }
  void DragStarted() override { StartDrag(); }
  void Dragged(Vector2 pixels) override { Drag(pixels); }
  void DragEnded() override { EndDrag(); }
  bool Step() override;  // momentum

 private:
  DrawPanel& Panel() const;
  void StopGliding();
  bool Gliding() const;
  void SpringBack();
  void UpdateBars();
  mutable base::Ref<DrawPanel> m_panel;
  Vector2 m_speed;  // UI units in a second
  long m_lastDrag = 0;
  bool m_dragging = false, m_held = false, m_tellingBars = false;
};

// Makes a list scroll also when the drag begins between or beside its cells. A list that shows all it holds leaves
// these touches to what is behind it.
class ListGround final : public Collider {
 public:
  Bounds Box() const override;
  std::optional<float> Hit(const Ray& ray, float longest) const override;
};

// For a cell: passes drags that begin on it, or on a part of it that ignores them, to the scroll view above.
class DragScroll : public Component {
 protected:
  void Pressed(bool down) override;
  void PressLost() override { Pressed(false); }
  void DragStarted() override;
  void Dragged(Vector2 pixels) override;
  void DragEnded() override;

 private:
  base::Ptr<ScrollView> View() const;
  base::Ref<ScrollView> m_dragged;
};

// For the grid of a scroll view: after a drag the nearest active child glides to the middle.
class CentreOnChild : public Component {
 public:
  base::Signal<> settled;

  void Centre(base::Ptr<Object> child);                    // does nothing for the one that is centred already
  void Recentre();                                         // centres the nearest one
  base::Ptr<Object> Centred() const { return m_centred; }  // already the target while it glides

 protected:
  void Created() override;

 private:
  void OnDragFinished();
  void Glide(base::Ptr<Object> child);
  void Settled() { settled(); }
  base::Ref<ScrollView> m_view;
  base::Ref<Object> m_centred;
};

}  // namespace engine

#pragma once
#include "base/callback.h"
#include "engine/core/math.h"
#include "engine/core/moving.h"
#include "engine/world/collider.h"

namespace engine {
class DrawPanel;
class ScrollBar;

enum class ScrollMovement { Horizontal, Vertical, Free };

// Scrolls the contents of the clipping DrawPanel beside it: the panel's local position moves by d and its clipOffset by
// −d. Code may set that pair by hand; nothing corrects it until the next drag or Scroll(). Enabled = can be dragged.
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
  void PutBack(Vector3 place);  // to where it lay before any scrolling, whatever it holds now
  void Scroll(float amount);    // in notches of a wheel; brings the contents inside their bounds at once
  void MoveBy(Vector2 delta);   // without any bounds
  bool Dragging() const { return m_dragging; }

  Bounds Contents() const;                      // in the panel's own coordinates
  Vector2 Overshoot(Vector2 moved = {}) const;  // how the contents must move to be inside their bounds after that move
  void SetPart(bool vertical, float part);      // 0 shows the start, 1 the end: what the bars do
  bool CanScroll() const;                       // it holds more than it shows

  // What a touch on the view or on one of its cells does.
  void Hold();   // a finger stops the glide …
  void LetGo();  // … which goes on when no drag has come of it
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

// Between the cells of a list, and beside them: there it scrolls under a finger, too. One that shows all it holds
// leaves these touches to what is behind it.
class ListGround final : public Collider {
 public:
  Bounds Box() const override;
  std::optional<float> Hit(const Ray& ray, float longest) const override;
};

// On a cell: hands drags that start there, or on something in it that doesn't follow them, to the scroll view above.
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

// On the grid of a scroll view: after a drag the nearest active child glides to the middle.
class CentreOnChild : public Component {
 public:
  base::Signal<> settled;

  void Centre(base::Ptr<Object> child);                    // the one that is centred already: nothing happens
  void Recentre();                                         // the nearest one
  base::Ptr<Object> Centred() const { return m_centred; }  // the target from the moment the glide starts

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

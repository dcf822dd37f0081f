#pragma once
#include "base/callback.h"
#include "engine/component.h"
#include "engine/math.h"

namespace engine {
class DrawPanel;
class ScrollBar;
struct Touch;

enum class ScrollMovement { Horizontal, Vertical, Free };

// Scrolls the contents of the clipping DrawPanel beside it: the panel's local position moves by d and its clipOffset by
// −d. Code may set that pair by hand; nothing corrects it until the next drag or Scroll(). Enabled = can be dragged.
class ScrollView : public Component {
 public:
  ScrollMovement movement = ScrollMovement::Vertical;
  bool elastic = true;  // can be pulled past its ends
  float wheelStep = 80;
  base::Ref<ScrollBar> horizontalBar, verticalBar;
  base::Signal<> dragStarted;
  base::Signal<> dragFinished;  // once per drag, after the spring has started

  void Reset();               // shows the start
  void Scroll(float amount);  // a little, and brings the contents inside their bounds at once
  void MoveBy(Vector2 delta); // without any bounds
  bool Dragging() const { return m_touch != kFree; }
  Vector2 Overshoot() const;  // how far the contents must move to be inside their bounds
  Bounds Contents() const;    // in the panel's own coordinates
  void SetPart(bool vertical, float value);  // 0 = start, 1 = end: what the bars do

  // Touches on the view or its cells, handed on by DragScroll.
  void Press(bool down);
  void Drag(Vector2 pixels);

 protected:
  void Created() override;
  void Disabled() override;
  void Pressed(bool down) override { Press(down); }
  void Dragged(Vector2 delta) override { Drag(delta); }
  void WheelTurned(float notches) override;
  void LateFrame() override;

 private:
  friend class Spring;
  static constexpr int kFree = -1000;
  void Release();
  void UpdateBars();
  base::Ref<DrawPanel> m_panel;
  int m_touch = kFree;
  bool m_moved = false;
  Vector2 m_speed;  // UI units in a second
};

// On a cell: hands drags that start there to the scroll view above it.
class DragScroll : public Component {
 protected:
  void Pressed(bool down) override;
  void Dragged(Vector2 delta) override;
  void WheelTurned(float notches) override;

 private:
  base::Ref<ScrollView> m_view;
};

// On the grid of a scroll view: after a drag the nearest active child glides to the middle.
class CentreOnChild : public Component {
 public:
  base::Signal<> settled;

  void Centre(base::Ptr<Object> child);  // the one that is centred already: nothing happens
  void Recentre();                       // the nearest one
  base::Ptr<Object> Centred() const { return m_centred; }  // the target from the moment the glide starts

 protected:
  void Created() override;
  void Enabled() override;

 private:
  void OnDragFinished();
  void Glide(base::Ptr<Object> child);
  base::Ref<ScrollView> m_view;
  base::Ref<Object> m_centred;
};

}  // namespace engine

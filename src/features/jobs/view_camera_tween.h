#pragma once
#include "base/list.h"
#include "engine/core/object.h"

namespace engine {
class DrawPanel;
}

// The point from which a row of items is seen. It moves from stop to stop, one for each item but the first, and the
// clipping panel `view` shows what lies before it.
class ViewCameraTween final : public Component {
 public:
  int itemWidth = 0, itemCnt = 0;  // set before it is enabled
  Callback<void(int stop)> onFinish;
  Ref<DrawPanel> view;
  Ref<Object> shield;  // takes all touches while it is shown

  void MoveToIdx(int stop);                // at once
  void MoveLeft() { MoveTo(curIdx + 1); }  // the items do, that is
  void MoveRight() { MoveTo(curIdx - 1); }
  void EnableEvent(bool on);
  int GetIndex(const Vector3& position) const;  // −1 when it is no stop

  // --- nothing in the game calls these
  void Tween(const Vector3& position);            // glides there, fast at first
  Vector3 GetNearstPoint(float direction) const;  // the next stop to the right (above 0) or left; zero when none is

 private:
  void Enabled() override;
  void Disabled() override;
  void LateFrame() override;
  void MoveTo(int stop);
  Routine TweenSmoothFinish(Vector3 target);
  void TweenFinish();

  List<Vector3> pointList;
  int curIdx = 0;
};

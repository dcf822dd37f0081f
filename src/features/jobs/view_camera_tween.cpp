/*
 * Scrolls a row of items by moving its own object between stops and letting the clipping panel
 * follow in LateFrame. A glide raises the shield, and its end, timed by a routine, puts the object
 * exactly on the stop, lowers the shield and reports the index through onFinish.
 */
#include "features/jobs/view_camera_tween.h"

#include "engine/core/describe.h"
#include "engine/core/spring.h"
#include "engine/core/tween.h"
#include "engine/widgets/draw_panel.h"

COMPONENT(ViewCameraTween, view, shield)
static constexpr float kMove = 0.5f;  // from stop to stop, in seconds

void ViewCameraTween::Enabled() {
  pointList.clear();
  Vector3 here = object->LocalPosition();
  // With 4 items 100 wide, centred at -150, -50, 50 and 150, the stops are -50, 50 and 150. Fewer
  // than two items leave no stop, and moves by index then do nothing.
  for (int item = 1; item < itemCnt; ++item)  // the row stands around 0
    pointList.push_back({static_cast<float>((2 * item + 1 - itemCnt) * itemWidth / 2), here.y, here.z});
}
void ViewCameraTween::Disabled() {
  StopAll();
  engine::Destroy(object->Get<TweenPosition>());
  // A move cut short never reaches TweenFinish, which would leave the shield up.
  EnableEvent(true);
}
void ViewCameraTween::LateFrame() {
  if (!view) return;
  float moved = object->LocalPosition().x - view->ClipOffset().x;
  if (moved == 0) return;
  // Offset and position change by opposite amounts, so the window stays where it is while the row
  // passes behind it.
  view->SetClipOffset(view->ClipOffset() + Vector2{moved, 0});
  view->object->SetLocalPosition(view->object->LocalPosition() - Vector3{moved, 0, 0});
}

void ViewCameraTween::EnableEvent(bool on) {
  if (shield) shield->SetActive(!on);
}
int ViewCameraTween::GetIndex(const Vector3& position) const {
  for (int stop = 0; stop < pointList.Count(); ++stop)
    if (Distance(pointList[stop], position) < 0.01f) return stop;
  return -1;
}

void ViewCameraTween::MoveToIdx(int stop) {
  if (pointList.empty()) return;
  object->SetLocalPosition(pointList[std::clamp(stop, 0, pointList.Count() - 1)]);
  TweenFinish();
}
void ViewCameraTween::MoveTo(int stop) {
  if (pointList.empty()) return;
  curIdx = std::clamp(stop, 0, pointList.Count() - 1);
  EnableEvent(false);
  engine::Tween::Position(object, kMove, pointList[curIdx]);
  Stop("finish");
  Start("finish", TweenSmoothFinish(pointList[curIdx]));
}
Routine ViewCameraTween::TweenSmoothFinish(Vector3 target) {
  co_await Seconds(kMove);
  engine::Destroy(object->Get<TweenPosition>());
  engine::Destroy(object->Get<Spring>());
  object->SetLocalPosition(target);  // or a move that is a frame late would count as the first stop
  TweenFinish();
}
void ViewCameraTween::TweenFinish() {
  curIdx = std::max(GetIndex(object->LocalPosition()), 0);
  EnableEvent(true);
  onFinish(curIdx);
}

void ViewCameraTween::Tween(const Vector3& position) {
  constexpr float kStrength = 35;
  EnableEvent(false);
  Spring::Begin(object, position, kStrength)->finished += Bind(this, &ViewCameraTween::TweenFinish);
}
Vector3 ViewCameraTween::GetNearstPoint(float direction) const {
  Vector3 nearest;
  float least = std::numeric_limits<float>::max();
  for (const Vector3& stop : pointList) {
    // Positive on the wanted side: from 50 with stops -50, 50 and 150, direction 1 finds 150 and
    // direction -1 finds -50.
    const float ahead = (stop.x - object->LocalPosition().x) * (direction > 0 ? 1.0f : -1.0f);
    if (ahead <= 0 || ahead >= least) continue;
    least = ahead;
    nearest = stop;
  }
  return nearest;
}

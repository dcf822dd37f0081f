#pragma once
#include <optional>
#include <set>

#include "engine/controls/events.h"
#include "engine/core/component.h"
#include "engine/core/math.h"

class Actor;

enum class TouchType { None, Down, Move, Up };
struct TouchMsg {
  TouchType Type = TouchType::None;
  Vector2 Position;  // pixels
};

// Which touches belong to the world: those that began there.
class TouchFilter {
 public:
  bool Takes(int id, TouchType type, bool overUI);

 private:
  std::set<int> m_followed;
};

// On the player's actor: tells PLAYER once a frame what was touched in the world; app/zone_touch.h acts on it. Of
// several fingers the last one counts; but while one steers, the others only tap people and things. A thumb on the
// right, beside the buttons, gives up the stick to one on the left. A finger that a window has covered taps nothing.
class GestureInputOnPhone : public Component {
 public:
  static constexpr Vector3 Nowhere{999, 999, 999};
  int UsefulTouchIndex = -1;  // the touch that counted, by its place among all
  double TouchDownTime = 0;
  void EnableUsingJoy();  // the character no longer stands still for a skill
  int Counts() const { return m_counts; }

  // Call this when the player does something else: fingers that rest on the world count again only once they are moved.
  static void Rest();

 protected:
  void Frame() override;

 private:
  std::optional<TouchMsg> CreateTouchMsg();
  void CheckTouchEvent(const TouchMsg& message);
  void BeginAnew();                       // forgets what the finger that counts has touched
  void NotePush(Vector2 position);        // of the finger that counts
  bool MayCount(Vector2 position) const;  // a finger that comes down there
  bool TapsBeside(int id, const TouchMsg& message);

  int m_counts = kNoTouch;
  struct {
    int id = kNoTouch;
    double since = 0;
    Vector2 position;
  } m_beside;  // the thumb that came down while another one steers
  Ref<Actor> mTouchActor;
  Vector3 mTouchDownPoint = Nowhere;  // a finger that is down when a map begins has touched nothing
  Vector2 mOriginDownPoint;
  Vector2 m_downAt;
  bool m_isPushed = false;  // moved further than a finger trembles: this is no tap
  static TouchFilter s_filter;
};

#pragma once
#include <optional>
#include <set>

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
  enum class Answer { Take, Skip, Stop };  // Stop: this frame has no touch for the world
  Answer Check(int id, TouchType type, bool overUI);

 private:
  std::set<int> m_followed;
};

// Beside the player's actor: tells the store once a frame what was touched in the world. What comes of it is decided
// there.
class GestureInputOnPhone : public Component {
 public:
  static constexpr Vector3 Nowhere{999, 999, 999};
  int UsefulTouchIndex = -1;  // the touch that counted, by its place among all
  float TouchDownTime = 0;
  void EnableUsingJoy();  // the character no longer stands still for a skill

 protected:
  void Frame() override;

 private:
  std::optional<TouchMsg> CreateTouchMsg();
  void CheckTouchEvent(const TouchMsg& message);
  Ref<Actor> mTouchActor;
  Vector3 mTouchDownPoint = Nowhere;  // a finger that lies there already when a map begins has touched nothing
  Vector2 mOriginDownPoint;
  static TouchFilter s_filter;
};

#pragma once
#include <array>
#include <optional>

#include "engine/component.h"
#include "engine/math.h"

class Actor;

enum class TouchType { None, Down, Move, Up };
struct TouchMsg {
  TouchType Type = TouchType::None;
  Vector2 Position;  // pixels
};

// Which touches belong to the world: those that began there. They are followed by their place in the list of touches.
class TouchFilter {
 public:
  enum class Answer { Take, Skip, None };  // None: this frame has no touch for the world
  Answer Check(int index, TouchType type, bool overUI);

 private:
  std::array<bool, 10> m_followed{};
};

// Beside the player's actor: tells the store once a frame what was touched in the world. What comes of it is decided
// there.
class GestureInputOnPhone : public Component {
 public:
  static constexpr Vector3 Nowhere{999, 999, 999};
  int UsefulTouchIndex = -1;  // the touch that counted in this frame
  float TouchDownTime = 0;
  void EnableUsingJoy();  // the character no longer stands still for a skill

 protected:
  void Frame() override;

 private:
  std::optional<TouchMsg> CreateTouchMsg();
  void CheckTouchEvent(const TouchMsg& message);
  Ref<Actor> mTouchActor;
  Vector3 mTouchDownPoint;
  Vector2 mOriginDownPoint;
  static TouchFilter s_filter;
};

#pragma once
#include "engine/core/object.h"

// The parts of the input stage, in the order in which they run.
namespace engine {
struct Touch;

class Touches {
 public:
  static void Step();
  static Touch* FindTouch(int id);

 private:
  struct Slot;
  static Slot* Find(int id);
  static void Press(Slot& s);
  static void Move(Slot& s);
  static void BeginDrag(Slot& s);
  static void FallOnWorld(Slot& s);
  static bool SendDrag(Slot& s);
  static void Release(Slot& s, bool cancelled);
  static void Hover();
  static void TurnWheel();
  template <class F>
  static void Tell(const base::Ref<Object>& object, F&& hook);
  friend struct TouchState;
};
void StepTyping();
void StepJoysticks();
void StepGestures();

}  // namespace engine

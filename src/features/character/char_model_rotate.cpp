/*
 * Turns an object by dragging. A press stores the finger and the object's angle at that moment,
 * and each frame works out the new angle from both while that finger can be found.
 */
#include "features/character/char_model_rotate.h"

#include "engine/controls/events.h"
#include "engine/core/describe.h"

COMPONENT(CharModelRotate)

void CharModelRotate::Created() {
  if (auto area = object->Parent() ? object->Parent()->Find(object->name + "Area") : nullptr)
    Listen(area).press += Bind(this, [this](Ptr<Object>, bool down) { Pressed(down); });
}
void CharModelRotate::Enabled() {
  m_finger = kNoTouch;
  object->SetLocalEuler({0, 180, 0});
  OnEnableAction();
}
void CharModelRotate::Pressed(bool down) {
  m_finger = down ? Pointer::Touch().id : kNoTouch;
  modelRotY = object->Euler().y;
}
void CharModelRotate::Frame() {
  const auto* finger = Pointer::Find(m_finger);
  if (!finger) return;
  Vector3 now = object->Euler();
  // Measured from the press, not added up by frames: 180 at the press and a total of 30 give 150.
  object->SetLocalEuler({now.x, modelRotY - finger->total.x, now.z});
  rotateEventMsg();
}

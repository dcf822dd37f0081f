#include "features/character/char_model_rotate.h"

#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/platform/input_device.h"

COMPONENT(CharModelRotate)

void CharModelRotate::Created() {
  if (auto area = object->Parent() ? object->Parent()->Find(object->name + "Area") : nullptr)
    Listen(area).press += Bind(this, [this](Ptr<Object>, bool down) { Pressed(down); });
}
void CharModelRotate::Enabled() {
  touch = false;
  object->SetLocalEuler({0, 180, 0});
  OnEnableAction();
}
void CharModelRotate::Pressed(bool down) {
  touch = down;
  touchX = InputDevice::PrimaryPosition().x;
  modelRotY = object->Euler().y;
}
void CharModelRotate::Frame() {
  if (!touch) return;
  Vector3 now = object->Euler();
  object->SetLocalEuler({now.x, modelRotY + touchX - InputDevice::PrimaryPosition().x, now.z});
  rotateEventMsg();
}

/*
 * Turns a finger on the world into an axis measured from where its touch began. StepJoysticks runs
 * Step on each living stick, which either takes a new touch or follows the one in m_touch and
 * tells the listeners. With kNoTouch there the stick is free.
 */
#include "engine/controls/joystick.h"

#include "engine/core/describe.h"
#include "engine/platform/input_device.h"
#include "engine/platform/input_steps.h"
#include "engine/platform/window.h"
#include "engine/widgets/ui_root.h"
#include "engine/widgets/widget.h"

namespace engine {
static std::vector<base::Ref<Joystick>>& AllSticks() {
  static std::vector<base::Ref<Joystick>> all;
  return all;
}
void StepJoysticks() {
  // By index, as a listener that creates a stick makes the vector grow, which would break
  // iterators.
  for (std::size_t i = 0; i < AllSticks().size(); ++i)
    if (base::Ref<Joystick> stick = AllSticks()[i]) base::Guarded("joystick", [&] { stick->Step(); });
}

void Joystick::Created() {
  std::erase_if(AllSticks(), [](auto& stick) { return !stick; });
  AllSticks().push_back(this);
}
void Joystick::Enabled() {
  const Touch* last = nullptr;
  for (auto& d : InputDevice::Pointers())
    if (auto* touch = Pointer::Find(d.id); touch && touch->onWorld && (!last || touch->pressTime > last->pressTime))
      last = touch;
  const Touch* wanted = Pointer::Find(finger);
  if (wanted && wanted->onWorld) Take(*wanted);
  else if (last) Take(*last);
}
void Joystick::Disabled() {
  m_touch = kNoTouch;
  m_moving = false;
  axis = {};
}
void Joystick::Take(const Touch& touch) {
  m_touch = touch.id;
  touchPosition = touch.position;
  // Taking off the movement so far gives the place of the press, also for a finger that has long
  // been down.
  m_centre = touch.position - touch.total;
  m_moving = false;
  axis = {};
}

void Joystick::Step() {
  Show();
  if (!IsActive()) return;
  if (!Held()) {
    for (auto& d : InputDevice::Pointers()) {
      auto* touch = Pointer::Find(d.id);
      if (d.phase != TouchPhase::Began || !touch || !touch->onWorld) continue;
      Take(*touch);
      touchStart(*this);  // a listener may switch the stick off
      return;
    }
    return;
  }
  auto* touch = Pointer::Find(m_touch);
  if (!touch) {
    m_touch = kNoTouch;
    m_moving = false;
    axis = {};
    return;
  }
  touchPosition = touch->position;
  auto root = UiRoot::Current();
  float units = root ? static_cast<float>(root->ManualHeight()) : 720;
  // Pixels become UI units, then parts of the radius. With a height of 720 units on 1440 pixels
  // and a radius of 90, a thumb 90 pixels away gives 0.5.
  Vector2 way = (touchPosition - m_centre) * (units / static_cast<float>(Screen::Height())) / radius;
  constexpr float Trembling = 0.15f;  // a thumb that only lies there
  // Applies only until the first movement; after that small values count, so the thumb can ease
  // back to the middle.
  if (!m_moving && way.Length() < Trembling) way = {};
  axis = way.Length() > 1 ? way / way.Length() : way;
  if (!m_moving && !(axis == Vector2())) {
    m_moving = true;
    moveStart(*this);
  }
  // A moveStart listener may have disabled the stick, which lets go of the touch.
  if (Held()) move(*this);
}

void Joystick::Show() {
  if (!area) return;
  bool shown = drawn && IsActive();
  if (area->IsEnabled() != shown) area->SetEnabled(shown);
  if (thumb && thumb->IsEnabled() != shown) thumb->SetEnabled(shown);
  if (!shown) return;
  area->SetAlpha(areaAlpha);
  if (Held()) {
    Vector3 centre = Pointer::LocalPoint(*area->object->Parent(), m_centre);
    area->object->SetLocalPosition({centre.x, centre.y, area->object->LocalPosition().z});
  }
  if (!thumb) return;
  thumb->SetAlpha(thumbAlpha);
  Vector3 place = area->object->LocalPosition() + Vector3(axis * radius);
  thumb->object->SetPosition(area->object->Parent()->ToWorld(place));
}

COMPONENT(Joystick, drawn, areaAlpha, thumbAlpha, radius, area, thumb)

}  // namespace engine

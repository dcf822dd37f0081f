/*
 * Watches for new touches while enabled, and closes its object when one lands outside both it and
 * `keep`.
 */
#include "ui/close_outside.h"

#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/platform/input_device.h"
#include "ui/panel.h"

COMPONENT(CloseOutside, keep)

void CloseOutside::Enabled() { m_since = Time::FrameCount(); }
void CloseOutside::Frame() {
  const auto* touch = InputDevice::NewTouch();
  // The press that opened it may still count as new in the frame in which it was enabled.
  if (!touch || Time::FrameCount() == m_since) return;
  auto touched = Pointer::ObjectAt(touch->position);
  // A press on nothing at all closes it too.
  if (touched && (touched->IsBelow(*object) || (keep && touched->IsBelow(*keep)))) return;
  Close();
}
void CloseOutside::Close() {
  if (auto panel = object->Get<IPanel>()) panel->SetVisible(false);
  else object->SetActive(false);
}

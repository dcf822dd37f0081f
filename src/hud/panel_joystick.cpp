/*
 * Fades the joystick's picture in or out a little each frame, as Enable says, and tells whether a
 * screen pixel falls on it.
 */
#include "hud/panel_joystick.h"

#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/ui_root.h"
#include "engine/widgets/widget.h"
#include "ui/ui.h"

COMPONENT(Panel_Joystick, Texture)

constexpr float kFaint = 0.5f, kFadeTime = 2;

void Panel_Joystick::OnAwake() { UI::AddPanel(this); }
void Panel_Joystick::OnUpdate() {
  // Opacity moves by a half per second, so the way between 0 and 0.5 takes one second.
  const float alpha = Texture->Alpha(), step = Time::Frame() / kFadeTime;
  if (Enable && alpha < kFaint) Texture->SetAlpha(alpha + step);
  if (!Enable && alpha > 0) Texture->SetAlpha(alpha - step);
}
void Panel_Joystick::OnClose() { Texture->SetAlpha(kFaint); }

// A hidden screen is moved away, but its parts keep their places on it.
bool Panel_Joystick::LiesAt(Vector2 pixel) const {
  // Both places are measured from the UI root, not from the moved panel.
  const Vector3 place = Pointer::LocalPoint(*UiRoot::Current()->object, pixel) - Texture->object->LocalPosition();
  return place.XY().Length() < static_cast<float>(Texture->Width()) / 2;
}

#include "hud/panel_joystick.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/widget.h"
#include "ui/ui.h"

COMPONENT(Panel_Joystick, Texture)

constexpr float kFaint = 0.5f, kFadeTime = 2;

void Panel_Joystick::OnAwake() { UI::AddPanel(this); }
void Panel_Joystick::OnUpdate() {
  const float alpha = Texture->Alpha(), step = Time::Frame() / kFadeTime;
  if (Enable && alpha < kFaint) Texture->SetAlpha(alpha + step);
  if (!Enable && alpha > 0) Texture->SetAlpha(alpha - step);
}
void Panel_Joystick::OnClose() { Texture->SetAlpha(kFaint); }

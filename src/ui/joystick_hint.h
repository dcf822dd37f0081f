#pragma once
#include <string_view>

// The virtual joystick of the zone makes room for some screens.
namespace UI {
void HideJoystickFor(std::string_view panelObjectName);  // when the table "DisableJoy" names the panel
void RestoreJoystickHint();                              // once no screen is open
}  // namespace UI

#pragma once
#include <string_view>

// A screen that covers the world is named in the table "DisableJoy". The virtual joystick makes room for it, and so do
// the questions whether to leave the game.
namespace UI {
void MakeRoomFor(std::string_view panelObjectName);
bool IsWorldHidden();        // by a screen of that table
void RestoreJoystickHint();  // once no screen is open
}  // namespace UI

#pragma once
#include <string_view>

// The table "DisableJoy" names the screens that cover the world. When one of them opens, the virtual joystick
// disappears, and so does a question whether to leave the game.
namespace UI {
void MakeRoomFor(std::string_view panelObjectName);
bool IsWorldHidden();        // by a screen of that table
void RestoreJoystickHint();  // once no screen is open
}  // namespace UI

#pragma once
#include "base/ref.h"

namespace engine {
class Joystick;
}

// The virtual joystick of the zone.
namespace PLAYER {
Ptr<engine::Joystick> Joystick();  // none outside the zone
bool UsingJoystick();              // it steers the player
void DisableJoystick(bool showFadeJoy);
}  // namespace PLAYER

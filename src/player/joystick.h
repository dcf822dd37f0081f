#pragma once
#include <deque>

#include "base/ref.h"
#include "engine/core/math.h"

class Actor;
class JoystickFadeInOut;
class PlayerJoystick;
namespace engine {
class Joystick;
}

// How the player steers: by touches on the world, or with the virtual joystick.
namespace PLAYER {

// The last touch, until the zone has handled it.
extern bool isDirtyInput;
extern base::Ref<Actor> input_target_actor;
extern engine::Vector3 input_point;  // on the ground
extern bool input_isDown, input_isUp;
extern bool input_hasSteered;  // it was the thumb on the joystick, so it counts as no tap
void SetInput(base::Ptr<Actor> target_actor, engine::Vector3 point, bool isDown, bool isUp);
extern float TouchHoldTime;                // seconds
extern bool JoystickTouchMoved;            // that touch has moved the joystick
extern std::deque<double> LocalMoveQueue;  // when the player wanted to walk while the character couldn't

// The joystick of the zone; null outside.
base::Ptr<engine::Joystick> Joystick();
base::Ptr<PlayerJoystick> PlayersJoystick();
base::Ptr<JoystickFadeInOut> JoystickFade();
bool UsingJoystick();    // it steers the player
bool IsUsingJoystick();  // and isn't fading out
bool IsSteering();       // the thumb has moved it, too
void EnableJoystick();
void DisableJoystickFadeOut();
void DisableJoystick(bool showFadeJoy);  // at once; true shows the faint one in its place
void RestThumb();  // the player does something else now: a thumb on the joystick steers again only when it moves

base::Ref<Actor> CheckOnTriggerWarp();  // the warp that the player stands on, or null

}  // namespace PLAYER

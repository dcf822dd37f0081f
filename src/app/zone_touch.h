#pragma once
#include "engine/core/math.h"

class Actor;

// Touches on the world become steps, targets, conversations and things to collect.
void ProcessInput();                          // every frame, with the touch that PLAYER holds (player/joystick.h)
void NormalTouchEvent(const Vector3& point);  // a tap on the ground: walks there
bool CheckEnterTriggerWrap();                 // the player walks into a warp: true keeps the joystick away
void CollectGoods(const Actor& goods);        // asks to take what lies there, or says why not now

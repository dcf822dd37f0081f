#pragma once
#include "engine/core/math.h"

// Walking. An order takes effect on the player's actor at once; the server hears of the latest point that it heads for,
// at most five times a second.
namespace NET::GAME_REQ {

extern bool ForceSendMove;             // tells the server at the next frame, whatever has changed
extern engine::Vector3 LastMovePoint;  // where the actor is heading; walking along a path sets it at each corner

void Process(float deltaTime);  // once a frame on the map
void Move(engine::Vector3 hitPoint);
void ResetMovePoint();   // once the player stands on a new map
void StopSendMoveMsg();  // the server needn't hear of the latest point

}  // namespace NET::GAME_REQ

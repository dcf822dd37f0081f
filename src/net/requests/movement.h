#pragma once
#include "engine/core/math.h"

class Actor;

// Where the player goes. An order takes effect on its actor at once. Once a frame this looks where that stands or
// heads, whatever has moved or stopped it, and tells the server what is new, at most five times a second.
namespace NET::GAME_REQ {

extern bool ForceSendMove;             // tells the server soon, even if it should know
extern engine::Vector3 LastMovePoint;  // where the actor stands or heads: the next corner of its way

void Process(float deltaTime);  // once a frame on the map
void Move(engine::Vector3 hitPoint);
void GoTo(engine::Vector3 ground);  // as soon as nothing holds the player, and on after what has held it up
bool MayWalk(const Actor& player);
void ResetMovePoint();   // the server has put the player where it stands
void StopSendMoveMsg();  // forgets a point that the server hasn't heard of

void StandStill();    // before a blow: the player goes no further, and the server hears of the place at once
void FollowServer();  // the same before a talk, and before a way on which the server is asked to lead

// The server leads only who has asked for it, or has rested for a while. What it says of a way of the player's own,
// like a step that it repeats or a walk's end, doesn't count.
bool FollowsServer(const Actor& player);

}  // namespace NET::GAME_REQ

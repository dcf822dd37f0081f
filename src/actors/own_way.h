#pragma once
#include <string>

#include "engine/core/math.h"

class Actor;

// Where the player is heading. Whoever wants it to go somewhere calls this, and the last order counts. It takes effect
// on the player's actor at once. Process looks once a frame where the actor stands or heads, whatever has moved or
// stopped it, and tells the server what is new, at most five times a second unless forced.
namespace NET::GAME_REQ {

void Process(float deltaTime);  // once a frame on the map

// --- ways of its own, which go on after an interruption
void GoTo(engine::Vector3 ground);    // a tap: as soon as nothing holds the player
void WalkTo(engine::Vector3 place);   // an errand: at once
void Move(engine::Vector3 hitPoint);  // a step of the stick: straight on, and no further
bool MayWalk(const Actor& player);
void StandStill();  // before a blow: the player stops, and the server is told where at once

// --- ways led by the server
void FollowServer();                       // before asking the server for a way or a talk: ends the player's own way
void HeadFor(std::string name, int type);  // a PathTarget: the way leads there, and is asked for again after loading
void HeadNowhere();                        // the player has got there, or is wanted elsewhere

// The server only leads a player who asked for it, or has rested for a while. What it says of the player's own way,
// like a repeated step or a walk's end, doesn't count.
bool FollowsServer(const Actor& player);

// --- what the server knows
void ForceSendMove();   // soon reports where the player stands or heads, even if the server should know it
void ResetMovePoint();  // the server has put the player where the actor stands now: nothing to send

// --- nothing in the game calls these
engine::Vector3 LastMovePoint();  // where the player stands or heads
inline void StopSendMoveMsg() {}  // nothing waits to be sent: each frame looks for news

}  // namespace NET::GAME_REQ

#pragma once
#include <string>

#include "engine/core/math.h"

class Actor;

// Where the player heads. Whoever wishes it to go somewhere says so here, and the last wish counts: nobody else can
// change what is kept of it. An order takes effect on the player's actor at once. Once a frame this looks where that
// stands or heads, whatever has moved or stopped it, and tells the server what is new, at most five times a second.
namespace NET::GAME_REQ {

void Process(float deltaTime);  // once a frame on the map

// --- ways of its own; it goes on after what has held it up
void GoTo(engine::Vector3 ground);    // a tap: as soon as nothing holds the player
void WalkTo(engine::Vector3 place);   // an errand: at once
void Move(engine::Vector3 hitPoint);  // a step of the stick: straight on, and no further
bool MayWalk(const Actor& player);
void StandStill();  // before a blow: the player goes no further, and the server hears of the place at once

// --- ways on which the server leads
void FollowServer();  // before the server is asked for one, or for a talk: the player stands until then
void HeadFor(std::string name, int type);  // a PathTarget: the way leads there, and is asked for again after loading
void HeadNowhere();                        // it has got there, or is wanted elsewhere

// The server leads only who has asked for it, or has rested for a while. What it says of a way of the player's own,
// like a step that it repeats or a walk's end, doesn't count.
bool FollowsServer(const Actor& player);

// --- what the server knows
void ForceSendMove();   // it has to hear soon where the player stands or heads, even if it should know
void ResetMovePoint();  // it has put the player where the actor stands now: there is nothing to tell

// --- nothing in the game calls these
engine::Vector3 LastMovePoint();  // where the player stands or heads
inline void StopSendMoveMsg() {}  // no place waits to be told: what is new is looked for in each frame

}  // namespace NET::GAME_REQ

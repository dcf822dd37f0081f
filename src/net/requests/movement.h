#pragma once
#include "config/vec2.h"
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
void StandStill();       // the player goes no further: the server hears where it stands
void ReportPlace();      // … even if it should know it, or the player runs on

// The server leads the player, too: to where a quest goes on, or to a stop for a talk. But the last wish counts: when
// the player has set out by itself since, what the server says before it has heard so is about an earlier way.
bool IsServerBehind();
void HearFromServer(Util::Vec2 place);  // to which it has the player go, or where it has it stand
bool IsLatestStep(Util::Vec2 place);    // that was reported, and there is nothing new to report
void FollowServer();                    // the player asks to be led, or to talk to somebody

}  // namespace NET::GAME_REQ

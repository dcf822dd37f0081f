#pragma once

// Screens that open again when the player comes back to the world. Whoever leads the player away says so.
namespace PLAYER {

extern bool EnterFromWorld;  // the next map is the first of this visit
extern bool IsFromWonder;    // a stage of the wonderland
extern bool IsFromArena;
extern bool IsFromRunFor;     // the run for the camp's leader
extern int ShowDungeonMapID;  // the function (function_router.h) whose screen was left for a dungeon; 0: none

extern bool SendTriggerWrap;                     // the player has asked for the way to another map
extern float LastSendTrigger, SendTriggerDelta;  // seconds between two requests or warnings at a gate

}  // namespace PLAYER

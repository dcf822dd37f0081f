#pragma once
#include "net/awaited.h"

// What is known of the present visit to a zone.
namespace PLAYER {

extern Awaited SendTriggerWrap;                   // the way to another map: until it opens, the player stands still
extern double LastSendTrigger, SendTriggerDelta;  // when a gate was last asked or replied, and the pause after it
void AwaitGate();                                 // a gate was asked to open
void LeaveGate();                     // it stays shut: the player may walk, and doesn't ask it again at once
extern double SkillAndFindTouchTime;  // when a skill button was last pressed; 0: not since the last touch

// Screens that open again when the player comes back to the world. Set by whatever leads the player away.
extern bool IsFromArena;
extern bool IsFromWonder;     // a stage of the wonderland
extern bool IsFromRunFor;     // the run for the camp's leader
extern int ShowDungeonMapID;  // the function (function_router.h) whose screen was left for a dungeon; 0: none

}  // namespace PLAYER

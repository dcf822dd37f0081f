#pragma once

// What is known of the present visit to a zone.
namespace PLAYER {

extern bool SendTriggerWrap;       // the player has asked for the way to another map
extern bool IsFromArena;           // a fight in the arena is over: its screen opens again
extern bool IsFromWonder;          // the same for a stage of the wonderland
extern bool AutoCommitQuest;       // the player hands quests in by itself when it arrives
extern float SkillAndFindTouchTime;  // when a skill button was last pressed; 0: not since the last touch

}  // namespace PLAYER

#pragma once
#include <string>

namespace Arena {

extern int myId;        // the opponent's actor
extern bool deadInJJC;  // it has been slain

void SetRecAlpha(float alpha);  // of the records of fights on the arena screen

// Puts a message box in front of the arena screen when that is open.
void MatchMsgBoxTransform(const std::string& boxName);

}  // namespace Arena

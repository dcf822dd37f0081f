#include "player/zone_visit.h"

#include "app/steps.h"
#include "player/player.h"

namespace PLAYER {

Awaited SendTriggerWrap;
double LastSendTrigger = -10, SendTriggerDelta = 2;
double SkillAndFindTouchTime = 0;
bool IsFromArena = false, IsFromWonder = false, IsFromRunFor = false;
int ShowDungeonMapID = 0;

void AwaitGate() {
  constexpr float kPatience = 3;  // seconds for a gate that doesn't answer; then the player has time to walk away
  SendTriggerWrap.Begin(kPatience);
  LastSendTrigger = engine::Time::Now() + kPatience;
}
void LeaveGate() {
  SendTriggerWrap.End();
  LastSendTrigger = engine::Time::Now();
}

}  // namespace PLAYER

void JourneyOff::Gate() {
  PLAYER::LeaveGate();
  PLAYER::isEnterByTrigger = false;
}

#pragma once
#include "features/quests/guide_manager.h"

// What the player sees and may touch while a step runs.
namespace GuideStep {

void Process(GuideStepInfo& step);              // every frame
void End(GuideStepInfo& step);                  // everything back to its place, and the screens forget it
bool IsPossible(const GuideStepInfo& step);     // what it asks for is on the screen
bool CanBeFollowed(const GuideStepInfo& step);  // and takes a tap right now
bool HasLostTarget(const GuideStepInfo& step);  // its list was drawn anew while it was lifted out of that

}  // namespace GuideStep

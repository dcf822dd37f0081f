#pragma once
#include "ui/panel.h"

// All quests, with their stories.
class Panel_QuestDetail : public IPanel {};

namespace PLAYER {
extern bool isActivityCamp;  // closing the quest screen leads back to the activities
}

#pragma once

namespace PLAYER {
extern bool isActivityCamp;  // closing the quest screen leads back to the activities
}

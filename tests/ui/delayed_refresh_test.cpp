/*
 * Checks that delayed refreshes stay queued until what they need is there, that an unknown type is
 * dropped, and that leaving a character empties the queue.
 */
#include "ui/delayed_refresh.h"

#include "app/steps.h"
#include "player/player.h"

TEST(DelayedRefresh, WaitsForWhatItNeeds) {
  using enum UI::DelayType;
  UI::Delay(static_cast<UI::DelayType>(99));
  UI::Delay(UPDATE_TEAM_CHANNEL);
  UI::Delay(CHECK_FAMILY);
  UI::Delay(CHECK_PET_DIE);
  UI::Process();
  EXPECT_EQ(UI::Delayed(), 3);  // no login to the chat, no actor
  PLAYER::AllLoginDone = true;
  UI::Process();
  EXPECT_EQ(UI::Delayed(), 2);
  CharacterEnd::Refreshes();
  EXPECT_EQ(UI::Delayed(), 0) << "they are not for the next character";
}

// The touch lock and the slow motion end with their holders, and with the scene.
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/widgets/ui_root.h"
#include "features/dungeons/panel_dungeon_res.h"
#include "scene/slow_motion.h"
#include "ui/touch_lock.h"
#include "world.h"

// The shift binds tighter than the comparison, so the mask must be exactly the Guide layer's bit:
// one more layer in it counts as unlocked.
static bool TouchesAreLocked() { return EventCamera::All().front()->eventMask == 1 << Layer::Guide; }

TEST(TouchLock, HoldsUntilTheLastHolderIsGone) {
  World world;
  world.PrepareScreens();
  UI::TouchLock first;
  {
    UI::TouchLock second;
    first.Take();
    second.Take();
    first.Release();
    EXPECT_TRUE(TouchesAreLocked());
    EXPECT_TRUE(UI::IsPanelVisible("Panel_GuideMask"));
  }
  // The second lock went out of scope without a Release, so its end alone has to give the hold
  // back.
  EXPECT_FALSE(TouchesAreLocked());
  EXPECT_FALSE(UI::IsPanelVisible("Panel_GuideMask"));

  first.Take();
  UI::OnEndScene();
  EXPECT_FALSE(TouchesAreLocked());
  UI::TouchLock ofTheNextScene;
  ofTheNextScene.Take();
  // A holder left over from the ended scene lets go late; that must not undo the new scene's lock.
  first.Release();
  EXPECT_TRUE(TouchesAreLocked());
}

TEST(SlowMotion, EndsWithTheResultScreenThatHoldsIt) {
  World world;
  world.PrepareScreens();
  UI::GetPanel<Panel_DungeonRes>()->slowMotion.Begin();
  EXPECT_FLOAT_EQ(Time::Scale(), 0.17f);
  UI::OnEndScene();
  world.Frame();
  EXPECT_EQ(Time::Scale(), 1);
}

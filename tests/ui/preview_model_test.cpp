/*
 * Builds a preview character and a pet under a screen's object, and checks what the finished model
 * carries and that a failed build leaves its parent empty.
 */
#include "ui/preview_model.h"

#include "actors/actor.h"
#include "base/log.h"
#include "player/actor_info.h"
#include "world.h"

TEST(PreviewModel, WearsWhatItsJobHasAndHangsOnTheScreen) {
  World world;
  world.PrepareScreens();
  world.Table(R"(<idspace id="Job"><row id="1" name="Knight" type="knight_m" head="7" Gender="m"/></idspace>)");
  auto root = world.NewObject("MainModel");
  auto model = VekUtil::MakePreviewCharacter("Knight", {1, 2, 3, 0, 0, 0, 0, 0, 9}, root, true, true);
  ASSERT_TRUE(model);
  auto actor = model->Get<Actor>();
  // The 7 comes from the head column of the Knight row, the 9 from the ninth place of the
  // equipment list.
  EXPECT_EQ(actor->Info->headTopId, 7);
  EXPECT_EQ(actor->Info->lastMount, 9);
  EXPECT_TRUE(actor->isPreviewModel);
  EXPECT_FALSE(actor->IsEnabled());
  EXPECT_EQ(model->Parent(), root);
  EXPECT_EQ(model->Layer(), root->Layer());
  // A turn by 345 degrees equals one by -15.
  EXPECT_NEAR(model->LocalEuler().y, 345, 0.01f);
}

TEST(PreviewModel, LeavesNothingBehindWhenItFails) {
  World world;
  world.PrepareScreens();
  auto root = world.NewObject("MainModel");
  EXPECT_FALSE(VekUtil::MakePreviewPet("no such pet", root, true, true));
  // A null result alone wouldn't show a half-built model that still hangs on the root.
  EXPECT_EQ(root->ChildCount(), 0);
}

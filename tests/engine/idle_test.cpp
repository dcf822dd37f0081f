/*
 * Holds an open, unchanging screen to zero memory allocations over ten frames, counting them after
 * it has settled.
 */
#include "allocations.h"
#include "engine/core/frame.h"
#include "engine/platform/resource.h"
#include "engine/templates/template.h"
#include "engine/widgets/draw_panel.h"
#include "ui/ui.h"

TEST(Screen, CostsNoMemoryWhileNothingChanges) {
  Resource::AddShippedContent();
  UI::MakeRoot();
  UI::InitScene();
  auto bag = Instantiate("UI/Sample/Sample_Bag", UI::GetRoot());
  auto panel = bag->Get<DrawPanel>();
  auto frames = [&](int count) {
    for (int i = 0; i < count; ++i) {
      RunFrame(1.0 / 30);
      panel->Prepare();
    }
  };
  frames(30);  // until it has opened
  // Without a working counter the zero below would prove nothing, so the test is skipped.
  if (!CountAllocations()) GTEST_SKIP();
  g_allocations = 0;
  frames(10);
  EXPECT_EQ(g_allocations, 0);
}

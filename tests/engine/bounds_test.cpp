// Numbers of templates and tables that are far too large neither hang nor overflow.
#include "config/data_list_manager.h"
#include "config/numbered_cells.h"
#include "engine/templates/template.h"
#include "engine/widgets/widget.h"
#include "engine/world/particles.h"
#include "world.h"

// The burst alone asks for far more particles than the system's own limit, so the count has to
// stop exactly there.
TEST(Bounds, LimitParticlesSizesAndCounts) {
  World world;
  auto sparks = Object::Make("sparks")->Add<ParticleSystem>();
  sparks->rate = 1e9f;
  sparks->bursts = {{0, 1e12f}};
  sparks->Play();
  world.Frame(3);
  EXPECT_EQ(sparks->Count(), sparks->most);

  world.Template("UI/Huge", R"(<Widget size="1e38,2147483647"/>)");
  auto huge = Instantiate("UI/Huge", nullptr)->Get<Widget>();
  // Two different huge numbers end up equal because both sides are cut to the same limit.
  EXPECT_EQ(huge->Width(), huge->Height());
  EXPECT_GT(huge->Width(), 4000);

  world.Table(
      R"(<idspace id="Pictures"><row id="1" EffCount="100000000" Eff1="a"/><row id="2" EffCount="1"/></idspace>)");
  // The row claims a hundred million cells but has one; the count must follow the cells, not the
  // claim.
  EXPECT_LE(CountOfNumbered(DataListManager::inst.GetData("Pictures", 1), "EffCount"), 3);
  EXPECT_EQ(CountOfNumbered(DataListManager::inst.GetData("Pictures", 2), "EffCount"), 1);
}

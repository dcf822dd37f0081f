#include "ui/bands.h"

#include "engine/widgets/draw_panel.h"
#include "ui/panel.h"

namespace UI {
namespace {
struct BandDepths {
  int lowest, highest;
};
// The windows' band has room for the depths that screens set themselves: 34 for the HUD over the arena, 35 for a
// player's details, 40 for the wonderland map and a dungeon's entry over the pop-up that leads there. The notice bars
// are fixed at 80.
constexpr BandDepths kBands[] = {{6, 9}, {10, 78}, {90, 98}, {100, 100}};
// Leaves a depth free between two screens, for things that the upper one puts just behind itself.
constexpr int kBandStep = 2;
}  // namespace

int DepthOnTop(const IPanel& panel) {
  if (panel.band == Band::Fixed) return panel.Depth();
  const auto [lowest, highest] = kBands[static_cast<int>(panel.band)];
  int depth = lowest;
  for (const DrawPanel* drawn : DrawPanel::InOrder()) {
    auto other = drawn->object->Get<IPanel>();
    if (!other || other.Get() == &panel || !other->IsVisible() || other->band > panel.band) continue;
    // Where the band is full, screens share a depth, and the one shown later is above.
    depth = std::max({depth, drawn->Depth(), std::min(drawn->Depth(), highest - kBandStep) + kBandStep});
  }
  return depth;
}

bool IsAnyBoxShown() {
  return std::ranges::any_of(DrawPanel::InOrder(), [](const DrawPanel* drawn) {
    auto panel = drawn->object->Get<IPanel>();
    return panel && panel->band == Band::Box && panel->IsVisible();
  });
}

}  // namespace UI

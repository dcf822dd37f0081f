// A box in a window's template is part of that window, so the money bar above the window lies above the box and its
// shade, too. The bar therefore shades itself.
#include "ui/inner_box.h"

#include <algorithm>

#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "engine/world/collider.h"
#include "ui/view.h"

// For a screen that turns faint and takes no taps while an inner box lies right beneath it.
class YieldsToInnerBox final : public Component {
 protected:
  void LateFrame() override;

 private:
  bool m_yields = false;
};

COMPONENT(InnerBox)
COMPONENT(YieldsToInnerBox)

void YieldsToInnerBox::LateFrame() {
  constexpr float kFaint = 0.3f;
  const auto panel = object->Get<DrawPanel>();
  const auto& panels = DrawPanel::InOrder();
  const auto place = std::ranges::find(panels, panel.Get());
  const bool yields = place != panels.begin() && place != panels.end() && place[-1]->object->GetAbove<InnerBox>();
  if (std::exchange(m_yields, yields) == yields) return;
  panel->SetAlpha(yields ? kFaint : 1);
  for (auto& collider : object->AllBelow<Collider>(true)) collider->SetEnabled(!yields);
}

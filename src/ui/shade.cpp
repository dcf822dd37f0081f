/*
 * Works out each frame how much darkness a shade still has to add to the darkest one above it.
 * Enabled shades stand in one shared list in the order in which they opened, which decides between
 * two in the same draw panel.
 */
#include "ui/shade.h"

#include <algorithm>
#include <vector>

#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/widget.h"

COMPONENT(Shade)

static std::vector<const Shade*>& Shown() {
  static auto* all = new std::vector<const Shade*>;
  return *all;
}

// Read once here, because LateFrame overwrites the alpha.
void Shade::Created() { m_darkness = object->Get<engine::Widget>()->Alpha(); }
void Shade::Enabled() { Shown().push_back(this); }
void Shade::Disabled() { std::erase(Shown(), this); }

bool Shade::IsBelow(const Shade& other) const {
  const auto mine = object->Get<engine::Widget>()->Panel(), its = other.object->Get<engine::Widget>()->Panel();
  if (!mine || !its) return false;
  if (mine != its) return mine->IsBelow(*its);
  return std::ranges::find(Shown(), this) < std::ranges::find(Shown(), &other);  // the later one opened above it
}

void Shade::LateFrame() {
  float above = 0;  // as long as a window fades in or out, so does its shade
  for (const Shade* other : Shown())
    if (other != this && IsBelow(*other))
      above = std::max(above, other->m_darkness * other->object->Get<engine::Widget>()->Panel()->FinalAlpha());
  // With 0.7 wanted and 0.5 above, this one gets 0.4: 0.6 times 0.5 lets 0.3 through, which is 0.7
  // dark.
  object->Get<engine::Widget>()->SetAlpha(std::max(0.0f, (m_darkness - above) / (1 - above)));
}

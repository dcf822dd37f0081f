#include "ui/fits_page.h"

#include <algorithm>
#include <cmath>

#include "engine/core/describe.h"
#include "engine/widgets/widget.h"

COMPONENT(FitsPage, page, text, margin)

namespace {
// Takes `less` off a box's height, at the middle of its page, which is `high` units high. Below 0 it adds height.
void Fold(const Object& box, float middle, int high, int less) {
  for (Object* part : box.Children()) {
    auto at = part->LocalPosition();
    const float above = at.y - middle;
    if (std::abs(above) > high / 2.0f) {
      at.y -= std::copysign(0.5f, above) * static_cast<float>(less);
      part->SetLocalPosition(at);
    } else if (auto ground = part->Get<engine::Widget>(); ground && ground->Height() >= high) {
      Fold(*part, -above, high, less);
      ground->SetHeight(ground->Height() - less);
    }
  }
}
}  // namespace

void FitsPage::Fit() {
  if (text->Height() == m_textHeight) return;
  m_textHeight = text->Height();
  const int high = page->Height(), full = high + m_folded;
  const int folded = std::max(full - (m_textHeight + 2 * margin), 0);
  Fold(*object, page->object->LocalPosition().y, high, folded - m_folded);
  m_folded = folded;
}

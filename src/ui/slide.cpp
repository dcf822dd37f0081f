#include "ui/slide.h"

#include <algorithm>

#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/core/frame.h"
#include "engine/widgets/widget.h"
#include "ui/panel.h"

namespace UI {

constexpr float kGlance = 0.25f;  // nobody has seen what lay there for less
constexpr double kToLook = 0.6;

Slide::Thing::Thing(std::uint64_t what, Object& itsRow)
    : uid(what), row(&itsRow), place(itsRow.GetAbove<IPanel>()->object->ToLocal(itsRow.Position())) {}

void Slide::Begin(const Things& before, const Things& after) {
  const bool isSeen = std::ranges::any_of(
      before, [](auto& one) { return one.row && one.row->template GetAbove<engine::NewOnScreen>()->Seen() > kGlance; });
  if (!isSeen) m_before.clear();
  if (!isSeen || before == after || Time::Real() - m_begun < kGlance) return;
  m_before = before;
  m_begun = Time::Real();
}

Ptr<Object> Slide::MeantBy(Object& tapped, const Things& now) const {
  if (Pointer::Clicked() != &tapped || Time::Real() - m_begun > kToLook) return nullptr;
  const Vector3 place = Thing(0, tapped).place;
  const float near = static_cast<float>(tapped.Get<Widget>()->Height()) / 2;
  const auto lay = std::ranges::find_if(m_before, [&](auto& one) { return (one.place - place).Length() < near; });
  if (lay == m_before.end()) return nullptr;
  const auto meant = std::ranges::find(now, lay->uid, &Thing::uid);
  return meant == now.end() || meant->row == &tapped ? nullptr : meant->row.Get();
}

}  // namespace UI

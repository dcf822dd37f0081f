/*
 * Redirects a tap to the thing that lay under the finger before a list was filled anew. Begin
 * keeps the old places for a short time; MeantBy looks for the tapped place among them and then
 * for the row that the same uid has now.
 */
#include "ui/slide.h"

#include <algorithm>

#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/core/frame.h"
#include "engine/widgets/widget.h"
#include "ui/panel.h"

namespace UI {

// Seconds until one can have seen that it has slid, and between two taps without a look.
constexpr double kToLook = 0.6, kQuick = 0.4;

Slide::Thing::Thing(std::uint64_t what, Object& itsRow)
    : uid(what), row(&itsRow), place(itsRow.GetAbove<IPanel>()->object->ToLocal(itsRow.Position())) {}

void Slide::Begin(const Things& before, const Things& after) {
  constexpr float Glance = 0.25f;
  const bool isSeen = std::ranges::any_of(
      before, [](auto& one) { return one.row && one.row->template GetAbove<engine::NewOnScreen>()->Seen() > Glance; });
  // Rows that were hardly seen can't have been aimed at, so a time that still runs ends too.
  if (!isSeen) m_end = 0;
  if (!isSeen || before == after) return;
  if (Time::Real() > m_end) m_before = before;  // else it still goes by what it saw first
  m_end = Time::Real() + kToLook;
}

Ptr<Object> Slide::MeantBy(Object& tapped, const Things& now) {
  if (Pointer::Clicked() != &tapped || Time::Real() > m_end) return nullptr;
  m_end = std::max(m_end, Time::Real() + kQuick);
  const Vector3 place = Thing(0, tapped).place;
  const float near = static_cast<float>(tapped.Get<Widget>()->Height()) / 2;
  // With A, B and C in rows 100 high, using up A moves C to where B lay. A tap there finds B, less
  // than 50 away, and gives B's present row.
  const auto lay = std::ranges::find_if(m_before, [&](auto& one) { return (one.place - place).Length() < near; });
  if (lay == m_before.end()) return nullptr;
  const auto meant = std::ranges::find(now, lay->uid, &Thing::uid);
  return meant == now.end() || meant->row == &tapped ? nullptr : meant->row.Get();
}

}  // namespace UI

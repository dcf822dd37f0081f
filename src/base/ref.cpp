#include "base/ref.h"

namespace base {

void ThrowMissing() { throw MissingValue("a missing value was used"); }

namespace {
// What a target points at once it is gone.
Life* Dead() {
  static Life dead{nullptr, 1};
  return &dead;
}
}  // namespace

Life* Tracked::GetLife() const {
  if (!m_life) m_life = new Life{const_cast<Tracked*>(this)};
  return m_life;
}

void Tracked::EndLife() {
  Life* life = std::exchange(m_life, Dead());
  if (!life || life == m_life) return;
  life->target = nullptr;
  if (life->refs == 0) delete life;
}

void AddOwner(Life* life) { ++life->owners; }

// The record is gone for all others before its destructor runs: whom that calls can't hold it again.
void DropOwner(Life* life) {
  if (--life->owners == 0 && life->target && life->destroy) life->destroy(std::exchange(life->target, nullptr));
}

}  // namespace base

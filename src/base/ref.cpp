#include "base/ref.h"

namespace base {

void ThrowMissing() { throw MissingValue("a missing value was used"); }

namespace {
// The life of every target that has ended.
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

// References become null before the destructor runs, so nothing that it calls can hold the object again.
void DropOwner(Life* life) {
  if (--life->owners == 0 && life->target && life->destroy) life->destroy(std::exchange(life->target, nullptr));
}

}  // namespace base

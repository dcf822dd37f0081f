#include "base/ref.h"

namespace base {

void ThrowMissing() { throw MissingValue("a missing value was used"); }

Life* Tracked::GetLife() const {
  if (!m_life) m_life = new Life{const_cast<Tracked*>(this)};
  return m_life;
}

void Tracked::EndLife() {
  if (!m_life) return;
  m_life->target = nullptr;
  if (m_life->refs == 0) delete m_life;
  m_life = nullptr;
}

void AddOwner(Life* life) { ++life->owners; }

void DropOwner(Life* life) {
  if (--life->owners == 0 && life->target && life->destroy) life->destroy(life->target);
}

}  // namespace base

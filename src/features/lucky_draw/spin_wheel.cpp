#include "features/lucky_draw/spin_wheel.h"

#include <cmath>

namespace {

// Gathers speed, and keeps it past its end, for as long as the answer takes.
float FastCurve(float progress) {
  constexpr float RunUp = 0.25f, Speed = 1 / (1 - RunUp / 2);
  return Speed * (progress < RunUp ? progress * progress / (2 * RunUp) : progress - RunUp / 2);
}
float SlowCurve(float progress) { return 1 - (1 - progress) * (1 - progress); }

}  // namespace

void SpinWheel::Enter(ArrowState state, DateTime now) {
  m_state = state;
  m_since = now;
}

void SpinWheel::StopRouting(int sector) {
  m_target = sector;
  m_state = ArrowState::MoveToOpposite;
}

bool SpinWheel::Step(DateTime now, const WheelMotion& motion) {
  const auto passed = static_cast<float>(SecondsInState(now));
  switch (m_state) {
    case ArrowState::Stop: break;
    case ArrowState::Start:
      if (motion.StartDuring > 0) m_turn = FastCurve(passed / motion.StartDuring) * motion.StartTotalAngle;
      break;
    case ArrowState::MoveToOpposite:
      m_lastAngle = m_turn - 360 * std::ceil(m_turn / 360);
      Enter(ArrowState::SlowDown, now);
      break;
    case ArrowState::SlowDown: {
      const bool isOver = passed >= motion.StopDuring;
      const float distance = GetTargetAngle(m_target) - std::trunc(m_lastAngle) + motion.StopDuringAngle;
      m_turn = m_lastAngle + distance * (isOver ? 1 : SlowCurve(passed / motion.StopDuring));
      if (isOver) Enter(ArrowState::Stop, now);
      return isOver;
    }
  }
  return false;
}

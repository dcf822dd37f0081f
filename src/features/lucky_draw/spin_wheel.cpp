/*
 * Turns game time into the arrow's angle. While the arrow moves, its owner calls Step each frame,
 * which works out the turn from the seconds spent in the current state, so the frame rate doesn't
 * change the path. StopRouting only marks the target; the next Step starts the slowdown.
 */
#include "features/lucky_draw/spin_wheel.h"

#include <cmath>

namespace {

// Gathers speed, and keeps it past its end, for as long as the answer takes.
float FastCurve(float progress) {
  // Speed makes the curve reach 1 at progress 1: 1 / 0.875 × (1 − 0.125).
  constexpr float RunUp = 0.25f, Speed = 1 / (1 - RunUp / 2);
  return Speed * (progress < RunUp ? progress * progress / (2 * RunUp) : progress - RunUp / 2);
}
float SlowCurve(float progress) { return 1 - (1 - progress) * (1 - progress); }

}  // namespace

void SpinWheel::RunFast(float passed, float total, float maxAngle) {
  if (total > 0) m_turn = FastCurve(passed / total) * maxAngle;
}
void SpinWheel::RunSlowDown(float passed, float total, float startAngle, float maxAngle) {
  m_turn = startAngle + SlowCurve(passed / total) * maxAngle;
}

void SpinWheel::ChangeArrowState(ArrowState state, double now) {
  mArrowState = state;
  m_since = now;
  if (state == ArrowState::SlowDown) mLastAngle = m_turn - 360 * std::ceil(m_turn / 360);
}

void SpinWheel::StopRouting(int sector) {
  mStopTarget = sector;
  mArrowState = ArrowState::MoveToOpposite;
}

bool SpinWheel::Step(double now, const WheelMotion& motion) {
  const auto passed = static_cast<float>(SecondsInState(now));
  switch (mArrowState) {
    case ArrowState::Stop: break;
    case ArrowState::Start: RunFast(passed, motion.StartDuring, motion.StartTotalAngle); break;
    case ArrowState::MoveToOpposite: ChangeArrowState(ArrowState::SlowDown, now); break;
    case ArrowState::SlowDown: {
      // From turn 800, mLastAngle is −280. Sector 0 lies at 202.5, so with a StopDuringAngle of
      // 720 the distance is 1202.5 and the arrow rests at 922.5, two turns past 202.5.
      const float distance = GetTargetAngle(mStopTarget) - std::trunc(mLastAngle) + motion.StopDuringAngle;
      if (passed < motion.StopDuring) {
        RunSlowDown(passed, motion.StopDuring, mLastAngle, distance);
        break;
      }
      Stop(mLastAngle + distance);
      ChangeArrowState(ArrowState::Stop, now);
      return true;
    }
  }
  return false;
}

#pragma once
#include "features/lucky_draw/luck_draw.h"

enum class ArrowState { Stop, Start, MoveToOpposite, SlowDown };

// The arrow of a wheel. It gets the game time, and works out how far it has turned: clockwise, in degrees. It spins
// until it gets the sector that was won, and then slows down onto it.
class SpinWheel {
 public:
  static constexpr int Sectors = 8;
  static float GetTargetAngle(int sector) { return static_cast<float>((sector + Sectors / 2) % Sectors) * 45 + 22.5f; }

  ArrowState State() const { return mArrowState; }
  float Turn() const { return m_turn; }
  int Target() const { return mStopTarget; }
  double SecondsInState(double now) const { return now - m_since; }

  void ChangeArrowState(ArrowState state, double now);  // it stops where it is
  void StopRouting(int sector);
  bool Step(double now, const WheelMotion& motion);  // true when it has just come to rest on its target

 private:
  void RunFast(float passed, float total, float maxAngle);
  void RunSlowDown(float passed, float total, float startAngle, float maxAngle);
  void Stop(float angle) { m_turn = angle; }

  ArrowState mArrowState = ArrowState::Stop;
  double m_since = 0;  // when it entered that state
  float m_turn = 0;
  float mLastAngle = 0;  // where it began to slow down, above −360 and at most 0
  int mStopTarget = -1;
};

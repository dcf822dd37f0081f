#pragma once
#include "base/date_time.h"
#include "features/lucky_draw/luck_draw.h"

enum class ArrowState { Stop, Start, MoveToOpposite, SlowDown };

// The arrow of a wheel. It is told the time, and says how far it has turned: clockwise, in degrees. It spins until it
// hears what was won, and then slows down onto that sector.
class SpinWheel {
 public:
  static constexpr int Sectors = 8;
  static float GetTargetAngle(int sector) { return static_cast<float>((sector + Sectors / 2) % Sectors) * 45 + 22.5f; }

  ArrowState State() const { return m_state; }
  float Turn() const { return m_turn; }
  int Target() const { return m_target; }
  double SecondsInState(base::DateTime now) const { return std::max(0.0, (now - m_since).TotalSeconds()); }

  void Begin(base::DateTime now) { Enter(ArrowState::Start, now); }
  void StopRouting(int sector);
  void Halt(base::DateTime now) { Enter(ArrowState::Stop, now); }  // where it is
  bool Step(base::DateTime now, const WheelMotion& motion);        // true when it has just come to rest on its target

 private:
  void Enter(ArrowState state, base::DateTime now);

  ArrowState m_state = ArrowState::Stop;
  base::DateTime m_since;
  float m_turn = 0;
  float m_lastAngle = 0;  // where it began to slow down, above −360 and at most 0
  int m_target = -1;
};

#pragma once
#include <array>
#include <optional>

#include "base/date_time.h"

class Row;

// The war's week, from Sunday to Saturday.
class WarSchedule {
 public:
  enum class State {
    SelectStart,
    SelectEnd,
    SemiPrepare,
    SemiEnter,
    SemiProcess,
    FinalPrepare,
    FinalEnter,
    FinalProcess
  };
  enum Point {
    SelectionStart,
    SelectionEnd,
    SemiPrepareStart,
    SemiPrepareEnd,
    SemiStart,
    SemiEnd,
    FinalPrepareEnd,
    FinalStart,
    FinalEnd,
    Points
  };

  static std::optional<WarSchedule> Read(const Row& config);  // empty when a point can't be read
  base::DateTime At(Point point, base::DateTime now) const;   // in the week of `now`
  State StateAt(base::DateTime now, State last) const;        // before the week's first point it stays `last`
  base::DateTime EndOf(State state, base::DateTime now) const { return At(Point(static_cast<int>(state) + 1), now); }

 private:
  std::array<base::TimeSpan, Points> m_sinceSunday;  // state n lasts from point n to the next one
};

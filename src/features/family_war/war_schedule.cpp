/*
 * Turns nine config texts into offsets from the start of Sunday, then lays them over the week of a
 * given moment to tell which stage is running.
 */
#include "features/family_war/war_schedule.h"

#include "base/number.h"
#include "base/text.h"
#include "config/data_list.h"

std::optional<WarSchedule> WarSchedule::Read(const Row& config) {
  // The order must match the enum Point, whose values index this array.
  constexpr const char* Columns[Points] = {"SelectionStart",       "SelectionEnd",    "SemiFinalsPrepareStart",
                                           "SemiFinalsPrepareEnd", "SemiFinalsStart", "SemiFinalsEnd",
                                           "FinalsPrepareEnd",     "FinalsStart",     "FinalsEnd"};
  WarSchedule schedule;
  for (int point = 0; point < Points; ++point) {
    const auto parts = Split(config.Get(Columns[point]), "|");  // "6|20:00:00"
    DateTime time;
    if (parts.size() < 2 || !DateTime::TryParse(parts[1], time)) return {};
    // Only the time of day is kept: "6|20:00:00" becomes 6 days and 20 hours, which is Saturday
    // evening.
    schedule.m_sinceSunday[point] = TimeSpan::FromDays(ToInt(parts[0])) + time.TimeOfDay();
  }
  return schedule;
}

DateTime WarSchedule::At(Point point, DateTime now) const {
  return now.Date().AddDays(-now.DayOfWeek()) + m_sinceSunday[point];
}

WarSchedule::State WarSchedule::StateAt(DateTime now, State last) const {
  // A state includes its first instant but not its end.
  for (int point = 0; point < FinalEnd; ++point)
    if (At(Point(point), now) <= now && now < At(Point(point + 1), now)) return static_cast<State>(point);
  return now > At(FinalEnd, now) ? State::SelectStart : last;
}

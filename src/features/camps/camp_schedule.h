#pragma once
#include <string>
#include <vector>

#include "base/date_time.h"
#include "config/data_list.h"

// When the camps fight for their flags: plain functions of the time.
struct CampSchedule {
  // The map is cleared; the celebrities may enter; everybody may; they fight; there is no battle.
  enum class State { Clean, NotifyHall, NotifyNormal, Start, End };
  struct OpenTime {
    int Hour = 0, Min = 0;
  };
  struct Times {  // of one battle: when each of these states begins
    base::DateTime clean, hall, normal, start, end;
  };
  struct Phase {
    State state = State::End;
    Times times;  // none before the day's first battle
  };

  CampSchedule() = default;
  explicit CampSchedule(const Row& config);  // throws for a time that isn't one
  std::vector<OpenTime> NormalRefreshTime, WeekendRefreshTime;
  int CleanDetla = 0, NoticeHallOfFameDelta = 0, NoticeOnlineDelta = 0, BattleDuring = 0;  // seconds

  Phase PhaseAt(base::DateTime now) const;
  State Following(State state,
                  base::DateTime now) const;  // the next one in the minute in which it is due; else the same

  // For the calendar, to which Saturday is a day like the others.
  std::string OpenTimeText(base::DateTime now) const;  // of the next battle; "" in the hour of one
  std::string EndTimeText(base::DateTime now) const;   // of the present one; "" without one
  int OpenedToday(base::DateTime now) const;

 private:
  Times TimesOf(OpenTime opening, base::DateTime day) const;
  const std::vector<OpenTime>& Fought(base::DateTime day) const;
  const std::vector<OpenTime>& Listed(base::DateTime day) const;
};

CampSchedule::OpenTime ParseOpenTime(std::string_view text);  // "20:30"; throws for anything else

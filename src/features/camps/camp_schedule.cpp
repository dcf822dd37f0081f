/*
 * Works out from the configured opening times which state the camp battle is in, when it turns to
 * the next, and what the calendar shows. The constructor parses the times once; after that every
 * answer is computed from the time passed in. TimesOf turns an opening into the five moments of a
 * battle, and PhaseAt and Following step through them with kCampTurns. Fought supplies the
 * openings for the battle itself and Listed those for the calendar.
 */
#include "features/camps/camp_schedule.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"

CampSchedule::OpenTime ParseOpenTime(std::string_view text) {
  const auto parts = Split(text, ":");
  // A missing or unreadable part becomes -1, which the range check below rejects: "20" gives a
  // minute of -1 and throws.
  const CampSchedule::OpenTime time{ToInt(parts.front(), -1), parts.size() > 1 ? ToInt(parts[1], -1) : -1};
  if (time.Hour < 0 || time.Hour > 23 || time.Min < 0 || time.Min > 59)
    throw std::runtime_error("not a time of day: \"" + std::string(text) + '"');
  return time;
}

CampSchedule::CampSchedule(const Row& config)
    : CleanDetla(config.GetInt("CleanDelta")),
      NoticeHallOfFameDelta(config.GetInt("BroadCastHallOfFame")),
      NoticeOnlineDelta(config.GetInt("BroadCastNoraml")),
      BattleDuring(config.GetInt("BattleDuring")) {
  for (auto& time : Split(config.Get("NormalOpenTime"), "|")) NormalRefreshTime.push_back(ParseOpenTime(time));
  for (auto& time : Split(config.Get("WeekendOpenTime"), "|")) WeekendRefreshTime.push_back(ParseOpenTime(time));
}

CampSchedule::Times CampSchedule::TimesOf(OpenTime opening, DateTime day) const {
  // An opening at 20:30 with deltas of 600, 300 and 120 seconds and a battle of 1800 gives 20:20,
  // 20:25, 20:28, 20:30 and 21:00.
  const DateTime start = day.Date().AddMinutes(opening.Hour * 60 + opening.Min);
  return {start.AddSeconds(-CleanDetla), start.AddSeconds(-NoticeHallOfFameDelta), start.AddSeconds(-NoticeOnlineDelta),
          start, start.AddSeconds(BattleDuring)};
}

const std::vector<CampSchedule::OpenTime>& CampSchedule::Fought(DateTime day) const {
  constexpr int Saturday = 6;
  // Saturday fights at the weekend times but is listed with the normal ones; on Sunday both use
  // the weekend times.
  return day.DayOfWeek() == Saturday ? WeekendRefreshTime : Listed(day);
}
const std::vector<CampSchedule::OpenTime>& CampSchedule::Listed(DateTime day) const {
  constexpr int Sunday = 0;
  return day.DayOfWeek() == Sunday ? WeekendRefreshTime : NormalRefreshTime;
}

namespace {
// The rows must stay in this order, each starting from the state the row before leads to, because
// PhaseAt passes over them once for each opening.
constexpr struct CampTurn {
  CampSchedule::State from;
  DateTime CampSchedule::Times::*at;
  CampSchedule::State to;
} kCampTurns[] = {
    {CampSchedule::State::End, &CampSchedule::Times::clean, CampSchedule::State::Clean},
    {CampSchedule::State::Clean, &CampSchedule::Times::hall, CampSchedule::State::NotifyHall},
    {CampSchedule::State::NotifyHall, &CampSchedule::Times::normal, CampSchedule::State::NotifyNormal},
    {CampSchedule::State::NotifyNormal, &CampSchedule::Times::start, CampSchedule::State::Start},
    {CampSchedule::State::Start, &CampSchedule::Times::end, CampSchedule::State::End},
};
}  // namespace

CampSchedule::Phase CampSchedule::PhaseAt(DateTime now) const {
  Phase phase;
  for (const OpenTime opening : Fought(now)) {
    const Times times = TimesOf(opening, now);
    // Several turns can follow in one pass. For the 20:30 opening, 20:26 goes from End to Clean to
    // NotifyHall and stops there. After 21:00 the pass returns to End, ready for a later opening.
    for (auto& turn : kCampTurns)
      if (phase.state == turn.from && now >= times.*turn.at) phase = {turn.to, times};
  }
  return phase;
}

CampSchedule::State CampSchedule::Following(State state, DateTime now) const {
  for (auto& turn : kCampTurns) {
    if (turn.from != state) continue;
    for (const OpenTime opening : Fought(now)) {
      const DateTime due = TimesOf(opening, now).*turn.at;
      // Seconds are ignored, so a turn due at 20:25 is found throughout that minute. A caller that
      // doesn't ask within it gets the old state back.
      if (due.Hour() == now.Hour() && due.Minute() == now.Minute()) return turn.to;
    }
  }
  return state;
}

std::string CampSchedule::OpenTimeText(DateTime now) const {
  constexpr int Lateness = 10;  // minutes
  auto text = [&](OpenTime opening) { return Format("{0:HH : mm}", TimesOf(opening, now).start); };
  for (const OpenTime opening : Listed(now)) {
    // For 20:30 the text is empty from 20:00 to 20:40; from 20:41 the search moves on to a later
    // opening, or to the first in the list.
    if (now.Hour() == opening.Hour && now.Minute() <= opening.Min + Lateness) return "";
    if (now.Hour() < opening.Hour) return text(opening);
  }
  return Listed(now).empty() ? "" : text(Listed(now).front());
}

std::string CampSchedule::EndTimeText(DateTime now) const {
  // Counts from the clearing of the map, not from the fight: at 20:20 the answer is already "21 :
  // 00".
  for (const OpenTime opening : Listed(now))
    if (const Times times = TimesOf(opening, now); times.clean <= now && now <= times.end)
      return Format("{0:HH : mm}", times.end);
  return "";
}

// Doesn't count a running battle, or the calendar would refuse the player the day's last one.
int CampSchedule::OpenedToday(DateTime now) const {
  return static_cast<int>(
      std::ranges::count_if(Listed(now), [&](OpenTime one) { return TimesOf(one, now).end < now; }));
}

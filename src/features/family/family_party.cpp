/*
 * Reads the weekly timetable of the family's parties, answers whether one is coming or going on,
 * and announces the start in a notice. StartFamilyParty must have run before the questions mean
 * anything, since it fills the timetable they share. All comparisons use the synchronised time and
 * take a party's start as a moment of today.
 */
#include "features/family/family_party.h"

#include "app/game_manager.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "notify/notice_manager.h"
#include "player/player.h"

namespace GameManager {

// Keyed by the day, so there is one party a day at most.
OrderedMap<int, TimeSpan> familyPartyDic;
int partySeconds = 0, updateEXPPeriod = 0;
bool isSendFamilyMsg = false;

// "0|20:30+3|20:30"
static void ReadParties() {
  Row config = DataListManager::inst.GetData("FamilyBarConfig", 1);
  for (const std::string& entry : Split(config.Get("StartTime"), "+", EmptyParts::Drop)) {
    auto parts = Split(entry, "|:");
    if (parts.size() < 3) continue;
    // "3|20:30" splits into 3, 20 and 30, which stores 20 * 60 + 30 = 1230 minutes for Wednesday.
    familyPartyDic.Set(ToInt(parts[0]), TimeSpan::FromMinutes(ToInt(parts[1]) * 60 + ToInt(parts[2])));
  }
  partySeconds = config.GetInt("Duration") * 60;
  updateEXPPeriod = config.GetInt("UpdatePeriod");
}

static Routine DoFamilyParty() {
  co_await Until([] { return PLAYER::CurrentActor() && isPanelLoadingDone; });
  while (!isSendFamilyMsg && CheckFamilyParty()) {
    co_await Seconds(1);
    // Asked right after the pause and before the loop's own test. Once the start has passed,
    // CheckFamilyParty is false, and testing it first would end the loop without the notice.
    if (!CanJoinFamilyParty()) continue;
    NoticeManager::Inst().AddFamilyMsg(TEXT::MESSAGE("FamilyPartyTip"));
    isSendFamilyMsg = true;
  }
}

void StartFamilyParty() {
  if (familyPartyDic.Empty()) ReadParties();
  // Stopping the earlier run keeps a second call from leaving two watchers that both announce the
  // party.
  Host().Stop("FamilyParty");
  Host().Start("FamilyParty", DoFamilyParty());
}

// Whether the test holds for a party: it gets the day of the week, and the party's time as a moment of today.
static bool AnyParty(const auto& test) {
  DateTime today = RefreshTimer::GetSyncTime().Date();
  for (auto& [day, time] : familyPartyDic)
    if (test(day, today + time)) return true;
  return false;
}

bool CheckFamilyParty() {
  DateTime now = RefreshTimer::GetSyncTime();
  return AnyParty([&](int day, DateTime start) { return day == now.DayOfWeek() && now <= start; });
}
bool CanJoinFamilyParty() {
  DateTime now = RefreshTimer::GetSyncTime();
  return AnyParty([&](int day, DateTime start) {
    // Both ends count: 20:30 with 1800 seconds can be joined from 20:30:00 up to 21:00:00.
    return day == now.DayOfWeek() && start <= now && now <= start.AddSeconds(partySeconds);
  });
}

std::string GetFamilyPartyStartTime() {
  if (familyPartyDic.Empty()) return "";
  DateTime now = RefreshTimer::GetSyncTime();
  int day = familyPartyDic.EntryAt(0).key;  // next week's first, unless one comes before
  // AnyParty serves as a search here, and returning true stops it at the first match. With parties
  // on days 0 and 3, Monday finds 3. Thursday finds none and keeps 0, as does Wednesday from the
  // moment its party starts.
  AnyParty([&](int d, DateTime start) {
    bool comes = d > now.DayOfWeek() || (d == now.DayOfWeek() && now < start);
    if (comes) day = d;
    return comes;
  });
  TimeSpan time = familyPartyDic.At(day);
  std::string when = Format(TEXT::LABEL("EveryWeek"), GetDayOfWeekCN(day), time.Hours(),
                            (time.Minutes() < 10 ? "0" : "") + ToText(time.Minutes()));
  return Format(TEXT::MESSAGE("FamilyPartyStartTime"), when);
}

std::string GetDayOfWeekCN(int num) {
  static constexpr const char* keys[] = {"Seven", "One", "Two", "Three", "Four", "Five", "Six"};
  return num >= 0 && num < 7 ? TEXT::LABEL(keys[num]) : "";
}

}  // namespace GameManager

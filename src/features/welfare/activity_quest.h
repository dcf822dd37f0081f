#pragma once
#include <array>
#include <optional>
#include <string>

#include "app/refresh_timer.h"
#include "base/date_time.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "features/welfare/activity_box.h"

enum class ActivityState { Lock, Finish, Active };

// Something that can be done or claimed once a day, and adds to the liveness: a row of "Quest".
class ActivityQuest : public base::Tracked {
 public:
  enum Kind { Elsewhere, Stamina, SweepTickets, MonthCard, WeekCard, ExpDungeon };

  ActivityQuest(const Row& row, int id, int count);
  void Invalidate(int count);  // as the server reports it
  void InitState();            // before it is shown: what it leads to may have opened

  int Id;
  std::string Name;
  int Value;  // liveness
  int ActiveType;
  int Count, CountMax;
  int FirOrder = 0, Order = 0;  // its group in the list, and its place there
  int PanelID = -1;             // the function that it leads to
  ActivityState MyState = ActivityState::Lock;
  int OpenLevel = 0, OpenTaskId = 0;  // what unlocks it

  bool ComesBefore(const ActivityQuest& other) const;  // in the list; this is no strict order
  std::string ResCnt() const;                          // what a claim gives
  static int RestDay();                                // of the month's card
  static int WeekRestDay();

  // --- the claim of stamina, tickets or a card's diamonds; it is answered once
  void GetRes(ActivityReply reply);
  bool IsAnsweredBy(const PKS_ZC_GET_ACTIVITY_REWARD& m) const;
  void GetResResult(const PKS_ZC_GET_ACTIVITY_REWARD& m);

  // Nothing sets these.
  bool IsTimeUp = false;
  base::Callback<void()> onInvalidateFinish;

 private:
  void FollowCount();
  void FollowHuntingTime();

  ActivityReply resCallback;
};

// Three times a day stamina is handed out, by the server's clock.
struct StaminaWindow {
  int index;
  int amount;
  base::DateTime start, end;  // whole hours; both belong to it

  static std::array<StaminaWindow, 3> TimeList(base::DateTime day);
  static std::optional<StaminaWindow> GetCurTimeAry(base::DateTime now = RefreshTimer::GetSyncTime());
  static int GetCurTimeAryIdx();  // −1: between them
  // After the last one, the day's first.
  static StaminaWindow GetNextTimeAry(base::DateTime now = RefreshTimer::GetSyncTime());
  static std::optional<StaminaWindow> Due(base::DateTime now = RefreshTimer::GetSyncTime());  // can be claimed
  static bool CanGetPhysical() { return Due().has_value(); }
};

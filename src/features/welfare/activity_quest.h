#pragma once
#include <optional>
#include <string>

#include "base/date_time.h"
#include "base/ref.h"
#include "config/data_list.h"

enum class ActivityState { Lock, Finish, Active };

// Something that can be done or claimed once a day, and adds to the liveness: a row of "Quest".
class ActivityQuest : public base::Tracked {
 public:
  enum Kind { Elsewhere, Stamina, SweepTickets, MonthCard, WeekCard, ExpDungeon };
  static constexpr int ExpDungeonLimit = 123;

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

 private:
  void FollowCount();
  void FollowHuntingTime();
};

// Three times a day stamina is handed out, by the server's clock.
struct StaminaWindow {
  int index;
  int amount;
  base::DateTime start, end;  // whole hours; both belong to it

  static std::optional<StaminaWindow> Current();
  static StaminaWindow Next();  // after the last one, the day's first
  static bool CanGetPhysical();
};

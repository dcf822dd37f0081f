#pragma once
#include <array>
#include <optional>

#include "base/ref.h"
#include "features/camps/camp_schedule.h"

class Actor;
class Panel_CampBattle;

// The daily battle for the three areas of the battlefield. Its phase is followed while the player is there.
class CampBattleManager {
 public:
  using State = CampSchedule::State;
  static void Init();  // once, when the server's time is known
  static bool FinishInit;
  static Row Config();
  static int BattleID;                  // the map
  static bool IsBattleMap(int zoneID);  // −1: the present one
  static bool IsCampBattleMap() { return IsBattleMap(-1); }
  static bool IsFamous;                                  // the player is a celebrity, and may enter early
  static bool CanEnterWorldMap(base::Ptr<Actor> actor);  // at this hour

  // --- phases
  static void Process();  // every frame
  static State CurState() { return mState; }
  static State CalcCurState(base::DateTime now, bool refreshUI);  // also sets the five times
  // The map is cleared; the celebrities are called; everybody is; the battle begins; it ends.
  static base::DateTime CurCleanTime, CurHallTime, CurNormalTime, CurRefreshTime, CurEndTime;
  static void CheckState(base::DateTime now);  // one phase on, in the minute in which that is due
  static void BeginEnd();
  static void UpdateLastWin();
  // What the calendar shows.
  static std::string CampBattleOpenTime();
  static std::string CampBattleDungeonOpenTime();
  static int CampBattleTimes();

  // --- how it stands; camps are 1 and 2, 0 is nobody
  static std::array<int, 3> Area;  // the owners
  static int FreedomKill, RoyalKill, OwnKill;
  static int LastWinner;
  static int AllDone;                             // holds all three areas …
  static std::optional<base::DateTime> StopTime;  // … and wins then, unless it loses one
  static void CountDownToWin(base::DateTime since);
  static void AskAgain();  // after a lost connection
  static void Reset();     // for the next battle
  static void Forget();    // the character has left

  // --- nothing in the game calls this
  static void BeginStopTimmer() {}

 private:
  static void InitTimeInfo(const Row& config);  // throws for a time that isn't one
  static void Begin(State state);
  static void BeginHall();
  static void BeginNormal();
  static void BeginStart();
  static State mState;
  static base::Ref<Panel_CampBattle> mBattlePanel;  // null again after a change of scene: the player has just come
};

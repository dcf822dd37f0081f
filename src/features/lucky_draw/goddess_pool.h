#pragma once
#include <string>

#include "base/date_time.h"
#include "config/data_list.h"

struct PKS_ZC_GET_GODDESS_POOL;
struct PKS_ZC_OPEN_GODDESS_POOL;

// The wishing pool: for a day, the player may put in a sum and take back a greater one. A next-day pool pays from the
// following midnight on, and waits for that.
class GoddessPool {
 public:
  enum State { Empty, PutIn };
  static inline bool isOpen = false;
  static inline Row curData;  // of "GoddessPool"
  static inline State state = Empty;
  static inline int curGetNum = 0;  // what is to be taken
  static inline base::DateTime OpenTime, PutTime;

  static void Init(std::string_view stateText);  // "row|to take|opened|put in"; another text changes nothing
  static void OnOpen(const PKS_ZC_OPEN_GODDESS_POOL& m);
  static void RefreshUI();
  static void Reset();
  static void CheckVisible();  // shows its entry on the HUD, or closes one whose time is over
  static void Close();

  static void Get();  // puts in, or takes
  static void OnGet(const PKS_ZC_GET_GODDESS_POOL& m);
  static void OnPut(std::string_view stateText);

  static std::string CurCoin();  // the name of what is put in
  static int CurGetNum() { return curGetNum; }
  static int CurrencyID() { return curData.GetInt("CurrencyID"); }
  static int CurPutNum() { return curData.GetInt("PutNum"); }
  static bool IsNextDay() { return curData.GetInt("IsNextDay") == 1; }
  static bool NeedStartTimer() { return IsNextDay() && state == PutIn; }
  static base::TimeSpan GetTime();        // until a next-day pool pays
  static base::TimeSpan PoolLevaeTime();  // what is left of its day
  static bool ShowRedDot();

  static std::string Text1();  // what the goddess says …
  static std::string Text2();  // … of the wait, which it takes as {0} …
  static std::string Text3();  // … and once the wait is over
  static std::string BtnText();

  // --- nothing in the game calls this
  static bool CanClose() { return !NeedStartTimer(); }
};

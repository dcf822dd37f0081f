#pragma once
#include <string>

#include "base/date_time.h"
#include "base/list.h"
#include "config/data_list.h"

struct PKS_ZC_GET_BONUS_TREASURE;

// What is recharged in one period pays diamonds on every day of the next, by the highest of three steps that it
// reached.
class BonusTreasure {
 public:
  static constexpr int Steps = 3;
  static inline base::DateTime StartTime1, EndTime1;  // recharging
  static inline base::DateTime StartTime2, EndTime2;  // the dividend
  static inline base::List<Row> dataList;             // the steps of the term
  static inline int currentTreasure = 0;              // money that counts
  static inline int currentTreasureReceive = 0;       // days that are claimed

  static void Update();  // takes up the term of this moment
  static void Update(int current_treasure, int current_treasure_receive);
  static void OnGet(const PKS_ZC_GET_BONUS_TREASURE& m);
  static void CheckVisible();  // its entry on the HUD
  static void Refresh();       // that, and its screen

  static bool IsRechargePeriod();
  static bool IsDividendPeriod();
  static std::string RechargeRestTime();
  static int StepsReached();
  static std::string Step();
  static int DailyDiamond();
  static int CanGetCount();  // days of the dividend that have begun
  static int TotalDays();
  static float Progress();  // 0…1 on the screen's bar
};

#pragma once
#include <string_view>

#include "config/data_list.h"

struct PKS_ZC_GET_ACTIVITY_REWARD;
struct PKS_ZC_QUEST;

// The daily activities with their chests.
class ActivityManager {
 public:
  static int curActivityValue;                       // earned today
  static void InitBoxList(std::string_view boxState);  // one character for each chest
  static void Invalidate(const Row& quest, const PKS_ZC_QUEST& msg);  // how far an activity is
  static bool CanOpenBox();  // the next chest
  static void CheckBoxState();
  static bool OnGetReward(const PKS_ZC_GET_ACTIVITY_REWARD& m);  // false: no chest or quest has asked for it
  static void OpenWipeoutObtain(int depth);  // where tickets for sweeps are to be had
  static bool IsHaveRedDot();  // a chest can be opened, or a quest of these hours waits
};

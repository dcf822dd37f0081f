#pragma once

// The daily activities with their chests.
class ActivityManager {
 public:
  static void CheckBoxState();
  static void OpenWipeoutObtain(int depth);  // where tickets for sweeps are to be had
  static bool IsHaveRedDot();  // a chest can be opened, or a quest of these hours waits
};

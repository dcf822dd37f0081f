#pragma once

// The daily activities with their chests.
class ActivityManager {
 public:
  static void CheckBoxState();
  static bool IsHaveRedDot();  // a chest can be opened, or a quest of these hours waits
};

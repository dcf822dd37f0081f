#pragma once

// The wishing pool.
class GoddessPool {
 public:
  static void CheckVisible();  // shows or hides its entry on the HUD
  static bool NeedStartTimer();
  static bool CanClose();
  static void Close();
  static bool ShowRedDot();
};

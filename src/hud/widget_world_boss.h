#pragma once
#include "base/date_time.h"
#include "ui/view.h"

// Announces the boss for teams.
class Widget_WorldBoss : public View {
 public:
  void OnInit();
  void SaveLocPos(Vector2 right);  // it has been placed; the HUD's right edge
  void Show(bool needTween, bool timeUp, TimeSpan ts);
  void Hide();
  bool IsVisible() const;
  bool IsEnable() const;  // the boss is there
};

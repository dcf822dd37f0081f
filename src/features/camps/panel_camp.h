#pragma once
#include "ui/panel.h"

class Panel_Camp : public IPanel {
 public:
  void Init(int tab);
  Routine ChangeTabDelay(int tab, Callback<void()> then);
};
// Joining one of the two camps.
class Panel_CampSelect : public IPanel {
 public:
  void Init(bool isGuide);
};

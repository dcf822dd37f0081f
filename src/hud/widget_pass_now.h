#pragma once
#include "ui/view.h"

// Ends a dungeon of benefits at once.
class Widget_PassNow : public View {
 public:
  void UpdateInfo();
};

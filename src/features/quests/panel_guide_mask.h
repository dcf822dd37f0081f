#pragma once
#include "ui/panel.h"

// Keeps touches from everything but what the guide shows.
class Panel_GuideMask : public IPanel {
 public:
  void SetMode(int mode, bool isGuide);  // 1: hardly visible
};

#pragma once
#include "ui/panel.h"

// Joining one of the two camps.
class Panel_CampSelect : public IPanel {
 public:
  void Init(bool isGuide);
};

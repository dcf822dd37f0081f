#pragma once
#include "ui/panel.h"

class Actor;

class Panel_MiniMap : public IPanel {
 public:
  static void OnInit();  // with every zone
  static void CreateIcon(Actor& actor);  // or brings it up to date
  static void DeleteIcon(int id);
};

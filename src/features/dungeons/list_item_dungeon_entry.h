#pragma once
#include "ui/view.h"

// One way into dungeons, on Panel_Battle.
class ListItem_DungeonEntry : public View {
 public:
  enum class Type { Single, Benefit, WonderLand, Team };
  Type Mode = Type::Single;
  void OnInvalidate();
};

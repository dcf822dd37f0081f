#pragma once
#include <string>
#include <vector>

#include "features/quests/stronger_manager.h"
#include "ui/panel.h"

namespace engine {
class Grid;
}

// A piece of equipment, a pet or a skill, or the place for one.
struct StrongerPiece {
  std::string atlas, icon;  // "" in an empty place
  int grade = 0;
  std::string name;  // of the empty place, or what opens it
  std::string tip;   // how far it is
  bool locked = false;
  bool arrow = false;  // it lags behind
};
class ListItem_StrongerPiece final : public View {
 public:
  void Init(const StrongerPiece& piece);
};

// One line of the advice, piece by piece, and the way to the screen where it gets better.
class Panel_StrongerDetail final : public IPanel {
 public:
  void OnAwake() override;
  void Init(Shared<StrongerItemInfo> line);

 private:
  void OnGoBtnClick();
  void OnCheckClick();
  Shared<StrongerItemInfo> mInfo;
  Ref<Grid> mGrid;
};

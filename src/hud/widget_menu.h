#pragma once
#include "engine/core/math.h"
#include "ui/view.h"

namespace engine {
class PopupList;
class Sprite;
}  // namespace engine

// A folding menu with the channels of this map and some ways out of it.
class Widget_Menu final : public View {
 public:
  void OnInit();
  void UpdateCurMapChannel();
  void OnMapBranchValueChanged();
  void OnToggleClick();
  void OnMenuClick(Ptr<Object> entry);

 private:
  struct MenuItem {
    Ref<Sprite> sprite;
    Vector3 place;  // unfolded; folded, all gather in the middle
  };
  std::vector<MenuItem> menuItemList;
  Ref<PopupList> mapBranchPopList;
  bool showItem = false;
  static bool FirstEnter;  // the player doesn't make the first change of the channel
};

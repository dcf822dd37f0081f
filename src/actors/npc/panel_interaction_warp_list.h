#pragma once
#include <string>

#include "config/data_list.h"
#include "ui/panel.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}  // namespace engine

// One place to go to.
class ListItem_WarpList final : public View {
 public:
  void Init(const Row& warp);
  void SetChosen(bool chosen);

 protected:
  void Created() override;

 private:
  Ref<Label> m_zone, m_price;
  Ref<Sprite> m_ground;
};

// Where somebody can send the player to, and for how much gold.
class Panel_Interaction_WarpList final : public IPanel {
 public:
  void Bind();  // once it shows

  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;  // walking away ends it

 private:
  void OnWarpClick();
  void OnButton_Close() { SetVisible(false); }
  void OnBtnClick(Ptr<Object> row);

  Ref<Grid> gridObj;
  Ref<Label> label_gold;
  std::string selectZone;      // its place in the list, from 1; "" while none is chosen
  bool m_isNeedCheck = false;  // the player has stood still since it was opened
};

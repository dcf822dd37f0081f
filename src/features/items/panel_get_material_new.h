#pragma once
#include "ui/panel.h"

class IAccessNew;
class DropInfoNew;
namespace engine {
class Grid;
class Label;
class Sprite;
}  // namespace engine

// Where something can be got, each way with a button that leads there. When the player leaves that place, the screen
// from which this one was opened shows again. UI::ShowWaysToGet opens it.
class Panel_GetMaterialNew final : public IPanel {
 public:
  Ref<IPanel> prevPanel;
  void Init(Shared<DropInfoNew> ways) { dropInfo = std::move(ways); }

  void OnAwake() override;
  void OnOpen() override;
  void OnMaskClick() { SetVisible(false); }

 private:
  Ref<Grid> grid;
  Shared<DropInfoNew> dropInfo;
};

class ListItem_GetMaterial final : public View {
 public:
  void Init(Shared<IAccessNew> access, Ptr<Panel_GetMaterialNew> panel);
  void GoClick();

 protected:
  void Created() override;

 private:
  Shared<IAccessNew> accessInfo;
  Ref<Label> desc;
  Ref<Sprite> goBtn, btnName;
  Ref<Panel_GetMaterialNew> myPanel;
};

#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

class ActivityBox;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// What is in a chest: three things at most.
class Panel_BoxPreview final : public IPanel {
 public:
  Shared<ActivityBox> myInfo;  // set before it is shown

  void OnAwake() override;
  void OnOpen() override;
  void OnCloseClick() { SetVisible(false); }
  void ShowRewardDetail(Ptr<Object> slot);

 private:
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
};

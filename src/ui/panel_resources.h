#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

struct PKS_ZC_EXCHANGERESULTLIST;
template <class T>
struct Ask;
namespace engine {
class Label;
}

// Gold and diamonds above full-screen screens, which show and hide it with themselves.
class Panel_Resources final : public IPanel {
 public:
  void OnAwake() override;
  void OnInvalidate() override;
  void OnAddGoldBtnClick();
  void OnAddDiamondBtnClick();

 private:
  UI::Elements<Label> labels;
};

// The same on the HUD, with stamina.
class Widget_Resources final : public View {
 public:
  void OnInit();
  void OnInvalidate();
  void OnAddGoldBtnClick();
  void OnAddPhysicalBtnClick();
  void MessageBoxCallback(bool isYes);

 private:
  UI::Elements<Label> labels;
  Shared<Ask<PKS_ZC_EXCHANGERESULTLIST>> ask;  // the stamina offered in the open box
};

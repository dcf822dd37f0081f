#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace Share {
class PetInfo;
}

// The mount that is on offer for some days; see MountActivityManager.
class Panel_MountActivity final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnUpdate() override;

 private:
  void ShowModel();
  void OnBuyClick();
  void OnRideClick();
  void OnSwitchClick();
  void OnDetailClick();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Shared<Share::PetInfo> curPet;
  bool isSwitch = true;  // the character sits on it
  int m_riddenShown = -1;
};
